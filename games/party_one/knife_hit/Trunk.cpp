/*
 * Turns the log with an endless routine and jolts the camera whenever a knife is attached.
 * OnStarted stores the log's object and the camera's resting place, so it has to run before Setup
 * or Shake. Parent counts the knife, attaches it and restarts the shake.
 */
#include "games/party_one/knife_hit/Trunk.h"

#include "games/party_one/knife_hit/KnifeHitController.h"

namespace Ostrevan::Brisolas::KnifeHit {

Routine Rotator::RotateRoutine(Ref<Object> turned) {
    const Clock& clock = TheWorld().clock;
    const auto turn = [&] { turned->SetLocalEuler({0, 0, turned->LocalEuler().z + speed * clock.delta}); };
    speed = 0;
    // Needs at least one entry: the index wraps by the list's size, so a single entry blends into
    // itself.
    for (std::size_t i = 0;; i = (i + 1) % rotator.size()) {
        const RotatorInfo entry = rotator[i];
        const float from = speed;
        for (float t = 0; t < 1; t += clock.delta / transitionDuration) {
            speed = Lerp(from, entry.speed, t);
            turn();
            co_await NextFrame();
        }
        // The blend ends before t is sure to have reached 1, so the exact speed is set here.
        speed = entry.speed;
        for (float t = 0; t < 1; t += clock.delta / entry.duration) {
            turn();
            co_await NextFrame();
        }
    }
}

DESCRIBE(Trunk, Component) { FIELDS(knifeParent, cam); }

void Trunk::OnCreated() { instance = this; }

void Trunk::OnStarted() {
    tf = object;
    originalCamPosition = cam->Position();
}

void Trunk::Setup() { rotateRoutine = Run(KnifeHitController::instance->currentRotator.RotateRoutine(tf)); }

void Trunk::Parent(Object& knife) {
    ++KnifeHitController::instance->currentKnivesInTrunk;
    knife.SetParent(knifeParent.Get());
    knife.SetRotation(Quat::UpAlong((knifeParent->Position() - knife.Position()).xy()));
    Shake();
}

void Trunk::Shake() {
    shakeRoutine.Stop();
    // A jolt cut short leaves the camera off centre, and Tremble moves it relative to where it
    // stands.
    cam->SetPosition(originalCamPosition);
    shakeRoutine = Run(Tremble());
}

Routine Trunk::Tremble() {
    for (int jolt = 0; jolt < 4; ++jolt) {
        cam->SetPosition(cam->Position() + Vec3(jolt % 2 == 0 ? 0.1f : -0.1f, 0, 0));
        co_await Seconds(0.01f);
    }
    cam->SetPosition(originalCamPosition);
    co_await NextFrame();
}

} // namespace Ostrevan::Brisolas::KnifeHit
