// The paged tutorial: shows a game's template "<id>_TUTORIAL" one page at a time, turned by button or swipe.
// Its pages are an Animator's states Step1, Step2 and so on, or begin at the markers of a SequencePlayer's
// sequence (docs/tutorials.md). The app has a namesake, for tutorials of one moving picture.
#pragma once

#include "frames/GameInfo.h"
#include "runtime/animate/SequencePlayer.h"
#include "util/ui/dark_mode/DarkMode.h"
#include "util/ui/toasts/SmartToast.h"
#include "util/ui/tweens/AnimUtils.h"

class Image;
class Label;
class RButton;
class RTransition;
class RowLayout;

namespace Ostrevan::HalvexShared {

class SwipeDetector;
class ToastHint;

class TutorialPopupView : public DarkModeSupportingPopupView {
public:
    using GameInfoBase = Shared::NPlayers::GameInfoBase;

    Ref<Object> content;
    Ref<Image> bannerImage;
    Ref<Image> gameIcon; // these two may be none
    Ref<Label> gameTitle;
    Ref<RButton> nextStep, prevStep, okButton;
    Ref<RowLayout> progressDots; // the images below it are the dots
    Color selectedDotColor, unselectedDotColor;
    Ref<SwipeDetector> swipeDetector;
    Ref<ToastHint> toastHint;
    Ref<RTransition> loadingIndicator; // may be none

    static void Open(const GameInfoBase& gameInfo, Callback<void()> onCloseCallback = {},
                     bool isFirstTimeShowing = false,
                     std::optional<std::vector<int>> tutorialPagesMarkerIndexesOverride = {},
                     std::optional<int> tutorialNumPagesOverride = {});
    static std::string TemplateOf(const GameInfoBase& game) { return game.id + "_TUTORIAL"; }
    static std::string StateOf(int step) { return "Step" + std::to_string(step + 1); }

    bool IsLoaded() const { return loaded; }
    int Step() const { return step; } // from 0
    // Where the page's animator or sequence stands; it falls when the page starts over.
    double PageTime() const;

    void OnNextStepPressed();
    void OnPrevStepPressed();
    void OkPressed() { DoClose(); }
    // Each pulses the other button, where that is the way on.
    void OnOkPressedEvenWhenDisabled();
    void OnNextPressedEvenWhenDisabled();
    void BulgeNext(float delay = 0, float timeMultiplier = 1);
    void BulgeOk(float delay = 0, float timeMultiplier = 1);

    void OnCreated() override;
    void Open() override;
    void OnFrame() override;
    void ClosePressed() override { DoClose(); }
    // The manager may close it too, and even before its turn to open has come.
    void CloseStarted() override { Unload(); }
    void CloseFinished() override { Unload(); }

private:
    void ShowGame();
    void PrepareHints();
    Routine LoadTutorial();
    void ShowLoading(bool isLoading);
    void UpdateButtons(bool inOpening);
    void TurnTo(int page);
    void StepChanged();
    bool HasPageStartedOver();
    bool IsOnLastPage() const { return step >= tutorialNumPages - 1; }
    void DoClose();
    void Unload();

    GameInfoBase gameInfo;
    Callback<void()> onCloseCallback;
    bool isFirstTimeShowing = false;
    std::vector<int> tutorialPagesMarkerIndexes;
    int tutorialNumPages = 0;

    RoutineHandle loading;
    bool loaded = false;
    Ref<Object> instructionsInst;
    Ref<Animator> animator;
    Ref<SequencePlayer> director;
    std::optional<std::vector<SequenceAsset::Marker>> markers;
    int step = 0;

    std::optional<ToastModel> toastModel;
    std::optional<SmartToast> tapNextToast;
    std::optional<Vec2> initialOkButtonScale, initialNextStepScale;
    std::optional<Bulger> nextBulger, okBulger;
    TimerExAppPauses timeSinceChangedStep; // or since the last idle pulse
    int lastNormalizedTime = 0;
    double lastSequenceTime = 0;
};

} // namespace Ostrevan::HalvexShared
