// What a frame of a real game costs while hands play it, and a picture of it where no graphics chip helps.
#include "app/Road.h"
#include "app/Start.h"
#include "frames/Hand.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/draw/Drawing.h"

#include <benchmark/benchmark.h>

namespace {
constexpr float countdown = 4;

class Match {
public:
    explicit Match(std::string game) : game_(std::move(game)) {
        ListenToPlatformLog([](LogLevel, std::string_view) {});
        journal->listener = [this](std::string_view event, Journal::Values values) {
            road_.Hear(event, values);
        };
        StartApp("");
        Begin();
    }
    void Begin() {
        road_.GoToGame(game_, "2", "Medium");
        PlayUntil([&] { return !IsOver(); });
        world_.RunFor(countdown);
    }
    void BeginAnother() {
        PlayUntil([&] { return road_.IsOpen("GamesList"); });
        world_.RunFor(1);
        Begin();
    }
    bool IsOver() const { return road_.RunningGame().empty(); }
    void Frame() {
        Ostrevan::Brisolas::Game::hands->Play(road_.RunningGame());
        world_.Frame(1.0f / 60);
    }

private:
    void PlayUntil(const std::function<bool()>& condition) {
        while (!condition()) {
            road_.Walk();
            Frame();
        }
    }

    const std::string game_;
    World world_;
    Road road_;
};

void Playing(benchmark::State& state, const char* game) {
    Match match(game);
    for (auto _ : state) {
        match.Frame();
        if (!match.IsOver()) continue;
        state.PauseTiming();
        match.BeginAnother();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(Playing, Tris, "Tris")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Playing, PullTheRope, "PullTheRope")->Unit(benchmark::kMicrosecond);

void Shot(benchmark::State& state, const char* game) {
    Match match(game);
    drawing->Shot(); // the first one reads the pictures
    for (auto _ : state) benchmark::DoNotOptimize(drawing->Shot());
}
BENCHMARK_CAPTURE(Shot, Tris, "Tris")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Shot, PullTheRope, "PullTheRope")->Unit(benchmark::kMillisecond);
} // namespace
