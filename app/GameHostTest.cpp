// Whole games on the app's own host, with real touches and the samples' rules.
#include "frames/LevelController.h"
#include "frames/SettingsManager.h"
#include "popups/PopupManager.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"
#include "runtime/physics/Physics.h"
#include "runtime/physics3d/Physics3D.h"
#include "runtime/sound/SoundSource.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"
#include "shared/ads/AdsManager.h"
#include "shared/models/RateApp.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/trackings/SharedTracking.h"
#include "shell/host/Countdown.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/host/GameVictoryMedal.h"
#include "shell/host/GameVictoryView.h"
#include "shell/host/Menus.h"
#include "shell/host/PlayerStartSelection.h"
#include "shell/loader/LoaderView.h"
#include "shell/trackings/Tracking.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Game {
namespace {

using Main::GameInfo;

// Plays whole games on the real host in a small scene and checks what people would see and what
// the journal and the menus are told. HostWorld builds the scene, puts itself in place of the
// menus and listens to the journal, writing both down as text. Events and Heard hand that text
// over and empty it, so a check covers what came since the one before. Time passes in the frames
// that the tests ask for, directly or through Start and Tap, so the waits between calls are part
// of what is tested.
struct TestRateApp : Shared::Models::RateApp {
    bool ShouldAskNow() const override { return false; }
};

// Ends as soon as it starts, or a frame later, and may stop the time from then on.
struct ShortController : Shared::NPlayers::LevelController {
    // The templates in ComesBackFromEveryEnd set these by name, which is why DESCRIBE below lists
    // them.
    bool endsAtStart = false, isLeft = false, freezes = false;

    void OnStarted() override {
        LevelController::OnStarted();
        if (endsAtStart) End();
    }
    void OnFrame() override {
        // A game that has been won is not ended again in later frames.
        if (!gameWon()) End();
        // Comes after End, so the host has to find its way back to the menus while the clock
        // stands still.
        if (freezes) TheWorld().clock.scale = 0;
    }
    void End() { isLeft ? gameView()->Exit() : GameFinished(); }
};
DESCRIBE(ShortController, Shared::NPlayers::LevelController) { FIELDS(endsAtStart, isLeft, freezes); }

// The main scene, with menus that only write down what they are told.
class HostWorld : public Shared::TestWorld, public Menus {
public:
    DirirudiZozeRiri& host;

    // MakeScene runs before the members declared after `host` exist, which is why it is static.
    // The seed fixes the random choices, so a test can repeat a draw or try several.
    explicit HostWorld(std::uint64_t seed = 1) : host(MakeScene()) {
        random = Random(seed);
        menus = this;
        // Writes one line for each event: texts stand alone, numbers as name=value with the
        // fraction cut off, as in "level_begin Bare players=2". The listener keeps a pointer to
        // this world.
        journal->listener = [this](std::string_view event, Journal::Values values) {
            // Points are left out, so nine presses in a running game add nothing to the expected
            // text.
            if (event == "score") return;
            events_ += event;
            for (const JournalValue& value : values) {
                const auto* text = std::get_if<std::string_view>(&value.value);
                events_ += ' ' + (text ? std::string(*text)
                                       : std::string(value.name) + '=' +
                                             std::to_string(int(std::get<double>(value.value))));
            }
            events_ += '\n';
        };
        // The popup manager is reached through its instance, so the scene gets a frame before it
        // is initialized and another before errors are counted.
        Frame();
        Shared::Views::PopupManager::instance->Initialize();
        Frame();
        EXPECT_EQ(Shared::Count(Lines(), "Error"), 0);
    }

    // What the journal and the menus were told since the last time.
    std::string Events() { return std::exchange(events_, {}); }
    std::string Heard() { return std::exchange(heard_, {}); }

    // Notes whether the host allows the question for stars, which the expected texts show as "may
    // ask". The cover has to be faded out here, since these menus replace the ones that would do
    // it.
    Routine ReturnFromGameCo(bool triggerRateApp) override {
        heard_ += triggerRateApp ? "back, may ask\n" : "back\n";
        Shared::Loader::LoaderView::instance->FadeOutCover();
        co_return;
    }
    void UpdatePlayerScore(const std::vector<Player>& winners) override {
        for (const Player winner : winners) heard_ += std::string(NameOf(winner)) + " won\n";
    }

    // Lists the ears that are switched on. The tests expect exactly one path: the camera's while a
    // game is there, the loader's otherwise.
    std::string Listeners() {
        std::string all;
        for (const Listener* listener : All<Listener>())
            if (listener->IsActive()) all += listener->object.Path() + ' ';
        return all;
    }

    // Presses the seat's button.
    void Tap(const std::string& seat, int times = 1) {
        // Needs a running game. The place is worked out once, so the button must not move during
        // the presses. Each press takes 0.08 seconds of game time, so nine take 0.72.
        const Vec2 button = ScreenPoint(*host.game()->Find("InGame/Seats/" + seat + "/Button"));
        for (; times > 0; --times) {
            input->Press(1, button);
            RunFor(0.04f);
            input->Release(1);
            RunFor(0.04f);
        }
    }

    // The panels that can be seen, each with its place, "!" for winners, "=" in a draw, and the corners of
    // the screen that it covers.
    std::string Panels() {
        // Sorted by name, so the text does not depend on the order in which the views are found.
        std::map<std::string, std::string> panels;
        const Vec2 screen = drawing->ScreenSize();
        for (const GameVictoryView* view : All<GameVictoryView>()) {
            if (!view->_victoryBackground->object.IsActive()) continue;
            std::string text;
            if (view->_victoryMedal->object.IsActive())
                text = ' ' + view->_victoryMedal->_positionNumber->text;
            if (view->_victoryWords->IsActive()) text += '!';
            if (view->_drawWords->IsActive()) text += '=';
            const Object& medal = view->_victoryMedal->object;
            const float radius = medal.Find("Coin")->Get<Element>()->Size().x / 2;
            for (const Ref<Element>& words : view->_words) {
                // Takes the middle of the words' upper edge and asks how far it lies from the
                // medal's centre. Words that slip under the coin add " covered", which no expected
                // text contains.
                const Vec2 top = ScreenPoint(words->object, {0, words->Size().y / 2});
                if (words->IsActive() && medal.Get<Element>()->PointAt(top).Length() < radius)
                    text += " covered";
            }
            std::string corners;
            const Element& corner = *view->_victoryCorner;
            // The four points lie a tenth of the screen in from its edges, with y growing upwards.
            // A panel over the upper half holds the first two and reads "topLeft+topRight".
            for (const auto& [name, point] : {std::pair("topLeft", Vec2(0.1f, 0.9f)),
                                              {"topRight", {0.9f, 0.9f}},
                                              {"bottomLeft", {0.1f, 0.1f}},
                                              {"bottomRight", {0.9f, 0.1f}}})
                if (corner.Area().Contains(corner.PointAt(point * screen)))
                    corners += (corners.empty() ? " " : "+") + std::string(name);
            panels[std::string(NameOf(view->player))] = text + corners;
        }
        std::string all;
        for (const auto& [name, text] : panels) all += (all.empty() ? "" : ", ") + name + text;
        return all;
    }

    // The start is a routine, so two frames follow before a test looks at the game. Nothing but
    // the id is filled in.
    void Start(const std::string& id, int playersCount) {
        GameInfo info;
        info.id = id;
        host.Run(host.StartGameCo(info, playersCount));
        Frame();
        Frame();
    }

private:
    std::string events_, heard_;

    // The language, the answer about ratings and the tracking are in place before the scene is
    // copied, so its objects find them from their first frame on.
    static DirirudiZozeRiri& MakeScene() {
        services->answers.Know("device.language", "en");
        Shared::Models::Container::instance->RegisterSingleton<Shared::Models::RateApp, TestRateApp>();
        Shared::Trackings::SharedTracking::Initialize(
            {Shared::Trackings::MakeTracking<Shared::Trackings::SessionTracking>});
        // The loader has a listener of its own, which is the one expected to be heard whenever no
        // game is loaded.
        templates->AddText("TestScene", R"(
object: Scene
SettingsManager: {}
children:
- object: Loader
  TestLoader: {loaderCover: '@/Cover', loaderCoverCanvasGroup: '@/Cover', fadeDuration: 0.3}
  Canvas: {sortingLayer: Overlay}
  Listener: {}
  children:
  - object: Cover
    active: false
    Element: {anchor: fill}
    CanvasGroup: {}
    Shape: {color: '#5B6CFF'}
- include: PopupManager
- include: GameHost
)");
        return *templates->Load("TestScene")->Copy().GetInChildren<DirirudiZozeRiri>();
    }
};

TEST(GameHost, PlaysAGameFromTheCountdownToTheMedals) {
    HostWorld world;
    // Without a game there is nothing to begin or to end.
    world.host.ShowCountdown(0, [] { ADD_FAILURE(); });
    world.host.EndGame(false);
    world.RunFor(1);
    world.Start("Bare", 2);
    EXPECT_EQ(world.Events(), "level_begin Bare players=2\n");
    EXPECT_EQ(world.Listeners(), "Bare/Camera ");
    // Both starts must be ignored while the first game is there: the next events show just "play",
    // with no second level_begin and no toast.
    for (const char* other : {"Turns", "Nowhere"}) world.Start(other, 2); // one at a time
    // Nobody can press before the sign to play, everybody can from then on.
    world.Tap("RED", 3);
    EXPECT_EQ(world.host.scores().Get(Player::RED), 0);
    world.RunFor(2.6f);
    // Nine presses leave the game open and the tenth wins it, so the events are read once on each
    // side of that border.
    world.Tap("BLUE", 9);
    EXPECT_EQ(world.Events(), "play\n");
    world.Tap("BLUE");
    EXPECT_EQ(world.Events(), "victory BLUE=1 RED=2\n");
    EXPECT_EQ(world.Heard(), "BLUE won\n");
    // After the victory neither call may change anything. A second end would show later as another
    // event or another return.
    world.host.Exit(); // too late
    world.host.ShowVictoryScreen();

    EXPECT_EQ(world.Panels(), "");
    // The panels build up in steps: the areas after 2.05 seconds, the winner's medal by 2.3, and
    // the words with the second medal by 2.55. The game is still there at 5.35 and gone at 6.35.
    world.RunFor(2.05f);
    EXPECT_EQ(world.Panels(), "BLUE topLeft+topRight, RED bottomLeft+bottomRight");
    world.RunFor(0.25f);
    EXPECT_EQ(world.Panels(), "BLUE 1 topLeft+topRight, RED bottomLeft+bottomRight");
    world.RunFor(0.25f);
    EXPECT_EQ(world.Panels(), "BLUE 1! topLeft+topRight, RED 2 bottomLeft+bottomRight");
    world.RunFor(2.8f);
    EXPECT_EQ(world.Events(), "");
    world.RunFor(1);
    EXPECT_EQ(world.Events(), "level_finished Bare players=2\n");
    EXPECT_EQ(world.Heard(), "back, may ask\n");
    EXPECT_EQ(world.Panels(), "");
    EXPECT_FALSE(world.host.game());
    EXPECT_FALSE(world.host.container->IsActive());
    EXPECT_EQ(world.Listeners(), "Scene/Loader ");
}

TEST(GameHost, GivesEachSeatItsPanel) {
    struct Case {
        int players;
        bool isLeftHanded;
        std::string panels;
        std::string winners;
        int redScore = 1; // BLUE and GREEN have 3
        const char* fanfare = "frames/win";
    };
    // Equal scores share a place and the next score takes the following one: 3, 3, 1 and 0 give 1,
    // 1, 2 and 3. With three players YELLOW's corner is covered but gets no medal. The left hand
    // moves RED only among three. A person who loses to the computer hears the draw's fanfare and
    // is not asked for stars.
    const Case cases[] = {
        {1, false, "BLUE 1= topLeft+topRight, RED 1= bottomLeft+bottomRight",
         "RED won\nBLUE won\nback, may ask\n", 3},
        {1, false, "BLUE 1! topLeft+topRight, RED 2 bottomLeft+bottomRight", "BLUE won\nback\n", 1,
         "frames/draw"},
        {3, false, "BLUE 1! topLeft, GREEN 1! topRight, RED 2 bottomRight, YELLOW bottomLeft",
         "BLUE won\nGREEN won\nback, may ask\n"},
        {3, true, "BLUE 1! topLeft, GREEN 1! topRight, RED 2 bottomLeft, YELLOW bottomRight",
         "BLUE won\nGREEN won\nback, may ask\n"},
        {4, true, "BLUE 1! topLeft, GREEN 1! topRight, RED 2 bottomRight, YELLOW 3 bottomLeft",
         "BLUE won\nGREEN won\nback, may ask\n"},
        {TEAM_MATCH, true, "BLUE2 1! topLeft+topRight, RED2 2 bottomLeft+bottomRight",
         "BLUE won\nBLUE2 won\nback, may ask\n"},
    };
    HostWorld world; // what one game leaves behind must not disturb the next
    // Joins the names of all fanfares that are playing, so two at once would not match the
    // expected one.
    const auto fanfare = [&world] {
        std::string heard;
        for (const SoundSource* source : world.All<SoundSource>())
            if (source->IsPlaying() && source->object.name.ends_with("Fanfare")) heard += source->clip->name;
        return heard;
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.players);
        // Set again for every case, since the one world is used throughout and would keep the last
        // choice.
        Brisola::Main::SettingsManager::Instance->SetRedPlayerLeftHanded(c.isLeftHanded, false);
        world.Start("Bare", c.players);
        world.RunFor(3);
        world.host.UpdateScore(Player::RED, c.redScore);
        world.host.UpdateScore(Player::BLUE, 3);
        // GREEN gets points even where only two play, and these must not show up in the panels.
        world.host.UpdateScore(Player::GREEN, 3);
        world.host.ShowVictoryScreen();
        // Long enough for the last medals to show. The 4 seconds after the check then carry the
        // game past its end, so the next case starts from the menus.
        world.RunFor(3.2f);
        EXPECT_EQ(world.Panels(), c.panels);
        EXPECT_EQ(fanfare(), c.fanfare);
        world.RunFor(4);
        EXPECT_EQ(world.Heard(), c.winners);
    }
    // A game for RED alone.
    for (const auto& [state, panel, heard, told] :
         {std::tuple(GameFinishedState::SINGLE_WIN, "1!", "frames/win", "RED won\nback, may ask\n"),
          std::tuple(GameFinishedState::SINGLE_LOSE, "2", "", "back\n")}) {
        world.Start("Turns", 1);
        world.RunFor(1);
        world.host.ShowVictoryScreenSinglePlayer(state);
        world.RunFor(2.8f);
        EXPECT_EQ(world.Panels(), "RED " + std::string(panel) + " topLeft+topRight+bottomLeft+bottomRight");
        EXPECT_EQ(fanfare(), heard);
        world.RunFor(4);
        EXPECT_EQ(world.Heard(), told);
    }
}

TEST(GameHost, DrawsWhoBegins) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH}) {
        std::set<Player> drawn;
        for (int seed = 0; seed < 10; ++seed) {
            HostWorld world(std::uint64_t(seed) + 1);
            world.Start("Turns", players);
            std::optional<Player> chosen;
            const double since = world.clock.now;
            world.host.ShowPlayerStartSelection([&](Player player) { chosen = player; });
            // Also on a device that is slow, or stumbles.
            const float frame = seed % 2 ? 0.15f : 1.0f / 60;
            while (!chosen && world.clock.now < since + 20) world.Frame(frame);
            ASSERT_TRUE(chosen);
            EXPECT_TRUE(world.host.IsPlayerPlaying(*chosen));
            // The shortest draw adds up to 4.05 seconds and the longest to 5.05, with 2 more
            // allowed because coarse frames overshoot each step.
            EXPECT_GE(world.clock.now - since, 1 + 1.5 + 0.55 + 1);
            EXPECT_LE(world.clock.now - since, 1 + 2.5 + 0.55 + 1 + 2);
            drawn.insert(*chosen);
            // It took the place of the countdown, which would have begun the game by itself.
            EXPECT_FALSE(world.host.countdown->IsPlaying());
        }
        // Against the computer both sides can be drawn, and in teams all four seats. The seeds are
        // fixed, so whether ten draws reach every seat does not change from run to run.
        EXPECT_EQ(drawn.size(), players < 3 ? 2u : players == 3 ? 3u : 4u);
    }
    // A draw that takes no time ends with its first pulse.
    HostWorld world;
    world.Start("Turns", 2);
    // Both ends of the range become zero, so the time is already up at the first pulse.
    world.host.playerStartSelection->_selectionDurationRange = {};
    bool isOver = false;
    world.host.ShowPlayerStartSelection([&](Player) { isOver = true; });
    world.RunFor(4);
    EXPECT_TRUE(isOver);
}

// The computer reads nothing, so its side is turned to the only player.
TEST(GameHost, TurnsWhatIsReadToItsReader) {
    for (const int players : {1, 2}) {
        HostWorld world;
        world.Start("Turns", players);
        world.RunFor(0.5f);
        // An object counts as upright when its own upward direction points up the screen, so a
        // side turned by half a circle gives false.
        const auto isUpright = [&](const char* path) { return world.FindObject(path)->Up().y > 0; };
        EXPECT_EQ(isUpright("Turns/BLUE/Score/Number"), players == 1);
        EXPECT_EQ(isUpright("PlayerStartSelection/BLUE/Figure"), players == 1);
        world.host.UpdateScore(Player::BLUE, 3);
        world.host.ShowVictoryScreen();
        world.RunFor(3.2f);
        EXPECT_EQ(isUpright("Victory/BLUE/Medal"), players == 1);
        // The mark of the computer must exist in the one case and be absent, not just hidden, in
        // the other.
        EXPECT_EQ(world.FindObject("Victory/BLUE/Computer") != nullptr, players == 1);
        EXPECT_TRUE(isUpright("Victory/RED/Medal"));
    }
}

TEST(GameHost, LetsPeoplePlayAfterAShortCountdown) {
    HostWorld world;
    // Has to be set before the start, since the countdown begins with the game. One second then
    // does for what takes about three in the other tests.
    world.host.countdown->_tickDuration = 0.01f;
    world.Start("Bare", 2);
    world.RunFor(1);
    EXPECT_TRUE(world.host.game()->Find("InGame/Exit")->IsActive());
    world.Tap("RED");
    EXPECT_EQ(world.host.scores().Get(Player::RED), 1);
}

// A game may be over before it has begun.
TEST(GameHost, BeginsNothingThatHasFinished) {
    for (const bool draws : {false, true})
        for (const float delay : {0.0f, 5.0f}) {
            HostWorld world;
            world.Start("Bare", 2);
            if (draws) world.host.ShowPlayerStartSelection([](Player) { ADD_FAILURE(); });
            world.RunFor(1);
            world.host.game()->Get<LevelController>()->GameFinished(delay);
            world.RunFor(0.1f);
            if (draws) // the next round
                world.host.ShowPlayerStartSelection([](Player) { ADD_FAILURE(); });
            else
                world.host.ShowCountdown(0, [] { ADD_FAILURE(); });
            // Together with the 0.1 seconds before, this is 5.3, just past the longer delay.
            world.RunFor(5.2f);
            // No "play" may stand between the two lines. Nobody has a point, so both share the
            // first place.
            EXPECT_EQ(world.Events(), "level_begin Bare players=2\nvictory RED=1 BLUE=1\n");
            EXPECT_FALSE(world.host.game()->Find("InGame/Exit")->IsActive());
        }
}

// However a game ends, the menus come back, and their time goes on.
TEST(GameHost, ComesBackFromEveryEnd) {
    for (const char* end : {"", "isLeft: true", "freezes: true", "isLeft: true, freezes: true"})
        for (const char* moment : {"endsAtStart: true", "endsAtStart: false"}) {
            SCOPED_TRACE(std::string(moment) + ", " + end);
            HostWorld world;
            // Replaces the template of the round before under the same name. If `end` is empty the
            // braces close right after a comma, which YAML allows.
            templates->AddText("Short", "object: Short\nShortController: {" + std::string(moment) + ", " +
                                            end +
                                            "}\nchildren: [{include: GameCamera}, {include: InGame}]\n");
            world.Start("Short", 2);
            world.RunFor(8);
            // Both endings that leave the game begin with the letter i and return without winners.
            // The empty text and "freezes" do not, so there the match is finished in the normal
            // way and both players win.
            EXPECT_EQ(world.Heard(), *end == 'i' ? "back\n" : "RED won\nBLUE won\nback, may ask\n");
            EXPECT_FALSE(world.host.game());
            // Also holds for games that had set the scale to 0, so the menus don't inherit a clock
            // that stands still.
            EXPECT_EQ(world.clock.scale, 1);
        }
}

TEST(GameHost, LeavesAGameWhoseExitIsHeld) {
    HostWorld world;
    float playTime = 0;
    // If the event never came, `playTime` would stay 0 and the check of the time below would fail.
    Trackings::Tracking::instance->OnLevelQuit +=
        [&](const std::string&, int, const std::string& difficulty, float seconds) {
            EXPECT_EQ(difficulty, "Hard");
            playTime = seconds;
        };
    world.host.UpdateDifficulty(Difficulty::Hard);
    world.Start("Bare", 1);
    world.RunFor(3.5f);
    // A short press on the exit brings up the button to leave, and that one has to be held. The
    // game must still be there when the second one is looked up.
    for (const auto& [button, seconds] : {std::pair("InGame/Exit", 0.1f), {"InGame/Exit/Leave", 1.1f}}) {
        input->Press(1, ScreenPoint(*world.host.game()->Find(button)));
        world.RunFor(seconds);
        input->Release(1);
        world.RunFor(0.3f);
    }
    world.RunFor(1);
    EXPECT_EQ(world.Events(), "level_begin Bare players=1\nplay\nlevel_quit Bare players=1\n");
    // The time counts from the start of the level, not from the sign to play: 3.5 + 0.1 + 0.3
    // seconds and then about one second of holding.
    EXPECT_NEAR(playTime, 4.9f, 0.1f);
    EXPECT_EQ(world.Heard(), "back\n");
    EXPECT_FALSE(world.host.game());
}

TEST(GameHost, EndsAGameOnceWhenToldTo) {
    HostWorld world;
    world.Start("Bare", 2);
    world.host.EndGame(false);
    // The second call comes too late. Had it counted, the menus would have heard "back, may ask".
    world.host.EndGame(true);
    world.RunFor(1);
    EXPECT_EQ(world.Events(), "level_begin Bare players=2\nlevel_finished Bare players=2\n");
    EXPECT_EQ(world.Heard(), "back\n");
    EXPECT_FALSE(world.host.game());
}

// Remembers which placements are shown and keeps a single height listener whatever its placement.
// GetHeight stays 0, so a height reaches the game only when the test calls that listener.
struct TestBanner : Shared::Ads::IBanner {
    std::set<std::string> shown;
    Shared::Ads::HeightListener listener;

    bool blocksLoading() const override { return false; }
    void Hide(const std::string& placement) override { shown.erase(placement); }
    void Initialize() override {}
    bool IsActive(const std::string& placement) const override { return shown.contains(placement); }
    void Show(const std::string& placement) override { shown.insert(placement); }
    void TrackImpressions() override {}
    void AddHeightListener(const std::string&, Shared::Ads::HeightListener added) override {
        listener = added;
    }
    void RemoveHeightListener(const std::string&, const Shared::Ads::HeightListener& removed) override {
        // Lets go only of the listener it holds, so the game must hand back the same one it added.
        if (listener == removed) listener = nullptr;
    }
    float GetHeight(const std::string&) const override { return 0; }
    bool ReadyToShow(const std::string&) const override { return true; }
};

// A banner comes only once people have been asked for stars, and goes with its game.
TEST(GameHost, ShowsABannerBelowTheGame) {
    HostWorld world;
    // The manager owns the banner. The assignment gives back the pointer it has stored, and the
    // test keeps a reference to look inside.
    auto& banner = static_cast<TestBanner&>(
        *(Shared::Ads::AdsManager::instance->banner = std::make_unique<TestBanner>()));
    world.Start("Bare", 2);
    world.host.ShowBannerAd();
    EXPECT_FALSE(banner.IsActive("InGame"));
    Shared::Models::RateApp::instance->askedCount = 1;
    world.host.ShowBannerAd();
    ASSERT_TRUE(banner.IsActive("InGame"));
    const Object& seats = *world.host.game()->Find("InGame/Seats");
    // Measured before the banner reports its height, to have something to subtract from.
    const float height = seats.Get<Element>()->Size().y;
    // Plays the part of the advertisement that has arrived and takes up 150 units. The seats may
    // shrink by exactly that, a frame later.
    banner.listener(150);
    world.Frame();
    EXPECT_EQ(seats.Get<Element>()->Size().y, height - 150);
    world.host.Exit();
    world.RunFor(1);
    EXPECT_FALSE(banner.IsActive("InGame"));
    // A listener left behind would outlive the game whose seats it resizes.
    EXPECT_FALSE(banner.listener);
}

TEST(GameHost, ComesBackFromAGameThatIsNotThere) {
    HostWorld world;
    world.Start("Nowhere", 2);
    world.RunFor(0.5f);
    // The host comes back by itself, without a call to Exit. As the level never began, the journal
    // shows neither a begin nor a quit, only the toast.
    EXPECT_EQ(world.Heard(), "back\n");
    EXPECT_EQ(world.Events(), "popup_open Toast\n");
    EXPECT_EQ(Shared::Count(world.Lines(), "Error:Game cannot be loaded: Nowhere|"), 1);
}

// Twenty games in a row: each starts as the first did, the next player begins, and nothing is left behind.
TEST(GameHost, KeepsNothingOfAGame) {
    HostWorld world;
    // Counts the whole tree, including what is switched off if EachInTree visits it.
    const auto objects = [&] {
        int count = 0;
        world.Root().EachInTree([&](Object&) { ++count; });
        return count;
    };
    const char* const games[] = {"Bare", "Turns", "Showcase"}; // the last one has no rules that begin it
    int before = 0;
    Player next = Player::RED;
    for (int i = 0; i < 20; ++i) {
        world.Start(games[i % 3], 2);
        // The first game only tells who begins. From then on the turn must change from game to
        // game, even between different games and after ones that were left early.
        if (i > 0)
            EXPECT_EQ(world.host.GetNextStartingPlayer(), next);
        else
            next = world.host.GetNextStartingPlayer();
        next = PlayerMethods::Invert(next);
        EXPECT_EQ(world.clock.scale, 1);
        EXPECT_EQ(physics->gravity.y, -9.81f);
        EXPECT_EQ(physics3D->gravity.y, -9.81f);
        // Spoils the clock and both gravities on purpose, so the checks at the top of the next
        // round prove that a start sets them right again.
        world.clock.scale = 2;
        physics->gravity = {};
        physics3D->gravity = {};
        world.RunFor(0.5f);
        world.host.Exit();
        world.RunFor(1);
        // The count is taken after the second game, when things made just once are already there.
        // That was "Turns", and so is the last of the twenty, since 19 % 3 is 1, so the two counts
        // compare like with like.
        if (i == 1) before = objects();
    }
    EXPECT_EQ(objects(), before);
    EXPECT_EQ(Shared::Count(world.Lines(), "Error"), 0);
}

} // namespace
} // namespace Ostrevan::Brisolas::Game
