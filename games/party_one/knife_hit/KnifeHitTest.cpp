/*
 * Plays throws in a running game and checks the score, the apples, the turns and the end. StillLog
 * stops the log and clears the knife's way, so that a test puts in just what the knife should
 * meet. Ready runs the game until a seat can throw and returns that seat; the test then throws,
 * lets game time pass and compares.
 */
#include "frames/TestGame.h"
#include "games/party_one/knife_hit/KnifeHitController.h"

#include <set>

namespace Ostrevan::Brisolas::KnifeHit {
namespace {

// The trunk stands still, and all apples are out of the way until a test puts one in.
struct StillLog : TestGame {
    KnifeHitController& rules = At<KnifeHitController>();

    explicit StillLog(int count = 2, const TestMatch& match = {}) : TestGame("KnifeHit", count, match) {
        RunFor(0.1f);
        // Done after the first frames, as SetUp copies a rotation over this and makes the apples
        // that are moved below.
        rules.currentRotator.rotator = {{0, 1}};
        for (const auto& apple : rules.apples) apple->object.SetPosition({1.9f, 0, 0});
        RunUntil([&] { return rules.canTap; });
    }
    // May move time on; while a knife already lies ready, it returns at once with that seat.
    KnifeSettings& Ready() {
        const auto isReady = [](const auto& seat) { return seat->isPrepared; };
        RunUntil([&] { return std::ranges::any_of(rules.players, isReady); });
        return **std::ranges::find_if(rules.players, isReady);
    }
    Vec2 InTheWay(float distance) { return Ready().throwPosition->Position().xy().Normalized() * distance; }
    void PutApple(int index, float distance) {
        rules.apples.at(index)->object.SetPosition(InTheWay(distance));
    }
    // Across the way, so that an apple fits before or behind it.
    void PutKnife(float distance) {
        Object& knife = rules.knifeTemplate->Copy(&game, InTheWay(distance), Quat::UpAlong({1, 0}));
        // Keeps this knife's own trigger callback from making it bounce when the thrown one
        // touches it.
        knife.Get<Knife>()->inTrunk = true;
        knife.SetActive(true);
    }
    void KeepApples(int count) {
        while (rules.appleCount > count) rules.RemoveApple(*rules.apples.back());
    }
    long long Score(const KnifeSettings& seat) const { return rules.GetPunteggioGiocatore(seat.player); }
};

TEST(KnifeHit, WhatAKnifeTouchesFirstDecides) {
    struct Case {
        const char* name;
        std::vector<float> apples; // their distances from the centre
        float knife;               // likewise; 0 is none
        int before, after, cut, stuck;
    };
    // The knife comes from outside, so the larger distance is met first: with apples at 1.9 and
    // 2.35 it cuts both for a single point, 2 to 3. With a knife at 2.35 before an apple at 1.9 it
    // bounces, 2 to 1, and the apple stays.
    for (const Case& c : {Case{"bare wood", {}, 0, 2, 2, 0, 1}, Case{"an apple", {1.9f}, 0, 2, 3, 1, 1},
                          Case{"two apples", {1.9f, 2.35f}, 0, 2, 3, 2, 1},
                          Case{"apple, then knife", {2.4f}, 1.9f, 2, 3, 1, 1},
                          Case{"knife, then apple", {1.9f}, 2.35f, 2, 1, 0, 0},
                          Case{"a knife, with no point to lose", {}, 2.35f, 0, 0, 0, 0}}) {
        SCOPED_TRACE(c.name);
        StillLog log;
        KnifeSettings& seat = log.Ready();
        log.rules.AumentaPunteggioGiocatore(seat.player, c.before, false);
        for (std::size_t i = 0; i < c.apples.size(); ++i) log.PutApple(int(i), c.apples[i]);
        if (c.knife > 0) log.PutKnife(c.knife);
        seat.Throw();
        log.RunFor(0.5f);
        EXPECT_EQ(log.Score(seat), c.after);
        EXPECT_EQ(log.rules.appleCount, log.rules.appleCountHard - c.cut);
        EXPECT_EQ(log.rules.currentKnivesInTrunk, c.stuck);
    }
}

TEST(KnifeHit, NoAppleThatTheLogTurnsIntoAStickingKnifeBurstsWithoutAPoint) {
    constexpr int rate = 120;
    for (float angle = 17; angle < 20; angle += 0.2f) { // from those it cuts to those it just misses
        StillLog log;
        KnifeSettings& seat = log.Ready();
        log.rules.apples[0]->object.SetPosition(Rotated(log.InTheWay(1.9f), -angle));
        seat.Throw();
        for (int frame = 1; frame < rate / 4; ++frame) {
            log.At("Trunk").SetLocalEuler({0, 0, 100.0f * float(frame) / rate});
            log.Frame(1.0f / rate);
        }
        // Holds for a cut with its point, 1 and 1, and for a miss, 0 and 0; a burst without a
        // point would give 0 and 1.
        EXPECT_EQ(log.Score(seat), log.rules.appleCountHard - log.rules.appleCount) << angle;
    }
}

TEST(KnifeHit, AKnifeLiesAtItsSeatAlsoOnceThePhoneIsFolded) {
    StillLog log;
    const KnifeSettings& seat = log.Ready();
    for (const Vec2Int screen : {Vec2Int(904, 2316), Vec2Int(1812, 2176)}) {
        drawing->SetScreenSize(screen.x, screen.y);
        log.RunFor(0.1f);
        // Seats lie above and below the middle, so 0.15 and 0.85 both pass.
        const float height = seat.myCamera->WorldToViewport(seat.knifeInstance->Position()).y;
        EXPECT_NEAR(std::abs(height - 0.5f), 0.35f, 0.01f);
    }
}

TEST(KnifeHit, TheLastAppleAndAFullTrunkEndTheGameOnceTheKnifeHasScored) {
    for (const bool isFull : {false, true}) {
        StillLog log;
        log.rules.flyTime = 2; // the turns are over long before it lands
        log.KeepApples(isFull ? 2 : 1);
        // An empty trunk already counts as full, so the first turn is the last.
        if (isFull) log.rules.maxKnivesInTrunk = 0;
        log.PutApple(0, 2.4f);
        KnifeSettings& seat = log.Ready();
        seat.Throw();
        log.RunFor(1.8f);
        // At 1.8 of 2 seconds the apple is cut but the knife still flies, so the game must wait
        // for its point.
        EXPECT_EQ(log.rules.appleCount, isFull ? 1 : 0);
        EXPECT_FALSE(log.rules.vinto());
        log.RunUntil([&] { return log.host.hasEnded; }, 1);
        EXPECT_EQ(log.Score(seat), 1);
    }
}

TEST(KnifeHit, EachButtonThrowsInItsOwnTurnOnly) {
    for (const int count : {2, 3, 4, TEAM_MATCH}) {
        StillLog log(count);
        std::set<Player> throwers;
        for (std::size_t turn = 0; turn < log.rules.players.size(); ++turn) {
            KnifeSettings& seat = log.Ready();
            const auto tap = [&](Player player) {
                log.Tap("InGame/Seats/" + std::string(NameOf(player)) + "/Button");
            };
            tap(log.host.GetNextPlayerInTurnCycle(seat.GetPlayer()));
            // The index for a player without a seat falls back to 0, and that seat must not throw.
            if (count != 4) log.rules.Throw(Player::YELLOW); // has no seat
            EXPECT_TRUE(seat.hasTurn);
            tap(seat.GetPlayer());
            EXPECT_FALSE(seat.hasTurn);
            throwers.insert(seat.GetPlayer());
        }
        EXPECT_EQ(throwers.size(), log.host.GetPlayersPlaying().size());
    }
}

TEST(KnifeHit, LeftHandedPlayersThrowFromTheOtherCorner) {
    StillLog log(2, {.leftHanded = true});
    KnifeSettings& seat = log.Ready();
    log.Tap(seat.player == Giocatore::RED ? "InGame/Seats/RED2/Button" : "InGame/Seats/BLUE2/Button");
    EXPECT_FALSE(seat.hasTurn);
}

TEST(KnifeHit, AStuckKnifeTurnsWithTheTrunk) {
    StillLog log;
    for (int turn = 0; turn < 2; ++turn) { // one of the two is mirrored
        KnifeSettings& seat = log.Ready();
        const Vec2 place = log.InTheWay(log.rules.trunkDistance);
        seat.Throw();
        log.RunFor(0.3f);
        // Each throw sees a turn of 30 degrees: 0 to 30, then 30 to 60.
        log.At("Trunk").SetLocalEuler({0, 0, 30.0f * (turn + 1)});
        log.RunFor(0.1f);
        EXPECT_LT(Distance(seat.knifeInstance->Position().xy(), Rotated(place, 30)), 0.01f);
        // A stuck knife's up points to the centre, hence the minus.
        EXPECT_LT(Distance(seat.knifeInstance->Up().xy(), -Rotated(place, 30).Normalized()), 0.01f);
    }
}

TEST(KnifeHit, TheComputerReplacesALostTargetAndThrowsAtItsTimeLimit) {
    StillLog log(1);
    // If the person starts, that knife is thrown at once to bring on the computer's turn.
    if (!log.Ready().isBot) log.Ready().Throw();
    KnifeSettings& seat = log.Ready();
    KnifeHitBot& bot = *log.rules.bot;
    KnifeHitApple& lost = *bot.target;
    log.rules.RemoveApple(lost);
    lost.object.Destroy();
    // Stops 0.2 seconds before the limit, with a new target but no throw; the next 0.4 seconds
    // pass it by 0.2.
    log.RunFor(bot.startingDelay + bot.maxTimeToThrow - 0.2f);
    EXPECT_TRUE(bot.target && seat.hasTurn);
    log.RunFor(0.4f);
    EXPECT_FALSE(bot.target || seat.hasTurn);
}

TEST(KnifeHit, DifficultyScalesTheApplesButNotTheirModel) {
    for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::ExtraHard}) {
        TestGame game("KnifeHit", 1, difficulty);
        game.RunFor(0.1f);
        const auto& rules = game.At<KnifeHitController>();
        const bool isEasy = difficulty == Difficulty::Easy;
        EXPECT_EQ(rules.appleCount, isEasy ? rules.appleCountEasy : rules.appleCountHard);
        EXPECT_EQ(rules.apples[0]->object.LocalScale().x,
                  isEasy ? rules.fruitEasyScale : rules.fruitHardScale);
        EXPECT_EQ(rules.appleTemplate->LocalScale().x, 1);
    }
}

TEST(KnifeHit, ABouncedKnifeEndsWithTheGame) {
    StillLog log;
    log.PutKnife(2.35f);
    // Held before the throw, as the seat's knifeInstance may soon be the next knife.
    const Ref<Object> knife = log.Ready().knifeInstance;
    log.Ready().Throw();
    log.RunFor(0.5f);
    EXPECT_GT(knife->Position().Length(), 4);
    // The knife's own delayed Destroy(5) is still seconds away, so it is the game's end that must
    // remove it this soon.
    log.rules.Destroy();
    log.RunFor(0.05f);
    EXPECT_FALSE(knife);
    EXPECT_TRUE(Knife::knifeList->empty());
}

} // namespace
} // namespace Ostrevan::Brisolas::KnifeHit
