/*
 * Plays matches through TestGame and checks the board, the turn and the scores that result. Match
 * sets up a board from text, moves by tapping spaces and writes rows back in the same notation, so
 * expected boards read like the ones set up. Each move waits until the next turn opens or the
 * match has ended, so a chain has settled before anything is compared.
 */
#include "frames/TestGame.h"
#include "games/board/collapse/CollapseController.h"

namespace Ostrevan::NPlayers::Collapse {

// A match at RED's turn. A board is written from its top left, five spaces a row: "r3 .. b1 / g2".
struct Match : TestGame {
    CollapseController& rules = At<CollapseController>();

    // Writes the pieces straight onto the spaces, so the turn stays RED's. With a board given,
    // everyone counts as having placed a first piece, and taps raise pieces from the start.
    explicit Match(int players, std::string_view board = "") : TestGame("Collapse", players) {
        WaitForTurn();
        rules._currentPlayerTurn = Player::RED;
        if (!board.empty()) rules._playersWithFirstPiece = rules.gameView()->GetPlayersPlaying();
        std::size_t row = 0, column = 0;
        // A space takes two characters and a blank, a slash one and a blank. In "r3 .. b1 / g2"
        // the steps are 0, 3, 6, 9 and 11, and g2 lands in row 1, column 0, which is index 5.
        for (std::size_t i = 0; i < board.size(); i += board[i] == '/' ? 2 : 3) {
            if (board[i] == '/') {
                ++row, column = 0;
                continue;
            }
            const Space space = rules._boardSpaces[row * 5 + column++];
            if (board[i] == '.') continue;
            const auto owner = Player(LETTERS.find(board[i]));
            rules.CreateFirstBoardPiece(space, owner);
            space->SetPieceNumber(board[i + 1] - '0');
        }
    }

    // A move that ends the match opens no further turn, hence the second condition.
    void WaitForTurn() {
        RunUntil([&] { return rules._gameInput->_inputIsActive || host.hasEnded; });
    }
    void Move(std::size_t index) {
        Tap(ScreenPoint(rules._boardSpaces[index]->object));
        WaitForTurn();
    }
    std::string Row(std::size_t row) const {
        std::string text;
        for (std::size_t column = 0; column < 5; ++column) {
            const Space& space = rules._boardSpaces[row * 5 + column];
            if (column > 0) text += ' ';
            if (space->PieceIsEmpty())
                text += "..";
            else
                text += LETTERS[std::size_t(space->PiecePlayer())] + std::to_string(space->PieceNumber());
        }
        return text;
    }

    static constexpr std::string_view LETTERS = " rbgy"; // by the number of the seat
};

TEST(Collapse, TheFirstMovePlacesAndOnlyOwnPiecesGrow) {
    Match match(2);
    // BLUE's tap on the taken 0 is refused, as are RED's on BLUE's 4 and on the empty 2, which
    // leaves RED to move.
    for (const std::size_t index : {0u, 0u, 4u, 4u, 2u}) match.Move(index);
    EXPECT_EQ(match.Row(0), "r3 .. .. .. b3");
    EXPECT_EQ(match.rules._currentPlayerTurn, Player::RED);
    match.Move(0);
    EXPECT_EQ(match.Row(0), ".. r1 .. .. b3");
    EXPECT_EQ(match.Row(1), "r1 .. .. .. ..");
    EXPECT_EQ(match.rules.GetPlayerScore(Player::RED), 2);
}

TEST(Collapse, AFingerThatLandsBeforeATurnOpensMakesNoMoveInIt) {
    Match match(2, "r3 b1 .. .. b2");
    const auto at = [&](std::size_t space) { return ScreenPoint(match.rules._boardSpaces[space]->object); };
    match.Tap(at(0));
    match.RunFor(0.1f);
    // This finger goes down while the chain is running and lifts after BLUE's turn has opened;
    // only the fresh tap below counts.
    input->Press(1, at(4));
    match.WaitForTurn();
    input->Release(1);
    match.RunFor(0.1f);
    EXPECT_EQ(match.rules._currentPlayerTurn, Player::BLUE);
    match.Move(4);
    EXPECT_EQ(match.rules._currentPlayerTurn, Player::RED);
}

// The bursts at 1 and 5 both hit the b3 at 6. It bursts once, giving one piece each to 1, 2's
// neighbour 7, 5 and 11.
TEST(Collapse, APieceThatIsHitTwiceBurstsOnce) {
    Match match(2, "r3 b3 .. .. b1 / b3 b3");
    match.Move(0);
    EXPECT_EQ(match.Row(0), "r2 r1 r1 .. b1");
    EXPECT_EQ(match.Row(1), "r1 .. r1 .. ..");
    EXPECT_EQ(match.rules._currentPlayerTurn, Player::BLUE);
}

TEST(Collapse, AFlightToASpaceThatHasBurstLandsAsOne) {
    Match match(2, "r3 r3 .. .. b1");
    // Space 0 is set off just before the tap on 1, so its piece is still flying to 1 when that
    // space bursts.
    match.rules.UpgradeBoardPiece(match.rules._boardSpaces[0]);
    match.Move(1);
    EXPECT_EQ(match.Row(0), "r1 r1 r1 .. b1");
}

TEST(Collapse, WhoIsOutIsSkipped) {
    Match match(4, "r3 y1 .. g1 b1");
    match.Move(0);
    EXPECT_EQ(match.rules._currentPlayerTurn, Player::BLUE);
}

TEST(Collapse, LaterLosersRankHigherButBelowAWinnerWithTwoPieces) {
    Match match(4, "r3 y1 / b1");
    // GREEN is out beforehand; the burst then takes YELLOW's piece at 1 and BLUE's at 5, so RED's
    // two pieces have to be lifted to 3.
    match.rules._playersThatLost = {Player::GREEN};
    match.Move(0);
    long long score = 3;
    for (const Player player : {Player::RED, Player::BLUE, Player::YELLOW, Player::GREEN})
        EXPECT_EQ(match.rules.GetPlayerScore(player), score--);
    EXPECT_EQ(match.host.places.at(0).first, Player::RED);
}

TEST(Collapse, TheComputerFollowsItsRules) {
    const struct {
        const char* board;
        Difficulty difficulty;
        std::size_t choice;
    } cases[] = {
        {"b1 b3 b3 r3", Difficulty::Easy, 1},
        {"b3 r3 .. b3 r3 / .. .. .. .. r3", Difficulty::Medium, 3}, // the longer chain
        {"b3 b2 .. b1 r1", Difficulty::Medium, 1},
        {"b3 b2 .. b1 r1", Difficulty::Hard, 3}, // at the front
        {"b2 r3 .. b1", Difficulty::Hard, 3},    // never beside a 3
    };
    for (const auto& each : cases) {
        Match match(2, each.board);
        // Replaces the difficulty that the match itself configured with the one of the case.
        match.rules._gameCPU->ConfigureCPU(match.rules._boardSpaces, each.difficulty);
        EXPECT_TRUE(match.rules._gameCPU->SelectBoardSpaceToPlay() == match.rules._boardSpaces[each.choice])
            << each.board;
    }
}

} // namespace Ostrevan::NPlayers::Collapse
