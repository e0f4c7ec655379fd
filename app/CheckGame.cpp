// What every game must stand, played through the real app by the game's hands. ctest runs it for each game of
// the catalogue.
#include "app/Collection.h"
#include "app/Covered.h"
#include "app/Driver.h"
#include "app/TestApp.h"
#include "frames/GameView.h"
#include "frames/seats/GameButtonView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "runtime/base/Help.h"
#include "runtime/input/Input.h"
#include "runtime/physics/Physics.h"
#include "runtime/ui/ScreenPoint.h"

#include <iostream>
#include <nlohmann/json.hpp>
#include <sstream>

using namespace Ostrevan::Shared::NPlayers;
using Ostrevan::Brisolas::Game::GameButtonView;

namespace {

// The way all checks here fail: the exception ends the whole run, and main prints its words.
void Require(bool holds, const std::string& otherwise) {
    if (!holds) throw std::runtime_error(otherwise);
}

// ---- Whole matches ----

struct Outcome {
    // Two matches count as the same if their hashes are equal.
    std::string hash;
    float seconds;
    bool hasRedLost, handsLanded;
};

// Up to the medals. Tells how `drive` plays the same match, for when it fails.
Outcome PlayMatch(const GameInfo& game, int players, int seed, const std::vector<std::string>& more = {}) {
    // Extra options come last, after the ones every match has.
    std::vector<std::string> arguments = {
        "--game", game.id, "--players", std::to_string(players), "--seed", std::to_string(seed),
        "--max",  "1800",  "--monkey"};
    arguments.insert(arguments.end(), more.begin(), more.end());
    std::cout << "drive";
    for (const std::string& argument : arguments) std::cout << ' ' << argument;
    std::cout << std::endl;

    std::stringstream journal;
    const bool isFine = Driver(DriveOptions::Parse(arguments), journal).Run();
    std::string last, errors;
    bool handsLanded = false;
    // `last` is set after each line has been looked at, so it ends as the final one, which holds
    // the summary.
    for (std::string line; std::getline(journal, line); last = line) {
        handsLanded |= line.find(R"("event":"hand")") != line.npos;
        const bool isError =
            line.find(R"("level":"Error")") != line.npos || line.find(R"("level":"Exception")") != line.npos;
        // Stops collecting once there are 2000 characters, so that an error in every frame doesn't
        // flood the message.
        if (isError && errors.size() < 2000) errors += line + '\n';
    }
    // Comes before the parsing, so that a failed match shows its errors and not a complaint about
    // JSON.
    Require(isFine, "It does not reach the medals without an error:\n" + errors + last);
    const auto summary = nlohmann::json::parse(last);
    return {summary.at("hash"), summary.at("t"), summary.at("places").at("RED") > 1, handsLanded};
}

// The same match again, a little later, and with fingers on the glass that play no part in it.
void Repeat(const GameInfo& game, int players, int seed, const Outcome& first) {
    // Both changes are tried at once, and mostly this one match is enough. If the hash differs,
    // the cause is narrowed down: first the plain match again, then the later start alone, and
    // what remains is the fingers.
    const Outcome again = PlayMatch(game, players, seed, {"--rest", "--late", "7"});
    // Without a landed hand, an equal hash would prove nothing about resting fingers.
    Require(again.handsLanded, "No hand has come to rest on the glass");
    if (again.hash == first.hash) return;
    Require(PlayMatch(game, players, seed).hash == first.hash,
            "The same seed gives another hash: look for statics, the wall clock, and orders by address");
    Require(PlayMatch(game, players, seed, {"--late", "7"}).hash == first.hash,
            "The match depends on when it begins: look for clock.now where clock.InGame() is meant");
    throw std::runtime_error("Fingers that rest on the glass change the match: drive --rest shows how");
}

// On Hard it beats the hand in most matches, so as many lost in a row are no chance.
void RequireStrongComputer(const GameInfo& game) {
    static constexpr int matches = 8;
    // Stops at the first match that the hand, playing RED, loses. If the two were equally strong,
    // eight wins in a row for the hand would come once in 256 tries.
    for (int seed = 1; seed <= matches; ++seed)
        if (PlayMatch(game, 1, seed, {"--difficulty", "Hard"}).hasRedLost) return;
    throw std::runtime_error("The computer wins no match on Hard");
}

// ---- Thumbs that wait ----

struct Thumb {
    static constexpr int FIRST_ID = 700;

    int finger;
    // At least one of the two is set. If both are, the stick is the control that counts.
    Ref<GameButtonView> button;
    Ref<JoystickMobile> stick;
    // Frames in a row that the control has been on; back to 0 when it goes off.
    int framesOn = 0;
    // Once true it stays true, even if the control lets go later.
    bool isHeard = false;

    bool IsOn() const {
        return stick ? stick->IsInteractable() && stick->triggerJoystick->IsActive()
                     : button->bottone->IsInteractable();
    }
    const Object& Control() const { return stick ? stick->object : button->object; }
};

// On joysticks and on buttons that are held. Where only the press counts, as for a jump, a thumb that waits
// has not jumped.
std::vector<Thumb> ThumbsOfPeople() {
    std::vector<Thumb> thumbs;
    GameView& view = **GameView::instance;
    for (const Player player : view.GetPlayersPlaying()) {
        if (view.IsPlayerBot(player)) continue;
        Thumb thumb{.finger = Thumb::FIRST_ID + int(player), .stick = view.GetJoystickMobile(player)};
        for (GameButtonView* button : TheWorld().All<GameButtonView>())
            if (button->player == player && button->IsHeld()) thumb.button = *button;
        // A stick that is not active can't be under a thumb, so the player's held button takes its
        // place, if there is one.
        if (thumb.stick && !thumb.stick->IsActive()) thumb.stick = nullptr;
        if (thumb.stick || thumb.button) thumbs.push_back(thumb);
    }
    return thumbs;
}

// Everybody's thumb is on its control before the game begins. Each control hears its own as soon as it is on,
// so that nobody has to lift it and land again while others already play.
void BeginWithThumbsDown(const GameInfo& game, int players) {
    static constexpr int promptly = 2; // frames
    std::cout << "thumbs on the controls before it begins, players " << players << std::endl;
    TestApp app(game.id);
    Require(app.Start(game.id, std::to_string(players)), "It does not start:\n" + app.errors);
    app.world.RunFor(0.5f);
    // The listeners below keep references into this vector, so it must not grow or shrink from
    // here on.
    std::vector<Thumb> thumbs = ThumbsOfPeople();
    for (Thumb& thumb : thumbs) {
        input->Press(thumb.finger, ScreenPoint(thumb.Control()));
        if (thumb.button) thumb.button->onPress.Add([&](Player) { thumb.isHeard = true; });
    }
    const auto isOn = [](const Thumb& thumb) { return thumb.framesOn > 0; };
    // Waits up to 20 seconds for a first control to come on. A game without such controls skips
    // the loop and is only checked for errors.
    for (double end = app.world.clock.unscaledNow + 20;
         !thumbs.empty() && app.world.clock.unscaledNow < end;) {
        const bool hadBegun = std::ranges::any_of(thumbs, isOn);
        app.world.Frame(1.0f / 60);
        for (Thumb& thumb : thumbs) {
            thumb.isHeard = thumb.isHeard || (thumb.stick && thumb.stick->isPremuto);
            thumb.framesOn = thumb.IsOn() ? thumb.framesOn + 1 : 0;
            // A control may be on for two frames without hearing its thumb; in the third it fails.
            Require(thumb.isHeard || thumb.framesOn <= promptly,
                    "A thumb that waits on its control is not heard once the game begins");
        }
        // The first control to come on cuts the wait to half a second: on at 3.0 s, the loop ends
        // at 3.5 s. Comparing with the state before the frame makes this happen at the change, not
        // in every frame.
        if (!hadBegun && std::ranges::any_of(thumbs, isOn)) end = app.world.clock.unscaledNow + 0.5;
    }
    for (const Thumb& thumb : thumbs) input->Release(thumb.finger);
    app.world.RunFor(0.5f);
    Require(app.errors.empty(), "It logs errors:\n" + app.errors);
}

// ---- Leaving and starting again ----

// What a game may change, and the next one must not inherit.
auto Settings() { return std::tuple(TheWorld().clock.scale, TheWorld().clock.physicsStep, physics->gravity); }

int ObjectCount() {
    int count = 0;
    TheWorld().Root().EachInTree([&](Object&) { ++count; });
    return count;
}

std::vector<std::pair<Player, long long>> AllScores() {
    GameView& view = **GameView::instance;
    return view.scores().GetPlayersScore(view.GetPlayersPlaying(), false);
}

// Plays three rounds in one app, each left at a random moment. The first round sets the measure
// for the starting state and the number of objects, so what the app makes once and keeps does not
// count as left behind.
void LeaveAndStartAgain(const GameInfo& game, int players, int seed, float latest) {
    TestApp app(game.id);
    app.world.random.Seed(seed);
    // A generator of its own, so that drawing the moments takes nothing from the world's.
    Random moments(seed);
    const auto start = [&] {
        Require(app.Start(game.id, std::to_string(players)), "It does not start:\n" + app.errors);
        return std::tuple(Settings(), AllScores(), GameView::instance->finished());
    };
    const auto leave = [&] {
        const float seconds = moments.Float(0, latest);
        std::cout << "leave after " << seconds << " s, players " << players << std::endl;
        const double end = app.world.clock.unscaledNow + seconds;
        // Asks first whether a game runs at all, and only then looks at its view.
        const auto hasEnded = [&] {
            return app.road.RunningGame().empty() || GameView::instance->finished();
        };
        app.PlayUntil([&] { return app.world.clock.unscaledNow >= end || hasEnded(); });
        if (!hasEnded()) GameView::instance->Exit();
        Require(app.ComeBack(), "The games list does not come back:\n" + app.errors);
        // Counted after the games list is back, so that the game's own objects are not part of it.
        return ObjectCount();
    };

    const auto fresh = start();
    const int objects = leave();
    for (int again = 0; again < 2; ++again) {
        Require(start() == fresh, "Started again, its scores, time scale, physics step or gravity differ");
        Require(leave() == objects, "It leaves objects behind: make them below the game's own");
    }
    Require(app.errors.empty(), "It logs errors:\n" + app.errors);
}

// ---- All of it ----

GameInfo RecordOf(const std::string& id) {
    // This world ends with the function, before an app makes its own; the record is therefore
    // returned as a copy.
    World world;
    const GameInfo* game = Ostrevan::Brisolas::Main::gameCatalogue->Find(id);
    Require(game, "There is no game '" + id + "' in this build");
    return *game;
}

// Briefly, for the sanitizers' slow builds, it is one match and the leaving.
void Check(const GameInfo& game, bool isBrief) {
    const std::vector<int> counts = CountsOf(game);
    Require(!counts.empty(), "It supports no count of players");
    const int fewest = counts.front(), most = counts.back();
    // Without seeds there is no match known to reach its end, so only the leaving is checked, with
    // seed 1 and within 20 seconds.
    if (game.testSeeds.empty()) return LeaveAndStartAgain(game, most, 1, 20);

    const int seed = game.testSeeds.front();
    const Outcome first = PlayMatch(game, fewest, seed);
    // The moment of leaving lies within the length of the match just played, but a minute at most:
    // up to 40 s for a match of 40 s, up to 60 s for one of 200 s.
    LeaveAndStartAgain(game, most, seed, std::min(first.seconds, 60.0f));
    if (isBrief) return;

    for (const int players : counts) {
        RequireNothingCovered(game, players);
        BeginWithThumbsDown(game, players);
        // The match with the fewest players has been played above and serves again as the measure.
        Repeat(game, players, seed, players == fewest ? first : PlayMatch(game, players, seed));
        for (const int other : game.testSeeds)
            if (other != seed) PlayMatch(game, players, other);
    }
    // With two players where the game allows it, else with the fewest.
    PlayMatch(game, std::ranges::count(counts, 2) ? 2 : fewest, seed, {"--left-handed"});
    PlayMatch(game, fewest, seed, {"--fps", "30"});
    PlayMatch(game, most, seed, {"--fps", "120"});
    if (HasComputer(game)) RequireStrongComputer(game);
}

constexpr const char* HELP = "check_game ID [--brief]: plays a game through all that it must stand\n";

} // namespace

int main(int count, char** values) {
    if (TellsHelp(count, values, HELP)) return 0;
    // The count is tested first, as there may be no third word.
    const bool isBrief = count == 3 && values[2] == std::string_view("--brief");
    // Two words without --brief, three with it. Any other third word leaves isBrief false and so
    // leads to the help, and values[1] is only read when the count fits.
    if (count != 2 + isBrief || values[1][0] == '-') {
        std::cerr << HELP;
        return 2;
    }
    try {
        Check(RecordOf(values[1]), isBrief);
    } catch (const std::exception& failure) {
        std::cout << "FAILED. " << failure.what() << '\n';
        return 1;
    }
    std::cout << values[1] << " passes\n";
}
