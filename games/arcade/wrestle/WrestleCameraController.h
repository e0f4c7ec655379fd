// Follows the wrestlers, and moves in on each fall.
#pragma once

#include "games/arcade/wrestle/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleCameraController : public Subscriber {
public:
    static inline PerWorld<Ref<WrestleCameraController>> instance;

    Ref<Camera> myCamera;
    // With people at both ends of the screen the view lies on its side, so that nobody has it upside down.
    float rollBetweenPlayers = 0;

    void OnPlayerSpawned(Ref<Object> root) { followed_.emplace_back(root->GetInChildren<Body>()); }
    void OnArenaInstantiated();
    void OnRoundEnd();
    Routine ZoomInAndOutRoutine();

    void OnCreated() override { instance = this; }
    void OnEnabled() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    Routine Zoom(float from, float to, float seconds);

    std::vector<Ref<Body>> followed_; // the first body of each wrestler
    float originCameraOrtographicSize = 0;
    Vec2 velocity;
};

} // namespace Ostrevan::Brisolas::Wrestle
