/*
 * Drives an Animator on objects made from template text and checks what its states do to
 * transforms, opacity, pictures and counters. The fixture makes a world and copies one frog before
 * each test; the tests then set parameters or call Play, move the clock with RunFor or Frame, and
 * read the objects. The expected numbers come from the rest values in the templates, so the two
 * must change together.
 */
#include "runtime/animate/Animator.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/ui/Graphic.h"

#include <gtest/gtest.h>

namespace {
struct Frog : Component {
    int landings = 0;
    void Land() { ++landings; }
    void Rest() { object.Get<Animator>()->Play("Rest"); }
};
DESCRIBE(Frog, Component) { OPERATIONS(Land, Rest); }

struct Animating : testing::Test {
    World world;
    Object* frog = nullptr;
    Animator* animator = nullptr;

    Animating() {
        templates->AddText("Frog", R"(
object: Frog
Frog: {}
Animator:
  parameters: {isSwimming: no, Jump: trigger, Pace: 2, Moment: 0.25}
  states:
  - name: Rest
    length: 2
    tracks: [{object: Body, y: [[0, 0, 0, 1], [1, 1, 1, 0]]}]
    next: [{to: Swim, when: [isSwimming], duration: 0.5}]
  - {name: Swim, speedParameter: Pace, tracks: [{object: Body, x: [[0, 4]], turn: [[0, 90]]}],
     next: [{to: Rest, when: [not isSwimming]}]}
  - name: Leap
    length: 0.5
    loop: false
    tracks: [{object: Body, scale: [[0, 2]], alpha: [[0, 0.5]]}]
    events: [{at: 0, call: Frog.Land}, {at: 0.5, call: Frog.Land}, {at: 1, call: Frog.Land}]
    next: [{to: Rest}]
  fromAny: [{to: Leap, when: [Jump]}]
  layers:
  - {name: Eyes, states: [{name: Look, timeParameter: Moment, tracks: [{object: Body/Eye, x: [[0, 0, 0, 1], [1, 1, 1, 0]]}]}]}
children:
- object: Body
  at: [10, 20]
  scale: 3
  CanvasGroup: {alpha: 0.8}
  children: [{object: Eye}]
)");
        frog = &templates->Load("Frog")->Copy();
        animator = frog->Get<Animator>();
    }
    Vec2 BodyPlace() const { return frog->Find("Body")->LocalPosition().xy(); }
};
} // namespace

TEST_F(Animating, StatesFollowTheirParameters) {
    // Steps of 0.0625 are exact in binary, so sixteen of them make one whole second. Halfway
    // through Rest's two seconds the track gives 0.5, which is added to Body's own y of 20.
    world.RunFor(1, 0.0625f);
    EXPECT_EQ(BodyPlace(), Vec2(10, 20.5f)); // from where it rests
    EXPECT_FLOAT_EQ(frog->Find("Body/Eye")->LocalPosition().x, 0.25f);
    world.RunFor(2, 0.0625f);
    // Finished turns count too: three seconds in a state two seconds long are 1.5, not 0.5.
    EXPECT_FLOAT_EQ(animator->Time(), 1.5f);

    animator->SetFlag("isSwimming", true);
    // Swim is current as soon as the fade begins. Its x would be 10 + 4, and half of the fade
    // gives 12.
    world.RunFor(0.25f, 0.0625f); // half faded
    EXPECT_EQ(animator->Current().name, "Swim");
    EXPECT_FLOAT_EQ(BodyPlace().x, 12);
    world.RunFor(0.25f, 0.0625f);
    EXPECT_EQ(BodyPlace(), Vec2(14, 20)); // what a state leaves alone is at rest
    EXPECT_FLOAT_EQ(frog->Find("Body")->LocalEuler().z, 90);
    EXPECT_FLOAT_EQ(animator->Time(), 1); // at double pace

    animator->SetTrigger("Jump");
    world.Frame(0.0625f);
    EXPECT_EQ(animator->Current().name, "Leap");
    EXPECT_EQ(BodyPlace(), Vec2(10, 20));
    // Scale and alpha multiply what is at rest: 3 * 2 is 6, with z left at 3, and 0.8 * 0.5 is
    // 0.4.
    EXPECT_EQ(frog->Find("Body")->LocalScale(), Vec3(6, 6, 3));
    EXPECT_FLOAT_EQ(frog->Find("Body")->Get<CanvasGroup>()->alpha, 0.4f);
    EXPECT_EQ(frog->Get<Frog>()->landings, 1);
    // Otherwise Rest would go on to Swim as soon as Leap has run out.
    animator->SetFlag("isSwimming", false);
    world.RunFor(0.5f, 0.0625f);
    EXPECT_EQ(frog->Get<Frog>()->landings, 3);   // each moment once
    EXPECT_EQ(animator->Current().name, "Rest"); // it has run out, and the trigger is used up
}

TEST_F(Animating, PlaysOnRequestAndBeforeItWasActive) {
    frog = &templates->Load("Frog")->Copy();
    frog->SetActive(false);
    animator = frog->Get<Animator>();
    EXPECT_FALSE(animator->Play("Fly"));
    EXPECT_TRUE(animator->Play("Rest", 0, 0.5f));
    animator->speed = 0; // somebody scrubs it
    frog->SetActive(true);
    world.Frame(1);
    EXPECT_FLOAT_EQ(BodyPlace().y, 20.5f);
    animator->SetTime(1);
    world.Frame(1);
    EXPECT_FLOAT_EQ(BodyPlace().y, 21); // the end, not the beginning again
    EXPECT_EQ(animator->LayerIndex("Eyes"), 1);
    EXPECT_EQ(animator->LayerIndex("Ears"), -1);
}

TEST_F(Animating, ShowsItsPoseBeforeItsFirstFrame) {
    // No frame runs in this test: a pose has to show as soon as the copy is made, a state is
    // played or the object is switched on.
    const Object &body = *frog->Find("Body"), &eye = *frog->Find("Body/Eye");
    EXPECT_FLOAT_EQ(eye.LocalPosition().x, 0.25f); // the moment that its parameter says
    animator->Play("Leap");
    EXPECT_EQ(body.LocalScale(), Vec3(6, 6, 3));
    animator->Play("Rest");
    animator->CrossFade("Leap", 0);
    EXPECT_EQ(body.LocalScale(), Vec3(6, 6, 3));
    frog->SetActive(false);
    animator->Play("Rest", 0, 0.5f);
    // The pose is added to the rest place known from before, so y comes back as 20.5 and not as
    // 0.5.
    frog->Find("Body")->SetLocalPosition({});
    frog->SetActive(true);
    EXPECT_FLOAT_EQ(BodyPlace().y, 20.5f);
}

TEST_F(Animating, TracksChangeWhatTheyNameAndNothingElse) {
    templates->AddText("Coin", R"(
Animator:
  states:
  - name: Flip
    tracks:
    - {object: Coin, y: Linear, z: [[0, 2]], turnY: [[0, 40]], alpha: [[0, 0.5]], active: Linear}
    - {object: Coin, color: ['#000000', '#FF0000'], pictures: [frames/disc, frames/ring]}
    - {object: Coin, field: SpriteRenderer.order, value: [[0, 7]]}
  - {name: Rest}
children: [{object: Coin, SpriteRenderer: {picture: frames/eye, order: 1}}]
)");
    Object& top = templates->Load("Coin")->Copy();
    Object& coin = top.Child(0);
    const SpriteRenderer& look = *coin.Get<SpriteRenderer>();
    // At a quarter of Flip, Linear still means off and the first of the two pictures shows; at
    // three quarters it is on with the second.
    world.RunFor(0.25f, 0.0625f);
    EXPECT_FALSE(coin.IsActive());
    EXPECT_EQ(look.picture->name, "frames/disc");

    coin.SetLocalPosition({5, 0});
    world.RunFor(0.5f, 0.0625f);
    EXPECT_EQ(coin.LocalPosition(), Vec3(5, 0.75f, 2)); // x is the game's
    EXPECT_NEAR(coin.LocalEuler().y, 40, 0.01f);
    EXPECT_TRUE(coin.IsActive());
    EXPECT_EQ(look.picture->name, "frames/ring");
    EXPECT_FLOAT_EQ(look.color.r, 0.75f);
    EXPECT_FLOAT_EQ(look.color.a, 0.5f);
    EXPECT_EQ(look.order, 7);

    top.Get<Animator>()->Play("Rest");
    world.Frame(0.0625f);
    EXPECT_EQ(look.picture->name, "frames/eye");
    EXPECT_FLOAT_EQ(look.color.g, 1);
    EXPECT_EQ(look.order, 1);
}

TEST_F(Animating, AMomentThatLeavesItsStateIsTheLast) {
    templates->AddText("Guest", R"(
Frog: {}
Animator:
  states:
  - {name: Stay, events: [{at: 0.25, call: Frog.Rest}, {at: 0.5, call: Frog.Land}]}
  - {name: Rest}
)");
    Object& guest = templates->Load("Guest")->Copy();
    world.Frame(0.09f);
    for (int i = 0; i < 5; ++i) world.Frame(0.1f);
    guest.Get<Animator>()->Play("Stay");
    guest.Get<Animator>()->speed = 10;
    // 0.09 seconds at speed 10 make 0.9, so a single frame passes 0.25 and 0.5. The event at 0.25
    // plays Rest, and Land at 0.5 must then stay uncalled.
    world.Frame(0.09f); // past both
    EXPECT_EQ(guest.Get<Animator>()->Current().name, "Rest");
    EXPECT_EQ(guest.Get<Frog>()->landings, 0);
}

TEST_F(Animating, ACopyDoesWithoutWhatIsGone) {
    world.Frame(0.0625f);
    frog->Find("Body")->DestroyNow();
    Object& copy = frog->Copy();
    world.Frame(0.0625f);
    // Tracks without their Body do not stop the copy. It counts from its own beginning, 0.0625 /
    // 2, though the original has run for two frames.
    EXPECT_FLOAT_EQ(copy.Get<Animator>()->Time(), 0.03125f);
}
