/*
 * Lets a single particle fall onto a thin roof and checks how many hits the roof hears of, where
 * the first was and whether the particle is left. The cases cover ending and bouncing, each in
 * world and own space, and a trigger that must not be hit. Own space differs from the world's
 * here, as the cloud is raised and turned upside down.
 */
#include "runtime/physics/ParticleCollider.h"
#include "runtime/draw/Particles.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/physics/Collider.h"

#include <gtest/gtest.h>

namespace {
struct Roof : Component, ParticleTarget {
    std::vector<Vec2> hits;
    void OnParticleHit(const ParticleHit& hit) override { hits.push_back(hit.point); }
};
DESCRIBE(Roof, Component) {}
} // namespace

// One particle falls at 50 units a second from 10 above a thin roof, in a wind of 5.
TEST(ParticleCollider, ParticlesDriftAndHitWhatIsSolid) {
    const struct {
        const char* what;
        bool inWorld, endsOnHit, isTrigger;
        int hits, left;
    } cases[] = {{"ends", true, true, false, 1, 0},
                 {"ends in its own space", false, true, false, 1, 0},
                 {"bounces", true, false, false, 1, 1},
                 {"bounces in its own space", false, false, false, 1, 1},
                 {"passes a trigger", true, true, true, 0, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        World world;
        Roof& roof = Object::Create("roof").Add<Roof>();
        BoxCollider& box = roof.object.Add<BoxCollider>();
        box.size = {10, 0.1f};
        box.isTrigger = c.isTrigger;
        Object& cloud = Object::Create("cloud");
        cloud.SetPosition({0, 10});
        cloud.SetEuler({0, 0, 180});
        cloud.Add<ParticleCollider>().endsOnHit = c.endsOnHit;
        // Nobody added Particles: the collider's description needs them, so they came along with
        // it.
        Particles& rain = *cloud.Get<Particles>();
        rain.inWorld = c.inWorld;
        rain.spread = 0;
        rain.speed = {50, 50};
        // Longer than the run, so only a hit can remove the particle.
        rain.life = {9, 9};
        rain.drift = {5, 0};
        rain.Emit(1);
        world.RunFor(1);
        EXPECT_EQ(rain.Count(), c.left);
        ASSERT_EQ(int(roof.hits.size()), c.hits);
        if (c.hits == 0) continue;
        // It falls 10 units in 0.2 s, in which the wind carries it 5 * 0.2 = 1 sideways; the
        // roof's top is at half of 0.1.
        EXPECT_LT(Distance(roof.hits[0], {1, 0.05f}), 0.03f);
        if (c.left == 0) continue;
        EXPECT_NEAR(rain.WorldBounds().max.y, 20, 1); // 0.8 s at half the speed
    }
}
