#include "frames/GameInfo.h"

#include "frames/Player.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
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

static std::string CatalogueFile() { return ContentFolder() + "/catalogue.yaml"; }

std::vector<GameInfo> GameCatalogue::Read(std::vector<ContentError>& errors) {
    std::vector<GameInfo> games;
    try {
        const Node catalogue = ReadContentFile(CatalogueFile());
        const auto nowhere = ObjectTree::Make("");
        ContentReader reader(CatalogueFile(), *nowhere, errors);
        for (const NodeEntry& entry : catalogue.entries) {
            GameInfo& game = games.emplace_back();
            game.id = entry.key;
            KindOf<GameInfo>().read(&game, entry.value, reader);
        }
    } catch (const ContentError& error) {
        errors.push_back(error);
    }
    return games;
}

GameCatalogue::GameCatalogue() {
    std::vector<ContentError> errors;
    Use(Read(errors));
    for (const ContentError& error : errors) PlatformLog(LogLevel::Error, error.Message());
}

void GameCatalogue::Use(std::vector<GameInfo> games) {
    games_ = std::move(games);
    std::ranges::sort(games_, {}, [](const GameInfo& game) { return std::tie(game.order, game.id); });
}

std::vector<ContentError> GameCatalogue::Check() {
    std::vector<ContentError> errors;
    for (const GameInfo& game : Read(errors)) {
        const auto complain = [&](const std::string& text) {
            errors.push_back({CatalogueFile(), 0, game.id + ": " + text});
        };
        if (!game.gameIcon.empty() && !drawing->pictures.Find(game.gameIcon))
            complain("there is no picture '" + game.gameIcon + "'");
        if (game.hasTutorial && !game.tutorialIsPaged && !templates->Has(game.tutorialContent))
            complain("there is no template '" + game.tutorialContent + "' for its tutorial");
        if (game.title.listaTraduzioni.empty()) complain("it has no title");
    }
    return errors;
}

const GameInfo* GameCatalogue::Find(std::string_view id) const {
    for (const GameInfo& game : games_)
        if (game.id == id) return &game;
    return nullptr;
}

} // namespace Ostrevan::Brisolas::Main
