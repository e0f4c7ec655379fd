// Hands that hold the device, or lie on the table and wait. Before the game is open they lie down on its
// board, on edges and scores, and on buttons that are off. They shift by up to 2 mm now and then, are lifted
// in mid-match, and lie down again where nobody plays, or on a control that covers the game there. A match
// must go as it would without them.
#pragma once

#include "runtime/math/Random.h"
#include "runtime/math/Vector.h"

#include <array>
#include <string_view>

class RestingFingers {
public:
    explicit RestingFingers(std::uint64_t seed) { random_.Seed(seed); }

    void Hear(std::string_view event);
    // Once a frame.
    void Play(bool isInGame);

private:
    static constexpr int FIRST_ID = 600; // far from the hands' fingers
    struct Finger {
        Vec2 home;                       // where it landed
        double stirAt = 0, changeAt = 0; // in unscaled time
    };
    bool IsOpen() const;
    Vec2 Shift();
    void Land(int id, Finger& finger);

    Random random_;
    std::array<Finger, 9> fingers_;
    double opensAt_ = 0; // to fingers that land on the board
};
