// The game's own rules. That it ends, and is deterministic, is check_game's to test.
#include "frames/TestGame.h"
#include "games/party_one/solitaire/SolitaireController.h"

namespace Ostrevan::Brisolas::Solitaire {

TEST(Solitaire, TenPressesWin) {
    TestGame game("Solitaire", 2);
    game.RunUntil([&] { return game.At<SolitaireController>().canTap(); });
    for (int i = 0; i < 9; ++i) game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_FALSE(game.host.hasEnded);
    game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_TRUE(game.host.hasEnded);
    EXPECT_EQ(game.host.places.at(0).first, Player::BLUE);
}

} // namespace Ostrevan::Brisolas::Solitaire
