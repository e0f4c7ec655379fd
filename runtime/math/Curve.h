// A curve through keys, for easing and tuning values. No keys gives 0 everywhere.
#pragma once

#include <vector>

struct Curve {
    enum class Beyond { Clamp, Loop, PingPong };
    enum class Weighted { None, In, Out, Both };

    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0; // slopes; an infinite one makes a step
        float inWeight = 1.0f / 3, outWeight = 1.0f / 3;
        Weighted weighted = Weighted::None;
    };

    std::vector<Key> keys; // by ascending time
    Beyond before = Beyond::Clamp, after = Beyond::Clamp;

    float At(float time) const;
    bool IsEmpty() const { return keys.empty(); }
    float Duration() const { return keys.empty() ? 0 : keys.back().time; }

    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);
    // Leaves and arrives with slope 0.
    static Curve Smooth(float fromTime, float fromValue, float toTime, float toValue);
    static Curve Constant(float value);
};
