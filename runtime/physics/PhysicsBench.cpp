// What our layer costs beside the bare solver: 200 balls and boxes that a turning paddle never lets rest.
#include "runtime/object/Describe.h"
#include "runtime/physics/Body.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics/Physics.h"

#include <benchmark/benchmark.h>
#include <box2d/box2d.h>

namespace {
// Both benchmarks use these numbers, so that their scenes stay comparable; a change to the layout
// belongs here and not in one of them.
constexpr int PIECES = 200;
constexpr float PADDLE_SPEED = 60; // degrees a second
constexpr float STEP = 0.02f;

struct Wall {
    Vec2 at, size;
};
constexpr Wall WALLS[] = {{{0, -8}, {18, 1}}, {{0, 12}, {18, 1}}, {{-8, 2}, {1, 20}}, {{8, 2}, {1, 20}}};
// Fourteen columns 1 apart and rows 0.9 apart, so pieces 0.7 across start clear of one another.
// Piece 0 is at (-6.5, -5); piece 199 has row 199 / 14 = 14 and column 3, which gives (-3.5, 7.6),
// still within the walls.
Vec2 PlaceOf(int i) { return {float(i % 14) - 6.5f, float(i / 14) * 0.9f - 5}; }

void OurLayer(benchmark::State& state) {
    World world;
    for (const Wall& wall : WALLS) {
        Object& object = Object::Create("wall");
        object.SetPosition(wall.at);
        object.Add<BoxCollider>().size = wall.size;
    }
    Object& paddle = Object::Create("paddle");
    paddle.Add<BoxCollider>().size = {12, 0.5f};
    Body& motor = paddle.Add<Body>();
    motor.kind = BodyKind::Kinematic;
    motor.angularVelocity = PADDLE_SPEED;
    for (int i = 0; i < PIECES; ++i) {
        Object& object = Object::Create("piece");
        object.SetPosition(PlaceOf(i));
        if (i % 2)
            object.Add<CircleCollider>().radius = 0.35f;
        else
            object.Add<BoxCollider>().size = {0.7f, 0.7f};
        object.Add<Body>();
    }
    // Five seconds at 0.02 are 250 untimed frames, as many as the bare solver's warm-up steps.
    world.RunFor(5, STEP);
    for (auto _ : state) world.Frame(STEP);
}
BENCHMARK(OurLayer)->Unit(benchmark::kMicrosecond);

void BareSolver(benchmark::State& state) {
    b2World world({0, -9.81f});
    // CreateFixture clones the shape, so the caller may reshape one box for walls, paddle and
    // pieces.
    const auto add = [&](b2BodyType type, Vec2 at, const b2Shape& shape) -> b2Body& {
        b2BodyDef body;
        body.type = type;
        body.position = {at.x, at.y};
        body.angularDamping = 0.05f;
        b2FixtureDef fixture;
        fixture.shape = &shape;
        fixture.friction = 0.4f;
        fixture.density = 1;
        b2Body& made = *world.CreateBody(&body);
        made.CreateFixture(&fixture);
        if (type != b2_dynamicBody) return made;
        // GetInertia() / GetMass() is the inertia for one unit of mass. Setting it with mass 1
        // makes balls and boxes weigh the same whatever their area.
        b2MassData mass = {1, {0, 0}, made.GetInertia() / made.GetMass()};
        made.SetMassData(&mass);
        return made;
    };
    b2PolygonShape box;
    b2CircleShape circle;
    circle.m_radius = 0.35f;
    for (const Wall& wall : WALLS) {
        box.SetAsBox(wall.size.x / 2, wall.size.y / 2);
        add(b2_staticBody, wall.at, box);
    }
    // SetAsBox takes half sizes: 12 by 0.5 becomes 6 and 0.25.
    box.SetAsBox(6, 0.25f);
    add(b2_kinematicBody, {0, 0}, box).SetAngularVelocity(PADDLE_SPEED * DEGREES_TO_RADIANS);
    box.SetAsBox(0.35f, 0.35f);
    for (int i = 0; i < PIECES; ++i)
        add(b2_dynamicBody, PlaceOf(i), i % 2 ? static_cast<const b2Shape&>(circle) : box);
    for (int i = 0; i < 250; ++i) world.Step(STEP, 8, 3);
    for (auto _ : state) world.Step(STEP, 8, 3);
}
BENCHMARK(BareSolver)->Unit(benchmark::kMicrosecond);
} // namespace
