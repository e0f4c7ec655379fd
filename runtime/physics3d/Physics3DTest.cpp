/*
 * Runs small worlds frame by frame and checks both where bodies end up and which contact callbacks
 * were heard. Make gives each object a listener that appends to one shared string, so a single
 * comparison covers the callbacks, their receivers and their order. Take returns that string and
 * empties it for the next check. Further tests cover forces, invalid numbers, drawing between
 * steps, frame rates and raycasts.
 */
#include "runtime/physics3d/Physics3D.h"
#include "runtime/object/Describe.h"
#include "runtime/physics3d/Contact3D.h"

#include <gtest/gtest.h>

namespace {
std::string heard; // what was told, in order

// Writes down what it hears as receiver, kind and other, and does something the first time.
struct Listener3D : Component, ContactListener3D {
    Callback<void(const Contact3D&)> reaction;

    // "a+b " means that a was told of the beginning of a collision with b.
    void Hear(const char* what, const Contact3D& contact) {
        heard += object.name + what + contact.other.object.name + " ";
        // Emptied before it is called, so that it runs just once.
        if (reaction) std::exchange(reaction, nullptr)(contact);
    }
    void OnCollisionBegan3D(const Contact3D& contact) override { Hear("+", contact); }
    void OnCollisionStayed3D(const Contact3D& contact) override { Hear("=", contact); }
    void OnCollisionEnded3D(const Contact3D& contact) override { Hear("-", contact); }
    void OnTriggerEntered3D(const Contact3D& contact) override { Hear(">", contact); }
    void OnTriggerStayed3D(const Contact3D& contact) override { Hear("~", contact); }
    void OnTriggerLeft3D(const Contact3D& contact) override { Hear("<", contact); }
};
DESCRIBE(Listener3D, Component) {}

// Returns the collider, from which a test reaches the object and the listener on it.
template <class Shape> Shape& Make(const char* name, Vec3 at, Object* parent = nullptr) {
    Object& object = Object::Create(name, parent);
    object.SetPosition(at);
    object.Add<Listener3D>();
    return object.Add<Shape>();
}
Body3D& Ball(const char* name, Vec3 at) { return Make<SphereCollider>(name, at).object.Add<Body3D>(); }

struct Physics3DTest : testing::Test {
    World world;
    // The world is a member and so exists before this body runs, which the settings need because
    // they are kept per world. The string is global and would carry over from the test before.
    Physics3DTest() {
        heard.clear();
        physics3D->gravity = {};
    }
    std::string Take() { return std::exchange(heard, ""); }
    void Step(int count = 1) {
        for (int i = 0; i < count; ++i) world.Frame(0.02f);
    }
};
#define EXPECT_AT(a, b, within) EXPECT_LT(Distance(a, b), within) << (a).x << " " << (a).y << " " << (a).z
} // namespace

// Goes through all nine pairings of no body, kinematic and dynamic, each with and without a
// trigger.
TEST_F(Physics3DTest, EverythingThatMeetsTellsOfIt) {
    enum Mover { Nothing, Kinematic, Dynamic };
    for (const Mover a : {Nothing, Kinematic, Dynamic})
        for (const Mover b : {Nothing, Kinematic, Dynamic})
            for (const bool isTrigger : {false, true}) {
                SCOPED_TRACE(testing::Message() << a << " with " << b << ", trigger " << isTrigger);
                Collider3D &one = Make<BoxCollider3D>("a", {}), &two = Make<SphereCollider>("b", {0, 0, 5});
                one.isTrigger = isTrigger;
                // Nothing is 0, so it adds no body and the collider stands alone.
                if (a) one.object.Add<Body3D>().kind = a == Dynamic ? BodyKind::Dynamic : BodyKind::Kinematic;
                if (b) two.object.Add<Body3D>().kind = b == Dynamic ? BodyKind::Dynamic : BodyKind::Kinematic;
                Step(2);
                EXPECT_EQ(Take(), "");
                // The half box and the radius add up to 1, so at a distance of 0.7 they overlap by
                // 0.3.
                two.object.SetPosition({0, 0, 0.7f});
                Step();
                // The new size makes the solver rebuild the body, but pairs are told apart by
                // collider ids, so the contact lasts and the second step tells "stayed".
                two.object.SetLocalScale(1.1f); // neither ends nor begins anything
                Step();
                EXPECT_EQ(Take(), isTrigger ? "a>b b>a a~b b~a " : "a+b b+a a=b b=a ");
                // The second object moves only if it is dynamic and no trigger is involved. The
                // 0.01 above 0.7 allows for rounding.
                const bool isPushed = !isTrigger && b == Dynamic;
                EXPECT_EQ(two.object.Position().z > 0.71f, isPushed);
                two.object.SetPosition({0, 0, 5});
                // The first step tells the end, and the second shows that it is told once.
                Step(2);
                EXPECT_EQ(Take(), isTrigger ? "a<b b<a " : "a-b b-a ");
                one.object.DestroyNow();
                two.object.DestroyNow();
            }
}

TEST_F(Physics3DTest, WhoeverComesFirstHasItAloneAndEveryBeginningEnds) {
    Collider3D& cheese = Make<BoxCollider3D>("c", {});
    cheese.isTrigger = true;
    // Both balls overlap the box, which reaches to 0.5, while they are 1.2 apart and do not touch
    // each other.
    Body3D& first = Ball("a", {-0.6f, 0, 0});
    Ball("b", {0.6f, 0, 0});
    first.object.Get<Listener3D>()->reaction = [&](const Contact3D&) { cheese.object.Destroy(); };
    Step(3);
    // c hears first and destroys itself. a still hears of that same pair, b's contact with c never
    // begins, and a alone hears the end.
    EXPECT_EQ(Take(), "c>a a>c a<c ");

    Collider3D& fog = Make<SphereCollider>("f", {-1.2f, 0, 0});
    fog.isTrigger = true;
    Step();
    // Switched off and on between two steps, it gets a new id: the old contact ends and a new one
    // begins, although nothing moved.
    fog.SetEnabled(false);
    fog.SetEnabled(true);
    Step();
    // Without layers it meets nothing, which ends the contact while both are still there.
    fog.collidesWith = {};
    Step(2);
    EXPECT_EQ(Take(), "a>f f>a a<f f<a a>f f>a a<f f<a ");
}

TEST_F(Physics3DTest, BallsBounceAndTellHowTheyMet) {
    // The surfaces are 1.03 apart and a covers 0.1 per step, so they meet after about ten of the
    // 25 steps.
    Body3D &a = Ball("a", {}), &b = Ball("b", {0, 0, 2.03f});
    a.object.Get<Collider3D>()->bounce = 1;
    a.Kick({0, 0, 5});
    // Seen from b: a approaches at 5 along +z, the normal points from a to b, and the contact lies
    // near b's surface at 2.03 - 0.5 = 1.53.
    b.object.Get<Listener3D>()->reaction = [&](const Contact3D& contact) {
        EXPECT_EQ(contact.otherBody, &a);
        EXPECT_AT(contact.velocity, Vec3(0, 0, 5), 1e-3f);
        EXPECT_AT(contact.normal, Vec3(0, 0, 1), 1e-3f);
        EXPECT_AT(contact.point, Vec3(0, 0, 1.55f), 0.1f);
    };
    Step(25);
    EXPECT_TRUE(Take().starts_with("a+b b+a "));
    // Equal masses with a bounce of 1 exchange their velocities. The 1 of a is enough, as the
    // greater bounce counts.
    EXPECT_AT(a.velocity, Vec3(), 0.01f);
    EXPECT_AT(b.velocity, Vec3(0, 0, 5), 0.01f);
}

TEST_F(Physics3DTest, ThingsComeToRestOnTheGround) {
    physics3D->ResetSettings();
    Make<GroundCollider>("g", {0, -1, 0});
    Body3D& ball = Ball("b", {3, 2, 0});
    Body3D& crate = Make<BoxCollider3D>("c", {0, 2, 0}).object.Add<Body3D>();
    crate.object.SetEuler({20, 0, 10});
    // A body with its colliders below it, off its own origin; the trigger carries nothing.
    Body3D& pair = Object::Create("p").Add<Body3D>();
    pair.object.Add<Listener3D>();
    Make<SphereCollider>("t", {6, 0, 0}, &pair.object).isTrigger = true;
    Make<SphereCollider>("l", {6, 1, 0}, &pair.object);
    Make<BoxCollider3D>("r", {8, 1, 0}, &pair.object);
    Step(200);
    Take();
    Step();
    // Pairs come in the order in which their colliders were switched on: g, b, c, t, l, r. Where a
    // collider belongs to p, p hears too, right after the collider's own object.
    EXPECT_EQ(Take(), "g=b b=g g=c c=g g~t t~g p~g g=l l=g p=g g=r r=g p=g ");
    // The ground is at -1, and half a unit above it makes -0.5. The tilted crate has to fall flat
    // to get there.
    EXPECT_AT(ball.Position(), Vec3(3, -0.5f, 0), 0.02f);
    EXPECT_NEAR(crate.Position().y, -0.5f, 0.02f);
    EXPECT_GT(crate.object.Up().y, 0.999f);
    EXPECT_AT(crate.velocity, Vec3(), 0.01f);
    // l and r start at y = 1 and come to rest at -0.5, so their body sinks by 1.5. The trigger
    // ends up below the surface without holding it up.
    EXPECT_AT(pair.Position(), Vec3(0, -1.5f, 0), 0.1f);
}

TEST_F(Physics3DTest, ForcesActWithOrWithoutAShape) {
    // A body without colliders is not handed to Bullet, yet has to arrive at the same numbers.
    auto& shapeless = Object::Create("b").Add<Body3D>();
    for (Body3D* body : {&Ball("a", {}), &shapeless}) {
        body->mass = 2;
        body->freezeY = true;
        // A force of 100 on a mass of 2 for one step of 0.02 gives a velocity of 1. The second
        // step shows that the push does not act again, and y is frozen.
        body->Push({100, 100, 0});
        Step(2);
        EXPECT_AT(body->velocity, Vec3(1, 0, 0), 1e-4f);
        // A drag of 1 over 50 steps, one second, leaves about 1/e, or 0.37.
        body->drag = 1;
        Step(50);
        EXPECT_NEAR(body->velocity.x, 0.37f, 0.01f);
        body->Stop();
    }
    // A ball of mass 1 and radius 0.5 has an inertia of 0.1.
    Body3D& ball = Ball("c", {9, 9, 9});
    ball.angularDrag = 0;
    // An impulse of 0.2 at 0.5 above the centre gives 0.1 of spin impulse. Divided by the inertia
    // of 0.1 that is one radian per second, and so one radian after 50 steps.
    ball.KickAt({0, 0, 0.2f}, {9, 9.5f, 9});
    Step(50);
    EXPECT_AT(ball.angularVelocity, Vec3(RADIANS_TO_DEGREES, 0, 0), 0.01f);
    EXPECT_NEAR(ball.Rotation().Euler().x, RADIANS_TO_DEGREES, 0.1f);
}

TEST_F(Physics3DTest, ADivisionByZeroStopsNobodyElse) {
    physics3D->ResetSettings();
    Make<GroundCollider>("g", {0, -1, 0});
    std::vector<Body3D*> balls;
    // Balls of diameter 1 placed 1 apart touch, so a bad number in one could spread to its
    // neighbours through the solver.
    for (int i = 0; i < 10; ++i) balls.push_back(&Ball("b", {float(i), 0, 0}));
    Step();
    const float none = std::nanf("");
    for (int mistake = 0; mistake < 4; ++mistake) {
        Body3D& ball = *balls[4];
        if (mistake == 0) ball.velocity.y = none;
        if (mistake == 1) ball.angularVelocity.y = none;
        if (mistake == 2) ball.KickAt({none, 0, 0}, {});
        if (mistake == 3) ball.PushAt({none, 0, 0}, {});
        Step(5);
        // Sums of lengths are enough here: one component that is not finite makes the whole sum
        // so. The ball with the mistake is checked as well.
        for (Body3D* each : balls)
            ASSERT_TRUE(std::isfinite(each->Position().Length() + each->velocity.Length())) << mistake;
    }
}

TEST_F(Physics3DTest, CodeMovesOneCoordinateAndLeavesTheOthersToPhysics) {
    Body3D& ball = Ball("a", {});
    ball.velocity = {0, 0, 10};
    world.Frame(0.05f);
    // Two steps of 0.02 fit into 0.05 and bring the body to 0.2 and then 0.4. The remaining 0.01
    // is half a step, so 0.3 is drawn.
    EXPECT_NEAR(ball.object.Position().z, 0.3f, 1e-4f); // half way through the second step
    ball.object.SetPosition({7, 0, ball.object.Position().z});
    // x was changed and is taken over. z was written back as drawn, 0.3, so the body keeps its own
    // 0.4.
    EXPECT_AT(ball.Position(), Vec3(7, 0, 0.4f), 1e-4f);
    // A kinematic body pushes it along.
    ball.Stop();
    // Its front starts at 6.4, just short of the ball's edge at 6.5. One second later the front is
    // at 7.4, which puts the ball's centre at 7.9.
    Body3D& plough = Make<BoxCollider3D>("p", {5.9f, 0, 0.4f}).object.Add<Body3D>();
    plough.kind = BodyKind::Kinematic;
    plough.velocity = {1, 0, 0};
    Step(50);
    EXPECT_NEAR(plough.Position().x, 6.9f, 1e-3f);
    EXPECT_NEAR(ball.Position().x, 7.9f, 0.05f);
}

TEST(Physics3DRunTest, AHeapFallsAlikeAtAnyFrameRate) {
    const auto run = [](float frame) {
        World world;
        Make<GroundCollider>("g", {});
        std::vector<Body3D*> bodies;
        for (int i = 0; i < 20; ++i) {
            const Vec3 at(std::sin(float(i)), float(1 + i), std::cos(float(i)) / 2);
            bodies.push_back(i % 2 ? &Ball("b", at) : &Make<BoxCollider3D>("c", at).object.Add<Body3D>());
        }
        world.RunFor(3, frame);
        // Three seconds are a whole number of steps, so rounding in the summed frames could leave
        // one run a step behind. Another 0.01 carries both past that boundary.
        world.Frame(0.01f);
        std::vector<float> places;
        for (Body3D* body : bodies) places.push_back(body->Position().x);
        return places;
    };
    // Compared exactly: both runs must take the same steps on the same numbers, whatever the
    // frames between them.
    EXPECT_EQ(run(1.0f / 30), run(1.0f / 120));
}

TEST_F(Physics3DTest, RaysHitTheNearestShape) {
    Make<GroundCollider>("g", {0, -2, 0});
    // The largest scale, 2, makes the radius 1, so a ray along z enters at 4.
    Make<SphereCollider>("s", {0, 0, 5}).object.SetLocalScale({1, 2, 1});
    Object& box = Make<BoxCollider3D>("b", {0, 0, 9}).object;
    // The long side, scaled to 4 along its own x, now lies along z: the box spans z from 7 to 11
    // and x from -0.5 to 0.5.
    box.SetEuler({0, 90, 0});
    box.SetLocalScale({4, 1, 1});
    box.SetLayer(LayerNamed("Wall"));
    // Rows without a name expect a miss. Their point and normal are left at zero, as in an empty
    // hit.
    const struct {
        Vec3 from, direction;
        float length;
        PhysicsFilter filter;
        std::string name;
        Vec3 point, normal;
    } cases[] = {
        {{}, {0, 0, 2}, 100, {}, "s", {0, 0, 4}, {0, 0, -1}},
        {{}, {0, 0, 1}, 3.9f, {}, ""},
        {{}, {0, 0, -1}, 100, {}, ""},
        {{}, {0, 0, 1}, 100, LayerMask::Of({"Wall"}), "b", {0, 0, 7}, {0, 0, -1}},
        {{3, 0, 10}, {-1, 0, 0}, 100, {}, "b", {0.5f, 0, 10}, {1, 0, 0}},
        {{3, 0, 10}, {-1, 0, 1}, 100, {}, ""},
        {{0, 0, 5}, {1, 0, 0}, 100, {}, "s", {0, 0, 5}, {-1, 0, 0}},
        {{0, 0, 9}, {1, -1, 0}, 100, &box, "g", {2, -2, 9}, {0, 1, 0}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(&row - cases);
        const RayHit3D hit = physics3D->Ray(row.from, row.direction, row.length, row.filter);
        EXPECT_EQ(hit ? hit.collider->object.name : "", row.name);
        EXPECT_AT(hit.point, row.point, 1e-3f);
        EXPECT_AT(hit.normal, row.normal, 1e-3f);
    }
}
