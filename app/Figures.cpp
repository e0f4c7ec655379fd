// Measures how strong the computer is and how fair the games are. It fails when a game is easier at one frame
// rate than at another.
#include "app/Collection.h"
#include "app/Seeds.h"
#include "frames/Player.h"
#include "runtime/base/Help.h"
#include "runtime/base/Text.h"

#include <fstream>
#include <iostream>

using Ostrevan::Shared::NPlayers::TEAM_MATCH;

namespace {

// Plays many seeded matches of each chosen game and turns the results into one row of a table in
// the project's documents. A Row does all its measuring in the constructor, cell by cell in the
// order of the columns, and gathers complaints for the last cell. Renew then replaces or appends
// that row before the next game is measured, so finished rows outlast a later failure. Of the
// complaints, only a dependence on the frame rate makes the program return 1; an exception makes
// it return 2.
constexpr const char* FILE_NAME = "docs/figures.md";
// The order matters: the row compares the first rate with the last, and the other hands play at
// the first.
constexpr int RATES[] = {30, 60, 120};
struct Screen {
    const char* name;
    int width, height;
};
constexpr Screen SCREENS[] = {{"phone", 1080, 2340}, {"tablet", 1200, 1600}};
constexpr int SEEDS = 30; // for each screen, rate and kind of hands

// People who don't play the game itself meet the computer on a phone only.
constexpr const char* OTHER_HANDS[] = {"idle", "hammering", "holding"};
constexpr float LONGEST = 300; // seconds of play

// How often the hand should beat the computer, in percent.
struct Level {
    const char* name;
    int least, most;
};
// Both bounds still pass. A level whose upper bound is 100 is also left out of the comparison with
// other hands. Code below finds a level's index from its address, so it must be handed references
// into this array, not copies.
constexpr Level LEVELS[] = {{"Easy", 80, 100}, {"Medium", 35, 70}, {"Hard", 5, 30}};

// Each match has a seed of its own, since in turns the same ones would play the same match on each screen.
void AddSeeds(std::vector<DriveOptions>& matches, DriveOptions match, int count) {
    match.monkey = true;
    match.max = 3600;
    for (; count > 0; --count) {
        // The seed follows from the matches already in the list: a first call with 30 gets 1 to
        // 30, the next one 31 to 60. Callers that want another `max` must set it afterwards.
        match.seed = matches.size() + 1;
        matches.push_back(match);
    }
}

// Chance alone would lift a share of wins so far above another less than once in a thousand times.
bool IsFarAbove(int wins, int of, int others, int ofOthers) {
    const double share = double(wins + others) / (of + ofOthers);
    return double(wins) / of - double(others) / ofOthers >
           3.3 * std::sqrt(share * (1 - share) * (1.0 / of + 1.0 / ofOthers));
}

class Row {
public:
    // The order of the calls is the order of the columns, and a mode that a game lacks still gets
    // an empty cell to keep them aligned. Measure has to come first, because the rate check and
    // MeasureOtherHands read the wins it adds up.
    Row(const GameInfo& game, int jobs) : game_(game), jobs_(jobs) {
        text = Format("| {0} ({1}) |", English(game.title), game.id);
        for (const Level& level : LEVELS) game.Supports(1) ? Measure(level) : Add("");
        // 30 seeds on 2 screens at 3 levels make 180 matches for each rate. Without a mode for one
        // player the wins stay 0 and the check below finds nothing.
        constexpr int ofEachRate = SEEDS * int(std::size(SCREENS) * std::size(LEVELS));
        const auto [fewest, most] = std::minmax(winsAt_.front(), winsAt_.back());
        dependsOnRate = IsFarAbove(most, ofEachRate, fewest, ofEachRate);
        if (dependsOnRate) Miss("depends on the frame rate");
        HasComputer(game) ? MeasureOtherHands() : Add("");
        MeasureSeats(most_, 400, 1.3);
        game.Supports(3) ? MeasureSeats(3, 600, 1.2) : Add("");
        // With two sides half the matches tell as much.
        game.Supports(TEAM_MATCH) ? MeasureSeats(TEAM_MATCH, 300, 1.2) : Add("");
        Add(missed_);
    }
    std::string text;
    bool dependsOnRate = false;

private:
    void Add(const std::string& cell) { text += " " + cell + " |"; }
    void Miss(const std::string& what) { missed_ += (missed_.empty() ? "" : ", ") + what; }

    // Plays 180 matches for a level: 2 screens, 3 rates, 30 seeds. They are queued in just the
    // order in which the results are cut up below, so the two pairs of loops must change together.
    void Measure(const Level& level) {
        std::vector<DriveOptions> matches;
        for (const Screen& screen : SCREENS)
            for (const int fps : RATES)
                AddSeeds(matches,
                         {.game = game_.id,
                          .players = "1",
                          .difficulty = level.name,
                          .width = screen.width,
                          .height = screen.height,
                          .fps = fps},
                         SEEDS);
        const std::vector<Match> played = PlayMatches(matches, jobs_);
        // A view into `played` that shrinks from the front by 30 results at a time.
        std::span<const Match> rest = played;
        for (const Screen& screen : SCREENS) {
            text += &screen == SCREENS ? " " : "/ ";
            int winsOnIt = 0;
            // Walks the rates in the order of RATES. The sums live in the object, so they grow
            // over all screens and levels.
            for (int& winsAtRate : winsAt_) {
                const int wins = Tally(rest.first(SEEDS)).wins[0].value_or(0);
                rest = rest.subspan(SEEDS);
                text += std::to_string(wins) + ' ';
                winsOnIt += wins;
                winsAtRate += wins;
                winsOn_[&level - LEVELS] += wins;
            }
            Judge(level, screen, winsOnIt);
        }
        text += '|';
    }

    void Judge(const Level& level, const Screen& screen, int wins) {
        // The share is rounded before it is judged. Of 90 matches at Medium, 31 wins give 34 % and
        // are too hard, while 32 give 36 % and pass.
        const long percent = std::lround(100.0 * wins / double(SEEDS * std::size(RATES)));
        if (percent < level.least || percent > level.most)
            Miss(Format("{0} too {1} on a {2} ({3} %)", level.name, percent < level.least ? "hard" : "easy",
                        screen.name, percent));
    }

    void MeasureOtherHands() {
        for (const char* hands : OTHER_HANDS) {
            text += hands == OTHER_HANDS[0] ? " " : "/ ";
            for (const Level& level : LEVELS) {
                std::vector<DriveOptions> matches;
                AddSeeds(matches,
                         {.game = game_.id,
                          .players = "1",
                          .difficulty = level.name,
                          .fps = RATES[0],
                          .hands = hands},
                         SEEDS);
                // Must follow AddSeeds, which sets a far longer limit. The limit becomes 330
                // seconds, so the time in the menus does not eat into the 300 of play.
                for (DriveOptions& match : matches) match.max = LONGEST + 30; // the menus take their time
                Judge(level, hands, PlayMatches(matches, jobs_));
            }
        }
        text += '|';
    }

    void Judge(const Level& level, const char* hands, std::span<const Match> played) {
        const int wins = Tally(played).wins[0].value_or(0);
        text += std::to_string(wins) + ' ';
        // In turns a game may wait for people.
        const auto isTooLong = [](const Match& match) {
            // A match without medals did not finish within its limit and counts as too long, just
            // like one whose play lasted over 300 seconds.
            return !match.isInTurns && (!match.hasMedals || match.length > LONGEST);
        };
        if (std::ranges::any_of(played, isTooLong))
            Miss(Format("{0} too long for {1} hands", level.name, hands));
        // The comparison sets 30 matches of these hands against the 180 that Measure played at the
        // same level.
        constexpr int ofHand = SEEDS * int(std::size(SCREENS) * std::size(RATES));
        if (level.most < 100 && IsFarAbove(wins, SEEDS, winsOn_[&level - LEVELS], ofHand))
            Miss(Format("{0} too easy for {1} hands", level.name, hands));
    }

    // Hands that differ as people do. Nobody should win more than `limit` times their share of the matches
    // that have one winner.
    void MeasureSeats(int players, int count, double limit) {
        std::vector<DriveOptions> matches;
        AddSeeds(matches, {.game = game_.id, .players = std::to_string(players), .hands = "mixed"}, count);
        const Tally tally(PlayMatches(matches, jobs_));
        if (players == most_) {
            Add(std::to_string(std::lround(tally.MedianLength())));
            Add(std::to_string(tally.ties));
        }
        // An empty optional compares as less than any number, so a seat without an entry cannot
        // come out best while another has one.
        const std::size_t best = std::size_t(std::ranges::max_element(tally.wins) - tally.wins.begin());
        const int unshared = int(tally.lengths.size()) - tally.ties;
        // Ties are left out of the total, and the max avoids a division by zero when all matches
        // were ties. With 400 matches, 20 ties, two seats and a limit of 1.3, more than 65 % is
        // too much: 248 wins of 380 are reported, 246 are not.
        const double percent = 100.0 * tally.wins[best].value_or(0) / std::max(unshared, 1);
        Add(players > 1 ? Format("{0} {1}", SEATS[best], std::lround(percent)) : "");
        const auto seats =
            std::ranges::count_if(tally.wins, [](const auto& wins) { return wins.has_value(); });
        if (players > 1 && percent > limit * 100 / double(seats))
            Miss(SEATS[best] + (players == TEAM_MATCH ? " wins too often two against two"
                                                      : Format(" wins too often among {0}", players)));
        if (int(tally.lengths.size()) < count) Miss("some matches don't end");
    }

    const GameInfo& game_;
    int jobs_;
    // Each for themselves; teams have a column of their own.
    const int most_ = MostPlayersOf(game_) == TEAM_MATCH ? 2 : MostPlayersOf(game_);
    std::array<int, std::size(RATES)> winsAt_{};
    std::array<int, std::size(LEVELS)> winsOn_{};
    std::string missed_;
};

void Renew(const std::string& row, const std::string& game) {
    std::ifstream in(FILE_NAME);
    std::string text(std::istreambuf_iterator<char>(in), {});
    // Looks for the id with its brackets and the bar after it, as the Row wrote them, so a changed
    // title still finds its row. If the id is new, begin and end both lie at the end of the text
    // and the row is appended.
    const std::size_t place = text.find(Format("({0}) |", game));
    const std::size_t begin = place == text.npos ? text.size() : text.rfind('\n', place) + 1;
    const std::size_t end = place == text.npos ? text.size() : text.find('\n', place) + 1;
    text.replace(begin, end - begin, row + '\n');
    // Opening the stream empties the file, so the old text had to be read in full before. The
    // flush brings a failed write to light while the stream can still be tested.
    if (!(std::ofstream(FILE_NAME) << text << std::flush))
        throw std::runtime_error(Format("{0} cannot be written", FILE_NAME));
}

constexpr const char* HELP =
    "figures [ID...] [--jobs N]: measures these games, or all, and renews their rows "
    "in docs/figures.md; run it in the project's folder\n";

} // namespace

int main(int count, char** values) {
    if (TellsHelp(count, values, HELP)) return 0;
    try {
        const GamesToTry chosen(count, values);
        const int jobs = DriveOptions::Parse(chosen.options, {"--jobs"}).jobs;
        bool areFine = true;
        for (const GameInfo& game : chosen.games) {
            const Row row(game, jobs);
            Renew(row.text, game.id);
            std::cout << row.text << std::endl;
            areFine &= !row.dependsOnRate;
        }
        return areFine ? 0 : 1;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 2;
    }
}
