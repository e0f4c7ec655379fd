/*
 * Plays Rubasoldi with pressed and dragged fingers and checks banking, gliding, spawning, hooks,
 * tearing and the computer's grabs. Vault starts a match in which the spawn timer is out of the
 * way. Put then lays a piece down, Grab puts a finger on it, Pull drags that finger to a place in
 * the world, and the tests let time run before they look at the score, the count of pieces and the
 * hooks.
 */
#include "frames/TestGame.h"
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"
#include "runtime/input/TestStroke.h"

namespace Ostrevan::Brisolas::Rubasoldi {
namespace {

// Money comes only when the test puts it down.
struct Vault : TestGame {
    ControllerRubasoldi& rules = At<ControllerRubasoldi>();

    explicit Vault(int players = 2) : TestGame("Rubasoldi", players, Difficulty::Easy) {
        rules.sogliaSpawn = 1000;
        RunUntil([&] { return rules.canTap; });
    }
    Trascinabile& Put(const char* model, Vec2 place = {}) {
        Object& object = rules.Copia(At(model), place);
        // Stands in for the count that the spawn routine keeps. Without it, banking or tearing the
        // piece would take the count below 0.
        ++rules.moneteInGioco;
        auto& piece = *object.Get<Trascinabile>();
        piece.velocita = 10;
        object.SetActive(true);
        piece.direzione = place;
        RunFor(0.05f);
        return piece;
    }
    void Grab(int finger, const Trascinabile& piece) {
        input->Press(finger, ScreenPoint(piece.object));
        // Gives the press time to become a hold before a test pulls.
        RunFor(0.02f);
    }
    void Pull(int finger, Vec3 place) { input->Move(finger, rules.telecamera->WorldToScreen(place).xy()); }
    int Hooks() const { return int(std::ranges::count_if(rules.rampini, &Component::IsActive)); }
};

// The points in the cases are running totals: BLUE2's note brings BLUE to 3, the coin brings RED
// to 1, and RED2's note brings RED to 4, which wins.
TEST(Rubasoldi, ASafeBanksForItsSeatUntilTheMatchIsWon) {
    Vault vault(TEAM_MATCH);
    vault.rules.punteggioPerVincere = 4;
    struct Case {
        const char *piece, *safe;
        int red, blue;
    };
    for (const Case& c : {Case{"Note", "Safes/BLUE2", 0, 3}, Case{"Coin", "Safes/RED", 1, 3},
                          Case{"Note", "Safes/RED2", 4, 3}}) { // the first note again
        vault.Grab(1, vault.Put(c.piece));
        vault.Pull(1, vault.At(c.safe).Position());
        vault.RunFor(1);
        EXPECT_EQ(vault.rules.GetPunteggioGiocatore(Player::RED), c.red) << c.safe;
        EXPECT_EQ(vault.rules.GetPunteggioGiocatore(Player::BLUE), c.blue) << c.safe;
        EXPECT_EQ(vault.rules.moneteInGioco, 0);
        // The finger is still down here, so the hook has to go with the banking and not with the
        // release.
        EXPECT_EQ(vault.Hooks(), 0);
        input->Release(1);
    }
    EXPECT_TRUE(vault.rules.vinto());
    // Laid right on a safe, the coin still stays out, because the win has switched the colliders
    // off.
    EXPECT_FALSE(vault.Put("Coin", vault.At("Safes/BLUE").Position().xy()).inCassaforte);
}

TEST(Rubasoldi, APieceGlidesToWhereAQuickFingerLetItGo) {
    for (const float rate : {20.0f, 30.0f, 60.0f, 120.0f})
        for (const float part : {0.1f, 0.9f}) {
            Vault vault;
            const Object& coin = vault.Put("Coin").object;
            Stroke(vault, ScreenPoint(coin), vault.rules.telecamera->WorldToScreen({2, 1, 0}).xy(), 0.06f,
                   rate, part);
            // The finger is gone by now; the coin has a second to cover the rest of the way.
            vault.RunFor(1);
            EXPECT_LT(Distance(coin.Position().xy(), Vec2(2, 1)), 0.01f) << rate << ' ' << part;
        }
}

TEST(Rubasoldi, AFingerTakesThePieceThatIsDrawnOnTop) {
    Vault vault;
    // Leaves a spent copy that is older than the note. The next coin reuses it, and would lie
    // below the note if Copia did not move it to the top.
    vault.Put("Coin").object.SetActive(false);
    const Trascinabile &note = vault.Put("Note"), &coin = vault.Put("Coin"); // the first one again
    vault.Grab(1, coin);
    EXPECT_EQ(coin.NumeroPrese(), 1);
    EXPECT_GT(coin.object.SiblingIndex(), note.object.SiblingIndex());
}

TEST(Rubasoldi, NoMoreThanFourPiecesLieOnTheFloor) {
    Vault vault;
    // A little longer than the one second for which a piece is prepared, so no spawn is dropped.
    // Twelve seconds would be enough for ten pieces.
    vault.rules.sogliaSpawn = 1.1f;
    vault.RunFor(12);
    EXPECT_EQ(vault.rules.moneteInGioco, 4);
    EXPECT_EQ(vault.rules.containerSoldi->ChildCount(), 4);
    // At four pieces OnFrame returns before it adds to the timer, which stays at 0 from the last
    // spawn.
    EXPECT_EQ(vault.rules.timerSpawn, 0);
}

TEST(Rubasoldi, ACoinFollowsTheMeanOfItsFingersUntilItTouchesSomething) {
    Vault vault(4);
    Trascinabile& coin = vault.Put("Coin");
    const std::pair<Vec2, Player> pulls[] = {
        {{4, -3}, Player::RED}, {{-2, 5}, Player::BLUE}, {{4, 5}, Player::GREEN}, {{-2, -3}, Player::YELLOW}};
    for (int i = 0; i < 4; ++i) vault.Grab(i, coin);
    for (int i = 0; i < 4; ++i) vault.Pull(i, pulls[i].first);
    vault.RunFor(1);
    // The mean of the four fingers: x is (4 - 2 + 4 - 2) / 4 = 1, y is (-3 + 5 + 5 - 3) / 4 = 1.
    EXPECT_LT(Distance(coin.object.Position().xy(), Vec2(1, 1)), 0.02f);
    for (int i = 0; i < 4; ++i)
        EXPECT_TRUE(vault.rules.rampini[i]->linea->color == PlayerMethods::GetColor(pulls[i].second)) << i;

    for (const int finger : {0, 1}) input->Release(finger);
    vault.Pull(2, {4, -1});
    vault.RunFor(1);
    // Only fingers 2 and 3 are left, at (4, -1) and (-2, -3), with their mean at (1, -2).
    EXPECT_LT(Distance(coin.object.Position().xy(), Vec2(1, -2)), 0.02f);
    EXPECT_EQ(vault.Hooks(), 2);

    vault.At("Left").SetPosition({1, -2});
    // A trigger right where the coin lies: the touch ends all holds, yet the coin stays in play.
    vault.At("Left").Add<CircleCollider>().isTrigger = true;
    vault.RunFor(0.1f);
    EXPECT_EQ(coin.NumeroPrese() + vault.Hooks(), 0);
    EXPECT_TRUE(coin.IsInGioco());
}

TEST(Rubasoldi, AmongThreeRedHasAWallToItself) {
    Vault vault(3);
    EXPECT_EQ(vault.At("Safes/RED").Position().x, 0);
    EXPECT_LT(vault.At("Safes/BLUE").Position().x, -1);
    EXPECT_GT(vault.At("Safes/GREEN").Position().x, 1);
    vault.Grab(1, vault.Put("Coin"));
    // Below the coin on either side. With four seats the left one would be YELLOW's.
    for (const float x : {-4.0f, 4.0f}) {
        vault.Pull(1, {x, -5, 0});
        vault.RunFor(0.1f);
        EXPECT_TRUE(vault.rules.rampini[0]->linea->color == PlayerMethods::GetColor(Player::RED)) << x;
    }
}

TEST(Rubasoldi, TheSameGapTearsANoteAtEveryFrameRate) {
    for (const int rate : {30, 60, 120, 144})
        for (const float gap : {0.515f, 0.535f}) { // of the view's height
            Vault vault;
            Trascinabile& note = vault.Put("Note");
            for (const int finger : {0, 1}) vault.Grab(finger, note);
            vault.Pull(0, vault.rules.telecamera->ViewportToWorld({0.5f, 0.5f - gap / 2}));
            vault.Pull(1, vault.rules.telecamera->ViewportToWorld({0.5f, 0.5f + gap / 2}));
            // As many frames as the rate, so one second passes in each case.
            for (int frame = 0; frame < rate; ++frame) TheWorld().Frame(1.0f / float(rate));
            const bool holds = gap < 0.525f;
            EXPECT_EQ(note.IsInGioco(), holds) << rate << " fps, gap " << gap;
            EXPECT_EQ(vault.rules.moneteInGioco, holds ? 1 : 0);
            EXPECT_EQ(vault.Hooks(), holds ? 2 : 0);
        }
}

TEST(Rubasoldi, TheComputerLeavesAloneWhatCameWhileItsHooksWereBusy) {
    Vault vault(1);
    // Equal ends make the reaction time fixed.
    vault.rules.intervalloTempoReazioneEasyCPU = {0.3f, 0.3f};
    Trascinabile& contested = vault.Put("Coin");
    vault.Grab(1, contested);
    vault.Pull(1, vault.At("Safes/RED").Position() * 0.5f);
    vault.RunFor(1);
    // The player's finger and the computer's, in a tug of war that keeps the computer busy while
    // the four coins arrive.
    EXPECT_EQ(contested.NumeroPrese(), 2);
    for (const float x : {-3.0f, -1.0f, 1.0f, 3.0f}) vault.Put("Coin", {x, -3});
    input->Release(1);
    vault.RunFor(20);
    // The released coin goes to BLUE for 1 point. The other four still lie there after 20 seconds,
    // as the computer passed them over when they came.
    EXPECT_EQ(vault.rules.GetPunteggioGiocatore(Player::BLUE), 1);
    EXPECT_EQ(vault.rules.moneteInGioco, 4);
    EXPECT_TRUE(vault.rules.listaTocchiCPUPresenti.empty());
}

TEST(Rubasoldi, ATornNoteLeavesTheComputerNoHold) {
    // First the computer grabs after 0.5 seconds and the note tears between the two holds; then
    // the note is torn beforehand, and the pending grab must not leave a hold behind.
    for (const bool hasGrabbed : {true, false}) {
        Vault vault(1);
        vault.rules.intervalloTempoReazioneEasyCPU = {0.5f, 0.5f};
        Trascinabile& note = vault.Put("Note");
        vault.Grab(1, note);
        if (!hasGrabbed) note.StrappaBanconota();
        vault.RunFor(1);
        EXPECT_FALSE(note.IsActive());
        EXPECT_EQ(vault.rules.moneteInGioco, 0);
        EXPECT_EQ(vault.rules.GetPunteggioGiocatore(Player::BLUE), 0);
        EXPECT_TRUE(vault.rules.listaTocchiCPUPresenti.empty());
        EXPECT_EQ(vault.Hooks(), 0);
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Rubasoldi
