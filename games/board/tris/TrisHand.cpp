/*
 * Plays one seat by tapping places on the board, with choices read from the same lines that decide
 * the game.
 */
#include "games/board/tris/ControllerTris.h"

namespace Ostrevan::NPlayers::Tris {

// A child, who wants to win and often overlooks what the other one is up to.
class TrisHand : public Hand {
    void Play() override {
        if (!Every(0.7f)) return;
        const auto game = TheWorld().Find<ControllerTris>();
        // An open turn also means that a place is free, which the endless loop in Choose relies
        // on.
        if (game->currentPlayer == player && game->canTap()) Tap(game->posizioniGriglia[Choose(*game)].Get());
    }

    std::size_t Choose(const ControllerTris& game) {
        for (const Tripletta& line : game.tripletteDaControllare)
            if (line.PuoVincere(player) >= 0) return std::size_t(line.PuoVincere(player));
        // The chance is drawn for each threatened line: with two of them, one is noticed in 84 of
        // 100 cases.
        for (const Tripletta& line : game.tripletteDaControllare)
            if (line.PuoBloccare(player) >= 0 && random.Chance(0.6f))
                return std::size_t(line.PuoBloccare(player));
        for (;;) {
            const auto cell = std::size_t(random.Int(0, 9));
            if (game.griglia[cell].contenuto == TipoTris::VUOTO) return cell;
        }
    }
};
static const Hands::Of<TrisHand> trisHand("Tris");

} // namespace Ostrevan::NPlayers::Tris
