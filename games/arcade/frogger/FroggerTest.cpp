/*
 * Plays the real Frogger scene with a simulated clock and checks where frogs end up, who scores,
 * and what lanes and sounds do. Most tests build a Swamp, which empties one track, then Put single
 * objects on it and press for a frog. RunFor and RunUntil drive time forward, so results depend on
 * how far each object has travelled by then. Tests of spawning, difficulty and screen size use a
 * plain TestGame, because they need tracks as the game sets them up.
 */
#include "frames/TestGame.h"
#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/LaneAudio.h"
#include "games/arcade/frogger/LaneSetup.h"
#include "games/arcade/frogger/Turtles.h"

namespace Ostrevan::Brisolas::Frogger {
namespace {

// The swamp, with nothing on it but what the test puts there. From RED's side its lanes are: grass at -4,
// water at -3 and -2, grass at -1, a road at 0, and the same again backwards.
struct Swamp : TestGame {
    // These references point into the game that the base class builds, so they rely on the base
    // being constructed first.
    ControllerFrogger& rules = At<ControllerFrogger>();
    Frog &red = At<Frog>("Seats/RED/Frog"), &yellow = At<Frog>("Seats/YELLOW/Frog");

    Swamp() : TestGame("Frogger", 4) {
        RunFor(0.6f);
        // The game has picked a track of its own by now; it is switched off so that its lanes do
        // not mix with the swamp's.
        rules.enabledTrack->SetActive(false);
        At("Tracks/Swamp").SetActive(true);
        RunFor(0.1f);
        // Spawners are stopped before the objects are hidden, or they could put new ones on the
        // lanes afterwards.
        for (auto* spawner : game.AllInChildren<ObjectSpawnerFrogger>()) spawner->StopRoutines();
        for (auto* spawner : game.AllInChildren<CarSpawner>()) spawner->StopRoutines();
        for (auto* thing : game.AllInChildren<MovingObjectFrogger>()) thing->object.SetActive(false);
    }

    // It travels towards +x.
    Object& Put(const std::string& model, Vec2 place) {
        // The prefix chooses both the folder of the template and its rotation, so a model for the
        // road must have a name that starts with "car".
        const bool isCar = model.starts_with("car");
        Object& thing = At((isCar ? "Tracks/Cars/" : "Tracks/Swamp/River0/Models/") + model)
                            .Copy(&game, place, Quat::AroundZ(isCar ? -90 : 0));
        // The template may be switched off, and its copy with it.
        thing.SetActive(true);
        return thing;
    }
    // Sets the frog down without a hop, then presses once. The 0.3 seconds cover the whole hop and
    // whatever landing does to it.
    void HopFrom(Frog& frog, Vec2 place) {
        frog.object.SetPosition(place);
        frog.OnPress();
        RunFor(0.3f);
    }
    // Compares positions exactly, so a frog that is merely near its seat, or still on its way
    // there, does not count.
    static bool IsHome(const Frog& frog) {
        return frog.object.IsActive() && frog.object.Position() == frog.respawnPosition->Position();
    }
};

TEST(Frogger, WhatAHopLandsOnDecides) {
    struct Case {
        const char* model;
        Vec2 place; // RED lands at x = 0 in its lane
        bool survives;
    };
    // Things drift towards +x during the hop: the log at -1.2 comes closer to x = 0, while the one
    // at 1.5 moves further away. The two cars show that a hit depends on the distance along the
    // lane.
    for (const Case& c : {Case{"Log", {-1.2f, 2}, true}, Case{"Log", {1.5f, 2}, false},
                          Case{"Duo", {0, 2}, true}, Case{"Crocodile", {0, 2}, true},
                          Case{"car_pink", {0, 0}, false}, Case{"car_pink", {0.8f, 0}, true}}) {
        Swamp swamp;
        swamp.Put(c.model, c.place);
        // Starts one lane below the target, so for lane 2 the frog is set down at y = 1.
        swamp.HopFrom(swamp.red, {0, c.place.y - 1});
        EXPECT_EQ(swamp.IsHome(swamp.red), !c.survives) << c.model << " at " << c.place.x;
        if (c.survives) {
            EXPECT_NEAR(swamp.red.object.Position().y, c.place.y, 1e-4);
        }
    }
}

TEST(Frogger, OnePressIsKeptInReserveAndNoMore) {
    Swamp swamp;
    // Gives a third hop something to land on, so that one hop too many would show up as y = 2.
    swamp.Put("Log", {0, 2});
    swamp.red.object.SetPosition({0, -1});
    // The presses come 0.1 seconds apart. The first starts a hop, the second is held until it
    // lands, and the third is dropped.
    for (int i = 0; i < 3; ++i) { // on the ground, in the first hop, in the second
        swamp.red.OnPress();
        swamp.RunFor(0.1f);
    }
    swamp.RunFor(0.5f);
    // Two hops from -1 end at 1; a third would have reached the log.
    EXPECT_NEAR(swamp.red.object.Position().y, 1, 1e-4);
}

TEST(Frogger, AHopInReserveSavesNobodyWhoLandsOnACar) {
    for (const float x : {0.0f, -0.63f, 1.89f}) {
        Swamp swamp;
        // The car stands still, so each x tests a fixed offset between frog and car instead of a
        // matter of timing.
        swamp.Put("car_pink", {x + 0.7f, 0}).Get<CarFrogger>()->stationaryPlatform = true;
        swamp.red.object.SetPosition({x, -1});
        // The second press is in reserve when the frog lands. It must not carry the frog off the
        // car before the hit counts.
        for (int i = 0; i < 2; ++i) swamp.red.OnPress();
        swamp.RunFor(0.5f);
        EXPECT_TRUE(swamp.IsHome(swamp.red)) << x;
    }
}

TEST(Frogger, LandingOnAFrogSendsItHomeUnlessItHasScored) {
    Swamp swamp;
    swamp.yellow.object.SetPosition({0, 1});
    // RED hops from lane 0 onto YELLOW, which sits on the grass of lane 1.
    swamp.HopFrom(swamp.red, {0, 0});
    EXPECT_TRUE(swamp.IsHome(swamp.yellow));

    swamp.red.object.SetPosition({0.9f, 4});
    swamp.yellow.object.SetPosition({0.3f, 4});
    swamp.RunFor(0.1f); // both take aim at one pad
    swamp.red.OnPress();
    swamp.RunFor(0.3f);
    // By now RED is sitting on the pad, so YELLOW lands on a frog that has scored, and neither may
    // be sent home for it.
    swamp.yellow.OnPress();
    swamp.RunFor(0.3f);
    EXPECT_TRUE(swamp.red.object.Position() == swamp.yellow.object.Position());
    // Leaves time for both to return from the pad, after which each has its one point and can move
    // again.
    swamp.RunFor(1.2f);
    for (const Frog* frog : {&swamp.red, &swamp.yellow}) {
        EXPECT_EQ(swamp.rules.GetPlayerScore(frog->player), 1);
        EXPECT_TRUE(swamp.IsHome(*frog) && !frog->isBlocked());
    }
}

TEST(Frogger, ARiderThatReachesTheEndOfItsLaneGoesHome) {
    for (const bool killsAtBorder : {true, false})
        for (const char* model : {"Log", "Crocodile"}) {
            Swamp swamp;
            // With this off, the ride still has to deal with its rider: DisableThisObject gives
            // each frog in its list a Border death before it switches itself off.
            swamp.rules.killOffScreenPlayer = killsAtBorder;
            const Object& ride = swamp.Put(model, {0, 3});
            swamp.HopFrom(swamp.red, {0, 2});
            swamp.RunUntil([&] { return swamp.At("Markers/Red").IsActive(); });
            swamp.RunUntil([&] { return !ride.IsActive(); });
            EXPECT_TRUE(swamp.IsHome(swamp.red)) << model;
        }
}

TEST(Frogger, AHopThatAMishapEndsDoesNotReachIntoTheNext) {
    // Ends the hop in two ways: by landing on a parked car, or by starting just 0.01 beyond the
    // right border.
    for (const bool isOnCar : {true, false}) {
        Swamp swamp;
        for (const float lane : {-3.0f, -2.0f})
            swamp.Put("Log", {0, lane}).Get<LogFrogger>()->stationaryPlatform = true;
        if (isOnCar) swamp.Put("car_pink", {1, 0}).Get<CarFrogger>()->stationaryPlatform = true;
        // Else it has been carried over the border since it last looked.
        swamp.red.object.SetPosition({isOnCar ? 1 : swamp.rules.topRight.x + 0.01f, -1});
        swamp.red.OnPress();
        // Stops as soon as the frog is home, so the next press comes while anything left over from
        // the old hop could still interfere.
        swamp.RunUntil([&] { return swamp.IsHome(swamp.red); });
        for (int i = 0; i < 2; ++i) {
            swamp.red.OnPress();
            swamp.RunFor(0.1f);
        }
        swamp.RunFor(0.5f);
        // Home is in lane -4, and two presses make two hops: -4 to -3 to -2. The parked logs hold
        // the frog in both lanes.
        EXPECT_NEAR(swamp.red.object.Position().y, -2, 1e-4) << isOnCar;
        EXPECT_TRUE(swamp.red.isOnPlatform());
    }
}

TEST(Frogger, DiversDrownTheirRiderAndLeaveTheLaneUnderWater) {
    Swamp swamp;
    Object& pack = swamp.Put("Duo", {0, 3});
    TurtleFrogger& turtle = *pack.Get<TurtlePackFrogger>()->turtle;
    turtle.shouldSubmerge = true;
    turtle.submergeDelay = 100;
    swamp.HopFrom(swamp.red, {0, 2});
    ASSERT_TRUE(swamp.red.isOnPlatform());
    // The footing vanishes when the turtles dive, and that alone must send the rider home.
    swamp.RunUntil([&] { return !turtle.IsBodyColliderEnabled(); });
    EXPECT_TRUE(swamp.IsHome(swamp.red));
    // A pack under water must still reach the end of its lane and be switched off there, or it
    // could not be used again.
    swamp.RunUntil([&] { return !pack.IsActive(); });

    // Its next life is as a pack that does not dive.
    pack.Get<TurtlePackFrogger>()->submergeChance = 0;
    // Reuses the same object, so whatever the dive left behind must be undone for the next life.
    pack.SetActive(true);
    pack.Get<TurtlePackFrogger>()->EnableTurtles(*swamp.game.GetInChildren<ObjectSpawnerFrogger>(), 1, 1);
    swamp.RunFor(0.3f);
    EXPECT_TRUE(turtle.IsBodyColliderEnabled());
    // The last life ended at the right-hand end, so an x below 1 shows that the turtle has started
    // over.
    EXPECT_LT(turtle.object.Position().x, 1);
}

TEST(Frogger, OnlyOpenJawsBiteAndShutOnesLeaveTheLaneToo) {
    for (const bool opens : {true, false}) {
        Swamp swamp;
        // Its middle lies at -1.4, so a frog that lands at x = 0 sits towards its front end, where
        // the jaws are.
        Object& crocodile = swamp.Put("Crocodile", {-1.4f, 3});
        // Without its routine the animator is not told to open the mouth, which gives the harmless
        // case.
        if (!opens) crocodile.Get<CrocodileFrogger>()->StopRoutines();
        // Otherwise the border could send the rider home and be mistaken for a bite.
        swamp.rules.killOffScreenPlayer = false;
        swamp.HopFrom(swamp.red, {0, 2});
        ASSERT_FALSE(swamp.IsHome(swamp.red));
        // With the default delays the mouth is told to close after 1 second and to open after 2.
        // The hop's 0.3 and these 2.5 seconds make 2.8, which takes in the first opening.
        swamp.RunFor(2.5f);
        EXPECT_EQ(swamp.IsHome(swamp.red), opens);
        swamp.RunUntil([&] { return !crocodile.IsActive(); });
    }
}

TEST(Frogger, WhatIsStationaryStaysAndHoldsAFrog) {
    for (const char* model : {"Log", "Duo"}) {
        Swamp swamp;
        Object& thing = swamp.Put(model, {0, -3});
        // A pack keeps this flag under a name of its own, so the component that is found decides
        // which one to set.
        const auto pack = thing.Get<TurtlePackFrogger>();
        (pack ? pack->stationaryTurtle : thing.Get<LogFrogger>()->stationaryPlatform) = true;
        // This frog travels towards -y, so from -2 it lands in lane -3.
        swamp.HopFrom(*swamp.rules.botFrog, {0, -2});
        swamp.RunFor(3);
        // Exact equality after 3 seconds: the slightest drift of the platform would fail here.
        EXPECT_TRUE(swamp.rules.botFrog->object.Position() == Vec3(0, -3, 0)) << model;
        EXPECT_TRUE(swamp.rules.IsOnStationaryPlatform()) << model;
    }
}

TEST(Frogger, ALaneMayBeEmptyOrHaveOneKindOfCarAtTheComputersPace) {
    TestGame game("Frogger", 2); // between people the meadow is never picked, so it has not started
    game.RunFor(0.6f);
    auto& river = game.At<PreSpawnHandler>("Tracks/Meadow/River0");
    river.ObjectToSpawn = PreSpawnHandler::SpawnableType::EMPTY;
    auto& road = game.At<CarSpawner>("Tracks/Meadow/Road0");
    road.singleCarSpawn = road.adjustCarSpeed = true;
    road.singleCarTemplate = game.At("Tracks/Cars/van_hay");
    road.carSpawnDelayRange = {1, 1};
    // Comes last, so that the lanes start with the settings made above.
    game.At("Tracks/Meadow").SetActive(true);

    const float extra = game.At<ControllerFrogger>().difficultyCalculatedInverse();
    // The next check comes at 1 + extra - 0.05 seconds. Only with an extra above 0.05 is that
    // later than the plain delay of 1 second, so that a missing extra would be noticed.
    ASSERT_GT(extra, 0.1f);
    game.RunFor(1 + extra - 0.05f);
    // Just before the second car is due only the first has been taken; 0.15 seconds later, at 1 +
    // extra + 0.1, the second has followed.
    EXPECT_EQ(road.objectIndex, 1);
    game.RunFor(0.15f);
    EXPECT_EQ(road.objectIndex, 2);
    for (const Ref<Object>& car : road.objectPool) EXPECT_TRUE(car->name.starts_with("van_hay"));
    EXPECT_TRUE(river.moveDirection.left);
    // The EMPTY choice must still give the river a direction while putting nothing on it.
    EXPECT_EQ(river.object.GetInChildren<MovingObjectFrogger>(), nullptr);
}

TEST(Frogger, TheDifficultyPicksTrackAndSpeedAndTheComputerGetsAcross) {
    struct Case {
        int players;
        Difficulty difficulty;
        bool isEasyTrack, isFaster;
    };
    // With two players the difficulty changes neither track nor speed, so Easy and Hard expect the
    // same there.
    for (const Case& c : {Case{1, Difficulty::Easy, true, false}, Case{1, Difficulty::Medium, false, false},
                          Case{1, Difficulty::Hard, false, true}, Case{2, Difficulty::Easy, false, false},
                          Case{2, Difficulty::Hard, false, false}}) {
        TestGame game("Frogger", c.players, c.difficulty);
        game.RunFor(0.1f);
        const auto& rules = game.At<ControllerFrogger>();
        EXPECT_EQ(std::ranges::count(rules.easyTrackList, rules.enabledTrack), c.isEasyTrack);
        EXPECT_EQ(int(rules.GetFrogsInGame().size()), c.players);
        for (const auto* road : rules.enabledTrack->AllInChildren<CarSpawner>())
            for (const auto* car : road->object.AllInChildren<CarFrogger>())
                EXPECT_FLOAT_EQ(car->Speed(),
                                road->carSpeed * (c.isFaster ? rules.hardModeSpeedMultiplier : 1));
        // Two points show that the computer can cross, return and cross again; 90 limits the wait.
        if (c.players == 1) game.RunUntil([&] { return rules.GetPlayerScore(Player::BLUE) == 2; }, 90);
    }
}

TEST(Frogger, TheComputerHasNoFourthLevel) {
    Swamp swamp;
    swamp.rules.difficultySetting = Difficulty::Online;
    // A direct call passes the exception on, while RestartBot below must end in a logged message
    // instead.
    EXPECT_THROW(swamp.rules.InitializeBot(), std::invalid_argument);
    swamp.rules.RestartBot(); // its roll fails by itself
    EXPECT_NE(swamp.Lines().find("Difficulty not found"), std::string::npos);
}

TEST(Frogger, LanesFitTheScreenAlsoOnceThePhoneIsFolded) {
    TestGame game("Frogger", 2);
    const auto& rules = game.At<ControllerFrogger>();
    game.At("Tracks/Ferry").SetActive(true);
    game.At("Tracks/RushHour").SetActive(true);
    // Looks only at x in the viewport, where 0 and 1 are the left and right edges of the screen.
    const auto isSeen = [&](const Object& thing) {
        const float x = rules.MainCamera().WorldToViewport(thing.Position()).x;
        return x > 0 && x < 1;
    };
    game.RunFor(0.1f);
    auto& raft = game.At<Muovi>("Tracks/Ferry/Ferry/Raft");
    raft.percentualeProgresso = 0.5f; // at its right stop
    Frog& rider = game.At<Frog>("Seats/RED/Frog");
    rider.object.SetPosition(raft.object.Position());
    // Attached by hand, because the frog was set down on the raft and has not landed there by a
    // hop.
    rider.AttachFrog(raft.object);
    // The first size returns at the end, so the layout has to follow the change back as well.
    for (const Vec2Int screen : {Vec2Int(904, 2316), Vec2Int(1812, 2176), Vec2Int(2076, 2152),
                                 Vec2Int(1600, 1600), Vec2Int(1920, 1200), Vec2Int(904, 2316)}) {
        drawing->SetScreenSize(screen.x, screen.y);
        game.RunFor(0.1f);
        constexpr float halfVan = 0.95f;
        // Cars must appear out of sight, so the spawn point lies beyond the border by more than
        // half a van on either side.
        for (const auto* road : game.game.AllInChildren<CarSpawner>())
            EXPECT_GT(std::abs(road->carSpawnPosition->Position().x), rules.topRight.x + halfVan);
        for (const auto* ferry : game.game.AllInChildren<EdgeLogsPositioner>())
            EXPECT_TRUE(isSeen(*ferry->leftEdgeLog) && isSeen(*ferry->rightEdgeLog));
        for (const Object& pad : game.At("TopPond/Pads").Children()) EXPECT_TRUE(isSeen(pad));
        EXPECT_TRUE(rider.isOnPlatform());
    }
}

TEST(Frogger, TheTrafficSwellsWhileAFrogIsOnTheRoad) {
    Swamp swamp;
    const FroggerAudioController& audio = *swamp.rules.audioController;
    swamp.HopFrom(swamp.red, {0, -1});
    // At a lerp speed of 5, one second leaves less than 1% of the gap between the two volumes,
    // well within the tolerance of 0.005.
    swamp.RunFor(1);
    EXPECT_NEAR(audio.roadAudioSource->volume, audio.roadSettings.maxAudioVolume, 0.005);
    // From the road at 0 this lands on the grass of lane 1, so the road is empty again.
    swamp.HopFrom(swamp.red, {0, 0});
    swamp.RunFor(1);
    EXPECT_NEAR(audio.roadAudioSource->volume, audio.roadSettings.defaultLaneAudioVolume, 0.005);
    EXPECT_TRUE(audio.roadAudioSource->IsPlaying());
}

TEST(Frogger, AHopTakesAsLongAtAnyFrameRate) {
    for (const float frame : {1.0f / 30, 1.0f / 120}) {
        Swamp swamp;
        Object& car = swamp.Put("car_pink", {});
        car.Get<CarFrogger>()->speed = 10;
        // It is just about to leave RED's place when that lands.
        car.SetPosition({car.Get<Collider>()->Bounds().size.x / 2 - 1.45f, 0});
        swamp.red.object.SetPosition({0, -1});
        swamp.red.OnPress();
        swamp.RunFor(0.3f, frame);
        EXPECT_TRUE(swamp.IsHome(swamp.red)) << frame;
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Frogger
