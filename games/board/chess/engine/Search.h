// Chooses the computer's move.
#pragma once

#include "games/board/chess/engine/Board.h"
#include "games/board/chess/engine/Table.h"

#include <functional>
#include <span>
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

    using Clock = std::function<std::int64_t()>; // in milliseconds, asked on the thread that searches
    using Log = std::function<void(const std::string&)>;

    // Without a legal move the score is NegativeInfinity, and the move is not one to make.
    struct ScoredMove {
        MoveWord move = InvalidMove;
        int score = Constants::NegativeInfinity;
    };
    struct Result {
        MoveWord move = InvalidMove; // stays so if the search was cancelled
        int depth = 0;
        std::int64_t milliseconds = 0;
        int score = Constants::NegativeInfinity;
    };

    // Leaves two processor cores to the rest of the app.
    static int DefaultParallelDegree();

    explicit AlphaBeta2(Clock clock, const Log& info = {}, int parallelDegree = DefaultParallelDegree());

    // In all that follows, `side` is the side to move on `board`.

    // With handicap 0 the best move, with 255 about the worst. `stop` ends the search at once, from any
    // thread.
    Result IDASParallel(const Board& board, int side, std::uint8_t handicap,
                        const std::stop_token& stop = {});
    // One depth of it.
    ScoredMove RootAlphaBetaTTParallel(const Board& board, int side, int depth, int alpha, int beta,
                                       std::uint8_t handicap, const std::stop_token& stop = {});

    // The best move, found on this thread and on the board itself, without a time limit.
    ScoredMove IterativeDeepening(Board& board, int side, int depth);
    ScoredMove RootAlphaBetaTT(Board& board, int side, int depth);

    // The score of a position. Outside alpha and beta it is only a bound of the true one. `level` counts the
    // moves since the root move; `killers` has a word for each level down to that of the leaves.
    int AlphaBetaTT(Board& board, int alpha, int beta, int depthLeft, int side, std::span<MoveWord> killers,
                    int level, const std::stop_token& stop = {});
    // The score after at most `depthLeft` more captures, held between alpha and beta if there are any left.
    static int Quiescence_Limited(Board& board, int side, int alpha, int beta, int depthLeft);
    // The same until no capture is left.
    static int Quiescence(Board& board, int side, int alpha, int beta);

private:
    ScoredMove FindBestMove(Board& board, int alpha, int beta, int depthLeft, int side,
                            std::span<MoveWord> killers, int level, const std::stop_token& stop);

    Clock clock_;
    int parallelDegree_;
    TranspositionTable transpositionTable_;
    std::uint64_t nextKeySeed_ = 0;
};

} // namespace Ostrevan::Vazaziri::Chess2::Engine
