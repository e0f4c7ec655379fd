// A kicker: one rigid body on round feet, which a torque keeps wobbling upright. It gets about only by
// jumping while it leans.
#pragma once

#include "games/arcade/soccer_physics/SoccerPhysicsController.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

class SoccerPhysicsEntity : public Component, public ISoccerPhysicsResettable {
public:
    static constexpr float LIFTED_LEG = -90; // degrees

    // ---- What the template sets ----
    bool isBot = false, isLeft = false;
    Player player2P = Player::RED, player4P = Player::RED;
    Vec2 armRotationSpeed; // radians a second, from and to
    float armRotationAngle = 0;
    int groundLayer = LayerNamed("Ground");
    Vec2 soccerJump, volleyJump, footballJump, basketballJump, squareJump; // impulses, from and to
    float initialAngularSpeed = 0, jumpCooldown = 0, alignForce = 0, jumpAngularForce = 0;
    Ref<Collider> bodyCollider, kickingLeg, kickingFoot, standingLeg, standingFoot;
    Ref<Object> legPivot, leftArmPivot, rightArmPivot;
    std::vector<Ref<SpriteRenderer>> sprites;
    Event<> onJump;

    // ---- As it plays ----
    Player myPlayer = Player::RED;
    Ref<Body> body;
    Vec2 jumpForceRange;
    bool isGrounded = false, isJumping = false;
    float legAngle = 0;

    void Initialize() override;
    void Register() override;
    void Reset() override;
    void LoadMode(SoccerPhysicsMode mode);
    void RotateArms();
    void SetPlayer(Player player) { myPlayer = player; }
    void SetColor(Color color);

    void OnCreated() override;
    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override { OnCollisionStayed(contact); }
    void OnCollisionStayed(const Contact& contact) override;
    void OnCollisionEnded(const Contact& contact) override;

protected:
    void TakeOff();
    void TurnLeg(float degrees) { legPivot->SetLocalRotation(Quat::AroundZ(degrees)); }

    Ref<SoccerPhysicsController> soccerPhysicsController;
    float jumpCooldownCount = 0;

private:
    Vec2 startPosition;
    Vec3 startArmAngle;
    float armRotationSpeedValue = 0;
};

} // namespace Ostrevan::Brisolas::SoccerPhysics
