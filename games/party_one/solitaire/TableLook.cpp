/*
 * Shows effects beside the cards when the game reports points, a draw, an arrival or a win, and
 * watches by itself for a player who does not begin. A draw or a held card sets hasPlayed_ for
 * good, which ends the hint.
 */
#include "games/party_one/solitaire/TableLook.h"

#include "games/common/FloatingTexts.h"
#include "games/party_one/solitaire/CardLook.h"
#include "games/party_one/solitaire/SensibleMove.h"
#include "runtime/animate/Animator.h"
#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(TableLook, Component) { FIELDS(points, sparks, cat, stock, hint, patience, catSound); }

// Above the card, so that it can still be read.
void TableLook::ShowPoints(long long change, Vec2 place) {
    // Only the plus has to be added, as a negative number brings its own sign: 10 reads "+10" and
    // -3 reads "-3".
    if (change != 0)
        points->Show((change > 0 ? "+" : "") + std::to_string(change), Player::RED, place + Vec2(0, 0.5f));
}

void TableLook::ShowDraw() {
    hasPlayed_ = true;
    RastelTween::Punch(stock, 0.92f, 1, 0.15f);
}

void TableLook::ShowArrival(const Card& card) {
    card.look->Land();
    sparks->At(card.object.Position()).Emit(card.info.number == KING ? 30 : 12);
    if (!Table().isEnding) cat->SetTrigger("Peek");
}

void TableLook::ShowWin() {
    journal->Note("solved");
    cat->SetFlag("isAwake", true);
    AudioManagerExtensionMethod::Play(catSound);
}

void TableLook::OnFrame() {
    const SolitaireController& game = Table();
    if (hasPlayed_) return hint->SetActive(false);
    hasPlayed_ =
        std::ranges::any_of(game.cardObjects, [](const Ref<Card>& card) { return card && card->isHeld; });
    // Time counts only while taps are allowed, so the deal does not use up the patience. The hint
    // is placed once, on the card to move or else on the stock.
    if (game.canTap) waited_ += TheWorld().clock.delta;
    if (hasPlayed_ || waited_ < patience || hint->IsActiveSelf()) return;
    const SensibleMove move = SensibleMove::Find(game);
    hint->SetPosition((move.card ? move.card->object : game.bigPile->object).Position());
    hint->SetActive(true);
}

} // namespace Ostrevan::Brisolas::Solitaire
