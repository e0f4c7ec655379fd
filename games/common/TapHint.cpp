/*
 * Counts the presses of the button above it and the time since the last one. The hand shows once
 * that time exceeds the patience, and enough presses switch the whole object off.
 */
#include "games/common/TapHint.h"

#include "framework/button/Bottone.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(TapHint, Component) { FIELDS(patience, enough, hand); }

void TapHint::OnStarted() {
    button_ = object.GetInParents<Bottone>();
    if (button_) return;
    PlatformLog(LogLevel::Error, "The hint '" + object.Path() + "' lies on no button");
    object.SetActive(false);
}

void TapHint::OnFrame() {
    // Only the frame in which the button goes down counts, so holding it is one tap and lets the
    // time run on.
    const bool isTap = button_->premuto && !wasPressed_;
    wasPressed_ = button_->premuto;
    taps_ += isTap;
    if (taps_ >= enough) return object.SetActive(false);

    time_ = isTap || !button_->IsInteractable() ? 0 : time_ + TheWorld().clock.delta;
    hand->SetEnabled(time_ > patience);
    constexpr float height = 50, tapsASecond = 3;
    // The absolute sine repeats every PI, which makes three hops a second.
    hand->object.SetLocalPosition({0, -height * std::abs(std::sin(time_ * PI * tapsASecond))});
}

} // namespace Ostrevan::Brisolas::Game
