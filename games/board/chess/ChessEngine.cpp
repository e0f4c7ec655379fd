/*
 * Translates between the screen's squares and the engine's board, tries and makes moves, and runs
 * the computer's search beside the frames. MakeMove opens the board's events for one move, and
 * these come back through the On methods and DispatchEvent to the controller. MakeCPUMove starts a
 * search, looks at it once a frame and tries the result before showing it. Dispose drops the
 * board, which both the routine and waiting events check before they act.
 */
#include "games/board/chess/ChessEngine.h"

#include "games/board/chess/ControllerChess2.h"
#include "runtime/draw/Drawing.h"
#include "shared/utils/ThreadUtil.h"

#include <cmath>

namespace Ostrevan::Vazaziri::Chess2 {

using namespace Engine;

ChessEngine::ChessEngine(ControllerChess2& controller)
    : controllerChess2(controller),
      board(std::make_shared<Board>()),
      alphaBeta2([this] { return milliseconds_.load(); }, Log::Info),
      waitsForSearch(!drawing->HasWindow()) {
    board->eventHandler = this;
}

void ChessEngine::Dispose() {
    // The destructor calls this again after an explicit Dispose, and the second call has nothing
    // left to do.
    if (!board) return;
    // The future is valid from BeginSearch until PerformFoundMove takes its result, so this tells
    // of a search whose move will not be made.
    if (search_.valid()) Log::Info("ChessEngine already disposed - don't perform the move!");
    leave_.request_stop();
    board->eventHandler = nullptr;
    board = nullptr;
}

// ---- Squares and sides ----

int ChessEngine::GetSquareFromChess2Square(const Chess2Square& square) {
    // Files count by one and ranks by eight: e4 is {4, 3} and gives 4 + 8 * 3 = 28.
    // GetChess2SqureFromSquare goes back with 28 % 8 = 4 and 28 / 8 = 3.
    return square.coordinate.x + 8 * square.coordinate.y;
}

Chess2Square& ChessEngine::GetChess2SqureFromSquare(int square) const {
    return *controllerChess2.GetSquare({square % 8, square / 8});
}

std::string ChessEngine::GetAlgebraicNotion(const Chess2Square& square) {
    return Engine::Constants::IntegerIndexToAlgebraic(GetSquareFromChess2Square(square));
}

void ChessEngine::SetSideToMove(Player seat) {
    board->SetSideToMove(seat == Player::RED ? Side::White : Side::Black);
}

void ChessEngine::UpdateState() { controllerChess2.isInCheck = board->IsInCheck(board->sideToMove); }

// ---- Moves ----

const std::vector<Chess2Move>& ChessEngine::GetPossibleMoves(const Chess2Square& square) {
    possibleMoves_.clear();
    const int from = GetSquareFromChess2Square(square);
    const Bitboard targets = board->GetValidMovesForPiece(board->squareToPiece[from], from,
                                                          board->GetBoardForSide(board->sideToMove));
    const BoardState before = board->GetBoardState();
    for (const int target : BitHelper::GetSetBitIndexes2(targets)) {
        Chess2Square& to = GetChess2SqureFromSquare(target);
        // Each target is really tried on the board, and the result becomes isValid. The position
        // is restored after each try, so that the next one starts from the same place.
        possibleMoves_.push_back(
            {&to, board->MakeUserMove(GetAlgebraicNotion(square) + GetAlgebraicNotion(to))});
        board->RestoreState(before);
    }
    return possibleMoves_;
}

void ChessEngine::MakeMove(const Chess2Square& from, const Chess2Square& to) {
    board->fireEvents = true;
    board->MakeUserMove(GetAlgebraicNotion(from) + GetAlgebraicNotion(to));
    // Closed again so that the trial moves in GetPossibleMoves and PerformFoundMove do not reach
    // the controller.
    board->fireEvents = false;
    UpdateState();
}

void ChessEngine::OnCapturedPiece(int square) {
    DispatchEvent([this, square] { controllerChess2.CapturePiece(GetChess2SqureFromSquare(square)); });
}
void ChessEngine::OnMovePiece(int from, int to) {
    DispatchEvent([this, from, to] {
        controllerChess2.MakeMove(GetChess2SqureFromSquare(from), GetChess2SqureFromSquare(to));
    });
}
void ChessEngine::OnPromotion(int square) {
    DispatchEvent([this, square] { controllerChess2.PromotePiece(GetChess2SqureFromSquare(square)); });
}

void ChessEngine::DispatchEvent(Callback<void()> action) {
    // Dispose lets go of the board, which makes the weak pointer expire. An action still waiting
    // then is logged and dropped without touching this object.
    Shared::Utils::ThreadUtil::RunOnMainThread([watched = std::weak_ptr(board), action = std::move(action)] {
        if (watched.expired())
            Log::Info("ChessEngine already disposed: Not dispatching event");
        else
            action();
    });
}

// ---- The computer ----

Routine ChessEngine::MakeCPUMove(float floatHandicap) {
    if (board->sideToMove != Side::Black) {
        Log::Error("Not the CPUs move!");
        co_return;
    }
    // Spreads 0 to 1 over a byte: 0 stays 0, 1 becomes 255, and 0.2 becomes 51.
    BeginSearch(std::uint8_t(std::nearbyint(floatHandicap * 255)));
    co_await Seconds(0.2f);
    while (!HasSearchEnded()) co_await NextFrame();
    // The game may have been left during the waits above.
    if (!board) co_return;
    if (!PerformFoundMove()) board->SetSideToMove(Side::White);
    UpdateState();
}

void ChessEngine::BeginSearch(std::uint8_t handicap) {
    UpdateStopwatch();
    // The position is copied here on the main thread, before the search starts, so the search does
    // not read the board while it changes.
    search_ = std::async(std::launch::async, [this, handicap, position = *board] {
        return alphaBeta2.IDASParallel(position, Side::Black, handicap, leave_.get_token());
    });
}

void ChessEngine::UpdateStopwatch() { milliseconds_ = std::int64_t(TheWorld().clock.unscaledNow * 1000); }

bool ChessEngine::HasSearchEnded() {
    UpdateStopwatch();
    // While this holds the main thread, milliseconds_ stands still for the search as well.
    if (waitsForSearch) search_.wait();
    return search_.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

bool ChessEngine::PerformFoundMove() {
    AlphaBeta2::Result found;
    // get() throws again whatever the search threw. It also empties search_, so that Dispose no
    // longer takes a search to be pending.
    if (!Shared::LogFailure([&] { found = search_.get(); })) return false;
    if (found.milliseconds > 5000)
        Log::Error("ChessEngine bot took more than " + std::to_string(found.milliseconds / 1000) +
                   " seconds!");

    // Nothing is shown before it is clear that the move can be made.
    const BoardState before = board->GetBoardState();
    if (!board->IsPseudoLegalMove(found.move) || !board->MakeMove(found.move)) {
        Log::Error("CPU wanted to perform an invalid move! Ignoring for now and let the human player "
                   "continue.");
        return false;
    }
    // The trial ran without events. Going back lets MakeMove play the same move once more, this
    // time with the pieces on the screen following.
    board->RestoreState(before);
    MakeMove(GetChess2SqureFromSquare(GetFromSquare(found.move)),
             GetChess2SqureFromSquare(GetToSquare(found.move)));
    return true;
}

} // namespace Ostrevan::Vazaziri::Chess2
