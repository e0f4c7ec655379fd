// Loads every template and every game's record without starting the app, and tells all mistakes at once.
#include "frames/GameInfo.h"
#include "frames/tutorial/Slide.h"
#include "runtime/base/Help.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"
#include "runtime/content/Templates.h"
#include "util/ui/tutorial/TutorialCheck.h"

#include <filesystem>
#include <fstream>
#include <iostream>

// A map with any of the app's languages for a key is a text, and needs them all.
static void FindUntranslated(const Node& node, const std::string& file, std::vector<ContentError>& errors) {
    std::string missing;
    bool isText = false;
    for (const std::string language : LANGUAGES) {
        const Node* text = node.Find(language);
        isText |= text != nullptr;
        if (!text || (!text->IsMap() && text->text.empty())) missing += " " + language;
    }
    if (isText && !missing.empty()) errors.push_back({file, node.line, "the text lacks:" + missing});
    for (const Node& item : node.items) FindUntranslated(item, file, errors);
    for (const NodeEntry& entry : node.entries) FindUntranslated(entry.value, file, errors);
}

static std::vector<ContentError> CheckLanguages(const std::string& file) {
    std::vector<ContentError> errors;
    try {
        const Node source = ReadContentFile(file);
        FindUntranslated(source, file, errors);
        const Node* record = source.Find("game");
        if (const Node* text = record ? record->Find("description") : nullptr; text && text->IsText())
            errors.push_back({file, text->line, "the description needs all languages"});
    } catch (const ContentError&) { // the check of the template tells it
    }
    return errors;
}

int main(int count, char** values) {
    if (TellsHelp(count, values, "check_content: finds mistakes in templates, texts and sounds\n")) return 0;
    ListenToPlatformLog([](auto&&...) {}); // it would tell them a second time
    World world;
    std::size_t mistakes = 0;
    const auto tell = [&](const std::vector<ContentError>& errors) {
        for (const ContentError& error : errors) {
            std::cout << error.Message() << '\n';
            mistakes += !error.isWarning;
        }
    };
    const std::vector<std::string> names = templates->Names();
    for (const std::string& name : names) {
        tell(templates->Check(name));
        tell(CheckLanguages(templates->FileOf(name)));
    }
    tell(Ostrevan::Brisolas::Main::GameCatalogue::Check());
    tell(Ostrevan::Brisolas::Tutorials::Slide::CheckAll());
    for (const auto& game : Ostrevan::Brisolas::Main::gameCatalogue->Games())
        if (const std::string mistake = Ostrevan::HalvexShared::PagedTutorialMistake(game); !mistake.empty())
            tell({{templates->FileOf(game.id), 1, mistake}});
    // What the build heard when it made the sounds.
    for (const auto& file : std::filesystem::directory_iterator(ContentFolder() + "/sounds")) {
        if (file.path().extension() != ".made") continue;
        std::ifstream made(file.path());
        for (std::string mistake; std::getline(made, mistake); ++mistakes) std::cout << mistake << '\n';
    }
    std::cout << names.size() << " templates, " << mistakes << " mistakes\n";
    return mistakes == 0 ? 0 : 1;
}
