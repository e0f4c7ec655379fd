/*
 * Plays whole matches of the game in a test world and checks shots, goals, restarts, stripes, the
 * help on Easy and the computer player. Party starts a match and stops the cannons, so that a test
 * can set an angle with Aim and fire from it. Tests then move the ball or set its last toucher
 * directly, let time run and read scores and state. Those about the computer's own shooting let
 * the cannons spin again.
 */
#include "frames/TestGame.h"
#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/BeachBall.h"
#include "games/arcade/ball_hit/BotSense.h"
#include "games/arcade/ball_hit/Bullet.h"
#include "games/arcade/ball_hit/Cannon.h"

namespace Ostrevan::Brisolas::BallHit {
namespace {

using enum Player;

// After the countdown, with cannons that stand still unless the test lets them spin.
struct Party : TestGame {
    // The order of these two members matters: ball is reached through rules, and both need the
    // game that the base class has started.
    BallHitController& rules = *game.Get<BallHitController>();
    BeachBallHandler& ball = *rules.beachBallHandler;

    explicit Party(int players, TestMatch match = {}) : TestGame("BallHit", players, match) {
        rules.cannonMovementHandler->canRotate = false;
        RunFor(0.6f);
    }
    // The angle is local to the seat, so 0 sends RED's shots up the pool and BLUE's down. The
    // settings are returned so that a shot can follow in the same line.
    CannonSettings& Aim(Player player, float angle) {
        rules.CannonOf(player).cannon->SetLocalEuler({0, 0, angle});
        return *rules.CannonOf(player).settings;
    }
    int Bullets() { return int(game.AllInChildren<BulletSettings>().size()); }
};

TEST(BallHit, APressFiresInsideTheWindowOnceACooldown) {
    struct Case {
        int players;
        Player seat;
        float angle;
        int bullets;
    };
    // The pairs close in on the limit: with two players 44 degrees fires and 46 does not, mirrored
    // for BLUE. With four the window is lopsided, as RED may fire at 59 but not at -26.
    for (const Case& c : {Case{2, RED, 44, 1},
                          {2, RED, 46, 0},
                          {2, BLUE, -44, 1},
                          {2, BLUE, -46, 0},
                          {4, RED, 59, 1},
                          {4, RED, -26, 0},
                          {4, YELLOW, -59, 1},
                          {TEAM_MATCH, BLUE2, 26, 0}}) {
        Party party(c.players);
        party.Aim(c.seat, c.angle);
        party.rules.Press(c.seat);
        // The second press falls into the cooldown, so a seat inside its window has one bullet and
        // not two.
        party.rules.Press(c.seat);
        EXPECT_EQ(party.Bullets(), c.bullets) << NameOf(c.seat) << " at " << c.angle << " of " << c.players;
    }
}

TEST(BallHit, ALeftHandedButtonFiresItsOwnersCannon) {
    Party party(2, {.leftHanded = true});
    const CannonSettings& red = party.Aim(RED, 0);
    party.Tap("InGame/Seats/RED2/Button");
    // The button in RED2's corner was tapped, so RED's cannon being in its cooldown shows that the
    // press reached its owner.
    EXPECT_FALSE(red.canShoot);
}

TEST(BallHit, WhoScoresWhereTheBallLeaves) {
    struct Case {
        const char* what;
        Player toucher;
        Vec2 place;
        Player scorer;
    };
    // At 3.3 the ball lies in a goal's trigger. At 9 and at 6 to the side it is beyond the
    // triggers, and BallSafeguard has to notice it. BLUE2's goal is expected on BLUE's score.
    for (const Case& c : {Case{"the far goal", RED, {0, 3.3f}, RED},
                          {"a partner's goal", BLUE2, {0, -3.3f}, BLUE},
                          {"an own goal at the bottom", RED, {0, -3.3f}, NOBODY},
                          {"an own goal at the top", BLUE2, {0, 3.3f}, NOBODY},
                          {"no touch", NOBODY, {0, 3.3f}, NOBODY},
                          {"past the goal's trigger", RED, {0, 9}, RED},
                          {"over the side", RED, {6, 0}, NOBODY}}) {
        Party party(TEAM_MATCH);
        party.ball.lastPlayerTouch = c.toucher;
        party.ball.object.SetPosition(c.place);
        // Long enough for the ball to sink, wait and return, so the checks below also cover the
        // way back to the middle.
        party.RunFor(2);
        EXPECT_EQ(party.rules.GetPlayerScore(RED), c.scorer == RED) << c.what;
        EXPECT_EQ(party.rules.GetPlayerScore(BLUE), c.scorer == BLUE) << c.what;
        EXPECT_EQ(party.ball.object.Position().xy(), Vec2()) << c.what;
        EXPECT_TRUE(party.ball.IsInPlay()) << c.what;
    }
}

TEST(BallHit, ABallThatWaitsIsOutOfReachAndReturnsOnce) {
    Party party(2);
    // Right in RED's line of fire, so that only the switched-off collider can keep the shot from
    // counting as a touch.
    party.ball.object.SetPosition(Vec2(0, -1));
    party.ball.RestartMatch();
    party.Aim(RED, 0).Shoot();
    party.RunFor(0.5f);
    EXPECT_EQ(party.ball.lastPlayerTouch, NOBODY);
    // Neither call may have an effect while the ball waits: no score, and no second countdown.
    party.ball.ProcessGoal(RED, true);
    party.ball.RestartMatch();
    EXPECT_EQ(party.rules.GetPlayerScore(RED), 0);

    party.RunUntil([&] { return party.ball.IsInPlay(); });
    // A second countdown would end within the next second and pull the ball back to the middle.
    party.ball.object.SetPosition({1, 1});
    party.RunFor(1);
    EXPECT_EQ(party.ball.object.Position().xy(), Vec2(1, 1));
}

TEST(BallHit, WithFourAStripeShowsWhoTouchedLastOfEachSide) {
    Party party(4);
    for (const Player toucher : {RED, GREEN, YELLOW}) {
        party.ball.lastPlayerTouch = toucher;
        // Each toucher needs a frame of its own, since ShowLastTouch sees only the latest value.
        party.Frame();
    }
    EXPECT_TRUE(party.rules.yellowGoalStripe->IsActive() && party.rules.greenGoalStripe->IsActive());
    EXPECT_FALSE(party.rules.redGoalStripe->IsActive() || party.rules.blueGoalStripe->IsActive());
    party.ball.ProcessGoal(YELLOW, true);
    party.Frame();
    EXPECT_FALSE(party.rules.yellowGoalStripe->IsActive() || party.rules.greenGoalStripe->IsActive());
}

TEST(BallHit, OnEasyTheSoftPushScoresForThePerson) {
    Party party(1, {.difficulty = Difficulty::Easy});
    party.ball.object.SetPosition(Vec2(0.8f, 2.4f)); // too far aside for the ball itself to be hit
    party.Aim(RED, 0).Shoot();
    party.RunFor(1.5f);
    // The point also shows that the soft hit counted as RED's touch, because a ball nobody has
    // touched scores for nobody.
    EXPECT_EQ(party.rules.GetPlayerScore(RED), 1);
}

TEST(BallHit, OnEasyABallInTheGoalIsNotPushedAgain) {
    Party party(1, {.difficulty = Difficulty::Easy});
    party.ball.object.SetPosition(Vec2(0, -2));
    party.ball.ProcessGoal(BLUE, false);
    party.Aim(RED, 0).Shoot();
    party.RunFor(0.3f);
    // The soft trigger stays on while the ball is out of play, so this checks the IsInPlay test in
    // BallSoftCollider.
    EXPECT_EQ(party.ball.body->velocity, Vec2());
    EXPECT_EQ(party.ball.lastPlayerTouch, NOBODY);
}

TEST(BallHit, AfterTheWinNothingOpensOrComesBack) {
    Party party(1);
    party.rules.scoreToWin = 1;
    // No time passes between this shot and the winning goal, so the shot is still under way when
    // the match ends.
    party.Aim(RED, 40).Shoot();
    party.ball.ProcessGoal(RED, true);
    party.RunFor(2);
    EXPECT_FALSE(party.rules.canTap());
    EXPECT_FALSE(party.ball.IsInPlay());
    EXPECT_FLOAT_EQ(party.clock.scale, 0.8f);
}

TEST(BallHit, TheComputerWaitsForItsMarkerAndThenShootsAsRolled) {
    Party party(1);
    BotSense& bot = *party.rules.cpuPlayer->botSense;
    // A single state with range 1 takes any roll, which makes the computer's choice certain.
    bot.currentDifficulty.states = {{StateName::ShootStraight, 1}};
    bot.rolledState.reset();
    // Standing still on the ball, the cannon never sweeps its marker; with no state rolled it must
    // hold its fire.
    party.Aim(BLUE, 0);
    party.RunFor(3);
    EXPECT_EQ(party.ball.lastPlayerTouch, NOBODY);

    party.Aim(BLUE, 90);
    party.rules.cannonMovementHandler->canRotate = true;
    party.RunFor(2.2f); // past the marker, on to the ball, and the bullet's way
    EXPECT_EQ(party.ball.lastPlayerTouch, BLUE);
    EXPECT_LT(party.ball.body->velocity.y, -1);
}

TEST(BallHit, TheComputerAimsAlikeAtEveryFrameRate) {
    float least = 180, most = -180;
    for (const float rate : {30.0f, 60.0f, 120.0f}) {
        Party party(1);
        // A frozen ball gives the shots the same target, so differences in angle come from timing
        // alone.
        party.ball.body->freezeX = party.ball.body->freezeY = true;
        CannonSettings& blue = *party.rules.cpuPlayer;
        blue.botSense->currentDifficulty.states = {{StateName::ShootStraight, 1}};
        party.rules.cannonMovementHandler->canRotate = true;
        for (int shots = 0; shots < 10; ++shots) {
            // Waits until the cannon is ready and then until it is not, which is the moment a shot
            // leaves; the angle is read there.
            for (const bool isReady : {true, false})
                party.RunUntil([&] { return blue.canShoot == isReady; }, 30, 1 / rate);
            least = std::min(least, DeltaAngle(0, blue.Angle()));
            most = std::max(most, DeltaAngle(0, blue.Angle()));
        }
    }
    // Over thirty shots at three frame rates the cannon must have turned past the middle of the
    // ball, but by less than 5 degrees.
    EXPECT_GT(least, 0);
    EXPECT_LT(most, 5);
}

TEST(BallHit, TheComputerBeatsAnIdlePlayer) {
    for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
        Party party(1, {.difficulty = difficulty});
        party.rules.cannonMovementHandler->canRotate = true;
        party.RunUntil([&] { return party.rules.gameWon(); }, 240);
        EXPECT_EQ(party.rules.GetPlayerScore(BLUE), party.rules.scoreToWin);
    }
}

} // namespace

} // namespace Ostrevan::Brisolas::BallHit
