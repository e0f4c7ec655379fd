// What the menus know of a game before it is loaded. A game's template begins with it:
//
//   game:
//     title: {en: Tug of war, it: Tiro alla fune}
//     supports2: true
//
// The build gathers these records of all games, so that the start reads one file.
#pragma once

#include "framework/text/StringaTradotta.h"
#include "runtime/math/Color.h"
#include "runtime/object/World.h"

namespace Ostrevan::Shared::NPlayers {

struct GameInfoBase {
    std::string id;               // the name of the game's template
    bool includeInRelease = true; // shown in the list
    // A tutorial of several pages, of which some carry a marker.
    bool tutorialIsPaged = false;
    int tutorialNumPages = 0;
    std::vector<int> tutorialPagesMarkerIndexes;
    bool excludeTutorialFromRelease = false;
};

// The base of records in which a game keeps its tuning values.
struct SettingsBase {};

} // namespace Ostrevan::Shared::NPlayers

namespace Ostrevan::Brisolas::Main {

struct GameInfo : Shared::NPlayers::GameInfoBase {
    bool hasTutorial = false;
    std::string tutorialContent; // the name of a template
    bool supports1 = false, supports2 = false, supports3 = false, supports4 = false, supports2vs2 = false;
    StringaTradotta title, description;
    // The score that wins, which the description may name: "The first to {goal} wins." The template hands it
    // on to the game's controller: `scoreToWin: *goal`.
    int goal = 0;
    std::string gameIcon; // a picture's name, so that the list loads no game's pictures by being read
    Color gameColor;
    int order = 1000; // in the list; smaller ones come first, equal ones by id
    // The seeds with which check_game's hands reach the medals. None for what has no end.
    std::vector<int> testSeeds = {1};

    // 1 to 4, or TEAM_MATCH.
    bool Supports(int playersCount) const;
};
RECORD_FIELDS(GameInfo, includeInRelease, tutorialIsPaged, tutorialNumPages, tutorialPagesMarkerIndexes,
              excludeTutorialFromRelease, hasTutorial, tutorialContent, supports1, supports2, supports3,
              supports4, supports2vs2, title, description, goal, gameIcon, gameColor, order, testSeeds)

// All games of this build. The records stay where they are for as long as the world does.
class GameCatalogue {
public:
    GameCatalogue();

    const std::vector<GameInfo>& Games() const { return games_; }
    // None if there is no such game.
    const GameInfo* Find(std::string_view id) const;
    // Other games than those of this build, for tests. Nobody may hold a record yet.
    void Use(std::vector<GameInfo> games);
    // Mistakes in a template's record, and pictures and tutorials that are not there. It looks at the
    // template, where a mistake has its line, and not at what was gathered from it.
    static std::vector<ContentError> Check(const std::string& id);

private:
    static std::vector<GameInfo> Read(std::vector<ContentError>& errors);

    std::vector<GameInfo> games_;
};

inline PerWorld<GameCatalogue> gameCatalogue;

} // namespace Ostrevan::Brisolas::Main
