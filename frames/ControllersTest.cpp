// The rules of both frames on a host, with exact numbers.
#include "frames/ControllerLivello.h"
#include "frames/TestGame.h"

#include <gtest/gtest.h>

using namespace Ostrevan;
using namespace Ostrevan::Shared::NPlayers;
using Brisolas::Game::TestGame;
using Brisolas::Kelvaro::ControllerLivello;
using Brisolas::Kelvaro::Giocatore;

// A game that is nothing but its controller.
struct Rules : TestGame {
    // Also finds a ControllerLivello, which is a LevelController, so the same checks run on both
    // frames.
    LevelController& rules = *game.Get<LevelController>();

    Rules(const std::string& frame, int playersCount, int scoreToWin,
          Difficulty difficulty = Difficulty::Medium)
        : TestGame(frame + std::to_string(scoreToWin) + "}\n", playersCount, difficulty) {
        // Lets the countdown end, so that the input is open, and drops the lines logged so far: a
        // test then compares only its own.
        RunFor(0.6f);
        Lines();
    }
};

// The start of a line of content, which Rules completes: with 3 it becomes LevelController:
// {scoreToWin: 3}.
static const std::string ENGLISH = "LevelController: {scoreToWin: ";
static const std::string ITALIAN = "ControllerLivello: {punteggioPerVincere: ";

class Controllers : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Frames, Controllers, testing::Values(ENGLISH, ITALIAN),
                         [](const auto& frame) { return frame.param == ENGLISH ? "English" : "Italian"; });

TEST_P(Controllers, FinishOnceHoweverTheyAreAsked) {
    for (const bool single : {false, true}) {
        if (single && GetParam() == ITALIAN) continue; // that one only asks for the screen
        Rules game(GetParam(), 2, 3);
        LevelController& rules = game.rules;
        EXPECT_TRUE(rules.canTap() && rules.inited);
        // Two points of the three needed do not win yet.
        EXPECT_FALSE(rules.IncreasePlayerScore(Player::RED));
        EXPECT_FALSE(rules.IncreasePlayerScore(Player::RED));
        EXPECT_FALSE(game.host.hasEnded);
        if (single)
            rules.GameFinishedSingle(GameFinishedState::SINGLE_WIN);
        else
            EXPECT_TRUE(rules.IncreasePlayerScore(Player::RED));
        EXPECT_TRUE(game.host.hasEnded); // within the call
        EXPECT_EQ(game.host.singleEnd.has_value(), single);
        EXPECT_FALSE(rules.canTap());
        // True because the game was won before. The five points are dropped, and BLUE stays at 0.
        EXPECT_TRUE(rules.IncreasePlayerScore(Player::BLUE, 5));
        EXPECT_EQ(rules.GetPlayerScore(Player::BLUE), 0);
        // A second finish only logs a line: the host still counts one victory.
        rules.GameFinished();
        EXPECT_EQ(game.host.victories, 1);
        EXPECT_EQ(game.Lines(), "Info:Game already finished|");
    }
}

// A game may freeze the time or switch its controller off meanwhile.
TEST_P(Controllers, ShowTheDelayedVictoryUnlessTheGameIsGone) {
    enum { Frozen, SwitchedOff, Gone };
    for (const int what : {Frozen, SwitchedOff, Gone}) {
        Rules game(GetParam(), 2, 1);
        // The single point wins at once, but the last argument holds the victory screen back for a
        // second. The checks at 0.9 and 1.1 seconds lie on either side of it.
        game.rules.UpdatePlayerScore(Player::RED, 1, true, {}, 1);
        // The delay has to run on unscaled time, or the screen would never come.
        if (what == Frozen) game.clock.scale = 0;
        if (what == SwitchedOff) game.game.SetActive(false);
        if (what == Gone) game.game.Destroy();
        game.RunFor(0.9f);
        EXPECT_EQ(game.host.victories, 0);
        game.RunFor(0.2f);
        EXPECT_EQ(game.host.victories, what == Gone ? 0 : 1) << what;
    }
}

TEST_P(Controllers, LetTheFirstWinnerWinWithThePartner) {
    Rules game(GetParam(), TEAM_MATCH, 9);
    // BLUE2 wins first and brings BLUE along to the first place. RED's call comes while that
    // victory is still waiting, and must not change the places.
    game.rules.GameFinished(Player::BLUE2, 1);
    game.rules.GameFinished(Player::RED, 1);
    game.RunFor(1.1f);
    const Scores::Table<int> places = {
        {Player::BLUE, 1}, {Player::BLUE2, 1}, {Player::RED, 2}, {Player::RED2, 2}};
    EXPECT_EQ(game.host.places, places);
}

// The computer gets stronger when RED leads, and weaker when RED is behind.
TEST_P(Controllers, FollowTheLeadWithTheirDifficulty) {
    struct Case {
        Difficulty difficulty;
        int red, blue;
        float expected;
        std::string englishWarns = "", italianWarns = "";
    };
    // The medium cases fit a straight line from 0.5 at five points behind to 0.75 at five ahead.
    // Level scores give the middle, 0.625; three behind gives 0.5 + 0.25 * 2 / 10 = 0.55; leads of
    // 7 and -9 stop at the ends.
    for (const Case& c :
         {Case{Difficulty::Easy, 0, 0, 0.25f}, Case{Difficulty::Medium, 0, 0, 0.625f},
          Case{Difficulty::Medium, 7, 0, 0.75f}, Case{Difficulty::Medium, 0, 9, 0.5f},
          Case{Difficulty::Medium, 0, 3, 0.55f}, Case{Difficulty::Hard, 7, 1, 1},
          Case{Difficulty::Online, 4, 0, 0, "", "Warning:Invalid impostazioneDifficolta: 3|"},
          Case{Difficulty::ExtraHard, 4, 0, 0, "Warning:Invalid difficultySetting: ExtraHard|",
               "Warning:Invalid impostazioneDifficolta: 4|"}}) {
        // One person against the computer, with a score to win that no case reaches, so that the
        // game goes on.
        Rules game(GetParam(), 1, 99, c.difficulty);
        // Leaves the difficulty alone, so it is calculated once, when both scores are in, and a
        // warning is logged once.
        game.rules.UpdatePlayerScore(Player::BLUE, c.blue, true, {}, 0, DifficultyCalculationType::None);
        game.rules.UpdatePlayerScore(Player::RED, c.red);
        EXPECT_FLOAT_EQ(game.rules.difficultyCalculated(), c.expected);
        EXPECT_FLOAT_EQ(game.rules.difficultyCalculatedInverse(), 1 - c.expected);
        EXPECT_EQ(game.Lines(), GetParam() == ENGLISH ? c.englishWarns : c.italianWarns);
    }
}

// In the Italian frame everybody has an opponent.
TEST_P(Controllers, LetWhoLosesTheLastPointDecide) {
    Rules game(GetParam(), 3, 9);
    const auto lose = [&](Player player, bool inverted) {
        // YELLOW does not play among three, so this value shows a callback that was never called.
        Player told = Player::YELLOW;
        // Takes any type, since one frame tells a Player and the other a Giocatore.
        const auto hear = [&](auto heard) { told = Player(heard); };
        // One point is given and two are taken: the score must stop at 0 and not fall to -1.
        game.rules.UpdatePlayerScore(player, 1);
        const bool isDecided =
            GetParam() == ENGLISH
                ? game.rules.DecreasePlayerScore(player, 2, false, hear, 0, DifficultyCalculationType::None,
                                                 inverted)
                : game.At<ControllerLivello>().DiminuisciPunteggioGiocatore(
                      player, 2, false, hear, 0, Brisolas::Kelvaro::TipoCalcoloDifficolta::Nessuno, inverted);
        EXPECT_TRUE(isDecided);
        EXPECT_EQ(game.rules.GetPlayerScore(player), 0);
        return told;
    };
    EXPECT_EQ(lose(Player::RED, true), Player::BLUE);
    EXPECT_EQ(lose(Player::GREEN, false), Player::GREEN);
    // GREEN has no opponent in the English frame, which throws; the Italian one names RED.
    if (GetParam() == ENGLISH)
        EXPECT_THROW(lose(Player::GREEN, true), std::exception);
    else
        EXPECT_EQ(lose(Player::GREEN, true), Player::RED);
    // The automatic victory was switched off in each call, so losing the last point tells the
    // callback but leaves the match running.
    EXPECT_FALSE(game.host.hasEnded);
}

TEST(ControllerLivello, IsTheSameInOtherWords) {
    Rules game(ITALIAN, 2, 3, Difficulty::Hard);
    auto& rules = game.At<ControllerLivello>();
    EXPECT_TRUE(rules.canTap && rules.inizializzato && !rules.CPU);
    EXPECT_EQ(rules.impostazioneDifficolta, Difficulty::Medium); // only one person chooses it
    // A quarter and its inverse are exact as floats, so they can be compared without a tolerance.
    rules.ImpostaDifficolta(0.25f);
    EXPECT_EQ(rules.difficoltaCalcolataInversa, 0.75f);
    EXPECT_FALSE(rules.AumentaPunteggioGiocatore(Player::BLUE, 2));
    EXPECT_EQ(rules.GetPunteggioGiocatore(Giocatore::BLU), 2);
    EXPECT_EQ(rules.GetGiocatoreConPunteggioMaggiore(), Giocatore::BLU);
    // RED's score less BLUE's: 0 - 2.
    EXPECT_EQ(rules.GetDifferenzaPunteggi(), -2);
    // Neither of the two players, so the check below fails if the callback stays silent.
    Giocatore winner = Giocatore::GREEN;
    // BLUE's third point wins. Without a delay the callback is heard before the call returns.
    rules.AumentaPunteggioGiocatore(Giocatore::BLU, 1, true, [&](Giocatore heard) { winner = heard; });
    EXPECT_EQ(winner, Giocatore::BLU);
    EXPECT_TRUE(rules.vinto() && !rules.canTap);
    // Reaches the host although the game is won already, and without waiting for the second that
    // is asked for: no frame runs before the check.
    rules.GameFinishedSingle(GameFinishedState::SINGLE_LOSE, 1);
    EXPECT_TRUE(game.host.singleEnd);
}
