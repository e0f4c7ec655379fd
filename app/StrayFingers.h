// What a game must stand besides its players: fingers that tap, rest and wipe anywhere or hammer on a lit
// button, and an app that is sent to the background. They come in spells, so that the hands still get through
// the match: all through the countdown and the first seconds, now and then later, and again while the medals
// are given.
#pragma once

#include "runtime/math/Random.h"
#include "runtime/math/Vector.h"
#include "runtime/object/Ref.h"

#include <array>

class Object;

class StrayFingers {
public:
    explicit StrayFingers(std::uint64_t seed) { random_.Seed(seed); }

    // Once a frame.
    void Play(bool isInGame);

private:
    struct Finger {
        double changeAt = 0;  // when it next lands or lifts, in unscaled time
        Vec2 velocity;        // pixels a second
        Ref<Object> hammered; // the button on which it taps up to ten times a second
    };
    bool IsInSpell(double now) const;
    void Land(int id, Finger& finger);
    Object* LitButton();
    void PauseAndResume();

    Random random_;
    std::array<Finger, 3> fingers_;
    double beganAt_ = 0;
};
