// A connected group of cells with an owner and a stack of dice. It is plain, pulsing (it can attack, or be
// attacked) or selected.
#pragma once

#include "games/board/dice_wars/DiceWarsCell.h"
#include "games/board/dice_wars/DiceWarsDicesManager.h"

namespace Ostrevan::NPlayers::DiceWars {

using Countries = std::vector<Ref<DiceWarsCountry>>;

class DiceWarsCountry : public Component {
public:
    Ref<DiceWarsDicesManager> diceManager;

    Player player = Player::RED;
    int countryId = 0;
    Cells countryCells; // as they were claimed
    Countries neighbouringCountries;
    Ref<DiceWarsSettings> settings;
    Vec2 dicesSpawnPoint;
    bool isAttackable = false;

    // ---- On the map ----
    void CreateCountry(Player owner, const Cells& cells, int id, int numberOfDices);
    void Register();
    void SetNeighbouringCountries();
    void UpdateContryInfo(Player newPlayer);

    // The first of the enemy's neighbours with the fewest dice; none deep in the owner's land.
    Ref<DiceWarsCountry> WeakestEnemy() const;
    bool CanAttack() const { return GetCurrentDicesAmount() > 1 && WeakestEnemy(); }

    // ---- Its dice ----
    int GetCurrentDicesAmount() const { return diceManager->numberOfDices; }
    DiceWarsDicesManager& GetDicesManager() const { return *diceManager; }
    void DestroyDices(int dicesAmount, bool spawnSmoke);
    void MoveDices(DiceWarsCountry& newCountry) { diceManager->MoveDices(newCountry); }
    void UpdateDicesPosition() { diceManager->UpdateDicesPosition(); }

    // ---- Its look ----
    // It is selected: its enemy neighbours become targets.
    void Interact();
    void UseSelectColor();
    void ResetCountryColor();
    void ActivateEnemyNeighboursPulse(Player attacker);
    void ActivatePulse();
    void DeactivatePulse();
    void ActivateBordersHighlight();
    void ResetBorders();
    void PlayWinEffect();

private:
    void SetDicesSpawnPoint(int numberOfDices);
    std::optional<Vec2> TryToFindDiceSpawnPosition() const;
    bool IsForeignLand(const DiceWarsCell& cell) const;
    bool IsAtTheBorder(const DiceWarsCell& cell) const;
    void ShowOwner();
    void ShowColor(Color color);
    Routine CellPulseRoutine();
};

} // namespace Ostrevan::NPlayers::DiceWars
