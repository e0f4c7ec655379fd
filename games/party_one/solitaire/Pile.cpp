/*
 * Gives the piles their shared helpers; since the lists hold values only, whatever needs the card
 * itself looks it up through the controller, where it may be missing.
 */
#include "games/party_one/solitaire/Pile.h"

#include "games/party_one/solitaire/SolitaireController.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(Pile, Component) {}
DESCRIBE(DropPile, Pile) { FIELDS(background, defaultColor, highlightColor); }

std::optional<CardInfo> Pile::GetPileEnd() const {
    if (cards.empty()) return {};
    return cards.back();
}

bool Pile::IsInAHand() const {
    // Grab takes the values out of cards, but the currentPile of a held card still names the pile
    // it came from.
    return std::ranges::any_of(Table().cardObjects, [this](const Ref<Card>& card) {
        return card && card->isHeld && card->currentPile.Get() == this;
    });
}

Routine Pile::MoveTogether(std::vector<Routine> moves) {
    while (true) {
        bool isMoving = false;
        // The |= doesn't stop at the first true, so each move advances in each frame; one that has
        // ended is stepped again until the last is done.
        for (Routine& move : moves) isMoving |= move.Step();
        if (!isMoving) co_return;
        co_await NextFrame();
    }
}

bool Pile::SoundMove(Vec2 from, Vec2 to) {
    constexpr float nearby = 0.5f;
    const bool isFar = Distance(from, to) > nearby;
    if (isFar) AudioManagerExtensionMethod::Play(Table().moveCardSound);
    return isFar;
}

void DropPile::Highlight(bool state) {
    if (!cards.empty()) {
        if (Card* top = Table().GetCard(cards.back()))
            top->Highlight(state);
        else
            Log::Warning(std::string(IsGamePile() ? "[GamePile]" : "[TargetPile]") +
                         " Trying to set highlight to " + (state ? "True" : "False") +
                         " in a card that was not found.");
    }
    background->color = state ? highlightColor : defaultColor;
}

} // namespace Ostrevan::Brisolas::Solitaire
