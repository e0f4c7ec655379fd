/*
 * Tries out the effect pools and the small components. Each test makes its own world, builds its
 * objects in code and moves time on with RunFor or Frame. References that content would name are
 * set by hand, and the screen size and insets are fed in through the drawing and the services.
 */
#include "runtime/animate/Animator.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Canvas.h"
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
    // Returns to the pool after 1 second, so after the 2 seconds below it is free and the next
    // call gets the same object.
    Particles& first = pool.PlayEffect({1, 0, 0}, 1);
    world.RunFor(2);
    EXPECT_EQ(&pool.PlayEffect({2, 0, 0}, -1), &first);
    world.RunFor(0.1f);
    // The burst of 5 is there again: the pool has replayed the used effect.
    EXPECT_EQ(first.Count(), 5);

    pool.StopAllActive();
    EXPECT_FALSE(first.IsActive());
    EXPECT_EQ(CountOf(pool.AllActive()), 0);
    // The effect was played with -1 and StopAllActive forgets it without returning it, so the pool
    // has to hand out another.
    EXPECT_NE(&pool.PlayEffect({}, 1), &first);
}

TEST(SmallComponents, GiveBackTheColoursOfTheStart) {
    Shared::TestWorld world;
    Object& root = Object::Create("Root");
    auto& sprite = Object::Create("Sprite", &root).Add<SpriteRenderer>();
    sprite.color.a = 0.5f;
    // Comes after the sprite and its alpha of 0.5, because the group collects sprites and their
    // colours when it is created.
    auto& group = root.Add<SpriteGroup2>();
    group.FadeOut(0.5f);
    world.RunFor(0.6f);
    EXPECT_EQ(sprite.color.a, 0);
    group.SetAlpha(0.5f);
    // 0.5 of the saved 0.5, although the fade had left the sprite at 0.
    EXPECT_EQ(sprite.color.a, 0.25f);

    auto& level = root.Add<GameLevel>();
    level.levelText = Object::Create("Level").Add<Label>();
    level.SetLevel(7, false);
    level.SetTextColor({1, 0, 0, 1});
    level.SetTextColor({0, 1, 0, 1});
    // Goes back past both tints; the second one must not replace the remembered colour.
    level.ResetTextColor();
    EXPECT_EQ(level.levelText->text, "Level 7");
    EXPECT_TRUE(level.levelText->color == Color());
}

TEST(SmallComponents, EachNewLevelPlaysItsEffect) {
    Shared::TestWorld world;
    Object& root = Object::Create("Root");
    auto& level = root.Add<GameLevel>();
    level.levelText = Object::Create("Level").Add<Label>();
    auto& effect = Object::Create("Effect").Add<Animator>();
    effect.states.resize(2);
    effect.states[0] = {.name = "Burst", .length = 0.5f, .loop = false, .next = {{.to = "Gone"}}};
    effect.states[1] = {.name = "Gone"};
    level.newLevelEffect = effect.object;
    // The second round finds the animator in "Gone" with time run on, so SetLevel has to bring
    // "Burst" back.
    for (int i = 0; i < 2; ++i) {
        level.SetLevel(i, true);
        EXPECT_EQ(effect.Current().name, "Burst");
        EXPECT_EQ(effect.Time(), 0);
        world.RunFor(0.7f);
        EXPECT_EQ(effect.Current().name, "Gone");
    }
    // A state just played is at time 0, which is how the level knows to leave it alone.
    effect.Play("Gone"); // as its caller wants this time
    level.SetLevel(3, true);
    EXPECT_EQ(effect.Current().name, "Gone");
}

TEST(SmallComponents, ScreensStayInTheSafeAreaWithTheirMargins) {
    Shared::TestWorld world;
    drawing->SetScreenSize(1080, 2340);
    services->answers.Tell("device.insets 0 60 0 90");
    Object& canvas = Object::Create("Canvas").Add<Canvas>().object;
    auto& element = Object::Create("Safe", &canvas).Add<KeepInSafeAreaTight>().object.GetOrAdd<Element>();
    element.margin = {10, 20, 30, 40};
    world.RunFor(0.1f);
    // Width 1080 - 10 - 30; height 2340 - 60 - 90 = 2190 for the area, less margins of 20 and 40.
    EXPECT_EQ(element.Size(), Vec2(1040, 2130));
    // The screen grows by as much as its notch.
    drawing->SetScreenSize(1080, 2400);
    services->answers.Tell("device.insets 0 120 0 90");
    world.RunFor(0.1f);
    // The area is 2190 high again, but anchors left from the old screen would give about 2186
    // instead of 2130.
    EXPECT_EQ(element.Size(), Vec2(1040, 2130));
}

TEST(SmallComponents, AShadowTurnsWithItsCaster) {
    Shared::TestWorld world;
    auto& shadow = Object::Create("Shadow").Add<ShadowPositioner>();
    // There is no caster yet at creation, so the null check reports once.
    EXPECT_EQ(Shared::Count(world.Lines(), "caller:UpdateShadowPosition"), 1);
    shadow._parentTransform = Object::Create("Caster");
    shadow._parentTransform->SetEuler({0, 0, 30});
    world.Frame();
    EXPECT_NEAR(shadow.object.Euler().z, 30, 1e-3);
}

} // namespace
} // namespace Ostrevan::HalvexShared
