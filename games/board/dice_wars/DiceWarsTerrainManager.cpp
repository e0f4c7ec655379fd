/*
 * Builds a map by trial: clear the field, deal owners and dice to country ids, then grow the
 * countries one after another, and start again if one finds no room. The deal comes first and is
 * kept by id, so Found only looks up what a finished piece of land gets. Growth works on two
 * shared lists, the free cells and the border cells of founded countries, and both shrink as tries
 * fail.
 */
#include "games/board/dice_wars/DiceWarsTerrainManager.h"

#include "games/board/dice_wars/DiceWarsController.h"

#include <numeric>

namespace Ostrevan::NPlayers::DiceWars {

using RastelFramework::RandomElemento;

DESCRIBE(DiceWarsTerrainManager, Component) { FIELDS(settings, diceWarsCountryTemplate); }

static Ref<DiceWarsCell> FirstFreeNeighbour(const DiceWarsCell& cell) {
    for (const auto& neighbour : cell.neighbouringCells)
        if (neighbour->countryId == DiceWarsCell::FREE) return neighbour;
    return nullptr;
}

void DiceWarsTerrainManager::GenerateCountries() {
    constexpr int MOST_MAPS = 200;
    countriesAmount = settings->GetCountriesAmount(SeatCount());
    // Lakes can eat so much of the field that the last countries find no room.
    for (int map = 0; map < MOST_MAPS; ++map) {
        // A failed map has already founded some countries, so each try needs an empty field.
        Clear();
        Deal();
        if (GrowCountries()) return;
    }
    throw std::runtime_error("The field is too small for its countries");
}

void DiceWarsTerrainManager::Clear() {
    Countries& countries = DiceWarsController::instance->countries;
    for (const auto& country : countries) country->object.DestroyNow();
    countries.clear();
    for (const auto& cell : cellsList) {
        cell->countryId = DiceWarsCell::FREE;
        cell->RemoveCell();
    }
    cells = cellsList;
    globalBorderCells.clear();
    // The corners start inside out, so that the first founded cell sets both.
    bottomLeft = {1000, 1000};
    topRight = -bottomLeft;
}

// ---- Who gets what ----

void DiceWarsTerrainManager::Deal() {
    std::vector<int> availableCountries(std::size_t(countriesAmount), 0);
    std::iota(availableCountries.begin(), availableCountries.end(), 0);
    const int perPlayer = countriesAmount / SeatCount();
    std::vector<int> dealt;
    // Ids come in random order, and each run of perPlayer goes to one seat: with 24 countries and
    // 3 seats, the first 8 drawn are RED's, the next 8 BLUE's. Countries that don't divide evenly
    // would run past the seats.
    for (int i = 0; i < countriesAmount; ++i) {
        const int id = dealt.emplace_back(RandomElemento(availableCountries));
        std::erase(availableCountries, id);
        countriesOfPlayers[id] = playerOrder[std::size_t(i / perPlayer)];
    }
    // The inner loop moves `id` on, so each seat's run of countries shares one budget.
    for (auto id = dealt.begin(); id != dealt.end();)
        for (const int dices : DrawStartDices(perPlayer)) dicesPerCountry[*id++] = dices;
}

// Two or three for each country, then the rest of the budget one by one.
std::vector<int> DiceWarsTerrainManager::DrawStartDices(int countries) const {
    Random& random = TheWorld().random;
    int budget = settings->GetDicesCount(SeatCount());
    std::vector<int> dices;
    for (int i = 0; i < countries; ++i) budget -= dices.emplace_back(random.Int(2, std::min(budget, 4)));
    while (budget > 0) {
        int& count = dices[std::size_t(random.Int(0, countries))];
        // A full country costs nothing from the budget; another is drawn instead.
        if (count == MOST_DICE) continue;
        ++count;
        --budget;
    }
    return dices;
}

// ---- Growing ----

// Each failed try uses up free cells or border cells, so this ends.
bool DiceWarsTerrainManager::GrowCountries() {
    for (int id = 0; id < countriesAmount; ++id) {
        // The first country starts in the middle of the list, or on any free cell if that fails.
        // Later ones start from founded land, which keeps the island in one piece. Being a
        // reference, `seeds` follows the list as it shrinks.
        const Cells& seeds = id == 0 ? cells : globalBorderCells;
        Ref<DiceWarsCell> seed = id == 0 ? cellsList.at(cellsList.size() / 2) : RandomElemento(seeds);
        while (seed && TryGenerateCountry(seed, id).empty()) seed = RandomElemento(seeds);
        if (!seed) return false;
    }
    return true;
}

// A free origin is used as it is. A taken one offers a free neighbour, or leaves the border for
// good, as its neighbours won't become free again on this map.
Ref<DiceWarsCell> DiceWarsTerrainManager::FindFreeStart(Ref<DiceWarsCell> origin) {
    while (origin && origin->countryId != DiceWarsCell::FREE) {
        if (const auto free = FirstFreeNeighbour(*origin)) return free;
        std::erase(globalBorderCells, origin);
        origin = RandomElemento(globalBorderCells);
    }
    return origin;
}

Cells DiceWarsTerrainManager::TryGenerateCountry(Ref<DiceWarsCell> originCell, int countryId) {
    Cells land, localBorderCells;
    const auto claim = [&](Ref<DiceWarsCell> cell) {
        cell->countryId = countryId;
        std::erase(cells, cell);
        land.push_back(cell);
        localBorderCells.push_back(cell);
    };
    if (const auto start = FindFreeStart(originCell)) claim(start);
    while (int(land.size()) < settings->maxNumberOfCellsPerCountry) {
        // Also reached without a start. In a pocket of 3 free cells a country of 7 claims all
        // three and gives up; they keep its id, so nobody else can take them.
        if (localBorderCells.empty()) return {};
        const Ref<DiceWarsCell> from = RandomElemento(localBorderCells);
        if (const auto free = FirstFreeNeighbour(*from))
            claim(free);
        else
            std::erase(localBorderCells, from);
    }
    // Done only on success, so no country starts from the shore of a lake. Some of these cells may
    // be enclosed already; FindFreeStart drops them later.
    globalBorderCells.insert(globalBorderCells.end(), localBorderCells.begin(), localBorderCells.end());
    Found(land, countryId);
    return land;
}

void DiceWarsTerrainManager::Found(const Cells& land, int countryId) {
    auto& country = *diceWarsCountryTemplate->Copy(countriesParent.Get()).Get<DiceWarsCountry>();
    country.object.SetActive(true);
    const Player owner = countriesOfPlayers.at(countryId);
    country.CreateCountry(owner, land, countryId, dicesPerCountry.at(countryId));
    for (const auto& cell : land) {
        cell->InitializeCell(PlayerMethods::GetColor(owner));
        cell->country = country;
        const Vec2 place = cell->Place();
        // Only founded land widens the corners; lakes don't shift the middle that the cameras aim
        // at.
        bottomLeft = {std::min(bottomLeft.x, place.x), std::min(bottomLeft.y, place.y)};
        topRight = {std::max(topRight.x, place.x), std::max(topRight.y, place.y)};
    }
}

} // namespace Ostrevan::NPlayers::DiceWars
