// Services and a device that refuse, tell nonsense, answer late or never, each time others: for runs that
// must lead to a game and back whatever comes.
#pragma once

#include "runtime/math/Random.h"

class HostileAnswers {
public:
    explicit HostileAnswers(std::uint64_t seed) : random_(seed) {}

    // Before the app starts.
    void Tell();
    // Once a frame: where nothing goes on, people leave the app and come back.
    void LeaveAndComeBack();

private:
    Random random_;
    double leavesAt_ = 0;
};
