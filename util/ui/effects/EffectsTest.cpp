#include "shared/TestWorld.h"
#include "util/ui/effects/ParticlePools.h"
#include "util/ui/effects/SmallComponents.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

TEST(ParticlePools, PlayAnEffectAgainAndStopAll) {
    Shared::TestWorld world;
    auto& model = Object::Create("Sparks").Add<Particles>();
    model.bursts = {{0, 5}};
    ParticleSystemPool pool(model, model, nullptr, false, true);
    Particles& first = pool.PlayEffect({1, 0, 0}, 1);
    world.RunFor(2);
    EXPECT_EQ(&pool.PlayEffect({2, 0, 0}, -1), &first);
    world.RunFor(0.1f);
    EXPECT_EQ(first.Count(), 5);

    pool.StopAllActive();
    EXPECT_FALSE(first.IsActive());
    EXPECT_EQ(CountOf(pool.AllActive()), 0);
    EXPECT_NE(&pool.PlayEffect({}, 1), &first);
}

TEST(SmallComponents, GiveBackTheColoursOfTheStart) {
    Shared::TestWorld world;
    Object& root = Object::Create("Root");
    auto& sprite = Object::Create("Sprite", &root).Add<SpriteRenderer>();
    sprite.color.a = 0.5f;
    auto& group = root.Add<SpriteGroup2>();
    group.FadeOut(0.5f);
    world.RunFor(0.6f);
    EXPECT_EQ(sprite.color.a, 0);
    group.SetAlpha(0.5f);
    EXPECT_EQ(sprite.color.a, 0.25f);

    auto& level = root.Add<GameLevel>();
    level.levelText = Object::Create("Level").Add<Label>();
    level.SetLevel(7, false);
    level.SetTextColor({1, 0, 0, 1});
    level.SetTextColor({0, 1, 0, 1});
    level.ResetTextColor();
    EXPECT_EQ(level.levelText->text, "Level 7");
    EXPECT_TRUE(level.levelText->color == Color());
}

TEST(SmallComponents, AShadowTurnsWithItsCaster) {
    Shared::TestWorld world;
    auto& shadow = Object::Create("Shadow").Add<ShadowPositioner>();
    EXPECT_EQ(Shared::Count(world.Lines(), "caller:UpdateShadowPosition"), 1);
    shadow._parentTransform = Object::Create("Caster");
    shadow._parentTransform->SetEuler({0, 0, 30});
    world.Frame();
    EXPECT_NEAR(shadow.object.Euler().z, 30, 1e-3);
}

} // namespace
} // namespace Ostrevan::HalvexShared
