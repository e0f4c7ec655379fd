// A headless frame in which four wide brushes paint.
#include "framework/graphics/CameraDrawTexture.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/object/World.h"

#include <benchmark/benchmark.h>

namespace {
void Painting(benchmark::State& state) {
    World world;
    Object& camera = Object::Create("Canvas");
    camera.SetPosition({0, 0, -10});
    camera.Add<Camera>();
    camera.Add<CameraDrawTexture>();
    std::vector<Object*> brushes;
    // The scene is built before the timed loop, so only moving the brushes and the frame itself
    // are measured.
    for (int i = 0; i < 4; ++i) {
        TrailRenderer& trail = Object::Create("Brush").Add<TrailRenderer>();
        trail.width = 1;
        trail.color = Color(float(i) / 4, 0, 1);
        brushes.push_back(&trail.object);
    }
    for (auto _ : state) {
        // The phase follows the world's clock, so the brushes keep moving from one iteration to
        // the next. The step of 2 sets them apart: at time 0 they get 2, 4, 6 and 8.
        auto phase = float(world.clock.now);
        for (Object* brush : brushes) {
            phase += 2;
            brush->SetPosition({4 * std::sin(phase), 4 * std::cos(phase * 0.7f)});
        }
        world.Frame(1.0f / 60);
    }
}
BENCHMARK(Painting)->Unit(benchmark::kMicrosecond);
} // namespace
