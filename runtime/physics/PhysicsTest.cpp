/*
 * Runs small scenes in a real World and compares what bodies do, what queries find and what
 * listeners hear with numbers worked out by hand. The fixture gives a test a new world without
 * gravity; its helpers put listening boxes and balls there, and Step advances the frames.
 * Listeners append to one shared string, which Take returns and empties, so text that is not taken
 * turns up in the next comparison. Tests that loop over cases destroy their objects before the
 * next round. The last test does without the fixture, since it needs several worlds one after
 * another.
 */
#include "runtime/physics/Physics.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Contact.h"
#include "runtime/physics/Joint.h"

#include <gtest/gtest.h>

namespace {
std::string heard; // what was told, in order

// Writes down what it hears as receiver, kind and other, and does something the first time.
struct Listener : Component {
    // Runs once, at the first contact heard of whatever kind, and is then gone. Set it before the
    // step that should trigger it.
    Callback<void(const Contact&)> reaction;

    void Hear(const char* what, const Contact& contact) {
        heard += object.name + what + contact.other.object.name + " ";
        // The exchange empties the member before the call, so contacts that the reaction causes do
        // not run it again. The callback then lives in a temporary, and not in a listener that the
        // reaction may destroy.
        if (reaction) std::exchange(reaction, nullptr)(contact);
    }
    // One sign for each kind: + = - for a collision that begins, lasts and ends, and > ~ < the
    // same for triggers. "a>b " means that a was told that b entered.
    void OnCollisionBegan(const Contact& contact) override { Hear("+", contact); }
    void OnCollisionStayed(const Contact& contact) override { Hear("=", contact); }
    void OnCollisionEnded(const Contact& contact) override { Hear("-", contact); }
    void OnTriggerEntered(const Contact& contact) override { Hear(">", contact); }
    void OnTriggerStayed(const Contact& contact) override { Hear("~", contact); }
    void OnTriggerLeft(const Contact& contact) override { Hear("<", contact); }
};
DESCRIBE(Listener, Component) {}

struct PhysicsTest : testing::Test {
    World world;
    // The member world is built before this body runs, so there is a world whose settings can be
    // changed. Without gravity things move only as a test tells them to; tests that need weight
    // set it themselves.
    PhysicsTest() {
        heard.clear();
        physics->gravity = {};
    }
    std::string Take() { return std::exchange(heard, ""); }
    // A frame of 0.02 seconds is one physics step here, so 50 make a second. The expected numbers
    // below rest on that.
    void Step(int count = 1) {
        for (int i = 0; i < count; ++i) world.Frame(0.02f);
    }

    // The place is set after the parent and counts in the world, not from the parent.
    Object& Make(const char* name, Vec2 at, Object* parent = nullptr) {
        Object& object = Object::Create(name, parent);
        object.SetPosition(at);
        object.Add<Listener>();
        return object;
    }
    // A box of size 1 that listens.
    Object& Box(const char* name, Vec2 at, Object* parent = nullptr) {
        Object& object = Make(name, at, parent);
        object.Add<BoxCollider>();
        return object;
    }
    Body& Ball(const char* name, Vec2 at, float radius = 0.5f) {
        Object& object = Make(name, at);
        object.Add<CircleCollider>().radius = radius;
        return object.Add<Body>();
    }
    std::string Names(const auto& found) {
        std::string names;
        for (const auto& item : found) {
            // Ray results are structs with a collider, overlap results are collider pointers. The
            // test for the member picks the branch at compile time, so one helper reads both.
            if constexpr (requires { item.collider; })
                names += item.collider->object.name;
            else
                names += item->object.name;
        }
        return names;
    }
};
} // namespace

// ---- Contacts ----

TEST_F(PhysicsTest, EverythingThatMeetsTellsOfIt) {
    // The values index the table of kinds below, so their order must match it. Nothing is 0 and
    // adds no body, which leaves the first entry of that table unused.
    enum Mover { Nothing, Static, Kinematic, Dynamic };
    for (const Mover a : {Nothing, Static, Kinematic, Dynamic})
        for (const Mover b : {Nothing, Kinematic, Dynamic})
            for (const int triggers : {0, 1, 3}) {
                SCOPED_TRACE(testing::Message() << a << " with " << b << ", triggers " << triggers);
                Object &one = Box("a", {0, 0}), &holder = Object::Create("holder"),
                       &two = Box("b", {5, 0}, &holder);
                // The number is a set of bits: 1 makes a a trigger, 2 makes b one. With 1 and 3 at
                // least one of the two is a trigger, and that is enough for trigger calls in place
                // of collision calls.
                one.Get<Collider>()->isTrigger = triggers & 1;
                two.Get<Collider>()->isTrigger = triggers & 2;
                const BodyKind kinds[] = {{}, BodyKind::Static, BodyKind::Kinematic, BodyKind::Dynamic};
                if (a) one.Add<Body>().kind = kinds[a];
                if (b) two.Add<Body>().kind = kinds[b];
                // Capsules have three shapes, yet touch once.
                two.Add<CapsuleCollider>().isTrigger = triggers & 2;
                // Leaves the capsule as b's one working collider; the box beside it would be a
                // second one that meets a.
                two.Get<BoxCollider>()->SetEnabled(false);

                Step(2);
                EXPECT_EQ(Take(), "");
                // b goes from 5 to 0.5, where the edge of a lies, so that the capsule reaches well
                // into it. Moving the parent must count as much as moving b itself.
                holder.SetPosition({-4.5f, 0}); // carries b into a
                Step();
                EXPECT_EQ(Take(), triggers ? "a>b b>a " : "a+b b+a ");
                // A new scale changes the shape while the two touch. That must be told as lasting
                // contact, not as an end and a new beginning.
                two.SetLocalScale(1.1f);
                Step();
                EXPECT_EQ(Take(), triggers ? "a~b b~a " : "a=b b=a ");
                holder.SetPosition({20, 0});
                Step();
                EXPECT_EQ(Take(), triggers ? "a<b b<a " : "a-b b-a ");
                // Both go at once, and b with its holder, so that the next combination finds an
                // empty world.
                one.DestroyNow();
                holder.DestroyNow();
            }
}

// In each case a reacts to its first contact with x, in the middle of a step's calls. The first
// text is what that step still tells, the second what the next one does. An object that is
// destroyed hears nothing more itself, but those who had been told of it still hear that it left.
TEST_F(PhysicsTest, WhatIsGoneIsToldToNobodyElse) {
    const struct {
        const char* name;
        void (*take)(const Contact&);
        const char *first, *then;
    } cases[] = {
        {"destroyed", [](const Contact& c) { c.other.object.Destroy(); }, "a>x x>a ", "a<x "},
        {"switched off", [](const Contact& c) { c.other.SetEnabled(false); }, "a>x x>a ", "a<x x<a "},
        {"off and on again",
         [](const Contact& c) {
             // Off and on within one call still ends the old contact. The next step tells a and x
             // of the end and of a new beginning, while b, which had not been told of x yet, hears
             // only the beginning.
             c.other.SetEnabled(false);
             c.other.SetEnabled(true);
         },
         "a>x x>a ", "a<x x<a a>x x>a b>x x>b "},
        {"the taker itself destroyed", [](const Contact& c) { c.own.object.Destroy(); }, "a>x x>a b>x x>b ",
         "x<a b~x x~b "},
        {"moved away", [](const Contact& c) { c.other.object.SetPosition({50, 0}); }, "a>x x>a b>x x>b ",
         "a<x x<a b<x x<b "},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        Object *a = &Box("a", {0, 0}), *b = &Box("b", {0.9f, 0}), *x = &Box("x", {0.45f, 0.5f});
        // At 0.8 a reaches from -0.4 to 0.4 and b from 0.5 to 1.3, so they do not meet. x, from
        // -0.05 to 0.95, overlaps both.
        a->SetLocalScale(0.8f);
        b->SetLocalScale(0.8f);
        for (Object* each : {a, b}) each->Get<Collider>()->isTrigger = true;
        a->Get<Listener>()->reaction = test.take;
        Step();
        EXPECT_EQ(Take(), test.first);
        Step();
        EXPECT_EQ(Take(), test.then);
        for (Object* each : {a, b, x})
            if (each->IsAlive()) each->DestroyNow();
        // Lets the world tell what follows from the destruction, which Take then throws away, so
        // that the next case starts with an empty string.
        Step();
        Take();
    }
}

// The wall's near face is at 2.5. A ball of radius 0.5 at speed 10 touches it with its centre at
// 2, after 0.2 seconds or 10 steps, which leaves 10 more to see it come back.
TEST_F(PhysicsTest, AContactTellsWhereAndHowFast) {
    Box("wall", {3, 0}).SetLocalScale({1, 10, 1});
    Body& ball = Ball("ball", {0, 0});
    ball.object.Get<Collider>()->bounce = 1;
    ball.velocity = {10, 0};
    Vec2 point, normal, velocity;
    // Called on the ball's side: the normal points from the wall towards the ball, and the
    // velocity is that of the wall as seen from the ball, hence -10 for a ball that flies at +10.
    ball.object.Get<Listener>()->reaction = [&](const Contact& contact) {
        point = contact.point;
        normal = contact.normal;
        velocity = contact.velocity;
        EXPECT_EQ(contact.otherBody, nullptr);
        EXPECT_EQ(contact.Get<BoxCollider>(), &contact.other);
    };
    Step(20);
    EXPECT_EQ(Take(), "wall+ball ball+wall wall-ball ball-wall ");
    // The ball moves 0.2 a step, so the point may be off by as much.
    EXPECT_NEAR(point.x, 2.5f, 0.2f);
    EXPECT_EQ(normal, Vec2(-1, 0));
    EXPECT_EQ(velocity, Vec2(-10, 0)); // as they met, though the ball has turned since
    EXPECT_NEAR(ball.velocity.x, -10, 0.01f);
}

TEST_F(PhysicsTest, LayersAndIgnoredPairsPassEachOther) {
    Object &wall = Box("wall", {2, 0}), &ball = Ball("ball", {0, 0}).object;
    // A free ball covers 10 * 0.4 = 4 in 20 steps and ends beyond 3. A stopped one gets no further
    // than 1, as the wall begins at 1.5. Place and velocity are set anew, so that calls do not
    // depend on each other.
    const auto passes = [&] {
        ball.SetPosition({0, 0});
        ball.Get<Body>()->velocity = {10, 0};
        Step(20);
        return ball.Position().x > 3;
    };
    Collider &a = *wall.Get<Collider>(), &b = *ball.Get<Collider>();
    EXPECT_FALSE(passes());
    physics->Ignore(b, a);
    EXPECT_TRUE(passes());
    // Takes the pair in the other order than before: it must count as the same pair.
    physics->Ignore(a, b, false);
    EXPECT_FALSE(passes());
    // Changes the mask of the wall alone. One side that refuses is enough to let both pass, until
    // the ball moves to the layer that the wall still accepts.
    a.collidesWith = LayerMask::Of({"Ghost"});
    EXPECT_TRUE(passes());
    ball.SetLayer(LayerNamed("Ghost"));
    EXPECT_FALSE(passes());
}

TEST_F(PhysicsTest, CollidersFollowTheBodyThatTheyHave) {
    Box("a", {0, 0});
    Object& box = Box("b", {0.5f, 0});
    Body& body = box.Add<Body>();
    body.kind = BodyKind::Kinematic;
    // The changes build on one another, so their order matters. With its body disabled the box
    // touches nothing; once the body is gone its collider works without one and meets a again.
    const struct {
        const char* name;
        void (*change)(Object&);
        const char* heard;
    } changes[] = {
        {"a body of its own", [](Object&) {}, "a+b b+a "},
        {"off, with its colliders", [](Object& o) { o.Get<Body>()->SetEnabled(false); }, "a-b b-a "},
        {"none any more", [](Object& o) { o.Get<Body>()->Destroy(); }, "a+b b+a "},
    };
    for (const auto& change : changes) {
        change.change(box);
        world.Frame(0.001f); // without a step; what is destroyed goes at its end
        Step();
        EXPECT_EQ(Take(), change.heard) << change.name;
    }
}

// ---- Bodies ----

TEST_F(PhysicsTest, BodiesMoveAsTheyAreTold) {
    // Poses after one second, from (0, 0), with mass 2 and gravity -10. Falling gives 5.1 and not
    // 5, since each step adds to the speed before it moves: 0.02 * 0.2 * (1 + ... + 50) = 5.1.
    // Push 200 for one step of 0.02 is an impulse of 4, the same as Kick 4, and 4 / 2 = 2.
    const struct {
        const char* name;
        void (*set)(Body&);
        Vec2 position;
        // A disc of mass 2 and radius 0.5 has inertia 2 * 0.25 / 2 = 0.25. Spin 0.25 thus gives 1
        // radian a second, 57.3 degrees. A kick of 0.1 at distance 0.5 is 0.05 of spin, so 0.2
        // radians or 11.5 degrees.
        float angle;
    } cases[] = {
        {"falls", [](Body& b) { b.gravityScale = 1; }, {0, -5.1f}, 0},
        {"rises", [](Body& b) { b.gravityScale = -1; }, {0, 5.1f}, 0},
        {"is kicked", [](Body& b) { b.Kick({4, 0}); }, {2, 0}, 0},
        {"is pushed for a step", [](Body& b) { b.Push({200, 0}); }, {2, 0}, 0},
        {"turns", [](Body& b) { b.angularVelocity = 90; }, {0, 0}, 90},
        {"is braked", [](Body& b) { b.velocity = {1, 0}, b.drag = 1; }, {0.62f, 0}, 0},
        {"holds x", [](Body& b) { b.velocity = {1, 1}, b.freezeX = true; }, {0, 1}, 0},
        {"holds y", [](Body& b) { b.velocity = {1, 1}, b.freezeY = true; }, {1, 0}, 0},
        {"holds its place",
         [](Body& b) { b.velocity = {1, 1}, b.freezeX = b.freezeY = true, b.angularVelocity = 90; },
         {0, 0},
         90},
        {"holds its angle",
         [](Body& b) { b.velocity = {1, 0}, b.freezeRotation = true, b.angularVelocity = 90; },
         {1, 0},
         0},
        {"is pushed at its side", [](Body& b) { b.KickAt({0, 0.1f}, {0.5f, 0}); }, {0, 0.05f}, 11.5f},
        {"is pushed at its side for a step", [](Body& b) { b.PushAt({0, 5}, {0.5f, 0}); }, {0, 0.05f}, 11.5f},
        {"is spun", [](Body& b) { b.Spin(0.25f); }, {0, 0}, 57.3f},
        {"is twisted for a step", [](Body& b) { b.Twist(12.5f); }, {0, 0}, 57.3f},
        {"goes by itself", [](Body& b) { b.kind = BodyKind::Kinematic, b.velocity = {1, 0}; }, {1, 0}, 0},
        {"stands", [](Body& b) { b.kind = BodyKind::Static, b.velocity = {1, 0}; }, {0, 0}, 0},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        physics->gravity = {0, -10};
        Body& body = Ball("ball", {0, 0});
        body.mass = 2;
        // Drag and weight are switched off first and the case is applied afterwards, so that it
        // can turn on the one it is about.
        body.gravityScale = body.angularDrag = 0;
        test.set(body);
        Step(50);
        EXPECT_NEAR(body.Position().x, test.position.x, 0.02f);
        EXPECT_NEAR(body.Position().y, test.position.y, 0.02f);
        EXPECT_NEAR(body.Angle(), test.angle, 0.5f);
        body.object.DestroyNow();
    }
}

TEST_F(PhysicsTest, ADivisionByZeroStopsNobodyElse) {
    const float none = std::nanf("");
    // The lambdas capture nothing, as function pointers require, so the bad value comes in as an
    // argument. Each mistake is tried with NaN and with infinity.
    const std::pair<const char*, void (*)(Body&, float)> mistakes[] = {
        {"velocity", [](Body& body, float none) { body.velocity.y = none; }},
        {"angularVelocity", [](Body& body, float none) { body.angularVelocity = none; }},
        {"mass", [](Body& body, float none) { body.mass = none; }},
        {"Kick", [](Body& body, float none) { body.KickAt({none, 0}, {}); }},
        {"Push", [](Body& body, float none) { body.PushAt({none, 0}, {}); }},
        {"MoveTo", [](Body& body, float none) { body.MoveTo({none, 0}); }},
        {"TurnTo", [](Body& body, float none) { body.TurnTo(none); }}};
    physics->gravity = {0, -10};
    Box("floor", {0, -1}).SetLocalScale({100, 1, 1});
    std::vector<Body*> balls;
    // The balls stand 2 apart, from -20 to 18, and do not touch, so a bad number in one can reach
    // the others only through the solver.
    for (int i = 0; i < 20; ++i) balls.push_back(&Ball("ball", {float(i) * 2 - 20, 2}));
    Step();
    for (const auto& [name, make] : mistakes)
        for (const float value : {none, Physics::UNLIMITED}) {
            // A bad mass would stay on the body and spoil the rounds after it, so each mistake
            // starts from a good one.
            balls[7]->mass = 1;
            make(*balls[7], value);
            Step(5);
            for (Body* ball : balls) {
                const Vec2 at = ball->Position();
                // One NaN or infinity among the addends leaves the sum not finite, so a single
                // check covers all three. The faulty ball itself must stay finite too.
                ASSERT_TRUE(std::isfinite(at.x + at.y + ball->velocity.y)) << name << " " << value;
            }
        }
}

TEST_F(PhysicsTest, ABodyReachesAPoseWithinAStepAndPushesWhatIsInTheWay) {
    for (const BodyKind kind : {BodyKind::Kinematic, BodyKind::Dynamic}) {
        // Centres 1.05 apart with radii of 0.5 leave a gap of 0.05, so the mover meets the other
        // ball in its first step of 0.1.
        Body &mover = Ball("mover", {0, 0}), &other = Ball("other", {1.05f, 0});
        mover.kind = kind;
        // Heavy enough that the dynamic mover is hardly held up by the ball it pushes.
        mover.mass = 100;
        for (int i = 1; i <= 10; ++i) {
            mover.MoveTo({i * 0.1f, 0});
            mover.TurnTo(float(i) * 40);
            Step();
        }
        EXPECT_NEAR(mover.Position().x, 1, 0.05f);
        // Ten turns of 40 degrees read as 400, not 40: the angle counts whole turns.
        EXPECT_NEAR(mover.Angle(), 400, 3);
        // The speed that carried the body to its target must not stay behind in velocity, or it
        // would drift on.
        EXPECT_EQ(mover.velocity, Vec2());
        // The mover ends at 1, and the two radii add up to 1, so the other ball is pushed to about
        // 2.
        EXPECT_GT(other.Position().x, 1.9f);
        mover.object.DestroyNow();
        other.object.DestroyNow();
    }
}

TEST_F(PhysicsTest, OnlyContinuousBodiesNeverPassThroughMovingOnes) {
    for (const bool continuous : {false, true}) {
        Object& plate = Box("plate", {1, 0});
        plate.SetLocalScale({0.05f, 5, 1});
        plate.Add<Body>().mass = 1000;
        Body& bullet = Ball("bullet", {-1, 0}, 0.05f);
        bullet.continuous = continuous;
        // 90 a second is 1.8 a step: from -1 to 0.8 and then to 2.6, right over a plate 0.05 thick
        // at 1. Without the continuous check no step ends in contact.
        bullet.velocity = {90, 0};
        Step(5);
        EXPECT_EQ(bullet.Position().x < 1, continuous);
        plate.DestroyNow();
        bullet.object.DestroyNow();
    }
}

TEST_F(PhysicsTest, SlowBallsBounceIfAskedAndRestForGood) {
    // The ball comes at 0.5, which is slower than the first threshold and faster than the second.
    // Only the second round bounces.
    for (const float threshold : {1.0f, 0.0001f}) {
        physics->bounceThreshold = threshold;
        Object& cushion = Box("cushion", {1.2f, 0});
        Body& ball = Ball("ball", {0, 0});
        ball.object.Get<Collider>()->bounce = 1;
        ball.velocity = {0.5f, 0};
        Step(60);
        EXPECT_EQ(ball.velocity.x < -0.4f, threshold < 0.5f);
        // 0.9 to the power of 200 times 0.5 is still about 3.5e-10, so the exact zero below shows
        // that the body was put to rest and not merely slowed.
        for (int i = 0; i < 200; ++i) {
            ball.velocity = ball.velocity * 0.9f; // as a game would brake it
            Step();
        }
        EXPECT_EQ(ball.velocity.x, 0.0f);
        ball.object.DestroyNow();
        cushion.DestroyNow();
    }
}

TEST_F(PhysicsTest, SleepersNoticeWhatCodeDoesAroundThem) {
    physics->gravity = {0, -10};
    Object& floor = Box("floor", {0, -1});
    Body& ball = Ball("ball", {0, 0});
    Step(100);
    // Exactly zero means that the ball sleeps, which the rest of the test depends on.
    EXPECT_EQ(ball.velocity.y, 0.0f);
    Take();
    Object& trigger = Box("trigger", {0, 0});
    trigger.Get<Collider>()->isTrigger = true;
    Step();
    // Searches for the one entry, as the string may also hold contacts with the floor.
    EXPECT_NE(Take().find("ball>trigger"), std::string::npos);
    Object& wedge = Box("wedge", {9, 0});
    // Gives the ball time to fall asleep again while the wedge is still far off.
    Step(100);
    // The wedge now begins at 0.3 and the ball reaches to 0.5. Pushing it out by that 0.2 puts its
    // centre at about -0.2.
    wedge.SetPosition({0.8f, 0});
    Step(20);
    EXPECT_LT(ball.Position().x, -0.15f); // pushed out
    wedge.Destroy();
    // Takes the support away: the floor now spans 4.5 to 5.5. A ball that slept on would hang in
    // the air.
    floor.SetPosition({5, -1});
    Step(50);
    EXPECT_LT(ball.Position().y, -3);
    EXPECT_NE(Take().find("ball<trigger"), std::string::npos);
}

TEST_F(PhysicsTest, BodiesBelowOthersKeepTheirOwnWay) {
    Body& ball = Ball("ball", {0, 0});
    ball.velocity = {2, 0};
    Object &rider = Box("rider", {0, 1}, &ball.object), &other = Box("other", {0, 5}, &ball.object);
    // A kinematic body below another goes along with its parent, while the dynamic one beside it
    // is moved by physics alone and stays at (0, 5).
    rider.Add<Body>().kind = BodyKind::Kinematic;
    other.Add<Body>();
    // Frames of 1/144 do not line up with the physics steps, so the rider must also keep up in
    // frames between them.
    world.RunFor(1, 1.0f / 144);
    EXPECT_NEAR(rider.Position().x, ball.object.Position().x, 1e-4f);
    // The ball is near x = 2 by now, so the ray passes beside the box at (0, 5) and meets the
    // rider first.
    EXPECT_EQ(physics->Ray({ball.Position().x, 9}, {0, -1}).collider, rider.Get<Collider>());
    EXPECT_EQ(other.Position(), Vec3(0, 5));
}

TEST_F(PhysicsTest, AnySizeAndFormIsFine) {
    Object& object = Make("thing", {0, 0});
    object.Add<BoxCollider>();
    object.Add<CircleCollider>();
    object.Add<CapsuleCollider>();
    // The fourth point makes a notch, so the outline is concave.
    object.Add<PolygonCollider>().points = {{0, 0}, {1, 0}, {1, 1}, {0.5f, 0.2f}, {0, 1}};
    object.Add<EdgeCollider>();
    Object& spot = Box("spot", {0, 0}, &object);
    spot.Get<Collider>()->isTrigger = true;
    Body& body = object.Add<Body>();
    Box("floor", {0, -3}).SetLocalScale({10, 1, 1});
    physics->gravity = {0, -10};
    for (int i = 0; i <= 400; ++i) {
        // Runs from 1 through 0 at i = 200 to -1, so the shapes shrink to nothing and come back
        // mirrored. Each third frame sets the height to 0.3, so that thin and flat forms occur as
        // well.
        const float size = float(200 - i) / 200;
        object.SetLocalScale({size, i % 3 ? size * size : 0.3f, 1});
        Step();
    }
    EXPECT_TRUE(std::isfinite(body.Position().x + body.Position().y));
    // The floor's middle is at -3: whatever its size, the body must not have fallen through.
    EXPECT_GT(body.Position().y, -3);
    // No result is expected of a place that is not a number; the step must merely come through it.
    object.SetPosition({std::nanf(""), 0});
    Step();
}

// Squeezed to a line, to which rounding gives an area.
TEST_F(PhysicsTest, AFlatBoxMayBeLargeOrFarFromItsBody) {
    Object& top = Make("top", {});
    top.Add<Body>();
    for (int i = 0; i < 100; ++i) {
        Object& flat = Object::Create("flat", &top);
        // Odd boxes are up to several hundred units from the body, even ones get a scale of 200 by
        // 300. Both make the rounding errors large.
        if (i % 2) flat.SetPosition({300 + float(i) * 0.37f, 400 - float(i) * 0.53f});
        // Parent and box are turned by different angles, so the zero height of the parent squeezes
        // the box along a slanted direction.
        flat.SetLocalEuler({0, 0, float(i)});
        flat.SetLocalScale({1, 0, 1});
        Object& box = Box("box", flat.Position().xy(), &flat);
        box.SetLocalEuler({0, 0, float(i * 7 + 1)});
        if (i % 2 == 0) box.SetLocalScale({200, 300, 1});
    }
    Step(2);
    EXPECT_EQ(Take(), "");
}

TEST_F(PhysicsTest, JointsHoldAndSpringBack) {
    physics->gravity = {0, -10};
    Body& door = Ball("door", {1, 0});
    HingeJoint& hinge = door.object.Add<HingeJoint>();
    // One to the left of the door at (1, 0), so it turns about the origin. Without another body
    // the hinge holds on to the world.
    hinge.anchor = {-1, 0};
    hinge.limited = true;
    hinge.lower = -30;
    Step(100);
    EXPECT_NEAR(hinge.Value(), -30, 1);
    EXPECT_NEAR(Distance(door.Position(), {}), 1, 0.02f);
    // Gravity now pulls along the door's rest direction, so it helps the spring to bring the angle
    // back to 0.
    physics->gravity = {10, 0};
    hinge.limited = false;
    hinge.spring = 5;
    hinge.springDamping = 1;
    Step(100);
    EXPECT_NEAR(hinge.Value(), 0, 1);
    hinge.SetEnabled(false);
    Step(50);
    // Free for a second at 10, the door falls about 5.1 to the right of where it hung.
    EXPECT_GT(door.Position().x, 4);
}

// A limp arm with a hand on a motor swings down beside its mirror image.
TEST_F(PhysicsTest, BelowAMirrorEverythingIsItsMirrorImage) {
    physics->gravity = {0, -10};
    struct Arm {
        Object& root;
        HingeJoint &hinge, &wrist;
    };
    const auto make = [](float side) {
        Object& root = Object::Create("root");
        // A side of -1 mirrors all that lies below the root. The parts get the same local poses
        // and joint settings in both arms, so a difference can only come from the mirroring.
        root.SetLocalScale({side, 1, 1});
        const auto part = [](Object& parent, Vec2 at, float degrees) -> Object& {
            Object& object = Object::Create("part", &parent);
            object.SetLocalPosition(at);
            object.SetLocalEuler({0, 0, degrees});
            // An empty mask: neighbouring parts must not push each other, nor the two arms, which
            // lie over each other once the left root has turned round.
            object.Add<BoxCollider>().collidesWith = {};
            object.Add<Body>();
            return object;
        };
        Object& shoulder = part(root, {2, 0}, 10);
        shoulder.Get<Body>()->kind = BodyKind::Kinematic;
        HingeJoint& hinge = part(root, {3, 0}, 20).Add<HingeJoint>();
        HingeJoint& wrist = part(hinge.object, {1, 0}, 15).Add<HingeJoint>();
        hinge.other = shoulder.Get<Body>();
        wrist.other = hinge.object.Get<Body>();
        hinge.anchor = {-1, 0};
        hinge.limited = wrist.limited = true;
        hinge.lower = -70;
        wrist.upper = 40;
        // The motor turns the hand until the upper limit of 40 stops it, while the arm's weight
        // takes the hinge to its lower limit of -70.
        wrist.motorSpeed = 90;
        wrist.motorStrength = 10;
        return Arm{root, hinge, wrist};
    };
    const Arm right = make(1), left = make(-1);
    const auto expectAlike = [&](float side) {
        Step(100);
        // The joint values are the same in both arms, as angles count in the object's own,
        // mirrored sense.
        EXPECT_NEAR(left.hinge.Value(), -70, 2.5f);
        EXPECT_NEAR(left.wrist.Value(), 40, 2.5f);
        const Object &hand = left.wrist.object, &model = right.wrist.object;
        const Vec3 mirror(side, 1, 1);
        EXPECT_LT(Distance(hand.Position(), model.Position() * mirror), 0.1f);
        EXPECT_LT(Distance(hand.Up(), model.Up() * mirror), 0.05f);
        EXPECT_LT(Distance(hand.Up(), hand.ToWorld().y), 1e-4f); // as it is drawn
    };
    expectAlike(-1);
    // From here the left arm must swing over to the other side, and the mirror in the check
    // becomes 1: both arms then agree without it.
    left.root.SetLocalScale(1); // turns round
    expectAlike(1);
}

TEST_F(PhysicsTest, AnchorsFollowLaterScaling) {
    physics->gravity = {0, -10};
    Object& root = Object::Create("root");
    Body &hook = Box("hook", {0, 0}, &root).Add<Body>(), &lamp = Box("lamp", {0, -2}, &root).Add<Body>();
    hook.kind = BodyKind::Kinematic;
    HingeJoint& hinge = lamp.object.Add<HingeJoint>();
    hinge.other = hook;
    // Half way between lamp and hook, at (0, -1). After scaling by 2 it must be at (0, -2) with
    // the lamp at (0, -4); an anchor of the old length would pull the lamp out of its place.
    hinge.anchor = {0, 1};
    Step(5);
    root.SetLocalScale(2);
    Step(50);
    EXPECT_LT(Distance(lamp.Position(), {0, -4}), 0.02f);
}

TEST_F(PhysicsTest, APileFallsAlikeWhateverFellBeforeIt) {
    const auto places = [&](int count) {
        // The fixture has switched gravity off; this brings the default back, without which
        // nothing would fall.
        physics->ResetSettings();
        Object& game = Object::Create("game");
        Box("floor", {0, -3}, &game).SetLocalScale({20, 1, 1});
        // The pieces are 0.9 apart but 1 wide, so neighbours start with an overlap, and the result
        // depends on the order in which the solver takes the contacts.
        for (int i = 0; i < count; ++i)
            Box("piece", {float(i % 5) * 0.9f, float(i) * 0.4f}, &game).Add<Body>();
        Step(150);
        std::vector<float> found;
        for (Object& piece : game.Children())
            found.insert(found.end(), {piece.Position().x, piece.Position().y});
        game.DestroyNow();
        return found;
    };
    const std::vector<float> first = places(30);
    places(50);
    // Compares the floats exactly. The larger pile in between must leave nothing behind that
    // changes that order.
    EXPECT_EQ(places(30), first);
}

TEST_F(PhysicsTest, SubStepsStiffenAChainAndLeaveForcesAlone) {
    const auto worstSag = [&](int subSteps) {
        physics->ResetSettings();
        EXPECT_EQ(physics->subSteps, 1);
        if (subSteps > 1) physics->subSteps = subSteps;
        Object& chain = Object::Create("chain");
        Ref<Body> last;
        for (int i = 0; i < 5; ++i) {
            Object& link = Box("link", {float(i), 0}, &chain);
            HingeJoint& hinge = link.Add<HingeJoint>();
            // Hangs the link on the one before it and remembers its own body for the next. For the
            // first link the reference is still empty, so that one is fixed to the world.
            hinge.other = std::exchange(last, link.Add<Body>());
            hinge.anchor = {-0.5f, 0};
            hinge.limited = true;
        }
        // A heavy last link at the far end loads the whole chain, which is hard on a solver with
        // few steps.
        last->mass = 5;
        float sag = 0;
        for (int i = 0; i < 100; ++i) {
            Step();
            for (const Object& link : chain.Children())
                sag = std::max(sag, std::abs(link.Get<HingeJoint>()->Value()));
        }
        chain.DestroyNow();
        return sag;
    };
    EXPECT_GT(worstSag(1), 10);
    EXPECT_LT(worstSag(10), 3);

    physics->gravity = {};
    Body& ball = Ball("ball", {});
    // The ten sub-steps are still set. 50 * 0.02 / 1 gives a speed of 1 only if the push lasts for
    // the whole step and ends with it; applied in full in each sub-step of unchanged length it
    // would give 10.
    ball.Push({50, 0});
    Step(2);
    EXPECT_NEAR(ball.velocity.x, 1, 1e-4f);
}

TEST_F(PhysicsTest, ContinuousBodiesNeverSkipAThinTrigger) {
    for (const bool isArrowTheTrigger : {false, true})
        for (float start = -2; start < -1.4f; start += 0.05f) {
            Object& line = Box("line", {0, 0});
            line.Get<BoxCollider>()->size = {0.15f, 4};
            Body& arrow = Ball("arrow", {start, 0}, 0.05f);
            (isArrowTheTrigger ? arrow.object : line).Get<Collider>()->isTrigger = true;
            arrow.continuous = true;
            arrow.velocity = {30, 0};
            // A place far from the line, so that the check below also fails if the reaction never
            // ran.
            Vec2 point(9, 9);
            line.Get<Listener>()->reaction = [&](const Contact& contact) { point = contact.point; };
            Step(8);
            EXPECT_EQ(Take(), "line>arrow arrow>line line<arrow arrow<line ") << start;
            // The centres are at most 0.075 + 0.05 = 0.125 apart in x as the two touch, so the
            // point must lie at the line and not where the step ended.
            EXPECT_LT(point.Length(), 0.13f);
            arrow.object.DestroyNow();
            line.DestroyNow();
        }
}

// ---- What is drawn ----

TEST_F(PhysicsTest, ABodyTakesItsTruePoseToANewParent) {
    Object& trunk = Make("trunk", {0, 3});
    trunk.SetEuler({0, 0, 40});
    Body& knife = Ball("knife", {});
    knife.kind = BodyKind::Kinematic;
    knife.MoveTo({0, 2});
    // A frame longer than one step: the body has reached (0, 2), but the object is drawn on its
    // way there. The assertion makes sure of that lag, without which the test would show nothing.
    world.Frame(0.025f);
    ASSERT_LT(knife.object.Position().y, 1.9f);
    knife.object.SetParent(&trunk);
    trunk.SetPosition({1, 3});
    for (int i = 0; i < 5; ++i) {
        world.Frame(0.01f);
        // The trunk moved by 1, so (0, 2) becomes (1, 2). Had the new parent taken over the drawn
        // pose, the knife would be stuck short of it.
        EXPECT_LT(Distance(knife.object.Position(), {1, 2}), 1e-4f);
    }
    EXPECT_LT(Distance(knife.Position(), {1, 2}), 1e-4f);
}

TEST_F(PhysicsTest, MotionIsEvenAtAnyRateAndCodeMayMoveTheObjectMeanwhile) {
    Body& body = Ball("ball", {0, 0});
    body.velocity = {6, 0};
    world.RunFor(0.2f, 1.0f / 144);
    float last = body.object.Position().x;
    for (int i = 0; i < 50; ++i) {
        world.Frame(1.0f / 144);
        // A step moves the ball by 0.12, a frame of 1/144 by about 0.042. The drawn position must
        // advance evenly and not in jumps of whole steps.
        EXPECT_NEAR(body.object.Position().x - last, 6.0f / 144, 1e-3f);
        last = body.object.Position().x;
        body.object.SetEuler({0, 0, float(i)}); // turning it must not hold it up
    }
    // The body may be up to one step, 0.12, away from the clock's time.
    EXPECT_NEAR(body.Position().x, 6 * world.clock.now, 0.13f);
    // The last turn by code was to 49 degrees, and it must have reached the body.
    EXPECT_NEAR(body.Angle(), 49, 0.01f);
    body.velocity = {0, 6};
    const float x = body.Position().x, y = body.Position().y;
    for (int i = 1; i <= 144; ++i) { // code leads x, physics goes on with y
        body.object.SetPosition({x + float(i) / 144, body.object.Position().y});
        world.Frame(1.0f / 144);
    }
    EXPECT_NEAR(body.Position().x, x + 1, 1e-3f);
    EXPECT_NEAR(body.Position().y, y + 6, 0.13f);
    body.object.SetPosition({-5, 1});
    // Asks before any frame has run, so the query itself must take the new place into account.
    EXPECT_EQ(physics->Ray({-5, 5}, {0, -1}).collider, body.object.Get<Collider>());
    world.Frame(0.001f);
    // The object must appear at the new place and not glide there from the old one.
    EXPECT_NEAR(body.object.Position().x, -5, 0.13f);
}

// ---- Questions ----

TEST_F(PhysicsTest, QueriesSeeWhatCodeHasJustDone) {
    Object &a = Box("a", {1, 0}), &b = Box("b", {3, 0}), &c = Box("c", {5, 0});
    b.Get<Collider>()->isTrigger = true;
    c.SetLayer(LayerNamed("IgnoreRays"));
    const LayerMask all = LayerMask::All();
    // c is missing because the default filter leaves out its layer; b is found although it is a
    // trigger.
    EXPECT_EQ(Names(physics->RayAll({0, 0}, {1, 0})), "ab");
    EXPECT_EQ(Names(physics->RayAll({9, 0}, {-1, 0}, Physics::UNLIMITED, all)), "cba");
    // b begins at 2.5, just beyond this length.
    EXPECT_EQ(Names(physics->RayAll({0, 0}, {1, 0}, 2.4f)), "a");
    EXPECT_EQ(Names(physics->RayAll({1, 0}, {1, 0})), "ab"); // starts inside a
    EXPECT_EQ(physics->Ray({1, 0}, {1, 0}).distance, 0);
    EXPECT_EQ(Names(physics->RayAll({1, 0}, {1, 0}, 9, &a)), "b");
    // Without length or direction the ray is a point, and finds what contains its start.
    EXPECT_EQ(Names(physics->RayAll({1, 0}, {1, 0}, 0)), "a");
    EXPECT_EQ(Names(physics->RayAll({1, 0}, {0, 0})), "a");
    EXPECT_FALSE(physics->Ray({0, 2}, {1, 0}));

    const RayHit hit = physics->CastCircle({0, 0.9f}, 0.5f, {1, 0});
    EXPECT_EQ(hit.collider, a.Get<Collider>());
    // The circle passes 0.4 above the corner (0.5, 0.5). Its centre is then sqrt(0.25 - 0.16) =
    // 0.3 before it, at 0.2.
    EXPECT_NEAR(hit.distance, 0.5f - 0.3f, 1e-3f); // the circle's side meets the corner
    // At 1.2 the circle's lowest point is 0.7, above the box's top at 0.5.
    EXPECT_FALSE(physics->CastCircle({0, 1.2f}, 0.5f, {1, 0}));

    a.SetPosition({3, 0.9f});
    EXPECT_EQ(Names(physics->RayAll({0, 0}, {1, 0})), "b");
    // a now spans 0.4 to 1.4 in height and b -0.5 to 0.5, so 0.45 lies in both; the older comes
    // first.
    EXPECT_EQ(Names(physics->AtPoint({3, 0.45f})), "ab");
    EXPECT_EQ(Names(physics->InCircle({3, -1}, 0.6f)), "b");
    // The box spans 3.4 to 4.6 and catches the last tenth of b and the first of c.
    EXPECT_EQ(Names(physics->InBox({4, 0}, {1.2f, 0.1f}, 0, all)), "bc");
    // Overlaps ignore depth, picking does not: at -2 b is nearer to the start at -10 than a.
    b.SetPosition({3, 0, -2});
    EXPECT_EQ(Names(physics->Under({3, 0.45f, -10}, {0, 0, 1})), "ba");
    b.SetPosition({3, 0, 0});
    c.SetPosition({3, 0, 0});
    // At equal depth the youngest comes first, the reverse of the overlap queries. a is not met,
    // as it begins at 0.4.
    EXPECT_EQ(Names(physics->Under({3, 0, -10}, {0, 0, 1}, all)), "cb");
    // The object goes at the end of a frame, and none runs here, yet queries must leave it out at
    // once.
    b.Destroy();
    EXPECT_EQ(Names(physics->AtPoint({3, 0}, all)), "c");
    c.SetActive(false);
    EXPECT_TRUE(physics->AtPoint({3, 0}, all).empty());
}

// ---- The same again ----

TEST(PhysicsRepeats, BitForBit) {
    std::vector<std::unique_ptr<char[]>> clutter; // other addresses every time
    // Builds the same scene in a new world. The round changes nothing but the sizes of the
    // clutter, so an order that depends on addresses would show up as a difference between the
    // runs.
    const auto run = [&](int round) {
        World world;
        heard.clear();
        Object::Create("floor").Add<BoxCollider>().size = {20, 1};
        for (int i = 0; i < 60; ++i) {
            clutter.push_back(std::make_unique<char[]>(std::size_t(round * 97 + i * 13 % 400 + 1)));
            Object& object = Object::Create("piece" + std::to_string(i));
            object.SetPosition({float(i % 7) * 0.9f - 3, 1 + float(i) * 0.3f});
            if (i % 2)
                object.Add<CircleCollider>();
            else
                object.Add<PolygonCollider>();
            // Some triggers among the solid pieces, so that the order of both kinds of calls goes
            // into the result.
            if (i % 10 == 0) object.Get<Collider>()->isTrigger = true;
            object.Add<Listener>();
            object.Add<Body>();
        }
        world.RunFor(3);
        // The second hash covers what the first may not show: the same final state reached with
        // calls in another order.
        return std::pair(world.StateHash(), std::hash<std::string>()(heard));
    };
    const auto first = run(0);
    EXPECT_EQ(run(1), first);
    EXPECT_EQ(run(5), first);
}
