/*
 * Runs the popups in a simulated world and checks the order in which they come and go, also when
 * steps fail, names are wrong or people press too early. The fixture loads the manager, registers
 * a scene of test popups and gathers their news into one string, which Story returns after letting
 * time pass. Most expectations compare that string, and an empty log at the end shows that nothing
 * failed unnoticed. Two tests at the end need no popups: one counts clicks, the other watches a
 * scroll bar.
 */
#include "framework/tween/RastelTween.h"
#include "popups/KelvaroPopupView.h"
#include "popups/MultiClickHandler.h"
#include "popups/ParallelRoutine.h"
#include "popups/PopupManager.h"
#include "popups/ScrollViewAutoHide.h"
#include "popups/ToastPopupView.h"
#include "runtime/content/Templates.h"
#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared;
using Views::PopupManager;
using Views::PopupView;

namespace {
// Fails in the step that is named, "" in none.
PerWorld<std::string> failing;

// Throws in the step that `failing` names, such as "One.Open". The first part is the name of the
// popup's object, so a single class serves all test popups.
struct TestPopup : Kelvaro::KelvaroPopupView {
    void FailIn(const char* step) const {
        if (*failing == popupName() + "." + step) throw std::runtime_error("failing");
    }
    void Open() override {
        // Fails before the base has made the popup visible, so the manager has to show it by
        // calling the base's Open itself.
        FailIn("Open");
        KelvaroPopupView::Open();
    }
    Routine AnimateOpenCo() override {
        // Throws before there is a routine to return, which leaves the manager with an empty one
        // to await.
        FailIn("AnimateOpenCo");
        return KelvaroPopupView::AnimateOpenCo();
    }
    void OpenFinished() override {
        // The base goes first, so `opening` is already false when the failure comes.
        KelvaroPopupView::OpenFinished();
        FailIn("OpenFinished");
    }
    Routine AnimateCloseCo() override {
        FailIn("AnimateCloseCo");
        return KelvaroPopupView::AnimateCloseCo();
    }
    void CloseFinished() override { FailIn("CloseFinished"); }
};
struct OnePopupView : TestPopup {};
struct TwoPopupView : TestPopup {};
struct ThreePopupView : TestPopup {};
namespace Other {
// Has the same short name as the class above, so its object may be called "One" too; just the full
// type tells them apart.
struct OnePopupView : TestPopup {};
} // namespace Other
// These two derive straight from PopupView, so they show its own fade and its animator states.
struct PlainPopupView : PopupView {};
struct LeavingPopupView : PopupView {};

DESCRIBE(TestPopup, Kelvaro::KelvaroPopupView) {}
DESCRIBE(OnePopupView, TestPopup) {}
DESCRIBE(TwoPopupView, TestPopup) {}
DESCRIBE(ThreePopupView, TestPopup) {}
DESCRIBE(Other::OnePopupView, TestPopup) {}
DESCRIBE(PlainPopupView, PopupView) {}
DESCRIBE(LeavingPopupView, PopupView) {}

// Leaving names only a closing state, which lasts two seconds and does not loop, so that it can
// finish. Plain has a bare Wrapper and gets the default fade.
constexpr const char* SCENE = R"(
object: Scene
Canvas: {}
PopupsContainer: {}
children:
- {include: Popup, object: One, OnePopupView: {}, children: [{include: CloseButton}]}
- {include: Popup, object: Two, TwoPopupView: {}}
- {include: Popup, object: Three, ThreePopupView: {}}
- {object: Plain, active: false, PlainPopupView: {}, children: [{object: Wrapper}]}
- object: Leaving
  active: false
  LeavingPopupView: {closeAnimationStateName: Leave}
  children: [{object: Wrapper, Animator: {states: [{name: Stay}, {name: Leave, loop: false, length: 2}]}}]
)";

class PopupsTest : public testing::Test {
protected:
    PopupsTest() {
        // The journal is written at the very end of opening and closing, so "+" and "-" mark
        // finished transitions, while the brackets come from the listeners below.
        journal->listener = [this](std::string_view event, Journal::Values values) {
            story += (event == "popup_open" ? "+" : "-") +
                     std::string(std::get<std::string_view>(values[0].value));
        };
        templates->Load("PopupManager")->Copy();
        manager = &**PopupManager::instance;
        // Comes before the scene, so its container finds a manager that is ready.
        manager->Initialize();
        AddScene(SCENE);
        manager->OnOpenPopup += [this](PopupView& popup) { story += "(" + popup.popupName(); };
        manager->OnClosePopup += [this](PopupView& popup) { story += ")" + popup.popupName(); };
    }

    void AddScene(const char* text) {
        templates->AddText("Scene", text);
        for (const ContentError& error : templates->Check("Scene")) ADD_FAILURE() << error.Message();
        templates->Load("Scene")->Copy();
        // Gives the scene's PopupsContainer a frame in which to start and register its popups.
        world.Frame();
    }
    std::string Story(float seconds = 3) {
        world.RunFor(seconds);
        // Empties the string as well, so each expectation sees just what has happened since the
        // one before.
        return std::exchange(story, {});
    }
    template <class F> static std::string Complaint(F&& call) {
        try {
            call();
        } catch (const std::exception& failure) {
            // A call that does not throw yields an empty string, which fails the comparison with a
            // message.
            return failure.what();
        }
        return {};
    }

    TestWorld world;
    PopupManager* manager = nullptr;
    std::string story; // "(One" begins to open, "+One" is open, ")One" begins to close, "-One" is gone
};
} // namespace

TEST_F(PopupsTest, ComeAndGoOneAfterAnother) {
    OnePopupView& one = manager->OpenPopup<OnePopupView>();
    manager->OpenPopup<TwoPopupView>();
    EXPECT_TRUE(one.isOpen());
    // Both requests were made without a frame in between: One counts as open already, but its
    // routine has not shown it yet.
    EXPECT_FALSE(one.object.IsActive());
    EXPECT_EQ(Story(), "(One+One(Two+Two");
    EXPECT_EQ(manager->topmostPopupView()->popupName(), "Two");

    // Everything is replaced in one breath.
    bool isFree = false;
    // The flag is passed as an argument because a coroutine keeps its parameters in its own frame,
    // but not what a lambda has captured.
    const auto note = [](bool& flag) -> Routine {
        flag = true;
        co_return;
    };
    manager->QueuePopup<OnePopupView>(); // forgotten
    manager->QueueRoutineAfterAllClosed(note(isFree));
    manager->CloseAllPopups();
    EXPECT_TRUE(one.isClosing());
    manager->OpenPopup<ThreePopupView>();
    // Two was on top and closes first. Three was asked for last, so it waits until both are gone.
    EXPECT_EQ(Story(), ")Two-Two)One-One(Three+Three");
    // Three was already open when the others finished closing, so the routine that waits for all
    // to be closed was not run.
    EXPECT_FALSE(isFree);
    EXPECT_FALSE(one.isClosing());
    EXPECT_FALSE(one.object.IsActive());

    // One waits until nothing is open, another is opened while it still closes.
    manager->QueuePopup<TwoPopupView>();
    manager->ClosePopup<ThreePopupView>();
    // Two was merely waiting while Three was open, and the end of Three's closing opens it.
    EXPECT_EQ(Story(), ")Three-Three(Two+Two");
    manager->ClosePopup<TwoPopupView>(true);
    // Two is now open and closing at once. Its closing routine hides it, and the opening routine
    // behind that shows it again.
    manager->OpenPopup<TwoPopupView>();
    EXPECT_EQ(Story(), ")Two-Two(Two+Two");
    EXPECT_FALSE(isFree);
    // Names the popup by an object inside it. This time nothing is open or waiting afterwards, so
    // the routine put off above runs at last.
    manager->ClosePopup(*manager->GetPopupView<TwoPopupView>()->object.Find("Backdrop"));
    EXPECT_EQ(Story(), ")Two-Two");
    EXPECT_TRUE(isFree);
    EXPECT_EQ(world.Lines(), "");
}

TEST_F(PopupsTest, PlayStatesOfTheirOwn) {
    manager->OpenPopup<LeavingPopupView>();
    EXPECT_EQ(Story(0.1f), "(Leaving+Leaving"); // no animation this way
    manager->ClosePopup<LeavingPopupView>();
    // The state lasts 2 s: after 1.9 s it still plays, after 2.1 s the popup is gone.
    EXPECT_EQ(Story(1.9f), ")Leaving");
    EXPECT_EQ(Story(0.2f), "-Leaving");
    EXPECT_EQ(world.Lines(), "");
}

TEST_F(PopupsTest, CanBeWaitedFor) {
    Component& host = Utils::ThreadUtil::host();
    const RoutineHandle shown = host.Run(manager->OpenAndWaitForPopupCo<OnePopupView>());
    Views::ParallelRoutine several;
    several.Add(shown);
    several.Add(host.Run(manager->WaitForNoPopupsOpenCo()));
    const RoutineHandle all = host.Run(several.WaitForAll());
    // Added after the waiting has begun, yet it counts, since WaitForAll looks at its list again
    // after each routine.
    several.Add(host.Run([]() -> Routine { co_await Seconds(8); }()));
    EXPECT_EQ(Story(), "(One+One");
    EXPECT_TRUE(shown.IsRunning());
    manager->GetPopupView<OnePopupView>()->ClosePressed();
    world.RunFor(0.05f);
    // The popup no longer counts as open, but its closing animation still runs, and the routine
    // waits for that too.
    EXPECT_TRUE(shown.IsRunning());
    EXPECT_EQ(Story(), ")One-One");
    // About 6 s have passed, so the routine of 8 s still holds up the rest. After 3 s more it has
    // ended.
    EXPECT_TRUE(all.IsRunning());
    world.RunFor(3);
    EXPECT_FALSE(all.IsRunning());
    EXPECT_EQ(world.Lines(), "");

    // The plain animation takes half a second, then what was put off is done.
    bool isDone = false;
    // Set in OnOpenPopup because Open clears the action just before that.
    manager->OnOpenPopup +=
        [&](PopupView& popup) { popup.performButtonActionWhenOpen = [&] { isDone = true; }; };
    manager->OpenPopup<PlainPopupView>();
    const Object& wrapper = *manager->GetPopupView<PlainPopupView>()->wrapperChild;
    const float& alpha = wrapper.Get<CanvasGroup>()->alpha;
    EXPECT_EQ(Story(0.1f), "(Plain");
    EXPECT_LT(wrapper.LocalPosition().y, 0);
    EXPECT_LT(alpha, 1);
    // At 0.48 s the fade, which takes 0.125 s, is long done, but the whole animation of 0.5 s is
    // not. At 0.58 s it has ended and the action has run.
    EXPECT_EQ(Story(0.38f), "");
    EXPECT_EQ(alpha, 1);
    EXPECT_FALSE(isDone);
    EXPECT_EQ(Story(0.1f), "+Plain");
    EXPECT_TRUE(isDone);
    EXPECT_EQ(wrapper.LocalPosition(), Vec3()); // it has risen into its place
}

TEST_F(PopupsTest, AFailureHoldsUpNobody) {
    for (const char* step : {"Open", "AnimateOpenCo", "OpenFinished", "AnimateCloseCo", "CloseFinished"}) {
        failing = std::string("One.") + step;
        OnePopupView& one = manager->OpenPopup<OnePopupView>();
        // The news has to be complete whichever step fails, and the popup has to be visible and
        // touchable.
        EXPECT_EQ(Story(), "(One+One") << step;
        EXPECT_TRUE(one.object.IsActive() && one.canvasGroup->touchable) << step;
        manager->CloseAllPopups();
        // Opened and closed before its first frame: Two still goes through both transitions, after
        // One has left.
        manager->OpenPopup<TwoPopupView>();
        manager->CloseAllPopups();
        EXPECT_EQ(Story(), ")One-One(Two+Two)Two-Two") << step;
        EXPECT_FALSE(one.isClosing() || one.object.IsActive()) << step;
        // One goes through each step once in a round, so its failure is logged exactly once.
        EXPECT_EQ(Count(world.Lines(), "failing"), 1) << step;
    }

    // Somebody ends the transition on its way, so that its callback never comes.
    failing = "";
    OnePopupView& one = manager->OpenPopup<OnePopupView>();
    world.RunFor(0.1f);
    RastelTween::Cancella(one.object);
    EXPECT_EQ(Story(), "(One+One");
    one.Close();
    // Lets the closing animation begin, so that the cancelling hits it on its way.
    world.RunFor(0.05f);
    RastelTween::Cancella(one.object);
    EXPECT_EQ(Story(), ")One-One");
}

TEST_F(PopupsTest, AreKnownByTheirFullType) {
    // Another object named "One" is accepted here, because its full type is not registered yet.
    AddScene("{object: More, Canvas: {}, children: [{include: Popup, object: One, Other.OnePopupView: {}}], "
             "PopupsContainer: {}}");
    EXPECT_NE(static_cast<PopupView*>(manager->GetPopupView<Other::OnePopupView>()),
              static_cast<PopupView*>(manager->GetPopupView<OnePopupView>()));
    EXPECT_EQ(world.Lines(), "");

    EXPECT_EQ(Complaint([&] { manager->Initialize(); }), "Already initialized");
    // TestPopup is the base of registered popups, but the search wants the exact type and does not
    // settle for a derived one.
    EXPECT_EQ(Complaint([&] { manager->GetPopupView<TestPopup>(); }), "Missing PopupView: TestPopup");
    EXPECT_EQ(manager->GetPopupView<TestPopup>(true), nullptr);
    EXPECT_EQ(Complaint([&] { manager->ClosePopup<TwoPopupView>(); }), "Two (TwoPopupView) not open!");
    // The manager's object lies above the popups, so none is found among its parents.
    EXPECT_EQ(Complaint([&] { manager->ClosePopup(manager->object); }), "PopupView not found!");
    manager->OpenPopup<TwoPopupView>();
    EXPECT_EQ(Complaint([&] { manager->OpenPopup<TwoPopupView>(); }), "TwoPopupView already open!");
}

TEST_F(PopupsTest, AMistakeDropsTheRestOfItsContainer) {
    // The fixture's manager has already registered its scene. A new one starts with an empty
    // register, once a frame has removed the old one.
    manager->object.Destroy();
    world.Frame();
    templates->Load("PopupManager")->Copy();
    manager = &**PopupManager::instance;
    manager->Initialize();
    // One stands before the mistake and stays registered. Three is correct itself, but comes after
    // the wrong name and is dropped.
    AddScene("{object: Scene, Canvas: {}, PopupsContainer: {}, children: [{include: Popup, object: One, "
             "OnePopupView: {}}, "
             "{include: Popup, object: Second, TwoPopupView: {}}, {include: Popup, object: Three, "
             "ThreePopupView: {}}]}");
    AddScene("{object: Again, Canvas: {}, PopupsContainer: {}, children: [{include: Popup, object: One, "
             "OnePopupView: {}}]}");
    // The second message names "Popups" as the owner, not "Scene", because One was moved below the
    // manager's object when it was registered.
    EXPECT_EQ(world.Lines(),
              "Error:Second is the wrong name for TwoPopupView|"
              "Error:Again contains script OnePopupView which is already registered by Popups|");
    EXPECT_TRUE(manager->GetPopupView<OnePopupView>(true));
    EXPECT_FALSE(manager->GetPopupView<TwoPopupView>(true));
    EXPECT_FALSE(manager->GetPopupView<ThreePopupView>(true));
}

// What people press then was meant for the screen before, however this one has come to be in front.
TEST_F(PopupsTest, HearNobodyBeforeTheyHaveBeenSeen) {
    Object& cover = Object::Create("Cover");
    // In each case `before` builds the situation and gets a second to settle, then `change` brings
    // One to the front or leaves it there. `seconds` is how long presses are expected to go
    // unheard after that. Time asleep or a single long frame must not use up this wait.
    const struct {
        const char* what;
        std::function<void()> before, change;
        float seconds; // until a press or a key counts
    } cases[] = {
        {"opens", [] {}, [&] { manager->OpenPopup<OnePopupView>(); }, 0.2f},
        {"the app is away before anybody has seen it", [] {},
         [&] {
             manager->OpenPopup<OnePopupView>();
             world.RunFor(0.1f);
             world.Sleep(5);
         },
         0.2f},
        {"its first frame takes long", [] {},
         [&] {
             manager->OpenPopup<OnePopupView>();
             world.Frame();
             world.Frame(0.5f);
         },
         0.2f},
        {"one above it closes",
         [&] {
             // The guard is renewed for as long as Two is closing, so its wait starts only when
             // Two is gone and the total is longer than in the cases before.
             manager->OpenPopup<OnePopupView>();
             manager->OpenPopup<TwoPopupView>();
         },
         [&] { manager->ClosePopup<TwoPopupView>(); }, 0.05f + 0.2f},
        {"the cover goes",
         [&] {
             cover.SetActive(true);
             manager->OpenPopup<OnePopupView>();
         },
         [&] { cover.SetActive(false); }, 0.2f},
        {"a message comes", [&] { manager->OpenPopup<OnePopupView>(); },
         [] { Popups::ToastPopupView::ShowToast("Hello"); }, 0},
        {"a message goes",
         [&] {
             // One stays in view under a message, so the message's coming and going must not delay
             // a press on it.
             manager->OpenPopup<OnePopupView>();
             Popups::ToastPopupView::ShowToast("Hello");
         },
         [&] { manager->ClosePopup<Popups::ToastPopupView>(); }, 0},
    };
    manager->cover = cover;
    const PopupView& one = *manager->GetPopupView<OnePopupView>();
    for (const auto& [what, before, change, seconds] : cases)
        for (const bool byKey : {false, true}) {
            SCOPED_TRACE(std::string(what) + (byKey ? ", Escape" : ""));
            cover.SetActive(false);
            before();
            world.RunFor(1);
            const double since = world.clock.now;
            change();
            // Presses again and again, with a release each time, until one is heard. The limit of
            // 2 s keeps a popup that never closes from hanging the test.
            do {
                byKey ? input->Press(Key::Escape) : input->Press(1, ScreenPoint(*one.object.Find("Close")));
                world.Frame();
                byKey ? input->Release(Key::Escape) : input->Release(1);
                world.Frame();
            } while (one.isOpen() && world.clock.now < since + 2);
            // The added 0.06 s and the tolerance leave room for the frames that pressing and
            // releasing take.
            EXPECT_NEAR(world.clock.now - since, seconds + 0.06f, 0.04f);
            manager->CloseAllPopups();
            world.RunFor(1);
        }
    EXPECT_EQ(world.Lines(), "");
}

TEST_F(PopupsTest, AToastTakesTheNextMessage) {
    using Popups::ToastPopupView;
    ToastPopupView& toast = *manager->GetPopupView<ToastPopupView>();
    ToastPopupView::ShowToast("first");
    EXPECT_EQ(Story(2), "(Toast+Toast");
    ToastPopupView::ShowToast("second");
    EXPECT_EQ(toast.text->text, "second");
    // 4 s after the first message the toast is still there, without having closed and opened
    // again.
    EXPECT_EQ(Story(2), "") << "the wait began anew";
    EXPECT_EQ(Story(1), ")Toast-Toast");

    // Closed early, it leaves the next one its full time.
    ToastPopupView::ShowToast("third");
    EXPECT_EQ(Story(2), "(Toast+Toast");
    // Closed 2 s into its time. If the third message's wait went on, it would end the fourth too
    // early, but that one is still there after 2 s.
    toast.Close();
    ToastPopupView::ShowToast("fourth");
    EXPECT_EQ(Story(2), ")Toast-Toast(Toast+Toast");
    EXPECT_EQ(Story(2), ")Toast-Toast");
    EXPECT_EQ(world.Lines(), "");
}

TEST(MultiClick, CountsOnlyQuickClicks) {
    World world;
    Views::MultiClickHandler handler(8);
    std::string triggered;
    // The first three clicks count 1, 2, 3. The pause of 0.6 s exceeds the 0.5 s allowed, so the
    // fourth counts 1 again, the eleventh reaches 8 and triggers, and the twelfth starts anew at
    // 1.
    for (const float pause : {0.4f, 0.4f, 0.4f, 0.6f, 0.4f, 0.4f, 0.4f, 0.4f, 0.4f, 0.4f, 0.4f, 0.4f}) {
        world.Frame(pause);
        triggered += handler.TriggersOnClick() ? '!' : '.';
    }
    EXPECT_EQ(triggered, "..........!.");
}

TEST(ScrollViewAutoHide, ShowsTheBarWhileTheListMoves) {
    TestWorld world;
    templates->AddText("List", R"(
object: Canvas
Canvas: {}
children:
- object: List
  Element: {size: [400, 400]}
  ScrollView: {}
  ScrollViewAutoHide: {scrollRect: '@', scrollBar: '@/Bar'}
  children:
  - {object: Rows, Element: {size: [400, 2000]}}
  - {object: Bar, Element: {anchor: right, size: [10, 400]}}
)");
    Object& list = *templates->Load("List")->Copy().Find("List");
    auto& hider = *list.Get<Kelvaro::ScrollViewAutoHide>();
    const Element& bar = *list.Find("Bar")->Get<Element>();
    list.Get<ScrollView>()->SetVertical(1);
    world.RunFor(3);
    // At rest the bar is shifted by 30, which is more than its width of 10.
    EXPECT_NEAR(bar.Offset().x, 30, 0.01f);
    // A change this small must not count as scrolling, or the bar would appear by itself.
    list.Get<ScrollView>()->SetVertical(0.9999998f); // as rounding does
    world.RunFor(0.4f);
    EXPECT_NEAR(bar.Offset().x, 30, 0.01f);

    list.Get<ScrollView>()->SetVertical(0);
    world.RunFor(0.4f);
    EXPECT_NEAR(bar.Offset().x, 0, 0.01f);
    world.RunFor(0.8f);
    // The state has changed already, while the bar is still in its place; 0.8 s later it is out
    // again.
    EXPECT_EQ(hider.stato(), Kelvaro::ScrollViewAutoHide::Stato::StoScomparendo);
    EXPECT_NEAR(bar.Offset().x, 0, 0.01f);
    world.RunFor(0.8f);
    EXPECT_NEAR(bar.Offset().x, 30, 0.01f);
    EXPECT_EQ(world.Lines(), "");
}
