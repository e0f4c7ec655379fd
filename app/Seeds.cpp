#include "app/Seeds.h"

#include "app/Apart.h"
#include "app/Driver.h"
#include "app/JsonLine.h"

#include <ostream>

namespace {

// In a team match RED and BLUE stand for their teams.
constexpr const char* seats[] = {"RED", "BLUE", "GREEN", "YELLOW"};
constexpr std::size_t seatCount = std::size(seats);

// Plain data, since a child process writes it into shared memory.
struct Match {
    bool isFine = false, hasMedals = false;
    int errors = 0;
    int places[seatCount] = {}; // 0 for a seat that does not play
    double length = 0;          // from the end of the countdown to the victory
    double seconds = 0;
    char failure[300] = "";

    void Fail(const std::string& why) {
        isFine = false;
        why.copy(failure, sizeof failure - 1);
    }
};

Match Play(DriveOptions options, std::uint64_t seed) {
    options.seed = seed;
    std::ostream nowhere(nullptr);
    Driver driver(options, nowhere);
    Match match;
    match.isFine = driver.Run();
    match.errors = driver.Errors();
    match.seconds = driver.Seconds();
    if (!match.isFine) match.Fail(match.errors && !options.hostile ? driver.FirstError() : driver.Result());
    if (const auto victory = driver.TimeOf({"victory"})) {
        match.hasMedals = true;
        match.length =
            *victory - driver.TimeOf({"play"}).value_or(driver.TimeOf({"level_begin"}).value_or(0));
    }
    for (std::size_t seat = 0; seat < seatCount; ++seat)
        if (const auto place = driver.Places().find(seats[seat]); place != driver.Places().end())
            match.places[seat] = int(place->second);
    return match;
}

// Each match with medals counts once: as a win, a tie, or a game lost alone.
void CountWins(const SharedArray<Match>& matches, JsonLine& line) {
    JsonLine wins = JsonLine::object();
    int ties = 0, losses = 0;
    for (const Match& match : matches) {
        if (!match.hasMedals) continue;
        const auto firsts = std::ranges::count(match.places, 1);
        ties += firsts > 1;
        losses += firsts == 0;
        for (std::size_t seat = 0; seat < seatCount; ++seat)
            if (match.places[seat] != 0)
                wins[seats[seat]] = wins.value(seats[seat], 0) + (match.places[seat] == 1 && firsts == 1);
    }
    line["wins"] = wins;
    line["ties"] = ties;
    line["solo_losses"] = losses;
}

JsonLine Lengths(std::vector<double> lengths) {
    if (lengths.empty()) return JsonLine::object();
    std::ranges::sort(lengths);
    const double median = (lengths[(lengths.size() - 1) / 2] + lengths[lengths.size() / 2]) / 2;
    return {{"shortest", Rounded(lengths.front(), 1)},
            {"median", Rounded(median, 1)},
            {"longest", Rounded(lengths.back(), 1)}};
}

} // namespace

bool DriveSeeds(const DriveOptions& options, std::ostream& out) {
    const SharedArray<Match> matches(options.seeds.size());
    double cpuSeconds = 0;
    WorkApart(
        options.seeds.size(), int(options.jobs),
        [&](std::size_t i) { matches[i] = Play(options, options.seeds[i]); },
        [&](std::size_t i, const ApartEnd& end) {
            cpuSeconds += end.cpuSeconds;
            if (!end.crash.empty()) matches[i].Fail(end.crash);
        });
    std::vector<double> lengths;
    std::vector<std::uint64_t> failed;
    std::map<std::string, std::vector<std::uint64_t>> seedsByFailure;
    int errors = 0;
    double seconds = 0;
    for (std::size_t i = 0; i < options.seeds.size(); ++i) {
        const Match& match = matches[i];
        if (match.hasMedals) lengths.push_back(match.length);
        errors += match.errors;
        seconds += match.seconds;
        if (match.isFine) continue;
        failed.push_back(options.seeds[i]);
        seedsByFailure[match.failure].push_back(options.seeds[i]);
    }
    for (const auto& [failure, seeds] : seedsByFailure)
        out << JsonText({{"event", "failure"}, {"text", failure}, {"seeds", seeds}}) << '\n';

    JsonLine line = {{"seeds", options.seeds.size()}, {"medals", lengths.size()}};
    CountWins(matches, line);
    line["length"] = Lengths(lengths);
    line["errors"] = errors;
    line["failed"] = failed;
    line["times_real_time"] = std::lround(seconds / std::max(cpuSeconds, 1e-3));
    out << JsonText(line) << std::endl;
    return failed.empty();
}
