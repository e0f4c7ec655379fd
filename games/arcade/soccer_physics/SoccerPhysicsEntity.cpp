/*
 * Gives a kicker its pose, its swinging arms, its jump and its sense of the ground, and leaves the
 * decision to jump to the deriving class. Contacts with the ground layer set isGrounded, which
 * switches on the righting turn in the physics step. The selected mode supplies only the range of
 * the jump impulse. OnStarted records the pose to which Reset returns the kicker, so it has to run
 * before the first Reset.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsEntity.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

DESCRIBE(SoccerPhysicsEntity, Component) {
    FIELDS(bodyCollider, kickingLeg, kickingFoot, standingLeg, standingFoot, legPivot, leftArmPivot,
           rightArmPivot, isBot, isLeft, player2P, player4P, myPlayer, armRotationSpeed, armRotationAngle,
           groundLayer);
    FIELDS(soccerJump, volleyJump, footballJump, basketballJump, squareJump);
    FIELDS(initialAngularSpeed, jumpCooldown, alignForce, jumpAngularForce, onJump);
    NOT_EMPTY(sprites);
    type.Needs<Body>();
}

void SoccerPhysicsEntity::OnCreated() {
    body = object.Get<Body>();
    SoccerPhysicsController::onModeSelected->Add({this, &SoccerPhysicsEntity::LoadMode});
    // The computer's kickers come when the first mode has been announced already.
    if (const Ref<SoccerPhysicsController> running = *SoccerPhysicsController::instance)
        LoadMode(running->CurrentMode());
}

void SoccerPhysicsEntity::OnStarted() {
    soccerPhysicsController = *SoccerPhysicsController::instance;
    startPosition = object.Position().xy();
    startArmAngle = leftArmPivot->Euler();
    // Drawn once for each kicker, so each swings its arms at a rate of its own for the whole game.
    armRotationSpeedValue = RastelFramework::Random(armRotationSpeed);
    physics->Ignore(*kickingLeg, *bodyCollider);
    physics->Ignore(*standingLeg, *bodyCollider);
    physics->Ignore(*kickingFoot, *kickingLeg);
    physics->Ignore(*standingFoot, *standingLeg);
    physics->Ignore(*kickingFoot, *standingFoot);
    const bool areFour = LevelController::gameView()->playersCount() == 4;
    // Has to be settled here, because the deriving kicker subscribes to the buttons of myPlayer as
    // soon as this method returns.
    SetPlayer(isBot ? Player::BLUE : areFour ? player4P : player2P);
    Register();
}

void SoccerPhysicsEntity::Register() { soccerPhysicsController->AddResettable(*this); }

void SoccerPhysicsEntity::Initialize() {
    body->angularVelocity = TheWorld().random.Float(-initialAngularSpeed, initialAngularSpeed);
}

void SoccerPhysicsEntity::Reset() {
    StopRoutines();
    object.SetPosition(startPosition);
    object.SetLocalRotation({});
    body->Stop();
    // legAngle is cleared together with the pivot: the next frame turns the leg onwards from
    // legAngle and would otherwise snap it back up.
    TurnLeg(legAngle = 0);
    leftArmPivot->SetLocalEuler(startArmAngle);
    rightArmPivot->SetLocalEuler(startArmAngle);
}

void SoccerPhysicsEntity::LoadMode(SoccerPhysicsMode mode) {
    switch (mode) {
    case SoccerPhysicsMode::BASKET:
        jumpForceRange = basketballJump;
        break;
    case SoccerPhysicsMode::FOOTBALL:
        jumpForceRange = footballJump;
        break;
    case SoccerPhysicsMode::SOCCER:
        jumpForceRange = soccerJump;
        break;
    case SoccerPhysicsMode::VOLLEY:
        jumpForceRange = volleyJump;
        break;
    case SoccerPhysicsMode::SQUARE:
        jumpForceRange = squareJump;
        break;
    }
}

void SoccerPhysicsEntity::SetColor(Color color) {
    for (const Ref<SpriteRenderer>& sprite : sprites) sprite->color = color;
}

void SoccerPhysicsEntity::RotateArms() {
    // The sine swings the arms between plus and minus armRotationAngle. At a speed of 2 radians a
    // second a full swing takes about 3.1 seconds.
    const float angle = float(std::sin(TheWorld().clock.InGame() * armRotationSpeedValue)) * armRotationAngle;
    leftArmPivot->SetLocalRotation(Quat::AroundZ(angle));
    rightArmPivot->SetLocalRotation(Quat::AroundZ(-angle));
}

// The way it leans; the flatter it lies, the weaker.
void SoccerPhysicsEntity::TakeOff() {
    AudioManagerExtensionMethod::Play(soccerPhysicsController->playerJumpSound);
    const Vec2 up = object.Up().xy();
    // Upright, up.y is 1 and the whole impulse counts; leaning by 60 degrees leaves half. Past
    // about 81 degrees, and upside down too, the factor stays at 0.15, so a jump is never quite
    // without force.
    body->Kick(up * (RastelFramework::Random(jumpForceRange) * std::clamp(up.y, 0.15f, 1.0f)));
    body->Spin(TheWorld().random.Float(-jumpAngularForce, jumpAngularForce));
    jumpCooldownCount = jumpCooldown;
    onJump.Invoke();
}

void SoccerPhysicsEntity::OnPhysicsStep() {
    // The correction grows with the lean: a quarter turn takes half of alignForce off the spin in
    // each step, lying upside down all of it. In the air nothing rights the body.
    if (isGrounded) body->angularVelocity -= alignForce * SignedAngle({0, 1}, object.Up().xy()) / 180;
}

void SoccerPhysicsEntity::OnCollisionStayed(const Contact& contact) {
    if (contact.other.object.Layer() != groundLayer) return;
    isGrounded = true;
    // Cleared in the same call that sets isGrounded, or a request left over from take-off would
    // start another jump on landing without a new press.
    isJumping = false;
}

void SoccerPhysicsEntity::OnCollisionEnded(const Contact& contact) {
    if (contact.other.object.Layer() == groundLayer) isGrounded = false;
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
