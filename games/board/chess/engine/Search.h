// Chooses the computer's move.
#pragma once

#include "games/board/chess/engine/Board.h"
#include "games/board/chess/engine/Table.h"

#include <functional>
#include <stop_token>

namespace Ostrevan::Vazaziri::Chess2::Engine {

// Looks a little deeper each time, until the deepest depth is done or the time is up. One search at a time;
// it shares out the moves of the position to several threads. However these run, its answer is the same:
// every shortcut keeps the score of the chosen move exact, and equal moves stay in the order of the board.
class AlphaBeta2 {
public:
    static constexpr int MinDepth = 2, MaxDepth = 4;
    // Looked at after each depth from the third, so a search may take longer.
    static constexpr int TimeLimitInMilliseconds = 1000;
    // Scores are in hundredths of a pawn, as the side to move sees them.
    static constexpr int NegativeInfinity = -100000000, PositiveInfinity = 100000000, DrawScore = 0;

    using Clock = std::function<std::int64_t()>; // in milliseconds, asked on the thread that searches
    using Log = std::function<void(const std::string&)>;

    struct Result {
        MoveWord move = InvalidMove; // stays so if there is no legal move or the search was cancelled
        int depth = 0;
        std::int64_t milliseconds = 0;
        int score = NegativeInfinity;
    };

    // Leaves two processor cores to the rest of the app.
    static int DefaultParallelDegree();

    explicit AlphaBeta2(Clock clock, const Log& info = {}, int parallelDegree = DefaultParallelDegree());

    // A move for the side to move: with handicap 0 the best, with 255 about the worst. `stop` ends the search
    // at once, from any thread.
    Result IDASParallel(const Board& board, std::uint8_t handicap, const std::stop_token& stop = {});

private:
    struct ScoredMove {
        MoveWord move = InvalidMove;
        int score = NegativeInfinity;
    };

    ScoredMove RootAlphaBetaTTParallel(const Board& board, int depth, int alpha, int beta,
                                       std::uint8_t handicap, const std::stop_token& stop);

    Clock clock_;
    int parallelDegree_;
    TranspositionTable transpositionTable_;
    std::uint64_t nextKeySeed_ = 0;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
