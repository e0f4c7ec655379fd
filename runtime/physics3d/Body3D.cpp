/*
 * Carries a body's state between its object, the fields that code sets and the solver's rigid_.
 * TakeMass and BeforeStep fill rigid_, the latter relying on the mass and centre from the former;
 * AfterStep reads the result back. pose_ is the true pose, before_ the one a step earlier, and
 * shown_ what was last left on the object. TakePose compares the object with shown_ to tell
 * changes by code from interpolation, so it has to run before anything is shown anew.
 */
#include "runtime/physics3d/Body3D.h"

#include "runtime/object/Describe.h"
#include "runtime/physics3d/Simulation3D.h"

DESCRIBE(Body3D, Component) {
    FIELDS(kind, velocity, angularVelocity, mass, drag, angularDrag, gravityScale);
    FIELDS(freezeX, freezeY, freezeZ, freezeRotation, smooth);
    OPERATIONS(Stop);
}

// Keeps divisions by the mass finite when the field is 0 or negative.
static constexpr float LEAST_MASS = 1e-4f;

Body3D* Body3D::Above(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (&component->Type() == &TypeOf<Body3D>() && component->IsAlive())
                return static_cast<Body3D*>(component.get());
    return nullptr;
}

void Body3D::OnEnabled() {
    Simulation3D::Get().Add(*this);
    // All three start out equal, so there is nothing to interpolate from before the body was
    // switched on.
    pose_ = before_ = shown_ = {object.Position(), object.Rotation()};
    isPlaced_ = true;
    isMoving_ = false;
}

void Body3D::OnDisabled() {
    // Must come before isPlaced_ is cleared, because without it the true pose would not be shown.
    ShowTruePose(false);
    isPlaced_ = false;
    Simulation3D::Get().Remove(*this);
}

// ---- What code asks for ----

void Body3D::Kick(Vec3 impulse) {
    // Works on the velocity field at once: an impulse of 6 on a mass of 2 adds 3. Bodies that
    // aren't dynamic ignore it.
    if (kind == BodyKind::Dynamic) velocity += impulse / std::max(mass, LEAST_MASS);
}
void Body3D::KickAt(Vec3 impulse, Vec3 worldPoint) {
    Kick(impulse);
    // The lever from the centre of mass makes the spin: an impulse (0, 1, 0) that hits 2 along x
    // gives (0, 0, 2). Through the centre it gives none.
    Spin(Cross(worldPoint - CenterOfMass(), impulse));
}
void Body3D::PushAt(Vec3 force, Vec3 worldPoint) {
    Push(force);
    Twist(Cross(worldPoint - CenterOfMass(), force));
}

Vec3 Body3D::Position() {
    // Takes in first what code has just done to the object, so that the answer is up to date.
    TakePose();
    return pose_.position;
}
Quat Body3D::Rotation() {
    TakePose();
    return pose_.rotation;
}
Vec3 Body3D::CenterOfMass() { return Position() + Rotation() * center_; }

// ---- Between the object and the solver ----

// A coordinate that code has changed becomes the true one; one left alone stays with the physics.
void Body3D::TakePose() {
    const Pose3D now = {object.Position(), object.Rotation()};
    // Keeps the last good pose if the object's has become infinite or no number.
    if (!std::isfinite(now.position.SquaredLength() + now.rotation.w)) return;
    const auto isSet = [&](float is, float shown) {
        // A body that doesn't move by itself follows its object entirely. For a moving one,
        // differences up to 1e-5 pass as rounding.
        return !isPlaced_ || !isMoving_ || std::abs(is - shown) > 1e-5f;
    };
    // Each axis is judged alone: if code sets only y, x and z keep their true values and not the
    // interpolated ones on display. before_ changes as well, so that the body jumps there instead
    // of gliding.
    for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z})
        if (isSet(now.position.*axis, shown_.position.*axis))
            pose_.position.*axis = before_.position.*axis = now.position.*axis;
    // The parts of a quaternion mean nothing singly, so one changed part brings the whole
    // rotation.
    for (const auto part : {&Quat::x, &Quat::y, &Quat::z, &Quat::w})
        if (isSet(now.rotation.*part, shown_.rotation.*part))
            pose_.rotation = before_.rotation = now.rotation;
    shown_ = now;
}

void Body3D::Show(const Pose3D& pose) {
    object.SetPosition(pose.position);
    object.SetRotation(pose.rotation);
    // Read back and not copied from `pose`, since the object may return slightly different
    // numbers, which would look like a change by code.
    shown_ = {object.Position(), object.Rotation()};
}

void Body3D::ShowTruePose(bool goOn) {
    TakePose();
    if (isPlaced_ && isMoving_) Show(pose_);
    // With both poses equal, later interpolation stays at this place.
    if (!goOn) before_ = pose_;
}

// From before_ at 0 to pose_ at 1. It overwrites the object without looking, so a change by code
// that wasn't taken before is lost.
void Body3D::ShowBetween(float t) {
    if (!smooth) return Show(pose_);
    Show({Lerp(before_.position, pose_.position, t), Slerp(before_.rotation, pose_.rotation, t)});
}

// Mass is set and not a matter of size; the solid shapes only say how it is spread. Moves the fixtures into
// the space of its centre.
void Body3D::TakeMass(std::vector<Fixture3D>& fixtures) {
    // `half` holds half sides or radii: a box with 0.5, 1 and 1.5 has the volume 0.75 * 8 = 6.
    // Triggers and ground weigh nothing.
    const auto volumeOf = [](const Fixture3D& fixture) {
        const auto& [shape, half, pose] = fixture.shape;
        if (fixture.isTrigger || shape == Shape3D::Ground) return 0.0f;
        return half.x * half.y * half.z * (shape == Shape3D::Box ? 8 : 4 * PI / 3);
    };
    float volume = 0;
    center_ = {};
    for (const Fixture3D& fixture : fixtures) volume += volumeOf(fixture);
    // Weighted by volume: solids of 1 and 3 at x = 0 and x = 4 have their centre at x = 3.
    for (const Fixture3D& fixture : fixtures)
        if (volume > 0) center_ += fixture.shape.pose.position * (volumeOf(fixture) / volume);

    // The mean squared distance of the mass from its centre, along each axis.
    Vec3 spread = volume > 0 ? Vec3() : Vec3(0.5f, 0.5f, 0.5f);
    for (Fixture3D& fixture : fixtures) {
        auto& [shape, half, pose] = fixture.shape;
        // Needs the finished centre, and fixtures that come in relative to the object: shifted
        // twice, they would yield a centre of zero.
        pose.position -= center_;
        if (volume == 0) continue;
        // The half axes, turned with the fixture. An unturned box of half sides 1, 2 and 3 has
        // mean squares of 1/3, 4/3 and 3, hence an inertia about x of 13/3 times the mass.
        const Affine axes = Affine::At({}, pose.rotation, half);
        const Vec3 own =
            (axes.x * axes.x + axes.y * axes.y + axes.z * axes.z) / (shape == Shape3D::Box ? 3 : 5);
        spread += (own + pose.position * pose.position) * (volumeOf(fixture) / volume);
    }
    rigid_.mass = kind == BodyKind::Dynamic ? std::max(mass, LEAST_MASS) : 0;
    // Without solids the spread of 0.5 makes each inertia equal to the mass, so a dynamic body can
    // still be turned and nothing is divided by 0.
    rigid_.inertia = Vec3(spread.y + spread.z, spread.x + spread.z, spread.x + spread.y) * rigid_.mass;
}

// ---- A step ----

// What is no number would spread through the solver to all that moves.
static void LeaveOut(Vec3& value, Vec3 instead = {}) {
    if (!std::isfinite(value.x + value.y + value.z)) value = instead;
}

void Body3D::BeforeStep(float seconds, Vec3 gravity) {
    // Falls back on the velocity of the last step, whereas broken forces are simply dropped.
    LeaveOut(velocity, rigid_.velocity);
    LeaveOut(angularVelocity, rigid_.spin * RADIANS_TO_DEGREES);
    for (Vec3* asked : {&force_, &torque_, &spin_}) LeaveOut(*asked);
    const bool isDynamic = kind == BodyKind::Dynamic, isStatic = kind == BodyKind::Static;
    rigid_.freeAxes = isStatic ? Vec3() : Vec3(!freezeX, !freezeY, !freezeZ);
    rigid_.freeSpinAxes = isStatic || freezeRotation ? Vec3() : Vec3(1, 1, 1);
    // Drag acts on what this step's forces add, too.
    const float kept = isDynamic ? 1 / (1 + seconds * drag) : 1;
    // Dividing keeps the factor above 0 however strong the drag: 100 in a step of 0.02 leaves a
    // third, where subtracting would reverse the motion.
    const float keptSpin = isDynamic ? 1 / (1 + seconds * angularDrag) : 1;
    // The solver turns bodies about their centre of mass; AfterStep converts back.
    rigid_.pose = {pose_.position + pose_.rotation * center_, pose_.rotation};
    rigid_.velocity = velocity * rigid_.freeAxes * kept;
    rigid_.spin = angularVelocity * rigid_.freeSpinAxes * (DEGREES_TO_RADIANS * keptSpin);
    rigid_.force = (force_ + gravity * (gravityScale * rigid_.mass)) * kept;
    // An angular impulse becomes a torque for one step: 2 in 0.02 seconds is 100, which adds up to
    // 2 again.
    rigid_.torque = (torque_ + spin_ / seconds) * keptSpin;
    force_ = torque_ = spin_ = {};
}

void Body3D::AfterStep(float seconds) {
    // The solver moves only dynamic bodies that have a shape; all others meet no resistance.
    if (rigid_.mass == 0 || rigid_.fixtures.empty()) {
        if (rigid_.mass > 0) {
            rigid_.velocity += rigid_.force * rigid_.freeAxes * (seconds / rigid_.mass);
            // Without fixtures the inertia is the same about all axes, so x will do.
            rigid_.spin += rigid_.torque * rigid_.freeSpinAxes * (seconds / rigid_.inertia.x);
        }
        rigid_.pose.position += rigid_.velocity * seconds;
        // A spin near zero has no usable axis to turn about.
        if (const float turn = rigid_.spin.Length() * seconds * RADIANS_TO_DEGREES; turn > 1e-4f)
            rigid_.pose.rotation =
                (Quat::AroundAxis(rigid_.spin.Normalized(), turn) * pose_.rotation).Normalized();
    }
    // The fields now show what was left after drag, frozen axes and collisions; on a static body
    // they return to zero.
    velocity = rigid_.velocity;
    angularVelocity = rigid_.spin * RADIANS_TO_DEGREES;
    isMoving_ = rigid_.mass > 0 || !(velocity == Vec3() && angularVelocity == Vec3());
    // Comes before the return, so that a body which has just stopped is no longer interpolated
    // from an older pose.
    before_ = pose_;
    if (!isMoving_) return;
    pose_ = {rigid_.pose.position - rigid_.pose.rotation * center_, rigid_.pose.rotation};
    Show(pose_);
}
