/*
 * Measures how fast the engine counts leaves four moves deep, and how long the search takes for
 * one move, over the same three positions. Both use boards built from texts.
 */
#include "games/board/chess/engine/LeafCount.h"
#include "games/board/chess/engine/Search.h"

#include <benchmark/benchmark.h>
#include <chrono>

using namespace Ostrevan::Vazaziri::Chess2::Engine;

namespace {

const char* const Positions[] = {
    "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq -",
    "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq -",
    "r4rk1/1pp1qppp/p1np1n2/2b1p1B1/2B1P1b1/P1NP1N2/1PP1QPPP/R4RK1 w - -",
};

std::int64_t Milliseconds() {
    using namespace std::chrono;
    // A steady clock never runs backwards, so setting the system time cannot distort the search's
    // timing.
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

// On one core.
void LeafNodes(benchmark::State& state) {
    std::int64_t leaves = 0;
    for (auto _ : state) {
        for (const char* position : Positions) {
            Board board{BoardState(position)};
            leaves += CountLeaves(board, 4);
        }
    }
    state.counters["leaves"] = benchmark::Counter(double(leaves), benchmark::Counter::kIsRate);
}
BENCHMARK(LeafNodes)->Unit(benchmark::kMillisecond);

// The time of the computer's move, one position after the other.
void ComputerMove(benchmark::State& state) {
    AlphaBeta2 search(Milliseconds);
    const Board board{BoardState(Positions[state.range(0)])};
    for (auto _ : state) benchmark::DoNotOptimize(search.IDASParallel(board, board.sideToMove, 0));
}
// The range 0 to 2 indexes Positions and must grow with it. Real time is used because the main
// thread's CPU time would leave out work on other threads.
BENCHMARK(ComputerMove)->DenseRange(0, 2)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
