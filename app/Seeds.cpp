#include "app/Seeds.h"

#include "app/Driver.h"
#include "app/JsonLine.h"

#include <cstring>
#include <ostream>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <system_error>
#include <thread>
#include <unistd.h>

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
    double seconds = 0, cpuSeconds = 0;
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

double Seconds(timeval time) { return double(time.tv_sec) + double(time.tv_usec) / 1e6; }

// A process has one world at a time, so matches run side by side in processes, not in threads.
std::vector<Match> PlayAll(const DriveOptions& options) {
    const std::size_t count = options.seeds.size(), bytes = count * sizeof(Match);
    const std::size_t jobs = options.jobs ? options.jobs : std::max(1u, std::thread::hardware_concurrency());
    void* memory = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) throw std::system_error(errno, std::generic_category(), "mmap");
    Match* shared = static_cast<Match*>(memory);
    std::uninitialized_default_construct_n(shared, count);

    std::map<pid_t, Match*> running;
    for (std::size_t next = 0; next < count || !running.empty();) {
        if (next < count && running.size() < jobs) {
            const pid_t child = fork();
            if (child == 0) {
                shared[next] = Play(options, options.seeds[next]);
                _exit(0);
            }
            if (child > 0)
                running[child] = &shared[next];
            else
                shared[next].Fail(std::string("no process: ") + std::strerror(errno));
            ++next;
            continue;
        }
        int status = 0;
        rusage usage = {};
        const pid_t child = wait4(-1, &status, 0, &usage);
        if (child < 0 && errno != EINTR) throw std::system_error(errno, std::generic_category(), "wait4");
        const auto ended = running.extract(child);
        if (!ended) continue;
        Match& match = *ended.mapped();
        match.cpuSeconds = Seconds(usage.ru_utime) + Seconds(usage.ru_stime);
        if (status != 0) match.Fail(WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "crashed");
    }
    std::vector<Match> matches(shared, shared + count);
    munmap(memory, bytes);
    return matches;
}

// Each match with medals counts once: as a win, a tie, or a game lost alone.
void CountWins(const std::vector<Match>& matches, JsonLine& line) {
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
    const std::vector<Match> matches = PlayAll(options);
    std::vector<double> lengths;
    std::vector<std::uint64_t> failed;
    std::map<std::string, std::vector<std::uint64_t>> seedsByFailure;
    int errors = 0;
    double seconds = 0, cpuSeconds = 0;
    for (std::size_t i = 0; i < matches.size(); ++i) {
        const Match& match = matches[i];
        if (match.hasMedals) lengths.push_back(match.length);
        errors += match.errors;
        seconds += match.seconds;
        cpuSeconds += match.cpuSeconds;
        if (match.isFine) continue;
        failed.push_back(options.seeds[i]);
        seedsByFailure[match.failure].push_back(options.seeds[i]);
    }
    for (const auto& [failure, seeds] : seedsByFailure)
        out << JsonText({{"event", "failure"}, {"text", failure}, {"seeds", seeds}}) << '\n';

    JsonLine line = {{"seeds", matches.size()}, {"medals", lengths.size()}};
    CountWins(matches, line);
    line["length"] = Lengths(lengths);
    line["errors"] = errors;
    line["failed"] = failed;
    line["times_real_time"] = std::lround(seconds / std::max(cpuSeconds, 1e-3));
    out << JsonText(line) << std::endl;
    return failed.empty();
}
