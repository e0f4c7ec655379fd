/*
 * Keeps one wheelSpeed for all launchers: tweens write it, and each frame ApplicaRotazione hands
 * it on. Rocket speed and aim help are handed over just once, in OnStarted. A launcher's
 * SetupPlayer passes them to its rocket, so they must be there by then.
 */
#include "games/party_two/fireworks/ControllerFireworks.h"

namespace Ostrevan::Brisolas::Fireworks {

DESCRIBE(ControllerFireworks, ControllerLivello) {
    FIELDS(playerParentObject, blueWheel, redWheel, wheelStartingSpeedTime, viteIniziali);
    FIELDS(easyMaxWheelSpeed, mediumMaxWheelSpeed, hardMaxWheelSpeed);
    FIELDS(easyRocketSpeed, mediumRocketSpeed, hardRocketSpeed);
    FIELDS(easyCurveActive, mediumCurveActive, hardCurveActive);
    FIELDS(easyRocketCurve, mediumRocketCurve, hardRocketCurve);
    MAY_BE_NONE(yellowWheel, greenWheel, red2Wheel, blue2Wheel);
}

void ControllerFireworks::OnStarted() {
    ControllerLivello::OnStarted();
    wheelSpeed = 0;
    if (CPU) blueWheel->InizializzaCPU();
    // Without valid speeds the lists stay empty, and ApplicaRotazione has nothing to turn.
    if (!ChangeWheelRocketSpeed()) return;
    startingWheelSpeed = maxWheelSpeed / 2;

    for (Object& child : playerParentObject->Children()) {
        auto launcher = child.Get<GirandolaRazzi>();
        playerWheelList.push_back(&child.Child(0));
        playerList.push_back(launcher);
        // Each wheel owns a tween of its own, but all of them take the shared speed from 0 to the
        // same goal in the same time, so they agree.
        RampWheels(*playerWheelList.back(), startingWheelSpeed, 1.25f);
        launcher->rocketSpeed = rocketSpeed;
        launcher->useCurve = useCurve;
        launcher->curveValue = curveValue;
    }
}

bool ControllerFireworks::ChangeWheelRocketSpeed() {
    if (!CPU) {
        useCurve = false;
        maxWheelSpeed = mediumMaxWheelSpeed;
        rocketSpeed = mediumRocketSpeed;
        return true;
    }
    const Difficolta level = impostazioneDifficolta;
    if (level > Difficolta::Hard) {
        Log::Error("Difficulty not found");
        return false;
    }
    maxWheelSpeed = OfDifficulty(level, easyMaxWheelSpeed, mediumMaxWheelSpeed, hardMaxWheelSpeed);
    rocketSpeed = OfDifficulty(level, easyRocketSpeed, mediumRocketSpeed, hardRocketSpeed);
    // Help that was already switched on stays on, whatever the difficulty says.
    useCurve |= OfDifficulty(level, easyCurveActive, mediumCurveActive, hardCurveActive);
    curveValue = OfDifficulty(level, easyRocketCurve, mediumRocketCurve, hardRocketCurve);
    return true;
}

void ControllerFireworks::OnFrame() {
    timerVelocita += TheWorld().clock.delta;
    if (timerVelocita >= wheelStartingSpeedTime) {
        // The remainder is kept, so that late frames do not add up: 10.02 of 10 seconds leaves
        // 0.02. With a maximum of 200 the wheels reach 100 at the start, begin to climb after 10
        // seconds and get to 200 after about 20.
        timerVelocita = std::fmod(timerVelocita, wheelStartingSpeedTime);
        RampWheels(object, maxWheelSpeed, wheelStartingSpeedTime);
    }
    ApplicaRotazione();
}

void ControllerFireworks::RampWheels(Object& owner, float speed, float seconds) {
    RastelTween::Valore(owner, wheelSpeed, speed, seconds)->SetOnUpdate([this](float now) {
        wheelSpeed = now;
    });
}

void ControllerFireworks::ApplicaRotazione() {
    // Launchers of empty seats destroy themselves when they start, so their references here run
    // empty.
    for (const Ref<GirandolaRazzi>& launcher : playerList)
        if (launcher) launcher->wheelSpeed = wheelSpeed;
}

} // namespace Ostrevan::Brisolas::Fireworks
