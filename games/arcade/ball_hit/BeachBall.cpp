/*
 * Moves the ball between InPlay, Scored and Waiting and decides who gets a goal. A ball in a
 * goal's trigger, or one that BallSafeguard finds beyond an end, goes to ProcessGoal with its last
 * toucher. There it either scores, and the controller restarts the match, or just goes back to the
 * middle. Enter ties the collider to the state, so a ball out of play cannot be hit. On Easy
 * against the computer, BallSoftCollider adds a push for near misses.
 */
#include "games/arcade/ball_hit/BeachBall.h"

#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/Bullet.h"
#include "games/arcade/ball_hit/Looks.h"

namespace Ostrevan::Brisolas::BallHit {

DESCRIBE(GoalBehaviour, Component) { FIELDS(isRed); }

// ---- The ball ----

DESCRIBE(BeachBallHandler, Component) {
    FIELDS(spawnPos, ballIcon, body, collider, look, timeToScaleDown, timeToScaleBack, spinDuration,
           spinValue, rotationFriction, animationCurve);
    NOT_EMPTY(topSidePlayers);
}

void BeachBallHandler::OnStarted() {
    // Read once here, so a later change of timeToReArmCannon does not reach the ball.
    timerThreshold = Rules().timeToReArmCannon;
    trailParticle = object.Child(0).Get<Particles>();
}

void BeachBallHandler::OnCollisionBegan(const Contact& contact) {
    const Vec2 n = contact.normal;
    look->Bump(n);
    if (contact.other.object.tag != "Proiettile") return;
    // Stops the turn in progress, so that two tweens do not pull at the same picture.
    RastelTween::Cancella(ballIcon);
    // The signs of the normal pick the turn: (0.7, -0.7) and (-0.7, 0.7) turn left, (0.7, 0.7) and
    // (-0.7, -0.7) turn right.
    if ((n.x >= 0.01f && n.y <= 0.01f) || (n.x <= 0 && n.y >= 0.04f)) TurnLeft();
    if ((n.x >= 0.01f && n.y >= 0.01f) || (n.x <= 0 && n.y <= 0.04f)) TurnRight();
    if (!trailParticle->IsPlaying()) trailParticle->Play();
}

void BeachBallHandler::Turn(float direction) {
    // Adds to the target, not to the angle reached so far: with the defaults, a second left hit
    // halfway through the first still ends at 60 degrees.
    targetRotationValue += direction * spinValue * rotationFriction;
    RastelTween::RuotaZ(ballIcon, targetRotationValue, spinDuration)->SetCurvaAnimazione(animationCurve);
}

// Squirts that arrive in one physics step draw lots: in the order of their seats, one would own every tie.
void BeachBallHandler::Touch(Player player) {
    const double now = TheWorld().clock.physicsNow;
    // The count starts again at 1 in a new physics step. The second touch of a step replaces the
    // first with a chance of 1/2 and a third with 1/3, which leaves each of three with 1/3.
    touches_ = std::exchange(touchedAt_, now) == now ? touches_ + 1 : 1;
    if (touches_ == 1 || TheWorld().random.Chance(1 / float(touches_))) lastPlayerTouch = player;
}

void BeachBallHandler::OnTriggerEntered(const Contact& contact) {
    // The body hears of the soft trigger's contacts too.
    if (&contact.own == collider.Get()) GoalBehaviour(contact.other);
}

void BeachBallHandler::GoalBehaviour(const Collider& trigger) {
    // The namespace is needed because this method hides the class of the same name. The class
    // marks the bottom goal, hence the negation for isTopGoal.
    if (const auto goal = trigger.object.Get<BallHit::GoalBehaviour>())
        ProcessGoal(lastPlayerTouch, !goal->ValidateGoalColor());
    else
        Log::Warning(trigger.object.name + " has no GoalBehaviour");
}

void BeachBallHandler::Enter(State state) {
    state_ = state;
    collider->SetEnabled(IsInPlay());
}

void BeachBallHandler::ProcessGoal(Player scoringPlayer, bool isTopGoal) {
    // The trigger and BallSafeguard may both report the same ball; the first report ends play and
    // later ones stop here.
    if (!IsInPlay()) return;
    if (scoringPlayer == NOBODY) return RestartMatch();
    const bool defendsTheTop = std::ranges::count(topSidePlayers, scoringPlayer) > 0;
    // Equal values mean the toucher's own goal: RED is not among topSidePlayers, so the bottom
    // goal gives false == false and no point.
    if (isTopGoal == defendsTheTop) {
        look->ShowNoGoal(scoringPlayer);
        return RestartMatch();
    }
    BallHitController& rules = Rules();
    // The score goes up before rules.RestartMatch, which asks whether the game is won.
    rules.IncreasePlayerScore(scoringPlayer, 1, true, {}, rules.winScreenCallbackTime);
    Enter(State::Scored);
    RastelTween::Scala(object, 0, timeToScaleDown);
    look->ShowGoal(scoringPlayer);
    // Has to run before the restart and the last line, since both can clear lastPlayerTouch.
    rules.PlayGoalEffect(lastPlayerTouch);
    rules.PlayBallEffect();
    rules.RestartMatch();
    lastPlayerTouch = NOBODY;
}

void BeachBallHandler::RestartMatch() {
    // A second countdown would throw the ball back to the middle after play had gone on.
    if (state_ == State::Waiting) return;
    Enter(State::Waiting);
    body->velocity = {};
    Run(RestartCoolDown());
}

Routine BeachBallHandler::RestartCoolDown() {
    co_await Seconds(timerThreshold);
    // The ball is moved before Enter switches its collider on; otherwise it would come back to
    // life inside the goal.
    object.SetPosition(spawnPos->Position());
    RastelTween::Scala(object, 0.9f, timeToScaleBack);
    Enter(State::InPlay);
    look->ShowRespawn();
}

// ---- Out of the pool ----

DESCRIBE(BallSafeguard, Component) {
    FIELDS(ball, topLeftCorner, topRightCorner, bottomLeftCorner, bottomRightCorner);
}

void BallSafeguard::OnStarted() {
    beachBallHandler = ball->Get<BeachBallHandler>();
    topLeft = topLeftCorner->Position().xy();
    topRight = topRightCorner->Position().xy();
    bottomLeft = bottomLeftCorner->Position().xy();
    bottomRight = bottomRightCorner->Position().xy();
}

// Holds only for a rectangle along the axes. A point on an edge counts as outside.
bool BallSafeguard::IsPointInsideRectangle(Vec2 point, Vec2 topLeft, Vec2 topRight, Vec2 bottomLeft, Vec2) {
    return topLeft.x < point.x && point.x < topRight.x && bottomLeft.y < point.y && point.y < topLeft.y;
}

void BallSafeguard::OnFrame() {
    if (!Rules().inited || Rules().gameWon()) return;
    const Vec2 p = ball->Position().xy();
    const bool hadLeft = ballHasLeft;
    ballHasLeft = !IsPointInsideRectangle(p, topLeft, topRight, bottomLeft, bottomRight);
    // Acts only in the frame in which the ball leaves; it must have been inside again before this
    // can fire anew.
    if (!ballHasLeft || hadLeft) return;
    // The sides are tested first, so a ball out past a corner is put back and gives no goal.
    if (p.x > topRight.x || p.x < topLeft.x)
        beachBallHandler->RestartMatch();
    else if (p.y > topLeft.y || p.y < bottomLeft.y)
        beachBallHandler->ProcessGoal(beachBallHandler->lastPlayerTouch, p.y > topLeft.y);
}

// ---- Help on Easy ----

DESCRIBE(BallSoftCollider, Component) { FIELDS(body, shootForce); }

void BallSoftCollider::OnStarted() {
    beachBall = object.Parent();
    object.SetActive(Rules().isVsComputer && Rules().difficultySetting == Difficulty::Easy);
}

void BallSoftCollider::OnTriggerEntered(const Contact& contact) {
    if (contact.other.object.tag != "Proiettile") return;
    // Whatever carries this tag must also have BulletSettings, as the result is used unchecked.
    BulletSettings& bullet = *contact.Get<BulletSettings>();
    const BeachBallHandler& ball = *beachBall->Get<BeachBallHandler>();
    if (bullet.bulletColor == Player::BLUE || !ball.IsInPlay()) return;
    // The sideways push goes against the bullet's own: with a force of 10 and an Up().x of 0.3 the
    // kick is (-3, 5).
    body->Kick(Vec2(-bullet.object.Up().x, 0.5f) * shootForce);
    ball.look->Bump(bullet.object.Up().xy());
    bullet.BulletHitSoftPadding(bullet.object.Position().xy());
}

} // namespace Ostrevan::Brisolas::BallHit
