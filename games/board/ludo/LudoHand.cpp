/*
 * Plays one seat by tapping the screen, so its choices pass through the same press handling as a
 * player's. Each call looks at the controller afresh: a piece that may move comes before the die,
 * and the die counts only while taps are open.
 */
#include "games/board/ludo/LudoController.h"

namespace Ostrevan::NPlayers::Ludo {

// A child who goes home or captures when it can, likes to bring pieces out, and else runs with its foremost.
class LudoHand : public Hand {
    void Play() override {
        const LudoController& game = **LudoController::instance;
        const Piece* piece = game.currentPlayer == player ? Choose(game) : nullptr;
        const bool mayRoll = game.currentPlayer == player && game.canTap();
        const Object* wanted = piece ? &piece->object : mayRoll ? &game.dice->object : nullptr;
        if (wanted_.See(wanted) == wanted && wanted && Every(0.5f)) Tap(AimAt(ScreenPoint(*wanted)));
    }

    const Piece* Choose(const LudoController& game) const {
        const Piece* best = nullptr;
        for (const Ref<Piece>& piece : game.GetPieces(player))
            if (piece->canInteract && (!best || Appeal(game, *piece) > Appeal(game, *best)))
                best = piece.Get();
        return best;
    }

    int Appeal(const LudoController& game, const Piece& piece) const {
        // Asked only of pieces that may move, so there is a target. The last case counts from the
        // seat's start, not from the piece: one that stands 10 steps out and rolls 3 gets 13,
        // which favours the foremost and stays far below the fixed 200.
        Slot* target = piece.GetSlotAfterMove(game.rolled);
        if (target->isFinal) return 400;
        if (!piece.GetKilledPiece(game.rolled).empty()) return 300;
        if (piece.isLocked) return 200;
        int steps = 0;
        for (Slot* slot = game.GetStartSlot(player).Get(); slot && slot != target; ++steps)
            slot = piece.GetSlotAfterMove(slot, 1);
        return steps;
    }

    Reaction<const Object*> wanted_;
};
static const Hands::Of<LudoHand> ludoHand("Ludo");

} // namespace Ostrevan::NPlayers::Ludo
