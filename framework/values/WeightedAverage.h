// A running average in which older samples count ever less, as for the speed of a swipe.
#pragma once

#include "runtime/base/Text.h"

#include <cmath>

class WeightedAverage {
public:
    // `mul` is what a sample keeps of its weight with each new one.
    explicit WeightedAverage(float mul, float initialVal = 0, int nTimesToSeedWithInitialVal = 0) : mul(mul) {
        for (int i = 0; i < nTimesToSeedWithInitialVal; ++i) Add(initialVal);
    }
    // A sample's weight halves after n more.
    static WeightedAverage FromNumIterationsToHalf(int n) {
        return WeightedAverage(float(std::pow(0.5, 1.0 / n)));
    }

    void Add(float v) {
        av = av * mul + v;
        control = control * mul + 1;
    }
    void Reset() { av = control = 0; }
    bool HaveAverage() const { return control > 0; }
    // Only after the first sample.
    float Average() const { return av / control; }
    std::string ToString() const {
        return HaveAverage() ? Format("[av:{0}, mul:{1}]", Average(), mul) : Format("[av:NA, mul:{0}]", mul);
    }

    float av = 0, mul, control = 0;
};
