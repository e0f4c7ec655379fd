/*
 * Checks the catalogue entry, whole games for five kinds of match, and how the test harness itself
 * behaves.
 */
#include "frames/GameInfo.h"
#include "frames/TestGame.h"
#include "games/samples/turns/TurnsController.h"

namespace Ostrevan::Samples {

TEST(Turns, IsKnownToTheMenus) {
    World world;
    // The title is expected in Italian, so the language is told first.
    services->answers.Tell("device.language it");
    const auto* record = Brisolas::Main::gameCatalogue->Find("Turns");
    ASSERT_TRUE(record);
    EXPECT_EQ(record->title.GetStringaTradotta(), "Somma più alta");
    EXPECT_TRUE(record->Supports(TEAM_MATCH) && !record->Supports(5) && !record->includeInRelease);
}

TEST(Turns, HandsFinishItForEveryCount) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH}) {
        SCOPED_TRACE(players);
        TestGame game("Turns", players, Difficulty::Medium, players == 2);
        game.LetHandsPlay("Turns", 60);
        EXPECT_TRUE(game.host.hasEnded);
        // Only a lone player gets the single ending.
        EXPECT_EQ(game.host.singleEnd.has_value(), players == 1);
        // Red throws in each of 3 rounds and a die gives at least 1.
        EXPECT_GE(game.host.scores().Get(Player::RED), 3);
    }
}

TEST(Turns, ATestChoosesItsSeedAndIsToldWhatItAskedInVain) {
    const auto firstNumber = [](std::uint64_t seed) {
        // Each call builds a new game, so equal numbers can come only from the seed.
        return TestGame("Turns", 2, {.seed = seed}).random.Next();
    };
    EXPECT_EQ(firstNumber(7), firstNumber(7));
    EXPECT_NE(firstNumber(7), firstNumber(8));

    TestGame game("Turns", 2);
    EXPECT_THROW(game.Tap("InGame/Sets"), std::runtime_error);
    EXPECT_THROW(game.At<Camera>("InGame"), std::runtime_error);
    // One second is too short for a whole game, so the wait gives up by throwing.
    EXPECT_THROW(game.RunUntil([&] { return game.host.hasEnded; }, 1), std::runtime_error);
}

} // namespace Ostrevan::Samples
