/*
 * Brings the round's wind to bodies or particles and shows it on the sign. A receiver reads force
 * and direction once, when it starts, so the arena manager must have drawn them by then. The sign
 * is told through SetWindUI and reads no wind by itself.
 */
#include "games/arcade/wrestle/Wind.h"

#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestleController.h"

namespace Ostrevan::Brisolas::Wrestle {

DESCRIBE(ReceiveWindForce, Component) { FIELDS(useRigidbody2D, useParticleSystem, windMultiplier); }

// Force times direction gives a signed value: 3 with direction -1 is -3, a push to the left. If
// both uses are ticked, only the bodies get the wind.
void ReceiveWindForce::OnStarted() {
    const WrestleArenaManager& round = **WrestleArenaManager::instance;
    windForce = round.windForce * float(round.windDirection);
    if (useRigidbody2D)
        for (Body* body : object.AllInChildren<Body>()) myRigidbodies2D.emplace_back(body);
    else if (useParticleSystem)
        object.Get<Particles>()->drift.x = windForce * windMultiplier;
}

void ReceiveWindForce::HandleWindForceOnRigidbodies2D() {
    // A body may have been destroyed during the round, so each one is checked on every step.
    for (const Ref<Body>& body : myRigidbodies2D)
        if (body) body->Push({windForce * windMultiplier, 0});
}

DESCRIBE(WrestleWindUIController, Component) {
    FIELDS(noWindTextObject, windTextObject, placeBetweenPlayers);
    NOT_EMPTY(leftWindForceObjects, rightWindForceObjects);
}

void WrestleWindUIController::OnStarted() {
    if (!GameView::instance->playingAgainstBot())
        object.SetParent(placeBetweenPlayers.Get(), Keep::LocalPose);
}

void WrestleWindUIController::ResetWindUI() {
    for (const Ref<Object>& mark : leftWindForceObjects) mark->SetActive(false);
    for (const Ref<Object>& mark : rightWindForceObjects) mark->SetActive(false);
    noWindTextObject->SetActive(false);
    windTextObject->SetActive(false);
}

// The number of marks is the force's place in the settings' list: with forces 0, 2 and 5, a wind
// of 5 lights two. The exact comparison of floats works because the force was drawn from that same
// list. One that is not found lights no mark but still shows the wind text. Each side needs as
// many marks as the highest index, or at() throws.
void WrestleWindUIController::SetWindUI(int windDirection, float windForce) {
    ResetWindUI();
    if (windForce == 0) return noWindTextObject->SetActive(true);
    windTextObject->SetActive(true);
    const auto& marks = windDirection < 1 ? leftWindForceObjects : rightWindForceObjects;
    const std::vector<float>& forces = Settings().windForces;
    const auto found = std::ranges::find(forces, windForce);
    const std::size_t strength = found == forces.end() ? 0 : std::size_t(found - forces.begin());
    for (std::size_t i = 0; i < strength; ++i) marks.at(i)->SetActive(true);
}

} // namespace Ostrevan::Brisolas::Wrestle
