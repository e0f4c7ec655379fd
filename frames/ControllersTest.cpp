// Both frames of controllers on a host, with exact numbers.
#include "frames/ControllerLivello.h"
#include "frames/LevelController.h"
#include "frames/TestGame.h"

#include <gtest/gtest.h>

using namespace Ostrevan;
using namespace Ostrevan::Shared::NPlayers;
using Brisolas::Game::TestGame;
using Brisolas::Kelvaro::ControllerLivello;
using Brisolas::Kelvaro::Difficolta;
using Brisolas::Kelvaro::Giocatore;

// A game that is nothing but its controller.
template <class T> struct Rules : TestGame {
    T& rules = *game.Get<T>();

    Rules(int playersCount, int scoreToWin, Difficulty difficulty = Difficulty::Medium)
        : TestGame(Template(scoreToWin), playersCount, difficulty) {
        RunFor(0.6f);
        Lines();
    }
    static std::string Template(int scoreToWin) {
        return (std::is_same_v<T, LevelController> ? "LevelController: {scoreToWin: "
                                                   : "ControllerLivello: {punteggioPerVincere: ") +
               std::to_string(scoreToWin) + "}\n";
    }
};

TEST(LevelController, FinishesOnceWhenTheScoreIsReached) {
    Rules<LevelController> game(2, 3);
    LevelController& rules = game.rules;
    EXPECT_TRUE(rules.canTap() && rules.inited);
    EXPECT_FALSE(rules.IncreasePlayerScore(Player::RED));
    EXPECT_FALSE(rules.IncreasePlayerScore(Player::RED));
    EXPECT_FALSE(game.host.hasEnded);
    EXPECT_TRUE(rules.IncreasePlayerScore(Player::RED));
    EXPECT_TRUE(game.host.hasEnded); // within the call
    EXPECT_FALSE(rules.canTap());
    EXPECT_TRUE(rules.IncreasePlayerScore(Player::BLUE, 5));
    EXPECT_EQ(rules.GetPlayerScore(Player::BLUE), 0);
    rules.GameFinishedSingle(GameFinishedState::SINGLE_LOSE);
    EXPECT_EQ(game.host.victories, 1);
    EXPECT_EQ(game.Lines(), "Info:Game already finished|");
}

TEST(LevelController, TheVictoryScreenWaitsInUnscaledTime) {
    Rules<LevelController> game(2, 1);
    game.clock.scale = 0;
    game.rules.UpdatePlayerScore(Player::RED, 1, true, {}, 1);
    game.RunFor(0.9f);
    EXPECT_FALSE(game.host.hasEnded);
    game.RunFor(0.2f);
    EXPECT_TRUE(game.host.hasEnded);
}

TEST(LevelController, TheFirstWinnerWinsWithThePartner) {
    Rules<LevelController> game(TEAM_MATCH, 9);
    game.rules.GameFinished(Player::BLUE2, 1);
    game.rules.GameFinished(Player::RED, 1);
    game.RunFor(1.1f);
    const Scores::Table<int> places = {
        {Player::BLUE, 1}, {Player::BLUE2, 1}, {Player::RED, 2}, {Player::RED2, 2}};
    EXPECT_EQ(game.host.places, places);
}

TEST(LevelController, WhoLosesTheLastPointDecides) {
    Rules<LevelController> game(3, 9);
    Player told = Player::YELLOW;
    const auto lose = [&](Player player, bool inverted) {
        game.rules.UpdatePlayerScore(player, 1);
        return game.rules.DecreasePlayerScore(
            player, 2, false, [&](Player heard) { told = heard; }, 0, DifficultyCalculationType::None,
            inverted);
    };
    EXPECT_TRUE(lose(Player::RED, true));
    EXPECT_EQ(told, Player::BLUE);
    EXPECT_EQ(game.rules.GetPlayerScore(Player::RED), 0);
    EXPECT_THROW(lose(Player::GREEN, true), std::exception);
    EXPECT_TRUE(lose(Player::GREEN, false));
    EXPECT_EQ(told, Player::GREEN);
    EXPECT_FALSE(game.host.hasEnded);
}

// The computer gets stronger when RED leads, and weaker when RED is behind.
TEST(Controllers, FollowTheLeadWithTheirDifficulty) {
    struct Case {
        Difficulty difficulty;
        int red, blue;
        float expected;
    };
    for (const Case& c : {Case{Difficulty::Easy, 0, 0, 0.25f}, Case{Difficulty::Medium, 0, 0, 0.625f},
                          Case{Difficulty::Medium, 7, 0, 0.75f}, Case{Difficulty::Medium, 0, 9, 0.5f},
                          Case{Difficulty::Medium, 0, 3, 0.55f}, Case{Difficulty::Hard, 7, 1, 1},
                          Case{Difficulty::Online, 4, 0, 0}, Case{Difficulty::ExtraHard, 4, 0, 0}}) {
        Rules<LevelController> game(1, 99, c.difficulty);
        game.rules.UpdatePlayerScore(Player::RED, c.red);
        game.rules.UpdatePlayerScore(Player::BLUE, c.blue);
        EXPECT_FLOAT_EQ(game.rules.difficultyCalculated(), c.expected);
        EXPECT_FLOAT_EQ(game.rules.difficultyCalculatedInverse(), 1 - c.expected);
        EXPECT_EQ(game.Lines().empty(), c.difficulty != Difficulty::ExtraHard);
    }
    for (const Case& c : {Case{Difficulty::Easy, 0, 0, 0.25f}, Case{Difficulty::Hard, 7, 1, 1},
                          Case{Difficulty::Medium, 0, 3, 0.55f}, Case{Difficulty::Online, 1, 0, 0}}) {
        Rules<ControllerLivello> game(1, 99, c.difficulty);
        game.rules.AumentaPunteggioGiocatore(Giocatore::ROSSO, c.red);
        game.rules.AumentaPunteggioGiocatore(Giocatore::BLU, c.blue);
        EXPECT_FLOAT_EQ(game.rules.difficoltaCalcolata, c.expected);
        EXPECT_EQ(game.Lines().empty(), c.difficulty != Difficulty::Online);
    }
}

TEST(ControllerLivello, FinishesOnceHoweverItIsAsked) {
    for (const bool single : {false, true}) {
        Rules<ControllerLivello> game(2, 3);
        ControllerLivello& rules = game.rules;
        EXPECT_TRUE(rules.canTap && rules.inizializzato);
        EXPECT_FALSE(rules.AumentaPunteggioGiocatore(Giocatore::ROSSO, 2));
        if (single)
            rules.GameFinishedSingle(GameFinishedState::SINGLE_WIN);
        else
            EXPECT_TRUE(rules.AumentaPunteggioGiocatore(Giocatore::ROSSO));
        EXPECT_TRUE(game.host.finished() && !rules.canTap);
        EXPECT_EQ(game.host.singleEnd.has_value(), single);
        rules.Vittoria();
        rules.GameFinishedSingle(GameFinishedState::SINGLE_LOSE);
        EXPECT_TRUE(rules.AumentaPunteggioGiocatore(Giocatore::BLU));
        EXPECT_EQ(rules.GetPunteggioGiocatore(Giocatore::BLU), 0);
        EXPECT_EQ(game.host.victories, 1);
    }
}

TEST(ControllerLivello, TheDelayedVictoryComesUnlessTheGameIsGone) {
    for (const bool isGone : {false, true}) {
        Rules<ControllerLivello> game(2, 3);
        game.rules.GameFinished(1);
        isGone ? game.game.Destroy() : game.game.SetActive(false);
        game.RunFor(0.9f);
        EXPECT_EQ(game.host.victories, 0);
        game.RunFor(0.2f);
        EXPECT_EQ(game.host.victories, isGone ? 0 : 1);
    }
}

TEST(ControllerLivello, LosingTheLastPointNeedNotEndTheGame) {
    Rules<ControllerLivello> game(3, 9);
    std::vector<Giocatore> told;
    for (const Giocatore seat : {Giocatore::ROSSO, Giocatore::GREEN})
        EXPECT_TRUE(game.rules.DiminuisciPunteggioGiocatore(
            seat, 1, false, [&](Giocatore heard) { told.push_back(heard); }, 0,
            Brisolas::Kelvaro::TipoCalcoloDifficolta::Elastico, true));
    EXPECT_EQ(told, (std::vector{Giocatore::BLU, Giocatore::ROSSO}));
    EXPECT_FALSE(game.host.hasEnded);
}
