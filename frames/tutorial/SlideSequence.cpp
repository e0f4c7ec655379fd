/*
 * Lets a sequence move a slide by seconds, with the animator switched off first, as the slide's
 * late frame would otherwise replace the time.
 */
#include "frames/tutorial/SlideSequence.h"

#include "frames/tutorial/Slide.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::Tutorials {

DESCRIBE(Ostrevan::Brisolas::Tutorials::SlideSequence, SequenceAsset) {}

float SlideSequence::Length() const { return object.Get<Slide>()->Length(); }

void SlideSequence::Evaluate(float time) {
    object.Get<Animator>()->SetEnabled(false);
    object.Get<Slide>()->Show(time);
}

} // namespace Ostrevan::Brisolas::Tutorials
