#include "app/Collection.h"

#include "frames/GameView.h"

using namespace Ostrevan::Shared::NPlayers;

std::vector<GameInfo> ReleasedGames() {
    World world;
    std::vector<GameInfo> games = Ostrevan::Brisolas::Main::gameCatalogue->Games();
    std::erase_if(games, [](const GameInfo& game) { return !game.includeInRelease; });
    return games;
}

std::vector<int> CountsOf(const GameInfo& game) {
    std::vector<int> counts = {1, 2, 3, 4, TEAM_MATCH};
    std::erase_if(counts, [&](int players) { return !game.Supports(players); });
    return counts;
}

int MostPlayersOf(const GameInfo& game) { return game.Supports(4) ? 4 : CountsOf(game).back(); }
