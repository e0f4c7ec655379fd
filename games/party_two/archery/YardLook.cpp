/*
 * Turns the state of the bows and the hits into motion, sound and faces. Each frame ArcherLook
 * reads its bow and sets the limbs, the sight and the archer's mood, while the hint and the
 * nocking sound wait for a change. YardLook answers single events: a new board, a hit, a landing.
 */
#include "frames/ParticlePlayerWinner.h"
#include "games/party_two/archery/ControllerArchery.h"

namespace Ostrevan::Brisolas::Archery {

DESCRIBE(ArcherLook, Component) { FIELDS(bow, archer, sight, hint, nockSound, bend, patience); }

void ArcherLook::OnFrame() {
    cheersFor_ -= TheWorld().clock.delta;
    if (!bow->controller->vinto()) archer->mood = Mood();

    // By the string rather than by the draw, so that the limbs twang with it.
    const float back = bow->coordinataInizialeCordaCentrale - bow->ancoraCordaCentrale->LocalPosition().y;
    // In proportion to the draw: with bend at 16, half of tensioneMassimaCorda gives 8 degrees,
    // mirrored on the two limbs.
    const float angle = bend * back / bow->tensioneMassimaCorda;
    bow->spriteSinistro->object.SetLocalEuler({0, 0, angle});
    bow->spriteDestro->object.SetLocalEuler({0, 0, -angle});

    const bool isReady = bow->frecciaIncoccata && bow->controller->canTap;
    const bool isAiming = bow->isDitoDown || bow->CPU;
    sight->SetEnabled(isReady && isAiming);
    idleFor_ = isReady && !isAiming ? idleFor_ + TheWorld().clock.delta : 0;
    if (bow->isDitoDown) hint->Learned(bow->Seat());
    // The exchange stands before the CPU test, so wasReady_ is kept up for the computer's bow too.
    if (std::exchange(wasReady_, isReady) == isReady || bow->CPU) return;
    if (!isReady) return hint->Withdraw();
    AudioManagerExtensionMethod::Play(nockSound);
    hint->Offer(bow->Seat(), bow->arco->Position().xy(), object.Up().xy() * -0.6f);
    hint->object.SetLocalEuler({}); // the station is turned to its seat already
}

// The first match wins, so a cheer hides the pout over a last arrow.
Face::Mood ArcherLook::Mood() const {
    if (cheersFor_ > 0) return Face::Mood::Cheer;
    if (bow->munizioni == 0) return Face::Mood::Pout;
    if (idleFor_ > patience) return Face::Mood::Eager;
    return bow->isDitoDown ? Face::Mood::Strain : Face::Mood::Calm;
}

DESCRIBE(YardLook, Component) {
    FIELDS(texts, heaps, shards, dust, boardSound, landingSound);
    NOT_EMPTY(archers);
}

void YardLook::ShowNewBoard() {
    for (const Ref<Object>& heap : heaps->oggettiPool) TransizioneExtensionMethod::Scompari(heap);
    AudioManagerExtensionMethod::Play(boardSound);
}

void YardLook::ShowHit(Vec3 place, Player player) {
    const Color color = PlayerMethods::GetColor(player);
    // The first Player has the value 1 and index 0 here; at() throws if a seat has no archer.
    archers.at(std::size_t(player) - 1)->Cheer();
    texts->Show("+1", player, place);
    // Turned by its place, so that no two are alike.
    Object& heap = *heaps->Istanzia(place, {0, 0, 200 * place.x + 130 * place.y});
    heap.Get<SpriteRenderer>()->color = color;
    // One emitter serves all hits, so it is moved and coloured before it emits.
    shards->object.SetPosition(place);
    ParticleSystemExtension::SetStartColor(*shards, color);
    shards->Emit(9);
}

void YardLook::ShowLanding(Vec3 place) {
    dust->At(place).Emit(5);
    AudioManagerExtensionMethod::Play(landingSound, {.randomPitch = 0.1f});
}

} // namespace Ostrevan::Brisolas::Archery
