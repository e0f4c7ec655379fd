// What a running tween costs beside the same sum in a plain loop.
#include "framework/tween/RastelTween.h"

#include <benchmark/benchmark.h>

namespace {
constexpr int COUNT = 1000;
// At 60 frames a second a tween would need 60 million frames to end, so the measured frames are
// meant to hold nothing but running ones.
constexpr float FRAME = 1.0f / 60, DURATION = 1e6f;

void RunningTweens(benchmark::State& state) {
    World world;
    for (int i = 0; i < COUNT; ++i)
        RastelTween::Muovi(Object::Create("piece"), {float(i), 2, 3}, DURATION)
            ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    // One frame ahead of the timing, so work done only in the first frame is not counted.
    world.Frame(FRAME);
    for (auto _ : state) world.Frame(FRAME);
}
BENCHMARK(RunningTweens)->Unit(benchmark::kMicrosecond);

void PlainLoop(benchmark::State& state) {
    struct Move {
        Vec3 now, from, to;
        float progress = 0;
    };
    std::vector<Move> moves;
    for (int i = 0; i < COUNT; ++i) moves.push_back({{}, {}, {float(i), 2, 3}});
    const Curve& curve = CurvaAnimazione::BackOut();
    for (auto _ : state) {
        for (Move& move : moves) {
            move.progress += FRAME / DURATION;
            move.now = Lerp(move.from, move.to, curve.At(move.progress));
        }
        // Keeps the compiler from dropping a loop whose results nobody reads.
        benchmark::DoNotOptimize(moves.data());
    }
}
BENCHMARK(PlainLoop)->Unit(benchmark::kMicrosecond);
} // namespace
