/*
 * Settles what a thrown knife touches and what follows from it. The knife and the apple each have
 * a trigger callback for the same contact, and they agree through alreadyHitFruit and
 * alreadyCollided on the knife, whichever runs first. A bounce takes a point and throws the knife
 * off the log; a knife that sticks is scored by its seat's throwing routine, which watches the
 * same flags.
 */
#include "games/party_one/knife_hit/Knife.h"

#include "frames/seats/SeatLook.h"
#include "games/party_one/knife_hit/KnifeHitController.h"

namespace Ostrevan::Brisolas::KnifeHit {

DESCRIBE(Knife, Component) {
    FIELDS(boxCollider, mark, aim);
    NOT_EMPTY(knifeSprites);
    OPERATIONS(DestroyMe);
    type.Needs<Body>();
}

void Knife::OnStarted() { knifeList->push_back(this); }

void Knife::ClearKnifeList() {
    // Knives destroyed earlier keep their entry here, hence the test.
    for (const Ref<Knife>& knife : *knifeList)
        if (knife) knife->DestroyMe();
    knifeList->clear();
}

void Knife::Setup(Giocatore thrower, Color colour) {
    player = thrower;
    for (const Ref<SpriteRenderer>& sprite : knifeSprites) sprite->color = colour;
    mark->picture = SeatLook::Of(GiocatoreMethods::ToPlayer(player)).Picture("mark");
    if (player == Giocatore::RED || player == Giocatore::GREEN) {
        const Vec3 scale = object.LocalScale();
        // Mirrors the knife; a second Setup on the same one would turn it back.
        object.SetLocalScale({-scale.x, scale.y, 0});
    }
}

void Knife::Launch() {
    isInFlight = true;
    aim->SetActive(false);
}

void Knife::OnTriggerEntered(const Contact& contact) {
    if (alreadyHitFruit || alreadyCollided || inTrunk || !boxCollider->isTrigger) return;
    if (contact.Get<KnifeHitApple>()) {
        alreadyHitFruit = true;
    } else {
        Run(FlyAway(body().Position()));
        alreadyCollided = true;
    }
}

Routine Knife::FlyAway(Vec2 position) {
    co_await NextPhysicsStep();
    KnifeHitController& game = **KnifeHitController::instance;
    AudioManagerExtensionMethod::Play(game.missSound);
    game.PlayFailEffect(position);
    // Asks for the score before the deduction: at 1 the text is −1, while afterwards the score
    // would be 0 and so would the text.
    game.looks->ShowBounce(*this, game.GetPunteggioGiocatore(player) > 0);
    game.DiminuisciPunteggioGiocatore(player, 1, false);
    isInFlight = false;

    const Vec2 direction = (position - Trunk::instance->GetTransform().Position().xy()).Normalized();
    object.SetParent(nullptr);
    body().kind = BodyKind::Dynamic;
    body().Kick(direction * RastelFramework::Random(game.knifeBounceMinMaxVelocity));
    const float torque = RastelFramework::Random(game.knifeBounceMinMaxRotation);
    body().Twist(TheWorld().random.Chance(0.5f) ? torque : -torque);
    boxCollider->SetEnabled(false);
    object.Destroy(5);
}

DESCRIBE(KnifeHitApple, Component) {}

void KnifeHitApple::OnTriggerEntered(const Contact& contact) {
    const auto knife = contact.Get<Knife>();
    if (!knife || knife->alreadyCollided) return;
    // Set here too, as this may run before the knife's own callback, which then returns early.
    knife->alreadyHitFruit = true;
    KnifeHitController& game = **KnifeHitController::instance;
    game.RemoveApple(*this);
    game.PlayDestroyFruitEffect(object.Position().xy());
    AudioManagerExtensionMethod::Play(game.hitFruitSound);
    object.Destroy();
}

} // namespace Ostrevan::Brisolas::KnifeHit
