// Follows the wrestlers, and moves in on each fall.
#pragma once

#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleCameraController : public Subscriber {
public:
    static inline PerWorld<Ref<WrestleCameraController>> instance;

    Ref<Camera> myCamera;
    // With people at both ends of the screen the view lies on its side, so that nobody has it upside down.
    float rollBetweenPlayers = 0;
    // Against the computer it stands upright. There it sees this width, and the wrestlers lie this share of
    // half its height below the middle, or the lower half of a phone would be bare ground.
    float widthAgainstComputer = 0, loweredAgainstComputer = 0;

    void OnPlayerSpawned(Ref<Object> root) { followed_.emplace_back(root->GetInChildren<Body>()); }
    void OnArenaInstantiated();
    void OnRoundEnd();
    Routine ZoomInAndOutRoutine();

    void OnCreated() override { instance = this; }
    void OnEnabled() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    void Follow();
    Routine Zoom(float from, float to, float seconds);

    std::vector<Ref<Body>> followed_; // the first body of each wrestler
    float originCameraOrtographicSize = 0;
    Vec2 aim_, velocity; // it glides after the middle of the wrestlers
    float lowered_ = 0;
};

} // namespace Ostrevan::Brisolas::Wrestle
