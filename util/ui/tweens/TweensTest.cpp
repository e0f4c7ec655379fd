/*
 * Checks tween ids, pulses and fades by running a simulated world for set times and comparing
 * positions, scales and alphas. The moments are chosen inside known parts of a tween, so the
 * expected numbers follow from its durations and easing. Strings record which callbacks ran and in
 * what order.
 */
#include "runtime/ui/Image.h"
#include "shared/TestWorld.h"
#include "util/ui/tweens/AnimUtils.h"
#include "util/ui/tweens/TweenExt.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

TEST(TweenSequences, AreFoundKilledAndCompletedByTheirId) {
    Shared::TestWorld world;
    Object& card = Object::Create("Card");
    std::string story;
    // Puts two tweens under one id, a path of two legs and a call after 5 seconds, and stops
    // halfway through the first leg, at x = 2.
    const auto start = [&](int id) {
        card.SetPosition({});
        TweenSequence way(card);
        way.AppendMove(card, {4, 0, 0}, 1, CurvaAnimazione::Lineare()).AppendCallback([&] {
            story += "turn ";
        });
        way.AppendMove(card, {4, 2, 0}, 1);
        Tweens::SetId(way, id)->SetOnComplete([&] { story += "end "; });
        Tweens::SetId(RastelTween::DelayedCall(card, [&] { story += "late "; }, 5), id);
        world.RunFor(0.5f);
    };
    start(7);
    EXPECT_EQ(Tweens::Find(7).size(), 2u);
    EXPECT_FALSE(Tweens::IsTweening(0));
    Tweens::Kill(7);
    world.RunFor(6);
    EXPECT_NEAR(card.Position().x, 2, 0.1f);
    EXPECT_EQ(story, "");

    start(8);
    // Completing runs the callbacks still to come, the one between the legs included. The 6
    // seconds that follow would show any that ran a second time.
    Tweens::Complete(8);
    EXPECT_TRUE(card.Position() == Vec3(4, 2, 0));
    EXPECT_FALSE(Tweens::IsTweening(8));
    world.RunFor(6);
    EXPECT_EQ(story, "turn end late ");
}

TEST(Bulges, PeakAndNeverCreep) {
    Shared::TestWorld world;
    Object& button = Object::Create("Button");
    button.SetLocalScale(2);
    Bulger bulger;
    bulger.Bulge(Object::Create("Icon", &button).Parent());
    world.RunFor(0.4f);
    // The growth ends at 0.25 seconds and the hold at 0.5, so at 0.4 the scale stands at its peak.
    EXPECT_NEAR(button.LocalScale().x, 2.88f, 1e-4);
    world.RunFor(0.225f);
    // At 0.625 seconds the shrink is half done, and BackOut(3) is then at 1 + 4 * (-0.125) + 3 *
    // 0.25 = 1.25, a quarter beyond its goal.
    EXPECT_NEAR(button.LocalScale().x, 2 - 0.88f / 4, 0.02f); // the bounce
    // Starts while the button is near 1.78; it must still come to rest at the remembered 2.
    bulger.Bulge(button);
    world.RunFor(1.1f);
    EXPECT_TRUE(button.LocalScale() == Vec3(2, 2, 1));

    ButtonGuard guard;
    std::string pulses, presses;
    for (const float wait : {0.0f, 0.2f, 0.35f}) {
        world.RunFor(wait);
        pulses += bulger.CanBulge(0.5f) ? 'y' : 'n';
        presses += guard.CanPressButton(0.5f) ? 'y' : 'n';
    }
    // The calls come at 0, 0.2 and 0.55 seconds. If the refusal at 0.2 restarted the wait, the
    // third would be only 0.35 seconds later and refused too.
    EXPECT_EQ(pulses + presses, "ynyyny");
}

TEST(TweenExt, FadesAndWaits) {
    Shared::TestWorld world;
    Image& image = Object::Create("Image").Add<Image>();
    float value = 0, alphaAfter = -1;
    TweenExt::ToEnsuringComplete(0.3f, 10.1f, [&](float now) { value = now; }, 0.3f);
    TweenExt::FadeIn(image, 0.5f, 0.5f);
    EXPECT_EQ(image.color.a, 0);
    TweenExt::DoAfterAllTweensCompleted(image, [&] { alphaAfter = image.color.a; });
    world.RunFor(0.6f);
    EXPECT_EQ(value, 10.1f);
    EXPECT_EQ(alphaAfter, 0.5f);
    EXPECT_FALSE(TweenExt::HasActiveTween(image));

    bool isCalled = false;
    TweenExt::FadeIn(image, 0.5f);
    TweenExt::DoAfterAllTweensCompleted(image, [&] { isCalled = true; });
    // Destroyed in the middle of its fade, the image must take the waiting action with it.
    image.object.Destroy();
    world.RunFor(1);
    EXPECT_FALSE(isCalled);
}

} // namespace
} // namespace Ostrevan::HalvexShared
