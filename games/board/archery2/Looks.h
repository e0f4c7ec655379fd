// What shows the match and decides nothing.
#pragma once

#include "frames/view/GameScaler.h"
#include "games/board/archery2/ControllerArchery2.h"

namespace Ostrevan::NPlayers::Archery2 {

// Keeps the string on the bow's tips, and turns the limbs so that their curve is seen from either side.
class BowLook : public Component {
public:
    Ref<Object> limbs, upperTip, lowerTip, nock;
    Ref<LineRenderer> string;
    float yaw = 50, cant = 12; // degrees, for a bow that is held on the right

    void OnLateFrame() override;
};

// Leaves and pennants that follow the wind, and onlookers who follow the arrows.
class RangeLook : public Component {
public:
    Ref<ControllerArchery2> game;
    Ref<Particles> leaves;
    std::vector<Ref<Object>> pennants;

    void OnArrowLanded(int score);
    void OnFrame() override;

private:
    void BlowWind();

    Vec2 wind_;
    int score_ = 0;
    double landedUntil_ = 0;
};

// Zooms in from the draw until the score has been seen, so that the rings fill the screen at any distance.
// It owns the camera's field of view and pitch; place and roll are the controller's. The bow goes along, or
// else it would leave the picture.
class AimZoom : public Component {
public:
    Ref<ControllerArchery2> game;
    Ref<Shared::Views::GameScaler> scaler;
    Ref<Object> onlookers;
    float halfWidth = 2.2f; // of what is seen in the target's plane
    float lookBelow = 0;    // the middle of the rings, which lifts them off the thumb
    float bowShare = 0.4f;  // of the way from the eye to the target, at which the drawn bow is held

    void OnArrowLanded(int score);
    void OnStarted() override;
    void OnLateFrame() override;

private:
    bool isWanted_ = false;
    float zoom_ = 0, restPitch_ = 0, sightReach_ = 0, restingBow_ = 0;
    float bowOffset_ = 0; // the template's own, from there
};

// Tells the shooter what to do and what is left: the pad, the stick under the finger, round and arrows.
class ShooterHud : public Component {
public:
    Ref<ControllerArchery2> game;
    Ref<Transizione> pad;
    Ref<Object> stick, knob;
    Ref<Label> round;
    std::vector<Ref<Graphic>> arrows, tinted;

    void OnArrowLanded(int score);
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void ShowStick();

    std::array<bool, 7> hasShot_{}; // by player
    int shownRound_ = -1;
};

} // namespace Ostrevan::NPlayers::Archery2
