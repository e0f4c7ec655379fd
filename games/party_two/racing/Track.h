// Where a race is driven. A track is a template of its own, drawn and built around a Road.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Racing {

// A gate that cars have to pass in order. Number 0 is the line of start and finish.
class Checkpoint : public Component {
public:
    int index = 0; // its place in Track::checkpoints
    bool isBegin = false;

    void OnTriggerEntered(const Contact& contact) override;
};

class Track : public Component {
public:
    int lapsCount = 1;
    std::vector<Ref<Checkpoint>> checkpoints;
    std::vector<Ref<Object>> waypoints; // the way of the computer's car; the upper side of each points ahead
    std::vector<Ref<Object>> positions; // where cars start
    Ref<Object> finishLine;
};

} // namespace Ostrevan::Brisolas::Racing
