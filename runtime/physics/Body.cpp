/*
 * Ties an object's pose to a body of the Box2D solver and carries changes both ways. Sync makes
 * the solver's body and hands over settings and speeds, so it has to come before BeforeStep, which
 * applies the gathered forces and targets; AfterStep reads the result back and writes it to the
 * object. Between steps ShowBetween may show a smoothed pose, which ShowTruth takes back. TakePose
 * notices what other code did to the object meanwhile. Angles are degrees in the public fields and
 * radians in the solver.
 */
#include "runtime/physics/Body.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Simulation.h"

DESCRIBE(Body, Component) {
    FIELDS(kind, velocity, angularVelocity, mass, drag, angularDrag, gravityScale);
    FIELDS(freezeX, freezeY, freezeRotation, continuous, smooth);
    OPERATIONS(Stop);
}

// Bounds that keep a mass of zero, or an endless one, out of divisions and out of the solver.
static constexpr float LEAST_MASS = 1e-4f, MOST_MASS = 1e6f;
// Slower than this for so long is rest, as the solver sees it.
static constexpr float RESTING_SPEED = 0.01f, RESTING_SPIN = 2, TIME_TO_REST = 0.5f;

// What is no number would spread through the solver to all that moves, so it is left out.
static bool IsFinite(Vec2 v) { return std::isfinite(v.x + v.y); }

// The nearest body on the object itself or on a parent. Only the exact type counts, and one that
// is switched off is found too as long as it is alive.
Maybe<Body> Body::Above(const Object& object) {
    for (const Object* at = &object; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (&component->Type() == &TypeOf<Body>() && component->IsAlive())
                return static_cast<Body*>(component.get());
    return nullptr;
}

void Body::OnEnabled() {
    Simulation& simulation = *physics->simulation_;
    // The number is given once and kept when the body is switched off and on again; 0 means none
    // yet.
    if (id_ == 0) id_ = simulation.nextId++;
    simulation.bodies.push_back(this);
    simulation.regroup = simulation.bodiesAreUnsorted = true;
    parent_ = nullptr;
    // Not being placed makes the next TakePose accept the whole pose, whatever was remembered from
    // an earlier time.
    isPlaced_ = wasAwake_ = moving_ = isShifted_ = false;
    restingTime_ = 0;
}

void Body::OnDisabled() {
    Simulation& simulation = *physics->simulation_;
    // Takes in what code changed while a smoothed pose was shown, then shows the true one. Both
    // come before the solver's body goes, since TakePose may still move it.
    if (isShifted_) TakePose();
    ShowTruth();
    std::erase(simulation.bodies, this);
    simulation.regroup = true;
    // Destroying the solver's body destroys its fixtures too, so the colliders have to let go of
    // them first.
    for (Collider* collider : simulation.colliders)
        if (collider->body_ == this) collider->Leave(simulation);
    if (solver_) simulation.world.DestroyBody(solver_);
    solver_ = nullptr;
    rail_ = nullptr; // went with it
}

// Also one that was switched off sets its colliders free.
void Body::OnDestroyed() { physics->simulation_->regroup = true; }

// ---- What code asks for ----

void Body::Kick(Vec2 impulse) {
    // Changes the public velocity, which the next Sync hands over: an impulse of 2 on a mass of 4
    // adds 0.5.
    if (kind == BodyKind::Dynamic) velocity += impulse / std::max(mass, LEAST_MASS);
}
void Body::KickAt(Vec2 impulse, Vec2 worldPoint) {
    Kick(impulse);
    // An impulse beside the centre also turns: (0, 3) applied 1 to the right of it gives a spin of
    // 3.
    spin_ += Cross(worldPoint - Center(), impulse);
}
void Body::Spin(float angularImpulse) { spin_ += angularImpulse; }
// Forces add up until the next step uses and clears them, so a lasting push has to be asked for
// before each step.
void Body::Push(Vec2 force) { force_ += force; }
void Body::PushAt(Vec2 force, Vec2 worldPoint) {
    force_ += force;
    torque_ += Cross(worldPoint - Center(), force);
}
void Body::Twist(float torque) { torque_ += torque; }

void Body::MoveTo(Vec2 position) {
    // Only noted here. The next step goes there and forgets the target; of several calls before
    // it, the last one counts.
    moves_ = true;
    moveTarget_ = position;
}
void Body::TurnTo(float degrees) {
    turns_ = true;
    // Not wrapped to the nearest turn: a body that stands at 370 degrees goes back a whole turn to
    // reach 10.
    turnTarget_ = degrees * DEGREES_TO_RADIANS;
}
void Body::Stop() {
    velocity = {};
    angularVelocity = 0;
}

Vec2 Body::Position() {
    if (!solver_) return object.Position().xy();
    // A pose that code has just set counts at once, and a smoothed one on show does not.
    TakePose();
    return position_;
}
float Body::Angle() {
    if (!solver_) return DeltaAngle(0, object.Euler().z); // as the solver will begin
    TakePose();
    return angle_ * RADIANS_TO_DEGREES;
}
Vec2 Body::Center() {
    if (!solver_) return object.Position().xy();
    TakePose();
    // The centre of mass, which lies beside the object's position when the shapes do.
    return FromSolver(solver_->GetWorldCenter());
}

// ---- Between the object and the solver ----

// Where the object's own x axis points in the plane.
Vec2 Body::DirectionOf(const Object& object) {
    const Vec2 right = (object.Rotation() * Vec3(1, 0, 0)).xy().Normalized();
    // An object whose x axis points straight out of the plane has no direction in it and gets the
    // plain one.
    return right == Vec2() ? Vec2(1, 0) : right;
}

Vec2 Body::PointToOwn(Vec2 worldPoint) const {
    // Undoes shift and turn but not scale. For an object at (1, 2) turned by 90 degrees, right is
    // (0, 1), so the world point (1, 4) becomes (2, 0).
    const Vec2 right = DirectionOf(object), way = worldPoint - object.Position().xy();
    return {Dot(right, way), Cross(right, way)};
}

void Body::StopFrozen() {
    if (freezeX) velocity.x = 0;
    if (freezeY) velocity.y = 0;
    if (freezeRotation) angularVelocity = 0;
}

void Body::Sync() {
    // A dynamic body with everything frozen cannot move, so the solver gets it as a static one.
    const bool isHeld = freezeX && freezeY && freezeRotation;
    const b2BodyType type = kind == BodyKind::Static || (isHeld && kind == BodyKind::Dynamic) ? b2_staticBody
                            : kind == BodyKind::Kinematic ? b2_kinematicBody
                                                          : b2_dynamicBody;
    if (!solver_) {
        b2BodyDef definition;
        definition.type = type;
        solver_ = physics->simulation_->world.CreateBody(&definition);
        massIsStale_ = true;
        solverSpin_ = 0;
        frozen_ = 0;
    }
    // Needs the solver's body, so it follows the creation; a new body gets its place here.
    TakePose();
    if (solver_->GetType() != type) {
        // Off and on again, so that what it touches is found anew within the next step.
        solver_->SetEnabled(false);
        solver_->SetType(type);
        solver_->SetEnabled(true);
        hasMoved_ = true;
        // Changing the type makes the solver work out the mass from the shapes, so the set mass
        // has to be given again.
        massIsStale_ = true;
        solverSpin_ = 0;
    }
    // A speed that is no number is replaced by the one the solver still has.
    if (!IsFinite(velocity)) velocity = FromSolver(solver_->GetLinearVelocity());
    if (!std::isfinite(angularVelocity)) angularVelocity = solverSpin_;
    StopFrozen();
    if (type != b2_staticBody) {
        // Setting a speed other than zero wakes a body, so one that has not changed is left alone.
        if (!IsSame(velocity, FromSolver(solver_->GetLinearVelocity())))
            solver_->SetLinearVelocity(ToSolver(velocity));
        // Compared in degrees with what was last handed over, so rounding on the way to radians
        // and back is not taken for a change.
        if (angularVelocity != solverSpin_) {
            solver_->SetAngularVelocity(angularVelocity * DEGREES_TO_RADIANS);
            solverSpin_ = angularVelocity;
        }
    }
    // Also restores what BeforeStep set to zero for a MoveTo or TurnTo; the gravity scale comes
    // back below.
    solver_->SetLinearDamping(drag);
    solver_->SetAngularDamping(angularDrag);
    if (solver_->GetGravityScale() != gravityScale) {
        solver_->SetGravityScale(gravityScale);
        // A sleeping body would not notice its new gravity.
        solver_->SetAwake(true);
    }
    solver_->SetBullet(continuous);
    if (solver_->IsFixedRotation() != freezeRotation) {
        solver_->SetFixedRotation(freezeRotation);
        // The solver recomputes the mass with this switch too, which would overwrite the set one.
        massIsStale_ = true;
    }
}

// The solver knows no frozen axes, but a rail can hold a body on a line and a pin at a place.
void Body::HoldFrozen() {
    Simulation& simulation = *physics->simulation_;
    if (rail_) simulation.world.DestroyJoint(rail_);
    rail_ = nullptr;
    // x counts 1 and y counts 2, so 3 means both and 0 neither.
    frozen_ = freezeX + 2 * freezeY;
    // The pin holds the centre of mass but lets the body turn; the rail below leaves the other
    // axis free as well.
    if (frozen_ == 3) {
        b2RevoluteJointDef pin;
        pin.Initialize(simulation.ground, solver_, solver_->GetWorldCenter());
        rail_ = simulation.world.CreateJoint(&pin);
    } else if (frozen_ > 0) {
        b2WheelJointDef rail;
        rail.Initialize(simulation.ground, solver_, solver_->GetWorldCenter(),
                        freezeX ? b2Vec2(0, 1) : b2Vec2(1, 0));
        rail_ = simulation.world.CreateJoint(&rail);
    }
}

// Mass is set and not a matter of size; the shapes only say how it is spread.
void Body::TakeMass() {
    if (!massIsStale_ && mass == solverMass_) return;
    massIsStale_ = false;
    solverMass_ = mass;
    // Only dynamic bodies have a mass in the solver. A later change of type marks it stale again.
    if (solver_->GetType() != b2_dynamicBody) return;

    b2MassData all = {0, {0, 0}, 0};
    // Solid shapes decide the spread; triggers are asked only if the solid ones have no area.
    for (const bool withTriggers : {false, true}) {
        if (all.mass > 0) break;
        for (b2Fixture* shape = solver_->GetFixtureList(); shape; shape = shape->GetNext()) {
            if (shape->IsSensor() != withTriggers) continue;
            b2MassData one;
            shape->GetShape()->ComputeMass(&one, 1);
            all.mass += one.mass;
            all.center += one.mass * one.center;
            all.I += one.I;
        }
    }
    // Written as a comparison so that a mass that is no number also ends at the least one.
    b2MassData data = {mass > LEAST_MASS ? std::min(mass, MOST_MASS) : LEAST_MASS, {0, 0}, 0};
    if (all.mass > 0) {
        data.center = (1 / all.mass) * all.center;
        // Moves the inertia from the body's origin to the centre, per unit of mass. A 2 by 2 box
        // centred at (3, 0) has 9.667 about the origin; less 9 that is 0.667. Without any area the
        // last value stays.
        gyration_ = all.I / all.mass - b2Dot(data.center, data.center);
    }
    const float away = b2Dot(data.center, data.center);
    // The solver wants inertia about the origin and subtracts the centre's part itself. The lower
    // bound keeps what is left above zero despite rounding: thin or distant shapes could otherwise
    // end at or below it.
    data.I = data.mass * (std::max(gyration_, 1e-4f * (away + 0.01f)) + away);
    solver_->SetMassData(&data);
}

// A value that code has changed since physics wrote it becomes the true one. One left alone keeps its own,
// also while the object shows a smoothed one; so code may set x alone and let physics go on with y.
static bool IsChanged(float now, float shown) { return std::abs(now - shown) > 1e-5f; }
static void Take(float& truth, float now, float shown) {
    if (IsChanged(now, shown)) truth = now;
}
static bool IsChanged(Quat now, Quat shown) {
    return IsChanged(now.x, shown.x) || IsChanged(now.y, shown.y) || IsChanged(now.z, shown.z) ||
           IsChanged(now.w, shown.w);
}

void Body::TakePose() {
    // Nothing but own writes since the last look, so there is nothing to take.
    if (Stamp() == stamp_ && isPlaced_) return;
    stamp_ = Stamp();
    const Placement now = {object.LocalPosition(), object.LocalRotation()};
    if (!isPlaced_) shown_ = true_ = now;
    // With a true x of 2 shown smoothed at 1.5, code that sets only y leaves x at 2.
    Take(true_.position.x, now.position.x, shown_.position.x);
    Take(true_.position.y, now.position.y, shown_.position.y);
    Take(true_.position.z, now.position.z, shown_.position.z);
    if (IsChanged(now.rotation, shown_.rotation)) true_.rotation = now.rotation;
    shown_ = now;
    RememberParent();

    const Vec3 place = parent_ ? parent_->PointToWorld(true_.position) : true_.position;
    const Quat rotation = RotationToWorld(parent_, true_.rotation);
    const Vec3 right = rotation * Vec3(1, 0, 0);
    // Taken as the shortest way from the present angle, so whole turns are kept: from 370 degrees
    // to an object seen at 15 is a turn of 5.
    const float turn =
        DeltaAngle(angle_ * RADIANS_TO_DEGREES, std::atan2(right.y, right.x) * RADIANS_TO_DEGREES);
    // A broken pose does not reach the solver, which keeps the body where it was.
    if (!std::isfinite(place.x + place.y + turn)) return;
    z_ = place.z;
    const bool isTurned = !isPlaced_ || std::abs(turn) > 1e-3f;
    const bool isMovedX = !isPlaced_ || std::abs(place.x - position_.x) > 1e-5f;
    const bool isMovedY = !isPlaced_ || std::abs(place.y - position_.y) > 1e-5f;
    if (isTurned) {
        angle_ += turn * DEGREES_TO_RADIANS;
        // The earlier pose is set as well, here and for the position below, or smoothing would
        // slide the body from its old place.
        turn_ = turnBefore_ = Quat::AroundZ(angle_ * RADIANS_TO_DEGREES);
    }
    // The part of the rotation that is not around z. The solver does not know it, and Write puts
    // it back.
    tilt_ = turn_.Inverse() * rotation;
    if (isMovedX) position_.x = positionBefore_.x = place.x;
    if (isMovedY) position_.y = positionBefore_.y = place.y;
    if (!isTurned && !isMovedX && !isMovedY) return;

    isPlaced_ = true;
    restingTime_ = 0;
    solver_->SetTransform(ToSolver(position_), angle_);
    // Bodies asleep next to it would otherwise not notice that it came or went.
    Simulation::WakeAround(*solver_);
    hasMoved_ = true;
    frozen_ = -1; // held at the new place from now on
}

void Body::RememberParent() {
    // A new parent can change the order in which the bodies have to be handled.
    if (parent_ != object.Parent()) physics->simulation_->bodiesAreUnsorted = true;
    parent_ = object.Parent();
    // A version that differs later tells that the parent has moved since and carried this object
    // along.
    parentVersion_ = parent_ ? parent_->PoseVersion() : 0;
}

void Body::Write(Vec2 position, Quat turn) {
    const unsigned version = object.PoseVersion();
    object.SetPosition({position.x, position.y, z_});
    object.SetRotation(turn * tilt_);
    // Own changes of the pose are counted, so that TakePose can tell them from those of other
    // code.
    ownWrites_ += object.PoseVersion() - version;
    stamp_ = Stamp();
    // Read back from the object, since converting to its local pose rounds.
    shown_ = {object.LocalPosition(), object.LocalRotation()};
    RememberParent();
}

// ---- A step ----

void Body::BeforeStep(float seconds) {
    // Before the rail or pin, which is fixed at the centre of mass that this may shift.
    TakeMass();
    // TakePose leaves -1 here, which matches no set of switches, so the joint is made anew at the
    // new place.
    if (frozen_ != freezeX + 2 * freezeY) HoldFrozen();
    if (!IsFinite(force_)) force_ = {};
    if (!std::isfinite(torque_ + spin_)) torque_ = spin_ = 0;
    moves_ = moves_ && IsFinite(moveTarget_);
    turns_ = turns_ && std::isfinite(turnTarget_);
    if (force_.x != 0 || force_.y != 0) solver_->ApplyForceToCenter(ToSolver(force_), true);
    if (torque_ != 0) solver_->ApplyTorque(torque_, true);
    if (spin_ != 0) solver_->ApplyAngularImpulse(spin_, true);
    force_ = {};
    torque_ = spin_ = 0;
    if (!moves_ && !turns_) return;

    // The speed that ends at the target, with nothing else acting on it.
    const float turn = turns_ ? turnTarget_ - angle_ : solver_->GetAngularVelocity() * seconds;
    if (moves_) {
        const b2Transform end(ToSolver(moveTarget_), b2Rot(angle_ + turn));
        // The solver's speed is that of the centre of mass, so its way counts and not the
        // origin's. With the centre 1 to the right, a quarter turn on the spot takes it from (1,
        // 0) to (0, 1): a way of (-1, 1).
        const b2Vec2 way = b2Mul(end, solver_->GetLocalCenter()) - solver_->GetWorldCenter();
        solver_->SetLinearVelocity((1 / seconds) * way);
        // Damping or gravity would make the body miss its target.
        solver_->SetLinearDamping(0);
        solver_->SetGravityScale(0);
    }
    if (turns_) {
        solver_->SetAngularVelocity(turn / seconds);
        solver_->SetAngularDamping(0);
    }
}

// The rotation by half the angle whose sine and cosine the solver has worked out already.
static Quat TurnOf(b2Rot whole) {
    // Near half a turn w goes to zero and could not be divided by, so z is worked out first there:
    // 180 degrees gives z 1 and w 0.
    if (whole.c > 0) {
        const float w = std::sqrt((1 + whole.c) / 2);
        return {0, 0, whole.s / (2 * w), w};
    }
    const float z = std::copysign(std::sqrt((1 - whole.c) / 2), whole.s);
    return {0, 0, z, whole.s / (2 * z)};
}

void Body::AfterStep(float seconds) {
    const bool isAwake = solver_->IsAwake() && solver_->GetType() != b2_staticBody;
    const bool isCarried = parent_ && parent_->PoseVersion() != parentVersion_;
    // A body that has just fallen asleep passes once more, so its last pose is taken. A resting
    // dynamic one also passes if its parent moved, to be put back in its place.
    if (!isAwake && !wasAwake_ && !(isCarried && kind == BodyKind::Dynamic)) return;
    wasAwake_ = isAwake;

    Vec2 position = FromSolver(solver_->GetPosition());
    float angle = solver_->GetAngle();
    if (kind == BodyKind::Kinematic && (moves_ || turns_)) { // the solver has a highest speed
        if (moves_) position = moveTarget_;
        if (turns_) angle = turnTarget_;
    }
    // A joint gives way a little, so a frozen axis keeps its old value exactly.
    if (rail_ && freezeX) position.x = position_.x;
    if (rail_ && freezeY) position.y = position_.y;
    if (!IsSame(position, FromSolver(solver_->GetPosition())) || angle != solver_->GetAngle())
        solver_->SetTransform(ToSolver(position), angle);

    if (!moves_) velocity = FromSolver(solver_->GetLinearVelocity());
    // The speed that led to the target was only a means: the body goes on with the one it had
    // before, as below for its spin.
    if (moves_) solver_->SetLinearVelocity(ToSolver(velocity));
    // Both take the same value, so the next Sync finds no change unless code makes one.
    if (!turns_) solverSpin_ = angularVelocity = solver_->GetAngularVelocity() * RADIANS_TO_DEGREES;
    if (turns_) solver_->SetAngularVelocity(angularVelocity * DEGREES_TO_RADIANS);
    StopFrozen();
    moves_ = turns_ = false;

    // The solver lets bodies rest too, but starts counting anew whenever code sets a speed.
    const bool isSlow = velocity.SquaredLength() < RESTING_SPEED * RESTING_SPEED &&
                        std::abs(angularVelocity) < RESTING_SPIN && kind == BodyKind::Dynamic;
    // With steps of 0.02 s it takes about 25 slow ones in a row; a single faster one starts again
    // from zero.
    restingTime_ = isSlow ? restingTime_ + seconds : 0;
    if (restingTime_ >= TIME_TO_REST) Stop();

    // Compared before the old pose is overwritten below; it also decides whether ShowBetween has
    // anything to smooth.
    moving_ = !IsSame(position, position_) || angle != angle_;
    hasMoved_ |= moving_;
    positionBefore_ = position_;
    turnBefore_ = turn_;
    position_ = position;
    if (angle != angle_) {
        angle_ = angle;
        turn_ = TurnOf(solver_->GetTransform().q);
        if (Dot(turn_, turnBefore_) < 0) turn_ = {0, 0, -turn_.z, -turn_.w}; // the same, but near the last
    }
    if (!moving_ && !(isCarried && kind == BodyKind::Dynamic)) return;
    Write(position_, turn_);
    // The object now shows exactly what the solver found, so both remembered poses agree.
    true_ = shown_;
}

void Body::ShowBetween(float t) {
    // One below another body must not be carried along by what that one shows.
    const bool isCarried = parent_ && parent_->PoseVersion() != parentVersion_ && kind == BodyKind::Dynamic;
    if (!(moving_ && smooth) && !isCarried) return;
    // A body that is not smoothed but was carried by its parent is put at its latest pose.
    if (!smooth) t = 1;
    const auto mix = [t](float from, float to) { return from + (to - from) * t; };
    // Mixing the parts and then normalising is close enough for the turn of one step; AfterStep
    // has seen to it that both have like signs.
    const Quat turn = {0, 0, mix(turnBefore_.z, turn_.z), mix(turnBefore_.w, turn_.w)};
    Write(Lerp(positionBefore_, position_, t), turn.Normalized());
    // The true pose stays untouched, so ShowTruth can return to it before physics goes on.
    isShifted_ = true;
}

void Body::ShowTruth() {
    if (!isShifted_) return;
    isShifted_ = false;
    const unsigned version = object.PoseVersion();
    // Overwrites what the object shows, so changes by code have to be taken in before, as the
    // callers here do with TakePose.
    object.SetLocalPosition(true_.position);
    object.SetLocalRotation(true_.rotation);
    ownWrites_ += object.PoseVersion() - version;
    stamp_ = Stamp();
    shown_ = true_;
    RememberParent();
}

void Body::ShowTruePose(bool goOn) {
    if (!isShifted_) return;
    TakePose();
    ShowTruth();
    // Ends the smoothing until a later step moves the body again.
    if (!goOn) moving_ = false;
}
