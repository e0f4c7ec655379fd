// The world's one random number generator. It is deterministic: the same seed gives the same numbers on every
// machine, which the standard library's distributions do not promise.
#pragma once

#include "runtime/math/Vector.h"

#include <cstdint>

class Random {
public:
    explicit Random(std::uint64_t seed = 1) { Seed(seed); }
    void Seed(std::uint64_t seed);

    std::uint64_t Next();
    // From `min` up to but without `max`; an empty range gives `min`.
    int Int(int min, int max);
    // Both ends can come up.
    float Float(float min, float max);
    float Value() { return Float(0, 1); }
    bool Chance(float probability) { return Value() < probability; }

    Vec2 OnUnitCircle();
    Vec2 InUnitCircle();
    Vec3 OnUnitSphere();
    Vec3 InUnitSphere();

private:
    std::uint64_t state_[4];
};
