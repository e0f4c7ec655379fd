/*
 * Steers RED onto a berry with a finger on the stick, and checks that the point goes to RED alone.
 */
#include "frames/TestGame.h"
#include "games/samples/berries/BerriesController.h"

namespace Ostrevan::Brisolas::Berries {

TEST(Berries, WhoWalksOverOneHasIt) {
    TestGame game("Berries", 2);
    auto& rules = game.At<BerriesController>();
    rules.ripenSeconds = 100;
    game.RunUntil([&] { return rules.canTap(); });
    // Clears what Ripen has already put out, so that the berry two units above RED is the one
    // picked.
    rules.berries->DisattivaTutti();
    const Object& berry = *rules.berries->Istanzia(game.At("RED").Position() + Vec3(0, 2, 0));
    input->Press(1, ScreenPoint(game.At("InGame/Seats/RED/Joystick/Stick"), {0, 110})); // up
    game.RunUntil([&] { return !berry.IsActive(); }, 2);
    input->Release(1);
    EXPECT_EQ(rules.GetPlayerScore(Player::RED), 1);
    EXPECT_EQ(rules.GetPlayerScore(Player::BLUE), 0);
}

} // namespace Ostrevan::Brisolas::Berries
