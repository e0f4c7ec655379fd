/*
 * Plays the game by a clock that the tests move on, and checks what players would notice: points,
 * jumps, arenas, hazards and sounds. Most tests build a Bout, which forces one arena and returns
 * once the wrestlers are released. They then raise button events, touch the screen or call the
 * rules directly, and let time pass with RunFor or RunUntil. Where a fall would spoil the check,
 * the heads are hardened first. Wrestlers are replaced with each round, so they have to be looked
 * up, hardened and listened to anew.
 */
#include "frames/TestGame.h"
#include "games/arcade/wrestle/Hazards.h"
#include "games/arcade/wrestle/Props.h"
#include "games/arcade/wrestle/Wind.h"
#include "games/arcade/wrestle/WrestleArenaManager.h"
#include "games/arcade/wrestle/WrestleBot.h"
#include "games/arcade/wrestle/WrestleController.h"
#include "games/arcade/wrestle/WrestleRotator.h"
#include "runtime/sound/SoundSource.h"

#include <set>

namespace Ostrevan::Brisolas::Wrestle {
namespace {

// The members are set in the order written, after the game itself is up, so settings can be
// reached through rules.
struct Bout : TestGame {
    WrestleController& rules = At<WrestleController>();
    WrestleArenaManager& round = At<WrestleArenaManager>();
    WrestleSettings& settings = *rules.settings;

    // Waits until the wrestlers stand in this arena.
    explicit Bout(int players = 2, std::string_view arena = "Beach",
                  Difficulty difficulty = Difficulty::Medium)
        : TestGame("Wrestle", players, difficulty) {
        // Each flag is written, so that no other arena stays forced beside the chosen one.
        for (WrestleArenaInfo& info : settings.arenas)
            info.forceThisLevel = info.arenaTemplate->name == arena;
        rules.CallLater(0, {&rules, &WrestleController::StartNewRound}); // within a frame, as in a match
        RunUntil([&] { return rules.isPlayersReleased; });
        RunFor(0.4f);
    }
    WrestlerEntity& Wrestler(Player player) {
        // A disabled wrestler of the same player is passed over.
        for (WrestlerEntity* each : round.currentPlayersParent->AllInChildren<WrestlerEntity>())
            if (each->myPlayer == player && each->IsEnabled()) return *each;
        throw std::runtime_error("No such wrestler");
    }
    template <class T> T& InArena() { return *round.currentArena->GetInChildren<T>(); }
    // The round goes on whatever happens.
    void HardenHeads() {
        // This reaches the heads that exist now; those of a later round can be hit again.
        for (WrestlerHead* head : All<WrestlerHead>()) head->isRoundEnded = true;
    }
};

TEST(Wrestle, TheFirstHeadDecidesAndANewRoundFollowsTheSlowMotion) {
    Bout bout(TEAM_MATCH);
    // Two heads hit in a row must give one point: the first is RED2's, so it goes to BLUE, and
    // BLUE's own hit comes too late to give RED one.
    bout.Wrestler(Player::RED2).myHead->HandleCollision();
    bout.Wrestler(Player::BLUE).myHead->HandleCollision();
    EXPECT_EQ(bout.rules.GetPlayerScore(Player::BLUE), 1);
    EXPECT_EQ(bout.rules.GetPlayerScore(Player::RED), 0);
    EXPECT_FALSE(bout.Wrestler(Player::RED2).myHead->holdingArmHingeJoint2D->IsEnabled());
    // The physics step shrinks with the clock, so at a scale of 0.5 it is 0.01 and the slowed fall
    // stays smooth.
    EXPECT_FLOAT_EQ(bout.clock.physicsStep, 0.02f * bout.settings.slowMotionTimeScale);

    const double hitAt = bout.clock.unscaledNow;
    bout.RunUntil([&] { return !bout.rules.isRoundEnded; });
    // Measured on the unscaled clock, because the delay must not stretch with the slow motion.
    EXPECT_NEAR(bout.clock.unscaledNow - hitAt, bout.settings.newRoundDelay, 0.05);
    EXPECT_EQ(bout.clock.scale, 1);
    bout.RunUntil([&] { return bout.rules.isPlayersReleased; });

    // BLUE has one point already, so the next hit on RED decides the match. The clock must then
    // stay at full speed.
    bout.rules.scoreToWin = 2;
    bout.Wrestler(Player::RED).myHead->HandleCollision();
    EXPECT_EQ(bout.clock.scale, 1);
    bout.RunUntil([&] { return bout.host.hasEnded; }, 0.1f);
}

TEST(Wrestle, AThumbThatStaysPressesForTheNextWrestlerToo) {
    Bout bout;
    // The wrestler is looked up at each call, since the second half of the test asks about a new
    // one.
    const auto isHeld = [&] { return bout.Wrestler(Player::RED).body->Get<WrestleRotator>()->isPressed; };
    input->Press(1, ScreenPoint(bout.At("InGame/Seats/RED/Button")));
    bout.RunUntil(isHeld, 0.1f);
    bout.rules.HandleRoundEnd(Player::RED);
    // The finger stays down all this time. The new wrestler can learn of it only from the press
    // that ReleasePlayers brings about.
    bout.RunUntil([&] { return !bout.rules.isRoundEnded && bout.rules.isPlayersReleased; });
    bout.RunUntil(isHeld, 0.1f);
    input->Release(1);
    bout.RunUntil([&] { return !isHeld(); }, 0.1f);
}

TEST(Wrestle, EveryArenaComesOnceBeforeAnyComesAgainAndItsWindIsShown) {
    // A Bout would force a single arena, so this test takes the plain game and its own choice of
    // arenas.
    TestGame game("Wrestle", 2);
    auto& rules = game.At<WrestleController>();
    const auto& round = game.At<WrestleArenaManager>();
    const WrestleWindUIController& sign = **WrestleWindUIController::instance;
    for (int cycle = 0; cycle < 2; ++cycle) {
        std::set<std::string> seen;
        for (std::size_t i = 0; i < rules.settings->arenas.size(); ++i) {
            // The insertion fails on a name already seen in this cycle. The set is new for each
            // cycle, so an arena may come again in the next one.
            EXPECT_TRUE(seen.insert(round.currentArena->name).second);
            const auto& marks =
                round.windDirection < 0 ? sign.leftWindForceObjects : sign.rightWindForceObjects;
            const auto shown = std::ranges::count_if(marks, [](auto& mark) { return mark->IsActive(); });
            // The number of marks shown is the index of the force: with two marks lit, the wind
            // must equal windForces[2].
            EXPECT_EQ(rules.settings->windForces.at(std::size_t(shown)), round.windForce);
            EXPECT_EQ(sign.noWindTextObject->IsActive(), round.windForce == 0);
            rules.StartNewRound();
            game.Frame();
        }
    }
}

TEST(Wrestle, LeftAloneTheyStandAtFirstButNotForEver) {
    for (const int players : {2, TEAM_MATCH})
        for (const char* arena : {"Beach", "Moon", "Site", "Pinball", "Roof", "Ice"}) {
            // Twelve bouts share these checks, so a failure has to say which arena and how many
            // players it was.
            SCOPED_TRACE(std::string(arena) + " for " + std::to_string(players));
            Bout bout(players, arena);
            bout.RunFor(2);
            EXPECT_FALSE(bout.rules.isRoundEnded);
            // A wrestler could sink without a hit to the head, so the height is checked as well.
            EXPECT_GT(bout.Wrestler(Player::RED).myHead->object.Position().y, 2);
            // Without any input the round must still come to an end, here within 120 seconds.
            bout.RunUntil([&] { return bout.rules.isRoundEnded; }, 120);
        }
}

TEST(Wrestle, TheArenaRarelyKnocksAPartnerDownAtOnce) {
    for (const auto& [arena, hand] : {std::pair{"Pinball", "Wrestle"}, {"Roof", "hammering"}}) {
        Bout bout(TEAM_MATCH, arena);
        // Twenty rounds give at most forty points, so the match can't end during the count.
        bout.rules.scoreToWin = 100;
        bout.settings.slowMotionTimeScale = 1;
        bout.settings.newRoundDelay = 2;
        int shortRounds = 0;
        for (int i = 0; i < 20; ++i) {
            // A round that outlived the last pass is ended by hand, so that each pass judges a
            // fresh one.
            if (!bout.rules.isRoundEnded) bout.rules.HandleRoundEnd(Player::RED);
            bout.RunUntil([&] { return !bout.rules.isRoundEnded && bout.rules.isPlayersReleased; });
            bout.LetHandsPlay(hand, 1.5f);
            // Adds 1 if a head was hit within the 1.5 seconds of play. Up to 3 such rounds out of
            // 20 are accepted.
            shortRounds += bout.rules.isRoundEnded;
        }
        EXPECT_LT(shortRounds, 4) << arena;
    }
}

TEST(Wrestle, InTheAirTheyMoveAsEachOthersMirrorImage) {
    for (const int players : {2, TEAM_MATCH}) {
        Bout bout(players, "Moon"); // without wind
        // Without the floor no foot finds ground, so the legs move by their drive alone.
        bout.InArena<WrestleFloor>().object.SetActive(false);
        bout.Frame();
        for (const Player player : bout.host.GetPlayersPlaying())
            WrestleController::OnButtonPress->Invoke(player);
        bout.RunFor(0.2f);
        const float red = bout.Wrestler(Player::RED).thigh->Up().x;
        // Mirrored means opposite signs: 0.3 for RED asks for -0.3 for BLUE.
        EXPECT_NEAR(red, -bout.Wrestler(Player::BLUE).thigh->Up().x, 0.01f);
    }
}

TEST(Wrestle, OnlyAFootOnTheGroundJumpsAndTheSecondOfTwoJumpsIsWeak) {
    Bout bout;
    bout.HardenHeads();
    // Without the positional bonus a full jump is exactly jumpForceForTwo, so the impulses can be
    // compared as they are.
    bout.settings.positionalJumpForce.y = 0;
    std::vector<float> jumps;
    for (const Player player : {Player::RED, Player::BLUE}) {
        bout.Wrestler(player).myLeg->OnJump.Add([&](float impulse) { jumps.push_back(impulse); });
        WrestleController::OnButtonPress->Invoke(player);
        // The release follows at once, so even the shortest tap must lead to a jump.
        WrestleController::OnButtonRelease->Invoke(player);
    }
    const WrestlerEntity& red = bout.Wrestler(Player::RED);
    bout.RunUntil([&] { return red.body->Get<WrestleRotator>()->IsFlipping(); }, 0.2f);
    // RED is in the air and flipping here, so this press must not add a third jump.
    WrestleController::OnButtonPress->Invoke(Player::RED);
    bout.RunFor(3);
    const float full = bout.settings.jumpForceForTwo;
    // With a force of 10 and a multiplier of 0.3 the list would have to be 10 and then 3.
    EXPECT_EQ(jumps, (std::vector{full, full * bout.settings.simultaneousJumpMultiplier.x}));
}

TEST(Wrestle, WhereBothPressAtOnceLotsDecideWhoseJumpIsWeak) {
    Bout bout;
    std::set<Player> strong;
    for (int round = 0; round < 10; ++round) {
        // Each round brings new legs, so the listeners below are added again every time.
        bout.rules.StartNewRound();
        bout.RunUntil([&] { return bout.rules.isPlayersReleased; });
        bout.RunFor(0.4f);
        std::vector<Player> jumps;
        for (const Player player : {Player::RED, Player::BLUE}) {
            // The player is captured by value, because the loop variable is gone by the time the
            // leg jumps.
            bout.Wrestler(player).myLeg->OnJump.Add([&, player](float) { jumps.push_back(player); });
            WrestleController::OnButtonPress->Invoke(player);
        }
        bout.RunUntil([&] { return jumps.size() == 2; }, 0.1f);
        // The later of two close jumps is the weakened one, so the first in the list is the strong
        // one.
        strong.insert(jumps[0]);
    }
    // With an even draw, ten rounds would all favour the same player about once in 512 runs.
    EXPECT_EQ(strong.size(), 2);
}

TEST(Wrestle, AJumpTooWeakToLiftTheFootIsSoonOver) {
    Bout bout;
    WrestlerLeg& leg = *bout.Wrestler(Player::RED).myLeg;
    bout.settings.positionalJumpForce = {};
    bout.settings.jumpForceForTwo = 0;
    leg.HandleJumpForce(false);
    int jumps = 0;
    leg.OnJump.Add([&](float) { ++jumps; });
    // The tries come 0.14 seconds apart. The second must still be refused, and the third must
    // bring a new jump by 0.42 seconds, although the foot has not left the ground.
    for (const int expected : {1, 1, 2}) {
        leg.tryJumping = true;
        bout.RunFor(0.14f);
        EXPECT_EQ(jumps, expected);
    }
}

TEST(Wrestle, InDangerOnlyTheHardComputerKeepsHolding) {
    for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::Hard}) {
        Bout bout(1, "Beach", difficulty);
        // The radius is so wide that there is something near the head wherever it moves.
        bout.settings.headRaycastRadius = 50;
        // The chance is 0 for easy and 1 for hard, which takes the luck out of the result.
        bout.settings.chanceToStretchLegInDangerEMH = {0, 0, 1};
        bout.rules.StartNewRound();
        bout.Frame();
        bout.HardenHeads();
        int releases = 0;
        // Counting starts once the button is down, so earlier releases don't matter.
        bout.RunUntil([&] { return *WrestleBot::buttonPressed; });
        WrestleController::OnButtonRelease->Add([&](Player) { ++releases; });
        bout.RunFor(3);
        EXPECT_EQ(releases > 0, difficulty == Difficulty::Easy);
        bout.rules.HandleRoundEnd(Player::RED);
        // The end of the round must let go of the button at once, without a frame in between.
        EXPECT_FALSE(*WrestleBot::buttonPressed);
    }
}

TEST(Wrestle, AVentBlowsWhoeverPlaysBlue) {
    // With one player BLUE is the computer, with two a person.
    for (const int players : {1, 2}) {
        Bout bout(players, "Roof");
        bout.HardenHeads();
        const WrestlerEntity& blue = bout.Wrestler(Player::BLUE);
        Object& vent = bout.InArena<WrestlePipe>().object;
        vent.SetPosition({blue.body->Position().x, 0});
        bout.RunUntil([&] { return blue.pipesCollidingCount == 1; }, 0.1f);
        // Moving the vent far away must bring the count back to 0, so that leaving is noticed as
        // well as entering.
        vent.SetPosition({50, 0});
        bout.RunUntil([&] { return blue.pipesCollidingCount == 0; }, 0.1f);
    }
}

TEST(Wrestle, AFlipperAnswersItsOwnSideAndComesBack) {
    Bout bout(TEAM_MATCH, "Pinball");
    bout.HardenHeads();
    WrestlePin& pin = bout.InArena<WrestlePin>();
    const float rest = pin.myRigidbody->Angle();
    using enum Player;
    // A flipper owned by RED also answers RED2, while one owned by RED2 does not answer RED.
    for (const auto& [owner, stranger, own] :
         {std::tuple{RED, BLUE, RED2}, {RED2, RED, RED2}, {BLUE2, RED2, BLUE2}}) {
        pin.playerControlling = owner;
        const float before = pin.myRigidbody->Angle();
        WrestleController::OnButtonPress->Invoke(stranger);
        bout.RunFor(0.1f);
        // The angle is compared exactly, since a stranger's press must not move the flipper at
        // all.
        EXPECT_EQ(pin.myRigidbody->Angle(), before);
        WrestleController::OnButtonPress->Invoke(own);
        bout.RunUntil([&] { return pin.myRigidbody->Angle() >= pin.targetAngle; }, 0.5f);
        bout.RunFor(0.5f);
        // After its stroke it has to settle within 6 degrees of where it began.
        EXPECT_NEAR(pin.myRigidbody->Angle(), rest, 6);
    }
}

TEST(Wrestle, ANewRoundIsPaintedAndDressedBeforeItStarts) {
    Bout bout(2, "Pinball");
    // No frame passes before the checks, so colour and clothes must be in place as soon as the
    // arena exists.
    bout.round.InstantiateArena();
    EXPECT_EQ(bout.InArena<WrestlePin>().playerColorSprite->color, PlayerMethods::GetColor(Player::RED));
    EXPECT_TRUE(bout.Wrestler(Player::RED).body->Find("bow_tie")->Get<SpriteRenderer>()->IsEnabled());
}

TEST(Wrestle, ABucketIsHeardAfterItHasBurstOnAWrestler) {
    Bout bout(2, "Site");
    bout.HardenHeads();
    const Ref<PlayParticleOnCollision> bucket = bout.InArena<PlayParticleOnCollision>();
    // The sound is kept apart, because the bucket is gone when it is compared.
    const SoundRef splat = bucket->burstSound;
    bucket->object.SetPosition(bout.Wrestler(Player::BLUE).body->Position());
    SetFrozen(*bucket->object.Get<Body>(), false);
    // The reference turns null once the bucket has been destroyed.
    bout.RunUntil([&] { return !bucket; }, 0.5f);
    bout.Frame();
    EXPECT_TRUE(std::ranges::any_of(AudioManager::Instance()->canali, [&](const auto& channel) {
        return channel->IsPlaying() && channel->clip == splat;
    }));
}

TEST(Wrestle, APalmDropsEachCoconutOnceAndNoneBeforeTheFight) {
    Bout bout;
    bout.HardenHeads();
    const CoconutTree& palm = bout.InArena<CoconutTree>();
    // This is a copy, since the palm's own list empties as the nuts fall.
    const auto nuts = palm.myCoconutsRigidbody2D;
    const auto fallen = [&] {
        // A nut counts as fallen once it is below a height of 4.
        return std::ranges::count_if(nuts, [](auto& nut) { return nut->Position().y < 4; });
    };
    bout.RunFor(3); // the app's countdown is longer than a test's
    EXPECT_EQ(fallen(), 0);
    bout.RunUntil([&] { return fallen() == std::ssize(nuts); }, 40);
    // A nut that has dropped must leave the list, or it could be dropped again.
    EXPECT_TRUE(palm.myCoconutsRigidbody2D.empty());
}

} // namespace
} // namespace Ostrevan::Brisolas::Wrestle
