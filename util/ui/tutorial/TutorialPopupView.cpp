/*
 * Shows a game's tutorial in a popup and leads the player through its pages. The static Open fills
 * in the popup; its own Open then resets the page, prepares the hints and starts LoadTutorial,
 * which runs over several frames. Until that sets loaded, page turns, swipes and pulses are
 * ignored. Buttons and swipes meet in TurnTo, which moves a SequencePlayer to a marker or an
 * Animator to a state. OnFrame also pulses a button when a page has played through or the player
 * has waited long. DoClose undoes the loading before it reports back.
 */
#include "util/ui/tutorial/TutorialPopupView.h"

#include "frames/tutorial/Slide.h"
#include "framework/button/RButton.h"
#include "framework/transition/RTransition.h"
#include "popups/PopupManager.h"
#include "runtime/animate/Animator.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/LayoutGroup.h"
#include "util/checks/PrefixedLog.h"
#include "util/scene/Utils.h"
#include "util/ui/input/SwipeDetector.h"
#include "util/ui/toasts/ToastHint.h"

namespace Ostrevan::HalvexShared {

using Shared::Log;

DESCRIBE(Ostrevan::HalvexShared::TutorialPopupView, DarkModeSupportingPopupView) {
    FIELDS(content, nextStep, prevStep, okButton, progressDots, swipeDetector, toastHint, bannerImage,
           selectedDotColor, unselectedDotColor);
    MAY_BE_NONE(gameIcon, gameTitle, loadingIndicator);
    OPERATIONS(OnNextStepPressed, OnPrevStepPressed, OkPressed, OnOkPressedEvenWhenDisabled,
               OnNextPressedEvenWhenDisabled);
}

void TutorialPopupView::OnCreated() {
    DarkModeSupportingPopupView::OnCreated();
    // A tap that slips a little would be a swipe as well, and turn two pages. Not beside a finger that is
    // being followed already: then the next touch is the next swipe.
    for (const Ref<RButton>& button : {prevStep, nextStep, okButton})
        button->callback.onPress.AddRuntimeListener([this] {
            DragManager& drags = swipeDetector->dragManager;
            // Assigned on each press rather than just switched on, so a press that does not
            // qualify also clears a request left from before.
            drags.IgnoreNextTouch = loaded && gameInfo.tutorialIsPaged && !drags.AlreadyDragging();
        });
}

// ---- Opening ----

void TutorialPopupView::Open(const GameInfoBase& gameInfo, Callback<void()> onCloseCallback,
                             bool isFirstTimeShowing, std::optional<std::vector<int>> markerIndexes,
                             std::optional<int> numPages) {
    Shared::Views::PopupManager::instance->OpenPopup<TutorialPopupView>([&](TutorialPopupView& popup) {
        // The game's own values serve when the caller gives none. An empty list of markers still
        // counts as given and is not replaced.
        popup.tutorialPagesMarkerIndexes = markerIndexes.value_or(gameInfo.tutorialPagesMarkerIndexes);
        popup.tutorialNumPages = numPages.value_or(gameInfo.tutorialNumPages);
        popup.gameInfo = gameInfo;
        popup.onCloseCallback = onCloseCallback;
        popup.isFirstTimeShowing = isFirstTimeShowing;
    });
}

void TutorialPopupView::Open() {
    const PrefixedLog log("TutorialPopupView.Open");
    // Reports and repairs an inactive popup. The message includes the object's own flag, which
    // helps to tell whether it or one of its parents was switched off.
    const auto ensureActive = [&](const char* complaint) {
        if (object.IsActive()) return;
        log.Error(Format("{0} as potential workaround.  activeSelf: {1}", complaint, object.IsActiveSelf()));
        object.SetActive(true);
    };
    log.Info("gameInfo:" + gameInfo.id);
    ShowLoading(false);
    ShowGame();
    PrepareHints();
    DarkModeSupportingPopupView::Open();
    ensureActive("not activeInHierarchy - enabling manually");
    // Must precede the loading and the buttons, since both read the page; a reopened popup would
    // otherwise start where it was left.
    step = 0;
    loading = Run(LoadTutorial());
    // The dots must match the page count before UpdateButtons colours them.
    Utils::MatchAmount(tutorialNumPages, Utils::GetChildrenOfType<Image>(progressDots->object, true),
                       *progressDots);
    UpdateButtons(true);
    ensureActive("STILL not activeInHierarchy - enabling manually AGAIN");
}

void TutorialPopupView::ShowGame() {
    // The catalogue may not know the id. Title and icon are then cleared, so nothing remains of
    // the game shown before.
    const Brisolas::Main::GameInfo* game = Brisolas::Main::gameCatalogue->Find(gameInfo.id);
    if (gameTitle) gameTitle->text = game ? game->title.GetStringaTradotta() : "";
    if (!gameIcon) return;
    gameIcon->picture =
        game && !game->gameIcon.empty() ? drawing->pictures.Find(game->gameIcon) : PictureRef();
}

void TutorialPopupView::PrepareHints() {
    okBulger.emplace().InitInitialObjScale(AnimUtils::GetScale(okButton, initialOkButtonScale));
    nextBulger.emplace().InitInitialObjScale(AnimUtils::GetScale(nextStep, initialNextStepScale));
    timeSinceChangedStep.Reset();
    lastNormalizedTime = 0;
    lastSequenceTime = 0;

    // The hint's answer is passed back, because ToastHint can refuse a toast, for instance while
    // another is up. The model comes before tapNextToast, which is built on it.
    toastModel.emplace("tutorialPopupView", [this](auto&, auto& message, float seconds, auto& options) {
        return toastHint->ShowToast(message, seconds, options);
    });
    tapNextToast.emplace(*this, *toastModel, "tapNext",
                         "Tap here to continue to the **next step** of the tutorial!", 7, 0, -90);
    tapNextToast->PointAt(nextStep, PointDir::DownRight);
}

void TutorialPopupView::ShowLoading(bool isLoading) {
    if (loadingIndicator) loadingIndicator->object.SetActive(isLoading);
}

Routine TutorialPopupView::LoadTutorial() {
    Scoped<PrefixedLogWithTimer> log("LoadTutorial(" + gameInfo.id + ")", false, 1000);
    const std::string name = TemplateOf(gameInfo);
    log.Info("Loading tutorial from '" + name + "'....");
    ShowLoading(true);
    Loading request(name);
    while (!request.IsDone()) co_await NextFrame();
    if (!request.Result()) {
        Log::Error("Failed to load tutorial for " + gameInfo.id);
        co_return;
    }
    // Placed under content, and kept so that Unload can destroy it.
    instructionsInst = Brisolas::Tutorials::Slide::Open(name, content.Get());
    if (!Enforce::NotNullAlive(instructionsInst)) {
        Log::Error("Failed to instantiate tutorial for " + gameInfo.id);
        co_return;
    }

    director = instructionsInst->GetInChildren<SequencePlayer>();
    if (gameInfo.tutorialIsPaged && !director) {
        // No StepChanged here: the animator begins in its first state, which PagedTutorialMistake
        // requires to be Step1.
        animator = instructionsInst->GetInChildren<Animator>();
        Enforce::NotNullAlive(animator, "Neither director nor animator found?");
    } else if (gameInfo.tutorialIsPaged) {
        Enforce::Equal(tutorialPagesMarkerIndexes.size(), tutorialNumPages);
        if (const SequenceAsset* asset = director->Asset(); Enforce::NotNullAlive(asset))
            markers = asset->MarkersByTime();
        // Moves the sequence to the first page's marker, which need not be at time 0.
        StepChanged();
    }
    // Gives the tutorial's canvases the popup layer in place of the one set in their template.
    // Inactive ones are included because their slides may appear later.
    for (Canvas* canvas : instructionsInst->AllInChildren<Canvas>(Include::Inactive))
        canvas->sortingLayer = SortingLayer::Popups;
    ShowLoading(false);
    // Comes last, so no handler meets a half-built tutorial. The early exits above leave it false.
    loaded = true;
}

// ---- Pages ----

void TutorialPopupView::UpdateButtons(bool inOpening) {
    prevStep->object.SetActive(gameInfo.tutorialIsPaged);
    nextStep->object.SetActive(gameInfo.tutorialIsPaged);
    if (gameInfo.tutorialIsPaged) {
        // On page 0 there is no way back, and on the last page no way on. The buttons stay visible
        // but disabled, and a press on them can still be answered with a pulse.
        prevStep->SetActive(step > 0, inOpening);
        nextStep->SetActive(!IsOnLastPage(), inOpening);
    }
    okButton->Activate(inOpening);
    int page = 0;
    for (Image* dot : Utils::GetChildrenOfType<Image>(progressDots->object, true))
        dot->color = page++ == step ? selectedDotColor : unselectedDotColor;
}

// Brings the picture in line with step. For a sequence the page picks an index and the index picks
// a marker in order of time: with indexes {0, 2}, page 1 starts at the third marker. Both lookups
// are checked first, since the numbers come from the game's record or the caller.
void TutorialPopupView::StepChanged() {
    if (director) {
        if (!Enforce::NotNull(markers)) return;
        director->Pause();
        if (!Enforce::LessThan(step, tutorialPagesMarkerIndexes.size())) return;
        const int marker = tutorialPagesMarkerIndexes[std::size_t(step)];
        if (!Enforce::GreaterThanOrEqual(marker, 0) || !Enforce::LessThan(marker, markers->size())) return;
        // The remembered time moves along with the jump, so HasPageStartedOver compares from the
        // start of this page. Evaluate then applies the new position before playing goes on.
        director->SetTime(lastSequenceTime = (*markers)[std::size_t(marker)].at);
        director->Evaluate();
        director->Play();
    } else if (animator) {
        animator->Play(StateOf(step));
    }
    UpdateButtons(false);
    // The animator's rounds are counted afresh for each page.
    lastNormalizedTime = 0;
}

void TutorialPopupView::TurnTo(int page) {
    step = page;
    StepChanged();
    // Restarts the clock behind both the 500 ms of settling and the 15 s of waiting.
    timeSinceChangedStep.Reset();
}

void TutorialPopupView::OnNextStepPressed() {
    if (!loaded) return;
    // A forward swipe on the last page also ends up here and pulses the OK button instead of
    // turning.
    if (IsOnLastPage()) return OnNextPressedEvenWhenDisabled();
    TurnTo(step + 1);
    // Tells the hint that the player has found the way on, whether by button or by swipe.
    tapNextToast->OnCorrectEvent();
}

void TutorialPopupView::OnPrevStepPressed() {
    if (loaded && step > 0) TurnTo(step - 1);
}

// The scale depends on what plays the tutorial. A director gives its position in the whole
// sequence; an animator gives the fraction of the current round, so 2.25 becomes 0.25. With
// neither it is 0.
double TutorialPopupView::PageTime() const {
    return director ? director->Time() : animator ? std::fmod(animator->Time(), 1.0f) : 0;
}

void TutorialPopupView::OnFrame() {
    if (!gameInfo.tutorialIsPaged || !loaded || opening) return;
    const int swipe = swipeDetector->GetSwipe(SwipeDetector::AllowedPlanes::Horizontal).x;
    if (swipe < 0) return OnNextStepPressed();
    if (swipe > 0) return OnPrevStepPressed();
    // HasPageStartedOver is asked first because it also updates the time it remembers. Otherwise a
    // pulse is due once more than 15 s have passed since the last turn or pulse.
    if (!HasPageStartedOver() && timeSinceChangedStep.Ms() <= 15000) return;
    timeSinceChangedStep.Reset();
    IsOnLastPage() ? BulgeOk(0, 1.2f) : BulgeNext(0, 1.2f);
}

// ---- Pulses ----

bool TutorialPopupView::HasPageStartedOver() {
    // The timer restarts on each turn and pulse, so a page is not reported again within half a
    // second.
    const bool hasSettled = timeSinceChangedStep.Ms() > 500;
    // Time running backwards means the sequence has jumped back, as from 7.9 to 0.1. The exchange
    // comes before the settling test, so the remembered time stays current even while the answer
    // is no.
    if (director) return std::exchange(lastSequenceTime, director->Time()) > director->Time() && hasSettled;
    if (!animator || !hasSettled) return false;
    // The whole part counts finished rounds, and the addition brings the change forward: 0.95
    // already gives 1. The exchange below then says yes once for that round.
    const int rounds = int(animator->Time() + 0.06f); // a little ahead
    return std::exchange(lastNormalizedTime, rounds) < rounds;
}

void TutorialPopupView::OnOkPressedEvenWhenDisabled() {
    // On a first showing the pages are meant to be seen through, so a press on OK before the last
    // one points to the next button.
    if (loaded && gameInfo.tutorialIsPaged && isFirstTimeShowing && !IsOnLastPage()) BulgeNext(0.175f);
}

void TutorialPopupView::OnNextPressedEvenWhenDisabled() {
    if (loaded && Enforce::True(gameInfo.tutorialIsPaged) && IsOnLastPage()) BulgeOk(0.175f);
}

void TutorialPopupView::BulgeNext(float delay, float timeMultiplier) {
    // Empty until PrepareHints has run. A multiplier of 1.2, as OnFrame passes, becomes 1.56.
    if (nextBulger) nextBulger->QuickBulge(nextStep, delay, timeMultiplier * 1.3f, 1.17f, 1, 1);
}

void TutorialPopupView::BulgeOk(float delay, float timeMultiplier) {
    if (okBulger) okBulger->QuickBulge(okButton, delay, timeMultiplier * 1.3f, 1.125f, 1, 1);
}

// ---- Closing ----

void TutorialPopupView::DoClose() {
    // Comes before the callback, so the caller finds the tutorial already taken down.
    Unload();
    // The callback is taken out before it is used, so closing again, even from within it, does not
    // run it twice.
    Shared::LogFailure(std::exchange(onCloseCallback, nullptr));
    DarkModeSupportingPopupView::ClosePressed();
}

void TutorialPopupView::Unload() {
    // Stopped first; a load still under way could otherwise add its tutorial after the clean-up
    // and set loaded again.
    loading.Stop();
    loaded = false;
    if (instructionsInst) instructionsInst->Destroy();
    markers.reset();
    swipeDetector->EndAnyDrag();
    // A button press may have asked for the next touch to be ignored. Left standing, that would
    // swallow the first swipe of the next opening.
    swipeDetector->dragManager.IgnoreNextTouch = false;
    toastHint->Hide(true);
}

} // namespace Ostrevan::HalvexShared
