/*
 * Turns the wheel and leads its rocket from loading to release. Reload ends by setting
 * isRazzoDisponibile, Premi needs it, and Release clears it. The computer fires through Premi too,
 * so the same conditions hold for it. LoseRocket breaks off whatever is under way, after which
 * CreateRocket can start again.
 */
#include "games/party_two/fireworks/GirandolaRazzi.h"

#include "games/party_two/fireworks/ControllerFireworks.h"
#include "games/party_two/fireworks/TargetFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(GirandolaRazzi, Component) {
    FIELDS(controllerFireworks, pinwheel, incavo, rocket, container, botDetectionObject, giocatore,
           minMaxValueAngle, suonoColpito);
    MAY_BE_NONE(muro, cheatRocketPosition);
    OPERATIONS(Premi);
}

void GirandolaRazzi::OnStarted() {
    playingAgainstCPU = GameView::instance->playingAgainstBot();
    // Leaves before any setup, so an empty seat never starts a reload.
    if (!GameView::instance->IsPlayerPlaying(Seat())) return object.Destroy();
    SetupPlayer();
    minRotationValue = minMaxValueAngle.x;
    maxRotationValue = minMaxValueAngle.y;
}

void GirandolaRazzi::OnFrame() {
    pinwheel->SetLocalRotation(pinwheel->LocalRotation() *
                               Quat::AroundZ(wheelSpeed * TheWorld().clock.delta));
}

// ---- Loading ----

void GirandolaRazzi::SetupPlayer() {
    isRazzoDisponibile = false;
    rocket->object.SetActive(false);
    rocket->SetUpRocket(rocketSpeed, curveValue, useCurve);
    rocket->Inizializza(giocatore);
    CreateRocket(1);
}

void GirandolaRazzi::CreateRocket(float delay) {
    // A call during a reload is ignored, and its delay with it.
    if (!isCreatingRocket) reload_ = Run(Reload(delay));
}

// With a delay of 1 the rocket appears after 1.1 seconds and can be fired after 1.25.
Routine GirandolaRazzi::Reload(float delay) {
    isCreatingRocket = true;
    if (delay != 0) co_await RealSeconds(delay);
    co_await RealSeconds(0.1f);
    rocket->Spawna();
    co_await RealSeconds(0.15f);
    rocket->Pronto();
    isRazzoDisponibile = true;
    isCreatingRocket = false;
}

void GirandolaRazzi::LoseRocket() {
    // A stopped routine never reaches the lines that reset its flags, so they are cleared by hand.
    // If isCreatingRocket stayed set, CreateRocket would refuse for good.
    cpuRoutine.Stop();
    reload_.Stop();
    isShooting = isCreatingRocket = isRazzoDisponibile = false;
}

// ---- Firing ----

void GirandolaRazzi::Premi() {
    if (!controllerFireworks->canTap || !isRazzoDisponibile) return;
    // Asked before the release, since the angle check fails once no rocket is ready.
    if (HelpsAim()) return Release(true);
    ReleaseRocket();
}

bool GirandolaRazzi::HelpsAim() const {
    return playingAgainstCPU && giocatore == Giocatore::ROSSO && useCurve && RocketAngleCheck();
}

bool GirandolaRazzi::RocketAngleCheck() const {
    const float angle = pinwheel->LocalRotation().Euler().z;
    return isRazzoDisponibile && angle >= minRotationValue && angle <= maxRotationValue;
}

void GirandolaRazzi::Release(bool withAimHelp) {
    // From here on the turning wheel must not carry the rocket along.
    rocket->object.SetParent(container.Get());
    rocket->Parti(withAimHelp);
    isRazzoDisponibile = false;
}

// ---- The computer. It looks, waits and draws lots in steps, which come as often at any frame rate ----

void GirandolaRazzi::OnPhysicsStep() {
    // One attempt at a time: isShooting is set until the draw is done.
    if (cpu && !isShooting && controllerFireworks->inizializzato && SeesTarget())
        cpuRoutine = Run(ShootAsComputer());
}

bool GirandolaRazzi::SeesTarget() const {
    const RayHit hit = physics->Ray(botDetectionObject->Position().xy(), botDetectionObject->Up().xy(), 1000);
    // Only the first thing in the line of sight counts, so whatever stands before a star hides it.
    return hit && hit.collider->object.tag == TargetFireworks::TAG;
}

Routine GirandolaRazzi::ShootAsComputer() {
    Random& random = TheWorld().random;
    isShooting = true;
    const Clock& clock = TheWorld().clock;
    const double firesAt = clock.now + random.Float(0, 1) * controllerFireworks->difficoltaCalcolataInversa;
    // Waits at least one physics step even when the delay is zero, which ties the number of draws
    // to physics steps and not to frames.
    do co_await NextPhysicsStep();
    while (clock.now < firesAt);
    // At 0.8 the draw succeeds half the time, and at 0.3 or less never. After a failure the next
    // physics step that sees a star starts a new attempt.
    if (controllerFireworks->difficoltaCalcolata > random.Float(0, 1) + 0.3f) Premi();
    isShooting = false;
}

} // namespace Ostrevan::Brisolas::Fireworks
