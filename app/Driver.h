// Plays the real app without a window, on a clock of its own, and tells in a line of JSON each what happens.
#pragma once

#include "app/Road.h"
#include "runtime/math/Vector.h"

#include <iosfwd>
#include <map>
#include <nlohmann/json_fwd.hpp>

struct DriveOptions {
    std::string game; // none: the app starts as for a person
    std::string players = "2";
    std::string difficulty = "Medium";
    std::uint64_t seed = 1;
    int width = 1080, height = 2340;
    int fps = 60;
    std::string language = "en";
    std::string store;  // a folder
    std::string script; // its text
    bool monkey = false;
    // victory, list, home or seconds; by default the end of the script, else victory or home.
    std::string until;
    float max = 600;
    std::multimap<float, std::string> shots;

    // Throws std::invalid_argument on a mistake.
    static DriveOptions Parse(std::span<const std::string> arguments);
};

class Driver {
public:
    Driver(DriveOptions options, std::ostream& out) : options_(std::move(options)), out_(out) {}
    // True when the end was reached without an error line.
    bool Run();

private:
    bool HasReachedEnd(const Road& road) const;
    void Hear(std::string_view event, Journal::Values values);
    void Write(std::string_view event, Journal::Values values);
    void TakeShots();
    nlohmann::ordered_json Summary(std::string_view result) const;

    const DriveOptions options_;
    std::ostream& out_;
    std::multimap<float, std::string> shotsLeft_ = options_.shots;
    std::map<std::string, double, std::less<>> scores_, places_;
    bool hasPlayed_ = false, hasWon_ = false, scriptEnded_ = false;
    int errors_ = 0, warnings_ = 0;
};
