// The computer's frog: it waits until two lanes look free, crosses both, and thinks again. It presses the
// frog's button like anybody else. It looks in steps, as often at any frame rate.
#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/Turtles.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Frogger {

void ControllerFrogger::InitializeBot() {
    // The share of chancy hops that are timed well: ExecuteJump misses on purpose when a draw from
    // 0 to 1 reaches it, so 0.9 gives about one miss in ten.
    customDifficultyInterval =
        OfLevel(easyBotMissJumpThreshold, mediumBotMissJumpThreshold, hardBotMissJumpThreshold);
    state = BotState::Idle;
    CPU = botFrog->isBot = true;
    botDetectionOrigin = botFrog->frogMouth;
    Run(RollBotState());
}

// Looks only after a physics step, so even a condition that already holds costs one. The lambdas
// may refer to the caller's locals, since the caller stays suspended meanwhile.
static Routine StepUntil(Callback<bool()> condition) {
    do co_await NextPhysicsStep();
    while (!condition());
}

Routine ControllerFrogger::RollBotState() {
    co_await Seconds(OfLevel(0.35f, 0.25f, 0.15f));
    state = BotState::Searching;
}

// StopRoutines also ends the routine that may be calling, which is why the routines restart the
// bot as their last act. The state is left alone: after a crossing it stays Jumping through the
// pause of RollBotState, and that keeps LookForCrossing quiet.
void ControllerFrogger::ForgetPlan() {
    StopRoutines();
    emergencyTimer = 0;
    isJumpInitiated = false;
    firstLaneCheck = secondLaneCheck = nullptr;
    detectedCar = nullptr;
}

void ControllerFrogger::RestartBot() {
    ForgetPlan();
    botFrog->ResetFrogAnimator();
    Run(RollBotState());
}

// Skips the pause of RestartBot, so the search goes on with the next physics step. A press still
// waiting in the tween is called off, or it would land in the new plan.
void ControllerFrogger::EmergencyRestartBot() {
    ForgetPlan();
    if (tween) tween->Cancella();
    state = BotState::Searching;
}

void ControllerFrogger::OnPhysicsStep() {
    if (!inited || !CPU || gameWon()) return;
    isBotOnScreen = IsObjectInsideGameAreaWithOffset(botFrog->object.Position(), 0.3f);
    if (!isBotOnScreen) return;
    // Comes before the test of isDetectionPause, so a pause holds up crossings and the stall watch
    // but no dodge.
    DodgeCars();
    if (isDetectionPause) return;
    if (state == BotState::Searching) LookForCrossing();
    if (state != BotState::Idle) WatchForStall();
    if (botFrog->isPerfectJump) botFrog->OnPress();
}

void ControllerFrogger::WatchForStall() {
    // Counts from the last ForgetPlan and through all waits of a crossing, so the threshold must
    // be longer than the slowest crossing that should be let finish.
    emergencyTimer += TheWorld().clock.delta;
    if (emergencyTimer < emergencyTimerThreshold) return;
    Log::Warning(Format("Frog is stuck at: Position {0}. Track: {1}. Difficulty: {2}. Restarting the bot!",
                        PlaceAsText(botFrog->object), enabledTrack->name, NameOf(difficultySetting)));
    RestartBot();
}

// ---- Out of a car's way ----

void ControllerFrogger::DodgeCars() {
    if (isJumpInitiated) return;
    const Vec2 here = botFrog->object.Position().xy(), right = botFrog->object.Right().xy().Normalized();
    leftHit = physics->Ray(here, -right, botFrog->raycastDistance, carLayerMask);
    rightHit = physics->Ray(here, right, botFrog->raycastDistance, carLayerMask);
    // One car is dealt with at a time: detectedCar stays set until ForgetPlan clears it.
    if (detectedCar || !(leftHit || rightHit)) return;

    // It faces down the screen, so what comes from its left drives towards -x.
    const auto car = (leftHit ? leftHit : rightHit).collider->object.Get<CarFrogger>();
    if (!car || car->Direction() != (leftHit ? -1 : 1)) return;
    detectedCar = car->object;
    Run(EmergencyJumpRoutine());
    // Set after Run without harm, as the routine waits at least a step before it can reach the
    // reset in ForgetPlan.
    isJumpInitiated = true;
}

Routine ControllerFrogger::EmergencyJumpRoutine() {
    co_await StepUntil([&] { return !EmergencyFrontFaceCollisionCheck(); });
    state = BotState::Jumping;
    // Goes through a tween, even with no delay, so that the next line can tell a press that was
    // made from one still due.
    tween = RastelTween::DelayedCall(botFrog->object, {botFrog.Get(), &Frog::OnPress}, 0);
    co_await StepUntil([&] { return tween->completato && !botFrog->IsJumpAnimationPlaying(); });
    EmergencyRestartBot();
}

// ---- Two lanes at a time ----

void ControllerFrogger::LookForCrossing() {
    firstLaneCheck = IncomingIn(FirstLane(), rangeDistance);
    secondLaneCheck = IncomingIn(SecondLane(), secondRangeDistance);
    if (botFrog->isJumping() || FrontFaceCollisionCheck() || SecondFrontFaceCollisionCheck()) return;
    // Something is on its way in the first lane, so there must be footing at the landing spot
    // right now.
    if (firstLaneCheck && !FrontPlatformCollisionCheck()) return;
    // Missing footing in the second lane holds the frog back only if what comes there is a moving
    // object that is not stationary. Grass without that component, for one, does not.
    if (secondLaneCheck && !SecondFrontPlatformCollisionCheck()) {
        const auto coming = secondLaneCheck->object.Get<MovingObjectFrogger>();
        if (coming && !coming->stationaryPlatform) return;
    }
    Run(TwoStepJumpRoutine());
}

Routine ControllerFrogger::TwoStepJumpRoutine() {
    using enum LaneIdentifier::LaneType;
    if (gameWon()) co_return;
    if (state != BotState::Searching || botFrog->isJumping() || !isBotOnScreen) co_return RestartBot();
    state = BotState::Jumping;

    const Vec2 second = SecondLane();
    // The frog travels towards smaller y. With the goal at -4 and lanes one apart, a frog at -3
    // would land its second hop at -5, where no lane is needed and GOAL stands in for the type.
    const bool isInPlay = second.y >= botGoalLane->Position().y;
    const LaneIdentifier *const lane1 = LaneAt(FirstLane()), *const lane2 = LaneAt(second);
    if (!lane1 || (isInPlay && !lane2)) co_return RestartBot();
    const auto type1 = lane1->GetLaneType(), type2 = isInPlay ? lane2->GetLaneType() : GOAL;

    // Both floats are looked up before the first hop, because the lane spots are measured from the
    // frog and move on with it.
    Ref<MovingObjectFrogger> object1, object2;
    while (type1 == WATER && !object1) {
        object1 = FloatingIn(FirstLane());
        co_await NextPhysicsStep();
    }
    while (type2 == WATER && !object2) {
        object2 = FloatingIn(second);
        co_await NextPhysicsStep();
    }
    co_await ExecuteJump(type1, object1, type2);
    co_await ExecuteJump(type2, object2, GOAL);
    while (botFrog->IsJumpAnimationPlaying()) co_await NextPhysicsStep();
    RestartBot();
}

Routine ControllerFrogger::ExecuteJump(LaneIdentifier::LaneType type, Ref<MovingObjectFrogger> laneObject,
                                       LaneIdentifier::LaneType nextType) {
    using enum LaneIdentifier::LaneType;
    // laneObject is found for water alone, so hops onto grass are not missed on purpose, while
    // road, water and goal may be.
    const bool mayMiss = type != GRASS || (laneObject && !laneObject->stationaryPlatform);
    if (mayMiss && TheWorld().random.Float(0, 1) >= customDifficultyInterval) co_await FlukeJumpRoutine();

    if (type == WATER)
        co_await HandleWaterObjects(laneObject);
    else
        co_await StepUntil([&] { return IsTimeToHop(type, nextType); });
    botFrog->OnPress();
    // Waits for the start of the animation first. Just after the press it may not be playing yet,
    // and the second wait would take that for a landing.
    co_await StepUntil([&] { return botFrog->IsJumpAnimationPlaying(); });
    co_await StepUntil([&] { return !botFrog->IsJumpAnimationPlaying(); });
}

bool ControllerFrogger::IsTimeToHop(LaneIdentifier::LaneType type, LaneIdentifier::LaneType nextType) const {
    using enum LaneIdentifier::LaneType;
    switch (type) {
    case GRASS:
    case WATER:
        return isBotOnScreen && FrontPlatformCollisionCheck();
    case GOAL:
        return botFrog->isPerfectJump || (isBotOnScreen && FrontPlatformCollisionCheck());
    // A road is no place to wait for a float, so before water the frog hops only when footing is
    // already there in the second lane. Before another road, both spots must be free of cars.
    case ROAD:
        if (FrontFaceCollisionCheck()) return false;
        if (nextType == WATER) return isBotOnScreen && SecondFrontPlatformCollisionCheck();
        return nextType != ROAD || !SecondFrontFaceCollisionCheck();
    default:
        throw std::invalid_argument("Lane type not found");
    }
}

Routine ControllerFrogger::HandleWaterObjects(Ref<MovingObjectFrogger> laneObject) {
    using enum LaneIdentifier::LaneType;
    if (laneObject && IsFastMovingObject(*laneObject)) co_await Seconds(0.25f);
    const Ref<TurtleFrogger> turtle =
        laneObject && IsTurtle(*laneObject) ? laneObject->object.Get<TurtleFrogger>() : nullptr;
    // A turtle that dives may be under or on its way down, so the frog holds on until it has
    // surfaced and its body can carry again. The last wait below still checks the footing.
    if (turtle && turtle->shouldSubmerge) {
        co_await Seconds(0.15f);
        co_await StepUntil([&] {
            return !turtle->IsTurtleSubmerging() && turtle->IsBodyColliderEnabled() && isBotOnScreen;
        });
    }
    co_await StepUntil([&] { return IsTimeToHop(WATER, GOAL); });
}

// A miss on purpose. Where no car ever comes, it dawdles until the watchdog restarts it.
Routine ControllerFrogger::FlukeJumpRoutine(Ref<MovingObjectFrogger> /*laneObject*/) {
    // The press is timed from the moment a car stands in the landing spot, so the frog jumps while
    // traffic is there.
    co_await StepUntil([&] { return FrontFaceCollisionCheck(); });
    RastelTween::DelayedCall(object, {botFrog.Get(), &Frog::OnPress}, missJumpDelay);
    Log::Warning("Missing Jump...");
    // As long as the delay of the press, so ExecuteJump goes on at about the time the frog leaps.
    co_await Seconds(missJumpDelay);
}

} // namespace Ostrevan::Brisolas::Frogger
