// The ball never comes to rest, bounces the better the slower it falls, and leaves a person's foot towards
// the goal.
#pragma once

#include "games/arcade/soccer_physics/SoccerPhysicsController.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

class SoccerPhysicsEntity;

// Marks that the ball looks for on what it meets.
class SoccerPhysicsFloor : public Component {};
class SoccerPhysicsFoot : public Component {};

class SoccerPhysicsBall : public Component {
public:
    static constexpr float ballMassAfterBasket = 2;

    Ref<Object> trail;
    float ballMinimumXSpeed = 0, ballMinimumYSpeed = 0, ballXMaxVelocity = 10, ballYMaxVelocity = 10;
    float playerBounceCoef = 0, playerFootBounceCoef = 0; // forces, for one physics step
    Vec2 fallVelocityRange{0, 1};                         // slow, fast
    Vec2 bouncinessRange;                                 // when fast, when slow

    Ref<Body> body;
    bool hasTouchedTheFloor = false; // or anything else
    bool nextToFoot = false, hasEnteredNet = false;

    void EnterNet();
    void AimAssistedKick(bool isLeftPlayerKicking);

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerLeft(const Contact& contact) override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void KeepSpeed();
    void Meet(const SoccerPhysicsEntity& kicker, Vec2 normal);

    Ref<SoccerPhysicsController> soccerPhysicsController;
    Ref<Collider> collider;
};

} // namespace Ostrevan::Brisolas::SoccerPhysics
