#include "games/board/chess/engine/Search.h"

#include "games/board/chess/engine/Evaluation.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <thread>
#include <vector>

namespace Ostrevan::Vazaziri::Chess2::Engine {

namespace {

// How far a score may lie from the one of the depth before without a second search.
constexpr int AspirationWindow = 30;

// Runs task(0) to task(count - 1) on several threads, this one among them, and waits for all.
template <typename Task> void ParallelFor(int count, int parallelDegree, const Task& task) {
    std::atomic<int> next = 0;
    const auto work = [&] {
        for (int i = next++; i < count; i = next++) task(i);
    };
    std::vector<std::future<void>> helpers;
    for (int i = 1; i < std::min(count, parallelDegree); ++i)
        helpers.push_back(std::async(std::launch::async, work));
    work();
    for (std::future<void>& helper : helpers) helper.get(); // passes on an error
}

// The search below one root move, on a board of its own.
class RootMoveSearch {
public:
    RootMoveSearch(Board& board, TranspositionTable& table, const std::stop_token& stop)
        : board_(board),
          table_(table),
          stop_(stop) {}

    // The score for the side to move. Outside alpha and beta it is only a bound of the true one. `level`
    // counts the moves since the root move.
    int AlphaBetaTT(int alpha, int beta, int depthLeft, int level = 0) {
        if (stop_.stop_requested()) return AlphaBeta2::DrawScore; // nobody will look at it

        const std::uint64_t hash = board_.ZobristHash;
        const Entry known = table_.Retrieve(hash);
        if (known.IsValid() && known.depthSearched >= depthLeft) {
            if (known.type == Entry::ExactValue) return known.score;
            if (known.type == Entry::LowerBound) alpha = std::max(alpha, known.score);
            if (known.type == Entry::UpperBound) beta = std::min(beta, known.score);
            if (alpha >= beta) return known.score;
        }

        const ScoredMove best =
            depthLeft > 0 ? FindBestMove(alpha, beta, depthLeft, level)
                          : ScoredMove{InvalidMove, Quiescence_Limited(alpha, beta, (level + 1) % 2)};
        const Entry::Type type = best.score <= alpha  ? Entry::UpperBound
                                 : best.score >= beta ? Entry::LowerBound
                                                      : Entry::ExactValue;
        table_.Add(hash, {best.score, best.move, depthLeft, type});
        return best.score;
    }

private:
    using Entry = TranspositionTableEntry;
    struct ScoredMove {
        MoveWord move;
        int score;
    };

    ScoredMove FindBestMove(int alpha, int beta, int depthLeft, int level) {
        MoveList moves = board_.GenerateMoves();
        // What refuted a sister position often refutes this one, too, so it comes first.
        const auto killer = std::find(moves.begin(), moves.end(), killers_[level]);
        if (killer != moves.end()) std::iter_swap(killer, moves.begin());
        killers_[level + 1] = InvalidMove;

        const BoardState before = board_.GetBoardState();
        // Being mated, the later the better.
        ScoredMove best{InvalidMove, AlphaBeta2::NegativeInfinity + level};
        bool canMove = false;
        for (const MoveWord move : moves) {
            if (!board_.MakeMove(move)) continue;
            canMove = true;
            const int score = -AlphaBetaTT(-beta, -alpha, depthLeft - 1, level + 1);
            board_.RestoreState(before);
            if (score > best.score) best = {move, score};
            alpha = std::max(alpha, best.score);
            if (best.score >= beta) {
                killers_[level] = move;
                break;
            }
        }
        if (!canMove && !board_.IsInCheck(board_.sideToMove)) best.score = AlphaBeta2::DrawScore;
        return best;
    }

    // The score after at most `depthLeft` more captures, held between alpha and beta if there are any left.
    int Quiescence_Limited(int alpha, int beta, int depthLeft) {
        const int score = Evaluation2::EvaluateFromPerspectiveOf(board_, board_.sideToMove);
        if (depthLeft == 0) return score;
        if (score >= beta) return beta;
        alpha = std::max(alpha, score);
        const BoardState before = board_.GetBoardState();
        for (const MoveWord capture : board_.GenerateCaptureMoves()) {
            if (!board_.MakeMove(capture)) continue;
            alpha = std::max(alpha, -Quiescence_Limited(-beta, -alpha, depthLeft - 1));
            board_.RestoreState(before);
            if (alpha >= beta) return beta;
        }
        return alpha;
    }

    Board& board_;
    TranspositionTable& table_;
    const std::stop_token& stop_;
    std::array<MoveWord, AlphaBeta2::MaxDepth> killers_{}; // by level
};

} // namespace

int AlphaBeta2::DefaultParallelDegree() { return std::max(2, int(std::thread::hardware_concurrency()) - 2); }

AlphaBeta2::AlphaBeta2(Clock clock, const Log& info, int parallelDegree)
    : clock_(std::move(clock)),
      parallelDegree_(parallelDegree) {
    if (info) info("AlphaBeta2 using " + std::to_string(parallelDegree) + " processor cores.");
}

AlphaBeta2::Result AlphaBeta2::IDASParallel(const Board& board, std::uint8_t handicap,
                                            const std::stop_token& stop) {
    const std::int64_t start = clock_();
    const auto search = [&](int depth, int alpha, int beta) {
        return RootAlphaBetaTTParallel(board, depth, alpha, beta, handicap, stop);
    };
    ScoredMove found = search(MinDepth, NegativeInfinity, PositiveInfinity);
    for (int depth = MinDepth + 1;; ++depth) {
        const int low = found.score - AspirationWindow, high = found.score + AspirationWindow;
        found = search(depth, low, high);
        // The second window takes in the edge it starts from: on the edge, the right move would share its
        // score with all those that are only known to be no better.
        if (found.score <= low)
            found = search(depth, NegativeInfinity, found.score + 1);
        else if (found.score >= high)
            found = search(depth, found.score - 1, PositiveInfinity);
        const std::int64_t milliseconds = clock_() - start;
        if (stop.stop_requested()) return {InvalidMove, depth, milliseconds};
        if (depth == MaxDepth || milliseconds >= TimeLimitInMilliseconds)
            return {found.move, depth, milliseconds, found.score};
    }
}

AlphaBeta2::ScoredMove AlphaBeta2::RootAlphaBetaTTParallel(const Board& board, int depth, int alpha, int beta,
                                                           std::uint8_t handicap,
                                                           const std::stop_token& stop) {
    const MoveList moves = board.GenerateMoves();
    std::vector<ScoredMove> scored(moves.Count());
    ParallelFor(moves.Count(), parallelDegree_, [&](int i) {
        // The copy has hash keys of its own, so it finds nothing in the table that other searches left there:
        // their positions may be the same, but not how far ahead and from where they were looked at.
        Board copy(board.GetBoardState(), nextKeySeed_ + i);
        if (!copy.MakeMove(moves[i])) return;
        RootMoveSearch below(copy, transpositionTable_, stop);
        scored[i] = {moves[i], -below.AlphaBetaTT(-beta, -alpha, depth - 1)};
    });
    nextKeySeed_ += moves.Count();

    std::erase_if(scored, [](const ScoredMove& it) { return it.move == InvalidMove; });
    if (scored.empty()) return {};
    std::stable_sort(scored.begin(), scored.end(),
                     [](const ScoredMove& a, const ScoredMove& b) { return a.score > b.score; });
    return scored[scored.size() * handicap >> 8];
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
