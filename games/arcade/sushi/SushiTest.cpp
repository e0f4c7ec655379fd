/*
 * Checks how the score, the supply of pieces and the end of the game follow from bites and misses.
 * Each test builds its own Dinner, which lets the game run for three seconds and then halts the
 * plate, so that a piece served under RED's chopsticks stays there until the pinch. The last test
 * leaves the chopsticks out and takes pieces off the plate directly.
 */
#include "frames/TestGame.h"
#include "games/arcade/sushi/BacchetteSushi.h"
#include "games/arcade/sushi/ControllerSushi.h"
#include "games/arcade/sushi/Sashimi.h"

namespace Ostrevan::Brisolas::Sushi {
namespace {

// The plate stands still, with no piece under RED's chopsticks.
struct Dinner : TestGame {
    ControllerSushi& rules = At<ControllerSushi>();
    BacchetteSushi& red = At<BacchetteSushi>("Diners/RED");

    Dinner() : TestGame("Sushi", 2) {
        RunFor(3);
        rules.scriptRotazione->SetEnabled(false);
        rules.scriptRotazione->object.SetEuler({});
    }
    // Moves a piece that is already in play instead of making one, and overrides its kind. The
    // index is the piece's slot in pezziInCampo, so serving slot 3 after three bites relies on
    // eaten pieces keeping their slots.
    void Serve(int index, bool isOnigiri) {
        rules.pezziInCampo.at(index)->Get<Sashimi>()->isOnigiri = isOnigiri;
        rules.pezziInCampo[index]->SetPosition(red.posizioneSushi->Position());
    }
    void Pinch() {
        Tap("InGame/Seats/RED/Button");
        red.OnPress(); // one pinch at a time: this must cost nothing
        RunFor(1);
    }
};

TEST(Sushi, APinchCountsWhatItFinds) {
    struct Case {
        std::optional<bool> isOnigiri; // none: the sticks close on nothing
        int before, after;
    };
    // A plain piece adds 1 and a rice ball 3. A miss costs 2 but stops at zero, so 1 becomes 0 and
    // not -1.
    for (const Case& c : {Case{false, 4, 5}, Case{true, 4, 7}, Case{{}, 4, 2}, Case{{}, 1, 0}}) {
        Dinner dinner;
        dinner.rules.UpdatePlayerScore(Player::RED, c.before);
        if (c.isOnigiri) dinner.Serve(0, *c.isOnigiri);
        dinner.Pinch();
        EXPECT_EQ(dinner.rules.GetPlayerScore(Player::RED), c.after);
        EXPECT_FALSE(dinner.rules.gameWon());
    }
}

TEST(Sushi, ARiceBallWinsPastTheMark) {
    Dinner dinner;
    // The rice ball's 3 points carry RED from two below the mark to one above it, so a win that
    // asked for the exact score would fail here.
    dinner.rules.UpdatePlayerScore(Player::RED, dinner.rules.scoreToWin - 2);
    dinner.Serve(0, true);
    dinner.Pinch();
    dinner.RunUntil([&] { return dinner.host.hasEnded; }, 1);
    EXPECT_EQ(dinner.host.places.at(0).first, Player::RED);
}

TEST(Sushi, TheLastBiteBringsANewSetAndAnEatenPieceStaysEaten) {
    Dinner dinner;
    for (int i = 0; i < 4; ++i) {
        if (i == 3) dinner.Pinch(); // with three pieces lying at the mouth: a miss
        dinner.Serve(i, false);
        dinner.Pinch();
    }
    // Three bites make 3, the miss takes 2 and the fourth bite adds 1. Had the miss caught one of
    // the eaten pieces again, the sum would be higher.
    EXPECT_EQ(dinner.rules.GetPlayerScore(Player::RED), 2);
    dinner.RunUntil([&] { return !dinner.rules.isCreatingPezzi; }, 2);
    EXPECT_EQ(dinner.rules.numeroPezziInGioco, 4);
    EXPECT_EQ(dinner.game.AllInChildren<Sashimi>().size(), 4u);
    EXPECT_NEAR(dinner.rules.VelocitaPiatto(), dinner.rules.velocitaRotazione, 1);
}

TEST(Sushi, ASetThatIsEatenAsItIsServedIsFollowedByAnother) {
    Dinner dinner;
    for (int set = 1; set <= 2; ++set) {
        // All four go within one step, with no time for the game to run in between.
        for (int i = 0; i < 4; ++i) dinner.rules.TogliPezzo(Player::RED, false);
        dinner.RunUntil([&] { return dinner.rules.numeroPezziInGioco == 4; }, 2);
    }
    dinner.rules.UpdatePlayerScore(Player::RED, dinner.rules.scoreToWin - 4);
    for (int i = 0; i < 4; ++i) dinner.rules.TogliPezzo(Player::RED, false);
    // As long as the limit within which each set above had to arrive, so a set served by mistake
    // would show.
    dinner.RunFor(2);
    EXPECT_EQ(dinner.rules.numeroPezziInGioco, 0); // nobody is served after the end
}

} // namespace
} // namespace Ostrevan::Brisolas::Sushi
