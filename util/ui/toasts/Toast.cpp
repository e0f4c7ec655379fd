/*
 * Passes a hint's text and options to the view, and counts a showing only once the view has
 * accepted it. Toast prepares the message and options and hands them to its ToastModel, which
 * calls the view, saves the count by key and starts that key's timer. The saved count outlasts the
 * run; the timers and ShowsThisGame belong to their objects.
 */
#include "util/ui/toasts/Toast.h"

#include "runtime/base/Text.h"
#include "shared/trackings/SharedTracking.h"
#include "util/checks/Enforce.h"
#include "util/text/StringExtensions.h"

namespace Ostrevan::HalvexShared {

bool ToastModel::Show(Words key, Words message, float duration, int timesShowedAlready,
                      const ToastOptions& opts) {
    // A refusal leaves the count, the timer and the tracking untouched.
    if (!showToast(key, message, duration, opts)) return false;
    const int shows = Shared::Models::OneMore(timesShowedAlready);
    SetNumShows(key, shows);
    Save();
    timeSinceLastShow[key].Reset();
    if (TheWorld().random.Chance(0.1f))
        Shared::Trackings::SharedTracking::instance->TrackToastShow(*storageId, key, shows);
    return true;
}

const Timer* ToastModel::GetLastShow(Words key) const {
    const auto found = timeSinceLastShow.find(key);
    // An absent key means no showing through this model, even if the saved count is above zero.
    // Looking it up with find avoids creating an entry, which would look like a showing.
    return found == timeSinceLastShow.end() ? nullptr : &found->second;
}

Toast::Toast(ToastModel& model, std::string key, std::string message, float duration, float extendHeight,
             float yOffset, bool landscape, float opacity, bool limitYOffsetToNotBeTooHigh)
    : model(model),
      key(std::move(key)),
      message(FormatToastMessage(std::move(message))),
      duration(duration),
      layout{.extendHeight = extendHeight,
             .yOffset = yOffset,
             .landscape = landscape,
             .opacity = opacity,
             .limitYOffsetToNotBeTooHigh = limitYOffsetToNotBeTooHigh} {}

std::string Toast::FormatToastMessage(std::string message) {
    using StringExtensions::ReplaceFirst;
    // Each pass turns one pair into an opening and a closing tag, so "**king**" loses its four
    // asterisks at once. Hence the count must be a multiple of four in every pass.
    while (message.find("**") != message.npos) {
        const auto count = std::ranges::count(message, '*');
        Enforce::Equal(count % 4, 0,
                       [&] { return Format("Found {0} asterisks in message: {1}", count, message); });
        message = ReplaceFirst(ReplaceFirst(message, "**", "<color=#DF1B00>"), "**", "</color>");
    }
    return message;
}

bool Toast::Show(std::string_view, const std::string& textOverride, Ref<Object> pointAt, PointDir pointAtDir,
                 Callback<void()> onHide, bool userHidingDisabled, std::optional<float> yOffsetOverride,
                 bool preventAutoTranslate) {
    // A copy, so that what is set for this showing does not stay in the layout for the next. An
    // override of 0 for the offset counts as given; an empty text means the toast's own message.
    ToastOptions options = layout;
    options.yOffset = yOffsetOverride.value_or(layout.yOffset);
    options.pointAt = pointAt;
    options.pointAtDir = pointAtDir;
    options.onHide = onHide;
    options.userHidingDisabled = userHidingDisabled;
    options.preventAutoTranslate = preventAutoTranslate;
    const bool isShown = model.ShowToast(
        key, textOverride.empty() ? message : FormatToastMessage(textOverride), duration, options);
    ShowsThisGame += isShown;
    return isShown;
}

} // namespace Ostrevan::HalvexShared
