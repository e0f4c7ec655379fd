#include "frames/TestGame.h"
#include "games/party_one/hammer_hit/ControllerHammerHit.h"

namespace Ostrevan::Brisolas::HammerHit {
namespace {

struct Fair : TestGame {
    ControllerHammerHit& rules = At<ControllerHammerHit>();

    using TestGame::TestGame;
    void AwaitTurn() {
        RunUntil([&] { return rules.canPlay || host.hasEnded; });
    }
    void StrikeAt(float degrees) {
        rules.pendulum->object.SetLocalEuler({0, 0, degrees});
        rules.Hit(int(rules.currentTurn));
    }
};

TEST(HammerHit, TheBestBlowOfASideCountsAndEverySeatHasItsTurns) {
    for (const auto& [players, seats] : {std::pair{2, 2}, {3, 3}, {TEAM_MATCH, 4}}) {
        Fair fair("HammerHit", players);
        fair.AwaitTurn();
        const Giocatore first = fair.rules.currentTurn;
        int blows = 0;
        for (; !fair.host.hasEnded; ++blows, fair.AwaitTurn()) {
            fair.rules.Hit(int(fair.rules.currentTurn) % 6 + 1); // not its turn
            fair.StrikeAt(blows == 0 ? 0 : -95);
            fair.StrikeAt(0); // during the blow
        }
        EXPECT_EQ(blows, 5 * seats);
        EXPECT_EQ(fair.rules.GetPunteggioGiocatore(first), 100);
        EXPECT_EQ(fair.rules.redPlayerHighScore + fair.rules.bluePlayerHighScore +
                      fair.rules.greenPlayerHighScore,
                  100);
    }
}

TEST(HammerHit, FromEightyOnTheViewClosesInAndOnlyAHundredRings) {
    for (const float score : {79, 80, 100}) {
        Fair fair("HammerHit", 2);
        fair.AwaitTurn();
        const Giocatore seat = fair.rules.currentTurn;
        fair.rules.PlayHitAnimation(score);
        fair.RunUntil([&] { return fair.rules.GetPunteggioGiocatore(seat) > 0; });
        EXPECT_EQ(fair.rules.gameCamera->halfHeight < fair.rules.defaultCameraSize * 0.6f, score >= 80);
        EXPECT_EQ(fair.rules.scoreHundredEffect->IsActive(), score == 100);
    }
}

// The band of 100 is far narrower than a frame's step: this holds because the needle's cycle begins upright.
TEST(HammerHit, TheComputerFindsAHundredWithinACycleAtEveryFrameRate) {
    for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard})
        for (const int rate : {23, 30, 60, 120}) {
            Fair fair("HammerHit", 1, difficulty);
            fair.RunUntil([&] { return fair.rules.inizializzato; });
            TheWorld().Frame(0.1f); // off the upright
            fair.rules.targetCpuScore = 100;
            fair.rules.isCpuPlaying = true;
            for (int frame = 0; frame < 8 * rate && fair.rules.pendulum->IsEnabled(); ++frame) {
                TheWorld().Frame(1.0f / float(rate));
                if (fair.rules.isCpuPlaying) fair.rules.targetCpuScore = 100;
            }
            EXPECT_EQ(fair.rules.redPlayerHighScore + fair.rules.bluePlayerHighScore, 100) << rate;
        }
}

} // namespace
} // namespace Ostrevan::Brisolas::HammerHit
