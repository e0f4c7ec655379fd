#include "runtime/physics/Joint.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Simulation.h"

DESCRIBE(Joint, Component) {
    FIELDS(anchor, bodiesCollide, limited, lower, upper);
    FIELDS(spring, springDamping, motorSpeed, motorStrength);
    MAY_BE_NONE(other);
}
DESCRIBE(HingeJoint, Joint) {}
DESCRIBE(SliderJoint, Joint) { FIELDS(direction); }

// Well above the rounding noise of a pose.
static constexpr float AnchorTolerance = 1e-3f;

void Joint::OnEnabled() { physics->simulation_->joints.push_back(this); }

void Joint::OnDisabled() {
    Simulation& simulation = *physics->simulation_;
    std::erase(simulation.joints, this);
    Drop(simulation);
}

void Joint::Drop(Simulation& simulation) {
    for (b2Joint** joint : {&solver_, &solverSpring_})
        if (*joint) simulation.world.DestroyJoint(std::exchange(*joint, nullptr));
}

void Joint::Sync(Simulation& simulation) {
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
    const Ends ends = {*from, *to, zeroAnchor_ * OtherGrowth(), point};
    if (solver_ && mirror == mirror_ && Distance(ends.fromAnchor, fromAnchor_) < AnchorTolerance &&
        Distance(ends.toAnchor, toAnchor_) < AnchorTolerance)
        return;

    // The solver cannot move a joint's anchors, so it gets a new joint.
    Drop(simulation);
    fromAnchor_ = ends.fromAnchor;
    toAnchor_ = ends.toAnchor;
    // Mirrored anew, each body has taken the short way to its new angle: whole turns may lie between.
    if (std::exchange(mirror_, mirror) != mirror)
        zeroAngle_ = angle - std::remainder(angle + zeroAngle_, 2 * Pi);
    solver_ = Make(ends);
    if (hasSpring) solverSpring_ = MakeSpring(ends);
    for (b2Joint* joint : {solver_, solverSpring_})
        if (joint) joint->GetUserData().pointer = reinterpret_cast<std::uintptr_t>(this);
}

Vec2 Joint::OtherGrowth() const {
    if (!other) return {1, 1};
    const Vec3 scale = other->object.WorldScale();
    return {scale.x / zeroScale_.x, scale.y / zeroScale_.y};
}

void Joint::BeforeStep() {
    if (solver_) Adjust();
}

template <class Definition> static Definition Between(const Joint& joint, const auto& ends) {
    Definition definition;
    definition.bodyA = &ends.from;
    definition.bodyB = &ends.to;
    definition.localAnchorA = ToSolver(ends.fromAnchor);
    definition.localAnchorB = ToSolver(ends.toAnchor);
    definition.collideConnected = joint.bodiesCollide;
    return definition;
}

// Two masses that act against each other, as one; 0 is one that does not give way.
static float Together(float a, float b) { return a == 0 ? b : b == 0 ? a : a * b / (a + b); }

static void SetSpring(auto& joint, float mass, float frequency, float damping) {
    const float rate = 2 * Pi * frequency;
    joint.SetStiffness(std::max(mass * rate * rate, 1e-6f)); // with 0 it would be stiff
    joint.SetDamping(2 * mass * damping * rate);
}

// ---- Hinge ----

float HingeJoint::Value() const {
    return solver_ ? static_cast<b2RevoluteJoint*>(solver_)->GetJointAngle() * RadiansToDegrees * mirror_ : 0;
}

b2Joint* HingeJoint::Make(const Ends& ends) {
    auto definition = Between<b2RevoluteJointDef>(*this, ends);
    definition.referenceAngle = zeroAngle_;
    return ends.to.GetWorld()->CreateJoint(&definition);
}

b2Joint* HingeJoint::MakeSpring(const Ends& ends) {
    auto definition = Between<b2WeldJointDef>(*this, ends);
    definition.referenceAngle = zeroAngle_;
    definition.stiffness = 1;
    return ends.to.GetWorld()->CreateJoint(&definition);
}

// What it takes to turn a body about a point of its own.
static float InertiaAbout(const b2Body& body, b2Vec2 point) {
    const b2Vec2 center = body.GetLocalCenter();
    return body.GetInertia() + body.GetMass() * (b2DistanceSquared(center, point) - b2Dot(center, center));
}

void HingeJoint::Adjust() {
    auto& joint = *static_cast<b2RevoluteJoint*>(solver_);
    joint.EnableLimit(limited);
    const float toSolver = DegreesToRadians * mirror_;
    const auto [least, most] = std::minmax({lower * toSolver, upper * toSolver});
    joint.SetLimits(least, most);
    joint.EnableMotor(motorStrength > 0);
    joint.SetMotorSpeed(motorSpeed * toSolver);
    joint.SetMaxMotorTorque(motorStrength);
    if (!solverSpring_) return;
    const float inertia = Together(InertiaAbout(*joint.GetBodyA(), joint.GetLocalAnchorA()),
                                   InertiaAbout(*joint.GetBodyB(), joint.GetLocalAnchorB()));
    SetSpring(*static_cast<b2WeldJoint*>(solverSpring_), inertia, spring, springDamping);
}

// ---- Slider ----

float SliderJoint::Value() const {
    return solver_ ? static_cast<b2PrismaticJoint*>(solver_)->GetJointTranslation() : 0;
}

b2Joint* SliderJoint::Make(const Ends& ends) {
    const Vec2 along = Rotated({1, 0}, direction) * MirrorOf(object).xy();
    const Quat turn = Body::Above(object)->object.Rotation().Inverse() * object.Rotation();
    axis_ = Rotated((turn * along).xy(), zeroAngle_ * RadiansToDegrees);
    auto definition = Between<b2PrismaticJointDef>(*this, ends);
    definition.localAxisA = ToSolver(axis_);
    definition.referenceAngle = zeroAngle_;
    return ends.to.GetWorld()->CreateJoint(&definition);
}

b2Joint* SliderJoint::MakeSpring(const Ends& ends) {
    auto definition = Between<b2WheelJointDef>(*this, ends);
    definition.localAxisA = ToSolver(axis_);
    definition.stiffness = 1;
    return ends.to.GetWorld()->CreateJoint(&definition);
}

void SliderJoint::Adjust() {
    auto& joint = *static_cast<b2PrismaticJoint*>(solver_);
    joint.EnableLimit(limited);
    joint.SetLimits(std::min(lower, upper), std::max(lower, upper));
    joint.EnableMotor(motorStrength > 0);
    joint.SetMotorSpeed(motorSpeed);
    joint.SetMaxMotorForce(motorStrength);
    if (solverSpring_)
        SetSpring(*static_cast<b2WheelJoint*>(solverSpring_),
                  Together(joint.GetBodyA()->GetMass(), joint.GetBodyB()->GetMass()), spring, springDamping);
}
