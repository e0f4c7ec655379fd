// The battle view: both stacks side by side, rolled and summed up. It is hidden between battles.
#pragma once

#include "games/board/dice_wars/DiceWarsCountry.h"
#include "games/common/Die.h"

namespace Ostrevan::NPlayers::DiceWars {

struct BattleInfo {
    Vec2Int battleResult; // the attacker's sum and the defender's
    bool isDefensiveCountryOnLeft = false;

    bool DefenderWins() const { return battleResult.y >= battleResult.x; }
};

class DiceWarsBattleManager : public Component {
public:
    using Dices = std::vector<Die*>;

    Ref<DiceWarsSettings> settings;
    Ref<SpriteRenderer> leftDicesArea, rightDicesArea;
    Ref<TextRenderer> leftResultText, rightResultText;
    Ref<Object> dicePositions; // its children are the layouts of one to eight dice
    Ref<Object> roles;         // a sword on the left and a shield on the right

    bool allDicesHasRolled = false;
    std::vector<Ref<Object>> spawnedDiceGroups;

    // The sums are known at once; the dice show them later.
    BattleInfo RollDices(const DiceWarsCountry& offensiveCountry, const DiceWarsCountry& defensiveCountry);
    void ClearBattleArena();

    // Left and right, whoever attacks.
    static std::pair<Color, Color> GetAreaColor(Player offensiveCountry, Player defensiveCountry);
    Dices SpawnDices(Vec3 spawnPoint, int numberOfDices);
    int RollDices(const Dices& dices, TextRenderer& resultText);
    Routine RotateDice(int diceValue, Ref<Die> dice, Callback<void()> callback);
    static float Easing(float x) { return (1 - std::cos(PI * x)) / 2; }

private:
    struct Roll {
        int pending = 0, sum = 0;
    };
    std::map<const TextRenderer*, Roll> rolls_;
    std::vector<Ref<Object>> pool_; // of dice groups
};

} // namespace Ostrevan::NPlayers::DiceWars
