/*
 * Carries a ball through one point. The first contact of any kind starts the speed keeping in the
 * physics step, and EnterNet ends it; the bounce is set anew in each step. Foot triggers only note
 * that a foot is near, and the collision that follows reads this to choose between an aimed kick
 * and a plain push. Touches by kickers go on to the controller, which uses them to tell who
 * scores.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsBall.h"

#include "games/arcade/soccer_physics/SoccerPhysicsEntity.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

DESCRIBE(SoccerPhysicsFloor, Component) {}
DESCRIBE(SoccerPhysicsFoot, Component) {}

DESCRIBE(SoccerPhysicsBall, Component) {
    FIELDS(trail, ballMinimumXSpeed, ballMinimumYSpeed, ballXMaxVelocity, ballYMaxVelocity);
    FIELDS(playerBounceCoef, playerFootBounceCoef, fallVelocityRange, bouncinessRange);
    type.Needs<Body>();
}

static float WithSignOf(float sign, float value) { return sign < 0 ? -value : value; }

// Of several on one object, the last that is switched on.
static const SoccerPhysicsEntity* KickerOf(const Contact& contact) {
    if (!contact.otherBody) return nullptr;
    const SoccerPhysicsEntity* found = nullptr;
    for (const auto& component : contact.otherBody->object.Components()) {
        const auto* kicker = dynamic_cast<const SoccerPhysicsEntity*>(component.get());
        // The first kicker is taken even when switched off, so an object with none switched on
        // still yields one.
        if (kicker && (!found || kicker->IsEnabled())) found = kicker;
    }
    return found;
}

void SoccerPhysicsBall::OnCreated() {
    body = object.Get<Body>();
    collider = object.Get<Collider>();
    soccerPhysicsController = *SoccerPhysicsController::instance;
}

void SoccerPhysicsBall::OnPhysicsStep() {
    if (hasTouchedTheFloor && !hasEnteredNet) KeepSpeed();
    // With a fallVelocityRange of 2 to 10, a vertical speed of 4 is a quarter of the way, so
    // slowness is 0.75 and the bounce lies three quarters of the way from bouncinessRange.x to
    // bouncinessRange.y.
    const float slowness =
        1 - InverseLerp(fallVelocityRange.x, fallVelocityRange.y, std::abs(body->velocity.y));
    collider->bounce = Lerp(bouncinessRange.x, bouncinessRange.y, slowness);
}

void SoccerPhysicsBall::KeepSpeed() {
    Vec2& velocity = body->velocity;
    if (soccerPhysicsController->canTap()) {
        // The minimum is added, not set: with a minimum of 2, -0.5 becomes -2.5. A ball at exactly
        // 0 goes right.
        if (std::abs(velocity.x) < ballMinimumXSpeed) velocity.x += WithSignOf(velocity.x, ballMinimumXSpeed);
        const bool isLow = object.Position().y < soccerPhysicsController->groundLimit->Position().y;
        // This push is always upwards: with a minimum of 3, a ball sinking at -1 then rises at 2.
        if (isLow && std::abs(velocity.y) < ballMinimumYSpeed) velocity.y += ballMinimumYSpeed;
    }
    // The caps come last so that they also bound what was added above, and they hold while taps
    // are closed too.
    velocity.x = std::clamp(velocity.x, -ballXMaxVelocity, ballXMaxVelocity);
    velocity.y = std::clamp(velocity.y, -ballYMaxVelocity, ballYMaxVelocity);
}

void SoccerPhysicsBall::OnTriggerEntered(const Contact& contact) {
    if (contact.other.object.Get<SoccerPhysicsFoot>()) nextToFoot = true;
}

void SoccerPhysicsBall::OnTriggerLeft(const Contact& contact) {
    if (contact.other.object.Get<SoccerPhysicsFoot>()) nextToFoot = false;
}

void SoccerPhysicsBall::OnCollisionBegan(const Contact& contact) {
    SoccerPhysicsController& controller = *soccerPhysicsController;
    if (const SoccerPhysicsEntity* kicker = KickerOf(contact)) {
        Meet(*kicker, contact.normal);
    } else if (contact.Get<SoccerPhysicsFloor>()) {
        controller.PlayAudio(controller.ballHitFloorSound);
        // The flag is set only at the end of this method, so the random start to one side happens
        // only if the floor is the first thing touched.
        if (!hasTouchedTheFloor)
            body->velocity.x = TheWorld().random.Chance(0.5f) ? ballMinimumXSpeed : -ballMinimumXSpeed;
    } else {
        controller.PlayAudio(controller.ballHitPostSound);
    }
    hasTouchedTheFloor = true;
}

void SoccerPhysicsBall::Meet(const SoccerPhysicsEntity& kicker, Vec2 normal) {
    if (nextToFoot && !kicker.isBot)
        AimAssistedKick(kicker.isLeft);
    else
        body->Push(normal.Normalized() * (nextToFoot ? playerFootBounceCoef : playerBounceCoef));
    soccerPhysicsController->PlayAudio(soccerPhysicsController->ballHitPlayerSound);
    soccerPhysicsController->ChangeGoalColor(kicker.isLeft, kicker.myPlayer);
}

// Blends towards the speed that just reaches the aim point's height, and the like for its distance.
void SoccerPhysicsBall::AimAssistedKick(bool isLeftPlayerKicking) {
    const SoccerPhysicsController& controller = *soccerPhysicsController;
    const Vec2 target = isLeftPlayerKicking ? controller.rightGoalPivot : controller.leftGoalPivot;
    // A body rising by h needs a speed of the root of 2gh: with a gravity of 10 and an aim point
    // 1.8 higher, 36 gives 6.
    const Vec2 squared = (target - object.Position().xy()) * (2 * std::abs(physics->gravity.y));
    // An aim point below the ball has no such root, so the velocity stays as it is.
    if (squared.y < 0) return;
    const Vec2 aimed{WithSignOf(squared.x, std::sqrt(std::abs(squared.x))), std::sqrt(squared.y)};
    body->velocity += (aimed - body->velocity) * Clamp01(controller.GetAimAssistRatio());
}

void SoccerPhysicsBall::EnterNet() {
    // Nothing clears this again, as the next point gets a new copy of the ball.
    hasEnteredNet = true;
    body->velocity = {0, -1};
    body->mass = ballMassAfterBasket;
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
