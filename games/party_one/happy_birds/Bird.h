// A player's bird: it falls towards its seat and hops away from it. A spike knocks it out; then it floats
// back to its start, waits, and flies on, protected until it has bounced off a wall.
#pragma once

#include "framework/graphics/SpriteGroup.h"
#include "games/party_one/happy_birds/HappyBirdsController.h"

namespace Ostrevan::Brisolas::HappyBirds {

// 1 for a bird that hops up the screen, -1 for one that hops down it.
inline float GravitySign(Player player) { return player == Player::RED || player == Player::YELLOW ? 1 : -1; }
// 1 for a bird that sets out to the right, -1 for one that sets out to the left.
inline float SideSign(Player player) { return player == Player::RED || player == Player::GREEN ? 1 : -1; }

class Bird : public Component {
public:
    Ref<HappyBirdsController> happyBirdsController;
    Player color = Player::RED;
    Ref<Body> body;
    Ref<Particles> jumpParticle;
    Ref<SpriteGroup> group;
    Ref<Object> normalBird, jumpingBird, deadBird;
    Ref<Bottone> button;
    Ref<Object> grayButton;

    // ---- Settings that no rule reads ----
    Ref<SpikeController> spikeController;
    bool bot = false, debug = false;
    float angle = 0, yOffset = 0;

    // ---- The game as it runs ----
    Vec3 beginPosition, beginEuler, beginScale;
    bool isBot = false;
    int score = 0;
    bool isDead = false, isInvulnerable = false;
    bool isReadyToFly = false; // knocked out, but about to rejoin
    bool jumping = false;      // a hop waits for the next physics step
    bool isGoingLeft = false;
    float selfX = 0, selfVelocity = 0; // unless the birds are aligned

    // Until Init, the template's frozen y keeps it in the air.
    void Begin();
    void Init();
    void Jump();
    void JumpParticle();
    void Flip();
    Routine ReturnToOrigin();

    // Out for good, spinning; and back at the start at once.
    void Die();
    void ResetSettings();
    HappyBirdsController& GetController() const { return *happyBirdsController; }
    Giocatore GetGiocatore() const { return PlayerExtension::ToGiocatore(color); }
    Vec3 GetPosition() const { return object.Position(); }

    void OnCreated() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override;

private:
    Routine WaitToRejoin();
    Routine BlinkRoutine();
    Routine DisableVulnerability(float time);
    Routine DelayedReturnFromJump();
    void ShowOnly(const Ref<Object>& look);
};

} // namespace Ostrevan::Brisolas::HappyBirds
