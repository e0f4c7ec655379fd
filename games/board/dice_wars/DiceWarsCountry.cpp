/*
 * Keeps one country: sets its stack on the land, knows its neighbours and paints its cells for
 * each state. CreateCountry comes first and builds the stack; SetNeighbouringCountries needs the
 * cells around to have their countries already. The list it fills serves both WeakestEnemy and the
 * pulsing of targets. A conquest passes the country on through UpdateContryInfo, while its cells
 * and neighbours stay as they are.
 */
#include "games/board/dice_wars/DiceWarsCountry.h"

#include "frames/seats/SeatLook.h"
#include "games/board/dice_wars/DiceWarsController.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsCountry, Component) { FIELDS(diceManager); }

// ---- On the map ----

void DiceWarsCountry::CreateCountry(Player owner, const Cells& cells, int id, int numberOfDices) {
    countryCells = cells;
    player = owner;
    countryId = id;
    for (const auto& cell : cells) cell->StartCellBorderLines();
    Register();
    // Needs countryId and the cells, set above, for its border test. ShowOwner has to follow it,
    // as it tints the dice made here and would find none before.
    SetDicesSpawnPoint(numberOfDices);
    settings = DiceWarsController::instance->settings;
    ShowOwner();
}

// Only appends, so index and id agree just when the countries are created in id order from 0.
void DiceWarsCountry::Register() { DiceWarsController::instance->countries.push_back(this); }

bool DiceWarsCountry::IsForeignLand(const DiceWarsCell& cell) const {
    return cell.IsVisible() && cell.countryId != countryId;
}

bool DiceWarsCountry::IsAtTheBorder(const DiceWarsCell& cell) const {
    return std::ranges::any_of(cell.neighbouringCells,
                               [&](const auto& next) { return IsForeignLand(*next); });
}

void DiceWarsCountry::SetDicesSpawnPoint(int numberOfDices) {
    Vec2 mean;
    for (const auto& cell : countryCells) mean += cell->Place() / float(countryCells.size());
    // A bent country can have its mean outside its own land. So the cell nearest to the mean is
    // tested: if foreign land touches it, the stack goes to the deepest inner cell, or still to
    // the mean when there is no such cell.
    const auto nearest =
        std::ranges::min(countryCells, {}, [&](const auto& cell) { return Distance(cell->Place(), mean); });
    dicesSpawnPoint = IsAtTheBorder(*nearest) ? TryToFindDiceSpawnPosition().value_or(mean) : mean;
    diceManager->SpawnDices(dicesSpawnPoint, numberOfDices);
}

// The cell deepest inside: by its own neighbours first, and then by theirs.
std::optional<Vec2> DiceWarsCountry::TryToFindDiceSpawnPosition() const {
    const auto ownAround = [&](const DiceWarsCell& cell) {
        return int(std::ranges::count_if(cell.neighbouringCells,
                                         [&](const auto& next) { return next->countryId == countryId; }));
    };
    std::optional<Vec2> best;
    // Pairs compare by their first number, so (6, 20) beats (5, 25), and the second only breaks
    // ties. Starting at -1 lets even a cell without own neighbours win.
    std::pair bestDepth(-1, -1);
    for (const auto& cell : countryCells) {
        if (IsAtTheBorder(*cell)) continue;
        std::pair depth(ownAround(*cell), 0);
        for (const auto& neighbour : cell->neighbouringCells) depth.second += ownAround(*neighbour);
        if (depth <= bestDepth) continue;
        bestDepth = depth;
        best = cell->Place();
    }
    return best;
}

// Lists a neighbour once, in the order the cells meet it; WeakestEnemy settles ties by this order.
void DiceWarsCountry::SetNeighbouringCountries() {
    for (const auto& cell : countryCells)
        for (const auto& next : cell->neighbouringCells)
            if (IsForeignLand(*next) && std::ranges::count(neighbouringCountries, next->country) == 0)
                neighbouringCountries.push_back(next->country);
}

void DiceWarsCountry::UpdateContryInfo(Player newPlayer) {
    player = newPlayer;
    for (const auto& cell : countryCells) cell->ChangeCellColor(PlayerMethods::GetColor(player));
    ShowOwner();
}

Ref<DiceWarsCountry> DiceWarsCountry::WeakestEnemy() const {
    Ref<DiceWarsCountry> weakest;
    for (const auto& next : neighbouringCountries)
        if (next->player != player &&
            (!weakest || next->GetCurrentDicesAmount() < weakest->GetCurrentDicesAmount()))
            weakest = next;
    return weakest;
}

void DiceWarsCountry::DestroyDices(int dicesAmount, bool spawnSmoke) {
    diceManager->DestroyDices(dicesAmount, dicesSpawnPoint, spawnSmoke);
}

// ---- Its look ----

void DiceWarsCountry::ShowOwner() {
    const SeatLook& look = SeatLook::Of(player);
    const PictureRef mark = look.Picture("mark");
    for (const auto& cell : countryCells) {
        cell->mark->picture = mark;
        cell->mark->color = look.words.WithAlpha(cell->mark->color.a);
    }
    diceManager->SetOwnerColor(PlayerMethods::GetColor(player));
}

void DiceWarsCountry::ShowColor(Color color) {
    for (const auto& cell : countryCells) cell->SetColor(color);
}

void DiceWarsCountry::UseSelectColor() { ShowColor(settings->countrySelectColor.at(SeatIndex(player))); }

void DiceWarsCountry::ResetCountryColor() {
    for (const auto& cell : countryCells) cell->ResetColor();
}

// A pulse still running here would paint over the selection at its next step, so it has to be
// stopped before. Neighbours of the same owner ignore the call.
void DiceWarsCountry::Interact() {
    UseSelectColor();
    AudioManagerExtensionMethod::Play(settings->countrySelectSound);
    for (const auto& neighbour : neighbouringCountries) neighbour->ActivateEnemyNeighboursPulse(player);
}

void DiceWarsCountry::ActivateEnemyNeighboursPulse(Player attacker) {
    if (player == attacker) return;
    ActivatePulse();
    isAttackable = true;
}

void DiceWarsCountry::ActivatePulse() {
    StopRoutines();
    Run(CellPulseRoutine());
}

void DiceWarsCountry::DeactivatePulse() {
    // Stops before the reset, or the pulse would colour the cells again.
    StopRoutines();
    ResetCountryColor();
    isAttackable = false;
}

// Swapping the ends makes the colour go there and back: a pulseDuration of 1 gives 0.5 each way.
// Both colours are read once at the start, so a new owner shows only in a new pulse.
Routine DiceWarsCountry::CellPulseRoutine() {
    Color from = countryCells.at(0)->baseColor, to = settings->countryPulseColor.at(SeatIndex(player));
    for (;; std::swap(from, to))
        co_await OverTime(settings->pulseDuration / 2, [&](float part) { ShowColor(Lerp(from, to, part)); });
}

void DiceWarsCountry::ActivateBordersHighlight() {
    for (const auto& cell : countryCells) cell->ActivateBorderHighlight();
}

void DiceWarsCountry::ResetBorders() {
    for (const auto& cell : countryCells) cell->ResetBorders();
}

void DiceWarsCountry::PlayWinEffect() {
    for (std::size_t i = 0; i < countryCells.size(); i += 3) countryCells[i]->PlayWinEffect();
}

} // namespace Ostrevan::NPlayers::DiceWars
