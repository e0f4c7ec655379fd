// What a running tween costs beside the same sum in a plain loop.
#include "framework/tween/RastelTween.h"

#include <benchmark/benchmark.h>

namespace {
constexpr int Count = 1000;
constexpr float Frame = 1.0f / 60, Duration = 1e6f;

void RunningTweens(benchmark::State& state) {
    World world;
    for (int i = 0; i < Count; ++i)
        RastelTween::Muovi(Object::Create("piece"), {float(i), 2, 3}, Duration)
            ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    world.Frame(Frame);
    for (auto _ : state) world.Frame(Frame);
}
BENCHMARK(RunningTweens)->Unit(benchmark::kMicrosecond);

void PlainLoop(benchmark::State& state) {
    struct Move {
        Vec3 now, from, to;
        float progress = 0;
    };
    std::vector<Move> moves;
    for (int i = 0; i < Count; ++i) moves.push_back({{}, {}, {float(i), 2, 3}});
    const Curve& curve = CurvaAnimazione::BackOut();
    for (auto _ : state) {
        for (Move& move : moves) {
            move.progress += Frame / Duration;
            move.now = Lerp(move.from, move.to, curve.At(move.progress));
        }
        benchmark::DoNotOptimize(moves.data());
    }
}
BENCHMARK(PlainLoop)->Unit(benchmark::kMicrosecond);
} // namespace
