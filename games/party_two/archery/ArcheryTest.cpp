/*
 * Plays the archery game on fixed boards and checks aiming, scoring, nocking, the change of boards
 * and the computer's bow. Yard swaps the list of boards for a single one, so the random choice has
 * just one outcome, and waits until the red bow has an arrow. The tests then press and drag, or
 * call the bow and the controller directly, and look at the state after some game time.
 */
#include "frames/TestGame.h"
#include "games/party_two/archery/ControllerArchery.h"

namespace Ostrevan::Brisolas::Archery {
namespace {

// The same board again and again, with the first arrows nocked.
struct Yard : TestGame {
    ControllerArchery& rules = At<ControllerArchery>();
    ArcoArchery& red = *rules.redBow;

    Yard(const std::string& board, int players) : TestGame("Archery", players) {
        // The controller fills its list of boards when it starts. These frames let that happen
        // first, or its own boards would be added to the chosen one.
        RunFor(0.1f);
        rules.schemi = {&At<SchemaArchery>("Boards/" + board)};
        AwaitArrow();
    }
    void AwaitArrow() {
        RunUntil([&] { return bool(red.frecciaIncoccata); }, 3);
    }
    // Leaves finger 1 down, so the caller has to release or cancel it. The bow turns gradually,
    // and the longer wait lets it reach its aim.
    void Pull(const ArcoArchery& bow, Vec2 offset) {
        input->Press(1, ScreenPoint(*bow.arco));
        RunFor(0.05f);
        input->Move(1, Camera::Main()->WorldToScreen(bow.centro->Position().xy() + offset).xy());
        RunFor(0.6f);
    }
    static long Out(const PoolSystem& pool) {
        return std::ranges::count_if(pool.oggettiPool, [](auto& arrow) { return arrow->IsActive(); });
    }
};

TEST(Archery, ABowAimsAwayFromTheFingerAndAlwaysIntoTheYard) {
    struct Case {
        bool isRed;
        Vec2 finger, aim;
    };
    // For RED at the bottom, a finger at (1, 1) and one at (1, -1) both give the aim (-1, 1): the
    // sideways part is mirrored, while the other part always points into the yard. For BLUE at the
    // top that part is negative.
    for (const Case& c : {Case{true, {1, -1}, {-1, 1}}, Case{true, {1, 1}, {-1, 1}},
                          Case{false, {1, 1}, {-1, -1}}, Case{false, {-1, -1}, {1, -1}}}) {
        Yard yard("Cross", 2);
        const ArcoArchery& bow = c.isRed ? yard.red : *yard.rules.blueBow;
        yard.Pull(bow, c.finger);
        EXPECT_NEAR(SignedAngle(bow.arco->Up().xy(), c.aim), 0, 0.5f);
    }
}

TEST(Archery, NeitherOtherFingersNorACallLooseADrawnBow) {
    Yard yard("Cross", 2);
    yard.Pull(yard.red, {1, -1});
    // The second finger comes down first on another bow, then on the drawn one itself, and neither
    // may turn it or loose its arrow.
    for (const ArcoArchery* under : {yard.rules.blueBow.Get(), &yard.red}) {
        input->Press(2, ScreenPoint(*under->arco));
        yard.RunFor(0.3f);
        EXPECT_NEAR(SignedAngle(yard.red.arco->Up().xy(), {-1, 1}), 0, 0.5f);
        input->Release(2);
        yard.RunFor(0.1f);
        EXPECT_TRUE(yard.red.frecciaIncoccata);
    }
    input->CancelAll(); // as for a call
    yard.RunFor(0.1f);
    EXPECT_TRUE(yard.red.frecciaIncoccata && !yard.red.isDitoDown);
    EXPECT_EQ(yard.red.caricamento, 0);
}

TEST(Archery, AnArrowScoresForItsTeamAllThatItPassesAndAnEmptyStringCostsNothing) {
    Yard yard("Cross", TEAM_MATCH);
    const ArcoArchery& bow = *yard.rules.redBow2;
    // The finger moves outward from the middle of the yard, so the bow points back across the
    // middle.
    yard.Pull(bow, bow.arco->Position().xy().Normalized());
    input->Release(1);
    yard.RunFor(0.05f);
    // This tap comes before the next arrow is on the string, so it must not reduce munizioni.
    yard.Tap(ScreenPoint(*bow.arco));
    yard.RunFor(1);
    EXPECT_EQ(yard.rules.GetPunteggioGiocatore(Player::RED), 5);
    EXPECT_EQ(yard.rules.bersagliInCampo, 4);
    EXPECT_EQ(bow.munizioni, 1);
}

TEST(Archery, SingleArrowsAreNockedAndTheBoardChangesWhenAllAreGone) {
    Yard yard("Swing", 2);
    for (int board = 0; board < 2; ++board) {
        // This board gives one arrow to each bow, so it stays until BLUE has shot as well.
        yard.red.LanciaFreccia();
        yard.RunFor(1);
        EXPECT_EQ(yard.red.munizioni, 0);
        yard.rules.blueBow->LanciaFreccia();
        yard.RunUntil([&] { return yard.red.listaFrecceFaretra.size() == 1; }, 2);
        // Quiver arrows are reused after they have shrunk away, so the size has to be restored.
        EXPECT_EQ(yard.red.listaFrecceFaretra[0]->LocalScale().x, 1);
        yard.AwaitArrow();
        EXPECT_EQ(yard.rules.bersagliInCampo, 3);
    }
}

TEST(Archery, AChangeOfBoardStopsNockingAndLetsDrawnStringsDown) {
    Yard yard("Ranks", 2);
    const ArcoArchery& blue = *yard.rules.blueBow;
    yard.Pull(blue, {0, 1.4f});
    EXPECT_GT(blue.caricamento, 0.5f);
    yard.red.LanciaFreccia();
    yard.rules.FineSchema();
    yard.RunFor(2);
    // One arrow is on the new string. A second would mean that the nocking begun before the change
    // went on.
    EXPECT_EQ(Yard::Out(*yard.red.poolFrecce), 1);
    EXPECT_EQ(Yard::Out(*yard.red.poolFrecceFaretra), yard.red.munizioni - 1);
    EXPECT_EQ(blue.ancoraCordaCentrale->LocalPosition().y, blue.coordinataInizialeCordaCentrale);
    // The change has already taken the bow from this finger, so its release must not cost BLUE an
    // arrow.
    input->Release(1);
    yard.RunFor(0.1f);
    EXPECT_EQ(blue.munizioni, yard.red.munizioni);
}

TEST(Archery, NoBoardComesOnceTheMatchIsWon) {
    Yard yard("Swing", 2);
    // The change of board is already under way when the winning hit comes, so the win has to be
    // noticed after the waits.
    yard.rules.FineSchema();
    yard.host.UpdateScore(Player::BLUE, yard.rules.punteggioPerVincere - 1);
    yard.rules.BersaglioDistrutto(Giocatore::BLU);
    yard.RunFor(2);
    EXPECT_FALSE(yard.rules.schemaAttivo->PrendiBersaglioAttivo());
    Character::Each(yard.game, [](const Character& archer) {
        if (!archer.object.IsActive()) return;
        EXPECT_EQ(archer.mood == Face::Mood::Cheer, archer.player == Player::BLUE);
    });
}

TEST(Archery, TheComputerShootsHoweverFarOffItAims) {
    Yard yard("Swing", 1);
    yard.rules.blueBow->incertezza = 6;
    yard.RunUntil([&] { return yard.rules.blueBow->munizioni == 0; }, 3);
    yard.RunFor(40);
    EXPECT_EQ(yard.rules.GetPunteggioGiocatore(Player::BLUE), 0);
    EXPECT_EQ(yard.rules.blueBow->munizioni, 0) << "the board stays until RED has shot, too";
}

TEST(Archery, TheComputerTurnsItsBowAlikeAtAnyFrameRate) {
    std::vector<float> angles;
    for (const int rate : {20, 60, 120}) {
        Yard yard("Swing", 1);
        ArcoArchery& bow = *yard.rules.blueBow;
        // Keeps the bow from shooting, so that only its turning is measured.
        bow.timerCooldownCPU = 10;
        bow.incertezza = 0;
        bow.arco->SetRotation(Quat::UpAlong({1, 0}));
        // Each rate covers the same tenth of a second: 2 frames at 20, 6 at 60 and 12 at 120.
        for (int frame = 0; frame < rate / 10; ++frame) TheWorld().Frame(1.0f / float(rate));
        angles.push_back(std::abs(SignedAngle(bow.arco->Up().xy(), {1, 0})));
    }
    // Without this, a bow that never turned would pass the comparison too.
    EXPECT_GT(angles[1], 20);
    for (const float angle : angles) EXPECT_NEAR(angle, angles[1], 2);
}

} // namespace

} // namespace Ostrevan::Brisolas::Archery
