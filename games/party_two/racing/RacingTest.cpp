/*
 * Checks the order of checkpoints, the ranking, the surfaces, the steering and whole races. The
 * tests of order and ranking report gates to a car by ReachCheckpoint instead of driving through
 * them, and read checkpointIndex and the scores afterwards. Crossings count only once the race has
 * started, so these tests first let 0.6 seconds pass. The surfaces are tested twice, by calling
 * RegionManager directly and by moving a car through real triggers. Whole races are left to the
 * hands, on one named track at a time.
 */
#include "frames/TestGame.h"
#include "games/party_two/racing/RacingController.h"
#include "games/party_two/racing/Region.h"

namespace Ostrevan::Brisolas::Racing {

static const char* const TRACKS[] = {"SeasideTrack", "PlayroomTrack", "SnowyVillageTrack"};
// LayTrack draws from the list of tracks, so a list of one leaves it no choice.
static std::string RacingOn(std::string track) {
    return "include: Racing\nRacingController: {tracks: [" + track + "]}\n";
}

// The index is read again for each crossing because ReachCheckpoint moves it. checkpointRecord
// holds the gate due at each index, over all laps, so no more crossings may be asked for than the
// record still has.
static void CrossNext(Car& car, int checkpoints) {
    for (int i = 0; i < checkpoints; ++i)
        car.ReachCheckpoint(car.checkpointRecord[std::size_t(car.checkpointIndex)]);
}

TEST(Racing, CheckpointsCountInTheirOrder) {
    struct Case {
        const char* what;
        std::vector<int> crossed;
        int index, laps;
    };
    // In the table a crossing of the gate passed last takes one back: after 0, 1, 2 the index is
    // 3, and another 2 and 1 bring it down to 1. One missed gate is forgiven, so 0, 2 gives 3, but
    // after two missed ones 3 and 4 do not count. In the lap backwards 5, 4 and 3 are ignored, 2
    // passes as one missed gate and gives 3, and 1 and 0 change nothing.
    TestGame game("Racing", 2);
    game.RunFor(0.6f);
    Car& car = *game.game.Get<RacingController>()->cars[0];
    for (const Case& c : std::vector<Case>{
             {"the start is no lap", {0}, 1, 0},
             {"a lap", {0, 1, 2, 3, 4, 5, 0}, 7, 1},
             {"back over the line and on", {0, 1, 2, 3, 4, 5, 0, 0, 0}, 7, 1},
             {"back by two", {0, 1, 2, 2, 1}, 1, 0},
             {"missed one", {0, 2}, 3, 0},
             {"missed two", {0, 3, 4}, 1, 0},
             {"missed the line, counted with the next", {0, 1, 2, 3, 4, 5, 1, 2, 3, 4, 5, 0}, 13, 2},
             {"a lap backwards", {0, 5, 4, 3, 2, 1, 0}, 3, 0},
         }) {
        // The car and the scores are shared by all cases, so both start afresh; otherwise the laps
        // of one case would be counted in the next.
        game.host.scores().Reset();
        // Six checkpoints, 24 waypoints and three laps, whatever track was drawn. The expected
        // numbers rest on the six: a full lap and the line again make 7.
        car.Setup(6, 24, 3, {});
        for (const int checkpoint : c.crossed) car.ReachCheckpoint(checkpoint);
        EXPECT_EQ(car.checkpointIndex, c.index) << c.what;
        EXPECT_EQ(game.host.scores().Get(Player::RED), c.laps) << c.what;
    }
}

TEST(Racing, TheFirstAtTheFinishWinsAndTheWayRanksTheRest) {
    TestGame game("Racing", 3);
    auto& race = *game.game.Get<RacingController>();
    Car &red = *race.cars[0], &blue = *race.cars[1], &green = *race.cars[2];
    CrossNext(red, 1); // before the start
    EXPECT_EQ(red.checkpointIndex, 0);
    game.RunFor(0.6f);
    // The record ends with the finish line, so way - 1 crossings leave a car with only that one to
    // go.
    const int way = int(green.checkpointRecord.size());
    CrossNext(red, 5);
    CrossNext(blue, way - 1);
    CrossNext(green, way - 1);
    // Here the last checkpoint before the finish is due. One missed gate is forgiven elsewhere,
    // but it must not win the race.
    red.checkpointIndex = way - 2;
    red.ReachCheckpoint(0); // without ever touching the last checkpoint
    // Puts red back behind the others for the ranking below.
    red.checkpointIndex = 5;
    // Being pushed back costs green one crossing, and the line that follows must still finish the
    // race.
    green.ReachCheckpoint(green.checkpointCount - 1); // pushed back onto the last one
    EXPECT_FALSE(game.host.finished());
    green.ReachCheckpoint(0);
    CrossNext(blue, 1); // too late
    game.RunFor(0.5f);
    EXPECT_EQ(game.host.places,
              (Scores::Table<int>{{Player::GREEN, 1}, {Player::BLUE, 2}, {Player::RED, 3}}));
    EXPECT_EQ(game.host.victories, 1);
    EXPECT_EQ(race.leader->Parent(), &green.object);
    EXPECT_FALSE(race.cars[3]->object.IsActive());
    EXPECT_EQ(game.Lines(), "");
}

TEST(Racing, BetweenTwoCheckpointsTheNearerToTheNextLeadsButThePlaceIsShared) {
    TestGame game("Racing", 4);
    game.RunFor(0.6f);
    auto& race = *game.game.Get<RacingController>();
    float away = 10;
    // The cars stand at 10, 11, 12 and 13 in this order, all with five checkpoints, so only the
    // distance can decide who leads.
    for (const std::size_t i : {2u, 0u, 3u, 1u}) { // GREEN is nearest
        CrossNext(*race.cars[i], 5);
        race.cars[i]->object.SetPosition(Vec2(away++, 0));
    }
    game.Frame();
    EXPECT_EQ(race.leader->Position(), race.cars[2]->object.Position());
    // All have 5 checkpoints, and FinishGame adds one for the winner: 6 against 5, 5 and 5. The
    // other three share the second place, though GREEN was in front.
    race.FinishGame(*race.cars[3]);
    game.RunFor(0.5f);
    EXPECT_EQ(
        game.host.places,
        (Scores::Table<int>{{Player::YELLOW, 1}, {Player::RED, 2}, {Player::BLUE, 2}, {Player::GREEN, 2}}));
}

TEST(Racing, TheTopmostSurfaceCountsAndOfEqualsTheLatest) {
    TestGame game("Racing", 2);
    // AddRegion and RemoveRegion are called directly, past the counting in Region, so that the
    // same surface can be in the list twice.
    RegionManager& ground = *game.game.Get<RacingController>()->cars[0]->regionManager;
    const auto region = [](RegionType type, int priority) -> Region& {
        Region& made = Object::Create("Region").Add<Region>();
        made.regionType = type;
        made.priority = priority;
        return made;
    };
    Region &grass = region(RegionType::GRASS, 1), &water = region(RegionType::WATER, 1),
           &road = region(RegionType::TRACK, 2);
    struct Step {
        void (RegionManager::*change)(Region&);
        Region& region;
        RegionType now;
    };
    const auto enter = &RegionManager::AddRegion, leave = &RegionManager::RemoveRegion;
    int number = 0;
    // Each step builds on the one before. Water beats grass because it came later, and the road
    // beats both by its priority. Water entered twice has to be left twice before grass counts
    // again, and with nothing left it is track.
    for (const Step& step : {Step{enter, grass, RegionType::GRASS}, Step{enter, water, RegionType::WATER},
                             Step{leave, water, RegionType::GRASS}, Step{enter, road, RegionType::TRACK},
                             Step{enter, water, RegionType::TRACK}, Step{leave, road, RegionType::WATER},
                             Step{enter, water, RegionType::WATER}, Step{leave, water, RegionType::WATER},
                             Step{leave, water, RegionType::GRASS}, Step{leave, grass, RegionType::TRACK}}) {
        (ground.*step.change)(step.region);
        EXPECT_EQ(ground.GetRegionType(), step.now) << number;
        ++number;
    }
}

TEST(Racing, ASurfaceOfSeveralShapesIsOne) {
    TestGame game("Racing", 2);
    Car& car = *game.game.Get<RacingController>()->cars[0];
    // The circles around x = 20 reach to 19 and to 18. So 17 lies outside, 18.5 in the larger one
    // only and 19.5 in both, yet the surface is listed once.
    templates->AddText("Puddle", "object: Puddle\nat: [20, 0]\nRegion: {regionType: WATER}\nCircleCollider:\n"
                                 "- {radius: 1, isTrigger: true}\n- {radius: 2, isTrigger: true}\n");
    templates->Load("Puddle")->Copy();
    std::string inside;
    for (const float x : {17.0f, 18.5f, 19.5f, 18.5f, 17.0f}) {
        car.object.SetPosition(Vec2(x, 0));
        game.RunFor(0.1f);
        inside += std::to_string(car.regionManager->regionsInContact.size());
    }
    EXPECT_EQ(inside, "01110");
}

TEST(Racing, TheStickPushesAsFarAsItIsMoved) {
    TestGame game("Racing", 2);
    game.RunFor(0.6f);
    Car& car = *game.game.Get<RacingController>()->cars[0];
    const float step = car.acceleration * game.clock.physicsStep;
    // The velocity is cleared before each push, so one physics step shows exactly what that push
    // adds: half the stick gives half the speed. The drag does not grow with it; any push at all
    // brings the moving one.
    for (const auto& [push, speed] : {std::pair{0.0f, 0.0f}, {0.5f, step / 2}, {1.0f, step}}) {
        game.host.GetJoystickMobile(Player::RED)->direzione = {push, 0};
        car.myBody->velocity = {};
        car.OnPhysicsStep();
        EXPECT_NEAR(car.myBody->velocity.x, speed, 1e-5f);
        EXPECT_EQ(car.myBody->drag, push > 0 ? car.defaultMovingDrag : car.defaultStoppedDrag);
    }
}

// A child beats the computer on Easy. On Hard one match tells nothing.
TEST(Racing, EveryTrackIsAGoodRace) {
    for (const char* track : TRACKS) {
        for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::Hard}) {
            TestGame game(RacingOn(track), 1, difficulty);
            game.LetHandsPlay("Racing", 180);
            ASSERT_TRUE(game.host.hasEnded) << track;
            if (difficulty == Difficulty::Easy) {
                EXPECT_EQ(game.host.places.at(0).first, Player::RED) << track;
            }
        }
    }
}

// Whoever leaves and starts again has a new race before the old one is gone.
TEST(Racing, ANewRaceOwesNothingToTheOldOne) {
    TestGame game("Racing", 2);
    game.RunFor(0.6f);
    CrossNext(*game.game.Get<RacingController>()->cars[0], 20);
    game.host.InitializeGame(2);
    // The new race is created while the old one still exists, so destroying the old one must not
    // take the instance from it.
    Object& next = templates->Load("Racing")->Copy();
    game.game.Destroy();
    game.RunFor(0.6f);
    auto& race = *next.Get<RacingController>();
    EXPECT_EQ(*RacingController::instance, &race);
    EXPECT_EQ(race.cars[0]->checkpointIndex, 0);
    // With one lap as the expected score, any laps left from the 20 crossings in the old race
    // would show here.
    CrossNext(*race.cars[0], 13);
    EXPECT_EQ(game.host.scores().Get(Player::RED), 1);
    EXPECT_EQ(game.Lines(), "");
}

} // namespace Ostrevan::Brisolas::Racing
