// What the object core costs beside the bare work: moving objects against a plain loop over structs, and
// making the objects of a large template.
#include "runtime/content/Templates.h"
#include "runtime/object/Describe.h"

#include <benchmark/benchmark.h>

namespace {
// Adds velocity times delta once a frame: with 1/60 s, x grows by about 0.0167 and y by twice
// that.
struct Mover : Component {
    Vec3 velocity = {1, 2, 0};
    void OnFrame() override {
        object.SetLocalPosition(object.LocalPosition() + velocity * TheWorld().clock.delta);
    }
};
DESCRIBE(Mover, Component) { FIELDS(velocity); }

// World and objects are made outside the timed loop, so frames alone are measured; the first one
// also starts the 10000 components.
void MovingObjects(benchmark::State& state) {
    World world;
    for (int i = 0; i < 10000; ++i) Object::Create("mover").Add<Mover>();
    for (auto _ : state) world.Frame(1.0f / 60);
}
BENCHMARK(MovingObjects)->Unit(benchmark::kMicrosecond);

void MovingStructs(benchmark::State& state) {
    struct Thing {
        Vec3 position, velocity = {1, 2, 0};
    };
    std::vector<Thing> things(10000);
    float delta = 1.0f / 60;
    for (auto _ : state) {
        // Makes the compiler assume that delta may have changed, so it cannot fold the factor into
        // the loop.
        benchmark::DoNotOptimize(delta);
        for (Thing& thing : things) thing.position += thing.velocity * delta;
        // Counts the positions as read, or the whole loop could be dropped as having no effect.
        benchmark::DoNotOptimize(things.data());
    }
}
BENCHMARK(MovingStructs)->Unit(benchmark::kMicrosecond);

std::string LargeTemplate() {
    std::string text = "object: Large\nchildren:\n";
    for (int i = 0; i < 1000; ++i)
        text += "- object: Part" + std::to_string(i) + "\n  at: [" + std::to_string(i) + ", 1]\n" +
                "  Mover: {velocity: [1, 2, 3]}\n";
    return text;
}

void ReadingATemplate(benchmark::State& state) {
    World world;
    templates->AddText("Large", LargeTemplate());
    for (auto _ : state) {
        templates->Forget();
        benchmark::DoNotOptimize(templates->Load("Large"));
    }
}
BENCHMARK(ReadingATemplate)->Unit(benchmark::kMillisecond);

void CopyingATemplate(benchmark::State& state) {
    World world;
    templates->AddText("Large", LargeTemplate());
    for (auto _ : state) {
        Object& copy = templates->Load("Large")->Copy();
        // A destroyed copy holds its memory until ForgetDestroyed; without both calls in the loop,
        // 1001 objects a round would pile up.
        copy.DestroyNow();
        world.ForgetDestroyed();
    }
}
BENCHMARK(CopyingATemplate)->Unit(benchmark::kMillisecond);
} // namespace
