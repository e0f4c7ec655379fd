/*
 * Checks that a slide shows the same picture at a given time however it got there, that no rules
 * of the game run in it, and that it lets go of its pictures. The fixture opens a small lesson of
 * two pages, with a ball that is moved, recoloured, copied and hidden. The tests then move the
 * slide by Show or by its animator and look at the objects on its stage.
 */
#include "frames/tutorial/Slide.h"
#include "runtime/animate/Animator.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/SpriteRenderer.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Tutorials {
namespace {

// It sits on the lesson's root and on the ball, so both the slide's own clearing and the stage's
// stripping are tested.
struct SlideRules : Component {
    void OnCreated() override { ADD_FAILURE() << "the game's rules run in its tutorial"; }
};
DESCRIBE(SlideRules, Component) {}

struct Slides : testing::Test {
    World world;
    Slide* slide = nullptr;

    Slides() {
        templates->AddText("Lesson", R"(
SlideRules: {}
Slide:
  pages:
  - steps:
    - {move: Ball, to: [2, 0], seconds: 1, ease: Linear}
    - {change: Ball, fields: {color: '#000000'}, seconds: 1, ease: Linear, with: true}
    - {put: Ball, at: [0, 3], as: +twin, seconds: 0}
  - steps:
    - {move: +twin, to: Ball, seconds: 1}
    - {hide: Ball}
children:
- {object: Camera, at: [0, 0, -10], tag: MainCamera, Camera: {}}
- {object: Ball, SlideRules: {}, SpriteRenderer: {picture: frames/disc}}
)");
        slide = Slide::Open("Lesson", nullptr)->Get<Slide>();
    }
};

TEST_F(Slides, ShowTheSameAtAMomentFromWhereverTheyCome) {
    Object& ball = *slide->Scene().Find("Ball");
    // The copy that `put` made is the last child of the stage.
    Object& twin = slide->Scene().Child(slide->Scene().ChildCount() - 1);
    const struct {
        float time, x, red;
        bool hasBall, hasTwin;
    } moments[] = {{0.8f, 1, 0.5f, true, false},
                   {slide->Length(), 2, 0, false, true},
                   {slide->PageStart(1), 2, 0, true, true},
                   {0, 0, 1, true, false},
                   {slide->Length(), 2, 0, false, true},
                   {0.8f, 1, 0.5f, true, false}};
    // The first page's move and change run from 0.3 to 1.3, so 0.8 is halfway: x is 1 and red 0.5,
    // and the twin isn't there yet. Times repeat and run backwards on purpose.
    for (const auto& moment : moments) {
        SCOPED_TRACE(moment.time);
        slide->Show(moment.time);
        EXPECT_NEAR(ball.Position().x, moment.x, 0.01f);
        EXPECT_NEAR(ball.Get<SpriteRenderer>()->color.r, moment.red, 0.01f);
        EXPECT_EQ(ball.LocalScale().x, 1);
        EXPECT_EQ(ball.IsActive(), moment.hasBall);
        EXPECT_EQ(twin.IsActive(), moment.hasTwin);
    }
    EXPECT_FALSE(Camera::Main());

    // A page loops within itself.
    ASSERT_TRUE(slide->object.Get<Animator>()->Play("Step2"));
    // This ends 0.1 seconds into the second round, within the pause before the steps, so the twin
    // is back where it was put.
    world.RunFor(slide->Length() - slide->PageStart(1) + 0.1f);
    EXPECT_EQ(twin.Position(), Vec3(0, 3, 0));
    EXPECT_TRUE(twin.IsActive());
}

TEST_F(Slides, LetGoOfTheirPictures) {
    // A weak pointer watches the picture without keeping it alive.
    const std::weak_ptr picture = drawing->pictures.Find("frames/disc");
    EXPECT_FALSE(picture.expired());
    slide->object.Destroy();
    world.RunFor(0.1f);
    // Called for what Open forgets on its way; this test adds no template of that name.
    Slide::Open("Another", nullptr);
    EXPECT_TRUE(picture.expired());
}

} // namespace
} // namespace Ostrevan::Brisolas::Tutorials
