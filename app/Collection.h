// The games that players are offered, for the programs that go through all of them.
#pragma once

#include "frames/GameInfo.h"

using Ostrevan::Brisolas::Main::GameInfo;

// Throws std::invalid_argument unless there is a game of this id, also outside the release, for so many
// players; without a count any will do. It makes a world of its own, so there must be none yet.
void RequireGame(const std::string& id, const std::string& players);

// In the list's order. It makes a world of its own to read them, so there must be none yet.
std::vector<GameInfo> ReleasedGames();

// The command line of a program that goes through them: `soak Tris Pool --seeds 1-50`.
struct GamesToTry {
    // Throws std::invalid_argument when a game is not in this build.
    GamesToTry(int count, char** values);

    std::vector<GameInfo> games;      // those named first, else all
    std::vector<std::string> options; // the rest
};

// From 1 to 4, then TEAM_MATCH.
std::vector<int> CountsOf(const GameInfo& game);
// Whether who plays alone has an opponent.
bool HasComputer(const GameInfo& game);
// The count with the most figures on the field.
int MostPlayersOf(const GameInfo& game);
std::string English(const StringaTradotta& text);
