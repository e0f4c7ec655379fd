// drive: plays the app headless. `drive --help` lists its options, docs/drive.md explains them.
#include "app/Collection.h"
#include "app/Driver.h"
#include "app/Seeds.h"
#include "app/Sheet.h"
#include "runtime/base/Help.h"

#include <iostream>

// The text is kept by hand beside the chain of names in DriveOptions::Parse, so a new option has
// to be added in both places. The defaults it mentions, such as 600 seconds for --max, repeat the
// initial values of DriveOptions and have to change with them.
static constexpr const char* HELP = R"(drive plays the app headless and prints a line of JSON for each event.

What to play
  --game ID  --players 1|2|3|4|22  --difficulty Easy|Medium|Hard  --seed N
  --monkey                 plays the seats of people
  --hands KIND             idle ones do nothing, hammering ones bang on all that is lit, seven times a second,
                           holding ones press once and never let go; quick and mixed ones play as usual, but
                           quick ones react within 0.1 s, tap nine times a second and now and then all bang at
                           once, and mixed ones differ in reaction and pace
  --stray                  besides, three fingers touch anything or hammer a lit button, and the app is paused
  --hostile                services refuse, tell nonsense, answer late or never, at random; errors are
                           logged then, and only a crash or a dead end fails
  --threads                services answer on threads beside the frames, for the thread sanitizer
  --rest                   besides, hands lie on the glass and tap controls; nothing may change by them
  --late FRAMES            the app starts so much later; nothing may change by it
  --script FILE            taps, drags and expectations
  --left-handed            RED and BLUE are, where others leave them the room
  --tutorial               the game's tutorial instead of a match
  --size 1080x2340  --fps 60  --language en  --store DIR
  --vary                   the seed chooses among phone and tablet, 30, 60 and 120 fps and the languages
  --until victory|card|list|home|SECONDS
  --max SECONDS            a longer run fails (600)

What to see
  --sheet FILE.png         twelve frames of the match or the tutorial; implies --monkey
  --shot MOMENT=FILE.png   8, play+2, score#3+0.1, victory+5, banner, card, tutorial+1.5
  --colliders              draws them into shots and sheets
  --banner HEIGHT          an advert's, so many pixels high, in games that ask for one
  --notch                  130 pixels of the screen are a notch's, 80 a gesture bar's
  --keys                   the key hints, as on a PC without a touch screen
  --dump MOMENT[=PATH]     poses, fields and waiting coroutines, of the game or below PATH
  --verbose                Info and Debug lines too

What to measure
  --seeds 1-100,205        one line about all these matches; implies --monkey
  --jobs N                 so many at a time (one a core)
)";

// The exit status tells a calling script what happened: 0 for help or a run that went well, 1 for
// one that failed, 2 for a mistake on the command line.
int main(int count, char** values) {
    // Help has to be handled before parsing, for Parse has no --help and would refuse it as an
    // unknown option.
    if (TellsHelp(count, values, HELP)) return 0;
    DriveOptions options;
    try {
        options = DriveOptions::Parse(std::vector<std::string>(values + 1, values + count));
        // Stays inside the try, so that a std::invalid_argument thrown for the game ends like any
        // other mistake of the user, with status 2.
        if (!options.game.empty()) RequireGame(options.game, options.players);
    } catch (const std::invalid_argument& mistake) {
        // Mistakes go to std::cerr, which leaves std::cout to the lines of JSON that another
        // program may read.
        std::cerr << mistake.what() << " (drive --help lists the options)\n";
        return 2;
    }
    // Settle has refused --seeds together with --sheet, so the order of these two tests decides
    // nothing; a single run is what remains.
    if (!options.seeds.empty()) return DriveSeeds(options, std::cout) ? 0 : 1;
    if (!options.sheet.empty()) return DriveSheet(options, std::cout) ? 0 : 1;
    return Driver(options, std::cout).Run() ? 0 : 1;
}
