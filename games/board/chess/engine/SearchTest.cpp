/*
 * Tests the evaluation, the transposition table and the search. The main check compares the search
 * with TrueScore, a plain recursion without windows, table or killers, which must give the same
 * scores. The clocks set the depth: with Racing a search ends after depth 3, with Frozen it goes
 * on to depth 4. Positions are fixed or come from games played with a fixed seed, so a failure can
 * be repeated.
 */
#include "games/board/chess/engine/Search.h"
#include "games/board/chess/engine/Evaluation.h"

#include <algorithm>
#include <atomic>
#include <gtest/gtest.h>
#include <random>
#include <thread>

using namespace Ostrevan::Vazaziri::Chess2::Engine;
using namespace TranspositionTableEntryHelper;

namespace {

// Each move that was made is taken back before the next. A refused one is not, so this relies on
// MakeMove to leave the board as it was when it returns false.
std::vector<MoveWord> LegalMoves(Board& board) {
    std::vector<MoveWord> legal;
    const BoardState before = board.GetBoardState();
    for (const MoveWord move : board.GenerateMoves()) {
        if (!board.MakeMove(move)) continue;
        legal.push_back(move);
        board.RestoreState(before);
    }
    return legal;
}

// The score by its definition: every move looked at, nothing remembered, nothing cut short.
int TrueScore(Board& board, int depthLeft, int level = 0) {
    const BoardState before = board.GetBoardState();
    // Mate and stalemate are not looked for at a leaf, just as in the search, which goes straight
    // to the evaluation there.
    if (depthLeft == 0) {
        int best = Evaluation2::EvaluateFromPerspectiveOf(board, board.sideToMove);
        // Mirrors the (level + 1) % 2 that AlphaBetaTT passes on: a leaf on an even level may look
        // at one capture, a leaf on an odd level at none. If one changes, so must the other.
        if (level % 2 == 1) return best;
        for (const MoveWord capture : board.GenerateCaptureMoves()) {
            if (!board.MakeMove(capture)) continue;
            // The standing score is already in best, so a capture counts only if it improves on
            // it. After the capture the other side is to move, hence the minus.
            best = std::max(best, -Evaluation2::EvaluateFromPerspectiveOf(board, board.sideToMove));
            board.RestoreState(before);
        }
        return best;
    }
    const std::vector<MoveWord> moves = LegalMoves(board);
    // Adding the level makes a later mate less bad for the side that is mated: -99999998 on level
    // 2 against -100000000 on level 0.
    if (moves.empty()) return board.IsInCheck(board.sideToMove) ? level - 100000000 : 0;
    int best = Constants::NegativeInfinity;
    for (const MoveWord move : moves) {
        board.MakeMove(move);
        best = std::max(best, -TrueScore(board, depthLeft - 1, level + 1));
        board.RestoreState(before);
    }
    return best;
}

// No time ever passes, so the limit is not reached and the search goes on to MaxDepth.
AlphaBeta2::Clock Frozen() {
    return [] { return 0; };
}
// Each look at it finds a second gone.
AlphaBeta2::Clock Racing() {
    // IDASParallel looks once at the start and once after each depth from the third. The second
    // look is 1000 ms after the first, which meets the limit, so every search ends at depth 3,
    // also when one object runs several.
    return [seconds = 0]() mutable { return 1000 * seconds++; };
}

} // namespace

// Without Black's queen, White has 900 - 95 = 805. Black has -900 - 90 = -990: its places cost 5
// less than before, as the queen at home is no longer counted.
TEST(ChessEvaluation, CountsMaterialOfBothAndPlacesOfOne) {
    const struct {
        const char* position;
        int white, black;
    } cases[] = {
        {"rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -", -95, -95},
        {"rnb1kbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -", 805, -990},
        {"rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq -", -55, -95},
        // Queens with one minor piece each: the end game, where kings belong in the middle.
        {"3qk1n1/8/8/8/4K3/8/8/3Q2N1 w - -", 40 - 5 - 40, -30 - 5 - 40},
        {"4k3/8/8/8/Q7/8/8/4K3 w - -", 900 - 30, -900 - 30},
        {"4k3/8/8/8/7Q/8/8/4K3 w - -", 900 - 30 - 5, -900 - 30},
    };
    for (const auto& [position, white, black] : cases) {
        const Board board{BoardState(position)};
        EXPECT_EQ(Evaluation2::EvaluateFromPerspectiveOf(board, Side::White), white) << position;
        EXPECT_EQ(Evaluation2::EvaluateFromPerspectiveOf(board, Side::Black), black) << position;
    }
}

TEST(ChessTable, KeepsTheLastEntryOfAPlace) {
    TranspositionTable table;
    // A negative score and a different value in each field show that packing keeps the sign and
    // mixes no bits.
    const std::uint64_t deep = ComposeData(-5, 0x1234, 31, EntryTypeLowerBound);
    const std::uint64_t shallow =
        ComposeData(Constants::PositiveInfinity, InvalidMove, 0, EntryTypeUpperBound);
    EXPECT_EQ(std::tuple(GetScore(deep), GetBestMove(deep), GetDepthSearched(deep), GetEntryType(deep)),
              std::tuple(-5, 0x1234, 31, 2));
    // Two hashes that lie TableSize apart share a place. The later entry wins although it was
    // searched to depth 0 and the earlier to 31, and the loser must then be reported as absent,
    // not as its neighbour's data.
    const std::uint64_t hash = 0xFEDCBA9876543210, neighbour = hash + TranspositionTable::TableSize;
    EXPECT_FALSE(table.Retrieve(0).IsValid());
    table.Add({hash, deep});
    EXPECT_EQ(table.Retrieve(hash).Data, deep);
    EXPECT_FALSE(table.Retrieve(neighbour).IsValid());
    table.Add({neighbour, shallow});
    EXPECT_EQ(table.Retrieve(neighbour).Data, shallow);
    EXPECT_FALSE(table.Retrieve(hash).IsValid());
}

// Threads that write to one place at once may lose entries, but never mix them.
TEST(ChessTable, NeverMixesEntries) {
    TranspositionTable table;
    std::atomic<int> mixed = 0, found = 0;
    std::vector<std::thread> threads;
    for (int id = 1; id <= 4; ++id) {
        threads.emplace_back([&, id] {
            // Multiples of TableSize, so all four threads fight over one place.
            const std::uint64_t hash = id * TranspositionTable::TableSize;
            for (int i = 0; i < 100000; ++i) {
                const std::uint64_t data =
                    ComposeData(id * 1000000 + i, MoveWord(id), id, EntryTypeExactValue);
                table.Add({hash, data});
                const TranspositionTableEntry entry = table.Retrieve(hash);
                // Another thread has taken the place in the meantime, which is allowed.
                if (!entry.IsValid()) continue;
                ++found;
                // Only this thread writes this hash, and data is what it wrote last, so a valid
                // entry with anything else would be a mixture.
                mixed += entry.Data != data;
            }
        });
    }
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(mixed, 0);
    // Without this, a table that lost every entry would pass.
    EXPECT_GT(found, 0);
}

// The search must find the move of the right rank with its true score, whatever it skips, remembers or shares
// between threads.
void ExpectMoveOfRightRank(AlphaBeta2& search, Board board, std::uint8_t handicap) {
    // Needs a board with at least one legal move, since scores is indexed below, and a search with
    // the Racing clock, since depth 3 is expected. The board is a copy, so the caller's game is
    // not disturbed.
    const AlphaBeta2::Result found = search.IDASParallel(board, board.sideToMove, handicap);
    EXPECT_EQ(found.depth, 3);
    const BoardState before = board.GetBoardState();
    std::vector<int> scores;
    int scoreOfFound = 0;
    for (const MoveWord move : LegalMoves(board)) {
        board.MakeMove(move);
        // The root move has used up one depth, and level 0 begins after it, as in the search.
        scores.push_back(-TrueScore(board, found.depth - 1));
        board.RestoreState(before);
        if (move == found.move) scoreOfFound = scores.back();
    }
    std::sort(scores.begin(), scores.end(), std::greater());
    // The same rank as in RootAlphaBetaTTParallel: of 30 moves, handicap 128 takes index 15 and
    // 255 takes index 29, the last.
    EXPECT_EQ(found.score, scores[scores.size() * handicap / 256]) << board.ToString();
    // Only the score of the move is compared, so any of several equal moves will do.
    EXPECT_EQ(found.score, scoreOfFound) << board.ToString();
}

TEST(ChessSearch, PicksTheMoveOfTheRightRank) {
    AlphaBeta2 search(Racing());
    // Here the best score lies on the very edge of the window that is searched again.
    for (const char* position :
         {"2b1kbnr/2p1pppp/2n5/3q4/8/P1PP4/4PPPP/RNB1KBNR b - -", "3k3r/3bn3/1P5P/8/4P3/b4PP1/8/4K1NR b - -"})
        ExpectMoveOfRightRank(search, Board{BoardState(position)}, 0);
    // The seed is fixed, so the games are the same in each run.
    std::mt19937 chance(5);
    for (int game = 0; game < 6; ++game) {
        Board board;
        for (int ply = 0; ply < 40; ++ply) {
            const std::vector<MoveWord> moves = LegalMoves(board);
            if (moves.empty()) break;
            // Checks at most five positions a game, at plies 7, 15, 23, 31 and 39. Even games ask
            // for the best move, odd ones for a random rank.
            if (ply % 8 == 7)
                ExpectMoveOfRightRank(search, board, game % 2 == 0 ? 0 : std::uint8_t(chance()));
            board.MakeMove(moves[chance() % moves.size()]);
        }
    }
}

TEST(ChessSearch, RepeatsOnAnyNumberOfThreads) {
    AlphaBeta2 alone(Frozen(), {}, 1), many(Frozen(), {}, 8);
    Board board;
    for (int ply = 0; ply < 40; ++ply) {
        // Runs from 0 to 195, so moves of many ranks are compared, not just the best.
        const std::uint8_t handicap = ply * 5;
        const AlphaBeta2::Result found = alone.IDASParallel(board, board.sideToMove, handicap);
        const AlphaBeta2::Result again = many.IDASParallel(board, board.sideToMove, handicap);
        ASSERT_EQ(found.move, again.move);
        ASSERT_EQ(found.score, again.score);
        // Without a legal move the search still returns a result, and the refusal by MakeMove ends
        // the game.
        if (!board.MakeMove(found.move)) break;
    }
}

TEST(ChessSearch, TheSerialSearchAgreesWithTheParallelOne) {
    AlphaBeta2 search(Racing());
    for (const char* position :
         {"2b1kbnr/2p1pppp/2n5/3q4/8/P1PP4/4PPPP/RNB1KBNR b - -", "6k1/5ppp/8/8/8/8/8/K2R4 w - -"}) {
        Board board{BoardState(position)};
        const std::uint64_t hash = board.ZobristHash;
        const AlphaBeta2::Result parallel = search.IDASParallel(board, board.sideToMove, 0);
        // Searches to the depth that the parallel search reached; otherwise the scores could not
        // be compared.
        const AlphaBeta2::ScoredMove serial =
            search.IterativeDeepening(board, board.sideToMove, parallel.depth);
        // Both keep the first of equal moves: the serial search replaces its best only by a higher
        // score, the parallel one sorts stably.
        EXPECT_EQ(serial.move, parallel.move) << position;
        EXPECT_EQ(serial.score, parallel.score) << position;
        // The serial search works on this very board, so it must have taken back all its moves.
        EXPECT_EQ(board.ZobristHash, hash);
    }
}

// The pawn on d5 looks free to the queen only as long as the answer is out of sight.
TEST(ChessSearch, QuiescenceSeesAnExchangeToItsEnd) {
    Board board{BoardState("4k3/8/4p3/3p4/8/8/8/3QK3 w - -")};
    // The widest window, so that no score is cut off and both results are exact.
    const int standing = Evaluation2::EvaluateForWhite(board), wide = Constants::PositiveInfinity;
    // With one capture the count stops after the queen has taken, a pawn up.
    EXPECT_GT(AlphaBeta2::Quiescence_Limited(board, Side::White, -wide, wide, 1), standing);
    // Now the pawn on e6 takes back, which makes 100 - 900 = -800, so not capturing is better and
    // the standing score remains.
    EXPECT_EQ(AlphaBeta2::Quiescence(board, Side::White, -wide, wide), standing);
}

TEST(ChessSearch, EndsOfGames) {
    // The lone king's score is NegativeInfinity + 1 because it is mated one level below the root
    // move. Handicap 255 changes nothing there: 1 * 255 >> 8 is 0, the index of the only move.
    const struct {
        const char *position, *move;
        std::uint8_t handicap;
        int score;
    } cases[] = {
        {"6k1/5ppp/8/8/8/8/8/K2R4 w - -", "d1d8", 0, Constants::PositiveInfinity},    // mates at once
        {"7k/8/5K2/8/8/8/8/6Q1 b - -", "h8h7", 255, Constants::NegativeInfinity + 1}, // the only move
        {"8/8/8/8/8/8/p1q5/k2K4 w - -", "d1c2", 0, Constants::DrawScore},             // saved by a stalemate
        {"k7/8/1Q6/8/8/8/8/K7 b - -", nullptr, 0, Constants::NegativeInfinity},       // no move at all
    };
    AlphaBeta2 search(Frozen());
    for (const auto& [position, move, handicap, score] : cases) {
        const Board board{BoardState(position)};
        const AlphaBeta2::Result found = search.IDASParallel(board, board.sideToMove, handicap);
        EXPECT_EQ(found.depth, 4);
        // If no move is legal, the root returns the first generated one, with the score of a lost
        // position even in a stalemate.
        EXPECT_EQ(found.move, move ? board.EncodeMove(move) : board.GenerateMoves()[0]) << position;
        EXPECT_EQ(found.score, score) << position;
    }
}

TEST(ChessSearch, EndsAtOnceWhenCancelled) {
    const Board board;
    AlphaBeta2 search(Frozen());
    // Different delays let the stop fall into different stages of a search, or before the first.
    for (const int microseconds : {0, 100, 1000, 5000}) {
        std::stop_source leave;
        std::thread player([&] {
            std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
            leave.request_stop();
        });
        const auto find = [&] { return search.IDASParallel(board, board.sideToMove, 0, leave.get_token()); };
        while (!leave.stop_requested()) find(); // it is cancelled in the middle of one
        // The thread refers to leave, so it has to end before leave goes out of scope.
        player.join();
        // The token stays stopped, so a new search with it must not give a move either.
        EXPECT_EQ(find().move, InvalidMove);
    }
    // A cancelled search leaves the object fit for use: a default token never asks to stop.
    EXPECT_NE(search.IDASParallel(board, board.sideToMove, 0).move, InvalidMove);
}
