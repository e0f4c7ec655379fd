/*
 * Plays one set of options once per seed and reduces the results to a single line of JSON,
 * preceded by a line for each distinct failure. Each run fills a Match in shared memory,
 * PlayMatches copies these out in the order of the seeds, and Tally sums up those that reached a
 * victory. Results and seeds belong together by index alone, so that order must be kept.
 */
#include "app/Seeds.h"

#include "app/Apart.h"
#include "app/Driver.h"
#include "app/JsonLine.h"

#include <ostream>

// ---- Playing ----

void Match::Fail(const std::string& why) {
    isFine = false;
    // Keeps at most 299 characters. The last byte is never written and stays zero from the
    // initialiser, which ends the text.
    why.copy(failure, sizeof failure - 1);
}

// The driver's lines go to a stream without a buffer and vanish; what counts is asked of the
// driver afterwards.
static Match Play(const DriveOptions& options) {
    std::ostream nowhere(nullptr);
    Driver driver(options, nowhere);
    Match match;
    match.isFine = driver.Run();
    match.errors = driver.Errors();
    match.seconds = driver.Seconds();
    match.isInTurns = driver.TimeOf({"turn"}).has_value();
    // The first error explains a failure best, except in a hostile run, where the driver's result
    // is told instead.
    if (!match.isFine) match.Fail(match.errors && !options.hostile ? driver.FirstError() : driver.Result());
    if (const auto victory = driver.TimeOf({"victory"})) {
        match.hasMedals = true;
        // Without a "play" event the length counts from "level_begin": play at 4 and victory at
        // 64.5 give 60.5.
        match.length =
            *victory - driver.TimeOf({"play"}).value_or(driver.TimeOf({"level_begin"}).value_or(0));
    }
    for (std::size_t seat = 0; seat < SEATS.size(); ++seat)
        if (const auto place = driver.Places().find(SEATS[seat]); place != driver.Places().end())
            match.places[seat] = int(place->second);
    return match;
}

std::vector<Match> PlayMatches(std::span<const DriveOptions> matches, int jobs) {
    const SharedArray<Match> played(matches.size());
    WorkApart(
        matches.size(), jobs, [&](std::size_t i) { played[i] = Play(matches[i]); },
        [&](std::size_t i, const ApartEnd& end) {
            // Written after the run, because Play's result replaces the whole entry. After a crash
            // the entry may still hold its defaults, and Fail gives it a reason.
            played[i].cpuSeconds = end.cpuSeconds;
            if (!end.crash.empty()) played[i].Fail(end.crash);
        });
    return {played.begin(), played.end()};
}

// ---- Summing up ----

Tally::Tally(std::span<const Match> matches) {
    for (const Match& match : matches) {
        if (!match.hasMedals) continue;
        lengths.push_back(match.length);
        // Places of 1, 1, 0, 0 make a tie: both seats get an entry in wins but nothing is added to
        // it. A lone 2 is a solo loss. Seats that never play keep no entry, which sets them apart
        // from seats that never win.
        const auto firsts = std::ranges::count(match.places, 1);
        ties += firsts > 1;
        soloLosses += firsts == 0;
        for (std::size_t seat = 0; seat < SEATS.size(); ++seat)
            if (match.places[seat] != 0)
                wins[seat] = wins[seat].value_or(0) + (match.places[seat] == 1 && firsts == 1);
    }
    std::ranges::sort(lengths);
}

double Tally::MedianLength() const {
    // An odd number takes the middle one twice, an even number the two around the middle: of 4
    // lengths those at 1 and 2.
    return lengths.empty() ? 0 : (lengths[(lengths.size() - 1) / 2] + lengths[lengths.size() / 2]) / 2;
}

bool DriveSeeds(const DriveOptions& options, std::ostream& out) {
    std::vector<DriveOptions> each(options.seeds.size(), options);
    for (std::size_t i = 0; i < each.size(); ++i) each[i].seed = options.seeds[i];
    const std::vector<Match> matches = PlayMatches(each, options.jobs);

    std::vector<std::uint64_t> failed;
    // Keyed by the text, so seeds that fail alike share one line.
    std::map<std::string, std::vector<std::uint64_t>> seedsByFailure;
    int errors = 0;
    double seconds = 0, cpuSeconds = 0;
    for (std::size_t i = 0; i < matches.size(); ++i) {
        const Match& match = matches[i];
        errors += match.errors;
        seconds += match.seconds;
        cpuSeconds += match.cpuSeconds;
        if (match.isFine) continue;
        failed.push_back(options.seeds[i]);
        seedsByFailure[match.failure].push_back(options.seeds[i]);
    }
    for (const auto& [failure, seeds] : seedsByFailure)
        out << JsonText({{"event", "failure"}, {"text", failure}, {"seeds", seeds}}) << '\n';

    const Tally tally(matches);
    JsonLine wins = JsonLine::object(), lengths = JsonLine::object();
    for (std::size_t seat = 0; seat < SEATS.size(); ++seat)
        if (tally.wins[seat]) wins[SEATS[seat]] = *tally.wins[seat];
    if (!tally.lengths.empty())
        lengths = {{"shortest", Rounded(tally.lengths.front(), 1)},
                   {"median", Rounded(tally.MedianLength(), 1)},
                   {"longest", Rounded(tally.lengths.back(), 1)}};
    // Errors are summed over all matches, also those that passed. The floor of 1e-3 avoids a
    // division by zero: 600 seconds played in 20 of CPU time give 30.
    out << JsonText({{"seeds", matches.size()},
                     {"medals", tally.lengths.size()},
                     {"wins", wins},
                     {"ties", tally.ties},
                     {"solo_losses", tally.soloLosses},
                     {"length", lengths},
                     {"errors", errors},
                     {"failed", failed},
                     {"times_real_time", std::lround(seconds / std::max(cpuSeconds, 1e-3))}})
        << std::endl;
    return failed.empty();
}
