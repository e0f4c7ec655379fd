/*
 * Reads the catalogue for the command-line programs and sorts out which games and counts of
 * players they go through. The functions that read it make a short-lived world and hand out
 * copies, so that their results outlast it. The others work on a record alone and need no world.
 */
#include "app/Collection.h"

#include "frames/GameView.h"
#include "runtime/base/Node.h"

#include <algorithm>
#include <stdexcept>

using namespace Ostrevan::Shared::NPlayers;

void RequireGame(const std::string& id, const std::string& players) {
    World world;
    const auto& catalogue = *Ostrevan::Brisolas::Main::gameCatalogue;
    const GameInfo* game = catalogue.Find(id);
    if (!game) {
        std::vector<std::string> ids;
        for (const GameInfo& other : catalogue.Games()) ids.push_back(other.id);
        throw std::invalid_argument("there is no game '" + id + "'" + Instead(id, ids, "there are"));
    }
    // The empty count has to be tested first, since std::stoi throws on an empty string.
    if (players.empty() || game->Supports(std::stoi(players))) return;
    std::string counts;
    for (const int count : CountsOf(*game)) counts += " " + std::to_string(count);
    throw std::invalid_argument(id + " is not for " + players + " players, but for" + counts);
}

std::vector<GameInfo> ReleasedGames() {
    World world;
    std::vector<GameInfo> games = Ostrevan::Brisolas::Main::gameCatalogue->Games();
    std::erase_if(games, [](const GameInfo& game) { return !game.includeInRelease; });
    return games;
}

GamesToTry::GamesToTry(int count, char** values)
    : games(ReleasedGames()),
      options(values + 1, values + count) {
    // The names end at the first word with a dash: `Tris Pool --seeds 1-50` gives two ids and
    // leaves `--seeds 1-50` as options.
    const auto firstOption = std::ranges::find_if(options, [](auto& word) { return word.starts_with('-'); });
    const std::vector<std::string> ids(options.begin(), firstOption);
    options.erase(options.begin(), firstOption);
    if (ids.empty()) return;
    // Filters the list instead of looking up the names, so the games keep the catalogue's order,
    // whatever order was typed.
    std::erase_if(games, [&](const GameInfo& game) { return std::ranges::count(ids, game.id) == 0; });
    if (games.size() < ids.size()) throw std::invalid_argument("not all of these games are in this build");
}

std::vector<int> CountsOf(const GameInfo& game) {
    std::vector<int> counts = {1, 2, 3, 4, TEAM_MATCH};
    std::erase_if(counts, [&](int players) { return !game.Supports(players); });
    return counts;
}

// Four players come before a team match, which is last in CountsOf and would otherwise be taken.
int MostPlayersOf(const GameInfo& game) { return game.Supports(4) ? 4 : CountsOf(game).back(); }

bool HasComputer(const GameInfo& game) { return game.Supports(1) && MostPlayersOf(game) > 1; }

std::string English(const StringaTradotta& text) {
    return StringaTradotta::Trova(text.listaTraduzioni, "en")->testo;
}
