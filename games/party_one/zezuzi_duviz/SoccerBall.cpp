/*
 * Keeps the visible ball in step with its physics body. Each physics step damps the body first and
 * rolls the model by the speed that is left; each late frame tells the materials the final
 * position. Hits on discs are passed to the controller for their sound, and Stop, which Reset also
 * calls, makes the ball ready for the next shot.
 */
#include "games/party_one/zezuzi_duviz/SoccerBall.h"

#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"
#include "runtime/draw/MeshRenderer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(SoccerBall, Component) {
    FIELDS(radius, myBody, trail, ball3D, hitParticle, ballMesh, propertyName);
}

void SoccerBall::OnStarted() {
    soccerController = *SoccerController::instance;
    // Roll divides by this, so radius must not be zero.
    circumference = radius * 2 * PI;
}

void SoccerBall::OnLateFrame() {
    const Vec3 place = object.Position();
    for (std::size_t i = 0; i < ballMesh->materials.size(); ++i)
        ballMesh->OwnMaterial(int(i))->SetColor(propertyName, {place.x, place.y, place.z, 0});
}

void SoccerBall::OnPhysicsStep() {
    if (myBody->velocity.SquaredLength() < 0.5f) myBody->angularVelocity *= 0.9f;
    if (isInsideGoal) myBody->velocity = myBody->velocity * 0.85f;
    Roll();
}

void SoccerBall::Roll() {
    const Vec2 velocity = myBody->velocity;
    if (velocity == Vec2()) return;
    // One turn for each circumference: with radius 0.5 and speed 2, that is 2 * 360 / 3.14, about
    // 229 degrees a second.
    const float degrees = velocity.Length() * 360 / circumference * TheWorld().clock.physicsStep;
    const Quat roll = Quat::AroundAxis({velocity.y, -velocity.x, 0}, degrees);
    // Rounding errors would add up over many small turns without normalizing.
    ball3D->SetRotation((roll * ball3D->Rotation()).Normalized());
}

void SoccerBall::OnCollisionBegan(const Contact& contact) {
    const auto disc = contact.Get<SoccerPlayer>();
    if (!disc || soccerController->isResetting) return;
    soccerController->PlayHit(soccerController->playerHitBallSound, contact);
    if (!canSpawnHitParticle) return;
    // Stays off until Stop, so later touches in the same shot make a sound but no burst.
    canSpawnHitParticle = false;
    hitParticle->object.SetPosition(position() + (disc->position() - position()).Normalized() * radius);
    hitParticle->Restart();
}

void SoccerBall::Stop() {
    myBody->Stop();
    canSpawnHitParticle = true;
}

void SoccerBall::Reset() {
    Stop();
    isInsideGoal = false;
    trail->Clear();
    Run(OverTime(soccerController->movePlayerDuration,
                 [this, begin = position()](float part) { object.SetPosition(Lerp(begin, Vec2(), part)); }));
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
