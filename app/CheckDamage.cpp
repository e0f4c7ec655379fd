// What a game with a damaged template comes to. Each seed takes away or changes something in one of the
// game's templates and plays it with hands and stray fingers. The game must play and let people leave, or be
// refused; then the menus must lead home. No crash, no dead end.
#include "app/Apart.h"
#include "app/Collection.h"
#include "app/DriveOptions.h"
#include "app/StrayFingers.h"
#include "app/TestApp.h"
#include "frames/GameView.h"
#include "frames/seats/GameCloseButtonView.h"
#include "framework/button/Bottone.h"
#include "runtime/base/Help.h"
#include "runtime/base/Text.h"
#include "runtime/content/Templates.h"
#include "runtime/input/Input.h"
#include "runtime/ui/ScreenPoint.h"

#include <csignal>
#include <fstream>
#include <iostream>
#include <new>
#include <sstream>
#include <sys/resource.h>
#include <unistd.h>

using Ostrevan::Brisolas::Game::GameCloseButtonView;
using Ostrevan::Shared::NPlayers::GameView;

namespace {

// ---- Damage ----

std::string TextOf(const std::string& file) {
    // A file that can't be opened gives an empty text and no exception.
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// Appends the text in double quotes, so that characters with a meaning in YAML stay plain text.
// Only line breaks, quotes and backslashes need an escape here: say "hi" becomes "say \"hi\"".
void Quote(const std::string& text, std::string& yaml) {
    yaml += '"';
    for (const char c : text)
        yaml += c == '\n' ? "\\n" : c == '"' || c == '\\' ? std::string{'\\', c} : std::string{c};
    yaml += '"';
}

// Writes the tree in flow style, with brackets and braces. That needs no indentation, so the
// recursion has no depth to carry, and YAML allows the comma after the last item.
void Write(const Node& node, std::string& yaml) {
    if (node.IsText()) return Quote(node.text, yaml);
    yaml += node.IsList() ? '[' : '{';
    for (const Node& item : node.items) {
        Write(item, yaml);
        yaml += ",\n";
    }
    for (const NodeEntry& entry : node.entries) {
        Quote(entry.key, yaml);
        yaml += ": ";
        Write(entry.value, yaml);
        yaml += ",\n";
    }
    yaml += node.IsList() ? ']' : '}';
}

// Makes one random damage when constructed: `text` is then the damaged template and `what` tells
// what was done to it. The file itself is only read. All choices come from the given generator, so
// the same seed damages the same place.
class Damage {
public:
    Damage(const std::string& file, Random& random) : random_(random) {
        what = Format("{0}: ", file);
        text = TextOf(file);
        // One in five changes raw lines, which may no longer parse at all. The others change the
        // parsed tree and write it out again, so the damage gets past the parser to the code that
        // uses the template.
        if (random.Chance(0.2f)) {
            ChangeLines();
            return;
        }
        Node tree = ParseContent(text, file);
        Gather(tree);
        ChangeNode();
        text.clear();
        Write(tree, text);
    }
    std::string text, what;

private:
    struct Place {
        // The parent and an index, since leaving something out needs the list that holds it. The
        // pointer leads into the constructor's tree and holds only until something is removed
        // there.
        Node* parent;
        std::size_t index;
        bool isWhole; // a component or an object
    };

    // Notes every item and entry below the node as a place that can be damaged. `areObjects`
    // counts for the direct items only; the recursion into an item starts again with false.
    void Gather(Node& node, bool areObjects = false) {
        for (std::size_t i = 0; i < node.items.size(); ++i) {
            places_.push_back({&node, i, areObjects});
            Gather(node.items[i]);
        }
        for (std::size_t i = 0; i < node.entries.size(); ++i) {
            const std::string& key = node.entries[i].key;
            // A key with a capital first letter names a component. The cast is needed because
            // std::isupper is undefined for negative chars.
            places_.push_back({&node, i, std::isupper(static_cast<unsigned char>(key[0])) != 0});
            Gather(node.entries[i].value, key == "children");
        }
    }

    template <class T> T& Any(std::vector<T>& list) {
        return list.at(std::size_t(random_.Int(0, int(list.size()))));
    }

    // Changes exactly one place. In half of the cases only components and objects stand for
    // choice, which would otherwise come up just in proportion to their number among all the
    // single values.
    void ChangeNode() {
        const bool wantsWhole = random_.Chance(0.5f);
        if (wantsWhole) std::erase_if(places_, [](const Place& place) { return !place.isWhole; });
        const auto [parent, index, isWhole] = Any(places_);
        Node& value = parent->IsList() ? parent->items[index] : parent->entries[index].value;
        const std::string name =
            parent->IsList() ? value.TextOf("object", "an item") : parent->entries[index].key;
        // Told before the change: once the place is erased, `value` refers to nothing that can be
        // read.
        what += Format("line {0}, {1}", value.line, name);
        // A single text mostly gets another value. Lists, maps, components and objects, and three
        // in ten of the texts, are left out instead.
        if (!isWhole && value.IsText() && random_.Chance(0.7f)) {
            std::vector<std::string> others = {"0", "-1", "1", "65536", "1e9", "0.0001", "nan", "", "true"};
            value.text = Any(others);
            what += " is '" + value.text + "'";
            return;
        }
        what += " is left out";
        if (parent->IsList())
            parent->items.erase(parent->items.begin() + std::ptrdiff_t(index));
        else
            parent->entries.erase(parent->entries.begin() + std::ptrdiff_t(index));
    }

    void ChangeLines() {
        std::vector<std::string> lines;
        std::istringstream in(text);
        for (std::string line; std::getline(in, line);) lines.push_back(line);
        for (int changes = random_.Int(1, 4); changes > 0; --changes) {
            std::string& line = Any(lines);
            what += Format("line {0} changes; ", int(&line - lines.data()) + 1);
            switch (random_.Int(0, 4)) {
            case 0:
                // Emptied, not removed, so that the numbers told for later lines still fit the
                // file.
                line.clear();
                break;
            case 1:
                line = Any(lines);
                break;
            case 2:
                std::swap(line, Any(lines));
                break;
            default:
                if (!line.empty()) line.erase(std::size_t(random_.Int(0, int(line.size()))), 1);
            }
        }
        text.clear();
        for (const std::string& line : lines) text += line + '\n';
    }

    // Shared with whoever made the damage, so each draw here also moves on what the owner draws
    // next.
    Random& random_;
    std::vector<Place> places_;
};

// ---- Playing it ----

enum class Outcome { Played, Refused, Failed };

// Plain data, since a child process writes it into shared memory.
struct Attempt {
    // Set before the fork, so a child that dies without a word counts as failed.
    Outcome outcome = Outcome::Failed;
    // Arrays inside the struct, as a std::string would keep its characters in the child's own
    // memory. Writers copy at most 399 characters, and the zero after them ends the text.
    char what[400] = "", failure[400] = "";

    void Fail(const std::string& why) {
        outcome = Outcome::Failed;
        why.copy(failure, sizeof failure - 1);
    }
};

// Holds for the calling process, so it belongs in the child. What goes beyond a limit dies by a
// signal, which WorkApart reports as a crash.
void Limit() {
    const rlimit seconds = {60, 60};
    setrlimit(RLIMIT_CPU, &seconds);
#ifndef __SANITIZE_ADDRESS__
    // Two GiB of address space; without the cast the shift would overflow an int. AddressSanitizer
    // reserves far more than that for itself, so its builds go without.
    const rlimit bytes = {rlim_t(2) << 30, rlim_t(2) << 30};
    setrlimit(RLIMIT_AS, &bytes);
    // A std::bad_alloc would be a std::exception like others, and the handler around the hands in
    // Play would swallow it. The signal can't be missed.
    std::set_new_handler([] { std::raise(SIGKILL); });
#endif
    alarm(300); // for what waits without working
}

// Walks to the game with whole templates, puts the damaged one in, and then plays and leaves, or
// finds the game refused. Both ways must end at home. Whatever goes wrong is thrown, with the
// errors logged so far.
Outcome Play(const GameInfo& game, std::uint64_t seed, Attempt& attempt) {
    Random random(seed);
    StrayFingers fingers(seed);
    TestApp app(game.id);
    app.world.random.Seed(seed);
    std::vector<int> counts = CountsOf(game);
    const int players = counts.at(std::size_t(random.Int(0, int(counts.size()))));

    std::vector<std::string> own;
    // The game's own templates are those in the folder of its main one: `a/b.yaml` and `a/c.yaml`
    // both give `a`.
    const auto folderOf = [](const std::string& file) { return file.substr(0, file.rfind('/')); };
    for (const std::string& name : templates->Names())
        if (folderOf(templates->FileOf(name)) == folderOf(templates->FileOf(game.id))) own.push_back(name);
    const std::string& name = own.at(std::size_t(random.Int(0, int(own.size()))));
    Damage damage(templates->FileOf(name), random);
    damage.what.copy(attempt.what, sizeof attempt.what - 1); // first, for it may crash

    bool hasHands = true, hasStrayFingers = true;
    // Runs up to so many seconds at 60 frames each, and returns whether the condition holds at the
    // end. It is asked before each frame, so one that already holds costs no frame.
    const auto playFor = [&](float seconds, auto&& isOver) {
        for (int frame = 0; frame < int(60 * seconds) && !isOver(); ++frame) {
            app.road.Walk();
            try {
                if (hasHands) Ostrevan::Brisolas::Game::hands->Play(app.road.RunningGame());
            } catch (const std::exception&) {
                hasHands = false; // they find nothing to play with
            }
            if (hasStrayFingers && !app.road.RunningGame().empty()) fingers.Play(true);
            app.world.Frame(1.0f / 60);
        }
        return isOver();
    };
    const auto isRunning = [&] { return !app.road.RunningGame().empty(); };
    const auto isBack = [&] { return !isRunning() && app.road.IsOpen("GamesList"); };

    app.road.GoToGame(game.id, std::to_string(players), "Medium");
    playFor(60, [&] { return app.road.IsOpen("GameMode"); });
    // Only now, after the walk through the menus, so that those before the game's start have not
    // met the damage.
    templates->AddText(name, damage.text);
    const bool isRefused = !playFor(30, isRunning);
    // Not starting is fine only if the app has said so; silence for 30 seconds is a dead end.
    if (isRefused && app.errors.find("Game cannot be loaded") == std::string::npos)
        throw std::runtime_error("It neither starts nor is refused. " + app.errors);
    if (!isRefused) {
        playFor(15, [&] { return !isRunning(); });
        // From here on nobody else touches the screen, and what was held is let go, so only the
        // presses below can end the game.
        hasHands = hasStrayFingers = false;
        input->CancelAll();
        // As people leave: by a tap, and by holding what it offers; in the end by the back button of their
        // phone. Between two rounds they have to wait.
        for (int attempt = 0; attempt < 80 && isRunning(); ++attempt) {
            const Ref<GameCloseButtonView> exit = *GameCloseButtonView::Instance;
            const bool isOffered = exit && exit->_closeButton->object.IsActive(), takesKey = attempt >= 60;
            if (takesKey)
                input->Press(Key::Escape);
            else if (exit)
                input->Press(1, ScreenPoint(isOffered ? exit->_closeButton->object : exit->object));
            playFor(isOffered || takesKey ? 1.5f : 0.1f, [&] { return !isRunning(); });
            input->Release(Key::Escape);
            input->Release(1);
            playFor(0.4f, [&] { return !isRunning(); });
        }
        if (!playFor(30, isBack)) throw std::runtime_error("It can't be left. " + app.errors);
    }
    app.road.GoHome();
    if (!playFor(30, [&] { return app.road.HasArrived(); }))
        throw std::runtime_error("The menus don't lead home. " + app.errors);
    return isRefused ? Outcome::Refused : Outcome::Played;
}

// Runs in the child. Exceptions become the attempt's failure here; a crash gets past this and is
// noted by the parent.
void Try(const GameInfo& game, std::uint64_t seed, Attempt& attempt) {
    Limit();
    try {
        attempt.outcome = Play(game, seed, attempt);
    } catch (const std::exception& failure) {
        attempt.Fail(failure.what());
    }
}

// Prints what fails, and a line for all.
bool PlayAll(const std::vector<GameInfo>& games, const DriveOptions& options) {
    // Piece i is game i / seeds with seed i % seeds: with 100 seeds, piece 250 is the third game
    // with the 51st seed. The array must exist before the first fork, or the children would not
    // write into the same memory.
    const std::size_t seeds = options.seeds.size(), count = games.size() * seeds;
    const SharedArray<Attempt> attempts(count);
    int outcomes[3] = {};
    WorkApart(
        count, options.jobs,
        [&](std::size_t i) { Try(games[i / seeds], options.seeds[i % seeds], attempts[i]); },
        [&](std::size_t i, const ApartEnd& end) {
            Attempt& attempt = attempts[i];
            // A crash overrules what the child wrote, even if it had already noted a good outcome.
            if (!end.crash.empty()) attempt.Fail(end.crash);
            ++outcomes[int(attempt.outcome)];
            if (attempt.outcome == Outcome::Failed)
                std::cout << Format("check_damage {0} --seeds {1}: {2} ({3})", games[i / seeds].id,
                                    options.seeds[i % seeds], attempt.failure, attempt.what)
                          << std::endl;
        });
    std::cout << Format("{0} damaged templates: {1} played, {2} refused, {3} failed", count, outcomes[0],
                        outcomes[1], outcomes[2])
              << std::endl;
    return outcomes[int(Outcome::Failed)] == 0;
}

constexpr const char* HELP =
    "check_damage [ID...] [--seeds 1-100] [--jobs N]: plays these games, or all, with damaged templates\n";

} // namespace

int main(int count, char** values) {
    if (TellsHelp(count, values, HELP)) return 0;
    try {
        GamesToTry chosen(count, values);
        // The defaults go to the front, so that options from the command line come after them.
        chosen.options.insert(chosen.options.begin(), {"--game", "any", "--seeds", "1-100"});
        // 0 if nothing failed, 1 if something did, and 2 below for a command line that makes no
        // sense.
        return PlayAll(chosen.games, DriveOptions::Parse(chosen.options)) ? 0 : 1;
    } catch (const std::invalid_argument& mistake) {
        std::cerr << mistake.what() << '\n' << HELP;
        return 2;
    }
}
