/*
 * Turning and shooting meet in one flag for each cannon, its InputValidation. The movement handler
 * turns the cannons whose flag is set, by the time that has passed since its last call, and a shot
 * clears the flag for a while. Whether a shot may go is read from the cannon's local angle, so the
 * spin itself decides when a press counts. Player and computer share the same firing path and
 * differ in what is checked before it.
 */
#include "games/arcade/ball_hit/Cannon.h"

#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/BotSense.h"

namespace Ostrevan::Brisolas::BallHit {

DESCRIBE(InputValidation, Component) { FIELDS(canRotate); }

// ---- Spinning ----

DESCRIBE(CannonMovementHandler, Component) {
    FIELDS(cannonRed, cannonBlue, cannonGreen, cannonYellow, cannonRed2, cannonBlue2, redShadowDuck,
           blueShadowDuck, greenShadowDuck, yellowShadowDuck, red2ShadowDuck, blue2ShadowDuck, spinSpeed,
           multiplier, smoothSetUp, canRotate);
}

void CannonMovementHandler::OnStarted() {
    // Without this the first Spin would turn the cannons by all the time since the clock began.
    spunUntil_ = TheWorld().clock.now;
    const Ref<GameView> view = LevelController::gameView();
    isVersus = view->playingTeamMatch();
    isYellowPlaying = view->IsPlayerPlaying(Player::YELLOW);
    if (isVersus || isYellowPlaying) spiningDirection = -1;

    const auto add = [this](Object& cannon, Object& shadow, int direction = 1) {
        cannons_.push_back({cannon.Get<InputValidation>(), shadow, direction});
    };
    add(*cannonRed, *redShadowDuck, spiningDirection);
    add(*cannonBlue, *blueShadowDuck, spiningDirection);
    if (isVersus) {
        add(*cannonRed2, *red2ShadowDuck);
        add(*cannonBlue2, *blue2ShadowDuck);
    } else if (isYellowPlaying) {
        add(*cannonYellow, *yellowShadowDuck);
        add(*cannonGreen, *greenShadowDuck);
    }
}

void CannonMovementHandler::Spin() {
    const double now = TheWorld().clock.now;
    // The exchange comes before the check of canRotate, so time spent stopped is used up and the
    // cannons don't jump when they go on. With the default speed a step of 0.02 seconds gives 0.6
    // * 0.02 * 360 = 4.32 degrees. Spin runs in frames and in physics steps, and each call adds
    // only what is left since the one before.
    const float degrees = spinSpeed * float(now - std::exchange(spunUntil_, now)) * multiplier;
    if (!canRotate) return;
    const Quat own = object.Rotation();
    for (const auto& [input, shadow, direction] : cannons_) {
        if (!input->RotateValidation()) continue;
        const Quat step = Quat::FromEuler({own.x, own.y, degrees * float(direction)});
        // The shadow takes the same step as its cannon, or they would drift apart. Normalizing
        // keeps rounding errors from building up over many small products.
        for (const Ref<Object>& turning : {Ref(input->object), shadow})
            turning->SetLocalRotation((turning->LocalRotation() * step).Normalized());
    }
}

void CannonMovementHandler::RestartMatch(float time) {
    for (const Spinning& cannon : cannons_)
        for (const Ref<Object>& turning : {Ref(cannon.input->object), cannon.shadow})
            RastelTween::RuotaZ(turning, object.Rotation().z - 360, time)->SetCurvaAnimazione(smoothSetUp);
    // This lifts the stop for all cannons; one that is still re-arming keeps its own flag.
    canRotate = true;
}

// ---- Shooting ----

DESCRIBE(CannonSettings, Component) {
    FIELDS(bullets, bulletSpawnPos, baseIndicator, shootParticle, shakerEffect, player, bigPoolShootThreshold,
           shootForce, cooldownBetweenShots, timeToReArmCannon, shootSound, onShot, onRefused);
    MAY_BE_NONE(versusPosition, botSense);
    OPERATIONS(Shoot);
}

void CannonSettings::OnStarted() {
    // The window wraps around zero: 45 and 315 let 350 and 20 pass but not 90, which makes 90
    // degrees in all. The default for four seats, 60 and 335, makes 85.
    shootThreshold = LevelController::gameView()->playersCount() >= 4 ? bigPoolShootThreshold : Vec2(45, 315);
    cannonObj = Rules().CannonOf(player).cannon;
}

void CannonSettings::OnFrame() {
    if (Rules().gameWon()) canShoot = false;
    baseIndicator->SetActive(IsReady() && Rules().canTap());
}

// Adding 360 first brings a negative angle into range, as fmod keeps the sign: -30 becomes 330,
// and 370 becomes 10.
float CannonSettings::Angle() const { return std::fmod(cannonObj->LocalEuler().z + 360, 360.0f); }

bool CannonSettings::IsCorrectAngle() const {
    return Angle() <= shootThreshold.x || Angle() >= shootThreshold.y;
}

bool CannonSettings::IsCorrectForOffAngleShot() const {
    return Angle() >= shootThreshold.x - 20 || Angle() >= shootThreshold.y + 5;
}

void CannonSettings::Shoot() {
    if (!cannonObj) return; // a press before the first frame
    IsReady() ? Fire() : onRefused.Invoke();
}

// Unlike a press, a call that comes at the wrong moment is dropped without onRefused.
void CannonSettings::BotShootingCall() {
    if (IsReady() && Rules().canTap()) Fire();
}

void CannonSettings::Fire() {
    Body& bullet = *bullets->Instantiate(bulletSpawnPos->Position(), bulletSpawnPos->Rotation())->Get<Body>();
    // A bullet from the pool may still carry the speed of its last flight, which would add to the
    // kick.
    bullet.Stop();
    bullet.Kick(bulletSpawnPos->Up().xy() * shootForce);

    shootParticle->Play();
    shakerEffect->OneShot(0.5f, 0.15f);
    const int channel = player == Player::RED ? 3 : 4;
    AudioManagerExtensionMethod::Play(
        shootSound, {.randomPitch = 0.08f, .volume = 0.75f, .channel = channel, .waitForComplete = true});
    onShot.Invoke();

    // Two separate timers start here: one holds the cannon still, the other holds back the next
    // shot.
    Run(StartReArmingCannon(cannonObj, timeToReArmCannon));
    Run(ShotCooldownRoutine());
}

Routine CannonSettings::StartReArmingCannon(Ref<Object> objectStopSpin, float neutralWaitTime) {
    InputValidation& input = *objectStopSpin->Get<InputValidation>();
    input.canRotate = false;
    co_await Seconds(neutralWaitTime);
    input.canRotate = true;
}

Routine CannonSettings::ShotCooldownRoutine() {
    canShoot = false;
    co_await Seconds(cooldownBetweenShots);
    // A win during the cooldown leaves canShoot false, so the cannon stays silent after the match.
    if (Rules().gameWon()) co_return;
    if (Rules().isVsComputer) Rules().SetCanTap(true);
    canShoot = true;
}

} // namespace Ostrevan::Brisolas::BallHit
