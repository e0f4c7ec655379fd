/*
 * Plays one run of the app and reports it as lines of JSON, with a summary at the end. Run creates
 * the world, listens to the log and calls Play, which prepares services and settings, starts the
 * app and then repeats input, frame and orders until an end is reached. Journal events come back
 * through Hear, which writes them and keeps their times, scores and places; HasReachedEnd,
 * IsGivenUp and TimeOf decide from these when to stop and when a shot or a dump is due. Much goes
 * through globals that belong to the current world, so the world has to exist before Play and last
 * until the summary is made.
 */
#include "app/Driver.h"

#include "app/HostileAnswers.h"
#include "app/JsonLine.h"
#include "app/RestingFingers.h"
#include "app/Start.h"
#include "app/StrayFingers.h"
#include "frames/Hand.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Dump.h"
#include "runtime/drive/Script.h"
#include "runtime/drive/Shot.h"
#include "runtime/input/KeyFingers.h"
#include "runtime/services/WorldServices.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <ostream>
#include <sstream>

using Ostrevan::Brisolas::Game::hands;

static double Now() { return TheWorld().clock.unscaledNow; }

// ---- What happens ----

// Whole numbers are written without a fraction.
static JsonLine Number(double number) {
    // The bound keeps the conversion defined and exact, as a double holds whole numbers up to
    // 2^53, about 9e15. Infinity fails the second test and NaN the first, so both stay doubles.
    if (number == std::floor(number) && std::abs(number) < 1e15) return std::int64_t(number);
    return number;
}

static JsonLine NumbersLine(const Driver::Numbers& numbers) {
    JsonLine line = JsonLine::object();
    for (const auto& [name, number] : numbers) line[name] = Number(number);
    return line;
}

void Driver::Write(std::string_view event, Journal::Values values) {
    // Log lines can still arrive while the world is being destroyed or after it; they carry
    // seconds_, which Run has set to the last time of the clock.
    JsonLine line = {{"t", Rounded(HasWorld() ? Now() : seconds_, 3)}, {"event", event}};
    for (const JournalValue& value : values) {
        JsonLine& written = line[std::string(value.name)];
        // A value is either a double or a string_view; with a third kind in the variant, std::get
        // would throw here.
        if (const auto* number = std::get_if<double>(&value.value))
            written = Number(*number);
        else
            written = std::get<std::string_view>(value.value);
    }
    out_ << JsonText(line) << '\n';
}

void Driver::Hear(std::string_view event, Journal::Values values) {
    // Comes first, so that an event is in the output even if it turns out below to be no moment.
    Write(event, values);
    // The banners draw random numbers too, and a seed must not deal other cards because a game was added.
    if (event == "popup_close" && std::get<std::string_view>(values[0].value) == "GamesList")
        TheWorld().random.Seed(options_.seed);
    // From here on Play heads back to the list if there is no script, and IsGivenUp may end the
    // run.
    if (event == "level_finished" || event == "level_quit") hasPlayed_ = true;
    if (event == "score") {
        const double score = std::get<double>(values[1].value);
        // A name not heard before starts at 0 in the map, so a first score of 0 counts as
        // unchanged. Scores of 0, 5, 5 and 7 for one name give two moments, and "score#2" is the
        // 7.
        double& known = scores_[std::string(std::get<std::string_view>(values[0].value))];
        if (std::exchange(known, score) == score) return; // the zeros at the start are no moment
    }
    if (event == "victory") {
        hasWon_ = true;
        for (const JournalValue& place : values)
            places_[std::string(place.name)] = std::get<double>(place.value);
    }
    // Times are appended as events come, so the position in the vector is the count in "score#3",
    // less one.
    eventTimes_[std::string(event)].push_back(Now());
}

// Empty as long as the event hasn't come often enough. With scores at 3 and 5.5 seconds,
// "score#2+0.1" is 5.6 and "score#3" has no time yet. A count below 1 gets no time at all.
std::optional<double> Driver::TimeOf(const Moment& moment) const {
    if (moment.event.empty()) return moment.seconds;
    const auto times = eventTimes_.find(moment.event);
    if (times == eventTimes_.end() || moment.count < 1 || moment.count > std::ssize(times->second)) return {};
    return times->second[std::size_t(moment.count - 1)] + moment.seconds;
}

bool Driver::HasReachedEnd(const Road& road) const {
    const std::string& until = options_.until;
    // Without --until the first thing that applies decides: the end of the script, then that of
    // the tutorial, then Home for a run without a game, else the victory.
    if (until.empty()) {
        if (!options_.script.empty()) return scriptEnded_;
        if (options_.tutorial) return eventTimes_.contains("tutorial_end");
        return options_.game.empty() ? road.IsOpen("Home") : hasWon_;
    }
    if (until == "victory") return hasWon_;
    if (until == "card") return eventTimes_.contains("card");
    if (until == "home") return road.IsOpen("Home");
    // On the way to a game the list shows too; what is meant is the way back.
    if (until == "list") return road.IsOpen("GamesList") && (options_.game.empty() || hasPlayed_);
    // Parse has already refused texts that are neither a number nor one of the names above.
    return Now() >= std::stof(until);
}

// The victory won't come any more: a hand has left the game, as one does with a lost deal of patience.
bool Driver::IsGivenUp() const {
    const bool waitsForVictory = options_.until == "victory" ||
                                 (options_.until.empty() && options_.script.empty() && !options_.tutorial);
    // A victory has to be heard before the loop asks this again after level_finished or
    // level_quit; one that came some frames later would find the run already given up.
    return waitsForVictory && hasPlayed_ && !hasWon_;
}

// ---- Shots and dumps ----

// What counts from an event is waited for beyond the end: "victory+4".
bool Driver::WaitsForOrders() const {
    const auto isComing = [&](const DriveOptions::Order& order) {
        // Plain seconds aren't waited for: if the match ends at 6 seconds, a shot at "8" is
        // reported as never taken, while "victory+4" keeps the run going until 10.
        return !order.moment.event.empty() && TimeOf(order.moment);
    };
    return std::ranges::any_of(shotsLeft_, isComing) || std::ranges::any_of(dumpsLeft_, isComing);
}

void Driver::CarryOutOrders(const Road& road) {
    // Adding up frame times leaves small errors; an order for 8 seconds is carried out even if the
    // clock reads 7.99995, instead of one frame later.
    static constexpr double rounding = 1e-4;
    const auto carryOut = [&](std::vector<DriveOptions::Order>& orders, const auto& action) {
        for (auto order = orders.begin(); order != orders.end();) {
            if (const auto due = TimeOf(order->moment); due && *due <= Now() + rounding) {
                // Has to come before erase, because the target belongs to the element that is
                // erased. Erase returns the next order, so the loop steps forward only where
                // nothing was removed.
                action(order->target);
                order = orders.erase(order);
            } else {
                ++order;
            }
        }
    };
    carryOut(shotsLeft_,
             [&](const std::string& file) { TakeShot({.colliders = options_.colliders}).Save(file); });
    carryOut(dumpsLeft_, [&](const std::string& path) { Dump(road, path, false); });
}

void Driver::Dump(const Road& road, const std::string& path, bool isBrief) {
    World& world = TheWorld();
    Object* top = path.empty() ? nullptr : world.FindObject(path);
    // The exception leaves Play and makes Run fail, so a mistyped path doesn't pass unnoticed.
    if (!path.empty() && !top) throw std::runtime_error("There is no '" + path + "' to dump");
    // Without a path the running game is dumped, and the whole world if there is none.
    if (!top && !road.RunningGame().empty()) top = world.Root().Find(road.RunningGame());
    const auto write = [this](std::string_view event, Journal::Values values) { Write(event, values); };
    // What a game is stuck in shows in its own components.
    DumpObjects(top ? *top : world.Root(), isBrief ? "games/" : "", write);
    // Without a path the coroutines of the whole world are listed, even where the objects were
    // only the game's. With one, top cannot be null here, since a path that isn't found has thrown
    // above.
    DumpRoutines(path.empty() ? world.Root() : *top, write);
}

// ---- The run ----

// Whoever comes back to a stored app comes back on the next day.
static std::int64_t NextDay(const std::string& store) {
    // The file holds the day of the next run. If it is missing, reading fails and day stays 0, so
    // the first run gets 0 and leaves 1. The folder must exist already, or the number is lost;
    // Play creates it before calling this.
    const std::string file = store + "/day";
    std::int64_t day = 0;
    std::ifstream(file) >> day;
    std::ofstream(file) << day + 1;
    return day;
}

static void ShowBanners(int height) {
    services->answers.Tell("values[applovinBannerId] banner");
    services->answers.Tell("adverts.banner " + std::to_string(height));
}

// Between games, too.
static void ShowInterstitials() {
    services->answers.Tell("values[applovinInterstitialId] interstitial");
    services->answers.Tell("adverts.load ok");
}

void Driver::Play(Road& road) {
    World& world = TheWorld();
    drawing->SetScreenSize(options_.width, options_.height);
    services->answers.Tell("device.language " + options_.language);
    if (options_.hasNotch) services->answers.Tell("device.insets 0 130 0 80");
    keyFingers->areNeeded = options_.keyHints;
    Script script(options_.script);
    StrayFingers strayFingers(options_.seed);
    HostileAnswers hostileAnswers(options_.seed);
    RestingFingers restingFingers(options_.seed);
    // A script without a game gets no destination here. Settle has made sure that the tutorial and
    // the card come with a game.
    if (options_.tutorial)
        road.GoToTutorial(options_.game, options_.players);
    else if (options_.until == "card")
        road.GoToCard(options_.game, options_.players);
    else if (!options_.game.empty())
        road.GoToGame(options_.game, options_.players, options_.difficulty);
    else if (options_.script.empty())
        road.GoHome();
    // Hear comes first, so the event is written and timed before the road and the script react to
    // it. Its early return for an unchanged score ends just Hear; the others still get the event.
    // The lambda refers to locals of Play, which is why Run removes it once Play is over.
    journal->listener = [&](std::string_view event, Journal::Values values) {
        Hear(event, values);
        road.Hear(event, values);
        script.Hear(event, values);
        restingFingers.Hear(event);
    };
    if (!options_.store.empty()) {
        std::filesystem::create_directories(options_.store);
        // The clock counts microseconds, and 24 * 60 * 60 * 1,000,000 is one day. It is set before
        // StartApp, so the app sees the new day from its start.
        world.clock.utcAtStart = NextDay(options_.store) * 86'400'000'000;
    }
    if (options_.hostile || options_.threads) ShowInterstitials();
    if (options_.banner > 0) ShowBanners(options_.banner);
    if (options_.hostile) hostileAnswers.Tell();
    services->answers.comeBesideFrames = options_.threads;
    // These frames pass on the same clock that moments and --max are measured by, so they count
    // there too.
    for (int frame = 0; frame < options_.late; ++frame) world.Frame(1.0f / float(options_.fps));
    StartApp(options_.store.empty() ? "" : options_.store + "/preferences", options_.game);
    if (options_.leftHanded)
        for (const char* seat : {"red", "blue"})
            services->store.SetInt(Format("SettingsModel.{0}PlayerLeftHanded", seat), 1);
    // Nobody sees adverts who has not been asked for stars.
    if (options_.banner > 0) services->store.SetInt("RateApp.askedCount", 1);

    using People = Ostrevan::Brisolas::Game::Hands::People;
    if (options_.hands == "quick") hands->people = People::QUICK;
    if (options_.hands == "mixed") hands->people = People::MIXED;
    // "quick" and "mixed" have just set people and play like others, only with another temper.
    // "idle", "hammering" and "holding" leave it alone and so give false, which makes the loop
    // pass their name to Hands::Play.
    const bool playProperly = options_.hands.empty() || hands->people != People::CHILDREN;

    bool hasEnded = false;
    while (true) {
        // Once reached, the end stays reached, even if Home is left again while a shot is still
        // waited for.
        hasEnded = hasEnded || HasReachedEnd(road);
        // --max and a lost victory stop the run even if orders are still waiting; these are then
        // listed as undone below.
        if ((hasEnded && !WaitsForOrders()) || IsGivenUp() || Now() >= options_.max) break;
        if (hasPlayed_ && options_.script.empty() && road.HasArrived()) road.GoToList();
        // The script does nothing until the road has arrived, so the two don't touch controls in
        // the same frame.
        if (road.HasArrived())
            script.Play();
        else
            road.Walk();
        scriptEnded_ = script.HasEnded();
        const float seconds = 1.0f / float(options_.fps);
        // A sleeping app gets no fingers, no orders and no afterFrame; an order that falls due
        // meanwhile is carried out after the first frame that follows.
        if (script.IsAsleep()) {
            world.Sleep(seconds);
            continue;
        }
        if (options_.hostile) hostileAnswers.LeaveAndComeBack();
        if (options_.strayFingers) strayFingers.Play(!road.RunningGame().empty());
        if (options_.restingFingers) restingFingers.Play(!road.RunningGame().empty());
        // Between games the monkey gets the empty name of no game, whatever the hands are; within
        // one, odd hands get their kind, such as "idle", in place of the game's name.
        if (options_.monkey)
            hands->Play(playProperly || road.RunningGame().empty() ? road.RunningGame() : options_.hands);
        // Fingers are set before the frame, so that it sees them, and shots come after it, so that
        // they show its result.
        world.Frame(seconds);
        CarryOutOrders(road);
        if (afterFrame) afterFrame();
    }

    if (hasEnded)
        result_ = hasWon_ ? "victory" : "done";
    else
        result_ = IsGivenUp() ? "given up" : "too long";
    // Shows what the game was waiting for when time ran out.
    if (result_ == "too long") Dump(road, "", true);
    std::string undone;
    const auto add = [&](const std::string& text) { undone += (undone.empty() ? "" : "; ") + text; };
    if (!script.HasEnded()) add(Format("the script has not got past line {0}", script.NextLine()));
    for (const auto& shot : shotsLeft_) add("the shot at " + shot.moment.Text() + " was never taken");
    for (const auto& dump : dumpsLeft_) add("the dump at " + dump.moment.Text() + " was never made");
    if (undone.empty()) return;
    PlatformLog(LogLevel::Error, "The run is over, but " + undone);
    // The error logged above fails an ordinary run already, but --hostile forgives errors, so the
    // result has to say it too. "given up" and "too long" stay as they are, since Run counts
    // neither as a success.
    if (hasEnded) result_ = "failed";
}

// The numbers of the whole run are not known yet.
JsonLine Driver::Summary() const {
    // Needs the world for its frame count and hash, so Run calls this before it destroys the
    // world.
    World& world = TheWorld();
    std::ostringstream hash;
    hash << std::hex << world.StateHash();
    return {{"result", result_},
            {"t", Rounded(seconds_, 3)},
            {"scores", NumbersLine(scores_)},
            {"places", NumbersLine(places_)},
            {"errors", 0},
            {"warnings", 0},
            {"frames", world.clock.frame},
            {"wall_seconds", 0},
            {"hash", hash.str()}};
}

bool Driver::Run() {
    const auto begin = std::chrono::steady_clock::now();
    // An optional, so that the world can be destroyed in the middle of the function, while the
    // listener still counts.
    std::optional<World> world(std::in_place, options_.seed);
    const LogListener before = ListenToPlatformLog([&](LogLevel level, std::string_view text) {
        // errors_++ is reached for errors alone, and just the first finds 0, so firstError_ keeps
        // the text of the first one. Counting doesn't depend on --verbose, which merely adds the
        // lower levels to the output.
        if (level >= LogLevel::Error && errors_++ == 0) firstError_ = text;
        warnings_ += level == LogLevel::Warning;
        const JournalValue values[] = {{"level", NameOf(level)}, {"text", text}};
        if (level >= LogLevel::Warning || options_.verbose) Write("log", values);
    });
    Road road;
    try {
        Play(road);
    } catch (const std::exception& failure) {
        // Goes through the listener above, so the failure is counted and written as a log line
        // before the summary.
        PlatformLog(LogLevel::Error, failure.what());
        result_ = "failed";
    }
    journal->listener = nullptr;
    // Has to be read while there is a world; the summary and any later log lines use it.
    seconds_ = Now();
    JsonLine summary = Summary();
    world.reset(); // what goes wrong at the very end counts too
    ListenToPlatformLog(before);
    const std::chrono::duration<double> wall = std::chrono::steady_clock::now() - begin;
    // Filled in after the world is gone and the old listener is back, so errors from its
    // destruction are included.
    summary["errors"] = errors_;
    summary["warnings"] = warnings_;
    summary["wall_seconds"] = Rounded(wall.count(), 3);
    out_ << JsonText(summary) << std::endl;
    // With --hostile logged errors are forgiven, but an exception, a timeout or a lost victory
    // still fails through result_.
    return (errors_ == 0 || options_.hostile) && (result_ == "victory" || result_ == "done");
}
