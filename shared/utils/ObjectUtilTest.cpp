/*
 * Builds small object trees and checks paths, fades, effects, popup order, animator states and
 * hits on the interface. Time moves only through Frame() and RunFor(), so a test can look at a
 * fade or an effect halfway and again after its end. Expected values at such points allow for a
 * frame more or less, while end values are compared exactly.
 */
#include "shared/utils/ObjectUtil.h"

#include "runtime/draw/Drawing.h"
#include "runtime/draw/Particles.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Layers.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/Image.h"
#include "shared/TestWorld.h"
#include "shared/ads/AdsManager.h"
#include "shared/utils/AnimatorUtil.h"
#include "shared/utils/EventSystemUtil.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Utils {
namespace {
TEST(ObjectUtil, PathsAndChildren) {
    TestWorld world;
    Object &a = Object::Create("A"), &b = Object::Create("B", &a), &c = Object::Create("C", &b);
    EXPECT_EQ(ObjectUtil::GetPath(&c), "A/B/C");
    EXPECT_EQ(ObjectUtil::GetPath(static_cast<Object*>(nullptr)), "[null]");
    EXPECT_EQ(ObjectUtil::GetPath(static_cast<Component*>(nullptr)), "null");
    Object::Create("D", &a);
    const Ref<Object> child = b;
    ObjectUtil::DeleteAllChildren(a);
    EXPECT_EQ(a.ChildCount(), 0);
    // The Ref is already false here, before another frame has run.
    EXPECT_FALSE(child);
    world.Frame();
}

TEST(ObjectUtil, FadesAWholeObject) {
    TestWorld world;
    Object &popup = Object::Create("Popup"), &below = Object::Create("Below", &popup);
    auto& group = popup.Add<CanvasGroup>();
    auto& sprite = below.Add<SpriteRenderer>();
    auto& particles = below.Add<Particles>();
    particles.Emit(3);
    // Exactly the cap keeps the particles; 0.79, just below it, clears them.
    ObjectUtil::SetAlpha(popup, 0.8f);
    EXPECT_EQ(particles.Count(), 3);
    ObjectUtil::SetAlpha(popup, 0.79f);
    EXPECT_EQ(particles.Count(), 0);
    EXPECT_EQ(sprite.color.a, 0.79f);
    EXPECT_EQ(group.alpha, 0.79f);

    world.clock.scale = 0; // popups fade while the game is frozen
    ThreadUtil::StartRoutine(ObjectUtil::CrossFadeAlphaCo(popup, 1, 0.2f, 1));
    world.RunFor(0.5f);
    // Halfway from 1 to 0.2 is 0.6. The fade moves 0.8 a second, so the 0.03 allows for nearly
    // 0.04 s.
    EXPECT_NEAR(group.alpha, 0.6f, 0.03f);
    world.RunFor(0.6f);
    // Now 1.1 s have gone by, past the end, and the alpha has to be exactly the target.
    EXPECT_EQ(group.alpha, 0.2f);
}

TEST(ObjectUtil, FadesAGraphicApartFromItsColour) {
    TestWorld world;
    Image& veil = Object::Create("Veil").Add<Image>();
    veil.color.a = 0.5f;
    ObjectUtil::CrossFadeAlpha(veil, 1, 0, 2);
    ObjectUtil::CrossFadeAlpha(veil, 0, 1, 1); // the later one wins, though the first would end after it
    world.RunFor(0.5f);
    // Half of the second fade gives 0.5; the first would be at 0.75 by now.
    EXPECT_NEAR(veil.rendererAlpha, 0.5f, 0.03f);
    // This goes past the end of both fades, so a first one still running would show up in the
    // alpha.
    world.RunFor(2);
    EXPECT_EQ(veil.rendererAlpha, 1);
    EXPECT_EQ(veil.color.a, 0.5f);

    // On an inactive object the fade doesn't wait for time to run: the end value is there at once.
    veil.object.SetActive(false);
    ObjectUtil::CrossFadeAlpha(veil, 1, 0.25f, 1);
    EXPECT_EQ(veil.rendererAlpha, 0.25f);
}

TEST(AnimatorUtil, TellsWhatIsNotThere) {
    TestWorld world;
    Object& door = Object::Create("Door");
    // Switched off while the states are filled in, so that the animator becomes active with both
    // in place.
    door.SetActive(false);
    auto& animator = door.Add<Animator>();
    animator.states = {{.name = "Shut"}, {.name = "Open"}};
    door.SetActive(true);
    EXPECT_NE(AnimatorUtil::GetStateNameHash(animator, 0, "Shut"),
              AnimatorUtil::GetStateNameHash(animator, 0, "Open"));
    AnimatorUtil::Play(animator, "Hinge", "Open");
    AnimatorUtil::Play(animator, AnimatorUtil::BASE_LAYER, "Ajar");
    const auto lines = world.Lines();
    // Each miss gives two lines, an error that names what cannot be found and a warning from the
    // attempt to play it.
    for (const char* line : {"Error:Cannot find layer Hinge at Door", "Warning:Door has no layer Hinge",
                             "Error:No state Ajar in Base Layer at Door", "Warning:Door has no state Ajar"})
        EXPECT_EQ(Count(lines, line), 1) << line;

    const RoutineHandle wait =
        animator.Run(AnimatorUtil::WaitForStateCo(animator, AnimatorUtil::BASE_LAYER, "Open"));
    world.Frame();
    // Open was never played, as "Hinge" and "Ajar" both failed, so the wait goes on until the real
    // Play and one more frame.
    EXPECT_TRUE(wait.IsRunning());
    AnimatorUtil::Play(animator, AnimatorUtil::BASE_LAYER, "Open");
    world.Frame();
    EXPECT_FALSE(wait.IsRunning());
}

TEST(ObjectUtil, LiftsAPopupAboveOthers) {
    TestWorld world;
    Object& popup = Object::Create("Popup");
    auto& canvas = popup.Add<Canvas>();
    auto& inner = Object::Create("Inner", &popup).Add<Canvas>();
    auto& other = Object::Create("Other", &popup).Add<SpriteRenderer>();
    canvas.order = 10;
    inner.order = 12;
    // Nothing is on the Popups layer yet, so nothing is lifted and the orders stay at 10 and 12.
    EXPECT_EQ(ObjectUtil::UpdateLayerOrder(popup, 100), -1);
    canvas.sortingLayer = inner.sortingLayer = SortingLayer::Popups;
    // The offset is 100 - 10 = 90, and the inner canvas is the highest with 12 + 90 = 102.
    EXPECT_EQ(ObjectUtil::UpdateLayerOrder(popup, 100), 102);
    EXPECT_EQ(canvas.order, 100);
    // The sprite was never put on the Popups layer, so it keeps its order although it is part of
    // the popup.
    EXPECT_EQ(other.order, 0);
}

TEST(ObjectUtil, PlaysAnEffectOnce) {
    TestWorld world;
    Object& effect = Object::Create("Effect");
    const Ref<Object> copy = ObjectUtil::PlayTemplate(&effect, nullptr);
    // The effect has no particles, so its copy lasts 1 s: still there at 0.9 s, gone at 1.2 s.
    world.RunFor(0.9f);
    EXPECT_TRUE(copy);
    world.RunFor(0.3f);
    EXPECT_FALSE(copy);
    EXPECT_EQ(ObjectUtil::PlayTemplate(nullptr, nullptr), nullptr);
    EXPECT_EQ(Count(world.Lines(), "Error:ObjectUtil.PlayTemplate"), 1);
}

TEST(Interface, KnowsWhatIsUnderAFinger) {
    TestWorld world;
    Object& canvas = Object::Create("Canvas");
    canvas.Add<Canvas>();
    Object& button = Object::Create("Button", &canvas);
    button.SetLayer(LayerNamed("UI"));
    button.Add<Image>();
    button.GetOrAdd<Element>().SetSize({200, 200});
    world.Frame();
    const Vec2 middle{540, 1170};
    EXPECT_TRUE(EventSystemUtil::IsOverUI("UI", middle));
    // The button is 200 wide, so 300 to the right of a point on it is outside wherever that point
    // lies.
    EXPECT_FALSE(EventSystemUtil::IsOverUI("UI", middle + Vec2(300, 0)));
    EXPECT_FALSE(EventSystemUtil::IsOverUI("Item", middle));
    canvas.SetLayer(LayerNamed("Item")); // what it stands on doesn't count
    EXPECT_FALSE(EventSystemUtil::IsOverUI("Item", middle));
}

// A banner of 170 pixels on a screen that is half as wide as the canvas has units.
TEST(Interface, TurnsABannersHeightIntoItsOwnUnits) {
    TestWorld world;
    drawing->SetScreenSize(540, 1170);
    Canvas& canvas = Object::Create("Canvas").Add<Canvas>();
    world.Frame();
    // Each pixel is two units wide here, so 170 pixels make 340 units.
    EXPECT_NEAR(Ads::AdsManager::ComputeLocalBannerHeight(&canvas, 170), 340, 0.5f);
}
} // namespace
} // namespace Ostrevan::Shared::Utils
