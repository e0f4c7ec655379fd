// A hint's text and layout, and the count of its showings over all runs.
//
//   ToastModel model("Chess", [&](auto&, auto& text, float seconds, auto& options) {
//       return hint->ShowToast(text, seconds, options);
//   });
//   Toast(model, "castle", "Move the **king** first.", 5).Show();
#pragma once

#include "shared/models/ModelBase.h"
#include "util/time/Timers.h"
#include "util/ui/toasts/ToastOptions.h"

#include <map>

namespace Ostrevan::HalvexShared {

// The milliseconds since something that has never happened.
inline constexpr std::int64_t NEVER_MS = std::numeric_limits<std::int64_t>::max();

class ToastModel : public Shared::Models::ModelBase {
public:
    using Words = const std::string&;
    // Key, message, seconds and options; false when the view refuses.
    using ShowCallback = Callback<bool(Words, Words, float, const ToastOptions&)>;
    using ModelBase::GetPrefInt, ModelBase::SetPrefInt;

    ToastModel(std::string gameId, ShowCallback showToastCallback)
        : ModelBase(std::move(gameId)),
          showToast(std::move(showToastCallback)) {}
    std::string storageName() const override { return "ToastModel"; }

    // Counts and saves a showing that the view accepts, and tracks one in ten.
    bool Show(Words key, Words message, float duration, int timesShowedAlready,
              const ToastOptions& opts = {});
    bool ShowToast(Words key, Words message, float duration, const ToastOptions& opts = {}) {
        return Show(key, message, duration, GetNumShows(key), opts);
    }
    bool ShowToastIfNeverShowed(Words key, Words message, float duration, const ToastOptions& opts = {}) {
        return GetNumShows(key) == 0 && ShowToast(key, message, duration, opts);
    }
    bool ShowToastIf(Words key, Words message, float duration,
                     const Callback<bool(int numShows, const Timer* lastShow)>& condition,
                     const ToastOptions& opts = {}) {
        return condition(GetNumShows(key), GetLastShow(key)) && ShowToast(key, message, duration, opts);
    }

    int GetNumShows(Words key) const { return GetPrefInt(key); }
    void SetNumShows(Words key, int n) { SetPrefInt(key, n); }
    void ResetCount(Words key) { SetNumShows(key, 0); }
    void AddToShowCount(Words key) { SetNumShows(key, Shared::Models::OneMore(GetNumShows(key))); }
    // Through this object; none before.
    const Timer* GetLastShow(Words key) const;

private:
    std::map<std::string, Timer> timeSinceLastShow;
    ShowCallback showToast;
};

class Toast {
public:
    Toast(ToastModel& model, std::string key, std::string message, float duration, float extendHeight = 0,
          float yOffset = 0, bool landscape = false, float opacity = 1,
          bool limitYOffsetToNotBeTooHigh = false);

    // Colours what stands between two "**".
    static std::string FormatToastMessage(std::string message);

    bool Show(std::string_view reasonForDebugLog = {}, const std::string& textOverride = {},
              Ref<Object> pointAt = {}, PointDir pointAtDir = PointDir::DownRight,
              Callback<void()> onHide = {}, bool userHidingDisabled = false,
              std::optional<float> yOffsetOverride = {}, bool preventAutoTranslate = false);

    void ResetCount() {
        model.ResetCount(key);
        ShowsThisGame = 0;
    }
    int GetNumShows() const { return model.GetNumShows(key); }
    void AddToShowCount() { model.AddToShowCount(key); }
    const Timer* GetLastShow() const { return model.GetLastShow(key); }
    std::int64_t LastShowMsOrMax() const { return GetLastShow() ? GetLastShow()->Ms() : NEVER_MS; }
    ToastModel& Model() const { return model; }
    const std::string& Text() const { return message; }
    const std::string& Key() const { return key; }

    int ShowsThisGame = 0;

private:
    ToastModel& model;
    std::string key, message;
    float duration;
    ToastOptions layout;
};

} // namespace Ostrevan::HalvexShared
