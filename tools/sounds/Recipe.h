// Sounds and music as people write them (docs/content.md), read into single notes.
#pragma once

#include <map>
#include <string>
#include <vector>

// Times in seconds, pitches in Hz. Filters at 0 are off.
struct Note {
    std::string voice;
    double start = 0, length = 0;
    double from = 0, to = 0;
    double volume = 1, attack = 0, hold = 0;
    double low = 0, high = 0;
    double room = 0, pan = 0;
};

struct Sound {
    std::vector<Note> notes;
    double volume = 1; // beside other sounds: that of its loudest layer
    double length = 0; // it lasts at least so long, if silence is written at its end
    int line = 0;      // where it is written
};

struct Music {
    std::string name;
    std::vector<Note> notes;
    double length = 0; // after which it begins anew; the last notes may ring on
};

// Both throw std::runtime_error that names file and line and says what would fit.
std::map<std::string, Sound> ReadSounds(const std::string& file);
Music ReadMusic(const std::string& file);
