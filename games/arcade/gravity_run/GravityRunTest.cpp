/*
 * Plays races in a simulated game and checks the rules from outside: deaths, scores, jumps, the
 * computer's behaviour, the order of pieces and the grass picture. Most tests open a Race, which
 * finds the parts they need by path, and lay a known course with RunOn. That call resets the round
 * and waits for the start, so runners are moved and the computer is adjusted only after it. Tests
 * with a table open a new game for each row.
 */
#include "frames/TestGame.h"
#include "games/arcade/gravity_run/GravityRunBot.h"
#include "games/arcade/gravity_run/GravityRunCamera.h"
#include "games/arcade/gravity_run/GravityRunController.h"
#include "games/arcade/gravity_run/GravityRunFloor.h"
#include "games/arcade/gravity_run/GravityRunTrackSpawner.h"

namespace Ostrevan::Brisolas::GravityRun {
namespace {

using enum Player;

// The order of the members matters: settings is reached through rules, which must be bound first.
struct Race : TestGame {
    GravityRunController& rules = At<GravityRunController>();
    GravityRunSettings& settings = *rules.settings;
    GravityRunCamera& camera = At<GravityRunCamera>("Camera");
    GravityRunTrackSpawner& spawner = At<GravityRunTrackSpawner>("Course");
    GravityRunBot& bot = At<GravityRunBot>("Runners/BLUE");

    explicit Race(int players, TestMatch match = {}) : TestGame("GravityRun", players, match) {}

    Piece Model(const std::string& path) { return At<GravityRunObstacle>("Models/Pieces/" + path); }
    // From now on the only track: one piece over and over, at the pace of the first or the last segment.
    void RunOn(Piece piece, bool atTopSpeed = false) {
        // ChooseTrack returns the first forced track it meets, so forcing the one at index 0 beats
        // the others, whatever the match.
        GravityRunTrack& track = settings.tracks[0];
        track.forceThisTrack = true;
        track.tracksInfo = {atTopSpeed ? track.tracksInfo.back() : track.tracksInfo.front()};
        // With a single model GetRandomObstacle finds no candidate that avoids a repeat and falls
        // back to the full list, which repeats this piece.
        track.tracksInfo[0].obstacles = {piece};
        RunFor(0.1f);
        // The simulator listens to this event. It chooses the track again, and the spawner then
        // clears the old course and lays the new one.
        GravityRunController::OnRoundReset->Invoke();
        AwaitStart();
    }
    void RunOnTheFlat() { RunOn(Model("StartForFour")); }
    void AwaitStart() {
        RunUntil([&] { return rules.canTap(); });
    }
    GravityRunEntity& Runner(Player seat) { return *rules.RunnerOf(seat); }
    void PushOut(Player seat) {
        Runner(seat).object.SetPosition(Runner(seat).object.Position() + Vec3(0, 30, 0));
    }
    // Stays the same while runner and camera keep the same pace, and shrinks when something holds
    // the runner up.
    float Lead(GravityRunEntity& runner) { return runner.object.Position().x - camera.object.Position().x; }
};

TEST(GravityRun, EveryPieceCanBeRunWithoutLosingGround) {
    std::vector<std::string> paths;
    {
        // This race only collects the names. It ends with the block, before the races that use
        // them.
        Race race(1);
        for (const std::string group : {"Gentle", "Walls", "Gaps", "Rafts"})
            for (const Object& piece : race.At("Models/Pieces/" + group).Children())
                paths.push_back(group + "/" + piece.name);
    }
    // Without this an empty list would let the test pass without running a piece.
    EXPECT_GE(paths.size(), 24u);
    for (const std::string& path : paths)
        for (const bool atTopSpeed : {false, true}) {
            Race race(1);
            race.rules.ignorePlayerDeath = true;
            race.RunOn(race.Model(path), atTopSpeed);
            // Below any possible chance, so the computer never hits a wall on purpose.
            race.bot.chanceOfHittingObstacle = -1;
            const float lead = race.Lead(race.bot);
            // Pieces are at least 30 long, so four of the shortest end at 120 and the camera is
            // past them.
            race.RunUntil([&] { return race.camera.object.Position().x > 125; });
            EXPECT_FALSE(race.bot.isDead) << path << (atTopSpeed ? " at top speed" : "");
            // A wall that stops the runner for a while does not kill it at once but costs it lead,
            // which the check of isDead alone would miss.
            EXPECT_NEAR(race.Lead(race.bot), lead, 0.5f) << path << (atTopSpeed ? " at top speed" : "");
        }
}

TEST(GravityRun, TheLastRunnerHasToOutliveTheOtherToScore) {
    // Seconds by which RED outlives BLUE, and the points that this earns. 0.06 still counts as a
    // draw; 0.4 is a win.
    for (const auto& [later, points] : {std::pair{0.0f, 0}, {0.06f, 0}, {0.4f, 1}}) {
        Race race(2);
        race.RunOnTheFlat();
        // Must be read before the round ends, since the places are exchanged for the next one.
        const float offset = race.rules.GetPlayerXOffset(RED);
        race.PushOut(BLUE);
        race.RunFor(later);
        race.PushOut(RED);
        race.RunUntil([&] { return !race.rules.canTap(); });
        // Both signs show on a draw and neither on a win. They are checked before the next start
        // is awaited, while tapping is still closed.
        for (const char* sign : {"InGame/NearDraw", "InGame/FarDraw"})
            EXPECT_EQ(race.At(sign).IsActive(), points == 0) << later;
        race.AwaitStart();
        EXPECT_EQ(race.rules.GetPlayerScore(RED), points) << later;
        EXPECT_EQ(race.rules.GetPlayerScore(BLUE), 0);
        EXPECT_EQ(race.rules.alivePlayers.size(), 2u);
        EXPECT_EQ(race.rules.GetPlayerXOffset(BLUE), offset) << "they change places";
        EXPECT_NEAR(race.Runner(BLUE).object.Position().x, race.bot.startPosition.x + offset, 0.3f);
    }
}

TEST(GravityRun, ARunnerIsOutAtTheStormAndNotUnderTheButtons) {
    for (const auto& [fromEdge, isOut] : {std::pair{5.0f, false}, {4.0f, true}}) {
        Race race(2);
        race.RunOnTheFlat();
        GravityRunEntity& red = race.Runner(RED);
        // Leaves the runner at the camera's x minus halfHeight plus fromEdge. With a lead of 2, a
        // halfHeight of 10 and 5 from the edge, it goes back 7 and its lead becomes -5.
        const float back = race.Lead(red) + race.camera.myCamera->halfHeight - fromEdge;
        red.object.SetPosition(red.object.Position() - Vec3(back, 0, 0));
        race.RunFor(0.1f);
        EXPECT_EQ(red.isDead, isOut) << fromEdge;
        EXPECT_EQ(race.At<Bottone>("InGame/Seats/RED/Button").IsInteractable(), !isOut) << fromEdge;
    }
}

TEST(GravityRun, ATapInTheAirIsKeptForAMoment) {
    // The flip takes longer than the buffer lasts: a tap after 0.04 seconds has lapsed by the
    // landing, while one after 0.2 is still kept and sends the runner back to -3.3.
    for (const auto& [inAir, flipsBack] : {std::pair{0.04f, false}, {0.2f, true}}) {
        Race race(2);
        race.RunOnTheFlat();
        race.Tap("InGame/Seats/RED/Button");
        race.RunUntil([&] { return race.Runner(RED).isJumping; }, 0.1f);
        race.RunFor(inAir);
        race.At<GravityRunPlayer>("Runners/RED").OnJumpTry(RED);
        race.RunFor(1);
        EXPECT_NEAR(race.Runner(RED).object.Position().y, flipsBack ? -3.3f : 3.3f, 0.1f) << inAir;
    }
}

TEST(GravityRun, AFlipThatGrazesACornerGoesOnTowardsItsGravity) {
    Race race(2);
    race.RunOnTheFlat();
    GravityRunEntity& blue = race.Runner(BLUE);
    blue.Jump();
    race.RunFor(0.1f);
    // Stands in for the corner: the body loses its vertical speed in mid-flight. The runner must
    // still reach the lower side and be grounded there.
    blue.myBody->velocity.y = 0;
    race.RunFor(0.5f);
    EXPECT_TRUE(blue.isGrounded);
    EXPECT_LT(blue.object.Position().y, 0);
}

TEST(GravityRun, TheComputerAvoidsItsFirstWallAndGetsOverTheNext) {
    Race race(1);
    race.rules.ignorePlayerDeath = true;
    race.RunOn(race.Model("Walls/SlalomB"));
    EXPECT_EQ(&race.Runner(BLUE), &race.bot);
    race.bot.chanceOfHittingObstacle = 1;
    const float lead = race.Lead(race.bot);
    // The computer has made up its mind about a wall only now. Being beyond x 37 shows that it let
    // the first one go by.
    race.RunUntil([&] { return race.bot.shouldHitObstacle; });
    EXPECT_GT(race.bot.object.Position().x, 37);
    race.RunUntil([&] { return race.bot.isJumping; });
    // While it is held at the wall the camera goes on, so the lead lost is delay times speed: 0.5
    // seconds at 10 would cost 5.
    EXPECT_NEAR(lead - race.Lead(race.bot), race.bot.recoveryDelay * race.bot.currentXVelocity, 0.6f);
}

TEST(GravityRun, AChainOfPiecesMayLoop) {
    Race race(2);
    const Piece first = race.Model("Gentle/HedgeA"), second = race.Model("Gentle/DitchA");
    // The links have to be closed before RunOn, which numbers the models and copies them.
    first->sequenceObstacle = second;
    second->sequenceObstacle = first;
    race.RunOn(first);
    std::vector<int> laid;
    for (const Piece& piece : race.spawner.activeObstacles) laid.push_back(piece->typeID);
    // The start piece and the four laid after it. The walk along the chain numbers first 0 and
    // second 1, and stops when it meets first again.
    EXPECT_EQ(laid, (std::vector{-100, 0, 1, 0, 1}));
}

TEST(GravityRun, ADeathNeedsNoFreeBurst) {
    Race race(3);
    race.RunOnTheFlat();
    // Keeps every burst busy, so the death that follows finds none idle.
    for (const auto& burst : race.camera.deathParticles) burst->PlayAllParticles(BLUE);
    race.PushOut(RED);
    race.RunFor(0.1f);
    EXPECT_EQ(race.Runner(RED).myBody->kind, BodyKind::Kinematic);
    EXPECT_NEAR(race.Runner(RED).object.Position().y, -100, 1);
}

TEST(GravityRun, WhatDependsOnTheDifficultyKnowsItAtCreation) {
    for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::Hard}) {
        TestGame game("{object: Game, children: [{object: Prop, GravityRunDifficultyHandler: "
                      "{supportedDifficulties: [Hard]}}]}\n",
                      1, difficulty);
        // Checked straight after construction, without waiting for a round to start.
        EXPECT_EQ(game.At("Prop").IsActive(), difficulty == Difficulty::Hard);
    }
}

TEST(GravityRun, TheGrassIsThreeLayersOfDomes) {
    Race race(2);
    race.AwaitStart();
    auto& grass = race.At<GravityRunGrassTextureCreator>("Grass");
    const Raster& image = grass.grassTexture->Pixels();
    // An assertion and not an expectation, because the rows below are turned into image rows by
    // 116 - row and need this height.
    ASSERT_EQ(image.height, 117);
    const Color clear(0, 0, 0, 0);
    // Rows count from the opposite edge to ColorAt's. In column 0 the second colour takes over at
    // row 30 and row 115 is clear, while in column 29 the third colour still fills row 115: the
    // edge of a dome beside its crown.
    for (const auto& [column, row, color] : {std::tuple{0, 29, grass.color1},
                                             {0, 30, grass.color2},
                                             {29, 58, grass.color2},
                                             {29, 115, grass.color3},
                                             {0, 115, clear},
                                             {29, 116, clear}})
        EXPECT_EQ(PackedRgba(image.ColorAt(column, 116 - row)), PackedRgba(color)) << column << ", " << row;
    EXPECT_EQ(race.At("Course").GetInChildren<GravityRunTiledGrass>()->object.Get<SpriteRenderer>()->picture,
              grass.grassSprite);
}

} // namespace

} // namespace Ostrevan::Brisolas::GravityRun
