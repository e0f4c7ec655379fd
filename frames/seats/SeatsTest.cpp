// The in-game interface as players find it, in every count and for left-handed ones.
#include "frames/ControllerLivello.h"
#include "frames/LevelController.h"
#include "frames/TestGame.h"
#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameJoystickView.h"
#include "frames/seats/GameNavigation.h"
#include "frames/seats/GameScoreView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/transition/Transizione.h"
#include "runtime/input/KeyFingers.h"
#include "runtime/ui/Label.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Game {

// The last closing brace of the text must stay that of the "set" map, because several tests insert
// further entries right before it. The star switches the named control on in each seat, partner
// places included.
static std::string GameWith(std::string_view controls,
                            std::string_view rules = "LevelController: {scoreToWin: 9}\n") {
    return std::string(rules) +
           "children:\n"
           "- object: Camera\n"
           "  Camera: {}\n"
           "- include: InGame\n"
           "  set: {Seats/*/" +
           std::string(controls) + ": {active: true}}\n";
}

// The seats whose views of a kind can be seen, by the corner that they are in.
template <class View> static std::string Shown(TestGame& game) {
    std::string corners;
    for (const View* view : game.game.AllInChildren<View>()) {
        // Screen points grow upwards, so a y below the middle is the bottom half. The names follow
        // the order in the tree, which the expected strings rely on.
        const Vec2 point = ScreenPoint(view->object), middle = drawing->ScreenSize() / 2;
        corners += std::string(NameOf(view->player)) + (point.y < middle.y ? " bottom" : " top") +
                   (point.x < middle.x ? "Left " : "Right ");
    }
    return corners;
}

// SEATS_SHEET=FOLDER keeps pictures for the eye, on a phone and a tablet.
static void Shoot(TestGame& game, std::string name) {
    const char* folder = std::getenv("SEATS_SHEET");
    if (!folder) return;
    // Turn, scores and screen size are changed for the picture, so callers take their checks
    // first. The scores differ by seat, as in 3 for RED and 6 for BLUE.
    game.host.ChangeTurn(Player::RED);
    for (const Player player : game.host.GetPlayersPlaying())
        game.host.UpdateScore(player, 3 * static_cast<int>(player));
    for (const auto& [width, height] : {std::pair{1080, 2340}, {1200, 1600}}) {
        drawing->SetScreenSize(width, height);
        game.RunFor(1);
        // The width ends the name, as in "buttons2left-1080.png".
        drawing->Shot().Save(std::string(folder) + "/" + name + "-" + std::to_string(width) + ".png");
    }
}

TEST(Seats, StandInTheirCorners) {
    struct Case {
        int players;
        bool leftHanded;
        std::string controls, scores;
    };
    // A left-handed RED's score and joystick are views from RED2's place that now carry the name
    // RED. They are found later in the tree, which is why some expected strings name BLUE before
    // RED. Buttons keep the first view and move it, so their order stays.
    const std::string two = "RED bottomRight BLUE topLeft ", swapped = "RED bottomLeft BLUE topRight ";
    const std::string four = two + "GREEN topRight YELLOW bottomLeft ";
    const std::string teams = two + "RED2 bottomLeft BLUE2 topRight ";
    for (const Case& c :
         {Case{1, false, "RED bottomRight ", two}, Case{2, false, two, two},
          Case{3, false, two + "GREEN topRight ", two + "GREEN topRight "}, Case{4, false, four, four},
          Case{TEAM_MATCH, false, teams, teams},
          Case{1, true, "RED bottomLeft ", "BLUE topLeft RED bottomLeft "}, Case{2, true, swapped, swapped},
          Case{4, true, four, four}, Case{TEAM_MATCH, true, teams, teams}}) {
        // Names the count and the hand in a failure, as the loop runs through many games.
        SCOPED_TRACE(std::to_string(c.players) + (c.leftHanded ? " left-handed" : ""));
        TestGame buttons(GameWith("Button"), c.players, Difficulty::Medium, c.leftHanded);
        // With one player only RED has a button, as the computer's is hidden, but both scores
        // show. With four, or in teams, being left-handed changes nothing, because the places
        // across are taken.
        EXPECT_EQ(Shown<GameButtonView>(buttons), c.controls);
        EXPECT_EQ(Shown<GameScoreView>(buttons), c.scores);
        Shoot(buttons, "buttons" + std::to_string(c.players) + (c.leftHanded ? "left" : ""));
    }
    for (const Case& c :
         {Case{1, true, "RED bottomLeft ", ""}, Case{2, true, swapped, ""},
          Case{3, true, "BLUE topLeft GREEN topRight RED bottomLeft ", ""}, Case{4, true, four, ""}}) {
        TestGame joysticks(GameWith("Joystick"), c.players, Difficulty::Medium, c.leftHanded);
        // With three players only RED changes sides; BLUE stays top left, as GREEN has the other
        // corner.
        EXPECT_EQ(Shown<GameJoystickView>(joysticks), c.controls);
        Shoot(joysticks, "joysticks" + std::to_string(c.players) + "left");
    }
}

// Also in a game that names no other seats, and gives the controls of these a place of their own.
TEST(Seats, OfLeftHandedPlayersAreMirroredAlsoWhenAPhoneIsFolded) {
    // The screen changes size within one running game, so the controls must follow by their
    // anchors and not just by the position they were given at the start.
    const Vec2Int screens[] = {{1812, 2176}, {904, 2316}, {1080, 2340}};
    // Their middles and sizes.
    const auto places = [&](const std::string& text, bool leftHanded) {
        std::vector<Vec2> found;
        TestGame game(text, 2, Difficulty::Medium, leftHanded);
        for (const Vec2Int screen : screens) {
            drawing->SetScreenSize(screen.x, screen.y);
            game.RunFor(0.1f);
            for (const Player player : {Player::RED, Player::BLUE}) {
                const auto stick = game.host.GetJoystickMobile(player);
                // A game has either joysticks or buttons here, so without a joystick the button is
                // measured.
                const Object& control = stick ? stick->object : game.host.ButtonViewOf(player)->object;
                const Vec2 place = ScreenPoint(control);
                // The left-handed x is counted from the right edge, so a true mirror image gives
                // the same number: on a width of 1080, 200 on the left becomes 880, like its
                // counterpart on the right.
                found.emplace_back(leftHanded ? float(screen.x) - place.x : place.x, place.y);
                found.push_back(control.Get<Element>()->Size());
            }
        }
        return found;
    };
    const auto inside = [](const std::string& control, const std::string& seats, const std::string& element) {
        // Cuts the text before its last seat selector, keeping the opened "set" map, and writes a
        // selector with an element of its own. The three braces at the end close element, control
        // and map.
        const std::string all = GameWith(control);
        return all.substr(0, all.rfind("Seats/*/")) + seats + control + ": {active: true, Element: {" +
               element + "}}}\n";
    };
    // Names RED and BLUE only, so the partner places have no active control and Seat does the
    // mirroring. With the star, both places have one and SeatHost exchanges them.
    const std::string two = "for: {seat: [RED, BLUE]}, Seats/$seat/";
    for (const std::string control : {"Button", "Joystick"})
        for (const std::string& text :
             {GameWith(control), inside(control, "Seats/*/", "anchor: fillBottom, margin: 70"),
              inside(control, two, "anchor: bottom, margin: 70"), inside(control, two, "pivot: [1, 0]"),
              inside(control, two, "anchor: [0.1, 0, 0.9, 0], margin: [10, 50, 90, 0]")}) {
            // Each screen adds four entries, middle and size for RED and then for BLUE, so i / 4
            // is the index of the screen: entry 5 belongs to the second.
            const auto left = places(text, true), right = places(text, false);
            for (std::size_t i = 0; i < left.size(); ++i)
                EXPECT_LT(Distance(left[i], right[i]), 1) << text << screens[i / 4].x;
        }
}

TEST(Seats, OfLeftHandedPlayersHaveKnobsWithTheirOwnMark) {
    std::string text = GameWith("Joystick");
    // Hangs a child on the knob of RED's own joystick only, none on RED2's, so finding it later
    // shows which knob is in use.
    text.insert(text.rfind('}'), ", Seats/RED/Joystick/Stick/Field/Knob: {children: [{object: Own}]}");
    for (const bool leftHanded : {false, true}) {
        TestGame game(text, 2, Difficulty::Medium, leftHanded);
        game.RunFor(1);
        // For a left-handed player this is the joystick from the second place, and the child is
        // there only if the knob was taken over with it.
        const auto own = game.host.GetJoystickMobile(Player::RED)->manopola->object.Find("Own");
        ASSERT_TRUE(own);
        EXPECT_TRUE(own->IsActive());
        // The mark must be on the left exactly when the player is left-handed.
        EXPECT_EQ(ScreenPoint(*own).x < drawing->ScreenSize().x / 2, leftHanded);
    }
}

TEST(Seats, StandClearOfTheSafeAreasEndAndOfABanner) {
    TestGame game(GameWith("Button"), 2);
    services->answers.Tell("device.insets 0 0 0 60");
    // The banner grows, shrinks below the inset and goes away, so the seats must come back down as
    // well as move up.
    for (const float banner : {0.0f, 170.0f, 40.0f, 0.0f}) {
        (*GameNavigation::instance)->OnBannerHeight(banner);
        game.RunFor(0.1f);
        // Takes a point 140 below the button's middle. It has to lie 50 above the larger of inset
        // and banner: 110 with no banner, 220 with one of 170, and 110 again with one of 40.
        const Vec2 button = ScreenPoint(game.At("InGame/Seats/RED/Button"), {0, -140});
        EXPECT_NEAR(button.y, 50 + std::max(banner, 60.0f), 0.1f);
        if (banner > 0) {
            // The banner itself stands on the screen's bottom edge, so its middle is at half its
            // height.
            EXPECT_NEAR(ScreenPoint(game.At("InGame/Banner")).y, banner / 2, 0.1f);
        }
    }
}

// Only one of a left-handed player's two places shows, whichever is there first.
TEST(Seats, TakeTheirViewsInAnyOrder) {
    const std::string red = "- Label: {}\n  GameScoreView: {player: RED, valueText: '@'}\n";
    const std::string red2 = "- Label: {}\n  GameScoreView: {player: RED2, valueText: '@'}\n";
    for (const bool isFirst : {true, false}) {
        TestGame game("Canvas: {}\nchildren:\n" + (isFirst ? red + red2 : red2 + red), 2, Difficulty::Medium,
                      true);
        // Child 0 is RED's label when isFirst holds and RED2's otherwise. In both orders it is
        // RED2's that stays visible.
        EXPECT_EQ(game.game.Child(0).IsActive(), !isFirst);
        EXPECT_EQ(game.game.Child(1).IsActive(), isFirst);
        game.host.UpdateScore(Player::RED, 2.5);
        // The flag serves as an index: true picks child 1, false child 0, which is RED2's label
        // each time. It shows RED's score because it has become RED's view.
        EXPECT_EQ(game.game.Child(isFirst).Get<Label>()->text, "2.5");
    }
}

TEST(Seats, HaveTheKeysOfTheirPlace) {
    const struct {
        const char* controls;
        bool leftHanded;
        Key key;
    } cases[] = {{"Button", false, Key::Enter},
                 {"Button", true, Key::Q},
                 {"Joystick", false, Key::Up},
                 {"Joystick", true, Key::W}};
    for (const auto& c : cases) {
        TestGame game(GameWith(c.controls), 2, Difficulty::Medium, c.leftHanded);
        game.RunFor(1);
        input->Press(c.key);
        game.Frame();
        // A key works by laying a finger on its control, so a single touch must appear. The
        // assertion stops the test before the first touch is read from an empty list.
        ASSERT_EQ(input->AllTouches().size(), 1u) << NameOf(c.key);
        const Vec2 point = input->AllTouches()[0].point, middle = drawing->ScreenSize() / 2;
        // Enter and Up belong to the right place, Q and W to the left. The finger has to land on
        // the side where the player's control now is.
        EXPECT_EQ(point.x < middle.x, c.leftHanded) << NameOf(c.key);
        EXPECT_LT(point.y, middle.y) << NameOf(c.key);
    }
}

TEST(Seats, ShowTheirKeysUntilOneHasWorked) {
    TestGame game(GameWith("Button"), 2);
    keyFingers->areNeeded = true;
    for (const char* seat : {"RED", "BLUE"})
        game.At("InGame/Seats/" + std::string(seat) + "/Button/KeyHint").SetActive(true);
    game.RunFor(1);
    // In the first round the button is grey, so pressing its key does nothing and the hint stays.
    // In the second it works and the hint goes, while BLUE's stays, as its key was not used.
    for (const bool isOn : {false, true}) {
        game.host.SetButtonActive(Player::RED, isOn);
        input->Press(Key::Enter);
        game.RunFor(0.1f);
        input->Release(Key::Enter);
        game.RunFor(0.1f);
        EXPECT_EQ(game.At("InGame/Seats/RED/Button/KeyHint").IsActive(), !isOn);
        EXPECT_TRUE(game.At("InGame/Seats/BLUE/Button/KeyHint").IsActive());
    }
}

TEST(Seats, ShareTheScoreOfATeam) {
    TestGame game(GameWith("Button"), TEAM_MATCH);
    // The sum 0.1 + 0.2 is slightly more than 0.3 in a double, yet the label must read "0.3". A
    // negative score is held and shown as 0.
    for (const auto& [score, text] : {std::pair(3.0, "3"), {0.1 + 0.2, "0.3"}, {-2.0, "0"}}) {
        // The score is given for RED2, so RED's number has to follow its partner's.
        game.host.UpdateScore(Player::RED2, score);
        for (const Player player : {Player::RED, Player::RED2}) {
            EXPECT_EQ(game.host.scores().GetAsDouble(player), std::max(score, 0.0));
            const std::string number = "InGame/Seats/" + std::string(NameOf(player)) + "/Score/Value/Number";
            EXPECT_EQ(game.game.Find(number)->Get<Label>()->text, text);
        }
    }
}

// What thumbs do that lie there before "go". No press comes of it that nobody meant.
TEST(Seats, TakeTheThumbsThatWait) {
    const struct {
        const char* name;
        const char* controls;
        const char* event; // that the game listens to
        const char* place;
        Vec2 beside;
        bool isHeld;
    } cases[] = {{"on the joystick", "Joystick", "", "Seats/RED/Joystick/Stick", {50, 0}, true},
                 {"a palm beside it", "Joystick", "", "Seats/RED/Joystick/Stick", {200, -200}, false},
                 {"where holding counts", "Button", "onRelease", "Seats/RED/Button", {}, true},
                 {"where the press acts", "Button", "onPress", "Seats/RED/Button", {}, false},
                 {"on the exit", "Button", "onRelease", "Exit", {}, false}};
    // Whether a waiting thumb counts depends on what the game listens to. With onRelease, holding
    // is what matters and the thumb is taken. With onPress, taking it would act at once, so it is
    // not.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        TestGame game(GameWith(c.controls), 2);
        std::string heard;
        auto& button = *game.At("InGame/Seats/RED/Button").Get<GameButtonView>();
        (c.event == std::string("onRelease") ? button.onRelease : button.onPress).Add([&](Player) {
            heard += c.event;
        });
        const auto& stick = game.At<JoystickMobile>("InGame/Seats/RED/Joystick/Stick");
        const Vec2 point = ScreenPoint(game.At(std::string("InGame/") + c.place), c.beside);
        game.RunFor(0.2f);
        // This finger lands before the game can be tapped. The other is pressed in the middle of
        // the screen and slides to the same point after the start, which must not press anything
        // either.
        input->Press(1, point);
        input->Press(2, drawing->ScreenSize() / 2); // comes along later
        game.RunUntil([&] { return game.At<LevelController>().canTap(); });
        input->Move(2, point);
        game.RunFor(2);
        EXPECT_EQ(stick.isPremuto || button.bottone->premuto, c.isHeld);
        // The thumb lies 50 to the right of the stick's middle, so a held stick points right, and
        // one that is not held must not.
        EXPECT_EQ(stick.direzione.x > 0.3f, stick.isPremuto);
        // Even a button that has taken the thumb stays silent until it is lifted.
        EXPECT_EQ(heard, "");
        input->Release(1);
        game.RunFor(0.1f);
        EXPECT_FALSE(stick.isPremuto || button.bottone->premuto || game.host.hasLeft);
        // Lifting tells of the release only where the thumb was held. The joystick case expects
        // the empty text, as its event is empty.
        EXPECT_EQ(heard, c.isHeld ? c.event : "");
    }
}

// Who lays a thumb on a grey one in mid-match has not meant the moment at which it lights up.
TEST(SeatButtons, ThatLightUpLaterTakeOnlyThumbsFromBeforeGo) {
    for (const bool isBeforeGo : {true, false}) {
        TestGame game(GameWith("Button"), 2);
        auto& button = game.At<GameButtonView>("InGame/Seats/RED/Button");
        // Listening to onRelease makes this a button where holding counts; one that acts on the
        // press would not take a waiting thumb at all.
        button.onRelease.Add([](Player) {});
        game.host.SetButtonActive(Player::RED, false);
        // After 0.2 s the match has not started yet, after 1 s it has. The thumb then rests on the
        // grey button for another second before it lights up.
        game.RunFor(isBeforeGo ? 0.2f : 1);
        input->Press(1, ScreenPoint(button.object));
        game.RunFor(1);
        game.host.SetButtonActive(Player::RED, true);
        game.RunFor(0.1f);
        // Being under the thumb is not enough: the press must be older than the moment interaction
        // came on, which is what LandedBeforeGo compares.
        EXPECT_EQ(button.bottone->premuto, isBeforeGo);
    }
}

TEST(SeatButtons, LookGreyWhateverHasGreyedThem) {
    for (const std::string moment : {"press", "hold", "tap", "release", "hold, but for its edge"}) {
        TestGame game(GameWith("Button"), 2);
        game.RunFor(1);
        auto& button = game.At<GameButtonView>("InGame/Seats/RED/Button");
        // Assigns and keeps the flag at once. Only the last case turns the shrinking off, so that
        // its edge must hold its full size of 1.
        const bool shrinks = button.bottone->elementi[0].SCALA = !moment.ends_with("edge");
        const Object& edge = game.At("InGame/Seats/RED/Button/Edge");
        const auto greyAt = [&](const std::string& now) {
            // Compares beginnings, so "hold, but for its edge" also greys at "hold". The other
            // moments grey the button from within its own event.
            if (moment.starts_with(now)) game.host.SetButtonActive(Player::RED, false);
        };
        button.onPress.Add([&](Player) { greyAt("press"); });
        button.onTap.Add([&](Player) { greyAt("tap"); });
        button.onRelease.Add([&](Player) { greyAt("release"); });
        input->Press(1, ScreenPoint(button.object));
        game.RunFor(0.3f);
        greyAt("hold");
        game.RunFor(0.3f);
        // The finger is still down after 0.6 s. The edge is small by now if "press" or "hold" has
        // greyed the button; for "tap" and "release" it is still active and unshrunken.
        EXPECT_EQ(edge.LocalScale().x < 1, shrinks && !button.bottone->IsAttivo()) << moment;
        input->Release(1);
        game.RunFor(0.5f);
        // After the release the button is grey in each case, and its edge must rest at 0.92,
        // whether it was greyed before, during or after the press.
        EXPECT_NEAR(edge.LocalScale().x, shrinks ? 0.92f : 1, 0.01f) << moment;
    }
}

TEST(SeatButtons, StayGreyedThroughTheDrawAndTellOfTheirRelease) {
    TestGame game(GameWith("Button"), 2);
    std::string heard;
    for (GameButtonView* view : game.game.AllInChildren<GameButtonView>()) {
        view->onPress.Add([&](Player player) { heard += "+" + std::string(NameOf(player)); });
        view->onRelease.Add([&](Player player) { heard += "-" + std::string(NameOf(player)); });
    }
    const auto tapBoth = [&] {
        // Returns what was heard and empties it, so each check sees only what came since the last
        // one, including presses made outside this lambda.
        game.Tap("InGame/Seats/RED/Button");
        game.Tap("InGame/Seats/BLUE/Button");
        return std::exchange(heard, "");
    };
    game.host.ShowPlayerStartSelection([](Player) {});
    // These calls come while the draw keeps the buttons off. The host stores them and applies the
    // last state of each once the draw is over: BLUE grey, RED active.
    game.host.SetButtonActive(Player::BLUE, false);
    game.host.SetButtonActive(Player::RED, false);
    game.host.SetButtonActive(Player::RED, true);
    EXPECT_EQ(tapBoth(), ""); // the draw still runs
    game.RunFor(1);
    EXPECT_EQ(tapBoth(), "+RED-RED");

    game.host.SetButtonActive(Player::BLUE, true);
    input->Press(1, ScreenPoint(*game.game.Find("InGame/Seats/RED/Button")));
    game.RunFor(0.1f);
    // Greys the button under a finger that then slides away. A game that counts from press to
    // release must still be told of the release, or it would wait for it without end.
    game.host.SetButtonActive(Player::RED, false);
    input->Move(1, drawing->ScreenSize() / 2);
    game.RunFor(0.1f);
    input->Release(1);
    game.RunFor(0.1f);
    // "+RED-RED" comes from the press above, whose release was told although the button was grey.
    // The new taps add only BLUE's pair, since RED is still grey.
    EXPECT_EQ(tapBoth(), "+RED-RED+BLUE-BLUE");
}

TEST(SeatButtons, CountEachFingerThatTaps) {
    TestGame game(GameWith("Button"), 2);
    game.RunFor(1);
    Object& button = game.At("InGame/Seats/RED/Button");
    int taps = 0;
    button.Get<GameButtonView>()->onTap.Add([&](Player) { ++taps; });
    // The two presses overlap, so the second finger lands while the first still holds the button,
    // and each has to count as a tap of its own.
    for (const int finger : {1, 2}) input->Press(finger, ScreenPoint(button));
    game.RunFor(0.1f);
    for (const int finger : {1, 2}) input->Release(finger);
    game.RunFor(0.1f);
    EXPECT_EQ(taps, 2);
}

TEST(ExitButton, LeavesOnlyTheGameInWhichItIsHeld) {
    TestGame game(GameWith("Button"), 2);
    game.RunFor(1);
    const auto hold = [&](float seconds) {
        // Holds the large button that a tap on the small exit brings up. The finger stays down, so
        // the caller must release it before the next hold.
        input->Press(1, ScreenPoint(game.At("InGame/Exit/Leave")));
        game.RunFor(seconds);
    };
    game.Tap("InGame/Exit");
    game.RunFor(0.3f);
    // Holding for 0.7 s is too short to leave; 1.1 s, used at the end of this test, is enough.
    hold(0.7f);
    input->Release(1);
    game.RunFor(0.6f); // the ring has not run dry yet
    hold(0.5f);
    input->Move(1, {5, 5}); // slides off it
    game.RunFor(2);
    EXPECT_FALSE(game.host.hasLeft);

    // The game ends under the finger, and goes on.
    input->Release(1);
    game.Tap("InGame/Exit");
    game.RunFor(0.3f);
    hold(0.5f);
    // Switching the exit off in mid-hold ends that hold for good. The same finger lies there for
    // two more seconds after it is back, and the game must not be left.
    game.host.ShowCloseButton(false);
    game.RunFor(1);
    game.host.ShowCloseButton(true);
    game.RunFor(2);
    EXPECT_FALSE(game.host.hasLeft);
    input->Release(1);
    game.RunFor(0.1f);
    game.Tap("InGame/Exit");
    game.RunFor(0.3f);
    // With a fresh finger the exit works again, so the interruption has not disabled it.
    hold(1.1f);
    EXPECT_TRUE(game.host.hasLeft);
}

TEST(ExitButton, StaysWhileSomebodyTriesAndShowsHow) {
    TestGame game(GameWith("Button"), 2);
    game.RunFor(1);
    game.Tap("InGame/Exit");
    const Object &leave = game.At("InGame/Exit/Leave"), &finger = game.At("InGame/Exit/Leave/Hint/Finger");
    // Each tap keeps the button for longer: it is still there after three waits of 2 s. The hint
    // is hidden in the first round and shown from the first tap on it.
    for (int taps = 0; taps < 3; ++taps) {
        game.RunFor(2);
        EXPECT_TRUE(leave.IsActive());
        EXPECT_EQ(finger.IsActive(), taps > 0);
        game.Tap("InGame/Exit/Leave");
    }
    // It comes back for who catches it on its way out.
    while (!leave.Get<Transizione>()->isDisappearing) game.Frame();
    input->Press(1, ScreenPoint(leave));
    game.RunFor(1.1f);
    // Reading also clears the flag, so the next part does not see this success.
    EXPECT_TRUE(std::exchange(game.host.hasLeft, false));
    input->Release(1);
    game.RunFor(0.1f);

    // A finger that slides off is none that holds it, but a mouse may come back, also from the small one.
    const Vec2 point = ScreenPoint(leave), aside = point - Vec2(300, 0);
    const Vec2 small = ScreenPoint(game.At("InGame/Exit"));
    // Touches have positive numbers here and the mouse is -1. A touch that slides away and returns
    // must not leave, while the mouse may, also when it has been over the small exit.
    for (const auto& [finger, elsewhere] : {std::pair{1, aside}, {-1, aside}, {-1, small}}) {
        input->Press(finger, point);
        game.RunFor(0.5f);
        input->Move(finger, elsewhere);
        game.RunFor(0.5f);
        input->Move(finger, point);
        game.RunFor(1.1f);
        EXPECT_EQ(std::exchange(game.host.hasLeft, false), finger < 0);
        input->Release(finger);
        game.RunFor(0.1f);
    }
    // A mouse that was pressed elsewhere brings no finger back.
    input->Press(1, point);
    game.RunFor(0.1f);
    // The finger has slid off but is still down when the mouse is pressed beside the button, so
    // the two must be told apart.
    input->Move(1, aside);
    input->Press(-1, aside);
    game.RunFor(0.1f);
    input->Move(-1, point);
    game.RunFor(1.2f);
    EXPECT_FALSE(game.host.hasLeft);
}

// Thumbs that hold the device may lie on the exit for as long as they like, wherever a game has put it.
TEST(ExitButton, LeavesOutOfTheReachOfThumbsAtTheRim) {
    for (const Vec2Int screen : {Vec2Int{1080, 2340}, {1080, 1920}, {1200, 1600}})
        for (const char* anchor : {"right", "left", "top", "bottom", "bottomRight"}) {
            SCOPED_TRACE(std::to_string(screen.x) + "x" + std::to_string(screen.y) + " " + anchor);
            std::string text = GameWith("Button");
            text.insert(text.rfind('}'), std::string(", Exit: {Element: {anchor: ") + anchor + "}}");
            TestGame game(text, 2, TestMatch{.screen = screen});
            // The exit is put at several edges and pressed once the match runs. As long as the
            // thumb rests on it, for 4 s here, the large button must not even appear.
            game.RunFor(1);
            input->Press(1, ScreenPoint(game.At("InGame/Exit")));
            game.RunFor(4);
            EXPECT_FALSE(game.host.hasLeft);
            EXPECT_FALSE(game.At("InGame/Exit/Leave").IsActive());
            input->Release(1);
            game.RunFor(0.3f);
            const Object& leave = game.At("InGame/Exit/Leave");
            // Screen pixels per unit of a 1080 by 1920 layout, the smaller of both ratios: 1 on
            // 1080 by 2340, and about 0.83 on 1200 by 1600.
            const float unit = std::min(float(screen.x) / 1080, float(screen.y) / 1920);
            const Vec2 middle = ScreenPoint(leave) / unit;
            // Half the button's width plus 150 must lie between its middle and each screen edge,
            // in layout units; 0.1 is left for rounding.
            const float reach = leave.Get<Element>()->Size().x / 2 + 150 - 0.1f;
            EXPECT_GT(std::min(middle.x, middle.y), reach);
            EXPECT_GT(std::min(float(screen.x) / unit - middle.x, float(screen.y) / unit - middle.y), reach);
            // Untouched, the large button goes away by itself.
            game.RunFor(3.5f);
            EXPECT_FALSE(leave.IsActive());
        }
}

TEST(ExitButton, LeavesByTheKeyAlone) {
    TestGame game(GameWith("Button"), 2);
    game.RunFor(1);
    // Letting the key go and cancelling the input must both end the hold. The plus signs turn the
    // lambdas into function pointers, since a list needs one type for its entries.
    for (const auto& letGo : {+[] { input->Release(Key::Escape); }, +[] { input->CancelAll(); }}) {
        input->Press(Key::Escape);
        // Holding the key brings up the large button without a tap, but 0.7 s is too short to
        // leave.
        game.RunFor(0.7f);
        EXPECT_TRUE(game.At("InGame/Exit/Leave").IsActive());
        letGo();
        game.RunFor(5);
        EXPECT_FALSE(game.At("InGame/Exit/Leave").IsActive());
    }
    EXPECT_FALSE(game.host.hasLeft);
    // Who has chosen the wrong game holds it before there is an exit. It leaves one game, not the next one,
    // too.
    game.host.ShowCloseButton(false);
    game.RunFor(0.5f);
    input->Press(Key::Escape);
    // The key is down for longer than a full hold, yet without an exit nothing may happen.
    game.RunFor(1.5f);
    EXPECT_FALSE(game.host.hasLeft);
    game.host.ShowCloseButton(true);
    // The key was never released, so the hold may begin when the exit appears and then needs its
    // full time.
    game.RunFor(1.1f);
    EXPECT_TRUE(std::exchange(game.host.hasLeft, false));
    // The key is still down for longer than another full hold, and must not leave a second time.
    game.RunFor(1.5f);
    EXPECT_FALSE(game.host.hasLeft);
}

// Games on ControllerLivello switch their button off at the end; the next game has one of its own.
TEST(ExitButton, WorksAgainInTheNextGame) {
    TestGame game(GameWith("Button", "ControllerLivello: {punteggioPerVincere: 1}\n"), 2);
    game.RunFor(1);
    game.game.Get<Kelvaro::ControllerLivello>()->GameFinished();
    game.RunFor(1);
    // Destroys the old game and runs a frame, so that it is gone before the host is set up anew.
    game.game.Destroy();
    game.Frame();

    // Has to come before the copy is made: it empties the maps in which the views of the new game
    // are filed.
    game.host.InitializeGame(2);
    templates->AddText("Next", GameWith("Button"));
    Object& next = templates->Load("Next")->Copy();
    game.RunFor(1);
    // Looks the exit up in the new copy, not through the test game, whose own object has been
    // destroyed.
    game.Tap(ScreenPoint(*next.Find("InGame/Exit")));
    game.RunFor(0.3f);
    input->Press(1, ScreenPoint(*next.Find("InGame/Exit/Leave")));
    game.RunFor(1.1f);
    EXPECT_TRUE(game.host.hasLeft);
}

} // namespace Ostrevan::Brisolas::Game
