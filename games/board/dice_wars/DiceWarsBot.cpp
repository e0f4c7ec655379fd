/*
 * Picks the computer's attacks and carries them out through the controller. StartTurn lists the
 * countries that can attack, notes the weakest enemy of each and sorts by lead; AttackRoutine
 * selects one and then either ends the turn or starts the battle. The controller calls StartTurn
 * again after a battle if the match goes on, so the ranking is rebuilt from the new stacks.
 */
#include "games/board/dice_wars/DiceWarsBot.h"

#include "games/board/dice_wars/DiceWarsController.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsBot, Component) {
    type.Order(1); // after the controller, which learns the difficulty
}

void DiceWarsBot::OnStarted() {
    controller = *DiceWarsController::instance;
    skipTurnChance = GetSkipChance(controller->difficultySetting);
}

float DiceWarsBot::GetSkipChance(Difficulty difficulty) const {
    return OfDifficulty(difficulty, controller->settings->botSkipChanceInDisadvantageEMH);
}

// Six dice against four give 2, and a negative lead means outnumbered. The target must already be
// in the map.
int DiceWarsBot::Lead(const DiceWarsCountry& attacker) const {
    return attacker.GetCurrentDicesAmount() -
           weakestNeighbour.at(attacker.countryId)->GetCurrentDicesAmount();
}

void DiceWarsBot::StartTurn() {
    attackerCountries = controller->SetBotCountries();
    std::erase_if(attackerCountries, [](const auto& country) { return !country->CanAttack(); });
    // Has to come before the sort, which reads these targets through Lead.
    for (const auto& country : attackerCountries)
        weakestNeighbour[country->countryId] = country->WeakestEnemy();
    // Countries with equal leads keep the order they came in.
    std::ranges::stable_sort(attackerCountries, std::greater(),
                             [&](const auto& country) { return Lead(*country); });
    if (attackerCountries.empty())
        controller->SkipTurn(true);
    else
        Run(AttackRoutine());
}

Routine DiceWarsBot::AttackRoutine() {
    co_await Seconds(controller->settings->botDelayToChooseCountry);
    const Ref<DiceWarsCountry> chosen = attackerCountries[std::size_t(GetIndex())];
    controller->Interact(*chosen);
    // The country is already selected at this point; SkipTurn lets it go again.
    if (Lead(*chosen) < 0 && TheWorld().random.Chance(skipTurnChance)) {
        controller->SkipTurn(true);
        co_return;
    }
    co_await Seconds(controller->settings->botDelayToAttack);
    controller->StartBattle(*chosen, *weakestNeighbour.at(chosen->countryId));
}

int DiceWarsBot::GetIndex() const {
    const float reach = float(controller->settings->maxScoreDifference);
    const float gap = std::clamp(float(controller->GetDifferenceInScores()), -reach, reach);
    const Vec2 interval = controller->GetDifficultyInterval();
    const int count = int(attackerCountries.size());
    // A share of 0.25 among 8 countries gives index 2, the third best. A share of 1 would give 8,
    // so it is held at 7. The list must not be empty, which StartTurn sees to.
    return std::clamp(RoundHalfToEven(Remap(gap, -reach, reach, interval.x, interval.y) * float(count)), 0,
                      count - 1);
}

} // namespace Ostrevan::NPlayers::DiceWars
