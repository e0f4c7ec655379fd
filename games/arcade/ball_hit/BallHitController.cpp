/*
 * Fits the pool to the number of players on creation and puts itself into Instance, which other
 * parts reach through Rules(). A press goes through CannonOf to the seat's cannon. After a goal
 * the ball handler calls PlayGoalEffect and RestartMatch, and the restart runs as a routine over
 * stripes, ball and cannons. The ball handler's lastPlayerTouch also drives the goal stripes. For
 * the computer, CpuConfig turns a decision into a delayed shot, with canRoll as the gate between
 * decisions.
 */
#include "games/arcade/ball_hit/BallHitController.h"

#include "frames/ParticlePlayerWinner.h"
#include "games/arcade/ball_hit/BeachBall.h"
#include "games/arcade/ball_hit/Cannon.h"
#include "games/common/PhysicsSeconds.h"

namespace Ostrevan::Brisolas::BallHit {

DESCRIBE(BallHitController, LevelController) {
    FIELDS(redCannon, blueCannon, greenCannon, yellowCannon, red2Cannon, blue2Cannon, redPlayerObject,
           bluePlayerObject, greenPlayerObject, yellowPlayerObject, red2PlayerObject, blue2PlayerObject,
           redPlayerController, bluePlayerController, greenPlayerController, yellowPlayerController,
           red2PlayerController, blue2PlayerController, cpuPlayer, cannonMovementHandler, beachBallHandler,
           pool, blueGoalStripe, redGoalStripe, greenGoalStripe, yellowGoalStripe, bottomGoalScoreEffect,
           topGoalScoreEffect, timeToRestartMatch, timeToReArmCannon, winScreenCallbackTime, delayValue,
           winEffectScaleSize, bulletHitWall, bulletHitBeachBall, beachBallShrinkAudio);
    NOT_EMPTY(playersGoalStripeList);
    OPERATIONS(Press);
}

static constexpr SoundOptions POOL_SOUND{.randomPitch = 0.08f, .volume = 0.75f};

// ---- Setting up ----

static void SetWidth(Object& object, float scale) {
    object.SetLocalScale(RastelFramework::ModificaX(object.LocalScale(), scale));
}

void BallHitController::OnCreated() {
    using enum Player;
    const int count = gameView()->playersCount();
    // An earlier controller still in the slot is logged and destroyed before this one takes its
    // place, because Rules() can reach only one.
    if (const Ref<BallHitController> other = *Instance) {
        Log::Error("Instance (" + other->object.name + ") was not null when starting the game." +
                   "Player Amount: " + std::to_string(count) + ".");
        other->Destroy();
    }
    *Instance = this;

    if (count > 2) {
        SetWidth(*pool, 1);
        SetWidth(topGoalScoreEffect->object, winEffectScaleSize);
        SetWidth(bottomGoalScoreEffect->object, winEffectScaleSize);
        // With more than two players the red and blue stripes start hidden; with four,
        // ShowLastTouch lights them again once somebody has touched the ball.
        redGoalStripe->SetActive(false);
        blueGoalStripe->SetActive(false);
    }
    // Returns before OrganizePlayerCannons, so with one or two players RED and BLUE stay where the
    // template puts them.
    if (count == 1 || count == 2) return RemoveCannons({RED2, BLUE2, GREEN, YELLOW});
    if (count == 4)
        RemoveCannons({RED2, BLUE2});
    else if (count == TEAM_MATCH)
        RemoveCannons({GREEN, YELLOW});
    else
        throw std::invalid_argument("Invalid player amount");
    OrganizePlayerCannons();
}

void BallHitController::RemoveCannons(std::initializer_list<Player> players) {
    for (const Player player : players) CannonOf(player).group->Destroy();
}

// Reached only with four players or in a team match: RED and BLUE then move from their template
// places to versusPosition.
void BallHitController::OrganizePlayerCannons() {
    redPlayerObject->SetPosition(redPlayerController->versusPosition->Position());
    bluePlayerObject->SetPosition(bluePlayerController->versusPosition->Position());
}

// Does not check whether the seat takes part, so callers must pass one that OnCreated has kept.
// The switch has no default, which lets a compiler warn when a seat is added to Player but not
// here; a value outside the six, such as NOBODY, throws.
BallHitController::SeatCannon BallHitController::CannonOf(Player player) const {
    switch (player) {
    case Player::RED:
        return {redCannon, redPlayerObject, redPlayerController};
    case Player::BLUE:
        return {blueCannon, bluePlayerObject, bluePlayerController};
    case Player::GREEN:
        return {greenCannon, greenPlayerObject, greenPlayerController};
    case Player::YELLOW:
        return {yellowCannon, yellowPlayerObject, yellowPlayerController};
    case Player::RED2:
        return {red2Cannon, red2PlayerObject, red2PlayerController};
    case Player::BLUE2:
        return {blue2Cannon, blue2PlayerObject, blue2PlayerController};
    }
    throw std::invalid_argument("Player not found");
}

void BallHitController::OnDestroyed() {
    // Waiting routines resume on this object's members, so they are stopped before it goes.
    StopRoutines();
    // After a win OnFrame leaves the clock at 0.8; without this line whatever runs next in the
    // same world would keep that slower pace.
    TheWorld().clock.scale = 1;
    LevelController::OnDestroyed();
}

// ---- The match ----

void BallHitController::Press(Player player) { CannonOf(player).settings->Shoot(); }

void BallHitController::OnFrame() {
    if (gameWon()) {
        TheWorld().clock.scale = 0.8f;
        if (isVsComputer) cpuPlayer->canShoot = false;
    } else if (gameView()->IsPlayerPlaying(Player::YELLOW)) {
        ShowLastTouch();
    }
}

// RED shares a side with YELLOW, and BLUE with GREEN. A touch swaps the stripes of the toucher's
// side only, so the other side keeps showing its own last toucher: after RED, GREEN, YELLOW the
// yellow and green stripes are lit.
void BallHitController::ShowLastTouch() {
    const auto show = [](Object& stripe, Object& neighbours) {
        stripe.SetActive(true);
        neighbours.SetActive(false);
    };
    // Must come before the switch, whose default throws; NOBODY is the normal value until the
    // first touch and after a goal.
    if (beachBallHandler->lastPlayerTouch == NOBODY) return;
    switch (beachBallHandler->lastPlayerTouch) {
    case Player::RED:
        return show(*redGoalStripe, *yellowGoalStripe);
    case Player::BLUE:
        return show(*blueGoalStripe, *greenGoalStripe);
    case Player::GREEN:
        return show(*greenGoalStripe, *blueGoalStripe);
    case Player::YELLOW:
        return show(*yellowGoalStripe, *redGoalStripe);
    default:
        throw std::logic_error("Player Not Found");
    }
}

// After the winning goal nothing restarts, which leaves the ball in its Scored state.
void BallHitController::RestartMatch() {
    if (!gameWon()) Run(RestartMatchRoutine());
}

Routine BallHitController::RestartMatchRoutine() {
    if (gameView()->playersCount() > 2) Run(ReColorGoalStripe());
    beachBallHandler->RestartMatch();
    // The ball's own countdown is already running during this wait; only the cannons are held back
    // by it.
    co_await Seconds(timeToRestartMatch);
    cannonMovementHandler->RestartMatch(timeToReArmCannon);
}

Routine BallHitController::ReColorGoalStripe() {
    // Cleared before the stripes are hidden, or ShowLastTouch would light one again on the next
    // frame.
    beachBallHandler->lastPlayerTouch = NOBODY;
    for (const Ref<Object>& stripe : playersGoalStripeList) stripe->SetActive(false);
    co_await Seconds(timeToRestartMatch);
    for (const Ref<Object>& stripe : playersGoalStripeList) stripe->SetLocalScale({0.2f, 0.2f, 1});
    beachBallHandler->lastPlayerTouch = NOBODY;
}

// ---- Effects ----

Particles& BallHitController::GoalEffectOf(Player player) const {
    // A player scores at the opposite end, so one who sits at the top gets the effect at the
    // bottom.
    return PlayerMethods::SitsAtTheTop(player) ? *bottomGoalScoreEffect : *topGoalScoreEffect;
}

void BallHitController::PlayGoalEffect(Player scoringPlayer) {
    if (scoringPlayer == NOBODY) return;
    ColorWinEffect(scoringPlayer);
    GoalEffectOf(scoringPlayer).Play();
}

void BallHitController::ColorWinEffect(Player playerColor) {
    // With fewer than four players the effect knows two colours: RED stays RED and any other
    // scorer is shown as BLUE.
    if (gameView()->playersCount() < 4 && playerColor != Player::RED) playerColor = Player::BLUE;
    ParticleSystemExtension::SetPlayerColor(GoalEffectOf(playerColor), playerColor);
}

void BallHitController::PlayBulletEffects(bool isWall) {
    AudioManagerExtensionMethod::Play(isWall ? bulletHitWall : bulletHitBeachBall, POOL_SOUND);
}

void BallHitController::PlayBallEffect() {
    AudioManagerExtensionMethod::Play(beachBallShrinkAudio, POOL_SOUND);
}

// ---- The computer's trigger finger ----

void BallHitController::CpuConfig(bool offAngle, bool missing, float) {
    if (!canRoll) return;
    // The gate closes before the checks below, so a call made while tapping is not allowed also
    // uses up its second.
    Run(ResetRollTimer());
    if (!isVsComputer || !canTap()) return;
    Random& random = TheWorld().random;
    // A straight shot leaves after 0.05 s. An off-angle one waits 0.1 or 0.19 s, with even odds,
    // and the cannon turns on meanwhile.
    if (!offAngle && !missing)
        Run(ShootForComputerIn(0.05f));
    else if (offAngle && !missing)
        Run(ShootForComputerIn(random.Chance(0.5f) ? 0.19f : 0.1f));
    else if (offAngle && missing)
        Run(MissingShotDelay(random.Chance(0.5f) ? delayValue.y : delayValue.x));
}

Routine BallHitController::ShootForComputerIn(float seconds) {
    // The rays find the ball half a step late on average, and the wait ends as late.
    co_await PhysicsSeconds(seconds - TheWorld().clock.physicsStep);
    cpuPlayer->BotShootingCall();
}

Routine BallHitController::ResetRollTimer() {
    canRoll = false;
    co_await PhysicsSeconds(1);
    canRoll = true;
}

// The delay is served twice, once here and once in ShootForComputerIn: with the default 0.17 the
// shot leaves after about 0.34 s, less one physics step. canRoll opens again after the first half.
Routine BallHitController::MissingShotDelay(float delayTime) {
    canRoll = false;
    co_await PhysicsSeconds(delayTime);
    Run(ShootForComputerIn(delayTime));
    canRoll = true;
}

} // namespace Ostrevan::Brisolas::BallHit
