#include "runtime/physics/Joint.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Simulation.h"

DESCRIBE(HingeJoint, Component) {
    FIELDS(anchor, bodiesCollide, limited, lower, upper);
    FIELDS(spring, springDamping, motorSpeed, motorStrength);
    MAY_BE_NONE(other);
}

// Well above the rounding noise of a pose.
static constexpr float ANCHOR_TOLERANCE = 1e-3f;

void HingeJoint::OnEnabled() { physics->simulation_->joints.push_back(this); }

void HingeJoint::OnDisabled() {
    Simulation& simulation = *physics->simulation_;
    std::erase(simulation.joints, this);
    Drop(simulation);
}

void HingeJoint::Drop(Simulation& simulation) {
    for (b2Joint** joint : {&solver_, &solverSpring_})
        if (*joint) simulation.world.DestroyJoint(std::exchange(*joint, nullptr));
}

void HingeJoint::Sync(Simulation& simulation) {
    const Body* body = Body::Above(object);
    b2Body* to = body ? body->solver_ : nullptr;
    // One that was tied to a body which is gone holds on to nothing, not to the world.
    b2Body* from = other ? other->solver_ : other.Raw() ? nullptr : simulation.ground;
    const bool hasSpring = spring > 0;
    if (solver_ && (solver_->GetBodyA() != from || solver_->GetBodyB() != to || hasSpring != !!solverSpring_))
        Drop(simulation);
    if (!from || !to || from == to) return;

    const Vec2 point = body->PointToOwn(object.PointToWorld(anchor).xy());
    const Vec3 axes = MirrorOf(object);
    const float mirror = axes.x * axes.y, angle = to->GetAngle() - from->GetAngle();
    if (!hasZero_ || other.Raw() != zeroWith_.Raw()) {
        zeroScale_ = other ? other->object.WorldScale().xy() : Vec2(1, 1);
        if (zeroScale_.x == 0 || zeroScale_.y == 0) return; // it has no pose until it grows
        hasZero_ = true;
        zeroWith_ = other;
        zeroAnchor_ = FromSolver(from->GetLocalPoint(to->GetWorldPoint(ToSolver(point))));
        zeroAngle_ = angle;
        mirror_ = mirror;
    }
    const Vec2 fromAnchor = zeroAnchor_ * OtherGrowth();
    if (solver_ && mirror == mirror_ && Distance(fromAnchor, fromAnchor_) < ANCHOR_TOLERANCE &&
        Distance(point, toAnchor_) < ANCHOR_TOLERANCE)
        return;

    // The solver cannot move a joint's anchors, so it gets a new joint.
    Drop(simulation);
    fromAnchor_ = fromAnchor;
    toAnchor_ = point;
    // Mirrored anew, each body has taken the short way to its new angle: whole turns may lie between.
    if (std::exchange(mirror_, mirror) != mirror)
        zeroAngle_ = angle - std::remainder(angle + zeroAngle_, 2 * PI);
    const auto tie = [&](auto definition) {
        definition.bodyA = from;
        definition.bodyB = to;
        definition.localAnchorA = ToSolver(fromAnchor_);
        definition.localAnchorB = ToSolver(toAnchor_);
        definition.referenceAngle = zeroAngle_;
        definition.collideConnected = bodiesCollide;
        definition.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
        return simulation.world.CreateJoint(&definition);
    };
    solver_ = tie(b2RevoluteJointDef());
    b2WeldJointDef soft;
    soft.stiffness = 1;
    if (hasSpring) solverSpring_ = tie(soft);
}

Vec2 HingeJoint::OtherGrowth() const {
    if (!other) return {1, 1};
    const Vec3 scale = other->object.WorldScale();
    return {scale.x / zeroScale_.x, scale.y / zeroScale_.y};
}

float HingeJoint::Value() const {
    return solver_ ? static_cast<b2RevoluteJoint*>(solver_)->GetJointAngle() * RADIANS_TO_DEGREES * mirror_
                   : 0;
}

// What it takes to turn a body about a point of its own; 0 for one that does not give way.
static float InertiaAbout(const b2Body& body, b2Vec2 point) {
    const b2Vec2 center = body.GetLocalCenter();
    return body.GetInertia() + body.GetMass() * (b2DistanceSquared(center, point) - b2Dot(center, center));
}

void HingeJoint::BeforeStep() {
    if (!solver_) return;
    auto& joint = *static_cast<b2RevoluteJoint*>(solver_);
    joint.EnableLimit(limited);
    const float toSolver = DEGREES_TO_RADIANS * mirror_;
    const auto [least, most] = std::minmax({lower * toSolver, upper * toSolver});
    joint.SetLimits(least, most);
    joint.EnableMotor(motorStrength > 0);
    joint.SetMotorSpeed(motorSpeed * toSolver);
    joint.SetMaxMotorTorque(motorStrength);
    if (!solverSpring_) return;
    auto& soft = *static_cast<b2WeldJoint*>(solverSpring_);
    const float a = InertiaAbout(*joint.GetBodyA(), joint.GetLocalAnchorA()),
                b = InertiaAbout(*joint.GetBodyB(), joint.GetLocalAnchorB());
    const float inertia = a == 0 ? b : b == 0 ? a : a * b / (a + b); // both together
    const float rate = 2 * PI * spring;
    soft.SetStiffness(std::max(inertia * rate * rate, 1e-6f)); // with 0 it would be stiff
    soft.SetDamping(2 * inertia * springDamping * rate);
}
