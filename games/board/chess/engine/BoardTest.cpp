/*
 * Checks the chess engine from the outside: leaf counts against known figures, the agreement of
 * board array, bitboards and hash after moves, the events a move fires, and the reading and
 * writing of positions, bitboards and moves. Most tests build a board from a text, play on it and
 * compare what it then holds. A recursive walk does the deeper checks, and a recording event
 * handler turns the events of a move into one string that can be compared.
 */
#include "games/board/chess/engine/LeafCount.h"
#include "games/board/chess/engine/Move.h"
#include "games/board/chess/engine/TestingHelper.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Vazaziri::Chess2::Engine;
using Constants::IntegerIndexToAlgebraic;

namespace {

const std::string Start = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -";
const std::string Crowded = "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq -";
const std::string Promotions = "r3k2r/Pppp1ppp/1b3nbN/nP6/BBP1P3/q4N2/Pp1P2PP/R2Q1RK1 w kq -";

// Walks the game tree and looks at what every move must keep. The hash began with that of a saved state, so
// it stays as far from its definition as it was then.
void ExpectSoundMoves(Board& board, int depth, std::uint64_t distance) {
    // Both hashes change by the same bits in a move, so their XOR stays what it was at the root. A
    // failed ASSERT leaves only this call; the callers go on with their next move.
    ASSERT_EQ(board.ZobristHash ^ board.CalculateZobristHash(), distance);
    for (int square = 0; square < 64; ++square) {
        for (const int side : {Side::White, Side::Black})
            ASSERT_EQ(board.IsAttacked(square, side), board.IsAttacked(BitOf(square), side)) << square;
        for (int number = -6; number <= 6; ++number) {
            const Piece piece{std::int8_t(number)};
            // Piece::None never counts as standing anywhere, so its bitboard must stay empty even
            // though the array is full of it.
            const bool stands = piece != Piece::None && board.squareToPiece[square] == piece;
            ASSERT_EQ(board.PieceToBitboard[piece.Index()] >> square & 1, stands);
        }
    }
    if (depth == 0) return;
    // One copy serves all moves of this node: each is made from the same position, which is
    // restored after the deeper calls return and also after a refused move.
    const BoardState before = board.GetBoardState();
    for (const MoveWord move : board.GenerateMoves()) {
        ASSERT_TRUE(board.IsPseudoLegalMove(move));
        if (board.MakeMove(move))
            ExpectSoundMoves(board, depth - 1, distance);
        else
            ASSERT_EQ(board.ZobristHash, before.ZobristHash);
        board.RestoreState(before);
    }
}

// Writes one word for each event, with a space after it. A pawn that captures and promotes on b8
// gives "xb8 a7b8 qb8 ", so a wrong order shows as a different string.
struct Diary : EventHandler {
    std::string text;
    void OnCapturedPiece(int square) override { text += "x" + IntegerIndexToAlgebraic(square) + " "; }
    void OnMovePiece(int from, int to) override {
        text += IntegerIndexToAlgebraic(from) + IntegerIndexToAlgebraic(to) + " ";
    }
    void OnPromotion(int square) override { text += "q" + IntegerIndexToAlgebraic(square) + " "; }
};

} // namespace

// The published counts of these positions. Where pawns promote in the last move, three of the four published
// promotions are taken off, since a pawn always becomes a queen here.
TEST(ChessMoves, LeafCountsOfKnownPositions) {
    // Entry i holds the leaves after i + 1 moves. With promotions, 48 published ones are 12 pawn
    // moves with four choices each, so 36 come off and 264 becomes 228. This works only at the
    // first depth with promotions, since deeper down each missing choice would take its whole
    // subtree along.
    const struct {
        std::string position;
        std::vector<std::int64_t> leaves;
    } cases[] = {
        {Start, {20, 400, 8902, 197281, 4865609}},
        {Crowded, {48, 2039, 97862, 4085603 - 15172 / 4 * 3}},
        {"8/2p5/3p4/KP5r/1R3p1k/8/4P1P1/8 w - -", {14, 191, 2812, 43238, 674624}},
        {Promotions, {6, 264 - 48 / 4 * 3}},
        {"r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w - -", {46, 2079, 89890}},
    };
    for (const auto& [position, leaves] : cases) {
        // The same board is used for every depth, so a count that left it changed would spoil the
        // next one.
        Board board{BoardState(position)};
        for (std::size_t i = 0; i < leaves.size(); ++i) {
            EXPECT_EQ(CountLeaves(board, int(i) + 1), leaves[i])
                << position << " after " << i + 1 << " moves";
        }
    }
}

TEST(ChessMoves, KeepPiecesAndHashInStep) {
    for (const std::string& position : {Crowded, Promotions}) {
        Board board{BoardState(position)};
        ASSERT_EQ(board.ZobristHash, BoardState(position).ZobristHash);
        ExpectSoundMoves(board, 2, board.ZobristHash ^ board.CalculateZobristHash());
    }
    // No position of a real opening has the hash of another.
    Board board;
    EXPECT_NO_THROW(TestingHelper::MakeSomeMoves(board));
    EXPECT_EQ(board.ToString(), "r3k2r/pb2qpbp/1pn1pnp1/2PpP3/2B2B2/2N2N2/PPPQ1PPP/R3K2R w KQkq - 0 1");
    EXPECT_THROW(TestingHelper::MakeSomeMoves(board), std::logic_error); // e2 is empty now
    // Two boards at the start position differ in hash because each has keys of its own. Hashes can
    // be compared only within one board.
    EXPECT_NE(Board().ZobristHash, Board().ZobristHash);
}

TEST(ChessMoves, AreToldInTheOrderTheyAreShown) {
    // An empty `told` means that the move must be refused, and that nothing may be reported for
    // it. In the en passant case the capture is told for d5, where the pawn stands, and not for
    // d6, where the capturing pawn arrives.
    const struct {
        std::string position, move, told;
    } cases[] = {
        {Start, " e2e4 ", "e2e4 "},
        {"r3k2r/8/8/8/8/8/8/R3K2R w KQkq -", "e1g1", "e1g1 h1f1 "},
        {"r3k2r/8/8/8/8/8/8/R3K2R b KQkq -", "e8c8", "e8c8 a8d8 "},
        {"4k3/8/8/3pP3/8/8/8/4K3 w - d6", "e5d6", "xd5 e5d6 "},
        {"1r2k3/P7/8/8/8/8/8/4K3 w - -", "a7b8n", "xb8 a7b8 qb8 "}, // whatever the fifth letter says
        {Start, "e2e5", ""},                                        // not a pawn's move
        {Start, "e7e5", ""},                                        // not White's piece
        {Start, "e4e5", ""},                                        // no piece
    };
    for (const auto& [position, move, told] : cases) {
        Board board{BoardState(position)};
        Diary diary;
        board.eventHandler = &diary;
        // Without this flag the diary is not meant to hear of the move, even with a handler set.
        board.fireEvents = true;
        EXPECT_EQ(board.MakeUserMove(move), !told.empty()) << move;
        EXPECT_EQ(diary.text, told);
    }
    EXPECT_THROW(Board().MakeUserMove("e2"), std::out_of_range);
    EXPECT_THROW(Board().MakeUserMove("e2e9"), std::out_of_range);
    EXPECT_THROW(Board().GetValidMovesForPiece(Piece::None, 28, 0), std::invalid_argument);
    EXPECT_FALSE(Board().MakeMove(InvalidMove));
    // Only from home does a king that moves two squares castle.
    EXPECT_EQ(Board(BoardState("4k3/8/8/8/3K4/8/8/8 w - -")).EncodeMove("d4f4") & LS4BMask, 0);
}

// The turn can pass without a move. A pawn must not then capture its own neighbour in passing.
TEST(ChessMoves, NoCaptureInPassingAfterTheTurnIsGivenBack) {
    Board board;
    // The double step leaves e3 as the en passant square. If it outlived the change of turn, d2e3
    // would pass for a capture, though e3 is empty.
    ASSERT_TRUE(board.MakeUserMove("e2e4"));
    board.SetSideToMove(Side::White);
    // A board from the default constructor starts with its hash equal to the definition, so no
    // distance is needed here as it is for boards read from a text.
    EXPECT_EQ(board.ZobristHash, board.CalculateZobristHash());
    EXPECT_FALSE(board.MakeUserMove("d2e3"));
}

TEST(ChessPositions, AreReadAndWritten) {
    Board board;
    ASSERT_TRUE(board.MakeUserMove("e2e4"));
    EXPECT_EQ(board.ToString(), "rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR w KQkq - 0 1");
    // The base class std::logic_error covers both kinds of failure: std::invalid_argument from the
    // reader itself, and std::out_of_range from the square name z9.
    for (const char* broken :
         {"", "8/8/8/8/8/8/8/8", "8/8/8/8/8/8/8 w - -", "9/8/8/8/8/8/8/8 w - -", "8/8/8/8/8/8/8/7kk w - -",
          "8/8/8/8/8/8/8/7x w - -", "8/8/8/8/8/8/8/8/8 w - -", "4k3/8/8/8/8/8/8/4K3 w K -",
          "4k3/8/8/8/8/8/8/4K3 w - e6", "4k3/8/8/8/8/8/8/4K3 w - z9"})
        EXPECT_THROW(BoardState{broken}, std::logic_error) << broken;
}

TEST(ChessBitboards, AreScannedAndDrawn) {
    using namespace BitHelper;
    for (int low = 0; low < 64; ++low) {
        for (int high = low; high < 64; ++high) {
            const Bitboard set = BitOf(low) | BitOf(high);
            ASSERT_EQ(GetLeastSignificant1BitIndex2(set), low);
            ASSERT_EQ(GetMostSignificant1BitIndex2(set), high);
            ASSERT_EQ(GetMostSignificant1Bit(set), BitOf(high));
            // The two masks must overlap in as many squares as the run from low to high has, both
            // ends included: 2 and 5 give 4.
            ASSERT_EQ(GetNumberOfSetBits(GetLeastSignificant1BitMask(set) & GetMostSignificant1BitMask(set)),
                      high - low + 1);
        }
    }
    // The bishop stands on b1 and the only occupied square is e4. Its attacks are a2, c2, d3 and
    // e4: the blocker is included, and f5 behind it is not. The drawing starts with rank 8.
    EXPECT_EQ(TestingHelper::BitboardToBoardString(Board::GetBishopAttacks(BitOf(28), 1)),
              "00000000\n00000000\n00000000\n00000000\n00001000\n00010000\n10100000\n00000000");
    EXPECT_THROW(TestingHelper::BinaryToBoardString(std::string(63, '0')), std::invalid_argument);
}

TEST(ChessMoves, AreReadIntoRecords) {
    Move move(Side::Black, "a2b1n");
    EXPECT_EQ(move.PromotedPiece, Piece::BlackKnight);
    // a2 is 8 and b1 is 1, which makes 2049. The key holds the two squares, not the promotion.
    EXPECT_EQ(move.HashKey, 8 * 256 + 1);
    EXPECT_EQ(move.ToString(), "a2b1");
    // Set reuses the record, so nothing of the earlier promotion may remain.
    move.Set(Side::White, "e2e4");
    EXPECT_FALSE(move.IsPawnPromotion);
    EXPECT_THROW(move.Set(Side::White, "e7e8k"), std::invalid_argument);
    EXPECT_THROW(move.Set(Side::White, "e7"), std::out_of_range);
}
