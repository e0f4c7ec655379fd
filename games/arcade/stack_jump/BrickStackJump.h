// A layer of cake. It slides in, and knows whether the bird has got over it and whether it has counted.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::CakeTower {

class BrickStackJump : public Component {
public:
    Ref<Object> perfectScoreEffect; // the icing
    Ref<Object> leftPoint, rightPoint;

    bool isBrickPassed = false;
    bool scoreCalculated = false; // scored or spoiled
    Color successColor;
    bool isDoubleBrick = false; // the upper of two, which carries the lower along
    Ref<BrickStackJump> brickUnder, brickAbove;
    TweenRef brickTween;
    float speed = 0; // seconds that its slide takes

    void PlayPerfectBrickEffect();
    void StopSliding();
    // From the nearer one, in the plane: a bird that has respawned stands further back.
    float DistanceFromEnds(Vec2 place) const;

    void OnTriggerEntered(const Contact& contact) override;
    void OnLateFrame() override;
};

} // namespace Ostrevan::Brisolas::CakeTower
