/*
 * Reads a curve at a time and builds simple curves. At folds a time outside the keys back between
 * them, finds the two neighbours and blends these with Hermite, or with Bezier where a weight
 * applies. The keys must be sorted by time, since they are searched by halving.
 */
#include "runtime/math/Curve.h"

#include "runtime/math/Vector.h"

// Brings a time outside the keys back between them.
static float Wrapped(float time, float first, float last, Curve::Beyond beyond) {
    const float span = last - first;
    if (beyond == Curve::Beyond::Clamp || span <= 0) return std::clamp(time, first, last);
    const float turns = (time - first) / span;
    const float whole = std::floor(turns), part = turns - whole;
    // With keys from 0 to 1, a time of -0.25 has whole -1 and part 0.75; the odd turn runs
    // backwards and gives 0.25.
    const bool backwards = beyond == Curve::Beyond::PingPong && std::fmod(std::abs(whole), 2.0f) == 1;
    return first + span * (backwards ? 1 - part : part);
}

// Tangents are slopes over time, while t runs from 0 to 1, hence the factor span.
static float Hermite(const Curve::Key& a, const Curve::Key& b, float t, float span) {
    const float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * a.outTangent * span +
           (3 * t2 - 2 * t3) * b.value + (t3 - t2) * b.inTangent * span;
}

// With weights the handles lie at free times, so the curve's own parameter is searched for first.
static float Bezier(const Curve::Key& a, const Curve::Key& b, float t, float span) {
    const bool out = a.weighted == Curve::Weighted::Out || a.weighted == Curve::Weighted::Both;
    const bool in = b.weighted == Curve::Weighted::In || b.weighted == Curve::Weighted::Both;
    // A third on both sides makes time even in u, which gives the same curve as Hermite.
    const float w1 = out ? a.outWeight : 1.0f / 3, w2 = in ? b.inWeight : 1.0f / 3;
    const auto cubic = [](float p0, float p1, float p2, float p3, float u) {
        const float v = 1 - u;
        return v * v * v * p0 + 3 * v * v * u * p1 + 3 * v * u * u * p2 + u * u * u * p3;
    };
    float low = 0, high = 1, u = t;
    // Halving needs time to rise with u, which weights from 0 to 1 ensure. 24 rounds come to about
    // the precision of a float.
    for (int i = 0; i < 24; ++i) {
        (cubic(0, w1, 1 - w2, 1, u) < t ? low : high) = u;
        u = (low + high) / 2;
    }
    return cubic(a.value, a.value + a.outTangent * w1 * span, b.value - b.inTangent * w2 * span, b.value, u);
}

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const float first = keys.front().time, last = keys.back().time;
    if (time < first) time = Wrapped(time, first, last, before);
    if (time > last) time = Wrapped(time, first, last, after);
    if (!(time < last)) return keys.back().value; // nor does NaN lie between two keys
    if (time <= first) return keys.front().value;

    // Time now lies strictly between the first and last key, so next has a key before it and is
    // not the end. As a.time <= time < b.time, span is above 0.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float t, const Key& key) { return t < key.time; });
    const Key &a = *(next - 1), &b = *next;
    if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
    const float span = b.time - a.time, t = (time - a.time) / span;
    const bool weighted = a.weighted == Weighted::Out || a.weighted == Weighted::Both ||
                          b.weighted == Weighted::In || b.weighted == Weighted::Both;
    return weighted ? Bezier(a, b, t, span) : Hermite(a, b, t, span);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    // Equal times would divide by zero, so they get slope 0.
    const float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return {{{fromTime, fromValue, 0, slope}, {toTime, toValue, slope, 0}}};
}

Curve Curve::Smooth(float fromTime, float fromValue, float toTime, float toValue) {
    return {{{fromTime, fromValue}, {toTime, toValue}}};
}

Curve Curve::Constant(float value) { return {{{0, value}}}; }
