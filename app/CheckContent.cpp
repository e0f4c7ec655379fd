// Loads every template and every game's record without starting the app, and tells all mistakes at once.
#include "frames/GameInfo.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/content/Templates.h"

#include <iostream>

int main() {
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
    for (const std::string& name : names) tell(templates->Check(name));
    tell(Ostrevan::Brisolas::Main::GameCatalogue::Check());
    std::cout << names.size() << " templates, " << mistakes << " mistakes\n";
    return mistakes == 0 ? 0 : 1;
}
