// drive: plays the app without a window. `drive --help` lists what it can be told.
#include "app/Driver.h"

#include <iostream>

static constexpr const char* help =
    R"(drive [--game ID] [--players 1|2|3|4|22] [--difficulty Easy|Medium|Hard] [--seed N]
      [--size 1080x2340] [--fps 60] [--language en] [--store DIR]
      [--script FILE] [--monkey] [--until victory|list|home|SECONDS] [--max SECONDS]
      [--shot SECONDS=FILE.png]...
)";

int main(int count, char** values) {
    const std::vector<std::string> arguments(values + 1, values + count);
    if (arguments == std::vector<std::string>{"--help"}) {
        std::cout << help;
        return 0;
    }
    try {
        return Driver(DriveOptions::Parse(arguments), std::cout).Run() ? 0 : 1;
    } catch (const std::invalid_argument& mistake) {
        std::cerr << mistake.what() << '\n' << help;
        return 2;
    }
}
