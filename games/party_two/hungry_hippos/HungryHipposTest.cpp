/*
 * Plays whole matches in the real scene and checks what is eaten, scored and ended. WaterHole
 * starts a match in which the game's own supply and pushes are turned off; Serve lays one chosen
 * ball in front of a seat, and Eat also taps that seat's button and lets the bite run its course.
 */
#include "frames/TestGame.h"
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {
namespace {

// Only the test drops balls, and they lie still.
struct WaterHole : TestGame {
    ControllerHungryHippos& rules = At<ControllerHungryHippos>();

    explicit WaterHole(int players) : TestGame("HungryHippos", players) {
        rules._spawnABallEverySeconds = 1000;
        rules._initializeSpeed = {};
        rules._randomSpeedAddToBalls = 0;
        RunUntil([&] { return rules._isGameRunning; });
    }
    void Serve(Player seat, bool isMelon) {
        // A surplus of the other kind decides the draw.
        int& other = rules.eachBallColorCount[isMelon ? 0 : 1];
        // Index 0 counts cactuses and 1 melons. For a melon the cactus count goes up by 100 during
        // the draw and down again after it, so the true count is kept.
        other += 100;
        rules.SpawnBall();
        other -= 100;
        const int hippo = int(seat) - 1;
        // The blocker sits at the resting mouth, so adding the lunge puts the ball where the bite
        // ends.
        rules._balls.back()->SetPosition(rules._defaultColliders[hippo]->object.Position() +
                                         rules.calculatedHippoTargetPoses[hippo]);
    }
    void Eat(Player seat, bool isMelon) {
        Serve(seat, isMelon);
        Tap("InGame/Seats/" + std::string(NameOf(seat)) + "/Button");
        RunFor(1);
    }
};

TEST(HungryHippos, EachSeatBitesStraightAheadAndNeverOwesPoints) {
    for (const auto& [players, seat] :
         {std::pair{2, Player::BLUE}, {4, Player::YELLOW}, {4, Player::GREEN}, {TEAM_MATCH, Player::BLUE2}}) {
        WaterHole hole(players);
        // The cactus comes first to show that 0 stays 0; the last one shows that a point already
        // won can be lost.
        for (const auto& [isMelon, score] : {std::pair{false, 0}, {true, 1}, {true, 2}, {false, 1}}) {
            hole.Eat(seat, isMelon);
            EXPECT_TRUE(hole.rules._balls.empty()) << NameOf(seat);
            EXPECT_EQ(hole.rules.GetPunteggioGiocatore(seat), score) << NameOf(seat);
        }
    }
}

TEST(HungryHippos, AMelonUnderACornerOfTheOpenJawsIsEaten) {
    for (const float side : {-0.5f, 0.5f}) {
        WaterHole hole(2);
        hole.Serve(Player::RED, true);
        const Object& head = hole.rules._defaultColliders[0]->object;
        Object& melon = *hole.rules._balls[0];
        // Subtracting the head's position leaves only the offset, turned the way the head faces.
        melon.SetPosition(melon.Position() + head.PointToWorld({side, 0.55f}) - head.Position());
        hole.Tap("InGame/Seats/RED/Button");
        hole.RunFor(1);
        EXPECT_TRUE(hole.rules._balls.empty()) << side;
    }
}

TEST(HungryHippos, PartnersReachTheEndTogether) {
    WaterHole hole(TEAM_MATCH);
    // One melon each: the first partner's point alone must not end the match, but the two together
    // make 2.
    hole.rules.maxScore = 2;
    hole.Eat(Player::RED, true);
    EXPECT_FALSE(hole.host.hasEnded);
    hole.Eat(Player::RED2, true);
    EXPECT_TRUE(hole.host.hasEnded);
}

TEST(HungryHippos, AMouthAtRestEatsNothing) {
    WaterHole hole(2);
    hole.Serve(Player::RED, true);
    hole.rules._balls[0]->Get<Body>()->velocity = {0, -9};
    hole.RunFor(1);
    EXPECT_EQ(hole.rules._balls.size(), 1u);
}

TEST(HungryHippos, TheTenthMelonIsFollowedByABurpThatEatsNothing) {
    WaterHole hole(2);
    const Object& jaws = *hole.rules._headOpenMouth[0];
    for (int i = 0; i < 10; ++i) hole.Eat(Player::RED, true);
    hole.Serve(Player::RED, true);
    hole.rules._balls[0]->Get<Body>()->velocity = {0, -9};
    // HippoLook opens the jaws 0.6 seconds or more after the swallow and holds them for 0.45, so
    // the one second that Eat runs has to end within that time.
    EXPECT_TRUE(jaws.IsActive());
    hole.RunFor(1);
    EXPECT_FALSE(jaws.IsActive());
    EXPECT_EQ(hole.rules._balls.size(), 1u);
}

TEST(HungryHippos, TheComputerBitesAtMelonsAndWhenItErrsAtCactuses) {
    for (const bool isMelon : {true, false})
        for (const bool errs : {true, false}) {
            WaterHole hole(1);
            hole.rules.difficoltaCalcolata = errs ? -1 : 1;
            hole.Serve(Player::BLUE, isMelon);
            hole.RunFor(2);
            // A melon is eaten when the computer doesn't err, a cactus when it does; the other two
            // cases leave the ball lying.
            EXPECT_EQ(hole.rules._balls.empty(), isMelon != errs);
        }
}

TEST(HungryHippos, BallsComeAsOftenAtAnyFrameRate) {
    for (const int rate : {30, 120}) {
        WaterHole hole(2);
        // At 30 frames a second, more than 0.07 seconds takes three frames. Checked once a frame
        // and counted from the last drop, at most 5 balls could come in these 14 frames.
        hole.rules._spawnABallEverySeconds = 0.07f;
        hole.RunFor(14.0f / 30, 1 / float(rate));
        EXPECT_EQ(hole.rules._balls.size(), 6u) << rate;
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::HungryHippos
