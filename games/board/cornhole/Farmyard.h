// All that only shows the match: the onlookers, the mat in the thrower's colour, the points over a bag and
// the hand that shows a flick.
#pragma once

#include "games/board/cornhole/ControllerCornhole.h"
#include "games/common/FloatingTexts.h"

namespace Ostrevan::NPlayers::Cornhole {

class Farmyard : public Component {
public:
    Ref<ControllerCornhole> game;
    Ref<ShapeRenderer> mat;
    Ref<Object> hint; // for a seat that has not thrown yet
    Ref<FloatingTexts> texts;
    SoundRef pointSound, lossSound;

    void OnStarted() override;
    void OnFrame() override;

private:
    void ShowJudgement(CornBag& bag, int points);

    Ref<CornBag> watched_;
    std::array<bool, 6> hasThrown_{}; // by PlayerId
};

// Keeps its object in a corner of the screen while the camera turns and zooms.
class ScreenCorner : public Component {
public:
    Ref<Camera> camera;
    Vec2 side;  // (1, -1) is the bottom right
    Vec2 inset; // in halves of the screen's height

    void OnLateFrame() override;
};

} // namespace Ostrevan::NPlayers::Cornhole
