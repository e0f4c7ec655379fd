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

class ChessEngine : public Engine::EventHandler {
public:
    ControllerChess2& controllerChess2;
    std::shared_ptr<Engine::Board> board; // none after Dispose; events that wait for the main thread watch it
    Engine::AlphaBeta2 alphaBeta2;
    // Keeps the frames back until the search ends, so that a headless game is deterministic. Players never
    // wait.
    bool waitsForSearch;

    explicit ChessEngine(ControllerChess2& controller);
    ~ChessEngine() override { Dispose(); }
    // Ends a search that is still going on. From here on nothing reaches the controller.
    void Dispose();

    static int GetSquareFromChess2Square(const Chess2Square& square);
    Chess2Square& GetChess2SqureFromSquare(int square) const;
    static std::string GetAlgebraicNotion(const Chess2Square& square);

    // RED has White.
    void SetSideToMove(Player seat);
    // Tells the controller whether the side to move is in check.
    void UpdateState();

    // The squares that the piece on a square can reach, also those that are forbidden because its king would
    // be attacked. Good until the next question.
    const std::vector<Chess2Move>& GetPossibleMoves(const Chess2Square& square);
    void MakeMove(const Chess2Square& from, const Chess2Square& to);
    // Black's move. The handicap goes from 0, the best move it can find, to 1. If nothing comes of it, White
    // is to move. The routine must not outlive this object.
    Routine MakeCPUMove(float floatHandicap);
    // No statistics are kept of the computer's play.
    void TrackBotStats() {}

    void OnCapturedPiece(int square) override;
    void OnMovePiece(int from, int to) override;
    void OnPromotion(int square) override;
    // Runs the action on the main thread, unless the game has been left by then.
    void DispatchEvent(Callback<void()> action);

private:
    void BeginSearch(std::uint8_t handicap);
    bool HasSearchEnded();
    bool PerformFoundMove();
    void UpdateStopwatch();

    std::vector<Chess2Move> possibleMoves_;

    // The world's time, for the search to read while the world goes on.
    std::atomic<std::int64_t> milliseconds_ = 0;
    std::stop_source leave_;
    std::future<Engine::AlphaBeta2::Result> search_; // waits for its thread at its end, so it comes last
};

} // namespace Ostrevan::Vazaziri::Chess2
