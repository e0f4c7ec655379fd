/*
 * Runs the tower game and checks screen layout, difficulty rows, scoring, knock-offs, taps and
 * clean-up. Bakery starts a game and holds back its waves; Serve then sends one brick or a pair at
 * RED, jumps at a chosen distance and lets the outcome settle. Expected scores build on the bricks
 * served before, so the order of the calls counts.
 */
#include "frames/TestGame.h"
#include "games/arcade/stack_jump/ControllerStackJump.h"

namespace Ostrevan::Brisolas::CakeTower {
namespace {

using enum Player;

// No wave comes by itself.
struct Bakery : TestGame {
    ControllerStackJump& rules = *game.Get<ControllerStackJump>();

    explicit Bakery(int players = 2, Difficulty difficulty = Difficulty::Medium)
        : TestGame("StackJump", players, difficulty) {
        RunUntil([&] { return rules.inited; });
        rules.timeLeftTillNextSpawn = 1000;
    }
    StackJump& Lane(Player seat = RED) const { return *rules.LaneOf(seat); }

    // A brick from the right. RED jumps when its end is so far away; at 0 never.
    BrickStackJump& Serve(float jumpAt, bool isDouble = false) {
        StackJump& lane = Lane();
        lane.SpawnNewBrick(1.6f, true, false);
        // The second brick rides on the first and becomes lastBrick, so for a pair the upper one
        // is returned, with the lower as its brickUnder.
        if (isDouble) lane.SpawnNewBrick(1.6f, true, true);
        BrickStackJump& brick = *lane.lastBrick;
        // With jumpAt 0 the distance would have to fall below 0, so the wait ends with the knock
        // that sets isDead.
        RunUntil([&] { return lane.isDead || brick.DistanceFromEnds(lane.character->Position()) < jumpAt; });
        if (!lane.isDead) rules.Jump(RED);
        RunFor(0.9f);
        return brick;
    }
};
constexpr float IN_TIME = 1.1f, EARLY = 2.05f, FAR_TOO_EARLY = 3.5f, NEVER = 0;

TEST(StackJump, EachSeatHasItsPartOfTheScreen) {
    const struct {
        int players;
        Player seat;
        Vec2 corner;
        float width;
    } cases[] = {{2, RED, {0, 0}, 1},
                 {1, BLUE, {0, 0.5f}, 1},
                 {3, RED, {0.5f, 0}, 0.5f},
                 {3, BLUE, {0, 0.5f}, 0.5f},
                 {4, GREEN, {0.5f, 0.5f}, 0.5f},
                 {4, YELLOW, {0, 0}, 0.5f},
                 {TEAM_MATCH, RED2, {0, 0}, 0.5f},
                 {TEAM_MATCH, BLUE2, {0.5f, 0.5f}, 0.5f}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.players) + " " + std::string(NameOf(c.seat)));
        const Bakery bakery(c.players);
        const StackJump& lane = bakery.Lane(c.seat);
        EXPECT_EQ(lane.gameCamera->viewport.min, c.corner);
        EXPECT_EQ(lane.gameCamera->viewport.size, Vec2(c.width, 0.5f));
        // Seats whose view starts at a height of 0.5 have their camera upside down. The lane
        // itself is not turned, so the respawn point is tested along the same axes for each seat.
        EXPECT_EQ(lane.gameCamera->object.Up().y < 0, c.corner.y > 0);
        EXPECT_GT(lane.rightBirdRespawnPos->Position().y, lane.character->Position().y);
        EXPECT_GT(lane.rightBirdRespawnPos->Position().x, lane.character->Position().x);
        EXPECT_EQ(bakery.rules.verticalLine->IsActive(), c.players > 2);
    }
}

TEST(StackJump, OnlyTheComputersDifficultyChoosesARow) {
    // Two people on Hard still get row 1; alone against the computer, Easy gives row 0 and Hard
    // row 2.
    const struct {
        int players;
        Difficulty difficulty;
        std::size_t row;
    } cases[] = {{1, Difficulty::Easy, 0}, {1, Difficulty::Hard, 2}, {2, Difficulty::Hard, 1}};
    for (const auto& c : cases) {
        const Bakery bakery(c.players, c.difficulty);
        EXPECT_EQ(bakery.Lane().brickSize, bakery.rules.brickSizes[c.row]);
        EXPECT_EQ(bakery.Lane().character->gravityScale, bakery.rules.fallSpeeds[c.row]);
        EXPECT_EQ(bakery.rules.delayBetweenEachSpawn, bakery.rules.brickSpawnDelays[c.row]);
    }
}

TEST(StackJump, TheMomentOfTheJumpDecides) {
    const struct {
        const char* what;
        float jumpAt;
        bool isDouble;
        int points;
        bool isKnockedOff, endsInTheMiddle;
    } cases[] = {
        {"in time", IN_TIME, false, 1, false, true}, {"onto a double", IN_TIME, true, 2, false, true},
        {"early", EARLY, false, 0, false, false},    {"far too early", FAR_TOO_EARLY, false, 0, true, true},
        {"asleep", NEVER, false, 0, true, true},     {"asleep before a double", NEVER, true, 0, true, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Bakery bakery;
        StackJump& lane = bakery.Lane();
        bakery.Serve(IN_TIME);
        const BrickStackJump& brick = bakery.Serve(c.jumpAt, c.isDouble);
        // Serve has already run 0.9 s, so a sleeping bird is looked at about 1.2 s after its
        // knock, while still out; the 3 s that follow leave time for its return.
        bakery.RunFor(0.3f);
        EXPECT_EQ(lane.isDead, c.isKnockedOff);
        bakery.RunFor(3);
        EXPECT_EQ(bakery.rules.GetPlayerScore(RED), 1 + c.points);
        EXPECT_EQ(brick.perfectScoreEffect->IsActive(), c.points > 0);
        EXPECT_EQ(std::abs(brick.object.LocalPosition().x) < 0.001f, c.endsInTheMiddle);
        // The first brick leaves 2. Another scoring landing makes it 4, a double too; a knock
        // keeps the 2, and a landing without points clears it to 0.
        EXPECT_EQ(lane.scorePitchMiltiplier, c.points > 0 ? 4 : c.isKnockedOff ? 2 : 0);

        // Whatever happened, it stands on top, with the camera, and can go on.
        EXPECT_NEAR(lane.gameCamera->object.Position().y, brick.object.Position().y + 0.75f, 0.1f);
        bakery.Serve(IN_TIME);
        EXPECT_EQ(bakery.rules.GetPlayerScore(RED), 2 + c.points);
    }
}

TEST(StackJump, ABirdThatIsOutMissesWavesAndScoresNothing) {
    Bakery bakery;
    BrickStackJump& top = bakery.Serve(NEVER, true);
    ASSERT_TRUE(bakery.Lane().isDead);
    top.brickUnder->scoreCalculated = false; // as when only the upper one has hit
    bakery.Lane().SuccessfulJump(*top.brickUnder);
    EXPECT_EQ(bakery.rules.GetPlayerScore(RED), 0);

    // No time has run since the bird was found dead, so its lane must be passed over while BLUE's
    // gets a brick.
    bakery.rules.SpawnBricksForEveryone();
    EXPECT_EQ(bakery.Lane().lastBrick.Get(), &top);
    EXPECT_TRUE(bakery.Lane(BLUE).lastBrick);
}

TEST(StackJump, TwoTapsAreOneJumpAndNoneComesAfterTheEnd) {
    Bakery bakery;
    const Body& bird = *bakery.Lane().character;
    bakery.rules.Jump(RED);
    bakery.rules.Jump(RED);
    // Both calls come before a frame runs, so one push gives jumpPower / mass and a second would
    // show as twice that.
    EXPECT_FLOAT_EQ(bird.velocity.y, bakery.rules.jumpPower / bird.mass);
    // The bird must be at rest again, or the last check would meet the speed of this jump.
    bakery.RunFor(1.5f);
    bakery.rules.GameFinished(5);
    bakery.rules.Jump(RED);
    EXPECT_NEAR(bird.velocity.y, 0, 0.01f);
}

TEST(StackJump, ATowerThatIsLeftLyingKeepsItsSize) {
    Bakery bakery;
    // 26 single bricks and 25 on top of them make 51; fewer than 35 left, switched-off ones
    // included, shows that old layers are removed.
    for (int i = 0; i < 51; ++i) bakery.Lane().SpawnNewBrick(1.6f, true, i % 2 == 1);
    bakery.RunFor(0.1f); // the lowest layer has lost the one that it carried
    EXPECT_LT(bakery.game.AllInChildren<BrickStackJump>(Include::Inactive).size(), 35u);
}

} // namespace
} // namespace Ostrevan::Brisolas::CakeTower
