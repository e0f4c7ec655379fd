#include "app/Driver.h"

#include "app/Start.h"
#include "frames/GameInfo.h"
#include "frames/Hand.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/draw/Drawing.h"
#include "runtime/drive/Script.h"
#include "runtime/services/WorldServices.h"

#include <charconv>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <ostream>
#include <sstream>

using Line = nlohmann::ordered_json;

// Bytes that are no text must not end a run.
static std::string Text(const Line& line) {
    return line.dump(-1, ' ', false, Line::error_handler_t::replace);
}

// ---- Options ----

template <class N> static N NumberFrom(const std::string& text, const std::string& option) {
    N value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument(option + " needs a number, not '" + text + "'");
    return value;
}

static std::string FileText(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw std::invalid_argument("cannot read " + path);
    return {std::istreambuf_iterator<char>(in), {}};
}

DriveOptions DriveOptions::Parse(std::span<const std::string> arguments) {
    DriveOptions options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        const auto value = [&] {
            if (i + 1 == arguments.size()) throw std::invalid_argument(option + " needs a value");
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
        else if (option == "--max")
            options.max = NumberFrom<float>(value(), option);
        else if (option == "--until") {
            options.until = value();
            if (options.until != "victory" && options.until != "list" && options.until != "home")
                NumberFrom<float>(options.until, option);
        } else if (option == "--size") {
            const std::string size = value();
            const std::size_t x = std::min(size.find('x'), size.size());
            options.width = NumberFrom<int>(size.substr(0, x), option);
            options.height = NumberFrom<int>(size.substr(std::min(x + 1, size.size())), option);
        } else if (option == "--shot") {
            const std::string shot = value();
            const std::size_t equals = std::min(shot.find('='), shot.size());
            options.shots.emplace(NumberFrom<float>(shot.substr(0, equals), option),
                                  shot.substr(std::min(equals + 1, shot.size())));
        } else {
            throw std::invalid_argument("there is no option '" + option + "'");
        }
    }
    return options;
}

// ---- What happens ----

// Whole numbers are written without a fraction.
static Line Number(double number) {
    if (number == std::floor(number) && std::abs(number) < 1e15) return std::int64_t(number);
    return number;
}

static Line Numbers(const std::map<std::string, double, std::less<>>& numbers) {
    Line line = Line::object();
    for (const auto& [name, number] : numbers) line[name] = Number(number);
    return line;
}

void Driver::Write(std::string_view event, Journal::Values values) {
    Line line = {{"t", std::round(TheWorld().clock.unscaledNow * 1000) / 1000}, {"event", event}};
    for (const JournalValue& value : values) {
        Line& written = line[std::string(value.name)];
        if (const auto* number = std::get_if<double>(&value.value))
            written = Number(*number);
        else
            written = std::get<std::string_view>(value.value);
    }
    out_ << Text(line) << '\n';
}

void Driver::Hear(std::string_view event, Journal::Values values) {
    if (event == "level_finished" || event == "level_quit") hasPlayed_ = true;
    if (event == "score")
        scores_[std::string(std::get<std::string_view>(values[0].value))] = std::get<double>(values[1].value);
    if (event == "victory") {
        hasWon_ = true;
        for (const JournalValue& place : values)
            places_[std::string(place.name)] = std::get<double>(place.value);
    }
    Write(event, values);
}

bool Driver::HasReachedEnd(const Road& road) const {
    const std::string& until = options_.until;
    if (until.empty()) {
        if (!options_.script.empty()) return scriptEnded_;
        return options_.game.empty() ? road.IsOpen("Home") : hasWon_;
    }
    if (until == "victory") return hasWon_;
    if (until == "home") return road.IsOpen("Home");
    // On the way to a game the list shows too; what is meant is the way back.
    if (until == "list") return road.IsOpen("GamesList") && (options_.game.empty() || hasPlayed_);
    return TheWorld().clock.unscaledNow >= std::stof(until);
}

void Driver::TakeShots() {
    static constexpr double rounding = 1e-4;
    auto& shots = shotsLeft_;
    while (!shots.empty() && shots.begin()->first <= TheWorld().clock.unscaledNow + rounding) {
        drawing->Shot().Save(shots.begin()->second);
        shots.erase(shots.begin());
    }
}

// Whoever comes back to a stored app comes back on the next day.
static std::int64_t NextDay(const std::string& store) {
    const std::string file = store + "/day";
    std::int64_t day = 0;
    std::ifstream(file) >> day;
    std::ofstream(file) << day + 1;
    return day;
}

// The numbers of the whole run are not known yet.
Line Driver::Summary(std::string_view result) const {
    World& world = TheWorld();
    std::ostringstream hash;
    hash << std::hex << world.StateHash();
    return {{"result", result},
            {"t", std::round(world.clock.unscaledNow * 1000) / 1000},
            {"scores", Numbers(scores_)},
            {"places", Numbers(places_)},
            {"errors", 0},
            {"warnings", 0},
            {"frames", world.clock.frame},
            {"wall_seconds", 0},
            {"hash", hash.str()}};
}

bool Driver::Run() {
    const auto begin = std::chrono::steady_clock::now();
    std::optional<World> ownWorld(std::in_place, options_.seed);
    World& world = *ownWorld;
    const LogListener before = ListenToPlatformLog([&](LogLevel level, std::string_view text) {
        errors_ += level >= LogLevel::Error;
        warnings_ += level == LogLevel::Warning;
        const JournalValue values[] = {{"level", NameOf(level)}, {"text", text}};
        Write("log", values);
    });
    std::string result = "stopped";
    Road road;
    try {
        drawing->SetScreenSize(options_.width, options_.height);
        services->answers.Tell("device.language " + options_.language);
        Script script(options_.script);
        if (!options_.game.empty())
            road.GoToGame(options_.game, options_.players, options_.difficulty);
        else if (options_.script.empty())
            road.GoHome();
        journal->listener = [&](std::string_view event, Journal::Values values) {
            Hear(event, values);
            road.Hear(event, values);
            script.Hear(event, values);
        };
        if (!options_.store.empty()) {
            std::filesystem::create_directories(options_.store);
            world.clock.utcAtStart = NextDay(options_.store) * 86'400'000'000;
        }
        StartApp(options_.store.empty() ? "" : options_.store + "/preferences", options_.game);

        while (!HasReachedEnd(road) && world.clock.unscaledNow < options_.max) {
            if (road.HasArrived())
                script.Play();
            else
                road.Walk();
            scriptEnded_ = script.HasEnded();
            const float seconds = 1.0f / float(options_.fps);
            if (script.IsAsleep()) {
                world.Sleep(seconds);
                continue;
            }
            if (options_.monkey) Ostrevan::Brisolas::Game::hands->Play(road.RunningGame());
            world.Frame(seconds);
            TakeShots();
        }
        result = !HasReachedEnd(road) ? "too long" : hasWon_ ? "victory" : "done";
    } catch (const std::exception& failure) {
        PlatformLog(LogLevel::Error, failure.what());
        result = "failed";
    }
    Line summary = Summary(result);
    journal->listener = nullptr;
    ownWorld.reset(); // what goes wrong at the very end counts too
    ListenToPlatformLog(before);
    const std::chrono::duration<double> wall = std::chrono::steady_clock::now() - begin;
    summary["errors"] = errors_;
    summary["warnings"] = warnings_;
    summary["wall_seconds"] = std::round(wall.count() * 1000) / 1000;
    out_ << Text(summary) << std::endl;
    return errors_ == 0 && result != "too long" && result != "failed";
}
