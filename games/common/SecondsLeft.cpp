/*
 * Turns a stream of remaining times into a number that is rewritten once per whole second, and
 * into a beat that OnFrame lets fade.
 */
#include "games/common/SecondsLeft.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/ui/Label.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(SecondsLeft, Component) {
    FIELDS(face, number, ring, urgentFrom, calm, urgent);
    OPERATIONS(Show);
}

void SecondsLeft::Show(float seconds) {
    const int whole = int(std::ceil(std::max(seconds, 0.0f)));
    // whole is at least 0, so the first call differs from the initial -1 and writes the label.
    if (std::exchange(shown_, whole) == whole) return;
    number->text = std::to_string(whole);
    const bool isUrgent = whole <= urgentFrom;
    number->color = ring->color = isUrgent ? urgent : calm;
    if (isUrgent) beat_ = 1;
}

void SecondsLeft::OnFrame() {
    if (beat_ == 0) return;
    // A beat lasts a third of a second of unscaled time, so slow motion does not stretch it.
    beat_ = std::max(beat_ - 3 * TheWorld().clock.unscaledDelta, 0.0f);
    face->SetLocalScale(1 + 0.25f * beat_ * beat_);
}

} // namespace Ostrevan::Brisolas::Game
