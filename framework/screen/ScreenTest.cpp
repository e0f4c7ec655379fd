/*
 * Checks the fitting and sizing components against places and sizes worked out by hand. Fitted
 * builds a small scene from text, with the component under test described on Thing, and runs one
 * frame so that start and frame methods have acted. The tests then change the screen, the
 * positions or the settings, run more frames and compare.
 */
#include "framework/screen/Fitting.h"
#include "framework/screen/Sizing.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/SpriteRenderer.h"

#include <gtest/gtest.h>

namespace {
// The thing stands before the camera in the tree, which sees 20 by 10 units.
struct Fitted {
    World world;
    Object* thing;

    explicit Fitted(const std::string& settings) {
        // Twice as wide as high: a half height of 5 gives 10 units of height and 20 of width.
        drawing->SetScreenSize(2000, 1000);
        templates->AddText("Test",
                           "object: Test\nchildren:\n- {object: Thing, at: [1, 2, 3], " + settings + R"(}
- {object: Camera, at: [0, 0, -10], Camera: {halfHeight: 5, fieldOfView: 90, nearest: 1}}
- {object: Far, at: [4, 6, 3]}
)");
        // A mistake in the settings of a test shows up as a failure with its message, not just as
        // a wrong position.
        for (const ContentError& error : templates->Check("Test")) ADD_FAILURE() << error.Message();
        thing = templates->Load("Test")->Copy().Find("Thing");
        Frame();
    }
    void Frame() { world.Frame(0.01f); }
    void Resize(int width, int height) {
        drawing->SetScreenSize(width, height);
        Frame();
    }
};
} // namespace

// The camera looks from x 0 and y 0, so the edges lie at -10 and 10 across and at -5 and 5 up.
// With the offset, x is 10 - 1 = 9 and y is 2 + 1 = 3.
TEST(ScreenFitting, PinsToEdges) {
    for (const auto& [settings, place] : {std::pair("left: true, up: true", Vec3(-10, 5, 3)),
                                          {"left: true, right: true, down: true, up: true", {-10, -5, 3}},
                                          {"right: true, offset: [-1, 1, 0], onUpdate: true", {9, 3, 3}},
                                          {"right: true, onStart: false", {1, 2, 3}}}) {
        Fitted test("AncoraAiBordi: {" + std::string(settings) + "}");
        // A second frame on top of the one in Fitted shows that onUpdate does not add the offset
        // again.
        test.Frame();
        EXPECT_LT(Distance(test.thing->Position(), place), 1e-3f) << settings;
    }
    // From where code has put it, along an axis that is not pinned.
    Fitted test("AncoraAiBordi: {left: true, offset: [0, 1, 0], onUpdate: true}");
    test.thing->SetPosition({0, -3, 3});
    // The first frame takes up the new y, -3 + 1 = -2; the second must leave it there.
    test.Frame();
    test.Frame();
    EXPECT_LT(Distance(test.thing->Position(), {-10, -2, 3}), 1e-3f);
}

TEST(ScreenFitting, KeepsASpriteInView) {
    Fitted test("SpriteRenderer: {size: [3, 2]}, AspectRatioFitter3D: {onUpdate: true}");
    // At an aspect of 2 the height decides: the sprite needs a half height of 1, its width just
    // 1.5 / 2 = 0.75. On the upright screen the width decides, 1.5 / 0.5 = 3.
    EXPECT_FLOAT_EQ(Camera::Main()->halfHeight, 1);
    test.Resize(1000, 2000);
    EXPECT_FLOAT_EQ(Camera::Main()->halfHeight, 3);
}

TEST(ScreenFitting, CoversAPerspectiveView) {
    Fitted test("AspectRatioScala: {distanzaDaNearClipPlane: 2}");
    // Near plane 1 plus distance 2 gives a depth of 3. At 90 degrees half the view's height there
    // is also 3, and half its width is 6.
    EXPECT_EQ(test.thing->LocalPosition(), Vec3(0, 0, 3));
    EXPECT_EQ(test.thing->LocalScale(), Vec3(6, 3, 3));
    test.thing->Get<AspectRatioScala>()->rapportoQuadrato = true;
    test.Resize(1000, 2000);
    EXPECT_EQ(test.thing->LocalScale(), Vec3(3, 3, 3));
}

TEST(ScreenFitting, ScalesByHeight) {
    Fitted test(
        "ScalaInBaseAdAltezza: {intervalli: [{}, {coordinataA: 9, coordinataB: 7, scalaA: 4, scalaB: 6}]}");
    auto& intervals = test.thing->Get<ScalaInBaseAdAltezza>()->intervalli;
    intervals[0].eventoOnUpdate.Add([&](float) { intervals.push_back({20, 1, 21, 1}); }); // moves the others
    // At 5 the first interval is half way, 1.5. At 12 none applies and the scale stays. At 8.5
    // both apply and the second wins, a quarter of the way from 4 to 6. At 10 the first is at its
    // end.
    for (const auto& [height, scale] : {std::pair(5.0f, 1.5f), {12, 1.5f}, {8.5f, 4.5f}, {10, 2}}) {
        test.thing->SetPosition({0, height});
        test.Frame();
        EXPECT_NEAR(test.thing->LocalScale().x, scale, 1e-4f) << height;
    }
}

TEST(ScreenFitting, StretchesAndMeasures) {
    Fitted test("SpriteRenderer: {size: [1, 2]}, Righello: {modificatore: 1.5}, "
                "SpriteStretcher: {vincoloA: Thing, vincoloB: Far, modificatoreScala: 2, offset: 1}");
    // From (1, 2, 3) to (4, 6, 3) is 5, and 5 * 2 - 1 = 9; the height of 2 is kept.
    EXPECT_EQ(test.thing->Get<SpriteRenderer>()->size, Vec2(9, 2));
    Righello& ruler = *test.thing->Get<Righello>();
    EXPECT_EQ(ruler.testoMisura, "0");
    // The new ends stand one unit to either side, so the ruler reads 2 * 1.5.
    ruler.Inizializza();
    test.Frame();
    EXPECT_EQ(ruler.testoMisura, "3.00");
}
