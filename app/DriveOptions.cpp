/*
 * Turns the command line into DriveOptions. Parse goes through the arguments once, and an option
 * that needs a value takes the argument behind it; values made of several parts are split with Cut
 * and read by small helpers. Settle runs after the last argument, so what options mean for each
 * other doesn't depend on their order. Mistakes found here are thrown as std::invalid_argument
 * with the option or the conflict in the message, and main turns them into status 2. Varied is a
 * later step of its own: it derives a copy from the seed and leaves the parsed options alone.
 */
#include "app/DriveOptions.h"

#include "framework/text/StringaTradotta.h"
#include "runtime/base/Text.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <stdexcept>

// Writes a moment back in the form that MomentFrom reads, leaving out what equals the default: the
// third score without seconds gives "score#3", the first one just "score". Driver names undone
// shots and dumps with it.
std::string Moment::Text() const {
    if (event.empty()) return Format("{0}", seconds);
    return event + (count > 1 ? Format("#{0}", count) : "") + (seconds > 0 ? Format("+{0}", seconds) : "");
}

// The name of the option is passed along for the message alone.
template <class N> static N NumberFrom(const std::string& text, const std::string& option) {
    if (const auto number = AsNumber<N>(text)) return *number;
    throw std::invalid_argument(option + " needs a number, not '" + text + "'");
}

// What stands before and behind the first mark; without one all stands before it.
static std::pair<std::string, std::string> Cut(const std::string& text, char mark) {
    // Cuts at the first mark and leaves later ones in the second half, so "3,7,20-25" gives "3"
    // and "7,20-25", and a file name may contain '='. A mark at the very end gives an empty second
    // half too, so callers cannot tell it from a missing one by that half.
    const std::size_t at = text.find(mark);
    if (at == text.npos) return {text, ""};
    return {text.substr(0, at), text.substr(at + 1)};
}

static Moment MomentFrom(const std::string& text, const std::string& option) {
    // A first letter tells an event from plain seconds. An empty text is no special case here:
    // text[0] is then the terminating zero, and NumberFrom gets the text. The cast is needed
    // because std::isalpha is undefined for negative values of char.
    if (!std::isalpha(static_cast<unsigned char>(text[0])))
        return {.seconds = NumberFrom<double>(text, option)};
    // The seconds stand last and are cut off first: "score#3+0.1" becomes "score#3" and "0.1",
    // then "score" and "3". Left out, the count is 1 and the seconds are 0.
    const auto [counted, seconds] = Cut(text, '+');
    const auto [event, count] = Cut(counted, '#');
    return {event, count.empty() ? 1 : NumberFrom<int>(count, option),
            seconds.empty() ? 0 : NumberFrom<double>(seconds, option)};
}

// "play+2=a.png" gives the moment play+2 and the target a.png. Without '=' the target stays empty,
// which Settle refuses for a shot but which is fine for a dump: Driver::Dump then chooses the
// object itself.
static DriveOptions::Order OrderFrom(const std::string& text, const std::string& option) {
    const auto [moment, target] = Cut(text, '=');
    return {MomentFrom(moment, option), target};
}

// "1-100", "3,7,20-25"
static std::vector<std::uint64_t> SeedsFrom(std::string list, const std::string& option) {
    // Limits a single range, not the whole list: "1-1000000" has a difference of 999999 and
    // passes, "1-1000001" is refused.
    static constexpr std::uint64_t most = 1'000'000;
    std::vector<std::uint64_t> seeds;
    // Runs at least once, so that an empty list reaches NumberFrom instead of quietly giving no
    // seeds. Seeds named twice are kept twice, in the order given.
    do {
        const auto [range, rest] = Cut(list, ',');
        const auto [from, to] = Cut(range, '-');
        const auto first = NumberFrom<std::uint64_t>(from, option);
        // Without '-' Cut returns the whole range as its first half, which is how "7" is told from
        // "7-": the first is the single seed 7, the second asks NumberFrom for an end.
        const auto last = from == range ? first : NumberFrom<std::uint64_t>(to, option);
        // The numbers are unsigned, so last < first has to be tested before the subtraction, which
        // would wrap around to a huge number.
        if (last < first || last - first >= most)
            throw std::invalid_argument(option + " cannot be '" + range + "'");
        // Counts the distance from the first seed instead of the seed itself, so the loop ends
        // even if the range reaches the greatest 64-bit number.
        for (std::uint64_t i = 0; i <= last - first; ++i) seeds.push_back(first + i);
        list = rest;
    } while (!list.empty());
    return seeds;
}

// Returns the contents, so options.script holds the text and not the path. An empty file therefore
// counts as no script wherever options.script.empty() is asked.
static std::string FileText(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw std::invalid_argument("cannot read " + path);
    return {std::istreambuf_iterator<char>(in), {}};
}

// What options mean for each other.
static void Settle(DriveOptions& options) {
    const auto require = [](bool holds, const char* mistake) {
        if (!holds) throw std::invalid_argument(mistake);
    };
    for (const DriveOptions::Order& shot : options.shots) {
        require(!shot.target.empty(), "--shot needs MOMENT=FILE.png");
        // These events belong to the way to the card, so such a shot turns the run into one that
        // goes there, unless --until or --tutorial has said otherwise. This has to happen before
        // isInMenus is computed below, or the demand for --game would miss it.
        const bool isOfCard = shot.moment.event == "banner" || shot.moment.event == "card";
        if (isOfCard && options.until.empty() && !options.tutorial) options.until = "card";
    }
    const bool isOfGame = !options.players.empty() || options.difficulty != DriveOptions().difficulty;
    require(!options.game.empty() || !isOfGame, "--players and --difficulty need --game");
    const bool hasSeeds = !options.seeds.empty(), hasSheet = !options.sheet.empty();
    const bool isInMenus = options.tutorial || options.until == "card";
    require(!options.game.empty() || !(hasSeeds || isInMenus),
            "--seeds, --tutorial and the card need --game");
    require(options.store.empty() || !(hasSeeds || hasSheet),
            "--seeds and --sheet play more than once, which would change the --store");
    require(!hasSeeds || !(hasSheet || isInMenus || !options.shots.empty() || !options.dumps.empty()),
            "--seeds only measures matches: look at one of them with --seed");
    // Both modes need adverts to be answered, so a banner gets a height unless --banner gave one.
    // They also switch on the monkey, as --seeds and --sheet do, but not beside a script, which
    // plays by itself; --hands switches it on in any case.
    const bool hasAdverts = options.hostile || options.threads;
    if (hasAdverts && options.banner == 0) options.banner = 170;
    // Somebody has to play the match.
    if (!options.hands.empty() || ((hasAdverts || hasSeeds || hasSheet) && options.script.empty()))
        options.monkey = true;
}

// Every combination comes within six seeds for each language.
DriveOptions DriveOptions::Varied() const {
    static constexpr int rates[] = {60, 30, 120};
    DriveOptions varied = *this;
    if (!varies) return varied;
    // Width and height hang on seed % 2 and the frame rate on seed % 3, which have no common
    // factor, so six seeds in a row give all six pairs. They replace what --size, --fps and
    // --language said. Nothing but the seed goes in, so calling Varied on its own result changes
    // nothing.
    std::tie(varied.width, varied.height) = seed % 2 ? std::pair(1080, 2340) : std::pair(1200, 1600);
    varied.fps = rates[seed % 3];
    // seed / 6 shifts the language by one after each six seeds: seeds 1, 7 and 13 share phone and
    // 30 fps and take the indices 1, 2 and 3. With seed % size alone, an even number of languages
    // would tie each language to one screen size.
    varied.language = LANGUAGES[(seed % 6 + seed / 6) % LANGUAGES.size()];
    return varied;
}

// An option given twice keeps its last value, except --shot and --dump, which collect.
DriveOptions DriveOptions::Parse(std::span<const std::string> arguments,
                                 std::initializer_list<std::string_view> known) {
    DriveOptions options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        const auto isUnknown = [&] { return std::find(known.begin(), known.end(), option) == known.end(); };
        // An empty list of known names stands for a program that understands all options below.
        // Otherwise a name outside the list is refused here, before its value is looked at.
        if (known.size() > 0 && isUnknown())
            throw std::invalid_argument("there is no option '" + option + "'");
        const auto value = [&] {
            if (i + 1 == arguments.size()) throw std::invalid_argument(option + " needs a value");
            // Moves the loop's own index, so the value isn't read as an option in the next round.
            // It is taken whatever it looks like, even if it begins with "--".
            return arguments[++i];
        };
        const auto oneOf = [&](std::initializer_list<std::string_view> allowed) {
            const std::string chosen = value();
            if (std::find(allowed.begin(), allowed.end(), chosen) != allowed.end()) return chosen;
            throw std::invalid_argument(option + " cannot be '" + chosen + "'");
        };
        if (option == "--game")
            options.game = value();
        else if (option == "--players")
            options.players = oneOf({"1", "2", "3", "4", "22"});
        else if (option == "--difficulty")
            options.difficulty = oneOf({"Easy", "Medium", "Hard"});
        else if (option == "--seed")
            options.seed = NumberFrom<std::uint64_t>(value(), option);
        else if (option == "--seeds")
            options.seeds = SeedsFrom(value(), option);
        else if (option == "--jobs")
            options.jobs = std::max(1, NumberFrom<int>(value(), option));
        else if (option == "--fps")
            options.fps = std::max(1, NumberFrom<int>(value(), option));
        else if (option == "--language")
            options.language = value();
        else if (option == "--store")
            options.store = value();
        else if (option == "--script")
            options.script = FileText(value());
        else if (option == "--monkey")
            options.monkey = true;
        else if (option == "--hands")
            options.hands = oneOf({"idle", "hammering", "holding", "quick", "mixed"});
        else if (option == "--stray")
            options.strayFingers = options.monkey = true;
        else if (option == "--hostile")
            options.hostile = true;
        else if (option == "--threads")
            options.threads = true;
        else if (option == "--rest")
            options.restingFingers = options.monkey = true;
        else if (option == "--late")
            options.late = NumberFrom<int>(value(), option);
        else if (option == "--vary")
            options.varies = true;
        else if (option == "--left-handed")
            options.leftHanded = true;
        else if (option == "--keys")
            options.keyHints = true;
        else if (option == "--notch")
            options.hasNotch = true;
        else if (option == "--banner")
            options.banner = NumberFrom<int>(value(), option);
        else if (option == "--tutorial")
            options.tutorial = true;
        else if (option == "--max")
            options.max = NumberFrom<float>(value(), option);
        else if (option == "--shot")
            options.shots.push_back(OrderFrom(value(), option));
        else if (option == "--dump")
            options.dumps.push_back(OrderFrom(value(), option));
        else if (option == "--sheet")
            options.sheet = value();
        else if (option == "--colliders")
            options.colliders = true;
        else if (option == "--verbose")
            options.verbose = true;
        else if (option == "--until") {
            // A number is read here just to refuse nonsense before the run starts; the text itself
            // is kept, and Driver::HasReachedEnd converts it.
            const std::string& until = options.until = value();
            if (until != "victory" && until != "card" && until != "list" && until != "home")
                NumberFrom<float>(until, option);
        } else if (option == "--size") {
            // "1080x2340" gives 1080 and 2340. Without an 'x' the height is an empty text, which
            // goes to NumberFrom like any other. Sizes below 1 are raised to 1.
            const auto [width, height] = Cut(value(), 'x');
            options.width = std::max(1, NumberFrom<int>(width, option));
            options.height = std::max(1, NumberFrom<int>(height, option));
        } else {
            throw std::invalid_argument("there is no option '" + option + "'");
        }
    }
    Settle(options);
    return options;
}
