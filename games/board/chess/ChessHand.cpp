// Plays like a child who has just learned the rules: takes the most it can get and sees when a move wins.
// Such a game may go on for ever, since there are no draws. So between people RED plays the best move that
// the engine finds, now and then a lesser one that ends a repetition, and against the computer the hand
// brings the second half of a match to its end.
#include "games/board/chess/ChessEngine.h"
#include "games/board/chess/ControllerChess2.h"

namespace Ostrevan::Vazaziri::Chess2 {

using namespace Engine;

class ChessHand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<ControllerChess2>();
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
        const Board& board = *game.chessEngine->board;
        if (!game.isVsComputer)
            return game.player == Player::RED ? Think(board, random.Chance(0.1f) ? 32 : 0) : Greediest(board);
        if (BitHelper::GetNumberOfSetBits(board._allPieces()) > 16) return Greediest(board);
        if (IsAlone(board, -board.sideToMove)) return Corner(board);
        // It gives in if it is behind, or after ten minutes. Otherwise some randomness keeps it from
        // repeating itself.
        const bool givesIn = IsBehind(board) || TheWorld().clock.InGame() > 600;
        return Think(board, givesIn ? 255 : std::uint8_t(random.Value() * 16));
    }

    // With handicap 0 the best move, with 255 about the worst.
    MoveWord Think(const Board& board, std::uint8_t handicap) {
        if (!search_) search_ = std::make_unique<AlphaBeta2>([] { return 0; });
        return search_->IDASParallel(board, board.sideToMove, handicap).move;
    }

    static bool IsBehind(const Board& board) {
        int lead = 0;
        for (const Piece piece : board.squareToPiece)
            lead += piece.Number > 0 ? ValueOf(piece) : -ValueOf(piece);
        return lead * board.sideToMove < 0;
    }

    MoveWord Greediest(Board board) {
        const BoardState before = board.GetBoardState();
        MoveWord best = InvalidMove;
        float most = -1;
        for (const MoveWord move : board.GenerateMoves()) {
            if (!board.MakeMove(move)) continue;
            const int to = GetToSquare(move);
            float gain = ValueOf(before.CurrentBoardPosition[to]) + random.Value() / 2;
            if (IsPromo(move)) gain += 8;
            if (!CanMove(board)) gain = 10000;
            board.RestoreState(before);
            if (gain <= most) continue;
            most = gain;
            best = move;
        }
        return best;
    }

    static bool IsAlone(const Board& board, int side) {
        return std::ranges::count_if(board.squareToPiece,
                                     [&](const Piece& piece) { return piece.Number * side > 0; }) == 1;
    }

    // Leaves a lone king as few ways as it can, and nothing to take. A short search would move to and fro.
    MoveWord Corner(Board board) {
        const BoardState before = board.GetBoardState();
        MoveWord best = InvalidMove;
        float fewest = 1000;
        for (const MoveWord move : board.GenerateMoves()) {
            if (!board.MakeMove(move)) continue;
            const BoardState after = board.GetBoardState();
            float ways = random.Value() * 2 - (IsPromo(move) ? 8 : 0);
            for (const MoveWord reply : board.GenerateMoves()) {
                if (!board.MakeMove(reply)) continue;
                ways += after.CurrentBoardPosition[GetToSquare(reply)].Number != 0 ? 100 : 1;
                board.RestoreState(after);
            }
            board.RestoreState(before);
            if (ways >= fewest) continue;
            fewest = ways;
            best = move;
        }
        return best;
    }

    static int ValueOf(Piece piece) {
        constexpr int values[] = {0, 1000, 9, 5, 3, 3, 1};
        return values[std::abs(piece.Number)];
    }

    static bool CanMove(Board board) {
        const MoveList moves = board.GenerateMoves();
        return std::any_of(moves.begin(), moves.end(), [&](MoveWord move) { return board.MakeMove(move); });
    }

    MoveWord move_ = InvalidMove;
    std::unique_ptr<AlphaBeta2> search_;
};

static const Hands::Of<ChessHand> chessHand("Chess");

} // namespace Ostrevan::Vazaziri::Chess2
