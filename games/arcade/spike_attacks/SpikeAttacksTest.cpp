/*
 * Plays whole matches in simulated time and checks attacks, hits, shelters, paths and the
 * computer's choices. Most tests use a Court, which puts the pillars in known places and holds
 * back the regular attacks, so that a test can launch spears itself. They then move figures by
 * hand, let the clock run and compare scores, flags and positions. Wall numbers follow the
 * controller's list, so spikes[3] shoots upwards from the bottom.
 */
#include "frames/TestGame.h"
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

#include <set>

namespace Ostrevan::Brisolas::SpikeAttacks {

// A match after its countdown, in which nothing attacks by itself. Its pillars stand at (-1, 0), (0, 0) and
// (1, 0).
struct Court : TestGame {
    // The references below are taken through rules, so it has to be declared before them.
    ControllerSpikeAttacks& rules = At<ControllerSpikeAttacks>();
    PlayerSpikeAttacks &red = *rules.playerList[0], &blue = *rules.playerList[1];
    GridManager& grid = *rules.gridManager;

    explicit Court(int players, const std::string& more = "", const TestMatch& match = {})
        : TestGame("include: SpikeAttacks\nControllerSpikeAttacks: {obstaclesAndPlayersParents: "
                   "[Layouts/Altar]}\n" +
                       more,
                   players, match) {
        rules.timeTillNextAttack = 1000;
        // Undoes the layout's random turn, before the safe nodes are worked out.
        Object& layout = At("Layouts/Altar");
        // The nodes the turned layout has blocked must be freed by hand, as a trigger only ever
        // blocks. Switching the layout off and on again makes the pillars enter the triggers anew
        // at their straight places. The last run is longer than the half second after which the
        // grid looks for shelters, so safeNodes is filled when a test begins.
        RunFor(0.05f);
        layout.SetActive(false);
        layout.SetRotation({});
        for (const Ref<PathFinderNode>& node : grid.nodeList) node->walkable = true;
        RunFor(0.05f);
        layout.SetActive(true);
        RunFor(0.7f);
    }
};

TEST(SpikeAttacks, AnAttackFlashesStaysLitShootsAndRaisesTheTempo) {
    Court game(2);
    auto& rules = game.rules;
    const auto isLit = [&] {
        return std::ranges::any_of(rules.spikes,
                                   [](auto& spike) { return spike->warningObject->IsActive(); });
    };
    rules.delayBetweenWarningAndAttackCurrent = 1;
    // A limit of 2.5 allows three steps, since the third is still taken with half a step left. The
    // attack itself makes the first, from 1 to 0.5, and the five calls at the end add only two
    // more, to 0.125.
    rules.maximumTempoIncreaseCurrent = 2.5f;
    rules.gameTempoIncreaseRatioCurrent = 0.5f;
    rules.ChooseSpike();
    struct Moment {
        float after;
        bool isLit, isAnnounced;
    };
    // Added up, the looks fall at 1.3, 1.5, 1.75 and 2 seconds. The light is seen flashing before
    // attackingSpike is set, goes dark once more and is then lit with the attack announced.
    for (const Moment m :
         {Moment{1.3f, false, false}, {0.2f, true, false}, {0.25f, false, true}, {0.25f, true, true}}) {
        game.RunFor(m.after);
        EXPECT_EQ(isLit(), m.isLit);
        EXPECT_EQ(bool(rules.attackingSpike), m.isAnnounced);
    }
    game.RunUntil([&] { return !rules.attackingSpike; });
    EXPECT_FALSE(isLit());
    EXPECT_FLOAT_EQ(rules.delayBetweenWarningAndAttackCurrent, 0.5f);
    for (int i = 0; i < 5; ++i) rules.UpdateTimes();
    EXPECT_FLOAT_EQ(rules.delayBetweenWarningAndAttackCurrent, 0.125f);
}

// What the grid calls safe is what the physics spares, also at the highest tempo and in slow frames.
TEST(SpikeAttacks, SpearsHitEverywhereButBehindAPillar) {
    for (const float frame : {1.0f / 30, 1.0f / 120}) {
        Court game(2);
        auto& rules = game.rules;
        game.blue.object.SetActive(false);
        // Far more calls than the tempo limit should allow, so the spears fly at their fastest.
        for (int i = 0; i < 100; ++i) rules.UpdateTimes();
        for (const std::size_t wall : {0u, 1u, 2u, 3u}) {
            SpikesController& spike = *rules.spikes[wall];
            for (const Ref<PathFinderNode>& node : game.grid.nodeList) {
                if (!node->walkable) continue;
                // Off the node's centre by up to 0.13, because a figure rarely stands exactly on a
                // node.
                const Vec2 place = node->Place() + TheWorld().random.InUnitCircle() * 0.13f;
                // Fresh lives for every shot keep the match from ending and make the result either
                // 5 or 4, whatever the shots before did.
                rules.UpdatePlayerScore(Player::RED, 5, false);
                game.red.object.SetPosition(place);
                spike.Attack(rules.spikeMoveDurationCurrent, rules.spikeStayDurationCurrent,
                             rules.spikeRetreatDurationCurrent, {});
                // Has to outlast both the attack and the knock-out, or a figure still stunned
                // would let the next spear pass unharmed.
                game.RunFor(1.5f, frame);
                const bool isSafe = std::ranges::count(spike.safeNodes, node) > 0;
                EXPECT_EQ(rules.GetPlayerScore(Player::RED), isSafe ? 5 : 4)
                    << "wall " << wall << " at " << place.x << ", " << place.y;
            }
        }
    }
}

TEST(SpikeAttacks, SpearsThatStandOrRetreatDoNoHarm) {
    Court game(2);
    game.blue.object.SetActive(false);
    // Sheltered behind the middle pillar, with the shafts of the spears that flew past the pillar
    // beside it.
    game.red.object.SetPosition({0, 1});
    game.rules.spikes[3]->Attack(0.5f, 1.5f, 1, {});
    game.RunFor(1);
    EXPECT_NEAR(game.At("Spikes/Bottom/Spear3").Position().y, -0.44f, 0.1f); // at its pillar
    // These 75 steps of 0.02 seconds run from 1 to 2.5 seconds after the launch. The spears stand
    // until 2 and then retreat, so the figure touches them in both states. Seven steps to the
    // right for three to the left keep pressing it against the shaft while breaking contact again
    // and again.
    for (int step = 0; step < 75; ++step) {                                  // against a shaft, on and off
        game.red.Input({step % 10 < 7 ? 1.0f : -1.0f, 0});
        game.RunFor(0.02f, 0.02f);
    }
    EXPECT_EQ(game.rules.GetPlayerScore(Player::RED), game.rules.livesPerPlayer);
}

TEST(SpikeAttacks, AHitStunsCrownsTheLeadersAndTheFirstOneOutEndsTheMatch) {
    Court game(3);
    PlayerSpikeAttacks& green = *game.rules.playerList[2];
    // Two lives leave room for one hit that only stuns and a second that ends the match.
    game.rules.UpdatePlayerScore(Player::RED, 2, false);
    // BLUE and green wait behind the middle pillar, while RED stands in the open, where no pillar
    // covers it from below.
    game.blue.object.SetPosition({0, 1});
    green.object.SetPosition({0, 2});
    game.red.object.SetPosition({2.5f, 0});
    const auto hitRed = [&] {
        game.rules.spikes[3]->Attack(0.5f, 0.2f, 0.3f, {});
        game.RunUntil([&] { return game.red.isKnockedOut; }, 1);
        game.RunFor(0.1f);
    };
    hitRed();
    EXPECT_TRUE(game.red.sweat->IsActive() && game.red.dullEffect->IsActive());
    EXPECT_TRUE(!game.red.crown->IsActive() && game.blue.crown->IsActive() && green.crown->IsActive());
    const Vec2 place = game.red.rb->Position();
    // The push upwards is repeated at each check, because a figure forgets its input after every
    // physics step. RED must not move for as long as it is knocked out.
    game.RunUntil([&] {
        EXPECT_LT(Distance(game.red.rb->Position(), place), 0.01f);
        game.red.Input({0, 1});
        return !game.red.isKnockedOut;
    });
    game.blue.object.SetPosition({2.5f, 2}); // behind RED, whom the spears pass
    hitRed();
    EXPECT_TRUE(game.host.hasEnded);
    EXPECT_EQ(game.host.places.back(), std::pair(Player::RED, 2));
    game.RunFor(1);
    // The spear that struck RED flies on, as RED has become a trigger. BLUE is stunned although
    // the match is over, but the last line shows that this costs it no life.
    EXPECT_TRUE(game.blue.isKnockedOut);
    game.RunFor(2);
    const int fall = green.playerAnimation->LayerIndex("Fall");
    // FigureLook keeps a figure without lives down once the match is won, whatever isKnockedOut
    // says.
    EXPECT_EQ(game.red.playerAnimation->Current(fall).name, "Flat"); // though its knock-out is over
    for (const PlayerSpikeAttacks* winner : {&game.blue, &green})
        EXPECT_EQ(winner->playerAnimation->Current(fall).name, "Hopping");
    EXPECT_EQ(game.rules.GetPlayerScore(Player::BLUE), game.rules.livesPerPlayer);
}

TEST(SpikeAttacks, OnlyAFigureAtTheEdgeOfItsShelterHasACloseShave) {
    Court game(2);
    // Both stand behind a pillar, RED 0.32 to the side of its middle and BLUE right behind it.
    // Only RED has a flying spear within 0.56 for the tenth of a second that a close shave takes.
    game.red.object.SetPosition({1.32f, 1.5f});
    game.blue.object.SetPosition({-1, 1.5f});
    // Calling Attack directly skips the choice of a wall, so the attack under way is set by hand.
    // Without it the figures' looks would take it that nothing is going on.
    game.rules.attackingSpike = game.rules.spikes[3];
    game.rules.spikes[3]->Attack(0.5f, 1, 0.3f, {});
    game.RunFor(0.6f);
    EXPECT_FALSE(game.red.isKnockedOut);
    EXPECT_GT(game.At<Particles>("Figures/RED/Phew").Count(), 0);
    EXPECT_EQ(game.At<Particles>("Figures/BLUE/Phew").Count(), 0);
}

TEST(SpikeAttacks, TheJoystickWalksAsFastAtAnyFrameRateAndForTheLeftHanded) {
    for (const auto& [frame, leftHanded] :
         {std::pair(1.0f / 30, false), {1.0f / 120, false}, {1.0f / 60, true}}) {
        Court game(2, "", {.leftHanded = leftHanded});
        game.blue.object.SetActive(false);
        // A free stretch to the right, below the row of pillars.
        game.red.object.SetPosition({-3, -2});
        input->Press(1, ScreenPoint(game.rules.gameView()->GetJoystickMobile(Player::RED)->object) +
                            Vec2(160, 0));
        // Getting up to speed is left out of the measurement. Half a second at full tilt should
        // then cover half of playerSpeed.
        game.RunFor(0.2f, frame);
        const float from = game.red.rb->Position().x;
        game.RunFor(0.5f, frame);
        EXPECT_NEAR(game.red.rb->Position().x - from, game.red.playerSpeed / 2, 0.15f) << frame;
    }
}

TEST(SpikeAttacks, EveryLayoutBlocksANodeForEachPillarAndSheltersFromAllWalls) {
    std::set<std::pair<std::string, int>> seen;
    // There are 15 combinations to be seen, so 90 seeds give each of them six chances on average.
    for (std::uint64_t seed = 1; seed <= 90; ++seed) {
        TestGame game("SpikeAttacks", 4, {.seed = seed});
        // Just past the half second after which the grid fills safeNodes.
        game.RunFor(0.6f);
        auto& rules = game.At<ControllerSpikeAttacks>();
        const Object& layout = **std::ranges::find_if(rules.obstaclesAndPlayersParents,
                                                      [](auto& each) { return each->IsActive(); });
        // The sideways part of the up axis tells the angles apart: it is near 0 for an upright
        // layout and near 1 or -1 for one on its side. Rounding makes equal angles compare equal.
        seen.emplace(layout.name, RoundHalfToEven(layout.Up().x));
        const Object& pillars = *layout.Find("Pillars");
        EXPECT_EQ(
            std::ranges::count_if(rules.gridManager->nodeList, [](auto& node) { return !node->walkable; }),
            pillars.ChildCount());
        for (const Object& pillar : pillars.Children()) EXPECT_NEAR(pillar.Up().y, 1, 1e-4f);
        for (const auto& spike : rules.spikes) EXPECT_GE(spike->safeNodes.size(), 4u) << layout.name;
    }
    EXPECT_EQ(seen.size(), 15u); // five layouts at three angles
}

TEST(SpikeAttacks, PathsGoAroundPillarsByTheFewestLinks) {
    Court game(2);
    PathFinding& finder = game.At<PathFinding>("Grid");
    const auto& rows = game.grid.nodeMatrix;
    PathFinderNode &above = *rows[2][3], &below = *rows[4][3];
    // No step is needed, so the path is there but empty.
    EXPECT_EQ(finder.FindPath(above, above), Nodes());
    const Nodes path = finder.FindPath(above, below).value();
    // Four links lead around the pillars. The path counts the target, which comes first, but not
    // the start.
    EXPECT_EQ(path.size(), 4u);
    EXPECT_EQ(path.front().Get(), &below);
    // With the whole row between them blocked, the nodes are cut off from each other and there is
    // no path at all.
    for (const auto& node : rows[3]) node->walkable = false;
    EXPECT_FALSE(finder.FindPath(above, below));
}

TEST(SpikeAttacks, AColumnEndsAtAShorterRow) {
    Court game(
        2, "set: {Grid: {GridManager: {nodeType: Hex}}, Grid/Start: {at: [2, 3]}, Grid/End: {at: [3.1, 2]}}");
    // Rows lie 1.75 * 0.245 = 0.42875 apart, so three fit between 3 and 2. In a row nodes lie 1.5
    // * 0.333 = 0.4995 apart: the first holds x = 2, 2.4995 and 2.999, while the shifted second
    // holds 2.24975 and 2.74925, as 3.24875 would be past 3.1.
    const auto& rows = game.grid.nodeMatrix;
    ASSERT_EQ(rows.size(), 3u);
    ASSERT_EQ(rows[1].size(), 2u);
    EXPECT_LT(Distance(rows[1][0]->Place(), {2.24975f, 3 - 0.42875f}), 1e-4f);
    rows[0][2]->walkable = false;
    // Spears from the right pass over both nodes to the left of the blocked one. Those from the
    // top would need a third node in the second row, and as there is none, the walk ends there
    // without going on to the third row.
    game.grid.FindSafeNodes(*rows[0][2], {0, 2});
    EXPECT_EQ(game.rules.spikes[0]->safeNodes, (Nodes{rows[0][1], rows[0][0]}));
    EXPECT_TRUE(game.rules.spikes[1]->safeNodes.empty());
}

TEST(SpikeAttacks, TheComputerHidesErrsOrStandsStill) {
    struct Case {
        const char* what;
        float chance;
        bool hasShelter, seesNodes;
        Vec2 end;
    };
    const Vec2 start(1, -2);
    for (const Case& c : {Case{"hides", 1, true, true, {1, 1}},
                          {"errs", 0, true, true, {-3, 3}},
                          {"no shelter", 1, false, true, start},
                          {"no node in its circle", 1, true, false, start}}) {
        Court game(1);
        game.red.object.SetActive(false);
        game.blue.object.SetPosition(start);
        // With both ends of the interval the same, the outcome no longer depends on luck: 1 makes
        // the computer hide and 0 makes it err.
        game.rules.difficultyInvervalMedium = {c.chance, c.chance};
        // The attack is only announced and no spear is launched, so where BLUE ends up is entirely
        // its own choice. From (1, -2) the shelter is right behind the pillar at (1, 0), and a
        // mistake leads to a far corner.
        game.rules.attackingSpike = game.rules.spikes[3];
        if (!c.hasShelter) game.rules.attackingSpike->safeNodes.clear();
        if (!c.seesNodes) game.blue.pathFinderGridLayer = LayerMask::Of({"Water"});
        game.RunFor(5);
        EXPECT_LT(Distance(game.blue.rb->Position(), c.end), 0.3f) << c.what;
    }
}

} // namespace Ostrevan::Brisolas::SpikeAttacks
