#include "frames/TestGame.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared::NPlayers;
using Ostrevan::Brisolas::Game::TestGame;

TEST(Turns, HandsFinishItForEveryCount) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH}) {
        SCOPED_TRACE(players);
        TestGame game("Turns", players, Difficulty::Medium, players == 2);
        game.LetHandsPlay("Turns", 60);
        EXPECT_TRUE(game.host.hasEnded);
        EXPECT_EQ(game.host.singleEnd.has_value(), players == 1);
        EXPECT_GE(game.host.scores().Get(Player::RED), 3);
    }
}
