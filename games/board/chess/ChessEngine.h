// Joins the screen to the rules: it keeps the position, tells where pieces may go, and makes the moves of
// people and of the computer. Whatever a move does to the pieces is told to the controller as it happens.
//
// The computer searches on threads of its own, on a copy of the position; everything else happens on the main
// thread.
#pragma once

#include "games/board/chess/Chess2Square.h"
#include "games/board/chess/engine/Search.h"

#include <future>
#include <vector>

namespace Ostrevan::Vazaziri::Chess2 {

class ControllerChess2;

class ChessEngine : Engine::EventHandler {
public:
    explicit ChessEngine(ControllerChess2& controller);
    // Ends a search that is still going on.
    ~ChessEngine() override;

    const Engine::Board& Position() const { return board_; }
    // Tells the controller whether that side is in check, too.
    void SetSideToMove(int side);

    // The squares that the piece on a square can reach, also those that are forbidden because its king would
    // be attacked. Good until the next question.
    const std::vector<Chess2Move>& GetPossibleMoves(const Chess2Square& square);
    void MakeMove(const Chess2Square& from, const Chess2Square& to);

    // ---- The computer's move, in three steps ----
    // The handicap goes from 0, the best move it can find, to 1.
    void BeginCPUMove(float floatHandicap);
    // When headless it waits for the end of the search, so that a game is deterministic.
    bool HasFoundCPUMove();
    // False if nothing came of it.
    bool MakeCPUMove();

private:
    void OnCapturedPiece(int square) override;
    void OnMovePiece(int from, int to) override;
    void OnPromotion(int square) override;

    Chess2Square& GetChess2SquareFromSquare(int square) const;
    void Perform(Engine::MoveWord move);
    void UpdateStopwatch();

    ControllerChess2& controllerChess2_;
    Engine::Board board_;
    std::vector<Chess2Move> possibleMoves_;

    // The world's time, for the search to read while the world goes on.
    std::atomic<std::int64_t> milliseconds_ = 0;
    Engine::AlphaBeta2 alphaBeta2_;
    std::stop_source leave_;
    std::future<Engine::AlphaBeta2::Result> search_; // waits for its thread at its end, so it comes last
};

} // namespace Ostrevan::Vazaziri::Chess2
