#include "games/common/SlowMotion.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(SlowMotion, Component) {
    FIELDS(scale);
    OPERATIONS(Begin, End);
    type.Refuses<[](const SlowMotion& slow) { return slow.scale <= 0 ? "its scale must be above 0" : ""; }>();
}

void SlowMotion::Begin() {
    Clock& clock = TheWorld().clock;
    if (!std::exchange(isOn_, true)) {
        normalScale_ = clock.scale;
        normalStep_ = clock.physicsStep;
    }
    clock.scale = normalScale_ * scale;
    clock.physicsStep = slowStep_ = normalStep_ * scale;
}

void SlowMotion::End() {
    Clock& clock = TheWorld().clock;
    // The host may have reset the clock already; this game's step must not come back into the next.
    if (!std::exchange(isOn_, false) || clock.physicsStep != slowStep_) return;
    clock.scale = normalScale_;
    clock.physicsStep = normalStep_;
}

} // namespace Ostrevan::Brisolas::Game
