#include "games/arcade/gravity_run/RunnerLook.h"

#include "games/arcade/gravity_run/GravityRunCamera.h"

namespace Ostrevan::Brisolas::GravityRun {

DESCRIBE(RunnerLook, Component) {
    FIELDS(animator, character, jelly, tumbler, streak, dust, stars, confetti, button, points, landSound,
           bumpSound, fallSound, abyss);
}

RunnerLook::Doing RunnerLook::Watch() const {
    const GravityRunEntity& runner = *animator->myEntity;
    if (animator->isPLayingWinAnimation) return Doing::Cheering;
    if (!runner.hasRoundStarted || runner.isDead) return Doing::Waiting;
    if (std::abs(object.Position().y) > abyss) return Doing::Plunging;
    if (runner.isJumping) return Doing::Flipping;
    if (!runner.isGrounded) return Doing::Dropping;
    const bool isHeldUp = doing_ != Doing::Waiting && runner.myBody->velocity.x < runner.currentXVelocity / 4;
    return isHeldUp && physics->Ray(object.Position().xy(), {1, 0}, 1, runner.groundMask) ? Doing::Pushing
                                                                                          : Doing::Running;
}

void RunnerLook::OnFrame() {
    // A kept tap lands and takes off within one physics step: only the gravity tells of it.
    const bool isGoingUp = animator->myEntity->isGoingUp;
    const bool hasFlipped = std::exchange(wasGoingUp_, isGoingUp) != isGoingUp;
    if (const Doing next = Watch(); next != doing_ || hasFlipped) Begin(next);

    constexpr float somersault = 760, tumble = 900; // degrees a second
    const float delta = TheWorld().clock.delta;
    turn_ = doing_ == Doing::Plunging ? turn_ - tumble * delta : MoveTowards(turn_, 0, somersault * delta);
    tumbler->SetLocalEuler({0, 0, turn_});

    // Nothing to tap for who is out. The next countdown brings the button back.
    if (animator->myEntity->isDead && button->IsInteractable()) button->Disattiva();

    // The flip comes when the finger lifts, so the press itself needs an answer.
    if (button->premuto && doing_ != Doing::Flipping)
        jelly->Hold({0, 1}, -0.28f);
    else
        jelly->LetGo();
}

void RunnerLook::Begin(Doing next) {
    const bool wasInAir = doing_ == Doing::Flipping || doing_ == Doing::Dropping;
    doing_ = next;
    character->mood = Face::Mood::Calm;
    dust->emitting = next == Doing::Running || next == Doing::Pushing;
    streak->SetEnabled(next != Doing::Waiting);
    switch (next) {
    case Doing::Waiting:
        turn_ = 0;
        streak->Clear();
        break;
    case Doing::Running:
        if (!wasInAir) break;
        jelly->Hit({0, 1}, -0.3f);
        dust->Emit(5);
        AudioManagerExtensionMethod::Play(landSound, {.randomPitch = 0.1f});
        break;
    case Doing::Pushing:
        character->mood = Face::Mood::Strain;
        jelly->Hit({1, 0}, -0.35f);
        stars->Play();
        AudioManagerExtensionMethod::Play(bumpSound, {.randomPitch = 0.1f});
        break;
    case Doing::Flipping:
        turn_ = 180;
        jelly->Hit({0, 1}, 0.25f);
        break;
    case Doing::Dropping:
        break;
    case Doing::Plunging:
        character->mood = Face::Mood::Pout;
        AudioManagerExtensionMethod::Play(fallSound);
        break;
    case Doing::Cheering:
        Cheer();
        break;
    }
}

// The winner may be all but out of the view itself, so its point shows ahead of it, and never far back.
void RunnerLook::Cheer() {
    character->mood = Face::Mood::Cheer;
    turn_ = 0;
    confetti->Play();
    const float farthestBack = GravityRunCamera::instance->object.Position().x - 4;
    points->Show("+1", character->player, Vec2(std::max(object.Position().x + 4.5f, farthestBack), 0));
}

} // namespace Ostrevan::Brisolas::GravityRun
