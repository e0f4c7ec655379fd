/*
 * Draws repeatable numbers from four words of state: Seed fills them, Next advances them, and the
 * others build on Next, so the order of calls decides what each one gets.
 */
#include "runtime/math/Random.h"

#include <bit>

// xoshiro256**, its state filled by splitmix64 so that neighbouring seeds have nothing in common.
void Random::Seed(std::uint64_t seed) {
    for (std::uint64_t& word : state_) {
        seed += 0x9e3779b97f4a7c15;
        std::uint64_t z = seed;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        word = z ^ (z >> 31);
    }
}

std::uint64_t Random::Next() {
    const std::uint64_t result = std::rotl(state_[1] * 5, 7) * 9;
    const std::uint64_t t = state_[1] << 17;
    state_[2] ^= state_[0];
    state_[3] ^= state_[1];
    state_[1] ^= state_[2];
    state_[0] ^= state_[3];
    state_[2] ^= t;
    state_[3] = std::rotl(state_[3], 45);
    return result;
}

int Random::Int(int min, int max) {
    // An empty range leaves the state as it was.
    if (max <= min) return min;
    const std::uint64_t range = std::uint64_t(std::int64_t(max) - min);
    // Scales 32 random bits to the range, so max is never reached. 64 bits hold even the widest
    // range.
    return int(min + std::int64_t((Next() >> 32) * range >> 32));
}

float Random::Float(float min, float max) {
    // 24 bits fit a float exactly; dividing by their highest value lets max itself occur.
    const float part = float(Next() >> 40) / float((1 << 24) - 1);
    return min + (max - min) * part;
}

Vec2 Random::OnUnitCircle() {
    const float angle = Float(0, 2 * PI);
    return {std::cos(angle), std::sin(angle)};
}

Vec2 Random::InUnitCircle() {
    const Vec2 direction = OnUnitCircle();
    // Area grows with the squared radius, so the root spreads points evenly.
    return direction * std::sqrt(Value());
}

Vec3 Random::OnUnitSphere() {
    const Vec2 around = OnUnitCircle();
    // Even heights cover a sphere evenly.
    const float z = Float(-1, 1), radius = std::sqrt(std::max(0.0f, 1 - z * z));
    return {around.x * radius, around.y * radius, z};
}

Vec3 Random::InUnitSphere() {
    const Vec3 direction = OnUnitSphere();
    return direction * std::cbrt(Value());
}
