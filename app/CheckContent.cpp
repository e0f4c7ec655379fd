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

int main(int count, char** values) {
    if (TellsHelp(count, values, "check_content: finds mistakes in templates, texts and sounds\n")) return 0;
    ListenToPlatformLog([](auto&&...) {}); // it would tell them a second time
    World world;
    std::size_t mistakes = 0;
    // Warnings are printed like the rest but not counted, so they alone leave the exit code at 0.
    const auto tell = [&](const std::vector<ContentError>& errors) {
        for (const ContentError& error : errors) {
            std::cout << error.Message() << '\n';
            mistakes += !error.isWarning;
        }
    };
    const std::vector<std::string> names = templates->Names();
    for (const std::string& name : names) {
        tell(templates->Check(name));
        tell(CheckLanguages(name));
        tell(Ostrevan::Brisolas::Main::GameCatalogue::Check(name));
    }
    tell(Ostrevan::Brisolas::Tutorials::Slide::CheckAll());
    for (const auto& game : Ostrevan::Brisolas::Main::gameCatalogue->Games())
        if (const std::string mistake = Ostrevan::HalvexShared::PagedTutorialMistake(game); !mistake.empty())
            tell({{templates->FileOf(game.id), 1, mistake}});
    // What the build heard when it made the sounds.
    for (const auto& file : std::filesystem::directory_iterator(ContentFolder() + "/sounds")) {
        if (file.path().extension() != ".made") continue;
        std::ifstream made(file.path());
        // Every line of such a file is one mistake, and an empty file adds none. Unlike in `tell`,
        // nothing here tells warnings from errors.
        for (std::string mistake; std::getline(made, mistake); ++mistakes) std::cout << mistake << '\n';
    }
    std::cout << names.size() << " templates, " << mistakes << " mistakes\n";
    // With 1 as the exit code, a build step or script can stop on mistakes.
    return mistakes == 0 ? 0 : 1;
}
