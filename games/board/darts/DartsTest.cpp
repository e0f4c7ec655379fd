/*
 * Plays darts in the test game and checks scores, turns, the note, the win, which presses count,
 * the view after a change of screen size, the knob and the computer's aim. Ready runs the game
 * until taps are accepted, and Throw builds on it to make a full throw at a chosen point.
 */
#include "frames/TestGame.h"
#include "frames/seats/GameButtonView.h"
#include "games/board/darts/ControllerDarts.h"

namespace Ostrevan::NPlayers::Darts {

static ControllerDarts& Ready(TestGame& game) {
    auto& darts = game.At<ControllerDarts>();
    game.RunUntil([&] { return darts.canTap(); });
    return darts;
}

// A throw takes two presses, first across and then up. The value is set right before its press, so
// the moving knob has no time to spoil the aim.
static void Throw(TestGame& game, Vec2 at) {
    Ready(game)._horizontalSlider->SetValue(at.x);
    Ready(game).OnInputDirection();
    Ready(game)._verticalSlider->SetValue(at.y);
    Ready(game).OnInputDirection();
    // The note goes about 1.2 seconds after it appears, so 1.1 seconds after the press it is still
    // there to be checked.
    game.RunFor(1.1f);
}

TEST(Darts, ADartCountsDownUnlessItIsWorthTooMuch) {
    // The throws score 20, 60, 12, 3 and 25, then miss. The last is worth 60 with 40 left, so the
    // 40 stays.
    const struct {
        Vec2 at;
        int before, after;
    } throws[] = {{{0, 0.7f}, 301, 281},  {{0, 0.54f}, 301, 241}, {{0.89f, 0}, 301, 289},
                  {{0, -0.3f}, 301, 298}, {{0.14f, 0}, 301, 276}, {{0.9f, 0.9f}, 301, 301},
                  {{0, 0.54f}, 40, 40}};
    TestGame game("Darts", 2);
    for (const auto& [at, before, after] : throws) {
        auto& darts = Ready(game);
        const Player seat = darts.CurrentPlayer();
        // Sets the score afresh, so no row depends on the throws before it.
        darts.UpdatePlayerScore(seat, before, false);
        Throw(game, at);
        EXPECT_EQ(darts.GetPlayerScore(seat), after);
        EXPECT_EQ(darts._voidNote->object.IsActive(), before == 40);
        EXPECT_NE(Ready(game).CurrentPlayer(), seat);
    }
    // The text outlasts the note's being hidden, so the last row can still be read here.
    EXPECT_EQ(Ready(game)._voidNote->sum->text, "60 > 40");
    // Seven throws were made, yet two darts remain in the scene.
    EXPECT_EQ(game.game.AllInChildren<Dart>().size(), 2u);
}

TEST(Darts, ExactlyZeroWinsAndTheMedalsGoByPointsMade) {
    TestGame game("Darts", 3);
    auto& darts = Ready(game);
    const Player seat = darts.CurrentPlayer();
    // The centre is worth 50, which brings the score to exactly 0.
    darts.UpdatePlayerScore(seat, 50, false);
    Throw(game, {0, 0});
    game.RunUntil([&] { return !game.host.places.empty(); });
    EXPECT_EQ(game.host.places.at(0).first, seat);
    EXPECT_EQ(darts.GetPlayerScore(seat), 301);
}

TEST(Darts, PressesOutOfTurnOrInTheDetailViewDoNothing) {
    TestGame game("Darts", 2);
    auto& darts = Ready(game);
    // This is the seat that is not on turn, so the knob must keep moving.
    darts.OnInputDirection(darts.CurrentPlayer() == Player::RED ? Player::BLUE : Player::RED);
    EXPECT_TRUE(darts._horizontalSlider->IsPlaying());
    game.Tap("InGame/Zoom");
    game.RunFor(0.3f);
    EXPECT_FALSE(darts._horizontalSlider->IsPlaying());
    const Bottone& button = *game.host.ButtonViewOf(darts.CurrentPlayer())->bottone;
    EXPECT_FALSE(button.IsAttivo());
    // A press with the detail view open. That it changed nothing shows once the view is closed and
    // the knob moves again.
    darts.OnInputDirection();
    game.Tap("InGame/Zoom");
    game.RunFor(0.3f);
    EXPECT_TRUE(darts._horizontalSlider->IsPlaying());
    EXPECT_TRUE(button.IsAttivo());

    darts.OnInputDirection();
    Ready(game);
    game.Tap("InGame/Zoom");
    // The turn passes while the detail view is open, which must not block the next seat.
    darts.NextPlayer();
    Ready(game).OnInputDirection();
    EXPECT_FALSE(darts._horizontalSlider->IsPlaying()) << "the next seat's press counts";
}

TEST(Darts, APressCountsAtOnceButNoThumbThatLayThere) {
    TestGame game("Darts", 2);
    game.host.LetBegin(Player::RED);
    const Vec2 button = ScreenPoint(game.host.ButtonViewOf(Player::RED)->object);
    for (const int finger : {2, -1}) input->Press(finger, button); // the mouse, too
    input->Press(Key::Enter);
    const DartsSlider& slider = *Ready(game)._horizontalSlider;
    game.Frame(); // they lie there in the turn
    // The presses began before the turn was ready, so letting go within it must not count either.
    for (const int finger : {2, -1}) input->Release(finger);
    input->Release(Key::Enter);
    game.Frame();
    EXPECT_TRUE(slider.IsPlaying());
    game.Tap(button);
    EXPECT_FALSE(slider.IsPlaying());
}

TEST(Darts, WhoAimsSeesTheWholeBoardAlsoOnceThePhoneIsFolded) {
    TestGame game("Darts", 2);
    drawing->SetScreenSize(1812, 2176);
    const auto& darts = Ready(game);
    drawing->SetScreenSize(904, 2316);
    game.RunFor(0.6f);
    // These are the left and right ends of the aiming range. Viewport x runs from 0 to 1 across
    // the screen, so both have to fall between.
    for (const float side : {-1.0f, 1.0f}) {
        const float x = darts._camera->WorldToViewport(darts.GetTargetPoint(side, 0)).x;
        EXPECT_GT(x, 0);
        EXPECT_LT(x, 1);
    }
}

TEST(Darts, AKnobFarPastItsEndComesBack) {
    TestGame game("Darts", 2);
    DartsSlider& slider = *Ready(game)._horizontalSlider;
    slider.SetValue(1.2f);
    game.RunFor(0.5f);
    EXPECT_LT(slider.Value(), 1);
}

TEST(Darts, TheComputerAimsAtTheBestFieldThatFits) {
    TestGame game("Darts", 1, {.difficulty = Difficulty::Hard});
    auto& darts = Ready(game);
    // With 59 left the best fit is 57, three times 19. With 23 left it is 22, twice 11, as no
    // field is worth 23.
    for (const auto& [left, wanted] : {std::pair{301, 60}, {59, 57}, {23, 22}, {1, 1}}) {
        const Vec2 point = darts._bot->GetPoint(left);
        EXPECT_EQ(darts.GetColliderScore(point.x, point.y), wanted);
    }
}

} // namespace Ostrevan::NPlayers::Darts
