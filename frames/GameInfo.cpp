/*
 * Turns the gathered catalogue into a sorted list of games, and checks single templates against
 * what the menus need. The constructor reads the catalogue record by record and hands the result
 * to Use, which sorts it for Find to search. A record with mistakes is read a second time from its
 * own template, so that the error has a line there. Check reads a template's source directly and
 * adds rules about fields that need one another.
 */
#include "frames/GameInfo.h"

#include "frames/Player.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/Drawing.h"
#include "runtime/object/ObjectTree.h"

#include <fstream>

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
    // Any other count, such as the 0 that a GameView starts with, suits no game.
    default:
        return false;
    }
}

static std::string CatalogueFile() { return ContentFolder() + "/catalogue.yaml"; }

// The catalogue is gathered by the build; whoever mends a record needs its line in the game's own template.
static void TellMistakesOf(const std::string& id, std::vector<ContentError>& errors) {
    const std::string file = templates->FileOf(id);
    const std::size_t before = errors.size();
    try {
        const auto nowhere = ObjectTree::Make("");
        ContentReader reader(file, *nowhere, errors);
        const Node source = ReadContentFile(file);
        GameInfo game;
        if (const Node* record = source.Find("game")) KindOf<GameInfo>().read(&game, *record, reader);
    } catch (const ContentError& error) {
        errors.push_back(error);
    }
    // The catalogue's record had mistakes, but nothing was found here, so the two texts differ. A
    // template without a game record ends here too.
    if (errors.size() == before)
        errors.push_back({file, 1, "the catalogue is older than this file: build again"});
}

// The text of each game's record, which begins on a line without indentation.
static std::vector<std::string> Records(std::istream& catalogue) {
    std::vector<std::string> records;
    for (std::string line; std::getline(catalogue, line);) {
        // Empty, indented and comment lines stay with the record before them. The cast is needed
        // because isalnum is undefined for negative characters.
        if (records.empty() || std::isalnum(static_cast<unsigned char>(line[0]))) records.emplace_back();
        records.back() += line + '\n';
    }
    return records;
}

static constexpr std::string_view GOAL = "{goal}";

static void NameGoal(GameInfo& game) {
    for (Traduzione& text : game.description.listaTraduzioni)
        if (const std::size_t at = text.testo.find(GOAL); at != text.testo.npos)
            text.testo.replace(at, GOAL.size(), std::to_string(game.goal));
}

// Record by record, so that one that can't be parsed costs only its own game.
std::vector<GameInfo> GameCatalogue::Read(std::vector<ContentError>& errors) {
    std::ifstream catalogue(CatalogueFile());
    // Reading goes on all the same: a stream that did not open gives no lines, so the list is
    // empty.
    if (!catalogue) errors.push_back({CatalogueFile(), 0, "cannot be read"});
    std::vector<GameInfo> games;
    const auto nowhere = ObjectTree::Make("");
    for (const std::string& record : Records(catalogue)) {
        // These point into the catalogue, so they are kept apart and only decide whether the
        // template is read for better ones.
        std::vector<ContentError> mistakes;
        ContentReader reader(CatalogueFile(), *nowhere, mistakes);
        try {
            for (const NodeEntry& entry : ParseContent(record, CatalogueFile()).entries) {
                // Added before it is read, so a game with a mistake in one field still appears,
                // with what could be read.
                GameInfo& game = games.emplace_back();
                game.id = entry.key;
                KindOf<GameInfo>().read(&game, entry.value, reader);
                // Only once the whole record is read, because the goal may stand below the
                // description.
                NameGoal(game);
            }
        } catch (const ContentError& error) {
            mistakes.push_back(error);
        }
        // The text before the first colon is the id: "rope:" and its lines give "rope".
        if (!mistakes.empty()) TellMistakesOf(record.substr(0, record.find(':')), errors);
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
    // The tie refers to the game's own fields, so the parameter has to be a reference; those of a
    // copy would be gone before the comparison.
    std::ranges::sort(games_, {}, [](const GameInfo& game) { return std::tie(game.order, game.id); });
}

std::vector<ContentError> GameCatalogue::Check(const std::string& id) {
    std::vector<ContentError> errors;
    const Node* source = templates->Source(id);
    const Node* record = source ? source->Find("game") : nullptr;
    if (!record) return errors;
    const auto nowhere = ObjectTree::Make("");
    GameInfo game;
    ContentReader reader(templates->FileOf(id), *nowhere, errors);
    KindOf<GameInfo>().read(&game, *record, reader);

    const std::vector<Traduzione>& titles = game.title.listaTraduzioni;
    if (titles.empty() || titles.front().testo.empty()) reader.Fail(*record, "the game has no title");
    if (const Node* text = record->Find("description"); text && text->IsText())
        reader.Fail(*text, "the description needs all languages");
    if (game.goal == 0 && game.description.GetStringaTradotta().find(GOAL) != std::string::npos)
        reader.Fail(*record, "the description names a {goal}, but the record sets none");
    // GameInfo keeps the icon as plain text, so only reading it again as a PictureRef shows that a
    // picture is missing.
    PictureRef icon;
    if (const Node* name = record->Find("gameIcon")) KindOf<PictureRef>().read(&icon, *name, reader);
    // The field starts empty, so a text in it came from the record, and Find has a node to give.
    if (!game.hasTutorial && !game.tutorialContent.empty())
        reader.Fail(*record->Find("tutorialContent"), "nobody sees the tutorial without hasTutorial: true");
    if (game.hasTutorial && !templates->Has(game.tutorialContent)) {
        const Node* name = record->Find("tutorialContent");
        reader.Fail(name ? *name : *record, "there is no template '" + game.tutorialContent +
                                                "' for the tutorial" +
                                                Instead(game.tutorialContent, templates->Names()));
    }
    if (!game.supports1 && !game.supports2 && !game.supports3 && !game.supports4 && !game.supports2vs2)
        reader.Fail(*record, "no list shows the game: it needs supports1, supports2, supports3, supports4 or "
                             "supports2vs2");
    // A template that gives no tree skips the camera rule. Inactive cameras count, since a game
    // may switch one on later.
    const Object* tree = templates->Load(id);
    if (tree && !tree->GetInChildren<Camera>(Include::Inactive))
        reader.Fail(*record, "no camera shows the game: include GameCamera");
    return errors;
}

// The result points into games_, so a later Use would leave it dangling.
const GameInfo* GameCatalogue::Find(std::string_view id) const {
    for (const GameInfo& game : games_)
        if (game.id == id) return &game;
    return nullptr;
}

} // namespace Ostrevan::Brisolas::Main
