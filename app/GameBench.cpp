// What a frame of a real game costs while hands play it, and a picture of it where no GPU helps.
#include "app/Collection.h"
#include "app/TestApp.h"
#include "runtime/draw/Drawing.h"

#include <benchmark/benchmark.h>

namespace {
void Begin(TestApp& app, const GameInfo& game) {
    app.Start(game.id, std::to_string(MostPlayersOf(game)), "Medium");
    for (int frame = 0; frame < 6 * 60; ++frame) app.Frame(); // the countdown, and the first moves
}

void Playing(benchmark::State& state, const GameInfo& game) {
    TestApp app;
    Begin(app, game);
    for (auto _ : state) {
        app.Frame();
        if (!app.road.RunningGame().empty()) continue;
        state.PauseTiming();
        app.ComeBack();
        Begin(app, game);
        state.ResumeTiming();
    }
}

void Shot(benchmark::State& state, const GameInfo& game) {
    TestApp app;
    Begin(app, game);
    drawing->Shot(); // the first one reads the pictures
    for (auto _ : state) benchmark::DoNotOptimize(drawing->Shot());
}

void StartToHome(benchmark::State& state) {
    for (auto _ : state) {
        TestApp app;
        app.road.GoHome();
        app.PlayUntil([&] { return app.road.IsOpen("Home"); });
    }
}
BENCHMARK(StartToHome)->Unit(benchmark::kMillisecond);
} // namespace

// Two rows for each game, with as many players as it takes.
int main(int count, char** values) {
    benchmark::Initialize(&count, values);
    const std::vector<GameInfo> games = ReleasedGames();
    for (const GameInfo& game : games)
        benchmark::RegisterBenchmark(("Playing/" + game.id).c_str(), Playing, game)
            ->Iterations(3600)
            ->Unit(benchmark::kMicrosecond);
    for (const GameInfo& game : games)
        benchmark::RegisterBenchmark(("Shot/" + game.id).c_str(), Shot, game)
            ->Iterations(8)
            ->MeasureProcessCPUTime() // the software renderer has threads of its own
            ->Unit(benchmark::kMillisecond);
    benchmark::RunSpecifiedBenchmarks();
}
