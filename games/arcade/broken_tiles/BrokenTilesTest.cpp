/*
 * Plays short matches in a simulated game and checks the rules of ice, falls, scores and the
 * computer's path planning. Most tests build a Round, which waits until play is open and the first
 * penguin has landed. They then break tiles, place penguins by hand and let the clock run before
 * they compare. Places are world positions with a tile centred on the origin, while grid cells
 * count from a corner.
 */
#include "frames/TestGame.h"
#include "games/arcade/broken_tiles/BrokenTilesController.h"

namespace Ostrevan::Brisolas::BrokenTiles {

// The penguins have landed. Tiles take half a second a step, and hold a penguin up to 0.2 beyond their edge.
struct Round : TestGame {
    BrokenTilesController& ice = At<BrokenTilesController>();

    explicit Round(int players) : TestGame("BrokenTiles", players, Difficulty::Hard) {
        RunUntil([&] { return ice.canTap(); });
        ice.radiusGroundValue = 0.2f;
        for (const Ref<BrokenTilesTile>& tile : ice.grid) tile->breakDuration = 0.5f;
        RunUntil([&] { return !Penguin(0).isSpawning; });
    }
    BrokenTilesEntity& Penguin(int index) { return *ice.players.at(std::size_t(index)); }
    // The place must lie over the grid, as the index is used unchecked.
    BrokenTilesTile& Tile(Vec2 place) { return *ice.grid[ice.FindPlayerTileIndex(place)]; }
    void Break(std::initializer_list<Vec2> places) {
        for (const Vec2 place : places) Tile(place).isBroken = true;
    }
    void Put(int index, Vec2 place) {
        Penguin(index).object.SetPosition(place);
        Penguin(index).myRigidbody->SetEnabled(false); // so that penguins may overlap
    }
    std::string Scores() {
        return std::to_string(ice.GetPlayerScore(Player::RED)) +
               std::to_string(ice.GetPlayerScore(Player::BLUE));
    }
};

TEST(BrokenTiles, OnlyPenguinsThatPlayJoinTheRound) {
    for (const int count : {1, 2, 3, 4}) {
        Round round(count);
        // A lone player gets the computer as an opponent, so one player also makes two penguins.
        const auto penguins = std::size_t(std::max(count, 2));
        EXPECT_EQ(round.ice.resettables.size(), penguins);
        EXPECT_EQ(round.ice.alivePlayers.size(), penguins);
        EXPECT_EQ(round.At("Penguins").AllInChildren<Body>().size(), penguins);
        EXPECT_EQ(&round.Penguin(1) == &round.At<BrokenTilesBot>("Penguins/BLUE"), count == 1);
    }
}

TEST(BrokenTiles, APenguinStandsOnEveryTileInReach) {
    Round round(2);
    round.Break({{-1, 0}});
    // Tile 0 ends at -0.5: -0.65 is 0.15 past it and still held, -0.75 is 0.25 past it and not.
    // The outer rim gives no such reach, so 3.55 finds nothing.
    const std::pair<Vec2, std::size_t> cases[] = {{{0, 0}, 1},      {{0.35f, 0}, 2},  {{0.5f, 0.5f}, 4},
                                                  {{-0.65f, 0}, 1}, {{-0.75f, 0}, 0}, {{3.45f, 0}, 1},
                                                  {{3.55f, 0}, 0}};
    for (const auto& [place, count] : cases)
        EXPECT_EQ(round.ice.FindPlayerTile(place).size(), count) << place.x;

    // The old tiles go while gridSize still describes them; the new ones are laid once it has
    // changed.
    round.ice.DestroyGrid();
    round.ice.gridSize = {8, 8};
    round.ice.GenerateGrid();
    const BrokenTilesTile& first = *round.ice.grid[{0, 0}];
    EXPECT_EQ(first.object.Position().xy(), Vec2(-4.5f, -4.5f));
    EXPECT_EQ(first.tileStates[0]->LocalScale().x, 0) << "it surfaces";
}

TEST(BrokenTiles, ATileBreaksInThreeStepsHoweverManyStandOnIt) {
    Round round(2);
    for (const int penguin : {0, 1}) round.Put(penguin, {0, 0});
    const BrokenTilesTile& tile = round.Tile({0, 0});
    // Looks at the middle of each half-second step, at 0.25, 0.75, 1.25 and 1.75 seconds. If each
    // penguin wore the tile down by itself, it would be ahead of these states.
    for (const auto& [state, isShaking] : {std::pair(1, false), {2, false}, {2, true}, {3, false}}) {
        round.RunFor(0.25f);
        EXPECT_EQ(tile.state, state);
        EXPECT_EQ(tile.IsShaking(), isShaking);
        round.RunFor(0.25f);
    }
    EXPECT_TRUE(tile.isBroken);
}

TEST(BrokenTiles, ATileBearsAsLongAtEveryFrameRate) {
    for (const float rate : {23.0f, 30.0f, 120.0f}) {
        Round round(2);
        round.Put(0, {0, 0});
        const BrokenTilesTile& tile = round.Tile({0, 0});
        const double from = round.clock.now;
        round.RunUntil([&] { return tile.isBroken; }, 30, 1 / rate);
        // Three steps of 0.5 make 1.5 seconds. The 0.12 on top is less than three frames at the
        // slowest rate, so lateness must not pile up from step to step.
        EXPECT_LT(round.clock.now - from, 1.62) << rate;
    }
}

TEST(BrokenTiles, TheFirstFallDecidesTheRoundUnlessBothShareAHole) {
    struct Case {
        Vec2 red, blue;
        std::string scores;
        bool blueFalls;
    };
    const Case cases[] = {
        {{0, 0}, {2, 2}, "01", false}, {{2, 2}, {0, 0}, "10", true}, {{0, 0}, {0.5f, 0}, "00", true}};
    for (const Case& c : cases) {
        Round round(2);
        // The second hole is for the draw: at 0.5, blue would otherwise be held by the tile at 1.
        round.Break({{0, 0}, {1, 0}});
        round.Put(0, c.red);
        round.Put(1, c.blue);
        round.RunFor(0.1f);
        EXPECT_EQ(round.Scores(), c.scores);
        EXPECT_EQ(round.Penguin(1).isDead, c.blueFalls);
        EXPECT_FALSE(round.ice.canTap());

        // The next round must keep the scores but bring back both penguins and whole ice.
        round.RunUntil([&] { return round.ice.canTap(); });
        EXPECT_EQ(round.Scores(), c.scores);
        EXPECT_EQ(round.ice.alivePlayers.size(), 2u);
        EXPECT_FALSE(round.Tile({0, 0}).isBroken);
    }
}

TEST(BrokenTiles, OfThoseWhoLoseTheirIceTogetherTheLastWins) {
    Round round(4);
    for (const int won : {1, 2, 3}) {
        // canTap turns true while the penguins are still dropping in, so the landing is awaited
        // too.
        round.RunUntil([&] { return round.ice.canTap() && !round.Penguin(0).isSpawning; });
        // The holes reach from -0.5 to 2.5. Penguins at 0, 0.6, 1.2 and 1.8 are thus all more than
        // 0.2 from whole ice and lose their hold together.
        round.Break({{0, 0}, {1, 0}, {2, 0}});
        for (const int i : {0, 1, 2, 3}) round.Put(i, {0.6f * float(i), 0}); // just too far apart for a draw
        round.RunFor(0.1f);
        EXPECT_EQ(round.ice.GetPlayerScore(Player::YELLOW), won);
        EXPECT_FALSE(round.Penguin(3).isDead);
    }
}

TEST(BrokenTiles, AWinFreezesTheIce) {
    Round round(2);
    BrokenTilesTile &shaking = round.Tile({0, 0}), &next = round.Tile({1, 0});
    shaking.state = next.state = 2;
    shaking.Release();
    // Far off the grid there is no hold, so red falls at once and blue wins.
    round.Put(0, {9, 0});
    round.Put(1, {1, 0}); // steps on it in the very frame of the win
    // Twice the length of a step, so both tiles would have time to break if the win did not stop
    // them.
    round.RunFor(1);
    EXPECT_FALSE(shaking.isBroken || shaking.IsShaking());
    EXPECT_FALSE(next.isBroken);
}

TEST(BrokenTiles, ALongFallDoesNotReachIntoTheNextRound) {
    Round round(2);
    BrokenTilesEntity& red = round.Penguin(0);
    // The splash now outlasts the pause between rounds. Unless Respawn stops it, the old
    // FallRoutine would switch the penguin off in the new round.
    red.delayBeforeDestroySplash = round.ice.endRoundDelay + 0.3f;
    round.Put(0, {9, 0});
    round.RunFor(0.1f);
    round.RunUntil([&] { return round.ice.canTap(); });
    round.RunFor(1.2f);
    EXPECT_TRUE(red.object.IsActive());
    EXPECT_EQ(round.At("Penguins").Find("Splash"), nullptr);
}

TEST(BrokenTiles, APenguinIsHiddenUntilItDropsInWithAllOfItsFace) {
    // Not a Round, whose constructor would already run past the landing.
    TestGame game("BrokenTiles", 2);
    auto& ice = game.At<BrokenTilesController>();
    const Object &look = game.At("Penguins/RED/Look"), &face = *look.Find("Figure/Face");
    for (int round = 0; round < 2; ++round) {
        game.RunFor(0.1f);
        EXPECT_FALSE(look.IsActive());
        game.RunUntil([&] { return ice.canTap(); });
        EXPECT_TRUE(look.IsActive());
        // Inactive parts count too, so that none shows up at full strength when its turn comes.
        // SpawnRoutine fades in from zero.
        for (const auto* part : face.AllInChildren<SpriteRenderer>(Include::Inactive))
            EXPECT_LT(part->color.a, 0.1f);
        game.RunFor(1);
        ice.Reset();
    }
}

TEST(BrokenTiles, TheComputerPlansAroundHolesToAnyTileInReach) {
    Round round(1);
    BrokenTilesBot& bot = *round.ice.bot;
    // At 0 the target is not drawn towards holes, as it is at 1 in the next test.
    bot.currentBrokenTileChance = 0;
    round.Break({{-1, 0}, {0, 1}, {1, 1}});
    round.Put(1, {0, 0});
    round.Tile({2, -2}).state = 2;
    round.Tile({2, -2}).shaker->SetEnabled(true);
    int plansOntoShakingIce = 0;
    // Targets are random, so many plans are needed to meet the shaking tile at least once.
    for (int plan = 0; plan < 300; ++plan) {
        const std::vector<GridIndex> path = bot.GetAStarPath();
        ASSERT_FALSE(path.empty());
        EXPECT_EQ(path.back().ToCell(), bot.targetPosition);
        Cell last = round.ice.FindPlayerTileIndex({0, 0});
        if (bot.targetPosition == last + Cell{2, -2}) {
            // Two diagonal steps; the path leaves out the tile that the penguin stands on.
            EXPECT_EQ(path.size(), 2u);
            ++plansOntoShakingIce;
        }
        for (const GridIndex index : path) {
            const Cell step = index.ToCell() - std::exchange(last, index.ToCell());
            // The larger of the two distances is 1 for straight and diagonal neighbours alike, and
            // 0 for a step on the spot.
            EXPECT_EQ(std::max(std::abs(step.x), std::abs(step.y)), 1);
            EXPECT_FALSE(round.ice.grid[last]->isBroken);
        }
    }
    EXPECT_GT(plansOntoShakingIce, 0);

    // Now all four straight neighbours are gone. The tile at (1, -1) is whole, but a diagonal
    // between two holes is closed.
    round.Break({{1, 0}, {0, -1}});
    EXPECT_TRUE(bot.GetAStarPath().empty()) << "marooned";
    round.Put(1, {-3.6f, 0});
    EXPECT_TRUE(bot.GetAStarPath().empty()) << "off the grid";
}

TEST(BrokenTiles, TheComputerErrsTowardsHolesByTheirShortestWaysEvenOnAHugeGrid) {
    Round round(1);
    BrokenTilesBot& bot = *round.ice.bot;
    round.ice.DestroyGrid();
    round.ice.gridSize = {25, 25};
    round.ice.GenerateGrid();
    // Nodes hold references to tiles, so they are made anew after the grid.
    bot.GenerateNodesGrid();
    bot.currentBrokenTileChance = 1;
    // 1 + 25 ways lead to the neighbours of the far hole, 1 + 2 + 2 to those of the near one.
    round.Break({{12, -12}, {-12, -10}});
    round.Put(1, {-12, -12});
    int far = 0;
    for (int draw = 0; draw < 1000; ++draw) far += bot.GetPathTarget() == Cell{24, 0};
    // About 838 of 1000 draws are expected. The tolerance of 40 is more than three standard
    // deviations, each about 12.
    EXPECT_NEAR(far, 1000 * 26 / 31, 40);
}

TEST(BrokenTiles, TheComputerReplansOnlySoOften) {
    Round round(1);
    BrokenTilesBot& bot = *round.ice.bot;
    bot.currentMaxPathRecalculation = 2;
    // With a limit of 2, the first two breaks stop the walk for a new plan, and the third leaves
    // it going.
    for (const bool walksOn : {false, false, true}) {
        round.RunUntil([&] { return bot.isWalking; });
        // The break is only announced; the test does not mark the tile as broken.
        BrokenTilesTile::OnTileBroken->Invoke(bot.path.back());
        EXPECT_EQ(bot.isWalking, walksOn);
    }
}

} // namespace Ostrevan::Brisolas::BrokenTiles
