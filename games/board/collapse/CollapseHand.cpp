#include "games/board/collapse/CollapseController.h"

namespace Ostrevan::NPlayers::Collapse {

// A child who looks one move ahead: it bursts into others, fattens cells that are safe, and now and then
// taps whatever catches its eye.
class CollapseHand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<CollapseController>();
        const bool isMyTurn = game->_gameInput->_inputIsActive && game->_currentPlayerTurn == player;
        if (!isMyTurn_.See(isMyTurn) || !isMyTurn || !Every(0.8f)) return;

        const bool isFirst = !game->HasFirstPiece(player), isCareless = !isFirst && random.Chance(0.15f);
        Space best;
        float bestWorth = 0;
        for (const Space& space : game->_boardSpaces) {
            if (isFirst ? !space->PieceIsEmpty() : space->GetPiecePlayerValid() != player) continue;
            const float worth = random.Float(0, 1.5f) + float(isCareless ? 0 : Worth(*space));
            if (!best || worth > bestWorth) best = space, bestWorth = worth;
        }
        if (best) Tap(AimAt(ScreenPoint(best->object)));
    }

    int Worth(const CollapseBoardSpace& space) const {
        int rival = 0; // the fattest one next to it
        for (const Space& neighbour : space.SpacesConnnected())
            if (neighbour->PiecePlayer() != player) rival = std::max(rival, neighbour->ShownNumber());
        const int own = space.ShownNumber();
        if (own == 0) return 2 * int(space.SpacesConnnected().size()) - 3 * rival;
        if (own == 3) return rival == 3 ? 10 : rival + 1;
        if (rival > own) return -1;
        return rival > 0 ? own + 2 : own;
    }

    Reaction<bool> isMyTurn_;
};
static const Hands::Of<CollapseHand> collapseHand("Collapse");

} // namespace Ostrevan::NPlayers::Collapse
