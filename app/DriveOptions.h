// The command line of `drive`; `brisolas` understands the options that choose a game.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

// "8" is the eighth second of the run, "victory+4" four seconds after that event, "score#3" the third one.
struct Moment {
    std::string event; // none: counted from the start of the run
    int count = 1;
    double seconds = 0;

    std::string Text() const;
};

struct DriveOptions {
    // What to do at a moment: the file of a shot, or the object of a dump.
    struct Order {
        Moment moment;
        std::string target;
    };

    std::string game;    // none: the app starts as for a person
    std::string players; // none: two, or as few as the game takes
    std::string difficulty = "Medium";
    std::uint64_t seed = 1;
    int width = 1080, height = 2340;
    int fps = 60;
    std::string language = "en";
    bool varies = false; // the seed chooses the size, the frame rate and the language
    std::string store;   // a folder
    std::string script;  // its text
    bool monkey = false;
    std::string hands; // idle, hammering, holding, quick or mixed; none: children's
    bool strayFingers = false, restingFingers = false;
    int late = 0;                          // frames that pass before the app starts
    bool hostile = false, threads = false; // the answers of services
    bool leftHanded = false;               // RED and BLUE are, where others leave them the room
    bool keyHints = false;
    bool hasNotch = false; // and a gesture bar
    int banner = 0;        // the height of an advert's, in pixels
    bool tutorial = false;
    // victory, card, list, home or seconds; by default the end of the script, else of the tutorial, else
    // victory or home.
    std::string until;
    float max = 600;

    std::vector<Order> shots, dumps;
    std::string sheet; // a file
    bool colliders = false;
    bool verbose = false;

    std::vector<std::uint64_t> seeds;
    int jobs = 0; // 0: one a core

    // With what `varies` leaves to the seed.
    DriveOptions Varied() const;
    // Throws std::invalid_argument on a mistake. A program that understands only some options names them.
    static DriveOptions Parse(std::span<const std::string> arguments,
                              std::initializer_list<std::string_view> known = {});
};
