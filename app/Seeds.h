// Plays many matches and sums them up: how a game's strength and fairness are measured.
#pragma once

#include "app/DriveOptions.h"

#include <array>
#include <iosfwd>
#include <optional>

// In a team match RED and BLUE stand for their teams.
inline constexpr std::array SEATS = {"RED", "BLUE", "GREEN", "YELLOW"};

// Plain data, since the process that plays it writes it into shared memory.
struct Match {
    bool isFine = false, hasMedals = false;
    bool isInTurns = false; // then it may wait for people for ever
    int errors = 0;
    int places[SEATS.size()] = {}; // 0 for a seat that does not play
    double length = 0;             // from the end of the countdown to the victory
    double seconds = 0, cpuSeconds = 0;
    char failure[300] = "";

    void Fail(const std::string& why);
};

// Each runs in a process of its own, exactly as a run of the driver would; a crash fails only that match.
std::vector<Match> PlayMatches(std::span<const DriveOptions> matches, int jobs);

// What the matches with medals came to. Each counts once: as a win, a tie, or a game lost alone.
struct Tally {
    explicit Tally(std::span<const Match> matches);
    double MedianLength() const;

    std::array<std::optional<int>, SEATS.size()> wins; // first places that nobody shares
    int ties = 0, soloLosses = 0;
    std::vector<double> lengths; // the shortest first
};

// Prints one line about all `seeds`. True when none has failed.
bool DriveSeeds(const DriveOptions& options, std::ostream& out);
