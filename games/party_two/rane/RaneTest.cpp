/*
 * Plays short games on a simulated clock and checks where frogs end, what they score and how
 * insects come. Most tests start from Pond, whose two frogs rest at known places; Jump then turns
 * a frog and presses for it, and RunFor lets the outcome happen. The waits are fitted to a jump's
 * length and the second a frog spends under water.
 */
#include "frames/TestGame.h"
#include "games/party_two/rane/ControllerRane.h"

namespace Ostrevan::Brisolas::Rane {
namespace {

// No insects come by themselves; RED and BLUE sit on the two pads in the middle, with 3 points each.
struct Pond : TestGame {
    ControllerRane& rules = At<ControllerRane>();
    Rana &red = At<Rana>("Frogs/RED/Frog"), &blue = At<Rana>("Frogs/BLUE/Frog");

    Pond() : TestGame("Rane", 2) {
        rules.sogliaSpawnMinima = rules.sogliaSpawnMassima = 1000;
        // Both must have landed before they are moved: a jump under way would go on shifting them,
        // and Salta would refuse a new one.
        RunUntil([&] { return red.ninfeaSopra && blue.ninfeaSopra; }, 2);
        red.object.SetPosition({1.6f, 0, 0});
        blue.object.SetPosition({-1.6f, 0, 0});
        for (const Player player : {Player::RED, Player::BLUE}) rules.AumentaPunteggioGiocatore(player, 3);
    }
    void Jump(Rana& frog, Vec2 way) {
        frog.object.SetRotation(Quat::UpAlong(way));
        frog.Salta();
    }
    long long Score(const Rana& frog) const { return rules.GetPunteggioGiocatore(frog.giocatore); }
};

TEST(Rane, AJumpEatsOnItsWayAndEndsOnAPadOrInTheWater) {
    struct Case {
        Vec2 way;
        bool hasDragonfly, lands;
        int score;
    };
    // From (1.6, 0) the first way ends at (3.2, 3), and the dragonfly waits halfway, at (2.4,
    // 1.5). The scores are 3, 3 + 5 and 3 - 1.
    for (const Case& c :
         {Case{{1.6f, 3}, false, true, 3}, Case{{1.6f, 3}, true, true, 8}, Case{{1, 0}, false, false, 2}}) {
        Pond pond;
        if (c.hasDragonfly) pond.rules.poolLibellule->Istanzia({2.4f, 1.5f, 0});
        pond.Jump(pond.red, c.way);
        pond.RunFor(0.6f);
        EXPECT_EQ(bool(pond.red.ninfeaSopra), c.lands);
        EXPECT_EQ(pond.Score(pond.red), c.score);
    }
}

TEST(Rane, ACrashCostsOnePointWhereverTheJumpsWouldHaveEnded) {
    Pond pond;
    pond.blue.layerMaskNinfee = {}; // BLUE would miss, RED would land
    pond.Jump(pond.red, {-1, 0});
    pond.Jump(pond.blue, {1, 0});
    // Long enough for both jumps, too short for the crash and the second under water. A score of 1
    // would mean that BLUE paid for its miss as well.
    pond.RunFor(0.8f);
    for (const Rana* frog : {&pond.red, &pond.blue}) {
        EXPECT_EQ(pond.Score(*frog), 2);
        EXPECT_TRUE(frog->isMorto && !frog->ninfeaSopra);
    }
    pond.RunFor(1.2f);
    EXPECT_TRUE(pond.red.ninfeaSopra && !pond.red.isMorto);
}

TEST(Rane, ARestingFrogIsKickedOnwards) {
    Pond pond;
    pond.Jump(pond.red, {-1, 0});
    // BLUE is sent left from x = -1.6 with no pad ahead, and is still where it sank; RED keeps its
    // 3 points against 2.
    pond.RunFor(1);
    EXPECT_TRUE(pond.red.ninfeaSopra && pond.blue.isMorto);
    EXPECT_LT(pond.blue.object.Position().x, -3.5f);
    EXPECT_EQ(pond.Score(pond.red) - pond.Score(pond.blue), 1);
}

TEST(Rane, AmongFourAllComeInAtACornerAndAmongThreeGreenInTheMiddle) {
    struct Case {
        int players;
        const char* seat;
        Vec2 pad;
    };
    for (const Case& c :
         {Case{4, "RED", {3.2f, -3}}, Case{4, "BLUE", {-3.2f, 3}}, Case{4, "GREEN", {3.2f, 3}},
          Case{4, "YELLOW", {-3.2f, -3}}, Case{3, "GREEN", {1.6f, 0}}}) {
        TestGame pond("Rane", c.players);
        const Rana& frog = pond.At<Rana>(std::string("Frogs/") + c.seat + "/Frog");
        pond.RunUntil([&] { return bool(frog.ninfeaSopra); }, 2);
        EXPECT_LT(Distance(frog.object.Position().xy(), c.pad), 0.001f) << c.players << c.seat;
    }
}

TEST(Rane, OneInsectMoreThanTheLimitMayBeOut) {
    Pond pond;
    // No time passes between the calls, so no frog eats an insect meanwhile.
    for (int i = 0; i < 30; ++i) pond.rules.CompariMosca();
    EXPECT_EQ(pond.rules.ContaMosche(), pond.rules.moscheMassimeContemporaneamente + 1);
}

TEST(Rane, AnInsectSwellsEachTimeItComes) {
    Pond pond;
    for (int time = 0; time < 5; ++time) {
        // Clears the insects of earlier rounds, so the place found below holds the new one.
        for (PoolSystem* pool : {pond.rules.poolMosche.Get(), pond.rules.poolLibellule.Get()})
            pool->DisattivaTutti();
        pond.rules.CompariMosca();
        const auto place =
            std::ranges::find_if(pond.rules.posizioniMosca, [](auto& each) { return each.occupata; });
        const Object& body = *place->mosca->Find("Body");
        EXPECT_EQ(body.LocalScale().x, 0) << time;
        pond.RunFor(0.5f);
        EXPECT_GT(body.LocalScale().x, 1) << time;
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Rane
