/*
 * Runs the match from point to point. StartGameMode picks a mode and copies its ball, Initialize
 * sets that ball loose, and a goal or a ball beyond the limit schedules Reset, which clears the
 * point away and starts the next behind a countdown. Kickers report their touches through
 * ChangeGoalColor, and HandleGoal credits a goal from what was stored there. The flags
 * resetCooldown and ballWentOut mark a point as over until Reset clears them.
 */
#include "games/arcade/soccer_physics/SoccerPhysicsController.h"

#include "games/arcade/soccer_physics/SoccerPhysicsBall.h"
#include "games/arcade/soccer_physics/SoccerPhysicsBot.h"
#include "games/arcade/soccer_physics/SoccerPhysicsGoal.h"
#include "games/arcade/soccer_physics/SoccerPhysicsKicker.h"
#include "games/common/SlowMotion.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Journal.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::SoccerPhysics {

DESCRIBE(SoccerPhysicsController, LevelController) {
    FIELDS(closeButton, trailHolder, groundLimit, leftSidePlayer1, leftSidePlayer2, rightSidePlayer1,
           rightSidePlayer2, kickerBot, goalKeeperBot, isUsingButtons, defaultAimAssistRatio, aimAssistRatio,
           slowMotionTimeScale, resetDuration);
    FIELDS(ballXAxisSpawnOffset, ballXLimit, ballStartDirectionVelocity, ballStartPosition, onGoal,
           onBallOut);
    FIELDS(audioRepeatDelay, goalSound, ballHitPlayerSound, ballHitFloorSound, ballHitPostSound, ballOutSound,
           playerJumpSound);
    NOT_EMPTY(gameModes, botSettings);
    OPERATIONS(OnRedPress, OnYellowPress, OnBluePress, OnGreenPress, HandleSlowMotion);
    OPERATIONS(OnRedRelease, OnYellowRelease, OnBlueRelease, OnGreenRelease);
    // HandleSlowMotion uses it without checking that it is there.
    type.Needs<SlowMotion>();
}

// Also the sign for HandleGoal that nobody is to be credited. It is compared for equality, so no
// player may have this very colour.
static constexpr Color NOBODYS_COLOR{1, 1, 1, 1};

// ---- The match ----

void SoccerPhysicsController::OnCreated() {
    instance = this;
    for (const Player seat :
         {Player::RED, Player::BLUE, Player::GREEN, Player::YELLOW, Player::RED2, Player::BLUE2}) {
        // The press and release handlers look seats up with at(), which throws for a missing one,
        // so all the entries are made before anything can ask.
        OnButtonPress.try_emplace(seat);
        OnButtonRelease.try_emplace(seat);
    }
}

void SoccerPhysicsController::OnStarted() {
    LevelController::OnStarted();
    for (int index = 0; index < std::ssize(gameModes); ++index) gameModesIndex.push_back(index);
    // Has to come first: the goal colours and the trail below need the goals and the ball it sets.
    StartGameMode(true);
    SetInitialGoalColor();
    if (gameView()->playingAgainstBot()) {
        rightSidePlayer2->object.SetActive(false);
        rightSidePlayer1->object.SetActive(false);
        goalKeeperBot->object.SetActive(true);
        kickerBot->object.SetActive(true);
        kickerBot->SetBotSettings(botSettings, GetDifficulty());
        goalKeeperBot->SetBotSettings(botSettings, GetDifficulty());
    }
    // The first ball's trail serves them all; those of later balls stay switched off.
    trailHolder->SetPosition(ballStartPosition);
    ball->trail->SetParent(trailHolder.Get());
}

void SoccerPhysicsController::OnFrame() {
    if (!ball) return;
    if (!isUsingButtons && canTap()) ReadScreenHalves();
    const Vec3 place = GetBallTransform().Position();
    // Setting ballWentOut makes IsPointOver true, so this runs once for each ball that leaves.
    if (std::abs(place.x) > ballXLimit && !IsPointOver()) {
        ballWentOut = true;
        // The same mode is played again after a ball that went out.
        changeGameMode = false;
        PlayAudio(ballOutSound);
        // The delay is counted on the scaled clock, so multiplying by the scale makes it one real
        // second.
        CallLater(TheWorld().clock.scale, {this, &SoccerPhysicsController::Reset});
        journal->Note("out");
        onBallOut.Invoke();
    }
    // The trail hangs on this holder and not on the ball, so it outlives the ball that Reset
    // destroys.
    trailHolder->SetPosition(place);
    // While input is closed, the host keeps it away.
    if (isUsingButtons) closeButton->SetActive(TheWorld().clock.scale == 1 && canTap());
}

void SoccerPhysicsController::ReadScreenHalves() {
    const int middle = int(drawing->ScreenSize().y) / 2;
    for (const Touch& touch : input->Touches()) {
        // The half is chosen by where the finger first went down, so a finger that slides across
        // the middle still releases the button it pressed.
        const Player seat = isVsComputer || touch.pressPoint.y < float(middle) ? Player::RED : Player::BLUE;
        if (touch.phase == Touch::Phase::Began) OnButtonPress.at(seat).Invoke();
        if (!touch.IsDown()) OnButtonRelease.at(seat).Invoke();
        if (isVsComputer) break; // one finger plays
    }
}

// The pending reset goes with the component, and the SlowMotion beside it restores the clock.
void SoccerPhysicsController::OnDestroyed() {
    LevelController::OnDestroyed();
    // If another controller has already taken the place in instance, its listeners have to stay.
    if (!*instance) onModeSelected->Clear();
}

// ---- A point begins ----

void SoccerPhysicsController::StartGameMode(bool start) {
    const int drawn = RastelFramework::RandomElemento(gameModesIndex);
    // A replay keeps the last mode, whose index has already left the list. If 3 is drawn from 0 to
    // 4, the list keeps 0, 1, 2 and 4, and a ball that goes out brings 3 again.
    if (start || changeGameMode) lastModeLoaded = drawn;
    const GameMode& entry = gameModes.at(std::size_t(lastModeLoaded));
    journal->Note("mode", {{"name", NameOf(entry.mode)}});
    // Comes after lastModeLoaded is set, so a listener that asks for CurrentMode gets the same
    // answer.
    onModeSelected->Invoke(entry.mode);
    currentLeftGoal = entry.leftGoal;
    currentRightGoal = entry.rightGoal;
    leftGoalPivot = entry.leftGoalPivot->Position().xy();
    rightGoalPivot = entry.rightGoalPivot->Position().xy();

    // Only a ball that follows a goal with a change of mode starts off the middle; the first ball
    // and replays start at ballStartPosition itself.
    const float offset = !start && changeGameMode ? ballXAxisSpawnOffset : 0;
    Object& copy = entry.ball->Copy(&object, ballStartPosition + Vec2(offset, 0));
    copy.SetActive(true);
    ball = copy.Get<SoccerPhysicsBall>();
    currentLeftGoal->object.SetActive(true);
    currentRightGoal->object.SetActive(true);
    // HandleGoal flips the sign for a goal on the left, so it has to start from a positive value
    // each time: 2 becomes -2 for this ball and is 2 again here.
    ballXAxisSpawnOffset = std::abs(ballXAxisSpawnOffset);
    if (changeGameMode) std::erase(gameModesIndex, lastModeLoaded);
}

// A goal has the colour of whoever scores in it.
void SoccerPhysicsController::SetInitialGoalColor() {
    // With four players a goal stays white until someone of the side that attacks it touches the
    // ball.
    const bool isOpen = IsEveryoneForThemselves();
    currentRightGoal->ChangeGoalColor(isOpen ? NOBODYS_COLOR : PlayerMethods::GetColor(Player::RED));
    currentLeftGoal->ChangeGoalColor(isOpen ? NOBODYS_COLOR : PlayerMethods::GetColor(Player::BLUE));
}

// Runs when the countdown started by Reset ends. Until then the trail is off, so it draws no line
// from the old ball's place to the new one's.
void SoccerPhysicsController::Initialize() {
    LevelController::Initialize();
    trailHolder->Child(0).SetActive(true);
    ball->body->kind = BodyKind::Dynamic;
    ball->body->velocity.x += ballStartDirectionVelocity * (TheWorld().random.Chance(0.5f) ? -1.0f : 1.0f);
    for (ISoccerPhysicsResettable* resettable : resettables) resettable->Initialize();
}

// ---- In play ----

Object& SoccerPhysicsController::GetBallTransform() const { return ball->object; }

float SoccerPhysicsController::GetAimAssistRatio() const {
    return isVsComputer ? OfDifficulty(difficultySetting, aimAssistRatio) : defaultAimAssistRatio;
}

void SoccerPhysicsController::ChangeGoalColor(bool isLeft, Player player) {
    (isLeft ? currentLeftGoalPlayer : currentRightGoalPlayer) = player;
    // The left side scores in the right goal, so its touch colours that one. With other numbers of
    // players the goals keep their colours.
    if (IsEveryoneForThemselves())
        (isLeft ? currentRightGoal : currentLeftGoal)->ChangeGoalColor(PlayerMethods::GetColor(player));
}

void SoccerPhysicsController::PlayAudio(const SoundRef& clip) {
    if (!canTap()) return;
    const double now = TheWorld().clock.now;
    const auto [last, isFirst] = audioRecord.try_emplace(clip, now);
    // A dropped repeat doesn't renew the time: with a delay of 0.1, a clip played at 0 is dropped
    // at 0.06 but plays again at 0.12.
    if (!isFirst && now - last->second <= audioRepeatDelay) return;
    last->second = now;
    AudioManagerExtensionMethod::Play(clip);
}

void SoccerPhysicsController::StartBotsJump() {
    kickerBot->Jump();
    goalKeeperBot->Jump();
}

// ---- A point ends ----

void SoccerPhysicsController::HandleGoal(bool isLeftGoal, const std::vector<Ref<Particles>>& particles,
                                         Color color) {
    // Only the first goal of a point counts; the flag stays up until Reset.
    if (std::exchange(resetCooldown, true)) return;
    CancelCalls({this, &SoccerPhysicsController::Reset}); // of a ball that came back in
    const bool isCredited = color != NOBODYS_COLOR;
    // Replaces what a ball that went out may have set. Among four players, a goal that nobody is
    // credited with replays the mode.
    changeGameMode = isCredited || !IsEveryoneForThemselves();
    wasLastGoalInLeft = isLeftGoal;
    if (isLeftGoal) ballXAxisSpawnOffset = -ballXAxisSpawnOffset; // the next ball is theirs who conceded
    if (isCredited) {
        // The point goes to the last to touch the ball on the side opposite the goal, so an own
        // goal counts for the opponents.
        scorer = isLeftGoal ? currentRightGoalPlayer : currentLeftGoalPlayer;
        IncreasePlayerScore(*scorer);
        for (const Ref<Particles>& burst : particles) {
            burst->startColor = PlayerMethods::GetColor(*scorer);
            burst->Play();
        }
    }
    AudioManagerExtensionMethod::Play(goalSound);
    HandleSlowMotion(true);
    // After the winning goal no Reset follows, so the slow motion needs a routine of its own to
    // end it.
    if (gameWon()) {
        Run(StopSlowMotionRoutine());
        SetCanTap(false);
    } else {
        // Turns real seconds into seconds of the slowed clock: at a scale of 0.3, 1.5 become 0.45.
        CallLater(resetDuration * TheWorld().clock.scale, {this, &SoccerPhysicsController::Reset});
    }
    journal->Note("goal");
    onGoal.Invoke();
}

void SoccerPhysicsController::HandleSlowMotion(bool state) {
    SlowMotion& slowMotion = *object.Get<SlowMotion>();
    slowMotion.scale = slowMotionTimeScale;
    state ? slowMotion.Begin() : slowMotion.End();
}

Routine SoccerPhysicsController::StopSlowMotionRoutine() {
    // Waits in real time, as the clock itself is slowed.
    co_await RealSeconds(resetDuration);
    HandleSlowMotion(false);
}

void SoccerPhysicsController::Reset() {
    gameView()->ShowCountdown(gameRotation, {this, &SoccerPhysicsController::Initialize});
    SetCanTap(false);
    resetCooldown = ballWentOut = false;
    scorer.reset();
    trailHolder->Child(0).SetActive(false);
    ball->object.Destroy();
    // The old goals have to go off before StartGameMode replaces these references, or they would
    // stay in view beside the new ones.
    currentLeftGoal->object.SetActive(false);
    currentRightGoal->object.SetActive(false);

    StartGameMode(false);
    SetInitialGoalColor();
    // Also called after a ball that went out, when no goal has begun the slow motion.
    HandleSlowMotion(false);
    // Comes after the new ball is made, because the bots fetch it in their Reset.
    for (ISoccerPhysicsResettable* resettable : resettables) resettable->Reset();
    // The two on the side that attacks the goal last scored in trade places. After a ball that
    // went out the goal before it still decides, and before any goal it is the left side.
    if (IsEveryoneForThemselves())
        wasLastGoalInLeft ? ChangeRightPlayerPosition() : ChangeLeftPlayerPosition();
}

static void ExchangePlayers(SoccerPhysicsKicker& one, SoccerPhysicsKicker& other) {
    // Kept aside because the first call gives this kicker the other's player.
    const Player former = one.myPlayer;
    one.ChangePosition(other.myPlayer);
    other.ChangePosition(former);
}
void SoccerPhysicsController::ChangeLeftPlayerPosition() {
    ExchangePlayers(*leftSidePlayer1, *leftSidePlayer2);
}
void SoccerPhysicsController::ChangeRightPlayerPosition() {
    ExchangePlayers(*rightSidePlayer1, *rightSidePlayer2);
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
