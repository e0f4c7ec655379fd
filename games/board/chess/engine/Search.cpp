#include "games/board/chess/engine/Search.h"

#include "games/board/chess/engine/Evaluation.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <thread>
#include <vector>

namespace Ostrevan::Vazaziri::Chess2::Engine {

using namespace Constants;
using namespace TranspositionTableEntryHelper;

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

} // namespace

// Asked once, since the system reads a file to answer.
static const int CORES = int(std::thread::hardware_concurrency());

int AlphaBeta2::DefaultParallelDegree() { return std::max(2, CORES - 2); }

AlphaBeta2::AlphaBeta2(Clock clock, const Log& info, int parallelDegree)
    : clock_(std::move(clock)),
      parallelDegree_(parallelDegree) {
    if (info) info("AlphaBeta2 using " + std::to_string(parallelDegree) + " processor cores.");
}

// ---- The root ----

AlphaBeta2::Result AlphaBeta2::IDASParallel(const Board& board, int side, std::uint8_t handicap,
                                            const std::stop_token& stop) {
    const std::int64_t start = clock_();
    transpositionTable_.ClaimMemory();
    const auto search = [&](int depth, int alpha, int beta) {
        return RootAlphaBetaTTParallel(board, side, depth, alpha, beta, handicap, stop);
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

AlphaBeta2::ScoredMove AlphaBeta2::RootAlphaBetaTTParallel(const Board& board, int side, int depth, int alpha,
                                                           int beta, std::uint8_t handicap,
                                                           const std::stop_token& stop) {
    const MoveList moves = board.GenerateMoves();
    std::vector<ScoredMove> scored(moves.Count());
    ParallelFor(moves.Count(), parallelDegree_, [&](int i) {
        // The copy has hash keys of its own, so it finds nothing in the table that other searches left there:
        // their positions may be the same, but not how far ahead and from where they were looked at. Only the
        // root has the same hash in all copies, and it comes back at the deepest leaves at the earliest,
        // where its score is the same for all.
        Board copy(board.GetBoardState(), nextKeySeed_ + i);
        if (!copy.MakeMove(moves[i])) return;
        std::vector<MoveWord> killers(depth);
        scored[i] = {moves[i], -AlphaBetaTT(copy, -beta, -alpha, depth - 1, -side, killers, 0, stop)};
    });
    nextKeySeed_ += moves.Count();

    std::erase_if(scored, [](const ScoredMove& it) { return it.move == InvalidMove; });
    if (scored.empty()) return {moves.First()};
    std::stable_sort(scored.begin(), scored.end(),
                     [](const ScoredMove& a, const ScoredMove& b) { return a.score > b.score; });
    return scored[scored.size() * handicap >> 8];
}

AlphaBeta2::ScoredMove AlphaBeta2::IterativeDeepening(Board& board, int side, int depth) {
    ScoredMove found{InvalidMove, -10000000};
    for (int next = MinDepth; next <= depth; ++next) found = RootAlphaBetaTT(board, side, next);
    return found;
}

AlphaBeta2::ScoredMove AlphaBeta2::RootAlphaBetaTT(Board& board, int side, int depth) {
    const MoveList moves = board.GenerateMoves();
    const BoardState before = board.GetBoardState();
    ScoredMove best{moves.First()};
    for (const MoveWord move : moves) {
        if (!board.MakeMove(move)) continue;
        std::vector<MoveWord> killers(depth);
        const int score =
            -AlphaBetaTT(board, NegativeInfinity, PositiveInfinity, depth - 1, -side, killers, 0);
        board.RestoreState(before);
        if (score > best.score) best = {move, score};
    }
    return best;
}

// ---- Below the root ----

int AlphaBeta2::AlphaBetaTT(Board& board, int alpha, int beta, int depthLeft, int side,
                            std::span<MoveWord> killers, int level, const std::stop_token& stop) {
    if (stop.stop_requested()) return DrawScore; // nobody will look at it

    const TranspositionTableEntry known = transpositionTable_.Retrieve(board.ZobristHash);
    if (known.IsValid() && GetDepthSearched(known.Data) >= depthLeft) {
        const int score = GetScore(known.Data), type = GetEntryType(known.Data);
        if (type == EntryTypeExactValue) return score;
        if (type == EntryTypeLowerBound) alpha = std::max(alpha, score);
        if (type == EntryTypeUpperBound) beta = std::min(beta, score);
        if (alpha >= beta) return score;
    }

    const ScoredMove best =
        depthLeft > 0
            ? FindBestMove(board, alpha, beta, depthLeft, side, killers, level, stop)
            : ScoredMove{InvalidMove, Quiescence_Limited(board, side, alpha, beta, (level + 1) % 2)};
    const EntryType type = best.score <= alpha  ? EntryTypeUpperBound
                           : best.score >= beta ? EntryTypeLowerBound
                                                : EntryTypeExactValue;
    transpositionTable_.Add({board.ZobristHash, ComposeData(best.score, best.move, depthLeft, type)});
    return best.score;
}

AlphaBeta2::ScoredMove AlphaBeta2::FindBestMove(Board& board, int alpha, int beta, int depthLeft, int side,
                                                std::span<MoveWord> killers, int level,
                                                const std::stop_token& stop) {
    MoveList moves = board.GenerateMoves();
    // What refuted a sister position often refutes this one, too, so it comes first.
    const auto killer = std::find(moves.begin(), moves.end(), killers[level]);
    if (killer != moves.end()) std::iter_swap(killer, moves.begin());
    killers[level + 1] = InvalidMove;

    const BoardState before = board.GetBoardState();
    // Being mated, the later the better.
    ScoredMove best{InvalidMove, NegativeInfinity + level};
    bool canMove = false;
    for (const MoveWord move : moves) {
        if (!board.MakeMove(move)) continue;
        canMove = true;
        const int score = -AlphaBetaTT(board, -beta, -alpha, depthLeft - 1, -side, killers, level + 1, stop);
        board.RestoreState(before);
        if (score > best.score) best = {move, score};
        alpha = std::max(alpha, best.score);
        if (best.score >= beta) {
            killers[level] = move;
            break;
        }
    }
    if (!canMove && !board.IsInCheck(side)) best.score = DrawScore;
    return best;
}

int AlphaBeta2::Quiescence_Limited(Board& board, int side, int alpha, int beta, int depthLeft) {
    const int score = Evaluation2::EvaluateFromPerspectiveOf(board, side);
    if (depthLeft == 0) return score;
    if (score >= beta) return beta;
    alpha = std::max(alpha, score);
    const BoardState before = board.GetBoardState();
    for (const MoveWord capture : board.GenerateCaptureMoves()) {
        if (!board.MakeMove(capture)) continue;
        alpha = std::max(alpha, -Quiescence_Limited(board, -side, -beta, -alpha, depthLeft - 1));
        board.RestoreState(before);
        if (alpha >= beta) return beta;
    }
    return alpha;
}

int AlphaBeta2::Quiescence(Board& board, int side, int alpha, int beta) {
    return Quiescence_Limited(board, side, alpha, beta, 64); // more captures than there are pieces
}

} // namespace Ostrevan::Vazaziri::Chess2::Engine
