// What a frame of a real game costs while hands play it, and a picture of it where no GPU helps.
#include "app/TestApp.h"
#include "runtime/draw/Drawing.h"

#include <benchmark/benchmark.h>

namespace {
void Begin(TestApp& app, const char* game) {
    app.Start(game, "2", "Medium");
    app.world.RunFor(4); // the countdown
}

void Playing(benchmark::State& state, const char* game) {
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
BENCHMARK_CAPTURE(Playing, Tris, "Tris")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Playing, PullTheRope, "PullTheRope")->Unit(benchmark::kMicrosecond);

void Shot(benchmark::State& state, const char* game) {
    TestApp app;
    Begin(app, game);
    drawing->Shot(); // the first one reads the pictures
    for (auto _ : state) benchmark::DoNotOptimize(drawing->Shot());
}
BENCHMARK_CAPTURE(Shot, Tris, "Tris")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Shot, PullTheRope, "PullTheRope")->Unit(benchmark::kMillisecond);
} // namespace
