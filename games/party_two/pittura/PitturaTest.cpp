/*
 * Plays whole matches on the game's own template and checks scores, power-ups and the computer's
 * play. Match waits until the match is under way and keeps chance power-ups out, so a test decides
 * when one comes and of which kind. Rollers are mostly put in place by hand, then time is run on
 * so that trails, timers and the measurement each second can take effect before anything is
 * compared.
 */
#include "frames/TestGame.h"
#include "games/party_two/pittura/PitturaPowerUp.h"
#include "games/party_two/pittura/Room.h"
#include "games/party_two/pittura/RulloPittura.h"

namespace Ostrevan::Brisolas::Pittura {
namespace {

// A match on a bare floor that has begun, in which power-ups come only when the test asks.
struct Match : TestGame {
    // Bound after the TestGame base is built, since they refer to objects of the game that it sets
    // up.
    ControllerPittura& rules = At<ControllerPittura>();
    RulloPittura& red = At<RulloPittura>("Rollers/RED");
    RulloPittura& blue = At<RulloPittura>("Rollers/BLUE");

    explicit Match(int players = 2) : TestGame("Pittura", players) {
        At("Room/Layouts").SetActive(false);
        // Has to be set before the match begins, as Inizializza draws the first wait from it; with
        // both ends at 1000 none comes during a test.
        rules.powerUpTimeLimitThreshold = {1000, 1000};
        RunUntil([&] { return rules.matchInProgress; });
    }
    void GiveRed(TipoPowerUp kind) {
        rules.CompariPowerUp();
        // CompariPowerUp has already drawn a kind by chance, so the wanted one must be set after
        // it.
        rules.powerUp->Crea(kind);
        rules.powerUp->object.SetPosition(red.object.Position());
        // Raccolto lowers the flag, so this waits until red has really taken it.
        RunUntil([&] { return !rules.powerUpInGame; }, 1);
    }
    // Across the middle of the floor, and aside.
    void Sweep(RulloPittura& roller, Vec2 aside) {
        // The trail is off during the jumps to the start and aside, so only the way from x = -4 to
        // 4 is painted.
        roller.trail->emitting = false;
        roller.object.SetPosition({-4, 0});
        RunFor(0.1f);
        roller.trail->emitting = true;
        RunFor(0.1f);
        roller.object.SetPosition({4, 0});
        RunFor(0.1f);
        roller.trail->emitting = false;
        roller.object.SetPosition(aside);
        // Longer than a second, so the score is measured at least once after the stripe is done.
        RunFor(1.1f);
    }
    float PercentOfFloor(float area) {
        const Vec2 size = At<Room>("Room").fit->size;
        return 100 * area / (size.x * size.y);
    }
};

TEST(Pittura, OnlyPaintThatStillShowsScores) {
    Match match;
    // The dot is a circle as wide as the trail, the mark left where the roller stood at first. The
    // stripe is 8 long with half a circle at either end, which makes one more dot.
    const float width = match.red.trail->width, dot = match.PercentOfFloor(PI * width * width / 4);
    const float stripe = match.PercentOfFloor(8 * width) + dot;
    match.Sweep(match.red, {0, -4});
    // Scores lose their fraction, on average half a point, hence the 0.5.
    EXPECT_NEAR(match.rules.redScore, dot + stripe - 0.5f, 1);
    match.Sweep(match.blue, {0, 4});
    // Blue's stripe covers the same ground as red's, so red keeps only its first dot.
    EXPECT_EQ(match.rules.GetPunteggioGiocatore(Player::RED), int(dot));
    EXPECT_NEAR(match.rules.GetPunteggioGiocatore(Player::BLUE), dot + stripe - 0.5f, 1);
    EXPECT_EQ(match.rules.greenScore + match.rules.yellowScore, 0); // they don't play

    // The next full second brings the count to 0 and ends the match.
    match.rules.timerMatch = 1;
    match.RunUntil([&] { return match.host.hasEnded; }, 2);
    EXPECT_EQ(match.host.places.at(0).first, Player::BLUE);
    for (const Ref<SecondsLeft>& watch : {match.rules.timerText, match.rules.timerTextOpposite}) {
        EXPECT_TRUE(watch->object.IsActive());
        EXPECT_EQ(watch->number->text, "0");
    }
    // The drawing is switched off by now, so this sweep must not change the measured share.
    match.Sweep(match.red, {0, -4});
    const float red = match.rules.textureDrawScript->PercentualeColore(match.rules.redColor, 0.1f, false);
    EXPECT_EQ(int(red * 100), match.rules.redScore) << "the floor shows what was counted";
}

TEST(Pittura, APowerUpTakenAgainLastsItsFullTimeAndLeavesNothingBehind) {
    for (const TipoPowerUp kind : {TipoPowerUp::Velocita, TipoPowerUp::Ingrandimento}) {
        Match match;
        const RulloPittura& red = match.red;
        // Compared as a whole, so a single value that is not put back fails the test.
        const auto state = [&] {
            return std::array{red.velocitaMovimentoAttuale, red.myRigid->drag,
                              red.scriptLimitaVelocita->velocitaMassima, red.trail->width};
        };
        const auto plain = state();
        const float seconds = kind == TipoPowerUp::Velocita ? red.durataVelocita : red.durataIngrandimento;
        match.GiveRed(kind);
        match.RunFor(2);
        const auto powered = state();
        EXPECT_NE(powered, plain);
        // Taken again 2 seconds into the first. If the old timer ran on, the effect would be gone
        // before the check 0.1 seconds short of the full time; the later check falls 0.5 seconds
        // past it.
        match.GiveRed(kind);
        match.RunFor(seconds - 0.1f);
        EXPECT_EQ(state(), powered);
        match.RunFor(0.6f);
        EXPECT_EQ(state(), plain);
    }
}

TEST(Pittura, ALeftHandedJoystickDrivesItsRollerToo) {
    TestGame game("Pittura", 2, {.leftHanded = true});
    game.LetHandsPlay("Pittura", 4);
    EXPECT_GT(game.At<ControllerPittura>().redScore, 4);
    EXPECT_GT(game.At<ControllerPittura>().blueScore, 4);
}

TEST(Pittura, ABombPaintsInItsTakersColour) {
    Match match;
    match.GiveRed(TipoPowerUp::Bomba);
    match.RunFor(2);
    // Nobody steers here, so a lead of more than 6 points has to come from the bomb.
    EXPECT_GT(match.rules.redScore, match.rules.blueScore + 6);
}

TEST(Pittura, PowerUpsKeepAwayFromRedAndBlueAndFromTheLastSeconds) {
    Match match;
    // The place is drawn by chance, so one try would prove little.
    for (int i = 0; i < 50; ++i) {
        match.rules.CompariPowerUp();
        for (const RulloPittura* roller : {&match.red, &match.blue})
            EXPECT_GT(Distance(match.rules.powerUp->object.Position(), roller->object.Position()), 3);
    }
    for (const int secondsLeft : {2, 3}) {
        match.rules.powerUpInGame = false;
        // With a threshold of 0 the wait is over at once, and only the seconds left decide whether
        // one comes.
        match.rules.sogliaTempoPowerUp = 0;
        match.rules.timerMatch = secondsLeft;
        match.RunFor(0.1f);
        EXPECT_EQ(match.rules.powerUpInGame, secondsLeft == 3);
    }
}

TEST(Pittura, TheComputerAloneHasItsOwnSpeedLimitAndFetchesPowerUps) {
    Match match(1);
    // With one player, blue is the computer's, and its limit is red's times the difficulty.
    EXPECT_FLOAT_EQ(match.blue.scriptLimitaVelocita->velocitaMassima,
                    match.red.scriptLimitaVelocita->velocitaMassima * match.rules.difficoltaCalcolata);
    EXPECT_FALSE(match.rules.timerTextOpposite->object.IsActive()) << "nobody sits there";
    match.rules.CompariPowerUp();
    match.RunUntil([&] { return !match.rules.powerUpInGame; }, 10);
}

TEST(Pittura, TheComputerFetchesWhatLiesUnderOrBehindTheFurniture) {
    for (const char* layout : {"Buckets", "Stools"}) {
        for (const Vec2 place : {Vec2(0, -2.7f), Vec2(0, -4.5f), Vec2(4.2f, -6.6f)}) {
            Match match(1);
            // One layout is picked while their parent is still off, so the other furniture never
            // stands in the way.
            for (Object& other : match.At("Room/Layouts").Children()) other.SetActive(other.name == layout);
            match.At("Room/Layouts").SetActive(true);
            match.blue.object.SetPosition({0, 0.9f});
            match.rules.CompariPowerUp();
            // Replaces the place drawn by chance, so the way from blue's fixed start is the same
            // on each run.
            match.rules.powerUp->object.SetPosition(place);
            match.RunUntil([&] { return !match.rules.powerUpInGame; }, 12);
        }
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::Pittura
