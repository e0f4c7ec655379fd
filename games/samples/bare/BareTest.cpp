// The game's own rules. That it ends, and is deterministic, is check_game's to test.
#include "frames/TestGame.h"
#include "games/samples/bare/BareController.h"

namespace Ostrevan::Brisolas::Bare {

TEST(Bare, TenPressesWin) {
    TestGame game("Bare", 2);
    game.RunUntil([&] { return game.At<BareController>().canTap(); });
    for (int i = 0; i < 9; ++i) game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_FALSE(game.host.hasEnded);
    game.Tap("InGame/Seats/BLUE/Button");
    EXPECT_TRUE(game.host.hasEnded);
    EXPECT_EQ(game.host.places.at(0).first, Player::BLUE);
}

} // namespace Ostrevan::Brisolas::Bare
