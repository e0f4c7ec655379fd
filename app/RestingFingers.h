// Hands that hold the device, or lie on the table and wait: five fingers that rest at edges, in corners and
// on scores for as long as a game runs. They are on no control, so a match must go as it would without them.
#pragma once

#include "runtime/math/Vector.h"

class RestingFingers {
public:
    // Once a frame.
    void Play(bool isInGame);

private:
    static constexpr int FIRST_ID = 600, COUNT = 5; // far from the hands' fingers

    bool Land(Vec2 point);

    int down_ = 0;
};
