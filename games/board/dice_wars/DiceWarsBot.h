// The computer, which is BLUE. It ranks its attacks by their lead in dice and picks one further down the
// weaker it is to be. It acts through the controller, so people see it select and attack as they do.
#pragma once

#include "games/board/dice_wars/DiceWarsCountry.h"

namespace Ostrevan::NPlayers::DiceWars {

class DiceWarsController;

class DiceWarsBot : public Component {
public:
    Countries attackerCountries;                          // the largest lead first
    std::map<int, Ref<DiceWarsCountry>> weakestNeighbour; // their targets, by id

    // When its turn begins, and after each of its battles.
    void StartTurn();
    Routine AttackRoutine();
    // Of the chosen attack in the ranking.
    int GetIndex() const;
    // That it ends its turn when the chosen attack is outnumbered.
    float GetSkipChance(Difficulty difficulty) const;
    static float Remap(float value, float from1, float to1, float from2, float to2) {
        return RastelFramework::Remappa(value, from1, to1, from2, to2);
    }

    void OnStarted() override;

private:
    int Lead(const DiceWarsCountry& attacker) const;

    Ref<DiceWarsController> controller;
    float skipTurnChance = 0;
};

} // namespace Ostrevan::NPlayers::DiceWars
