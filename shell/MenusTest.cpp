// The menus, touched as players do, on the app's own main scene.
#include "frames/SettingsManager.h"
#include "framework/button/Bottone.h"
#include "framework/callbacks/Setup.h"
#include "popups/PopupManager.h"
#include "runtime/animate/Animator.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Journal.h"
#include "runtime/drive/Reach.h"
#include "runtime/input/Input.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/ui/ScrollView.h"
#include "runtime/video/VideoPlayer.h"
#include "shared/TestWorld.h"
#include "shared/ads/AdsManager.h"
#include "shared/models/SettingsModel.h"
#include "shared/notifications/LocalNotifications.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/trackings/SharedTracking.h"
#include "shell/adverts/HouseAdPopupView.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/main/BrisolasRateApp.h"
#include "shell/main/MainView.h"
#include "shell/main/NotificationsView.h"
#include "shell/menus/GameDifficultySelection.h"
#include "shell/menus/GameDifficultySlider.h"
#include "shell/menus/GameModePopupView.h"
#include "shell/menus/GamesListPopupView.h"
#include "shell/rate/RateAppPopupView.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas {
namespace {

using Main::GameInfo;
using Main::MainView;
using Shared::NPlayers::Difficulty;
using Shared::NPlayers::Player;
using Shared::NPlayers::TEAM_MATCH;
using Shared::Views::PopupManager;

// Sets the menus up in a test world and holds what the tests share: a finger that taps, the
// journal's events as one text, and the log without its Info lines. Begin comes first in a test,
// since it makes the world. A test that wants another world resets the old one before it calls
// Begin again.
class Menus : public testing::Test {
protected:
    // The catalogue and the templates are filled before the main scene is copied and initialized,
    // so that it finds them there. The listener is set before that as well, and so catches the
    // opening of the first popup.
    void Begin() {
        world = std::make_unique<Shared::TestWorld>();
        Shared::Models::Container::instance
            ->RegisterSingleton<Shared::Models::RateApp, Main::BrisolasRateApp>();
        Shared::Trackings::SharedTracking::Initialize(
            {Shared::Trackings::MakeTracking<Shared::Trackings::SessionTracking>});
        services->answers.Tell("device.language en");
        drawing->SetScreenSize(1080, 2340);
        // Adds a space and the name of the event, then a colon and the first value if that is a
        // text, as in " popup_open:Home". Other values are left out.
        journal->listener = [this](std::string_view event, Journal::Values values) {
            story += " " + std::string(event);
            if (!values.empty())
                if (const auto* text = std::get_if<std::string_view>(&values.begin()->value))
                    story += ":" + std::string(*text);
        };
        // Each game with the player counts that it supports, where 22 means two against two.
        const std::pair<std::string, std::string> games[] = {{"Rope", "1 2 22"}, {"Cross", "1 2 22"},
                                                             {"Pool", "1 2"},    {"Cars", "1 2 3 4"},
                                                             {"Chess", "1 2"},   {"Dice", "1 2 3 4"}};
        std::vector<GameInfo> catalogue;
        // Eight rounds of six games make 48, enough for a list that scrolls. The first round keeps
        // the plain names; later ones get their number appended, as in Rope7.
        for (int round = 0; round < 8; ++round)
            for (const auto& [id, supported] : games) {
                GameInfo& info = catalogue.emplace_back();
                info.id = id + (round ? std::to_string(round) : "");
                info.order = round;
                std::istringstream counts(supported);
                for (std::string count; counts >> count;)
                    (count == "1"   ? info.supports1
                     : count == "2" ? info.supports2
                     : count == "3" ? info.supports3
                     : count == "4" ? info.supports4
                                    : info.supports2vs2) = true;
            }
        // The catalogue gets them back to front, with Dice7 first, so the alphabetical order that
        // ListTheGamesForEachCount expects cannot come from the order of filling.
        std::ranges::reverse(catalogue);
        Main::gameCatalogue->Use(std::move(catalogue));
        templates->AddText("Loader", R"(
object: Loader
TestLoader: {loaderCover: '@/Cover', loaderCoverCanvasGroup: '@/Cover', fadeDuration: 0.3}
Canvas: {sortingLayer: Overlay}
children:
- {object: Cover, active: false, Element: {anchor: fill}, CanvasGroup: {}, Shape: {color: '#24304A'}}
)");
        // What is loaded when Rope7 is played: a game of nothing but a camera, which is enough to
        // enter and leave it.
        templates->AddText("Rope7", "{object: Rope7, children: [{object: Camera, Camera: {}}]}");
        templates->Load("Loader")->Copy();
        templates->Load("PopupManager")->Copy();
        PopupManager::instance->Initialize();
        templates->Load("Main")->Copy();
        world->Frame();
        MainView::instance->Initialize();
        world->RunFor(0.6f);
    }
    // Presses finger 1 on the named object, holds it for 0.07 seconds and gives the release 0.05
    // more to take effect. If the object is missing, ASSERT_TRUE leaves only this method; the test
    // is marked as failed but goes on.
    void Tap(const char* place) {
        Object* object = TheWorld().FindObject(place);
        ASSERT_TRUE(object) << place;
        input->Press(1, ScreenPoint(*object));
        world->RunFor(0.07f);
        input->Release(1);
        world->RunFor(0.05f);
    }
    static std::string TextAt(const char* place) { return TheWorld().FindObject(place)->Get<Label>()->text; }
    // Warnings and errors.
    std::string Complaints() {
        // Entries are split at their bars and joined again without them, so a single error can be
        // compared as plain text.
        std::string complaints;
        std::istringstream lines(world->Lines());
        for (std::string line; std::getline(lines, line, '|');)
            if (!line.starts_with("Info:")) complaints += line;
        return complaints;
    }
    // Time passes first, so that popups can come and go; then the events since the last call are
    // handed over and forgotten. A call whose result is dropped clears the story for the next
    // step.
    std::string Story(float seconds = 0.6f) {
        world->RunFor(seconds);
        return std::exchange(story, {});
    }

    std::unique_ptr<Shared::TestWorld> world;
    std::string story;
};

// Where people can get stuck, and what hurried fingers do.
TEST_F(Menus, LeadIntoAGameAndBackToTheSamePlace) {
    Begin();
    EXPECT_EQ(Story(), " popup_open:Home");
    Tap("Home/TwoPlayers");
    Tap("Home/ThreePlayers"); // a second finger
    EXPECT_EQ(Story(), " popup_close:Home popup_open:GamesList");
    EXPECT_EQ(TextAt("GamesList/Title"), "2 players");
    // Gives BLUE a win, which has to outlast the game below and be gone after a visit to Home.
    MainView::instance->UpdatePlayerScore(Player::BLUE);

    // A flick takes the list along and opens nothing, nor does it sound so.
    const auto isTap = [](const SoundSource* source) {
        return source->IsPlaying() && source->clip->name == "frames/tap";
    };
    const Object& list = *TheWorld().FindObject("GamesList/Games");
    const Vec2 banner = ScreenPoint(*TheWorld().FindObject("GamesList/Cross"));
    const float top = list.LocalPosition().y;
    input->Press(1, banner);
    // Six moves of 40 pixels, one a frame, take the finger 240 pixels up from the banner on which
    // it landed.
    for (int i = 1; i <= 6; ++i) {
        world->RunFor(1 / 60.0f);
        input->Move(1, banner + Vec2(0, 40 * float(i)));
        EXPECT_EQ(std::ranges::count_if(TheWorld().All<SoundSource>(), isTap), 0);
    }
    world->RunFor(1 / 60.0f);
    input->Release(1);
    EXPECT_EQ(Story(1), "");
    EXPECT_GT(list.LocalPosition().y, top + 400);

    // Down to the last games, where there is a Rope.
    Tap("GamesList/ToBottom");
    world->RunFor(0.6f);
    // Remembered for two comparisons: after GameMode was closed, and after a whole game.
    const float place = TheWorld().FindObject("GamesList/Games")->LocalPosition().y;
    Tap("GamesList/Rope7");
    // Asked right after the first tap, while its sound still plays. The second tap meets a list on
    // its way out and must leave no trace in the story.
    EXPECT_EQ(std::ranges::count_if(TheWorld().All<SoundSource>(), isTap), 1);
    Tap("GamesList/Rope7");
    EXPECT_EQ(Story(), " popup_close:GamesList popup_open:GameMode");
    Tap("GameMode/Close");
    EXPECT_EQ(Story(), " popup_close:GameMode popup_open:GamesList");
    EXPECT_EQ(TheWorld().FindObject("GamesList/Games")->LocalPosition().y, place);
    Tap("GamesList/Rope7");
    world->RunFor(0.6f);
    // Dropped, since the opening of GameMode was checked above.
    Story();
    Tap("GameMode/Play");
    Tap("GameMode/Play");
    // Play was tapped twice, but the level may begin only once.
    EXPECT_EQ(Story(3), " level_begin:Rope7 popup_close:GameMode");
    EXPECT_FALSE(MainView::instance->container->IsActive()); // the game can be seen

    Game::DirirudiZozeRiri::instance->Exit();
    // The way back leads past GameMode, straight to the list from which the game was chosen.
    EXPECT_EQ(Story(2), " level_quit:Rope7 popup_open:GamesList");
    EXPECT_EQ(TextAt("GamesList/Title"), "2 players");
    EXPECT_EQ(TextAt("GamesList/BLUE/Wins"), "1");
    EXPECT_EQ(TheWorld().FindObject("GamesList/Games")->LocalPosition().y, place);
    Tap("GamesList/Close");
    EXPECT_EQ(Story(), " popup_close:GamesList popup_open:Home");
    Tap("Home/TwoPlayers");
    EXPECT_EQ(Story(), " popup_close:Home popup_open:GamesList");
    // Choosing the players anew at Home starts a new count of wins.
    EXPECT_EQ(TextAt("GamesList/BLUE/Wins"), "0");
    EXPECT_EQ(Complaints(), "");
}

TEST_F(Menus, TheWheelTurnsTheListByARowAlsoBesideItsBanners) {
    Begin();
    Tap("Home/TwoPlayers");
    Story();
    const Object& games = *TheWorld().FindObject("GamesList/Games");
    // Moved 500 to the left, off the banners, where the list itself has to hear the wheel.
    const Vec2 gap = ScreenPoint(*TheWorld().FindObject("GamesList/List"), {-500, 0});
    const auto turned = [&](Vec2 point, float seconds) {
        // Ends what is left of an earlier turn, so that each measurement starts from rest.
        games.GetInParents<ScrollView>()->Stop();
        const float before = games.LocalPosition().y;
        input->Hover(point);
        input->Turn(-1);
        world->RunFor(seconds);
        return games.LocalPosition().y - before;
    };
    EXPECT_GT(turned(gap, 0.5f), 50);
    for (const char* name : {"GamesList/Bar", "GamesList/ToBottom", "GamesList/ToTop"})
        EXPECT_GT(turned(ScreenPoint(*TheWorld().FindObject(name)), 0.5f), 50) << name;
    // On a screen of this shape the banners stand in one column, so the first two lie exactly one
    // row apart.
    const float row = games.Child(0).LocalPosition().y - games.Child(1).LocalPosition().y;
    // Three seconds let the list come to rest, and then one notch must have moved it by a row,
    // within 3 percent. The half seconds above only show that it moves at all.
    EXPECT_NEAR(turned(gap, 3), row, 0.03f * row);
}

TEST_F(Menus, JumpToTheEndsOfTheListAndOpenNoGameByIt) {
    Begin();
    Tap("Home/TwoPlayers");
    Story();
    const ScrollView& list = *TheWorld().FindObject("GamesList/List")->Get<ScrollView>();
    for (const char* button : {"GamesList/ToBottom", "GamesList/ToTop"}) {
        Tap(button);
        world->RunFor(1.5f);
        // The position is 1 at the top and 0 at the bottom. The comparison on the right gives true
        // only for ToTop, which counts as 1.
        EXPECT_EQ(list.Position().y, button == std::string("GamesList/ToTop"));
        // The list is at its end already; the tap must still stay with the button and not reach a
        // game.
        Tap(button); // once more
        EXPECT_EQ(Story(), "");
    }
    // What passes below a finger stops, and only then can be opened.
    Tap("GamesList/ToBottom");
    world->RunFor(0.5f);
    Tap("GamesList/ToTop");
    // Too short to arrive, as the checks for 0.1 and 0.9 below confirm, so the next tap meets a
    // moving list.
    world->RunFor(0.5f);
    Tap("GamesList/List");
    const float place = list.Position().y;
    EXPECT_GT(place, 0.1f);
    EXPECT_LT(place, 0.9f);
    EXPECT_EQ(Story(), "");
    // Another 0.6 seconds have passed in Story, so the list was really stopped and not just
    // slowed.
    EXPECT_EQ(list.Position().y, place);
    // The same tap on a list at rest opens the game below it.
    Tap("GamesList/List");
    EXPECT_EQ(Story(), " popup_close:GamesList popup_open:GameMode");
}

// Several fingers at once, as when people quarrel about what to play: a popup hears none once it is on its
// way out.
TEST_F(Menus, TakeNoTapOnAPopupThatCloses) {
    // The taps in way lead to a popup; first and second are two buttons on it, pressed together.
    // The story is what must follow when first is let go before second: first does its work, and
    // second does nothing.
    const struct {
        std::vector<const char*> way;
        const char *first, *second;
        const char* story;
    } cases[] = {
        {{}, "Home/TwoPlayers", "Home/ThreePlayers", " popup_close:Home popup_open:GamesList"},
        {{}, "Home/TwoPlayers", "Home/Settings", " popup_close:Home popup_open:GamesList"},
        {{"Home/TwoPlayers"}, "GamesList/Close", "GamesList/Cross", " popup_close:GamesList popup_open:Home"},
        {{"Home/TwoPlayers"},
         "GamesList/Cross",
         "GamesList/Cars",
         " popup_close:GamesList popup_open:GameMode"},
        {{"Home/TwoPlayers"},
         "GamesList/Cross",
         "GamesList/Close",
         " popup_close:GamesList popup_open:GameMode"},
        {{"Home/TwoPlayers", "GamesList/Cross"},
         "GameMode/Close",
         "GameMode/Play",
         " popup_close:GameMode popup_open:GamesList"}};
    for (const auto& c : cases)
        for (const bool inOneFrame : {true, false}) {
            SCOPED_TRACE(std::string(c.first) + ", " + c.second + (inOneFrame ? "" : " a frame later"));
            // Begin assigns a new world over the old one, which would build the second while the
            // first still stands. Without this line two worlds would exist at once.
            world.reset();
            Begin();
            for (const char* button : c.way) {
                Tap(button);
                world->RunFor(0.6f);
            }
            Story();
            // Fingers are told of in the order in which they landed.
            const int first = inOneFrame ? 1 : 2, second = 3 - first;
            for (const int finger : {1, 2})
                input->Press(finger,
                             ScreenPoint(*TheWorld().FindObject(finger == first ? c.first : c.second)));
            world->RunFor(0.07f);
            // Both buttons are really held now. Without this, a second button that never felt its
            // finger would pass the test for nothing.
            for (const char* button : {c.first, c.second})
                EXPECT_TRUE(TheWorld().FindObject(button)->GetInChildren<Bottone>()->premuto) << button;
            input->Release(first);
            if (!inOneFrame) world->Frame();
            input->Release(second);
            EXPECT_EQ(Story(2), c.story);
            EXPECT_EQ(Complaints(), "");
        }

    // Whichever popup and button it is, and whoever closes it.
    world.reset();
    Begin();
    PopupManager& manager = **PopupManager::instance;
    manager.CloseAllPopups();
    int pressed = 0, taps = 0;
    // Goes through the popups below the manager, sleeping ones included. Each is opened, all of
    // its buttons are pressed with a finger of their own, and it is closed by code before the
    // fingers let go. No tap may come of that.
    for (auto* popup : manager.object.AllInChildren<Shared::Views::PopupView>(Include::Inactive)) {
        manager.OpenPopup(*popup);
        world->RunFor(1);
        const std::vector<Bottone*> buttons = popup->object.AllInChildren<Bottone>();
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            buttons[i]->callback.onTap.AddRuntimeListener([&] { ++taps; });
            input->Press(int(i), ScreenPoint(buttons[i]->object));
        }
        world->Frame();
        // Not every button has to take its press, so the ones that do are only counted. The sum is
        // checked at the end, lest the loop pass without having held anything.
        pressed += int(std::ranges::count_if(buttons, &Bottone::premuto));
        manager.ClosePopup(*popup);
        for (std::size_t i = 0; i < buttons.size(); ++i) input->Release(int(i));
        world->RunFor(1);
        EXPECT_EQ(taps, 0) << popup->popupName();
    }
    EXPECT_GT(pressed, 30);
}

TEST_F(Menus, ListTheGamesForEachCount) {
    Begin();
    // For each count the games in the order of the list, and the seats that are shown. Pool has no
    // place among 3 or 4, and only Rope and Cross can be played in teams.
    const struct {
        int count;
        const char *games, *seats;
    } cases[] = {{1, "Cars Chess Cross Dice Pool Rope", "RED BLUE"},
                 {2, "Cars Chess Cross Dice Pool Rope", "RED BLUE"},
                 {3, "Cars Dice", "RED BLUE GREEN"},
                 {4, "Cars Dice", "RED BLUE GREEN YELLOW"},
                 {TEAM_MATCH, "Cross Rope", "RED RED2 BLUE BLUE2"}};
    for (const auto& [count, games, seats] : cases) {
        MainView::instance->OpenGamesList(count);
        world->RunFor(0.6f);
        const auto active = [](const char* path) {
            std::string names;
            // Character 10 of "GamesList/Games" is the G after the slash. For such a path, names
            // that end in a digit are passed over: Rope is listed, Rope7 is not, and one round of
            // the catalogue is enough to compare.
            for (const Object& child : TheWorld().FindObject(path)->Children())
                if (child.IsActive() && !std::isdigit(child.name.back()) == (path[10] == 'G'))
                    names += (names.empty() ? "" : " ") + child.name;
            return names;
        };
        EXPECT_EQ(active("GamesList/Games"), games) << count;
        // Gathered apart from the games, because RED2 and BLUE2 end in a digit and must not be
        // dropped.
        std::string shown;
        for (const Object& seat : TheWorld().FindObject("GamesList/Seats")->Children())
            if (seat.IsActive()) shown += (shown.empty() ? "" : " ") + seat.name;
        EXPECT_EQ(shown, seats) << count;
    }
    // Most of a long list is asleep.
    int awake = 0;
    MainView::instance->OpenGamesList(2);
    world->RunFor(0.6f);
    // All six games can be played by two, so the list has 48 banners, of which only 5 to 7 may
    // have an active card.
    for (const Object& banner : TheWorld().FindObject("GamesList/Games")->Children())
        awake += banner.Find("Card")->IsActive();
    EXPECT_GE(awake, 5);
    EXPECT_LE(awake, 7);

    // A tablet shows two beside each other, also when a window grows to its size.
    for (const auto& [width, height, isTablet] :
         {std::tuple(1200, 1600, true), std::tuple(1080, 2340, false)}) {
        // The list stays open while the size changes, first to the tablet and then back to the
        // phone, so it has to rearrange itself both times.
        drawing->SetScreenSize(width, height);
        world->RunFor(0.1f);
        const auto place = [](const char* game) { return ScreenPoint(*TheWorld().FindObject(game)); };
        // Cars is first and Dice fourth. In two columns they fall into different ones; in a single
        // column they share their x.
        EXPECT_EQ(place("GamesList/Dice").x != place("GamesList/Cars").x, isTablet);
    }
}

TEST_F(Menus, PlayAsHardAsPeopleChose) {
    Begin();
    const auto chosen = [&] { return Game::DirirudiZozeRiri::instance->difficulty(); };
    const auto open = [&](int playersCount = 1) {
        MainView::instance->OpenGamesList(playersCount);
        world->RunFor(0.6f);
        Tap("GamesList/Cars");
        world->RunFor(0.6f);
    };
    // The 3 seconds let the game begin before it is left; the 2 after that bring the menus back
    // for the next open.
    const auto leave = [&] {
        world->RunFor(3);
        Game::DirirudiZozeRiri::instance->Exit();
        world->RunFor(2);
    };
    // This test plays Cars, so its content has to exist.
    templates->AddText("Cars", "{object: Cars, children: [{object: Camera, Camera: {}}]}");
    open();
    Tap("GameMode/Play");
    // Nothing was chosen so far, and Medium is what that means.
    EXPECT_EQ(chosen(), Difficulty::Medium);
    leave();
    open();
    Tap("GameMode/Hard");
    Tap("GameMode/Play"); // before the handle has arrived
    EXPECT_EQ(chosen(), Difficulty::Hard);
    leave();
    open(2);
    Tap("GameMode/Play");
    world->RunFor(3); // people among themselves have chosen nothing
    // The Hard of the game before must not carry over to a game of two.
    EXPECT_EQ(chosen(), Difficulty::Medium);
    leave();
    open();
    // What counts is where the finger lets go.
    const auto& selection = *TheWorld().FindObject("GameMode/Difficulty")->Get<GameDifficultySelection>();
    const Vec2 easy = ScreenPoint(*TheWorld().FindObject("GameMode/Easy"));
    const Vec2 hard = ScreenPoint(*TheWorld().FindObject("GameMode/Hard"));
    input->Press(1, hard);
    world->RunFor(0.1f);
    // A fifth of the way from Easy to Hard. The slider follows the finger there, to about 0.2,
    // while the selection stays at Hard.
    input->Move(1, Lerp(easy, hard, 0.2f));
    world->RunFor(0.8f);
    EXPECT_NEAR(selection._slider->value, 0.2f, 0.02f);
    EXPECT_EQ(selection.DifficultySelected, Difficulty::Hard);
    input->Release(1);
    world->RunFor(0.5f);
    // Let go at 0.2, the handle goes on to 0, the place of Easy, and only now does the selection
    // change.
    EXPECT_EQ(selection._slider->value, 0);
    EXPECT_EQ(selection.DifficultySelected, Difficulty::Easy);
    EXPECT_EQ(Complaints(), "");
}

TEST_F(Menus, ShowHowAGameGoes) {
    Begin();
    // A lesson of 2 seconds whose Animator takes its time from MotionTime, which runs from 0 to 1.
    // The hand moves from 0 to 100 with it, so its place tells how far the lesson has come.
    templates->AddText("Lesson", R"(
object: Lesson
Animator:
  parameters: {MotionTime: 0}
  states: [{name: Play, length: 2, timeParameter: MotionTime,
    tracks: [{object: '@/Hand', x: [[0, 0], [1, 100, 100, 100]]}]}]
children: [{object: Hand, Element: {size: [90, 90]}, Shape: {shape: Circle, color: '#3D8BFF'}}]
)");
    // A copy, so that the tutorial given to it below does not get into the catalogue.
    GameInfo game = *Main::gameCatalogue->Find("Rope");
    game.hasTutorial = true;
    game.tutorialContent = "Lesson";
    PopupManager& manager = **PopupManager::instance;
    manager.CloseAllPopups();
    manager.OpenPopup<Popups::GameModePopupView>([&](auto& popup) {
        popup.UpdateGameInfo(game);
        popup.UpdateGameModeNumber(2);
    });
    world->Frame();
    while (IsScreenGuarded()) world->Frame(); // as soon as it can be
    Tap("GameMode/Tutorial");
    world->RunFor(1);
    auto& animation = *TheWorld().FindObject("Tutorial/Lesson")->Get<Animator>();
    const Element& hand = *TheWorld().FindObject("Tutorial/Hand")->Get<Element>();
    const auto& time = *TheWorld().FindObject("Tutorial/Time")->Get<Slider>();
    const float before = animation.Time();
    world->RunFor(0.5f);
    // Half a second out of 2 is a quarter of the way.
    EXPECT_NEAR(animation.Time(), before + 0.25f, 0.01f);
    EXPECT_NEAR(time.value, animation.Time(), 0.01f);
    // Another 2 seconds are one full round, after which the lesson stands where it stood before.
    world->RunFor(2); // once around
    EXPECT_NEAR(animation.Time(), before + 0.25f, 0.03f);

    // A finger on the slider holds it.
    input->Press(1, ScreenPoint(time.object));
    world->RunFor(1);
    // The press lands on the middle of the slider and sets the time to 0.5, where it must still be
    // a second later.
    EXPECT_NEAR(animation.Time(), 0.5f, 0.01f);
    EXPECT_NEAR(hand.Offset().x, 50, 15);
    input->Release(1);
    world->RunFor(0.5f);
    // Released at 0.5, it plays on from there: half a second more adds 0.25.
    EXPECT_NEAR(animation.Time(), 0.75f, 0.02f);
    Story();
    input->Press(1, ScreenPoint(time.object));
    world->RunFor(0.1f);
    input->Press(Key::Escape); // for what lies in front
    EXPECT_EQ(Story(), " popup_close:Tutorial");
    // Comes after the popup has closed. A slider that goes on waiting for its release would still
    // be held when the popup opens again.
    input->Release(1);
    input->Release(Key::Escape);

    // The next time nobody holds it, although the slider went under the finger.
    Tap("GameMode/Tutorial");
    world->RunFor(1);
    const float start = time.value;
    world->RunFor(0.5f);
    EXPECT_NEAR(time.value, start + 0.25f, 0.01f);
    input->Press(Key::Escape);
    EXPECT_EQ(Story(), " popup_open:Tutorial popup_close:Tutorial");

    // The same inside the card of the other popup, which grows for it.
    manager.CloseAllPopups();
    bool isClosed = false;
    Popups::GamesList::GamesListPopupView::instance->OpenGameInfoPopup(game, [&] { isClosed = true; });
    world->RunFor(0.8f);
    const Element& card = *TheWorld().FindObject("GameInfo/Card")->Get<Element>();
    // The height before the lesson opens, to which the card has to return exactly.
    const float height = card.Size().y;
    Tap("GameInfo/Tutorial");
    Tap("GameInfo/Close"); // not now
    world->RunFor(1.2f);
    EXPECT_GT(card.Size().y, height);
    EXPECT_TRUE(TheWorld().FindObject("GameInfo/Lesson"));
    Tap("GameInfo/CloseTutorial");
    world->RunFor(1.2f);
    EXPECT_EQ(card.Size().y, height);
    EXPECT_TRUE(TheWorld().FindObject("GameInfo/Description"));
    // Close was also tapped while the card was still changing for the lesson. That tap must not
    // have counted; the callback belongs to the one that follows.
    EXPECT_FALSE(isClosed);
    Tap("GameInfo/Close");
    EXPECT_TRUE(isClosed);
    EXPECT_EQ(Complaints(), "");
}

TEST_F(Menus, FollowWhoKnowsThemByHeart) {
    // At 20 frames a second a press lasts 2 frames and the pause after it 6; at 60 these are 6 and
    // 18. The same taps have to lead through the menus at either pace.
    for (const float rate : {20.0f, 30.0f, 60.0f}) {
        SCOPED_TRACE(rate);
        Begin();
        for (const char* place :
             {"Home/TwoPlayers", "GamesList/Cross", "GameMode/Close", "GamesList/Header/Close",
              "Home/Settings", "Settings/Close", "Home/OnePlayer", "GamesList/Cars", "GameMode/Hard"}) {
            const Object* object = TheWorld().FindObject(place);
            ASSERT_TRUE(object) << place;
            input->Press(1, ScreenPoint(*object));
            world->RunFor(0.1f, 1 / rate);
            input->Release(1);
            world->RunFor(0.3f, 1 / rate);
        }
        const Object& choice = *TheWorld().FindObject("GameMode/Difficulty");
        // Each tap needs the popup that an earlier one has opened, so Hard is reached only if none
        // was lost.
        EXPECT_EQ(choice.Get<GameDifficultySelection>()->DifficultySelected, Difficulty::Hard);
        world.reset();
    }
}

TEST_F(Menus, OpenAgainOnceWhenTappedTwice) {
    Begin();
    PopupManager& manager = **PopupManager::instance;
    // Opens a popup with the button, closes it with Escape and taps the same button twice as soon
    // as the screen is no longer guarded. The story is cleared before Escape, so the result begins
    // with the closing.
    const auto escapeAndTapTwice = [&](const char* button) {
        Tap(button);
        Story();
        input->Press(Key::Escape);
        world->Frame();
        input->Release(Key::Escape);
        while (IsScreenGuarded()) world->Frame();
        // One frame down and one up, the shortest tap there is in a world that moves by frames.
        for (int tap = 0; tap < 2; ++tap) {
            input->Press(1, ScreenPoint(*TheWorld().FindObject(button)));
            world->Frame();
            input->Release(1);
            world->Frame();
        }
        return Story();
    };
    // Two taps, but one opening.
    EXPECT_EQ(escapeAndTapTwice("Home/Settings"), " popup_close:Settings popup_open:Settings");
    EXPECT_EQ(Complaints(), "");

    templates->AddText("Lesson", "{object: Lesson, Animator: {parameters: {MotionTime: 0}, "
                                 "states: [{name: Play, length: 9, timeParameter: MotionTime}]}}");
    GameInfo game = *Main::gameCatalogue->Find("Rope");
    game.hasTutorial = true;
    game.tutorialContent = "Lesson";
    Popups::GamesList::GamesListPopupView::instance->OpenGameModePopup(game, 2);
    Story(1);
    EXPECT_EQ(escapeAndTapTwice("GameMode/Tutorial"), " popup_close:Tutorial popup_open:Tutorial");
    Object* lesson = TheWorld().FindObject("Tutorial/Lesson");
    ASSERT_TRUE(lesson);
    EXPECT_GT(lesson->Get<Animator>()->Time(), 0) << "it plays";
    // A Tutorial opened by both taps would raise this number.
    EXPECT_EQ(manager.openPopupsCount(), 2);
    EXPECT_EQ(Complaints(), "");
}

// Always ready, and watched to its end at once.
struct ReadyAd : Shared::Ads::IFullScreenAd {
    int shown = 0;

    bool blocksLoading() const override { return false; }
    bool showing() const override { return false; }
    void Initialize() override {}
    bool IsReady(const std::string&) const override { return true; }
    void Show(const std::string&, Shared::Ads::ShowCallback callback) override {
        ++shown;
        callback(true, "");
    }
    void TrackNotReady(const std::string&) override {}
};

TEST_F(Menus, AskForStarsOrShowAnAdvertButNeverBoth) {
    Begin();
    MainView& view = **MainView::instance;
    Shared::Models::RateApp& rating = *Shared::Models::RateApp::instance;
    view.OpenGamesList(2);
    // Goes the way back from a game with no popup open and returns what opens within 1.2 seconds.
    const auto comeBack = [&](bool triggerRateApp) {
        PopupManager::instance->CloseAllPopups();
        Story();
        view.Run(view.ReturnFromGameCo(triggerRateApp));
        return Story(1.2f);
    };
    EXPECT_EQ(comeBack(true), " popup_open:GamesList"); // nobody was asked for stars yet
    rating.askedCount = 1;
    EXPECT_EQ(comeBack(false), " popup_open:GamesList"); // and our own come later
    // The second number is the length of a frame, so these 300 seconds take 300 frames. After them
    // a house advert may come.
    world->RunFor(300, 1);
    EXPECT_EQ(comeBack(false), " popup_open:HouseAd");
    // There is no way out at first. The 4.5 seconds that follow bring the button, which is tapped
    // further down.
    EXPECT_FALSE(TheWorld().FindObject("HouseAd/Close"));
    EXPECT_EQ(Story(4.5f), "");
    const VideoPlayer& film = *TheWorld().FindObject("HouseAd/Feskarn")->Get<VideoPlayer>();
    EXPECT_GT(film.Frame(), 100);
    Tap("HouseAd/Get");
    // One tap on Get must tell the platform of the advertised app exactly once.
    EXPECT_EQ(Shared::Count(world->Told(), "com.ostrevan.feskarn"), 1);
    Tap("HouseAd/Close");
    EXPECT_EQ(Story(), " popup_close:HouseAd popup_open:GamesList");
    // The last advert has only just been closed, so this return goes straight to the list.
    EXPECT_EQ(comeBack(false), " popup_open:GamesList");
    world->RunFor(300, 1);
    EXPECT_EQ(comeBack(false), " popup_open:HouseAd");
    // The second advert is for another game than the first.
    EXPECT_TRUE(TheWorld().FindObject("HouseAd/Plumbrook")->IsActive());
    world->RunFor(5.5f);
    Tap("HouseAd/Close");
    Story();

    // Without anything to promote, nobody is kept waiting.
    PopupManager::instance->GetPopupView<Popups::HouseAdPopupView>()->crossPromoteGames.clear();
    // Long enough for a house advert once more, so only the emptied list can be what keeps it
    // away.
    world->RunFor(300, 1);
    EXPECT_EQ(comeBack(false), " popup_open:GamesList");

    // Those of others come first, but not too often.
    ReadyAd& advert = *new ReadyAd;
    // The manager owns the advert from here on; the reference is only used to read its count.
    Shared::Ads::AdsManager::instance->interstitial.reset(&advert);
    // A return takes 1.2 seconds and is followed by 50 more. The second one comes about 51 seconds
    // after the first advert and shows none; the third, at about 102, does. The least pause
    // between two lies somewhere in between.
    for (const int shown : {1, 1, 2}) {
        EXPECT_EQ(comeBack(false), " popup_open:GamesList");
        EXPECT_EQ(advert.shown, shown);
        world->RunFor(50, 1);
    }

    // The older question is there for whoever wants it.
    PopupManager::instance->OpenPopup<Shared::Popups::RateAppPopupView>();
    EXPECT_EQ(Story(), " popup_open:RateApp");

    // The second occasion of a later session.
    rating.askedCount = 0;
    rating.triggersInSessionCount = 2;
    // Both sides of the limit: if nobody was asked so far, session 1 is too early and 2 is right;
    // after one question 11 is too early and 12 is right.
    for (const auto& [session, asked, asks] : {std::tuple(1, 0, false), std::tuple(2, 0, true),
                                               std::tuple(11, 1, false), std::tuple(12, 1, true)}) {
        rating.lastTriggerInSession = session;
        rating.askedCount = asked;
        EXPECT_EQ(rating.ShouldAskNow(), asks) << session;
    }
    // With everything else as in the last case, which asked, a third occasion in the session is
    // one too many.
    rating.triggersInSessionCount = 3;
    EXPECT_FALSE(rating.ShouldAskNow());
    EXPECT_EQ(Complaints(), "");
}

TEST_F(Menus, BringAPromotionThatStandsByItself) {
    Begin();
    IstanziaRisorsa& bringer = Object::Create("Bringer").Add<IstanziaRisorsa>();
    bringer.Istanzia();
    world->RunFor(1);
    EXPECT_GT(TheWorld().FindObject("CrossPromotion/Film")->Get<VideoPlayer>()->Frame(), 10);
    Tap("CrossPromotion/Get");
    EXPECT_EQ(Shared::Count(world->Told(), "com.ostrevan.feskarn"), 1);
    bringer.Distruggi();
    // The removal is given a frame before the promotion is looked for.
    world->Frame();
    EXPECT_FALSE(TheWorld().FindObject("CrossPromotion"));
    EXPECT_EQ(Complaints(), "");
}

TEST_F(Menus, KeepWhatPeopleSet) {
    Begin();
    using Shared::Models::SettingsModel;
    // Set before the settings are initialized, so that the switch for RED starts on and the tap
    // below turns it off, while the one for BLUE goes the other way.
    SettingsModel::instance->redPlayerLeftHanded = true;
    Brisola::Main::SettingsManager::Instance->InitializeSettings();
    Tap("Home/Settings");
    world->RunFor(0.5f);
    EXPECT_FALSE(services->store.Has("SettingsModel.volume")) << "opening them saves nothing";
    Tap("Settings/BlueLeftHanded");
    Tap("Settings/RedLeftHanded");
    // A fresh model and not the instance, so what it holds must have been saved by the tap.
    EXPECT_TRUE(SettingsModel().bluePlayerLeftHanded);
    EXPECT_FALSE(SettingsModel().redPlayerLeftHanded);
    Tap("Settings/Volume/Track");
    // The tap lands on the middle of the track, hence one half.
    EXPECT_NEAR(SettingsModel().volume, 0.5f, 0.01f);
    Tap("Settings/Switch");
    EXPECT_TRUE(Shared::Models::User::instance->targetedAds());

    Story();
    // Seven taps on the version are not enough to open anything. Eight more bring the popup, and
    // no more than once.
    for (int i = 0; i < 7; ++i) Tap("Settings/Version");
    EXPECT_EQ(Story(), "");
    for (int i = 0; i < 8; ++i) Tap("Settings/Version");
    EXPECT_EQ(Story(), " popup_open:LastShownAds");
    input->Press(Key::Escape);
    EXPECT_EQ(Story(), " popup_close:LastShownAds");
    EXPECT_EQ(Complaints(), "");
}

TEST_F(Menus, RemindPeopleAfterTheHoursInTheName) {
    Begin();
    auto& view = *TheWorld().Find<Brisola::Main::NotificationsView>();
    const auto schedules = view.notificationSchedules();
    ASSERT_EQ(schedules.size(), 3u);
    EXPECT_EQ(schedules[0].key, "hours_24");
    // 24 hours of 3600 seconds.
    EXPECT_EQ(schedules[0].delay, 86400);
    EXPECT_EQ(schedules[0].text, "Time for a rematch?");
    using Service = Shared::Notifications::AndroidLocalNotificationsService;
    // The service names its icons without their folder; a picture that is renamed or missing under
    // shell/ fails here.
    for (const std::string icon : {Service::SMALL_ICON, Service::LARGE_ICON})
        EXPECT_TRUE(drawing->pictures.Find("shell/" + icon)) << icon;
    // Names that give no hours: a letter, nothing at all, a minus, a plus, a unit behind the
    // number, a missing prefix, and a number too large for 32 bits.
    for (const char* name : {"Notification_x", "Notification_", "Notification_-1", "Notification_+1",
                             "Notification_24h", "24", "Notification_99999999999"}) {
        // One name at a time, so that the log holds a single error to compare.
        view.notifications = {{name, {}}};
        EXPECT_TRUE(view.notificationSchedules().empty());
        EXPECT_EQ(Complaints(), "Error:Invalid notification name: " + std::string(name));
    }
}

} // namespace
} // namespace Ostrevan::Brisolas
