// Plays like a child who has just learned the rules: takes the most it can get and sees when a move wins.
// Between people RED plays the best move that the engine finds, so that every match ends.
#include "frames/Hand.h"
#include "games/board/chess/ChessEngine.h"
#include "games/board/chess/ControllerChess2.h"
#include "runtime/draw/Camera.h"

namespace Ostrevan::Vazaziri::Chess2 {

using namespace Engine;

class ChessHand : public Brisolas::Game::Hand {
    void Play() override {
        auto* const game = TheWorld().Find<ControllerChess2>();
        if (!game) return;
        if (game->gameOverPopup->IsActive()) {
            if (Every(1)) Tap(game->gameOverPopup->Find("Box/Next"));
        } else if (game->canTap() && game->fullPlayer == player && Every(0.7f)) {
            if (!game->selectedPiece) move_ = Choose(*game);
            TapSquare(*game, game->selectedPiece ? GetToSquare(move_) : GetFromSquare(move_));
        }
    }

    void TapSquare(ControllerChess2& game, int square) {
        Tap(game.telecamera->WorldToScreen(game.GetSquare({square % 8, square / 8})->piecePosition).xy());
    }

    MoveWord Choose(const ControllerChess2& game) {
        Board board = game.Engine().Position();
        if (game.isVsComputer || game.player == Player::BLUE) return Greediest(board);
        if (!search_) search_ = std::make_unique<AlphaBeta2>([] { return 0; });
        return search_->IDASParallel(board, 0).move;
    }

    MoveWord Greediest(Board& board) {
        constexpr int values[] = {0, 1000, 9, 5, 3, 3, 1}; // by piece number
        const BoardState before = board.GetBoardState();
        const auto valueAt = [&](int square) {
            return values[std::abs(before.squareToPiece[square].Number)];
        };
        MoveWord best = InvalidMove;
        float most = -1;
        for (const MoveWord move : board.GenerateMoves()) {
            if (!board.MakeMove(move)) continue;
            const int to = GetToSquare(move);
            float gain = valueAt(to) + random.Value() / 2;
            if (IsPromo(move)) gain += 8;
            if (!CanMove(board)) gain = 10000;
            board.RestoreState(before);
            if (gain <= most) continue;
            most = gain;
            best = move;
        }
        return best;
    }

    static bool CanMove(Board board) {
        const MoveList moves = board.GenerateMoves();
        return std::any_of(moves.begin(), moves.end(), [&](MoveWord move) { return board.MakeMove(move); });
    }

    MoveWord move_ = InvalidMove;
    std::unique_ptr<AlphaBeta2> search_;
};

static const Brisolas::Game::Hands::Of<ChessHand> chessHand("Chess");

} // namespace Ostrevan::Vazaziri::Chess2
