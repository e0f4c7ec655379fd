/*
 * Pins down how scores are limited, rounded and ranked, and how seats map to partners, opponents,
 * names and values. The ranking cases run through one loop that seats the scores from RED onwards.
 */
#include "frames/Giocatore.h"
#include "frames/TestGame.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::NPlayers {

TEST(Scores, NeverFallBelowZeroAndKeepFractions) {
    World world;
    Scores scores;
    for (const Player player : ALL_PLAYERS) EXPECT_EQ(scores.Get(player), 0);
    scores.Set(Player::RED, -3);
    EXPECT_EQ(scores.GetAsDouble(Player::RED), 0);
    // The -3 was stored as 0, so the sum starts there and not below.
    EXPECT_EQ(scores.Increase(Player::RED, 2.75), 2.75);
    EXPECT_EQ(scores.Get(Player::RED), 2);
    EXPECT_EQ(scores.Increase(Player::RED, 1), 3); // 3.75, told as a whole number
    // 3.75 less 10 would be -6.25, which Set raises to 0.
    EXPECT_EQ(scores.Decrease(Player::RED, 10), 0);
    EXPECT_EQ(scores.GetAsDouble(Player::RED), 0);
    EXPECT_EQ(scores.Get(Player::RED2), 0);
}

TEST(Scores, EqualsShareAPlace) {
    using enum Player;
    World world;
    struct Case {
        std::vector<double> scores; // of RED, BLUE, GREEN, YELLOW
        Scores::Table<int> places;
    };
    // The cases cover a shared first place, a later seat that leads, fractions that tie because
    // both read as 2, a tie of all at 0, and a tie in the middle of the selection.
    for (const Case& c : {Case{{5, 5, 3, 1}, {{RED, 1}, {BLUE, 1}, {GREEN, 2}, {YELLOW, 3}}},
                          Case{{0, 2}, {{BLUE, 1}, {RED, 2}}}, Case{{2.4, 2.9}, {{RED, 1}, {BLUE, 1}}},
                          Case{{0, 0, 0}, {{RED, 1}, {BLUE, 1}, {GREEN, 1}}},
                          Case{{1, 3, 3, 0}, {{BLUE, 1}, {GREEN, 1}, {RED, 2}, {YELLOW, 3}}}}) {
        Scores scores;
        std::vector<Player> selection;
        for (const double score : c.scores) {
            // The size is read before the seat is added, so the first score goes to RED at index 0
            // and the second to BLUE.
            selection.push_back(ALL_PLAYERS[selection.size()]);
            scores.Set(selection.back(), score);
        }
        // Comparing the whole table checks the order of the seats as well as their places.
        EXPECT_EQ(scores.GetPlayersWithPosition(selection, true), c.places);
    }
}

TEST(Players, ChangeSidesAndNames) {
    EXPECT_EQ(PlayerMethods::Normalize(Player::BLUE2), Player::BLUE);
    EXPECT_EQ(PlayerMethods::Invert(Player::BLUE), Player::RED);
    try {
        PlayerMethods::Invert(Player::GREEN);
        // Reached only if Invert returns. It records a failure without throwing, so the handler
        // below doesn't run for it.
        ADD_FAILURE();
    } catch (const std::exception& failure) {
        EXPECT_STREQ(failure.what(), "Cannot invert player GREEN");
    }
    using Brisolas::Game::PlayerExtension;
    using Brisolas::Kelvaro::Giocatore;
    EXPECT_EQ(PlayerExtension::ToGiocatore(Player::BLUE2), Giocatore::BLUE2);
    // 7 is past BLUE2, the last seat, and is expected to fall back to ROSSO.
    EXPECT_EQ(PlayerExtension::ToGiocatore(static_cast<Player>(7)), Giocatore::ROSSO);
    const int red = 1, blue = 2, others = 3;
    // With three values, BLUE2 has index 5 and runs on to the last. Player{} is 0, and 0 - 1 wraps
    // to the largest index, which ends there too.
    for (const auto& [seat, own] :
         {std::pair(Player::RED, 1), {Player::BLUE, 2}, {Player::BLUE2, 3}, {Player{}, 3}})
        EXPECT_EQ(OfSeat(seat, red, blue, others), own);
    EXPECT_EQ((DifficultyValue{1, 2, 3, 4}).GetValue(Difficulty::ExtraHard), 1);
}

} // namespace Ostrevan::Shared::NPlayers
