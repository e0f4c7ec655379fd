// The ball. It rolls as it moves, and is braked in a goal.
#pragma once

#include "games/common/Game.h"

class MeshRenderer;
class TrailRenderer;

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerController;

class SoccerBall : public Component {
public:
    float radius = 0;
    Ref<Body> myBody;
    Ref<TrailRenderer> trail;
    Ref<Object> ball3D;
    Ref<Particles> hitParticle; // where a disc strikes it, once a shot
    Ref<MeshRenderer> ballMesh; // its materials are told where the ball is
    std::string propertyName;   // under this name

    bool isInsideGoal = false;

    Vec2 position() const { return object.Position().xy(); }
    void Stop();
    // Back to the centre.
    void Reset();

    void OnStarted() override;
    void OnLateFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void Roll();

    Ref<SoccerController> soccerController;
    bool canSpawnHitParticle = true;
    float circumference = 0;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
