/*
 * Lets a live bird take a candy once, then credits the birds within reach, whether or not they
 * touched it. The controller replaces the candy in its list before the object is destroyed.
 */
#include "games/party_one/happy_birds/Collectible.h"

#include "frames/ParticlePlayerWinner.h"
#include "games/party_one/happy_birds/Bird.h"
#include "games/party_one/happy_birds/BirdBot.h"

namespace Ostrevan::Brisolas::HappyBirds {

DESCRIBE(Collectible, Component) { FIELDS(collectParticle, spawnParticle, spriteRenderer, distance); }

Object& ShowEffect(Object& model, Vec3 position, Quat rotation) {
    Object& effect = model.Copy(model.Parent(), position, rotation);
    effect.SetActive(true);
    effect.Destroy(3);
    return effect;
}

void Collectible::OnStarted() { ShowEffect(*spawnParticle, object.Position()); }

void Collectible::OnTriggerEntered(const Contact& contact) {
    auto taker = contact.Get<Bird>();
    // Contacts repeat while a bird stays on the candy, so wasCollected keeps a second one from
    // scoring again.
    if (wasCollected || !taker || taker->isDead || taker->GetController().roundOver) return;
    wasCollected = true;
    if (taker->isBot) taker->object.Get<BirdBot>()->CollectItem();
    Object& burst = ShowEffect(*collectParticle, object.Position(), object.Rotation());
    burst.Get<ParticlePlayerWinner>()->PlayWithPlayerColor(taker->color);

    HappyBirdsController& game = taker->GetController();
    for (const Ref<Bird>& bird : game.birds) {
        // Knocked-out birds are not skipped here: they can't take a candy, but they share in one
        // taken near them.
        if (Distance(bird->GetPosition().xy(), Place()) >= distance) continue;
        if (++bird->score == game.punteggioPerVincere) game.FinishRound();
        game.AumentaPunteggioGiocatore(bird->GetGiocatore());
    }
    game.CollectItem(*this);
    object.Destroy();
}

} // namespace Ostrevan::Brisolas::HappyBirds
