#include "frames/GameInfo.h"
#include "frames/TestGame.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared::NPlayers;
using Ostrevan::Brisolas::Game::TestGame;

TEST(Bare, IsKnownToTheMenus) {
    World world;
    services->answers.Tell("device.language it");
    const auto* record = Ostrevan::Brisolas::Main::gameCatalogue->Find("Bare");
    ASSERT_TRUE(record);
    EXPECT_EQ(record->title.GetStringaTradotta(), "Dieci tocchi");
    EXPECT_TRUE(record->Supports(TEAM_MATCH) && !record->Supports(5) && !record->includeInRelease);
}

TEST(Bare, TenPressesWin) {
    TestGame game("Bare", 2);
    game.RunFor(0.6f);
    for (int i = 0; i < 9; ++i) game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_FALSE(game.host.hasEnded);
    game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_TRUE(game.host.hasEnded);
    EXPECT_EQ(game.host.places.at(0).first, Player::BLUE);
}

TEST(Bare, HandsFinishItForEveryCount) {
    for (const int players : {1, 2, 3, 4, TEAM_MATCH}) {
        TestGame game("Bare", players);
        game.LetHandsPlay("Bare", 60);
        EXPECT_TRUE(game.host.hasEnded) << players;
    }
}
