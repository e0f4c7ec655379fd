#include "runtime/physics/Joint.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Simulation.h"

DESCRIBE(Joint, Component) {
    FIELDS(other, anchor, bodiesCollide, limited, lower, upper);
    FIELDS(spring, springDamping, motorSpeed, motorStrength);
}
DESCRIBE(HingeJoint, Joint) {}
DESCRIBE(SliderJoint, Joint) { FIELDS(direction); }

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
    if (solver_ || !from || !to || from == to) return;

    const Vec2 point = body->PointToOwn(object.PointToWorld(anchor).xy());
    if (!hasZero_ || other.Raw() != zeroWith_.Raw()) {
        hasZero_ = true;
        zeroWith_ = other;
        zeroAnchor_ = FromSolver(from->GetLocalPoint(to->GetWorldPoint(ToSolver(point))));
        zeroAngle_ = to->GetAngle() - from->GetAngle();
    }
    const Ends ends = {*from, *to, zeroAnchor_, point};
    solver_ = Make(ends);
    if (hasSpring) solverSpring_ = MakeSpring(ends);
    for (b2Joint* joint : {solver_, solverSpring_})
        if (joint) joint->GetUserData().pointer = reinterpret_cast<std::uintptr_t>(this);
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
    return solver_ ? static_cast<b2RevoluteJoint*>(solver_)->GetJointAngle() * RadiansToDegrees : 0;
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
    joint.SetLimits(std::min(lower, upper) * DegreesToRadians, std::max(lower, upper) * DegreesToRadians);
    joint.EnableMotor(motorStrength > 0);
    joint.SetMotorSpeed(motorSpeed * DegreesToRadians);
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
    if (zeroAxis_ == Vec2())
        zeroAxis_ = FromSolver(
            ends.from.GetLocalVector(ends.to.GetWorldVector(ToSolver(Rotated({1, 0}, direction)))));
    auto definition = Between<b2PrismaticJointDef>(*this, ends);
    definition.localAxisA = ToSolver(zeroAxis_);
    definition.referenceAngle = zeroAngle_;
    return ends.to.GetWorld()->CreateJoint(&definition);
}

b2Joint* SliderJoint::MakeSpring(const Ends& ends) {
    auto definition = Between<b2WheelJointDef>(*this, ends);
    definition.localAxisA = ToSolver(zeroAxis_);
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
