/*
 * Builds a world with a host and a game in it, and drives them from a test. TestHost replaces the
 * countdown and the draw with timed waits and records the end in fields that tests read. TestGame
 * sets up the host first, then loads the game, and advances time by running frames. Errors that
 * the game logged come to light when the TestGame is destroyed.
 */
#include "frames/TestGame.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(TestHost, SeatHost) {}

void TestHost::ShowCountdown(float gameRotation, Callback<void()> initialize) {
    countdownRotation = gameRotation;
    Wait(std::move(initialize));
}

void TestHost::ShowPlayerStartSelection(Callback<void(Player)> onSelected) {
    // The starting player is asked for when the wait is over, not when the selection is shown.
    Wait([this, onSelected = std::move(onSelected)] { onSelected(GetNextStartingPlayer()); });
}

void TestHost::ShowVictoryScreen() {
    End();
    // Places are worked out once, at this moment; scores that change later don't alter them.
    places = scores().GetPlayersWithPosition(GetPlayersPlaying(), true);
}

void TestHost::ShowVictoryScreenSinglePlayer(GameFinishedState state) {
    End();
    singleEnd = state;
}

void TestHost::Exit() {
    // Leaving doesn't set hasEnded, so a test that waits for the end has to look at hasLeft as
    // well.
    hasLeft = true;
    SetFinished(true);
}

void TestHost::Wait(Callback<void()> onDone) {
    onDone_ = std::move(onDone);
    SetGameInteractionActive(false);
    // Drops the Begin of an earlier wait, which would otherwise run the new callback too soon. A
    // second wait 0.3 seconds after the first thus ends at 0.8 and not at 0.5.
    CancelCalls();
    CallLater(0.5f, {this, &TestHost::Begin});
}

void TestHost::Begin() {
    // Interaction is on before the callback runs, so a callback that turns it off again has the
    // last word.
    SetGameInteractionActive(true);
    onDone_();
}

void TestHost::End() {
    SetGameInteractionActive(false);
    hasEnded = true;
    // Counts every end, so a game that ends twice shows 2 here while hasEnded looks the same.
    ++victories;
}

static TestHost& MakeHost(Shared::TestWorld& world, int playersCount, const TestMatch& match) {
    drawing->SetScreenSize(match.screen.x, match.screen.y);
    Object& object = Object::Create("Host");
    auto& settings = object.Add<Brisola::Main::SettingsManager>();
    // Not saved, so the hands apply to this match without being written to the store.
    settings.SetRedPlayerLeftHanded(match.leftHanded, false);
    settings.SetBluePlayerLeftHanded(match.leftHanded, false);
    object.Add<Kelvaro::Controller>();
    Object::Create("Sounds").Add<AudioManager>();
    templates->Load("VFX")->Copy();
    TestHost& host = object.Add<TestHost>();
    host.redColor = Palette::Red.face;
    host.blueColor = Palette::Blue.face;
    host.greenColor = Palette::Green.face;
    host.yellowColor = Palette::Yellow.face;
    // Set ahead of InitializeGame, so the difficulty is in place when the game is set up.
    host.SetDifficulty(match.difficulty);
    host.InitializeGame(playersCount);
    world.Lines(); // its own are not the game's
    return host;
}

static Object& Load(std::string id) {
    // A line break marks the text of a template; an id has none. The text is registered as "Test"
    // and then loaded like any other id.
    if (id.find('\n') != id.npos) {
        templates->AddText("Test", std::move(id));
        id = "Test";
    }
    Object* tree = templates->Load(id);
    if (!tree) throw std::runtime_error("The game '" + id + "' does not load");
    return tree->Copy();
}

TestGame::TestGame(const std::string& idOrText, int playersCount, Difficulty difficulty, bool leftHanded)
    : TestGame(idOrText, playersCount, TestMatch{difficulty, leftHanded}) {}

TestGame::TestGame(const std::string& idOrText, int playersCount, const TestMatch& match)
    : TestWorld(true, match.seed),
      host(MakeHost(*this, playersCount, match)),
      game(Load(idOrText)) {
    Frame();
    host.UpdateScoreLayout();
}

TestGame::~TestGame() {
    const std::string lines = Lines();
    // Recorded as a failure and not thrown, since an exception that leaves a destructor ends the
    // whole program.
    if (lines.find("Exception:") != lines.npos || lines.find("Error:") != lines.npos)
        ADD_FAILURE() << "The game has logged: " << lines;
}

Object& TestGame::At(std::string_view path) {
    if (path == ".") return game;
    if (Object* object = game.Find(path)) return *object;
    throw std::runtime_error("The game has no object '" + std::string(path) + "'");
}

void TestGame::Lacks(std::string_view path, const ComponentType& type) {
    // As this never returns, At can dereference the component right after its check.
    throw std::runtime_error("The object '" + std::string(path) + "' has no " + type.name);
}

void TestGame::Tap(Vec2 point) {
    input->Press(1, point);
    // Time passes between press and release, so the game has frames in which the finger is down. A
    // whole tap takes about 0.1 seconds.
    RunFor(0.05f);
    input->Release(1);
    RunFor(0.05f);
}

void TestGame::Tap(std::string_view path) { Tap(ScreenPoint(At(path))); }

void TestGame::RunUntil(const std::function<bool()>& condition, float seconds, float secondsAFrame,
                        std::source_location caller) {
    // Measured in unscaled time, so a game that slows its own clock doesn't stretch the limit.
    const double end = clock.unscaledNow + seconds;
    // The condition is checked before the time, so one that already holds runs no frame, and one
    // that comes true in the last frame still counts.
    while (!condition()) {
        if (clock.unscaledNow >= end)
            throw std::runtime_error(std::string(caller.file_name()) + ":" + std::to_string(caller.line()) +
                                     ": RunUntil waited in vain");
        Frame(secondsAFrame);
    }
}

void TestGame::LetHandsPlay(std::string_view id, float seconds, float secondsAFrame) {
    const double end = clock.now + seconds;
    // Running out of time is no failure here, unlike in RunUntil; a test that needs the end has to
    // check hasEnded.
    while (!host.hasEnded && clock.now < end) {
        hands->Play(id);
        Frame(secondsAFrame);
    }
}

} // namespace Ostrevan::Brisolas::Game
