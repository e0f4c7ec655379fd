// Chooses the speeds of a match and winds the wheels up. Launchers, rockets and stars do the rest.
#pragma once

#include "games/party_two/fireworks/GirandolaRazzi.h"

namespace Ostrevan::Brisolas::Fireworks {

class ControllerFireworks : public ControllerLivello {
public:
    // Its children are the launchers, and the first child of each is its wheel.
    Ref<Object> playerParentObject;
    Ref<GirandolaRazzi> redWheel, blueWheel, yellowWheel, greenWheel, red2Wheel, blue2Wheel;
    float wheelStartingSpeedTime = 10; // seconds of each step of the ramp
    float easyMaxWheelSpeed = 0, mediumMaxWheelSpeed = 0, hardMaxWheelSpeed = 0; // degrees a second
    float easyRocketSpeed = 0, mediumRocketSpeed = 0, hardRocketSpeed = 0;
    // Aim help, for who plays alone: whether there is any, and how strong.
    bool easyCurveActive = false, mediumCurveActive = false, hardCurveActive = false;
    float easyRocketCurve = 1, mediumRocketCurve = 1, hardRocketCurve = 1;
    int viteIniziali = 1; // no rule reads it

    // ---- The match as it runs ----
    float wheelSpeed = 0, startingWheelSpeed = 0, maxWheelSpeed = 0;
    float rocketSpeed = 0, curveValue = 0;
    bool useCurve = false;
    float timerVelocita = 0;
    std::vector<Ref<Object>> playerWheelList;
    std::vector<Ref<GirandolaRazzi>> playerList; // those of empty seats are soon gone

    // False for a difficulty that has no values.
    bool ChangeWheelRocketSpeed();
    void ApplicaRotazione();

    void OnStarted() override;
    void OnFrame() override;

private:
    void RampWheels(Object& owner, float speed, float seconds);
};

} // namespace Ostrevan::Brisolas::Fireworks
