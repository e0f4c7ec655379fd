// The cannons spin by themselves; a press fires one that points into its window.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::BallHit {

class BotSense;

// On what turns of a cannon: whether it may.
class InputValidation : public Component {
public:
    bool canRotate = true;

    bool RotateValidation() const { return canRotate; }
};

// Spins all cannons, and their shadows. In a physics step they stand where they are at its moment, so that
// the computer aims alike at every frame rate.
class CannonMovementHandler : public Component {
public:
    float spinSpeed = 0.6f; // turns a second
    float multiplier = 360; // degrees a turn
    TipoCurvaAnimazione smoothSetUp = TipoCurvaAnimazione::Logaritmica;
    Ref<Object> cannonRed, cannonBlue, cannonGreen, cannonYellow, cannonRed2, cannonBlue2;
    Ref<Object> redShadowDuck, blueShadowDuck, greenShadowDuck, yellowShadowDuck, red2ShadowDuck,
        blue2ShadowDuck;

    bool canRotate = true;
    bool isVersus = false, isYellowPlaying = false;
    int spiningDirection = 1; // of RED and BLUE; the others always turn counter-clockwise

    // Turns all cannons back to rest. The spin goes on beneath, so they leave from there without a pause.
    void RestartMatch(float time);

    void OnStarted() override;
    void OnPhysicsStep() override { Spin(); }
    void OnFrame() override { Spin(); }

private:
    void Spin();

    struct Spinning {
        Ref<InputValidation> input;
        Ref<Object> shadow;
        int direction;
    };
    std::vector<Spinning> cannons_; // of the seats that play
    double spunUntil_ = 0;
};

class CannonSettings : public Component {
public:
    Player player = Player::RED;
    Vec2 bigPoolShootThreshold{60, 335}; // the window with four seats
    float shootForce = 20;
    float cooldownBetweenShots = 0;
    float timeToReArmCannon = 0; // seconds for which it stands still after a shot
    Ref<PoolSystem> bullets;
    Ref<Object> bulletSpawnPos; // shots go along its up
    Ref<Object> versusPosition; // where it floats with four seats
    Ref<BotSense> botSense;

    Ref<Object> baseIndicator; // shown while a press would fire
    Ref<Particles> shootParticle;
    Ref<Shaker> shakerEffect;
    std::vector<SoundRef> shootSound;
    Event<> onShot, onRefused;

    Ref<Object> cannonObj;
    Vec2 shootThreshold; // the window: local angles up to x, and from y on
    bool canShoot = true;

    void Shoot();
    void BotShootingCall();
    float Angle() const; // local, from 0 to 360
    bool IsCorrectAngle() const;
    bool IsCorrectForOffAngleShot() const;
    Routine StartReArmingCannon(Ref<Object> objectStopSpin, float neutralWaitTime);
    Routine ShotCooldownRoutine();

    void OnStarted() override;
    void OnFrame() override;

private:
    bool IsReady() const { return canShoot && IsCorrectAngle(); }
    void Fire();
};

} // namespace Ostrevan::Brisolas::BallHit
