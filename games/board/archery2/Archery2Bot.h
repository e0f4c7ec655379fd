// The computer uses a person's controls: it draws, lets the sight wander around a goal near the middle,
// steers onto it and lets go. It allows for the wind exactly; how far its goal lies from the middle is its
// weakness.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Archery2 {

class ControllerArchery2;

class Archery2Bot : public Component {
public:
    float _delayToTouch = 1, _delayToShoot = 1; // seconds before it draws, and of wandering
    float _variance = 1;                        // how far from the middle the weakest one's goal may lie
    float _precision = 0.1f;                    // so near to its goal it lets go

    void Init(ControllerArchery2& controller);
    void Play() { Run(PlayShot()); }

private:
    Routine PlayShot();
    // Where the arrow would land now.
    Vec3 Landing() const;

    Ref<ControllerArchery2> _controller;
};

} // namespace Ostrevan::NPlayers::Archery2
