/*
 * Plays the real scene through touches and direct calls, and checks chains of boxes, resting hands
 * and the computer's choices. Page starts a match for two and waits until a line may be drawn; its
 * helpers find lines by row and column and lay out positions in advance. Lines laid out in this
 * way skip the touch, so they book no change of turn.
 */
#include "frames/TestGame.h"
#include "games/party_one/dots_boxes/DotsBoxesController.h"

namespace Ostrevan::Brisolas::DotsBoxes {
namespace {

struct Page : TestGame {
    DotsBoxesController& rules = At<DotsBoxesController>();

    Page() : TestGame("DotsBoxes", 2) { AwaitTurn(); }
    void AwaitTurn() {
        RunUntil([&] { return rules._gameInput->_inputIsActive; });
    }
    BoardLine& Across(int row, int column) { return *rules._lines.at(row * 5 + column); }
    BoardLine& Upright(int row, int column) { return *rules._lines.at(30 + row * 6 + column); }
    // The top row's first boxes, each with a top and a bottom.
    void DrawCorridor(int length) {
        for (int column = 0; column < length; ++column)
            for (const int row : {0, 1}) Across(row, column).LineIsCompleted({});
    }
    void Draw(const BoardLine& line) {
        Tap(ScreenPoint(line.object));
        // Lets the touch close the input first, or AwaitTurn would be content with the turn that
        // is just ending.
        RunFor(0.05f);
        AwaitTurn();
    }
};

TEST(DotsBoxes, ALineThatClosesBoxesTakesTheirChainAndKeepsTheTurn) {
    struct Case {
        std::vector<int> ends; // upright lines of the corridor that are there
        int drawn, boxes;
    };
    // The corridor has four boxes. With no upright there, the drawn one is just a third side. With
    // upright 0, upright 1 closes the first box, and 2, 3 and 4 follow. With 0 and 2, upright 1
    // closes two boxes at once and the chain stops, as 2 is drawn already. With 0 and 4, upright 3
    // closes the last two together.
    for (const Case& c : {Case{{}, 0, 0}, Case{{0}, 1, 4}, Case{{0, 2}, 1, 2}, Case{{0, 4}, 1, 4}}) {
        Page page;
        page.DrawCorridor(4);
        for (const int column : c.ends) page.Upright(0, column).LineIsCompleted({});
        const Player mover = page.rules._currentPlayerTurn;
        page.Draw(page.Upright(0, c.drawn));
        EXPECT_EQ(page.rules.GetPunteggioGiocatore(mover), c.boxes);
        EXPECT_EQ(page.rules._currentPlayerTurn == mover, c.boxes > 0);
    }
}

TEST(DotsBoxes, AnyFingerDrawsWhereItLiftsButNoHandThatRests) {
    Page page;
    constexpr int finger = 7, palm = 8;
    const auto press = [&](int id, int row, int column) {
        input->Press(id, ScreenPoint(page.Across(row, column).object));
    };
    const auto linesAfterRelease = [&](int id) {
        input->Release(id);
        page.RunFor(0.05f);
        page.AwaitTurn();
        return std::ranges::count_if(page.rules._lines, &BoardLine::IsCompleted);
    };
    press(finger, 2, 0);
    page.RunFor(0.7f);
    press(palm, 4, 4); // does not take the finger's turn away
    page.RunFor(0.1f);
    input->Move(finger, ScreenPoint(page.Across(2, 1).object));
    EXPECT_EQ(linesAfterRelease(finger), 1);
    EXPECT_TRUE(page.Across(2, 1).IsCompleted());
    EXPECT_EQ(linesAfterRelease(palm), 1);

    press(palm, 4, 4); // the hand comes down on the glass with the finger
    press(finger, 3, 3);
    page.RunFor(0.1f);
    EXPECT_EQ(linesAfterRelease(finger), 2);
    EXPECT_EQ(linesAfterRelease(palm), 2);

    press(finger, 2, 4);
    input->Release(finger);
    page.RunFor(0.05f);
    press(palm, 4, 4); // lands after the move and is lifted in the next turn
    page.AwaitTurn();
    EXPECT_EQ(linesAfterRelease(palm), 3);

    press(palm, 4, 4); // and rests while its owner thinks
    page.RunFor(3);
    EXPECT_EQ(linesAfterRelease(palm), 3);

    page.DrawCorridor(1);
    page.Upright(0, 0).LineIsCompleted({});
    input->Press(finger, ScreenPoint(page.Upright(0, 1).object));
    page.Frame();
    input->Release(finger);
    page.RunFor(0.05f);
    press(finger, 3, 0); // who closes a box goes on, and may be quick
    page.AwaitTurn();
    // Three lines from before, three laid out, the one that closes the box and the quick one after
    // it.
    EXPECT_EQ(linesAfterRelease(finger), 8);
}

TEST(DotsBoxes, TheComputerClosesOrGivesAwayAsItsChancesSay) {
    for (const auto& [closes, boxes] : {std::pair{1.0f, 1}, {-1.0f, 0}}) {
        Page page;
        page.DrawCorridor(1);
        page.Upright(0, 0).LineIsCompleted({});
        // Gives the last box two sides, which makes it the one box that can be given away.
        for (const int row : {4, 5}) page.Across(row, 4).LineIsCompleted({});
        // Rolls lie between 0 and 1, so a chance of 1 succeeds and one of -1 fails. Avoiding at -1
        // gives a box away whenever none was closed.
        page.rules._gameCPU->ExecuteTurnSequence(closes, -1);
        EXPECT_EQ(page.rules._numberOfBoxesCompleted, boxes);
        EXPECT_EQ(page.rules._boxes.back()->NumberOfLinesCompleted(), 3 - boxes);
    }
}

TEST(DotsBoxes, TheComputerGivesNoBoxAwayWhileAnotherLineIsFree) {
    const auto hasTwo = [](const Ref<BoardBox>& box) { return box->NumberOfLinesCompleted() == 2; };
    const auto isSafe = [&](const BoardLine* line) {
        return !line->IsCompleted() && std::ranges::none_of(line->BoxConnections(), hasTwo);
    };
    for (int game = 0; game < 5; ++game) {
        Page page;
        TheWorld().random.Seed(game);
        // Turns are not awaited: the computer draws line after line until each open one touches a
        // box with two sides.
        while (std::ranges::any_of(page.rules._lines, isSafe)) {
            page.rules._gameCPU->ExecuteTurnSequence(1, 1);
            ASSERT_EQ(std::ranges::count(page.rules._boxes, 3, &BoardBox::NumberOfLinesCompleted), 0);
        }
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::DotsBoxes
