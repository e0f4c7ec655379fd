// The whole app, with people who find their way through its menus and play its games, for tests and
// benchmarks.
#pragma once

#include "app/Road.h"
#include "app/Start.h"
#include "frames/Hand.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/services/WorldServices.h"

// Keeps the errors that are logged while it lives, and everything else quiet.
class QuietLog {
public:
    std::string errors;

    ~QuietLog() { ListenToPlatformLog(before_); }

private:
    LogListener before_ = ListenToPlatformLog([this](LogLevel level, std::string_view text) {
        if (level >= LogLevel::Error) errors += std::string(text) + '\n';
    });
};

class TestApp : public QuietLog {
public:
    Road road;
    World world;

    // The lists show a game that is named here, even one that is not in the release. `answer` is a line for
    // the services.
    explicit TestApp(const std::string& game = "", const std::string& answer = "") {
        if (!answer.empty()) services->answers.Tell(answer);
        journal->listener = [this](std::string_view event, Journal::Values values) {
            road.Hear(event, values);
        };
        StartApp("", game);
    }

    // What people do in a frame, and the frame itself.
    void Touch() {
        road.Walk();
        Ostrevan::Brisolas::Game::hands->Play(road.RunningGame());
    }
    void Frame() {
        Touch();
        world.Frame(1.0f / 60);
    }
    // At most a few minutes, also where a game has stopped its time. False if it never came to that.
    template <class F> bool PlayUntil(F&& condition) {
        const double end = world.clock.unscaledNow + 300;
        while (!condition() && world.clock.unscaledNow < end) Frame();
        return condition();
    }

    bool Start(const std::string& game, const std::string& players, const std::string& difficulty = "Easy") {
        road.GoToGame(game, players, difficulty);
        return PlayUntil([&] { return road.RunningGame() == game; });
    }
    // Once the game has ended, or was left.
    bool ComeBack() {
        const bool isBack = PlayUntil([&] { return road.IsOpen("GamesList"); });
        world.RunFor(1);
        return isBack;
    }
};
