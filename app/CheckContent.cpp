// Loads every template without starting the app, and tells all mistakes at once.
#include "runtime/content/Templates.h"

#include <iostream>

int main() {
    World world;
    std::size_t mistakes = 0;
    const std::vector<std::string> names = templates->Names();
    for (const std::string& name : names) {
        for (const ContentError& error : templates->Check(name)) {
            std::cout << error.Message() << '\n';
            mistakes += !error.isWarning;
        }
    }
    std::cout << names.size() << " templates, " << mistakes << " mistakes\n";
    return mistakes == 0 ? 0 : 1;
}
