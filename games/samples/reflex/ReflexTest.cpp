/*
 * RED presses in the dark and then first on green, but its button is off; GREEN, next in line,
 * takes the point, and BLUE finds the light out.
 */
#include "frames/TestGame.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared::NPlayers;
using Ostrevan::Brisolas::Game::TestGame;

TEST(Reflex, WhoPressesTooEarlySitsTheRoundOut) {
    TestGame game("Reflex", 3);
    game.RunFor(0.6f);
    game.Tap("InGame/Seats/RED/Button");
    game.RunUntil([&] { return game.game.Find("Green")->IsActive(); });
    for (const std::string seat : {"RED", "GREEN", "BLUE"}) game.Tap("InGame/Seats/" + seat + "/Button");
    EXPECT_EQ(game.host.scores().Get(Player::RED), 0);
    EXPECT_EQ(game.host.scores().Get(Player::GREEN), 1);
    EXPECT_EQ(game.host.scores().Get(Player::BLUE), 0);
}
