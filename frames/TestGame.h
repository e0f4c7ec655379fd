// Plays a game in a test, with real seats, scores and touches, but without menus:
//
//   TestGame game("Tris", 2);
//   game.RunFor(1);                       // the countdown takes half a second
//   game.Tap("Board/Cell4");
//   EXPECT_EQ(game.host.finished(), false);
//
// What fails inside the game is logged there and ends only that step; here it fails the test, unless the test
// has read it from Lines().
#pragma once

#include "frames/Controller.h"
#include "frames/Hand.h"
#include "frames/Palette.h"
#include "frames/SettingsManager.h"
#include "frames/seats/SeatHost.h"
#include "framework/sound/AudioManager.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/TestWorld.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Game {

// Counts down and draws who begins in half a second each, and writes down how the game ended.
class TestHost : public SeatHost {
public:
    bool hasEnded = false, hasLeft = false;
    Scores::Table<int> places; // the best first
    std::optional<GameFinishedState> singleEnd;
    float countdownRotation = 0;
    int victories = 0;

    void ShowCountdown(float gameRotation, Callback<void()> initialize) override {
        countdownRotation = gameRotation;
        Wait(std::move(initialize));
    }
    void ShowPlayerStartSelection(Callback<void(Player)> onSelected) override {
        Wait([this, onSelected = std::move(onSelected)] { onSelected(GetNextStartingPlayer()); });
    }
    void ShowVictoryScreen() override {
        End();
        places = scores().GetPlayersWithPosition(GetPlayersPlaying(), true);
    }
    void ShowVictoryScreenSinglePlayer(GameFinishedState state) override {
        End();
        singleEnd = state;
    }
    void Exit() override {
        hasLeft = true;
        SetFinished(true);
    }
    void ShowBannerAd() override {}
    void MakeCountdownClickThrough() override {}
    void StopCountdown() override {}

private:
    // The later one takes the place of the earlier.
    void Wait(Callback<void()> onDone) {
        onDone_ = std::move(onDone);
        SetGameInteractionActive(false);
        CancelCalls();
        CallLater(0.5f, {this, &TestHost::Begin});
    }
    void Begin() {
        SetGameInteractionActive(true);
        onDone_();
    }
    void End() {
        SetGameInteractionActive(false);
        hasEnded = true;
        ++victories;
    }

    Callback<void()> onDone_;
};
inline const TypeDescription<TestHost, SeatHost> testHostDescription("TestHost", [](auto&) {});

class TestGame : public Shared::TestWorld {
public:
    TestHost& host;
    Object& game;

    // A game by its id, or by the text of a template that the test itself has written.
    // Left-handed, it is RED and BLUE that are.
    TestGame(const std::string& idOrText, int playersCount, Difficulty difficulty = Difficulty::Medium,
             bool leftHanded = false)
        : host(MakeHost(playersCount, difficulty, leftHanded)),
          game(Load(idOrText)) {
        Frame();
        host.UpdateScoreLayout();
    }
    ~TestGame() {
        const std::string lines = Lines();
        if (lines.find("Exception:") != lines.npos || lines.find("Error:") != lines.npos)
            ADD_FAILURE() << "The game has logged: " << lines;
    }

    // Presses a point for a moment, or the middle of an object of the game.
    void Tap(Vec2 point) {
        input->Press(1, point);
        RunFor(0.05f);
        input->Release(1);
        RunFor(0.05f);
    }
    void Tap(std::string_view path) { Tap(ScreenPoint(*game.Find(path))); }

    // Hands play all seats until the game ends, or for so many seconds.
    void LetHandsPlay(std::string_view id, float seconds, float secondsAFrame = 1.0f / 60) {
        const double end = clock.now + seconds;
        while (!host.hasEnded && clock.now < end) {
            hands->Play(id);
            Frame(secondsAFrame);
        }
    }

private:
    static TestHost& MakeHost(int playersCount, Difficulty difficulty, bool leftHanded) {
        Object& object = Object::Create("Host");
        auto& settings = object.Add<Brisola::Main::SettingsManager>();
        settings.SetRedPlayerLeftHanded(leftHanded, false);
        settings.SetBluePlayerLeftHanded(leftHanded, false);
        object.Add<Kelvaro::Controller>();
        Object::Create("Sounds").Add<AudioManager>();
        templates->Load("VFX")->Copy();
        TestHost& host = object.Add<TestHost>();
        host.redColor = Palette::Red.face;
        host.blueColor = Palette::Blue.face;
        host.greenColor = Palette::Green.face;
        host.yellowColor = Palette::Yellow.face;
        host.SetDifficulty(difficulty);
        host.InitializeGame(playersCount);
        return host;
    }
    static Object& Load(std::string id) {
        if (id.find('\n') != id.npos) {
            templates->AddText("Test", std::move(id));
            id = "Test";
        }
        Object* tree = templates->Load(id);
        if (!tree) throw std::runtime_error("There is no game '" + id + "'");
        return tree->Copy();
    }
};

} // namespace Ostrevan::Brisolas::Game
