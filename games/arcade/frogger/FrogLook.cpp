/*
 * Turns what happens to a frog into what players see and hear. OnFrame picks the face's target and
 * mood from the frog's state, the cars near it and a sulk timer. Land, Suffer and Cheer are
 * one-off reactions for others to call. Suffer also sets that timer, which OnFrame then runs down
 * while the frog pouts.
 */
#include "games/arcade/frogger/FrogLook.h"

#include "games/arcade/frogger/ControllerFrogger.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(FrogLook, Component) {
    FIELDS(frog, face, stuntDouble, ripple, stars, texts, shaker, home, boardSound);
}

void FrogLook::Land() {
    if (!frog->movingPlatformObject) return;
    ripple->Play();
    AudioManagerExtensionMethod::Play(boardSound, {.randomPitch = 0.1f});
}

// Water outranks the ride: a drowning is Sunk even with a platform attached. A car death is Flung
// with a platform and Flat without one.
void FrogLook::Suffer(Frog::DeathCause cause) {
    using enum Frog::DeathCause;
    // Jaws that open under a rider count as a car, but should not look like one.
    const bool isFlung =
        cause == Crocodile || cause == Border || (cause != Water && frog->movingPlatformObject);
    Object& stand = stuntDouble->object;
    // Copies the present position, so this has to run before the frog is moved home.
    stand.SetPosition(object.Position());
    stand.SetActive(true);
    stuntDouble->Play(cause == Water ? "Sunk" : isFlung ? "Flung" : "Flat");
    stuntDouble->Evaluate();
    if (cause != Water) {
        stars->Play();
        shaker->OneShot(0.5f, 0.15f);
    }
    frog->animator->Play("Appear", frog->animator->LayerIndex("Respawn"));
    sulking_ = 1;
}

// Beside the frog, so that its joy is seen.
void FrogLook::Cheer() {
    const Vec3 here = object.Position();
    texts->Show("+1", frog->player, here + Vec3(here.x < 0 ? 1.1f : -1.1f, 0, 0));
}

void FrogLook::OnFrame() {
    // It may run far below zero, as only its sign is tested.
    sulking_ -= TheWorld().clock.delta;
    Object* const hazard = NearestHazard();
    face->target = hazard ? hazard : frog->frogLookTarget.Get();
    const bool isAfraid = hazard || !TheMatch().IsObjectInsideGameAreaWithOffset(object.Position());
    face->mood = frog->isBlocked() ? Face::Mood::Cheer
                 : sulking_ > 0    ? Face::Mood::Pout
                 : isAfraid        ? Face::Mood::Strain
                                   : Face::Mood::Calm;
}

Object* FrogLook::NearestHazard() const {
    const auto near = physics->InBox(object.Position().xy(), {2.6f, 0.2f}, 0, TheMatch().carLayerMask);
    return near.empty() ? nullptr : &near[0]->object;
}

void FrogLook::OnDestroyed() {
    if (home) home->Destroy();
}

} // namespace Ostrevan::Brisolas::Frogger
