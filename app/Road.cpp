/*
 * Coroutine routines press, hold and release one simulated finger on menu objects found by path.
 * They nest: the way to a game or tutorial awaits the way to its card, which awaits the way home.
 * Hear keeps the open popups and the running game from journal events, and the routines poll that
 * state once a frame, so events must keep arriving while a walk goes on. Notes in the journal mark
 * the moments worth a picture. A failure at any depth is thrown out of Walk, and WalkUntilTouched
 * turns it into giving up.
 */
#include "app/Road.h"

#include "app/Collection.h"
#include "popups/PopupManager.h"
#include "runtime/drive/Reach.h"
#include "runtime/input/Input.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"
#include "runtime/ui/Slider.h"
#include "shell/menus/TutorialPopupContent.h"
#include "shell/menus/TutorialPopupView.h"
#include "util/ui/tutorial/TutorialPopupView.h"

using Ostrevan::Brisolas::Popups::TutorialPopupView;
using PagedTutorial = Ostrevan::HalvexShared::TutorialPopupView;

static constexpr int FINGER = 90; // the hands of the seats have others
static constexpr int FRAMES_OF_A_TAP = 4;
static constexpr float PIXELS_OF_STIRRING = 5;   // some buttons breathe
static constexpr float SECONDS_TO_SETTLE = 1.5f; // by then a screen has come in

void Road::Hear(std::string_view event, Journal::Values values) {
    // Reads the value only when one of the events below asks for it, since other events may carry
    // no value or one that is not text.
    const auto name = [&] { return std::string(std::get<std::string_view>(values[0].value)); };
    if (event == "popup_open") popups_.insert(name());
    if (event == "popup_close") popups_.erase(name());
    if (event == "level_begin") game_ = name();
    if (event == "level_finished" || event == "level_quit") game_.clear();
}

// A step that fails ends the whole walk: those behind it would only wait in vain.
void Road::Walk() {
    routine_.OnInnerFailure([] { throw; });
    routine_.Step();
}

// Sets isWatched_ before the first step, because ToCard and Tap choose between dragging and
// showing by it. A foreign touch or Escape counts only while a popup is open, and is looked at
// before walking, so that the road makes no further move in that frame.
void Road::WalkUntilTouched() {
    isWatched_ = true;
    const auto isTheirs = [](const Touch& touch) { return touch.finger != FINGER; };
    const auto& popups = *Ostrevan::Shared::Views::PopupManager::instance;
    const bool isTouched =
        popups && popups->hasOpenPopups() &&
        (input->WentDown(Key::Escape) || std::ranges::any_of(input->AllTouches(), isTheirs));
    if (!isTouched && Guarded("The way to the game", [this] { Walk(); })) return;
    // Both a touch and a failure end up here. A dropped Tap may have left its finger down, so it
    // is cancelled, which keeps it from pressing on under the person's hands.
    routine_ = {};
    input->Cancel(FINGER);
}

// Unlike Tap, takes a missing object as a plain no, for buttons that may or may not appear.
static bool CanTap(const char* path) {
    const Object* object = TheWorld().FindObject(path);
    return object && IsReachable(*object);
}

// A window that is pulled to another size takes things away from under the finger: then it taps once more.
Routine Road::Tap(std::string path) {
    // Each attempt finds the object and its place anew, as both may have changed since the last
    // one.
    for (bool hasTapped = false; !hasTapped;) {
        while (IsScreenGuarded()) co_await NextFrame();
        const Ref<Object> object = TheWorld().FindObject(path);
        if (!object) throw std::runtime_error("There is no '" + path + "' to tap on the way to the game");
        // Before people the list is moved by Show, frame by frame, until the object can be
        // reached. Otherwise ToCard has already dragged it there.
        if (const auto list = object->GetInParents<ScrollView>(); list && isWatched_)
            for (; !IsReachable(*object); co_await NextFrame()) list->Show(*object);
        const Vec2 point = ScreenPoint(*object);
        input->Press(FINGER, point);
        hasTapped = true;
        for (int i = 0; i < FRAMES_OF_A_TAP; ++i) {
            co_await NextFrame();
            // Compares with the point of the press, not with the last frame, so slow drifting adds
            // up: 4 pixels away still counts, 5 do not. Once false it stays false, even if the
            // object returns, and the press is cancelled instead of released.
            hasTapped = hasTapped && object && Distance(ScreenPoint(*object), point) < PIXELS_OF_STIRRING;
        }
        hasTapped ? input->Release(FINGER) : input->Cancel(FINGER);
        co_await NextFrame();
    }
}

static Routine Pause(float seconds) {
    const double end = TheWorld().clock.unscaledNow + seconds;
    while (TheWorld().clock.unscaledNow < end) co_await NextFrame();
}

// Notes the event only after the screen has settled, then leaves one frame before the caller goes
// on, so that the noted moment still shows that screen.
static Routine ShowOff(const char* event) {
    co_await Pause(SECONDS_TO_SETTLE);
    journal->Note(event);
    co_await NextFrame();
}

// Waits for the time to fall: readings of 0.2, 0.9 and 0.1 end it at 0.1. It returns in that very
// frame, so a note made right after it marks the start of the new round. The limit is 120 unscaled
// seconds.
static Routine UntilItStartsOver(Callback<double()> time) {
    const double end = TheWorld().clock.unscaledNow + 120;
    for (double before = 0; time() >= before;) {
        if (TheWorld().clock.unscaledNow > end) throw std::runtime_error("The tutorial does not loop");
        before = time();
        co_await NextFrame();
    }
}

// As told, or else two, or as few as the game takes.
static std::string CountFor(const std::string& game, const std::string& players) {
    const GameInfo* info = Ostrevan::Brisolas::Main::gameCatalogue->Find(game);
    // A count that was asked for passes unchecked. An unknown game gets "2" if none was, and
    // ToCard then reports that the list lacks it.
    if (!players.empty() || !info || info->Supports(2)) return players.empty() ? "2" : players;
    return std::to_string(CountsOf(*info).at(0));
}

// The first start asks its questions. After a game the way home leads through the list.
Routine Road::ToHome() {
    if (IsOpen("GamesList")) co_await Tap("GamesList/Close");
    while (!IsOpen("Home")) {
        // Asked again in each frame, since either question may come late or not at all.
        for (const char* answer : {"Welcome/Continue", "TargetedAds/Accept"})
            if (CanTap(answer)) co_await Tap(answer);
        co_await NextFrame();
    }
}

Routine Road::ToList() {
    while (!IsOpen("GamesList")) {
        // The advert is optional, so it is closed if it turns up while the list is awaited.
        if (CanTap("HouseAd/Close")) co_await Tap("HouseAd/Close");
        co_await NextFrame();
    }
}

Routine Road::ToCard(std::string game, std::string players, bool pauses) {
    co_await ToHome();
    players = CountFor(game, players);
    const std::map<std::string, std::string> buttons = {{"1", "OnePlayer"},
                                                        {"2", "TwoPlayers"},
                                                        {"3", "ThreePlayers"},
                                                        {"4", "FourPlayers"},
                                                        {"22", "TwoVsTwo"}};
    co_await Tap("Home/" + buttons.at(players));
    while (!IsOpen("GamesList")) co_await NextFrame();
    while (IsScreenGuarded()) co_await NextFrame();

    // A banner that is there but inactive counts as missing, as the list does not offer that game
    // for this count.
    const Ref<Object> banner = TheWorld().FindObject("GamesList/" + game);
    if (!banner || !banner->IsActive())
        throw std::runtime_error("The list for " + players + " has no game '" + game + "'");
    // Scrolling may end without success, so reachability is checked here, where the message can
    // name the game.
    if (!isWatched_) {
        co_await ScrollTo(banner, FINGER);
        if (!IsReachable(*banner))
            throw std::runtime_error("The list does not reach the game '" + game + "'");
    }
    if (pauses) {
        co_await PullTowardsMiddle(banner, FINGER); // at the edge half of it may be hidden
        co_await ShowOff("banner");
    }
    co_await Tap("GamesList/" + game);
    while (!IsOpen("GameMode")) co_await NextFrame();
    if (pauses) co_await ShowOff("card");
}

Routine Road::ToGame(std::string game, std::string players, std::string difficulty) {
    co_await ToCard(game, players, false);
    // ToCard settled the count in its own copy, so it is worked out again from the same arguments.
    // Only a game for one is asked for its difficulty.
    if (CountFor(game, players) == "1") co_await Tap("GameMode/" + difficulty);
    co_await Tap("GameMode/Play");
}

// ---- Tutorials ----

Routine Road::ToTutorial(std::string game, std::string players) {
    co_await ToCard(game, players, true);
    const auto& info = *Ostrevan::Brisolas::Main::gameCatalogue->Find(game);
    if (!info.hasTutorial && !info.tutorialIsPaged)
        throw std::runtime_error("The game '" + game + "' has no tutorial");
    co_await Tap("GameMode/Tutorial");
    // The slide wins if a game has both kinds. Either routine notes "tutorial" itself, after its
    // first round, and the end is noted here once it has returned.
    Routine watch = info.hasTutorial ? WatchSlide() : WatchPages(info.tutorialNumPages);
    co_await std::move(watch);
    journal->Note("tutorial_end");
}

// The second round of the slide is the one to look at: in the first the popup is still coming in.
Routine Road::WatchSlide() {
    co_await Pause(SECONDS_TO_SETTLE);
    const auto view = TheWorld().Find<TutorialPopupView>();
    if (!view) throw std::runtime_error("The tutorial does not open");
    const Ref<Slider> slider = view->_tutorialContent->_tutorialSlider;
    const Callback<double()> time = [slider] { return slider->Part(); };
    co_await UntilItStartsOver(time);
    journal->Note("tutorial");
    co_await UntilItStartsOver(time);
}

// Likewise for the first page; then one round of each.
Routine Road::WatchPages(int count) {
    co_await Pause(SECONDS_TO_SETTLE);
    const auto view = TheWorld().Find<PagedTutorial>();
    if (!view || !view->IsLoaded()) throw std::runtime_error("The tutorial does not open");
    // The time is that of the current page, so the same callback serves all pages.
    const Callback<double()> time(&*view, &PagedTutorial::PageTime);
    co_await UntilItStartsOver(time);
    journal->Note("tutorial");
    for (int page = 0; page < count; ++page) {
        if (page > 0) co_await Tap("Tutorial/Next");
        // Tap returns one frame after the release, and the page must have turned by then. With a
        // count of 3 there are two taps and three notes, for the steps 0, 1 and 2.
        if (view->Step() != page) throw std::runtime_error("The tutorial's page does not turn");
        journal->Note("page");
        co_await UntilItStartsOver(time);
    }
}

std::optional<Rect> Road::TutorialArea() {
    const auto view = TheWorld().Find<TutorialPopupView>();
    const auto paged = TheWorld().Find<PagedTutorial>();
    if (!view && !paged) return {};
    const Object& picture = view ? *view->_tutorialContent->_tutorialContentContainer : *paged->content;
    // Takes both corners through ScreenPoint, so the size comes out in pixels too: corners at
    // (100, 200) and (500, 900) give a size of (400, 700).
    const Vec2 half = picture.Get<Element>()->Size() / 2, corner = ScreenPoint(picture, -half);
    return Rect{corner, ScreenPoint(picture, half) - corner};
}
