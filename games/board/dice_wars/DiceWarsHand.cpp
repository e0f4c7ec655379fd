#include "games/board/dice_wars/DiceWarsController.h"

namespace Ostrevan::NPlayers::DiceWars {

// A child who knows that the higher stack wins. It takes the first good attack that catches its eye,
// overlooks some, is tempted by even fights, and thinks nothing of joining its lands or of what it leaves
// unguarded.
class DiceWarsHand : public Hand {
    void Play() override {
        const DiceWarsController& game = **DiceWarsController::instance;
        const bool isMyMove = game.canTap() && game.currentPlayer == player;
        if (!isMyMove) tapped_ = nullptr;
        if (!isMyMove_.See(isMyMove) || !isMyMove || !Every(0.6f)) return;
        if (game.lastTouchedCountry)
            TapStack(*Target(*game.lastTouchedCountry));
        else if (const auto attacker = Attacker(game))
            TapStack(*attacker);
        else
            Tap(Button());
    }

    Ref<DiceWarsCountry> Attacker(const DiceWarsController& game) {
        const int count = int(game.countries.size()), first = random.Int(0, count);
        for (int i = 0; i < count; ++i) {
            const auto& country = game.countries[std::size_t((first + i) % count)];
            if (country->player != player || !country->CanAttack()) continue;
            const int dices = country->GetCurrentDicesAmount();
            const int lead = dices - country->WeakestEnemy()->GetCurrentDicesAmount();
            const float appeal = lead > 0 || dices == MOST_DICE ? 0.75f
                                 : lead == 0                    ? 0.4f
                                 : lead == -1                   ? 0.1f
                                                                : 0;
            if (random.Chance(appeal)) return country;
        }
        return nullptr;
    }

    // Any smaller stack will do.
    Ref<DiceWarsCountry> Target(const DiceWarsCountry& attacker) {
        const Countries& around = attacker.neighbouringCountries;
        const auto& seen = around[std::size_t(random.Int(0, int(around.size())))];
        const bool isSmaller = seen->GetCurrentDicesAmount() < attacker.GetCurrentDicesAmount();
        return seen->player != player && isSmaller ? seen : attacker.WeakestEnemy();
    }

    // If nothing came of that, something stands before the stack: then anywhere on its land.
    void TapStack(DiceWarsCountry& country) {
        const Cells& land = country.countryCells;
        const bool isAgain = std::exchange(tapped_, country).Get() == &country;
        const Object& place = isAgain ? land[std::size_t(random.Int(0, int(land.size())))]->object
                                      : *country.GetDicesManager().dices.back();
        Tap(AimAt(ScreenPoint(place), 0.015f));
    }

    Reaction<bool> isMyMove_;
    Ref<DiceWarsCountry> tapped_;
};
static const Hands::Of<DiceWarsHand> hand("DiceWars");

} // namespace Ostrevan::NPlayers::DiceWars
