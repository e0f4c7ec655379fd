/*
 * Runs the fishing game in a test world and checks luring, casting, catching, the jellyfish, the
 * computer's play and the speed of reeling. Most tests build a Strait, put hooks and fish where
 * they need them, and let frames pass so that the game's own updates decide. The others use a
 * plain TestGame, where spawning and reeling go on as usual. Positions have to be set before the
 * frames that should see them, because a fish measures its hooks anew in its own update.
 */
#include "frames/TestGame.h"
#include "games/party_two/fishing/AmoCannaDaPesca.h"
#include "games/party_two/fishing/ControllerFishing.h"
#include "games/party_two/fishing/Pesce.h"

namespace Ostrevan::Brisolas::Fishing {
namespace {

// Nothing swims unless the test calls it, and the hooks lie still where their first cast took them.
struct Strait : TestGame {
    ControllerFishing& rules = At<ControllerFishing>();

    explicit Strait(int players) : TestGame("Fishing", players) {
        rules.fishTimerThresholds = rules.jellyfishTimerThresholds = {1000, 1000};
        // Zeroing the speeds waits until the red rod is reeling in, so that its first cast is
        // already over by then.
        RunUntil([&] { return rules.redRod->isRitirando; });
        for (const Ref<CannaDaPesca>& rod : rules.fishingRodList) rod->retrievalSpeed = 0;
    }
    Pesce& FishAt(Vec2 place) {
        // Asked before the spawn, so that this is the free item which SpawnaPesce is about to
        // take. Afterwards that item would be in use, and the pool would name another.
        Pesce& fish = *rules.fishPool->GetItemDisponibile()->Get<Pesce>();
        rules.SpawnaPesce();
        fish.object.SetPosition(place);
        // Swim adds the chase to the idle speed, so both have to be zero. The fish still turns and
        // still looks for hooks, but stays where it was put.
        fish.velocitaIdle = fish.velocitaInseguimentoMassima = 0;
        return fish;
    }
};

// The comparison serves as the expected count: a fish must be once on the list of the rod that it
// follows, and zero times on the others.
TEST(Fishing, ThroughAWholeMatchALuredFishIsOnExactlyOneList) {
    TestGame game("Fishing", 4);
    const auto& rules = game.At<ControllerFishing>();
    game.RunFor(1);
    int lured = 0;
    game.RunUntil(
        [&] {
            for (const Ref<Object>& each : rules.fishPool->oggettiPool) {
                const Ref<Pesce> fish = each->Get<Pesce>();
                const bool follows = fish->IsActive() && fish->isCharmed && !fish->isPescato;
                lured += follows;
                for (const Ref<CannaDaPesca>& rod : rules.fishingRodList)
                    EXPECT_EQ(std::ranges::count(rod->baitedFishList, fish),
                              follows && fish->Bait == rod->player);
            }
            // Stops at the first failure, or the same broken list would be reported again at each
            // look.
            return game.host.hasEnded || testing::Test::HasFailure();
        },
        400);
    // Without any lured fish the counts above would hold trivially. The sum grows by one for each
    // following fish at each look, so it measures time spent following and not a number of fish.
    EXPECT_GT(lured, 1000);
}

TEST(Fishing, TheNearestHookInTheWaterLures) {
    Strait strait(2);
    CannaDaPesca &red = *strait.rules.redRod, &blue = *strait.rules.blueRod;
    const Pesce& fish = strait.FishAt({0, 0});
    struct Case {
        float red, blue; // distances, as shares of the reach
        bool blueFlies;
        const CannaDaPesca* followed;
    };
    // The fish is at the origin with red to its right and blue to its left. In the third case blue
    // is nearer, 0.3 against 0.5, but still in flight, so red gets the fish. In the fourth red is
    // out of reach at 1.1 and blue flies, so nobody does.
    for (const Case& c : {Case{0.5f, 0.8f, false, &red}, Case{0.5f, 0.3f, false, &blue},
                          Case{0.5f, 0.3f, true, &red}, Case{1.1f, 0.3f, true, nullptr}}) {
        red.hook->SetPosition({c.red * fish.lureThreshold, 0});
        blue.hook->SetPosition({-c.blue * fish.lureThreshold, 0});
        blue.isThrowing = c.blueFlies;
        strait.Frame();
        EXPECT_EQ(fish.selectedFishingRod.Get(), c.followed);
        // Expects one fish for the followed rod and none for the other, which also shows that a
        // change of hooks clears the old list.
        for (const CannaDaPesca* rod : {&red, &blue})
            EXPECT_EQ(rod->baitedFishList.size(), rod == c.followed);
        EXPECT_TRUE(red.fishingNet->Find("Call")->IsActive()) << "it doesn't flicker";
    }
}

TEST(Fishing, ARodWaitsAtHomeForItsFishUnlessThatLeavesTheSea) {
    Strait strait(2);
    CannaDaPesca& red = *strait.rules.redRod;
    const Vec2 home = red.anchor->Position().xy() + Vec2(0, 0.3f);
    Pesce& fish = strait.FishAt(home + Vec2(0, 0.9f));
    red.hook->SetPosition(home + Vec2(0, 1.2f));
    strait.RunFor(0.1f);
    // The fish was lured from 0.3 away. With the hook at home it is 0.9 away and stands still, so
    // the rod has a follower that doesn't come.
    red.hook->SetPosition(home);
    strait.RunFor(0.5f);
    EXPECT_FALSE(red.isThrowing);
    // Mirroring the exit puts the fish beyond it at once. Its next frame takes it off the rod's
    // list, and the rod is free to cast.
    fish.coordinataDiMorte.x = -fish.coordinataDiMorte.x;
    strait.RunFor(0.1f);
    EXPECT_TRUE(red.isThrowing);
}

TEST(Fishing, AfterTheEndNothingBitesAndNobodyCasts) {
    Strait strait(2);
    CannaDaPesca& red = *strait.rules.redRod;
    Pesce& fish = strait.FishAt(red.hook->Position().xy() + Vec2(0.3f, 0));
    strait.RunFor(0.1f);
    ASSERT_EQ(fish.selectedFishingRod.Get(), &red);
    // Blue is set one point short, so that the single Punto below ends the match.
    strait.host.UpdateScore(Player::BLUE, strait.rules.scoreToWin - 1);
    strait.rules.Punto(Player::BLUE);
    strait.RunFor(0.1f);
    EXPECT_FALSE(fish.selectedFishingRod);
    Character::Each(strait.game, [](const Character& angler) {
        // Leaves only this call, so the remaining characters are still looked at.
        if (!angler.object.IsActive()) return;
        EXPECT_EQ(angler.mood == Face::Mood::Cheer, angler.player == Player::BLUE);
    });
    // At its anchor a rod without followers would cast again during play.
    red.hook->SetPosition(red.anchor->Position());
    strait.RunFor(0.1f);
    EXPECT_FALSE(red.isThrowing);
}

TEST(Fishing, WhoNeverBringsTheirCatchHomeLeavesFishForOthers) {
    TestGame game("Fishing", 1, Difficulty::Easy);
    game.RunFor(1);
    // Pushing up slows the red rod's reeling. The match must still end within 300 seconds while
    // the stick stays there.
    game.At<ControllerFishing>().redRod->OnJoystickKeep({0, 1});
    game.RunUntil([&] { return game.host.hasEnded; }, 300);
}

TEST(Fishing, ANetTakesItsOwnSidesFishAtOnceAndAnyOtherAfterTwoSeconds) {
    using enum Player;
    struct Case {
        int players;
        Player bait, net;
        bool atOnce;
    };
    for (const Case& c :
         {Case{4, GREEN, GREEN, true}, Case{4, RED, YELLOW, false}, Case{TEAM_MATCH, RED, RED2, true},
          Case{TEAM_MATCH, BLUE2, BLUE, true}, Case{TEAM_MATCH, RED, BLUE2, false}}) {
        Strait strait(c.players);
        // With a net at distance d from the middle, the luring hook goes to 0.7d and the fish to
        // 0.595d. That is 0.105d from the bait and 0.595d from the hooks left in the middle, so
        // the bait is clearly the nearest.
        for (const Ref<CannaDaPesca>& rod : strait.rules.fishingRodList) rod->hook->SetPosition({});
        Pesce& fish = strait.FishAt({0, 0});
        const Vec2 net = fish.RodOf(c.net)->fishingNet->Position().xy();
        const Vec2 beside = net * 0.7f;
        fish.RodOf(c.bait)->hook->SetPosition(beside);
        fish.lureThreshold = 1.5f;
        fish.object.SetPosition(beside * 0.85f);
        strait.RunFor(0.1f);
        ASSERT_EQ(fish.Bait, c.bait);
        fish.object.SetPosition(net);
        strait.RunFor(0.1f);
        EXPECT_EQ(fish.isPescato, c.atOnce);
        // Long enough for the slow case: two seconds in the net, 0.2 of delay and one of hauling
        // make 3.2.
        strait.RunFor(3.5f);
        EXPECT_EQ(strait.rules.GetPlayerScore(c.net), 1);
        EXPECT_FALSE(fish.IsActive());
    }
}

TEST(Fishing, TheJellyfishShocksOnceInTwoSecondsAndNeverSpoilsACast) {
    Strait strait(2);
    CannaDaPesca& red = *strait.rules.redRod;
    Medusa& jellyfish = *strait.rules.jellyfish;
    jellyfish.Spawna(red.hook->Position(), {1, 0, 0}, {9, 0, 0});
    // Has to follow Spawna, which draws a new power. With zero, the thrusts lead nowhere and the
    // jellyfish stays on the hook.
    jellyfish.thrustPower = 0;
    // The steps add up to looks at 0.2, 1.7 and 2.3 seconds: shocked, recovered, and shocked again
    // once two seconds are over.
    for (const auto& [seconds, isShocking] : {std::pair{0.2f, true}, {1.5f, false}, {0.6f, true}}) {
        strait.RunFor(seconds);
        EXPECT_EQ(red.isShocking, isShocking) << seconds;
    }
    red.throwingSpeed = 0.2f; // over long before the shake
    red.throwLineAim->SetPosition({-2, 0});
    red.SetUpHook();
    strait.RunFor(1.5f);
    EXPECT_LT(Distance(red.hook->Position().xy(), Vec2(-2, 0)), 0.01f);
}

TEST(Fishing, TheComputerSoonPullsInWhatFollowsItsHookToTheNet) {
    Strait strait(1);
    CannaDaPesca& blue = *strait.rules.blueRod;
    blue.CPUThreshold = 0;                // it thinks all the time
    blue.originalRetrievalSpeedValue = 0; // its hook lies still
    blue.hook->SetPosition(blue.anchor->Position() + Vec3(1.5f, 0, 0));
    strait.FishAt(blue.hook->Position().xy());
    // Looks 0.2 seconds before the patience runs out and again 0.2 after. Up is the way home for
    // blue.
    strait.RunFor(blue.patienceBesideNet - 0.2f);
    EXPECT_NE(blue.joystickDirection, Vec3(0, 1, 0));
    strait.RunFor(0.4f);
    EXPECT_EQ(blue.joystickDirection, Vec3(0, 1, 0));
}

TEST(Fishing, OnlyAmongFourAnUntouchedHookIsSlower) {
    for (const int players : {1, 2, 4, TEAM_MATCH}) {
        Strait strait(players);
        CannaDaPesca& red = *strait.rules.redRod;
        // Strait has zeroed the speed, and without it both ways measured below would be zero.
        red.retrievalSpeed = red.originalRetrievalSpeedValue;
        const auto wayIn = [&](Vec2 stick) {
            red.OnJoystickKeep(stick);
            const Vec3 from = red.hook->Position();
            strait.RunFor(0.5f);
            return Distance(from, red.hook->Position());
        };
        // A stick held sideways touches the rod without pulling it home or away, so the ratio
        // shows the effect of touching alone.
        const float steered = wayIn({1, 0});
        EXPECT_NEAR(wayIn({}) / steered, players < 4 ? 1 : red.untouchedMultiplierAmongFour, 0.02f)
            << players;
    }
}

TEST(Fishing, PullingHomeReelsFasterOnEitherShore) {
    TestGame game("Fishing", 2);
    game.RunFor(1);
    struct Case {
        const char* rod;
        float y;
        int change;
    };
    // The last number is the sign of the change in speed. Home is down for red and up for blue,
    // and blue needs a firmer pull: 0.1 changes nothing there, while 0.3 does.
    for (const Case& c : {Case{"Rods/RED", -0.1f, 1}, Case{"Rods/RED", 0.1f, -1}, Case{"Rods/BLUE", 0.1f, 0},
                          Case{"Rods/BLUE", 0.3f, 1}, Case{"Rods/BLUE", -0.3f, -1}}) {
        auto& rod = game.At<CannaDaPesca>(c.rod);
        rod.OnJoystickKeep({0.5f, c.y});
        game.RunFor(0.2f);
        EXPECT_EQ(RastelFramework::Segno(rod.retrievalSpeed - rod.originalRetrievalSpeedValue), c.change)
            << c.rod << c.y;
        rod.OnReleaseJoystick();
        EXPECT_EQ(rod.retrievalSpeed, rod.originalRetrievalSpeedValue);
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Fishing
