// Plays a game in a test, with real seats, scores and touches, but without menus:
//
//   TestGame game("Tris", 2);
//   game.RunFor(1);                       // the countdown takes half a second
//   game.Tap("Board/Places/4");
//   game.RunUntil([&] { return game.host.hasEnded; }, 5);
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
#include <source_location>

namespace Ostrevan::Brisolas::Game {

// Counts down and draws who begins in half a second each, and writes down how the game ended.
class TestHost : public SeatHost {
public:
    bool hasEnded = false, hasLeft = false;
    Scores::Table<int> places; // the best first
    std::optional<GameFinishedState> singleEnd;
    float countdownRotation = 0;
    int victories = 0;

    void LetBegin(Player player) { nextStartingPlayer = player; }
    void ShowCountdown(float gameRotation, Callback<void()> initialize) override;
    void ShowPlayerStartSelection(Callback<void(Player)> onSelected) override;
    void ShowVictoryScreen() override;
    void ShowVictoryScreenSinglePlayer(GameFinishedState state) override;
    void Exit() override;
    void ShowBannerAd() override {}
    void PlaceUIExitAtTop() override {}
    void PlaceUIScoreAtTop() override {}
    void PlaceUIScoreAtBottom() override {}
    void MakeCountdownClickThrough() override {}
    void StopCountdown() override {}

private:
    // The later one takes the place of the earlier.
    void Wait(Callback<void()> onDone);
    void Begin();
    void End();

    Callback<void()> onDone_;
};

struct TestMatch {
    Difficulty difficulty = Difficulty::Medium;
    bool leftHanded = false; // RED and BLUE are
    std::uint64_t seed = 1;
    Vec2Int screen{1080, 2340};
};

class TestGame : public Shared::TestWorld {
public:
    TestHost& host;
    Object& game;

    // A game by its id, or by the text of a template that the test itself has written.
    TestGame(const std::string& idOrText, int playersCount, Difficulty difficulty = Difficulty::Medium,
             bool leftHanded = false);
    TestGame(const std::string& idOrText, int playersCount, const TestMatch& match); // {.seed = 7}
    ~TestGame();

    // An object of the game, or its component. What is not there throws, which fails the test by name.
    Object& At(std::string_view path);
    template <class T> T& At(std::string_view path = ".") {
        auto component = At(path).Get<T>();
        if (!component) Lacks(path, TypeOf<T>());
        return *component;
    }

    // Presses a point for a moment, or the middle of an object of the game.
    void Tap(Vec2 point);
    void Tap(std::string_view path);

    // Runs frames until the condition holds. If it doesn't within so many seconds, the test ends and fails.
    void RunUntil(const std::function<bool()>& condition, float seconds = 30, float secondsAFrame = 1.0f / 60,
                  std::source_location caller = std::source_location::current());
    // Hands play all seats until the game ends, or for so many seconds.
    void LetHandsPlay(std::string_view id, float seconds, float secondsAFrame = 1.0f / 60);

private:
    [[noreturn]] static void Lacks(std::string_view path, const ComponentType& type);
};

} // namespace Ostrevan::Brisolas::Game
