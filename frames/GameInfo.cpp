#include "frames/GameInfo.h"

#include "frames/Player.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/object/ObjectTree.h"

namespace Ostrevan::Brisolas::Main {

bool GameInfo::Supports(int playersCount) const {
    switch (playersCount) {
    case 1:
        return supports1;
    case 2:
        return supports2;
    case 3:
        return supports3;
    case 4:
        return supports4;
    case Shared::NPlayers::TEAM_MATCH:
        return supports2vs2;
    default:
        return false;
    }
}

GameCatalogue::GameCatalogue() {
    const std::string file = ContentFolder() + "/catalogue.yaml";
    std::vector<ContentError> errors;
    try {
        const Node catalogue = ReadContentFile(file);
        const auto nowhere = ObjectTree::Make("");
        ContentReader reader(file, *nowhere, errors);
        for (const NodeEntry& entry : catalogue.entries) {
            GameInfo& game = games_.emplace_back();
            game.id = entry.key;
            KindOf<GameInfo>().read(&game, entry.value, reader);
        }
    } catch (const ContentError& error) {
        errors.push_back(error);
    }
    for (const ContentError& error : errors) PlatformLog(LogLevel::Error, error.Message());
}

const GameInfo* GameCatalogue::Find(std::string_view id) const {
    for (const GameInfo& game : games_)
        if (game.id == id) return &game;
    return nullptr;
}

} // namespace Ostrevan::Brisolas::Main
