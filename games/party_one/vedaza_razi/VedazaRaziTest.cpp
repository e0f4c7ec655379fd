/*
 * Plays the actual game step by step and checks flaps, scoring, the course, the computer player,
 * effects and outlines. Most tests begin with a Sky, a started match whose camera stands still,
 * and then place hoops and balls by hand. Where exact speeds or aims matter, they first put the
 * default tuning back, so that the template's values don't change the result.
 */
#include "frames/TestGame.h"
#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

#include <set>

namespace Ostrevan::Brisolas::VedazaRazi {
namespace {

using enum Player;

// A running match in which nothing travels unless a test makes it.
struct Sky : TestGame {
    ControllerVedazaRazi& rules = *game.Get<ControllerVedazaRazi>();

    explicit Sky(int players = 2, Difficulty difficulty = Difficulty::Medium)
        : TestGame("VedazaRazi", players, difficulty) {
        // StartGame sets the camera's speed during Initialize, so stopping the camera any earlier
        // would be undone.
        RunUntil([&] { return rules.inited; });
        rules.Camera().SetSpeed(0);
        RunFor(1); // until the balls have grown
    }
    BallController& Ball(Player seat = RED) const { return *rules.Players().at(seat); }
    Hoop& HoopAt(std::size_t index) const { return *rules.HoopsManager().SpawnedHoops().at(index); }

    // Stands the first hoop up at (1, 0), and sends a weightless ball on its way.
    void Throw(Vec2 from, Vec2 velocity, Player seat = RED) {
        HoopAt(0).object.SetPosition({1, 0});
        HoopAt(0).object.SetEuler({0, 0, 90});
        Ball(seat).object.SetPosition(from);
        // Keeps the flight straight. Upwards() takes 0 for 1, so even BLUE counts as flapping up
        // until a test gives it negative gravity again.
        Ball(seat).Body().gravityScale = 0;
        Ball(seat).Body().velocity = velocity;
    }
};

TEST(VedazaRazi, AFlapLeadsAwayFromTheOwnSideAndCatchesUp) {
    const struct {
        int players;
        Difficulty difficulty;
        Player seat;
        float x;
        Vec2 velocity;
    } cases[] = {{1, Difficulty::Easy, RED, 0, {2.5f, 7}},
                 {1, Difficulty::Hard, RED, -1.1f, {4.5f, 7}},
                 {1, Difficulty::ExtraHard, RED, 0, {4, 7}},
                 {2, Difficulty::Hard, BLUE, -0.9f, {3.5f, -7}},
                 {3, Difficulty::Easy, GREEN, -2, {4, -7}},
                 {4, Difficulty::Easy, YELLOW, 0, {3.5f, 7}},
                 {TEAM_MATCH, Difficulty::Medium, RED2, 0, {3.5f, 7}},
                 {TEAM_MATCH, Difficulty::Medium, BLUE2, 0, {3.5f, -7}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.players) + " " + std::string(NameOf(c.seat)));
        Sky sky(c.players, c.difficulty);
        // Has to come before the flap, which is measured against these values.
        sky.rules._ballConfigs = {};
        BallController& ball = sky.Ball(c.seat);
        // Counted from the camera, because whether a ball lags is too.
        ball.object.SetPosition({sky.rules.Camera().object.Position().x + c.x, 0});
        sky.rules.InputJump(int(c.seat));
        EXPECT_EQ(ball.Body().velocity, c.velocity);
        EXPECT_LE(ball.Body().angularVelocity, -45);
    }
}

TEST(VedazaRazi, NothingFlapsDuringTheCountdownOrForAnEmptySeat) {
    // Not a Sky, which would wait until the countdown is over.
    TestGame game("VedazaRazi", 2);
    game.RunFor(0.2f);
    auto& rules = game.At<ControllerVedazaRazi>();
    rules.InputJump(RED);
    // With two players GREEN has no ball, so this must do nothing at all.
    rules.InputJump(GREEN);
    EXPECT_EQ(rules.Players().at(RED)->Body().velocity, Vec2());
    EXPECT_FALSE(rules.Players().at(RED)->_trail->IsEnabled()) << "it would hang there before its ball";
    EXPECT_EQ(rules.Camera().object.Position().x, 0);
}

TEST(VedazaRazi, OnlyAPassFromLeftToRightScores) {
    const struct {
        const char* what;
        Vec2 from, velocity;
        bool allowsFromBelow;
        int points;
    } cases[] = {{"through", {0, 0}, {4, 0}, true, 1},
                 {"backwards", {2, 0}, {-4, 0}, true, 0},
                 {"over it", {0, 1.45f}, {4, 0}, true, 0},
                 {"rising", {0, -0.2f}, {4, 1}, true, 1},
                 {"rising, where that is forbidden", {0, -0.2f}, {4, 1}, false, 0},
                 {"sinking, where rising is forbidden", {0, 0.2f}, {4, -1}, false, 1}};
    // At a speed of 4 a ball covers 2 in half a second, enough to cross the hoop at 1. The rising
    // one starts at -0.2 and climbs a quarter of its way, so it meets the hoop at 0.05, well
    // inside the rims.
    for (const auto& c : cases) {
        Sky sky;
        sky.rules._ballConfigs.AllowScoreFromBelow = c.allowsFromBelow;
        sky.Throw(c.from, c.velocity);
        sky.RunFor(0.5f);
        EXPECT_EQ(sky.rules.GetPlayerScore(RED), c.points) << c.what;
    }
}

TEST(VedazaRazi, AHoopTakenFromAroundTheBallGivesNoPoint) {
    Sky sky;
    sky.Throw({0, 0}, {4, 0});
    // Just past the middle of the hoop at 1, but not yet out of its score area.
    sky.RunUntil([&] { return sky.Ball().object.Position().x > 1.1f; });
    // Switches the score area off around the ball, which must not pass for leaving it on the
    // right.
    sky.rules.HoopsManager().DespawnHoop(sky.HoopAt(0));
    sky.RunFor(0.3f);
    EXPECT_EQ(sky.rules.GetPlayerScore(RED), 0);
}

TEST(VedazaRazi, OfTwoLastPassesInOneStepOnlyOneCounts) {
    Sky sky;
    int ends = 0;
    sky.rules.OnGameEnd.Add([&] { ++ends; });
    sky.rules.scoreToWin = 1;
    // Both fly the same path and reach the end of the hoop together; the first point already wins,
    // so the other must neither count nor end the game again.
    for (const Player seat : {RED, BLUE}) sky.Throw({0, 0}, {4, 0}, seat);
    sky.RunFor(0.5f);
    EXPECT_EQ(sky.rules.GetPlayerScore(RED) + sky.rules.GetPlayerScore(BLUE), 1);
    EXPECT_EQ(ends, 1);
}

TEST(VedazaRazi, TheCourseGoesOnWithFewHoopsAndTakesIdleBallsAlong) {
    Sky sky;
    HoopsManager& manager = sky.rules.HoopsManager();
    // Row 1 is Medium, which a match between two people uses.
    const float spacing = manager._distanceBetweenHoops[1];
    // The third hoop is the last of the first batch, so the next one laid has to stand one spacing
    // further.
    float last = sky.HoopAt(2).object.Position().x;
    std::set<Hoop*> used;
    std::size_t onCourse = manager.SpawnedHoops().size();
    manager.OnHoopDespawned.Add([&](Hoop*) { --onCourse; });
    manager.OnHoopSpawned.Add([&](Hoop* hoop) {
        ++onCourse;
        EXPECT_NEAR(hoop->object.Position().x - last, spacing, 0.01f);
        last = hoop->object.Position().x;
        used.insert(hoop);
    });
    sky.rules.Camera().SetSpeed(3.5f);
    // At 3.5 the camera travels about 105, past many batches.
    sky.RunFor(30);
    const float camera = sky.rules.Camera().object.Position().x;
    EXPECT_GT(last, camera + 2 * spacing);
    // Six hoops on the course at most, and one that is still fading; more would mean that the pool
    // isn't used.
    EXPECT_LE(used.size(), 7u);
    EXPECT_EQ(onCourse, manager.SpawnedHoops().size()); // each was taken away once
    for (const Ref<Hoop>& hoop : manager.SpawnedHoops()) {
        // Most of these have been used before, so this shows that Spawn restored their size, alpha
        // and colliders.
        EXPECT_FLOAT_EQ(hoop->object.LocalScale().x, sky.rules.HoopsSize());
        EXPECT_FLOAT_EQ(hoop->_spriteFront->color.a, 1);
        EXPECT_TRUE(hoop->_scoreArea->IsActive() && hoop->_leftCollider->IsActive());
    }
    // Nobody has flapped, so only the camera's walls can have kept the balls in view.
    for (const Player seat : {RED, BLUE}) {
        const Vec3 seen = Camera::Main()->WorldToViewport(sky.Ball(seat).object.Position());
        EXPECT_TRUE(seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1) << NameOf(seat);
    }
}

// BLUE falls up, so a greater y is further sunk. The first ball is beyond its aim and flaps; the
// second hasn't sunk that far; the third has, but is only 0.8 from the hoop, within the 1.5 at
// which the computer stops flapping.
TEST(VedazaRazi, TheComputerFlapsBeyondItsAimButNotAtTheHoop) {
    const struct {
        Vec2 place; // the hoop is at (1, 0), and BLUE falls up
        bool flaps;
    } cases[] = {{{-1, 1.4f}, true}, {{-1, -0.5f}, false}, {{0.2f, 1.6f}, false}};
    for (const auto& c : cases) {
        Sky sky(1, Difficulty::Hard);
        sky.rules._aiConfigs = {};
        // It has flown on meanwhile, perhaps past the first hoop.
        for (const Ref<Hoop>& hoop : sky.rules.HoopsManager().SpawnedHoops())
            hoop->object.SetPosition({1, 0});
        sky.Throw(c.place, {}, BLUE);
        // Almost weightless, yet negative, so that Upwards() gives -1 again after Throw set
        // gravity to 0.
        sky.Ball(BLUE).Body().gravityScale = -0.001f;
        bool hasFlapped = false;
        sky.Ball(BLUE).onFlapped.Add([&] { hasFlapped = true; });
        sky.RunFor(0.3f);
        EXPECT_EQ(hasFlapped, c.flaps) << c.place.x << ", " << c.place.y;
    }
}

TEST(VedazaRazi, TheComputerFlapsAsSoonAtAnyFrameRate) {
    std::vector<float> lowest;
    for (const int rate : {20, 120}) {
        Sky sky(1, Difficulty::Hard);
        // Precise and loose aims are all 0, so chance can't move the height at which it wants to
        // flap.
        sky.rules._aiConfigs = {.HeightOffset = {{}, {}, {}}};
        sky.rules.difficultyInvervalHard = {1, 1};
        for (const Ref<Hoop>& hoop : sky.rules.HoopsManager().SpawnedHoops())
            hoop->object.SetPosition({1000, 0});
        sky.Ball(BLUE).object.SetPosition({0, -1});
        sky.Ball(BLUE).Body().velocity = {};
        // Falling up, past the middle, where it wants to flap.
        bool hasFlapped = false;
        sky.Ball(BLUE).onFlapped.Add([&] {
            // Only the first flap counts. For a ball that falls up, its lowest point is its
            // greatest y.
            if (!std::exchange(hasFlapped, true)) lowest.push_back(sky.Ball(BLUE).Body().Position().y);
        });
        // Gives up after one second of frames; the size check below then fails.
        for (int frame = 0; frame < rate && !hasFlapped; ++frame) TheWorld().Frame(1.0f / float(rate));
    }
    ASSERT_EQ(lowest.size(), 2u);
    // A ball at speed 4 moves 0.2 in a frame at 20 frames a second, so this asks for more than the
    // nearest frame.
    EXPECT_NEAR(lowest[0], lowest[1], 0.05f);
}

TEST(VedazaRazi, EffectsAreReusedOnceTheyAreOver) {
    Sky sky;
    VedazaRaziParticlesManager& effects = sky.rules.ParticlesManager();
    const auto spawn = [&] { return effects.SpawnParticle("JumpParticle", {}, LayerNamed("Ball"), 0); };
    Particles *const first = spawn(), *const second = spawn();
    EXPECT_NE(first, second);
    sky.RunFor(1);
    EXPECT_FALSE(first->IsActive());
    // The pool hands out the oldest first, so the effects return in the order in which they were
    // spawned.
    EXPECT_EQ(spawn(), first);
    EXPECT_EQ(spawn(), second);
    EXPECT_EQ(effects.SpawnParticle("Unknown", {}, 0, 0), nullptr);
}

TEST(VedazaRazi, OnlyACoveredBallShowsItsOutline) {
    Sky sky(4);
    for (const Player seat : {RED, YELLOW}) sky.Throw({-1, 0}, {}, seat);
    // Longer than the 0.07 s that an outline takes to appear.
    sky.RunFor(0.1f);
    std::vector<Color> shown;
    for (const ShapeRenderer* shape : TheWorld().All<ShapeRenderer>())
        if (shape->IsActive() && shape->object.name == "Outline") shown.push_back(shape->color);
    // RED comes last in the sorting order and so lies on top of YELLOW. An outline has its ball's
    // colour, which tells whose it is.
    EXPECT_TRUE(shown == std::vector{sky.Ball(YELLOW)._sprite->color});
}

} // namespace
} // namespace Ostrevan::Brisolas::VedazaRazi
