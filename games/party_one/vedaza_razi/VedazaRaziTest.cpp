// The game's own rules. That it ends, and is deterministic, is check_game's to test.
#include "frames/TestGame.h"
#include "games/party_one/vedaza_razi/VedazaRaziController.h"

namespace Ostrevan::Brisolas::VedazaRazi {

TEST(VedazaRazi, TenPressesWin) {
    TestGame game("VedazaRazi", 2);
    game.RunUntil([&] { return game.At<VedazaRaziController>().canTap(); });
    for (int i = 0; i < 9; ++i) game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_FALSE(game.host.hasEnded);
    game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_TRUE(game.host.hasEnded);
    EXPECT_EQ(game.host.places.at(0).first, Player::BLUE);
}

} // namespace Ostrevan::Brisolas::VedazaRazi
