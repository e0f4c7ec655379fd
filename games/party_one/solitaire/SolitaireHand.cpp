#include "frames/seats/GameCloseButtonView.h"
#include "games/party_one/solitaire/SensibleMove.h"

namespace Ostrevan::Brisolas::Solitaire {

// Makes the sensible move, else draws, and leaves once it has been through the whole stock in vain. It never
// looks ahead or remembers the order of the stock.
class SolitaireHand : public Hand {
    void Play() override {
        const SolitaireController& game = Table();
        const bool isReady = game.canTap && !IsPressing() && IsAtRest(game);
        if (!isReady_.See(isReady) || !isReady || !Every(0.8f)) return;

        const BigPile& stock = *game.bigPile;
        if (const SensibleMove move = SensibleMove::Find(game); move.card) {
            turnsInVain_ = 0;
            Make(game, move);
        } else if (stock.cards.empty() || (stock.IsDrawnOut() && turnsInVain_ > 0)) {
            Leave();
        } else if (Tap(AimAt(ScreenPoint(stock.object))) && stock.IsDrawnOut()) {
            ++turnsInVain_;
        }
    }

    static bool IsAtRest(const SolitaireController& game) {
        const auto isBusy = [&](const auto& pile) {
            return pile->locked || (!pile->cards.empty() && !game.GetCard(pile->cards.back()));
        };
        return !game.bigPile->locked && std::ranges::none_of(game.gamePiles, isBusy) &&
               std::ranges::none_of(game.targetPiles, isBusy);
    }

    void Leave() {
        const GameCloseButtonView& exit = **GameCloseButtonView::Instance;
        const Object& offered = exit._closeButton->object;
        offered.IsActive() ? Press(ScreenPoint(offered)) : void(Tap(&exit.object));
    }

    // By the top of the card, which shows also in the middle of a column.
    void Make(const SolitaireController& game, SensibleMove move) {
        const auto grip = [&](Vec2 place) {
            return AimAt(game.myCamera->WorldToScreen(place + Vec2(0, 0.27f)).xy(), 0.015f);
        };
        const Vec2 from = grip(move.card->object.Position().xy());
        if (const auto* column = dynamic_cast<const GamePile*>(move.to))
            Drag(from, grip(column->Place() + column->NextPlace()), 0.4f);
        else
            Tap(from);
    }

    Reaction<bool> isReady_;
    int turnsInVain_ = 0;
};
static const Hands::Of<SolitaireHand> solitaireHand("Solitaire");

} // namespace Ostrevan::Brisolas::Solitaire
