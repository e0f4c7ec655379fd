// The bird. It jumps, and tells its lane whether it has landed on a brick or was hit by one.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::CakeTower {

class StackJump;

class CharacterStackJump : public Component {
public:
    enum State { Standing, Jumping, Hit };

    // ---- Set in the template ----
    Ref<Object> bottom;
    LayerMask whatIsGround;
    float bottomHitboxSize = 0;
    float jumpSpamSafetyDelay = 0.1f; // seconds on the ground before the next jump
    std::vector<Ref<Object>> states;  // what each State shows
    Ref<Particles> landingEffect, gettingHitEffect;
    Ref<TrailRenderer> fallingTrail;

    // ---- The game as it runs ----
    Ref<StackJump> gameInstace;
    bool canJump = false;
    float safetyDelay = 0;
    int currentState = Standing;

    void Jump(float jumpPower, const SoundRef& jumpSound);
    // Only SetStateForced ends the state Hit.
    void SetState(int state);
    void SetStateForced(int state);
    void PlayLandingEffect() { landingEffect->Play(); }

    void OnFrame() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void Show(int state);
};

} // namespace Ostrevan::Brisolas::CakeTower
