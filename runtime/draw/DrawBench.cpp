// What a shot of a map full of dice costs, beside the empty map.
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/MeshRenderer.h"

#include <benchmark/benchmark.h>

namespace {
// The argument is the number of dice; 0 measures the bare map for comparison.
void Dice(benchmark::State& state) {
    World world;
    Camera& camera = Object::Create("Camera").Add<Camera>();
    camera.object.SetPosition({0, -10, -10});
    camera.object.SetEuler({-45, 0, 0});
    Raster white(512, 512);
    std::ranges::fill(white.pixels, 255);
    const auto pips = std::make_shared<Picture>(Picture::Whole(std::make_shared<Texture>(white)));
    for (int i = 0; i < state.range(0); ++i) {
        // Stacks of four, five stacks to a row, rising toward the camera at negative z. Die 7 is
        // in stack 1 at level 3: x -0.9, y -5.6, z -0.66. 180 dice make 45 stacks.
        const int stack = i / 4;
        Object& die = Object::Create("Die");
        die.SetPosition({float(stack % 5 - 2) * 0.9f, float(stack / 5 - 4) * 1.4f, float(i % 4) * -0.22f});
        die.SetEuler({0, 0, 45});
        die.SetLocalScale(0.22f);
        MeshRenderer& mesh = die.Add<MeshRenderer>();
        mesh.rounding = 0.17f;
        mesh.decal = pips;
    }
    drawing->Shot(); // the first one compiles the shaders
    for (auto _ : state) benchmark::DoNotOptimize(drawing->Shot());
    state.counters["calls"] = drawing->GetPainter().DrawCalls();
}
// Process time also counts the threads of a software renderer, which the main thread's time would
// miss.
BENCHMARK(Dice)->Arg(0)->Arg(1)->Arg(180)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();
} // namespace
