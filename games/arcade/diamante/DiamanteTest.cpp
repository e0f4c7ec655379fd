/*
 * Plays rounds on simulated time and checks scores and flags. Heist keeps the case from lifting by
 * itself, so each test calls TogliTeca at its chosen moment, sends hands by method or by a press
 * on screen, and lets the game run on before it looks. The last test measures how late the
 * computer's reach starts, at two frame lengths.
 */
#include "frames/TestGame.h"
#include "games/arcade/diamante/ControllerDiamante.h"

namespace Ostrevan::Brisolas::Diamante {
namespace {

// The case lifts only when the test says so.
struct Heist : TestGame {
    ControllerDiamante& rules = *game.Get<ControllerDiamante>();
    ManoDiamante &red = *rules.manoRossa, &blue = *rules.manoBlu;

    explicit Heist(int players = 2, bool leftHanded = false)
        : TestGame("Diamante", players, Difficulty::Medium, leftHanded) {
        // Replaces the wait drawn in OnStarted. After that only OnFrame draws a new one, following
        // a lift of its own, so this holds for the whole test.
        rules.sogliaAlzaTeca = 1000;
        RunFor(0.6f);
    }
    long long Score(const ManoDiamante& hand) const { return rules.GetPlayerScore(hand.player); }
};

TEST(Diamante, WhatAHandFindsOnArrivalCounts) {
    struct Case {
        const char* what;
        float liftAfterPress; // RED's
        int red, blue;
    };
    // With a reach of 0.1 seconds, RED arrives before a lift at 0.5, hits the glass and is still
    // returning when it presses again, so BLUE scores. With a lift at 0.05, RED arrives at 0.1 to
    // an open case and beats BLUE, due at 0.15.
    for (const Case& c : {Case{"the glass, and no second try", 0.5f, 0, 1},
                          Case{"a case that lifted on the way", 0.05f, 1, 0}}) {
        Heist heist;
        heist.red.OnButtonPressed();
        heist.RunFor(c.liftAfterPress);
        heist.rules.TogliTeca();
        heist.red.OnButtonPressed();
        heist.blue.OnButtonPressed();
        heist.RunFor(1);
        EXPECT_EQ(heist.Score(heist.red), c.red) << c.what;
        EXPECT_EQ(heist.Score(heist.blue), c.blue) << c.what;
    }
}

TEST(Diamante, OfTwoHandsAtOnceOneScoresAndARoundFollows) {
    Heist heist;
    const Vec3 place = heist.rules.diamante->Position(), rest = heist.red.mano->LocalPosition();
    heist.rules.TogliTeca();
    heist.red.OnButtonPressed();
    heist.blue.OnButtonPressed();
    heist.RunFor(0.3f);
    drawing->SetScreenSize(1812, 2176); // the phone is unfolded while they return
    heist.RunUntil([&] { return heist.rules.isMettendoTeca; });
    EXPECT_EQ(heist.Score(heist.red) + heist.Score(heist.blue), 1);
    EXPECT_FALSE(heist.rules.canTap());
    heist.RunUntil([&] { return heist.rules.canTap(); });
    EXPECT_FALSE(heist.rules.isTecaAlzata || heist.rules.diamantePreso);
    EXPECT_TRUE(heist.rules.diamante->Position() == place);
    EXPECT_TRUE(heist.red.mano->LocalPosition() == rest);
}

TEST(Diamante, OfTwoPressesInOneFrameTheFirstOneWins) {
    for (int seed = 1; seed <= 10; ++seed) {
        Heist heist;
        heist.random.Seed(seed);
        heist.rules.TogliTeca();
        ManoDiamante* hands[] = {&heist.red, &heist.blue};
        // RED presses first for odd seeds and BLUE for even ones, so a fixed advantage of one seat
        // would show.
        if (seed % 2 == 0) std::swap(hands[0], hands[1]);
        for (const ManoDiamante* hand : hands)
            input->Press(int(hand->player), ScreenPoint(hand->bottone->object));
        heist.RunFor(1);
        EXPECT_EQ(heist.Score(*hands[0]), 1) << seed;
    }
}

TEST(Diamante, APressAsTheHandComesHomeKeepsThePoint) {
    Heist heist;
    heist.rules.TogliTeca();
    // Presses again the moment the button wakes, when isRitornando is already false. The new reach
    // stops routinePrendi, while the point is still due from RiportaDiamante, which runs apart.
    heist.red.bottone->callback.onAttiva.AddRuntimeListener({&heist.red, &ManoDiamante::OnButtonPressed});
    heist.red.OnButtonPressed();
    heist.RunFor(1);
    EXPECT_TRUE(heist.red.isRitornando); // from its second reach
    EXPECT_EQ(heist.Score(heist.red), 1);
}

TEST(Diamante, ALeftHandedPlayerReachesFromTheOtherCorner) {
    Heist heist(2, true);
    EXPECT_LT(heist.red.mano->Position().x, 0);
    heist.rules.TogliTeca();
    heist.Tap("InGame/Seats/RED/Button");
    heist.RunFor(1);
    EXPECT_EQ(heist.Score(heist.red), 1);
}

// A press is a whole one late, but comes before the computer in its frame. Or one of them would win more
// where frames are long.
TEST(Diamante, TheComputerIsHalfAFrameLate) {
    for (const float frame : {1.0f / 30, 1.0f / 120}) {
        float late = 0; // frames
        for (int seed = 1; seed <= 20; ++seed) {
            Heist heist(1);
            heist.rules.velocitaMassimaCPU = 0;
            // Makes clock.delta the tested length, which TogliTecaRoutine subtracts from the wait.
            heist.Frame(frame);
            heist.random.Seed(seed);
            // A copy of the generator foretells the draw that the lift will make. If it is 0.21
            // seconds, 6.3 frames of 1/30, and the reach is seen 7 frames after the lift, this
            // seed adds 0.7.
            late -= Random(heist.random).Float(0, 0.4f) / frame;
            heist.rules.TogliTeca();
            const double lifted = heist.clock.now;
            heist.RunUntil([&] { return heist.blue.isPrendendo; }, 30, frame);
            late += float(heist.clock.now - lifted) / frame;
        }
        EXPECT_NEAR(late / 20, 0.5f, 0.25f) << frame;
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Diamante
