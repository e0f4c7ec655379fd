//   TUTORIAL_SHEET=FOLDER build/util_ui_test      keeps a picture of the hint
#include "frames/tutorial/Slide.h"
#include "framework/button/RButton.h"
#include "popups/PopupManager.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"
#include "util/ui/dark_mode/HalvexSharedUserSettings.h"
#include "util/ui/toasts/ToastHint.h"
#include "util/ui/tutorial/TutorialCheck.h"
#include "util/ui/tutorial/TutorialPopupView.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

using Shared::Views::PopupManager;

// Runs the popup in a simulated world with two small tutorials built from the same three pages, so
// that one set of expectations serves both the Animator and the SequencePlayer kind. The tests
// open a game by the id in its template's name, act through Stroke as a finger would, and read the
// page from where the pawn walks.
class PagedTutorial : public testing::Test {
protected:
    // On page n the pawn walks from n to n + 1, in both kinds.
    PagedTutorial() {
        drawing->SetScreenSize(1080, 2340);
        templates->AddText("Animated_TUTORIAL", R"(
children: [{object: Pawn}]
Slide:
  pages: [{for: {x: 1..3}, steps: [{move: Pawn, to: [$x, 0], seconds: 0.5}]}]
)");
        // The pages are Animated_TUTORIAL itself, included as the inactive children One and Four,
        // so the pawn takes the same path in both kinds.
        templates->AddText("Sequenced_TUTORIAL", R"(
Element: {anchor: fill}
SequencePlayer: {sequence: One}
TextAdjuster: {sequencePlayer: ., sequenceOnePieceToEndToWin: One, sequenceFourPiecesToEndToWin: Four}
children: [{for: {name: [Four, One]}, include: Animated_TUTORIAL, object: $name, active: false}]
)");
        templates->AddText("Popups", R"(
include: PopupManager
children:
- include: PagedTutorial
  DarkModeToggler: {imageColorAdjustments: [{image: '@/Panel', lightColor: White, darkColor: Ink}]}
)");
        templates->Require("Popups").Copy();
        PopupManager::instance->Initialize();
        popup = PopupManager::instance->GetPopupView<TutorialPopupView>();
    }
    static Brisolas::Main::GameInfo Game(std::string id) {
        Brisolas::Main::GameInfo game;
        // The 3 is the number of pages and the list holds a marker index for each; a test that
        // needs bad content overwrites one of them.
        static_cast<Shared::NPlayers::GameInfoBase&>(game) = {std::move(id), true, true, 3, {0, 1, 2}};
        return game;
    }
    void Open(std::string id) {
        TutorialPopupView::Open(Game(std::move(id)), [this] { ++closings; });
    }
    // Presses at the object, moves sideways by `way` pixels and lets go; zero makes it a tap.
    // World time passes after each part, so that press, move and release are not all seen in the
    // same frame.
    void Stroke(const char* place, float way = 0) {
        const Vec2 from = ScreenPoint(*world.FindObject(place));
        input->Press(1, from);
        world.RunFor(0.05f);
        input->Move(1, from + Vec2(way, 0));
        world.RunFor(0.05f);
        input->Release(1);
        world.RunFor(0.05f);
    }
    // Takes the peak over every frame of the span, since a pulse is at its height only briefly:
    // 2.5 seconds are 150 samples. The world has moved on by that time when it returns.
    float LargestScale(const Component& button, float seconds) {
        float largest = 0;
        for (int i = 0; i < seconds * 60; ++i, world.Frame())
            largest = std::max(largest, button.object.LocalScale().x);
        return largest;
    }
    // The whole numbers between which the pawn stays for more than a round.
    std::string Walk() {
        const Object& pawn = *world.FindObject("Pawn");
        // Both start outside the pawn's range of 0 to 3, so the first sample replaces them.
        float least = 9, most = -9;
        // At 60 frames a second this is about 3.3 seconds, against 0.5 seconds for one walk. A
        // page that ran on into the next would widen the range, for example to "0.0 to 2.0".
        for (int i = 0; i < 200; ++i, world.Frame()) {
            least = std::min(least, pawn.Position().x);
            most = std::max(most, pawn.Position().x);
        }
        return Format("{0:0.0} to {1:0.0}", least, most);
    }
    // Runs one more frame before it reads the log, then counts warnings as well as errors.
    int Errors() {
        world.Frame();
        const std::string lines = world.Lines();
        return Shared::Count(lines, "Error:") + Shared::Count(lines, "Warning:");
    }

    Shared::TestWorld world;
    TutorialPopupView* popup;
    int closings = 0;
};

// Goes through the pages once for each kind, with a swipe beyond the first page and a tap beyond
// the last.
TEST_F(PagedTutorial, TurnsItsPagesByButtonAndBySwipe) {
    for (const char* kind : {"Animated", "Sequenced"}) {
        SCOPED_TRACE(kind);
        Open(kind);
        world.RunFor(0.6f);
        // A swipe to the right means back, and there is no page before the first, so the pawn must
        // still walk from 0 to 1.
        Stroke("Panel/Content", 200);
        EXPECT_EQ(Walk(), "0.0 to 1.0");
        EXPECT_NEAR(LargestScale(*popup->nextStep, 2.5f), 1.17f, 0.001f); // whenever the page starts over
        Stroke("Panel/Next", -50);                                        // a tap that slips
        EXPECT_EQ(Walk(), "1.0 to 2.0");
        Stroke("Panel/Content", -200);
        // The second page was swiped to the left, so this is the last of three, where Next is no
        // longer active.
        EXPECT_FALSE(popup->nextStep->IsActive());
        // The tap still lands where Next is. It must not turn the page, only pulse Ok as the way
        // on.
        Stroke("Panel/Next");
        EXPECT_NEAR(LargestScale(*popup->okButton, 0.5f), 1.125f, 0.001f);
        EXPECT_EQ(Walk(), "2.0 to 3.0");
        EXPECT_TRUE(world.FindObject("Panel/Dots")->Child(2).Get<Image>()->color == popup->selectedDotColor);
        Stroke("Panel/Previous");
        EXPECT_EQ(Walk(), "1.0 to 2.0");
        Stroke("Panel/Content", 200);
        EXPECT_EQ(popup->Step(), 0);
        // Beside a finger that rests on the page.
        input->Press(2, ScreenPoint(*popup->content));
        world.RunFor(0.5f);
        Stroke("Panel/Next");
        input->Release(2);
        world.RunFor(0.5f);
        Stroke("Panel/Content", 200);
        EXPECT_EQ(popup->Step(), 0);
        Stroke("Panel/Ok");
        world.RunFor(0.5f);
    }
    // The count is not reset between the kinds, so 2 means that the callback ran once for each
    // closing by Ok.
    EXPECT_EQ(closings, 2);
    EXPECT_EQ(Errors(), 0);
}

// Compares the number of objects in the world before and after, for closings at many moments of
// the loading and opening.
TEST_F(PagedTutorial, LeavesNothingBehindWheneverItIsClosed) {
    const auto objects = [&] {
        int count = 0;
        world.Root().EachInTree([&](Object&) { ++count; });
        return count;
    };
    Open("Animated");
    world.RunFor(1);
    popup->ClosePressed();
    world.RunFor(1);
    // Taken after one full opening and closing, so that whatever the first opening makes and keeps
    // belongs to the baseline.
    const int atRest = objects();
    for (const char* kind : {"Animated", "Sequenced"})
        for (const int frames : {0, 1, 2, 3, 10, 60})
            for (const bool byManager : {false, true}) {
                SCOPED_TRACE(Format("{0}, {1} frames, {2}", kind, frames, byManager));
                closings = 0;
                Open(kind);
                for (int i = 0; i < frames; ++i) world.Frame();
                // With 0 frames this comes in the same frame as Open, before the world has moved
                // at all. The two ways of closing differ in the callback: Ok runs it once,
                // CloseAllPopups does not run it.
                byManager ? PopupManager::instance->CloseAllPopups() : popup->OkPressed();
                world.RunFor(1);
                EXPECT_EQ(objects(), atRest);
                EXPECT_EQ(closings, byManager ? 0 : 1);
            }
    // No frame passes between these calls, so each Open meets a popup that has just been told to
    // close. The single child of `content` further down shows that only the last opening left its
    // pages there.
    for (const char* kind : {"Animated", "Sequenced"}) { // opened again while it closes
        Open(kind);
        popup->OkPressed();
    }
    Open("Sequenced");
    world.RunFor(3);
    EXPECT_EQ(popup->content->ChildCount(), 1);
    EXPECT_EQ(Errors(), 0);

    popup->OkPressed();
    world.RunFor(1);
    Open("Animated"); // the app ends while it loads
}

// Each game here has one thing wrong, and the popup must still take taps and close.
// PagedTutorialMistake must name a mistake for the same games, and none for the two good ones.
TEST_F(PagedTutorial, StandsBrokenContentAndTheCheckFindsIt) {
    templates->AddText("Still_TUTORIAL", "Element: {}");
    auto wrongCount = Game("Animated"), wrongMarker = Game("Sequenced"), fewMarkers = Game("Sequenced");
    wrongCount.tutorialNumPages = 4;
    // The good list is 0, 1, 2, so 3 goes one beyond it, and -1 can't be an index.
    wrongMarker.tutorialPagesMarkerIndexes = {0, 3, -1};
    // One marker index for three pages.
    fewMarkers.tutorialPagesMarkerIndexes = {0};
    for (const auto& game : {Game("Missing"), Game("Still"), wrongCount, wrongMarker, fewMarkers}) {
        EXPECT_NE(PagedTutorialMistake(game), "") << game.id;
        TutorialPopupView::Open(game);
        world.RunFor(0.6f);
        // Two taps would reach the last of three pages; four also try to go beyond it.
        for (int i = 0; i < 4; ++i) Stroke("Panel/Next");
        Stroke("Panel/Close");
        EXPECT_FALSE(popup->isOpen());
        world.RunFor(0.5f);
    }
    EXPECT_EQ(Shared::Count(world.Lines(), "Failed to load tutorial for Missing"), 1);
    // The two answers are joined, so the sum is empty only if both are.
    EXPECT_EQ(PagedTutorialMistake(Game("Animated")) + PagedTutorialMistake(Game("Sequenced")), "");
}

// The markers are listed out of order on purpose. Page index 0 has to mean the earliest, at 1
// second with caption A; taken as listed it would be the one at 4 seconds, with caption C.
TEST_F(PagedTutorial, PlaysAHandMadeSequenceWithCaptions) {
    templates->AddText("Plain_TUTORIAL", R"(
Label: {}
SequencePlayer: {}
TutorialStepsScript: {playableDirector: .}
SequenceAsset: {markers: [{at: 4}, {at: 1}, {at: 2.5}], signals: [{at: 2.5, call: TutorialStepsScript.loop(0)}]}
TutorialTextTrack:
  text: .
  clips: [{start: 1, tutorialText: A}, {start: 2.5, tutorialText: B}, {start: 4, tutorialText: C}]
)");
    Open("Plain");
    // Far longer than the 1.5 seconds from the first marker to the second. Only the loop signal at
    // 2.5 keeps the caption at A; without it the sequence would run on into B or C.
    world.RunFor(5);
    const Label& caption = *popup->content->GetInChildren<Label>();
    EXPECT_EQ(caption.text, "A");
    Stroke("Panel/Next");
    EXPECT_EQ(caption.text, "B");
    EXPECT_EQ(Errors(), 0);
}

// The setting changes while the popup is closed, so the panel has to take its colour when it opens
// next. Light, dark, light covers the change in both directions.
TEST_F(PagedTutorial, CatchesUpWithDarkModeAndTakesItsHintAlong) {
    for (const bool isDark : {false, true, false}) {
        HalvexSharedUserSettings::Instance().SetDarkModeEnabled(isDark);
        // Read through a new settings object, not through Instance(), so the value can't live in
        // that one object alone.
        EXPECT_EQ(HalvexSharedUserSettings().DarkModeEnabled(), isDark);
        Open("Animated");
        world.RunFor(3);
        EXPECT_EQ(world.FindObject("Tutorial/Panel")->Get<Image>()->color.r < 0.5f, isDark);
        EXPECT_TRUE(popup->toastHint->ShowToast(Toast::FormatToastMessage("Tap here for the **next step**!"),
                                                7, {.yOffset = -90, .pointAt = popup->nextStep->object}));
        world.RunFor(1.2f);
        // Each round writes the same file, so the picture that stays is from the last, light one.
        if (const char* folder = std::getenv("TUTORIAL_SHEET"))
            drawing->Shot().Save(std::string(folder) + "/hint.png");
        // Closes while the hint was asked for only 1.2 seconds ago; the next round must still be
        // able to show its own.
        popup->OkPressed();
        world.RunFor(0.5f);
    }
}

} // namespace
} // namespace Ostrevan::HalvexShared
