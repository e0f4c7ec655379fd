// A slide as a SequencePlayer sees it: a marker at the start of each page, and each page loops. Every slide
// has one.
#pragma once

#include "runtime/animate/SequencePlayer.h"

namespace Ostrevan::Brisolas::Tutorials {

class SlideSequence : public SequenceAsset {
public:
    SlideSequence() { loopsBetweenMarkers = true; }

    float Length() const override;
    void Evaluate(float time) override;
};

} // namespace Ostrevan::Brisolas::Tutorials
