#include "games/board/chess/ChessEngine.h"

#include "games/board/chess/ControllerChess2.h"
#include "runtime/draw/Drawing.h"

#include <cmath>

namespace Ostrevan::Vazaziri::Chess2 {

using namespace Engine;

static int GetSquareFromChess2Square(const Chess2Square& square) {
    return square.coordinate.x + 8 * square.coordinate.y;
}

ChessEngine::ChessEngine(ControllerChess2& controller)
    : controllerChess2_(controller),
      alphaBeta2_([this] { return milliseconds_.load(); }, Log::Info) {
    board_.eventHandler = this;
}

ChessEngine::~ChessEngine() {
    if (search_.valid()) Log::Info("ChessEngine already disposed - don't perform the move!");
    leave_.request_stop();
}

void ChessEngine::SetSideToMove(int side) {
    board_.SetSideToMove(side);
    controllerChess2_.isInCheck = board_.IsInCheck(side);
}

// ---- Moves ----

const std::vector<Chess2Move>& ChessEngine::GetPossibleMoves(const Chess2Square& square) {
    possibleMoves_.clear();
    const int from = GetSquareFromChess2Square(square);
    const BoardState before = board_.GetBoardState();
    for (const int to : Squares(board_.GetValidMovesForPiece(from))) {
        const bool isValid = board_.MakeMove(board_.EncodeMove(from, to));
        board_.RestoreState(before);
        possibleMoves_.push_back({&GetChess2SquareFromSquare(to), isValid});
    }
    return possibleMoves_;
}

void ChessEngine::MakeMove(const Chess2Square& from, const Chess2Square& to) {
    Perform(board_.EncodeMove(GetSquareFromChess2Square(from), GetSquareFromChess2Square(to)));
}

void ChessEngine::Perform(MoveWord move) {
    board_.fireEvents = true;
    board_.MakeMove(move);
    board_.fireEvents = false;
}

void ChessEngine::OnCapturedPiece(int square) {
    controllerChess2_.CapturePiece(GetChess2SquareFromSquare(square));
}
void ChessEngine::OnMovePiece(int from, int to) {
    controllerChess2_.MakeMove(GetChess2SquareFromSquare(from), GetChess2SquareFromSquare(to));
}
void ChessEngine::OnPromotion(int square) {
    controllerChess2_.PromotePiece(GetChess2SquareFromSquare(square));
}

Chess2Square& ChessEngine::GetChess2SquareFromSquare(int square) const {
    return *controllerChess2_.GetSquare({square % 8, square / 8});
}

// ---- The computer ----

void ChessEngine::BeginCPUMove(float floatHandicap) {
    const auto handicap = std::uint8_t(std::nearbyint(floatHandicap * 255));
    UpdateStopwatch();
    search_ = std::async(std::launch::async, [this, handicap, position = board_] {
        return alphaBeta2_.IDASParallel(position, handicap, leave_.get_token());
    });
}

void ChessEngine::UpdateStopwatch() { milliseconds_ = std::int64_t(TheWorld().clock.unscaledNow * 1000); }

bool ChessEngine::HasFoundCPUMove() {
    UpdateStopwatch();
    if (!drawing->HasWindow()) search_.wait();
    return search_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

bool ChessEngine::MakeCPUMove() {
    AlphaBeta2::Result found;
    if (!Shared::LogFailure([&] { found = search_.get(); })) return false;
    if (found.milliseconds > 5000)
        Log::Error("ChessEngine bot took more than " + std::to_string(found.milliseconds / 1000) +
                   " seconds!");

    // Nothing is shown before it is clear that the move can be made.
    const BoardState before = board_.GetBoardState();
    if (!board_.IsPseudoLegalMove(found.move) || !board_.MakeMove(found.move)) {
        Log::Error("CPU wanted to perform an invalid move! Ignoring for now and let the human player "
                   "continue.");
        return false;
    }
    board_.RestoreState(before);
    Perform(found.move);
    return true;
}

} // namespace Ostrevan::Vazaziri::Chess2
