/*
 * Plays whole points of the game in simulated time and checks scores, modes, seats, buttons, jumps
 * and the computer's kickers. Match starts the game and waits until taps count; a test then places
 * the ball or presses a button, lets time run and reads the state of the controller. After a goal,
 * AwaitReset returns once the point is no longer over, while AwaitPlay also waits for taps to be
 * allowed.
 */
#include "frames/TestGame.h"
#include "games/arcade/soccer_physics/SoccerPhysicsBall.h"
#include "games/arcade/soccer_physics/SoccerPhysicsBot.h"
#include "games/arcade/soccer_physics/SoccerPhysicsGoal.h"
#include "games/arcade/soccer_physics/SoccerPhysicsKicker.h"
#include "runtime/ui/Canvas.h"

#include <set>

namespace Ostrevan::Brisolas::SoccerPhysics {

using Mode = SoccerPhysicsMode;

struct Match : TestGame {
    SoccerPhysicsController& soccer = At<SoccerPhysicsController>();
    // Always the first figure on the left, whoever plays it: with four players its seat changes
    // between points.
    SoccerPhysicsKicker& red = *soccer.leftSidePlayer1;

    explicit Match(int players, Difficulty difficulty = Difficulty::Medium, bool leftHanded = false)
        : TestGame("SoccerPhysics", players, difficulty, leftHanded) {
        // High enough that no test wins the match, which would end the points they wait for.
        soccer.scoreToWin = 99;
        AwaitPlay();
    }
    SoccerPhysicsBall& Ball() { return *soccer.ball; }
    void AwaitPlay() {
        RunUntil([&] { return soccer.canTap() && !soccer.IsPointOver(); });
    }
    void AwaitReset() {
        RunUntil([&] { return !soccer.IsPointOver(); });
    }
    void PutBall(Vec2 place, Vec2 velocity = {}) {
        Ball().object.SetPosition(place);
        Ball().body->velocity = velocity;
    }
    void ParkBall() {
        // Kinematic, so neither gravity nor a kicker can bring the ball back into play and end the
        // point.
        Ball().body->kind = BodyKind::Kinematic;
        PutBall({0, 9});
    }
    void PutBallInto(const Ref<SoccerPhysicsGoal>& goal) {
        // Aims at the centre of the trigger's box, not at the goal's origin, and a little above
        // it.
        PutBall(goal->object.PointToWorld(goal->object.Get<BoxCollider>()->offset).xy() + Vec2(0, 0.2f));
        RunUntil([&] { return soccer.IsPointOver(); }, 0.2f);
    }
    void PlayUpTo(Mode mode) {
        // Relies on two players, where each of these goals moves the match on to the next mode.
        // Goals that count for nobody would leave the mode as it is and the loop without an end.
        while (soccer.CurrentMode() != mode) {
            PutBallInto(soccer.currentLeftGoal);
            AwaitPlay();
        }
    }
};

TEST(SoccerPhysics, EachModeComesOnceAndTheBallGoesToWhoConceded) {
    Match match(2);
    std::set<Mode> played;
    // Noted before any goal, since slow motion shortens the physics step.
    const float step = TheWorld().clock.physicsStep, offset = match.soccer.ballXAxisSpawnOffset;
    // True sends the ball into the left goal, which scores for blue. Three of the five do so,
    // hence 3 to 2 at the end.
    for (const bool isLeft : {true, true, false, true, false}) {
        played.insert(match.soccer.CurrentMode());
        match.PutBallInto(isLeft ? match.soccer.currentLeftGoal : match.soccer.currentRightGoal);
        EXPECT_EQ(match.Ball().hasEnteredNet, match.soccer.CurrentMode() == Mode::BASKET);
        // Claims the opposite goal within the same point. Were it counted, the totals at the end
        // would be too high.
        match.soccer.HandleGoal(!isLeft, {}, Palette::Red.face); // too late
        match.Frame();
        EXPECT_FLOAT_EQ(TheWorld().clock.physicsStep, step * match.soccer.slowMotionTimeScale);
        EXPECT_FALSE(match.soccer.closeButton->IsActive());
        match.AwaitReset();
        EXPECT_EQ(TheWorld().clock.scale, 1);
        // The ball returns on the side that let the goal in: to the left of the middle after a
        // goal on the left.
        EXPECT_FLOAT_EQ(match.Ball().object.Position().x, isLeft ? -offset : offset);
        match.AwaitPlay();
        match.Frame();
        EXPECT_TRUE(match.soccer.closeButton->IsActive());
    }
    EXPECT_EQ(played.size(), 5u);
    // Five different modes in five goals, and then the order begins again.
    EXPECT_EQ(match.soccer.CurrentMode(), match.soccer.gameModes[0].mode);
    EXPECT_EQ(match.soccer.GetPlayerScore(Player::RED), 2);
    EXPECT_EQ(match.soccer.GetPlayerScore(Player::BLUE), 3);
}

TEST(SoccerPhysics, AGoalAfterTheBallWentOutCountsAndBeginsOnePoint) {
    Match match(2);
    // Beyond the side of the pitch, so that a new ball is already due when the goal falls.
    match.PutBall({7, 3});
    match.Frame();
    match.PutBallInto(match.soccer.currentLeftGoal);
    match.RunFor(0.2f);
    EXPECT_EQ(match.soccer.GetPlayerScore(Player::BLUE), 1);
    match.AwaitReset();
    const Ref<SoccerPhysicsBall> next = match.soccer.ball;
    // Long enough for a second replacement to show itself: if the ball going out and the goal each
    // began a point, the ball would no longer be the same one.
    match.RunFor(1.2f);
    EXPECT_EQ(match.soccer.ball, next);
}

TEST(SoccerPhysics, WithFourAGoalIsTheLastAttackersOrNobodys) {
    Match match(4);
    const Mode first = match.soccer.CurrentMode();
    match.PutBall({7, 3}); // out
    match.Frame();
    match.AwaitPlay();
    EXPECT_EQ(match.red.myPlayer, Player::YELLOW);

    match.soccer.ChangeGoalColor(true, Player::RED); // a defender
    match.PutBallInto(match.soccer.currentLeftGoal);
    EXPECT_FALSE(match.soccer.scorer);
    match.AwaitReset();
    // A goal that is nobody's keeps the mode, and the ball starts from the middle because no side
    // conceded.
    EXPECT_EQ(match.soccer.CurrentMode(), first);
    EXPECT_EQ(match.Ball().object.Position().x, 0);
    EXPECT_EQ(match.soccer.rightSidePlayer1->myPlayer, Player::GREEN);
    match.AwaitPlay();

    // Dropped along the figure's own up axis, so it meets the head even when the figure leans.
    // This touch makes yellow the last attacker.
    match.PutBall(match.red.object.PointToWorld({0, 1.8f}).xy(), {0, -3}); // a header
    match.RunFor(0.1f);
    match.PutBallInto(match.soccer.currentRightGoal);
    EXPECT_EQ(match.soccer.GetPlayerScore(Player::YELLOW), 1);
    // Held across the change of seats on purpose: the release would go to yellow, whom this figure
    // no longer listens to.
    match.soccer.OnYellowPress();
    match.AwaitReset();
    EXPECT_NE(match.soccer.CurrentMode(), first);
    EXPECT_FALSE(match.red.isPressingButton) << "the leg would stay up for its next player";
}

TEST(SoccerPhysics, APressJumpsFromTheGroundOnlyAndHoldsTheLegUp) {
    Match match(TEAM_MATCH);
    match.ParkBall();
    int jumps = 0;
    match.red.onJump.Add([&] { ++jumps; });
    // Time to settle on the ground and for the cooldown to fall below zero; without both, the tap
    // would not jump.
    match.RunFor(0.3f);
    match.Tap("InGame/Seats/RED2/Button");
    match.RunFor(0.25f);
    EXPECT_EQ(jumps, 1);
    EXPECT_FALSE(match.red.isGrounded);
    match.soccer.OnRedPress();
    // The figure lands during this time with the button still down, so the unchanged count shows
    // that holding does not jump again.
    match.RunFor(3);
    EXPECT_EQ(jumps, 1);
    EXPECT_EQ(match.red.legAngle, -90);
    EXPECT_EQ(match.soccer.rightSidePlayer1->legAngle, 0);
    match.soccer.OnRedRelease();
    match.RunFor(0.2f);
    EXPECT_EQ(match.red.legAngle, 0);
}

TEST(SoccerPhysics, LeftHandedPlayersKickFromTheirOtherCorner) {
    Match match(2, Difficulty::Medium, true);
    match.ParkBall();
    // Collects names in order, so a button tied to the wrong figure shows up as well as one that
    // does nothing.
    std::string jumps;
    match.red.onJump.Add([&] { jumps += "red "; });
    match.soccer.rightSidePlayer1->onJump.Add([&] { jumps += "blue "; });
    match.RunFor(0.3f);
    match.Tap("InGame/Seats/RED2/Button");
    match.RunFor(0.2f);
    match.Tap("InGame/Seats/BLUE2/Button");
    match.RunFor(0.2f);
    EXPECT_EQ(jumps, "red blue ");
}

TEST(SoccerPhysics, TheSeatsLieBetweenTheBallAndTheGoals) {
    Match match(4);
    Canvas& seats = *match.At("InGame/Seats").Get<Canvas>();
    const SpriteRenderer& ball = *match.Ball().object.Find("Jelly")->GetInChildren<SpriteRenderer>();
    EXPECT_EQ(seats.ViewCamera(), Camera::Main()) << "any other draws over all that this one sees";
    // Pairs compare the layer first and the order only within the same layer.
    EXPECT_LT(std::pair(seats.sortingLayer, seats.order), std::pair(ball.sortingLayer, ball.order));
    for (const auto& mode : match.soccer.gameModes)
        for (const SpriteRenderer* part :
             mode.leftGoal->object.AllInChildren<SpriteRenderer>(Include::Inactive)) {
            const bool hidesTheBall = part->object.name == "Frame" && mode.mode != Mode::FOOTBALL;
            EXPECT_EQ(part->order > seats.order, hidesTheBall) << part->object.name;
        }
}

TEST(SoccerPhysics, HalvesOfTheScreenCanBeTheButtons) {
    for (const int players : {1, 2}) {
        Match match(players);
        match.soccer.isUsingButtons = false;
        // Lies in the right half. Alone, a person may press anywhere for red; with two players
        // this half is blue's.
        input->Press(1, drawing->ScreenSize() * 0.6f);
        match.Frame();
        EXPECT_EQ(match.red.isPressingButton, players == 1);
        EXPECT_EQ(match.soccer.rightSidePlayer1->isPressingButton, players == 2);
        input->Press(2, drawing->ScreenSize() * 0.9f);
        // The second finger goes down and up while the first stays, and must not let go of red's
        // button.
        input->Release(2);
        match.Frame();
        EXPECT_EQ(match.red.isPressingButton, players == 1)
            << "against the computer only the first finger plays";
    }
}

TEST(SoccerPhysics, TheAimAssistLiftsOnlyABallBelowItsTarget) {
    Match match(2);
    match.soccer.defaultAimAssistRatio = 0.5f;
    match.soccer.leftGoalPivot = {-4, 2};
    match.soccer.rightGoalPivot = {9, 2};
    physics->gravity = {0, -8};
    const struct {
        bool isLeft;
        // Under gravity 8, an upward speed of 4 climbs the one unit from 1 to 2 in 0.5 seconds,
        // and a ratio of 0.5 leaves 2 of it. For the target at -4 that time asks for -8 sideways,
        // and halfway from 2 to -8 is -3. The last ball is already above its target and keeps its
        // velocity.
        float height;
        Vec2 velocity;
    } kicks[] = {{true, 1, {7, 2}}, {false, 1, {-3, 2}}, {true, 2.5f, {2, 0}}};
    for (const auto& kick : kicks) {
        match.PutBall({0, kick.height}, {2, 0});
        match.Ball().AimAssistedKick(kick.isLeft);
        EXPECT_EQ(match.Ball().body->velocity, kick.velocity);
    }
}

TEST(SoccerPhysics, ABasketCountsFromAboveOnly) {
    Match match(2);
    match.PlayUpTo(Mode::BASKET);
    // Straight up from under the basket: the net bottom has to stop it, so no point may end.
    match.PutBall({4.8f, 0.6f}, {0, 7});
    match.RunFor(0.3f);
    EXPECT_FALSE(match.soccer.IsPointOver());
    match.PutBall({4.8f, 2.2f}, {0, -2});
    match.RunUntil([&] { return match.soccer.IsPointOver(); }, 0.5f);
    // The net bottom is gone after the goal, so the ball must have fallen on through.
    match.RunFor(1.5f);
    EXPECT_LT(match.Ball().object.Position().y, 1.2f);
}

TEST(SoccerPhysics, TheComputerJumpsInTheFirstPointAndBothAtOnce) {
    Match match(1, Difficulty::Hard);
    SoccerPhysicsBot &front = *match.soccer.kickerBot, &back = *match.soccer.goalKeeperBot;
    int jumps = 0;
    // Both bots add to one count, so only the velocities at the end show that each of them took
    // off.
    for (SoccerPhysicsBot* bot : {&front, &back}) bot->onJump.Add([&] { ++jumps; });
    match.ParkBall();
    // maxTimeWithoutJump.y bounds the wait, as the parked ball itself gives little cause to jump.
    match.RunUntil([&] { return jumps > 0; }, front.maxTimeWithoutJump.y + 0.5f);
    match.soccer.StartBotsJump(); // the other one sees the ball in the same frame
    EXPECT_EQ(jumps, 2);
    match.Frame();
    EXPECT_GT(front.body->velocity.y, 3);
    EXPECT_GT(back.body->velocity.y, 3);
}

} // namespace Ostrevan::Brisolas::SoccerPhysics
