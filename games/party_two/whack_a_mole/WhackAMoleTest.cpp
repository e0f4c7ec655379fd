/*
 * Tests the moles from call to score, and the waves that bring them. Patch sets the waits so long
 * that moles come from Call, which runs ComeOut and hands back the pit it chose. The last test
 * gives the waves a short wait again and counts them.
 */
#include "frames/TestGame.h"
#include "games/party_two/whack_a_mole/ControllerWhackAMole.h"

namespace Ostrevan::Brisolas::WhackAMole {
namespace {

// Moles come only when the test calls them.
struct Patch : TestGame {
    ControllerWhackAMole& rules = At<ControllerWhackAMole>();

    explicit Patch(int players) : TestGame("WhackAMole", players) {
        rules.spawnSpeed = {1000, 1000};
        // Outlasts the second that each pit waits in Open before it joins hiddenMoles.
        RunFor(1.5f);
    }
    MolePit& Call() {
        const auto before = rules.hiddenMoles;
        rules.ComeOut();
        // ComeOut takes one pit out and keeps the order of the rest, so the first difference is
        // the pit: A, B, C against A, C gives B. At least one hole must be free.
        return **std::ranges::mismatch(before, rules.hiddenMoles).in1;
    }
};

TEST(WhackAMole, ATapScoresOnceForTheMolesColourWhileItIsOut) {
    struct Case {
        float after, off; // seconds since it began to rise; hole radii from the middle
        int points;
    };
    // Just inside the radius, just outside it, and too late: GREEN leaves the difficulty at 0,
    // where a mole lives 1.9 seconds at most. The second tap must add nothing.
    for (const Case& c : {Case{0.4f, 0.95f, 1}, Case{0.4f, 1.05f, 0}, Case{2.2f, 0, 0}}) {
        Patch patch(4);
        patch.rules.nextColor = Giocatore::GREEN;
        const MolePit& pit = patch.Call();
        patch.RunFor(c.after);
        for (int tap = 0; tap < 2; ++tap)
            patch.Tap(ScreenPoint(pit.object, {c.off * patch.rules.holeRadius, 0}));
        EXPECT_EQ(patch.rules.GetPunteggioGiocatore(Player::GREEN), c.points) << c.after << ' ' << c.off;
    }
}

TEST(WhackAMole, AMoleThatCanNoLongerBeHitIsHardlySeen) {
    Patch patch(2);
    const MolePit& pit = patch.Call();
    patch.RunUntil([&] { return pit.IsOut(); });
    patch.RunUntil([&] { return !pit.IsOut(); });
    patch.RunFor(0.02f);
    EXPECT_LT(pit.mesh->LocalScale().x, 0.5f);
}

TEST(WhackAMole, ColoursGoRoundAndBlueOnesClimbTheRamp) {
    // After the forced BLUE the cycle goes on at index 1, BLUE again, and then index 2: GREEN with
    // three colours, but RED with two, where it wraps round.
    for (const auto& [players, third] : {std::pair{3, Giocatore::GREEN}, {TEAM_MATCH, Giocatore::RED}}) {
        Patch patch(players);
        patch.rules.diffcultyIncreaseRatio = 60;
        patch.rules.nextColor = Giocatore::BLUE; // the first is drawn; the cycle goes on from its second
        patch.Call();
        EXPECT_FLOAT_EQ(patch.rules.difficulty, 0.6f);
        EXPECT_EQ(patch.Call().moleColor, Giocatore::BLUE);
        const MolePit& pit = patch.Call();
        EXPECT_EQ(pit.moleColor, third);
        EXPECT_EQ(pit.bandana->color, PlayerMethods::GetColor(GiocatoreMethods::ToPlayer(third)));
        // Two BLUE moles make 120 of 100, clamped to 1, which leaves only the random part of the
        // life.
        EXPECT_LE(pit.life, 0.9f);
        EXPECT_LT(Distance(patch.rules.spawnSpeed, patch.rules.hardSpawnTimeGap), 1e-4f);
        for (int more = 0; more < 20; ++more) patch.rules.EsciTalpa(); // more than there are holes
        EXPECT_TRUE(patch.rules.hiddenMoles.empty());
    }
}

TEST(WhackAMole, TheMalletFallsOnEveryBlow) {
    Patch patch(2);
    MolePit& pit = *patch.rules.pits.front();
    for (int blow = 0; blow < 2; ++blow) {
        pit.PopMole(Giocatore::RED);
        patch.RunFor(0.3f);
        pit.Struck();
        // The plaster must be back at nothing and the mallet in full view on the second blow too,
        // so the animation has to start afresh.
        EXPECT_EQ(pit.blow->object.Find("Plaster")->LocalScale().x, 0) << blow;
        patch.RunFor(0.05f);
        EXPECT_EQ(pit.blow->object.Find("Mallet")->Get<SpriteRenderer>()->color.a, 1) << blow;
        // Longer than the second after which a struck mole goes back.
        patch.RunFor(1.5f);
    }
}

TEST(WhackAMole, TheComputerTapsItsNewestMoleBesideManyFingers) {
    Patch patch(1);
    for (int finger = 1; finger <= 4; ++finger)
        input->Press(finger, drawing->ScreenSize() * (0.1f * float(finger) + 0.2f));
    patch.rules.ImpostaDifficolta(1);
    // At full strength a tap follows 0.2 seconds after each call. The calls come at 0.15 and 0.3
    // seconds, the taps at 0.35 and 0.5, both on the second hole, and one mole gives one point.
    for (int mole = 0; mole < 2; ++mole) {
        patch.RunFor(0.15f); // the second comes out before the first is tapped, and draws the finger to it
        patch.rules.nextColor = Giocatore::BLUE;
        patch.Call();
    }
    patch.RunFor(0.35f);
    EXPECT_EQ(patch.rules.GetPunteggioGiocatore(Player::BLUE), 1);
}

TEST(WhackAMole, WavesComeAsOftenAtAnyFrameRate) {
    for (const int rate : {30, 120}) {
        Patch patch(2);
        // All three are set, since ComeOut works out spawnSpeed anew from the other two.
        patch.rules.easySpawnTimeGap = patch.rules.hardSpawnTimeGap = patch.rules.spawnSpeed = {0.11f, 0.11f};
        patch.rules.timer = patch.rules.timeThreshold = 0;
        int waves = 0;
        for (int frame = 0; frame < 5 * rate; ++frame) {
            const float before = patch.rules.timer;
            patch.Frame(1 / float(rate));
            // The timer falls only when a wave is taken off it. Even the longer frame, 0.033
            // seconds, is shorter than the wait, so none holds two waves.
            waves += patch.rules.timer < before;
        }
        EXPECT_NEAR(waves, 5 / 0.11f, 1.5f) << rate;
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::WhackAMole
