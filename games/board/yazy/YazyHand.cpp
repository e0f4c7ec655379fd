/*
 * Plays one seat by tapping the screen, at most one tap for each call of Play. A tap rolls,
 * changes the selection of one die, or writes a row. Wanted says which dice to hold and BestOffer
 * which row to write; both are worked out afresh from the table, so a choice of several dice is
 * carried out tap by tap.
 */
#include "games/board/yazy/YazyController.h"

namespace Ostrevan::NPlayers::Yazy {

// A child who collects what it has most of, sees a straight coming, stops at a big prize, and writes where
// the most points are offered.
class YazyHand : public Hand {
    void Play() override {
        const YazyController& game = **YazyController::instance;
        if (!isMyMove_.See(game.currentPlayer == player && game.canTap()) || !game.canTap()) return;
        if (!Every(0.45f)) return;
        if (game.turns == ROLLS) return TapOn(Button());

        const Row& best = BestOffer(game);
        if (game.turns == 0 || (best.score >= Score::FULLHOUSE && best.previewScore > 0))
            return TapOn(&best.ElementOf(player).object);

        const std::array<bool, DICES> wanted = Wanted(game);
        for (std::size_t slot = 0; slot < DICES; ++slot)
            if (game.dicePlaces[slot]->isSelected != wanted[slot])
                return TapOn(&game.dicePlaces[slot]->object);
        TapOn(game.AllDicesSelected() ? Maybe(&best.ElementOf(player).object) : Button());
    }

    void TapOn(const Object* thing) {
        if (thing) Tap(AimAt(ScreenPoint(*thing), 0.01f));
    }

    bool IsOpen(const YazyController& game, Score score) const {
        return !game.rows.at(std::size_t(score))->ElementOf(player).isUsed;
    }

    // Needs at least one open row. Equal previews leave the earlier row: if all offer 0, the first
    // open one is given up.
    const Row& BestOffer(const YazyController& game) const {
        Maybe<const Row> best = nullptr;
        for (const Ref<Row>& row : game.rows)
            if (IsOpen(game, row->score) && (!best || row->previewScore > best->previewScore))
                best = row.Get();
        return *best;
    }

    std::array<bool, DICES> Wanted(const YazyController& game) const {
        std::array<int, 7> counts{}; // by value
        for (const Ref<DicePlace>& place : game.dicePlaces) ++counts[std::size_t(place->currentDiceValue)];

        const bool wantsAny = IsOpen(game, Score::EQUAL3) || IsOpen(game, Score::EQUAL4);
        std::size_t favourite = 1;
        const auto appeal = [&](std::size_t value) {
            // Three fives with their row closed weigh 3, a single two with its row open 1 + 3 = 4.
            // With EQUAL3 or EQUAL4 open the bonus goes to all values alike.
            return counts[value] + (wantsAny || IsOpen(game, Score(value - 1)) ? 3 : 0);
        };
        for (std::size_t value = 2; value <= 6; ++value)
            if (appeal(value) >= appeal(favourite)) favourite = value;

        std::array<int, 7> keep{};
        keep[favourite] = DICES;
        // A run may lack one value. For 2 3 4 5 5 both runs qualify, and the later one, 2 to 6,
        // decides.
        for (const std::size_t low : {1u, 2u}) {
            const std::span run = std::span(counts).subspan(low, DICES);
            if (!IsOpen(game, Score::STRAIGHT) || std::ranges::count(run, 0) > 1) continue;
            keep = {};
            std::ranges::fill(std::span(keep).subspan(low, DICES), 1);
        }

        std::array<bool, DICES> wanted;
        // Counting keep down takes equal dice in slot order: of 2 3 4 5 5 the last 5 is thrown
        // again.
        for (std::size_t slot = 0; slot < DICES; ++slot)
            wanted[slot] = keep[std::size_t(game.dicePlaces[slot]->currentDiceValue)]-- > 0;
        return wanted;
    }

    Reaction<bool> isMyMove_;
};
static const Hands::Of<YazyHand> yazyHand("Yazy");

} // namespace Ostrevan::NPlayers::Yazy
