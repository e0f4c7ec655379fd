/*
 * Plays the game through a test host and checks its rules and its show: the count of turns, the
 * best blow, fresh presses against held ones, the close-up and the computer's aim. Fair waits
 * until a turn is open or the match has ended, then sets the needle by hand and hits in the same
 * frame, so the pendulum has no time to move it.
 */
#include "frames/TestGame.h"
#include "frames/seats/GameButtonView.h"
#include "games/party_one/hammer_hit/ControllerHammerHit.h"

namespace Ostrevan::Brisolas::HammerHit {
namespace {

struct Fair : TestGame {
    ControllerHammerHit& rules = At<ControllerHammerHit>();

    using TestGame::TestGame;
    void AwaitTurn() {
        RunUntil([&] { return rules.canPlay || host.hasEnded; });
    }
    void StrikeAt(float degrees) {
        rules.pendulum->object.SetLocalEuler({0, 0, degrees});
        rules.Hit(int(rules.currentTurn));
    }
};

TEST(HammerHit, TheBestBlowOfASideCountsAndEverySeatHasItsTurns) {
    for (const auto& [players, seats] : {std::pair{2, 2}, {3, 3}, {TEAM_MATCH, 4}}) {
        Fair fair("HammerHit", players);
        fair.AwaitTurn();
        const Giocatore first = fair.rules.currentTurn;
        int blows = 0;
        for (; !fair.host.hasEnded && blows < 100; ++blows, fair.AwaitTurn()) {
            // Gives the number of another seat, whichever is on turn: 2 becomes 3, and 6 becomes
            // 1.
            fair.rules.Hit(int(fair.rules.currentTurn) % 6 + 1); // not its turn
            // Only the first blow of the match is upright and worth 100. The others lean beyond 90
            // degrees and count 0, so the first side's best has to outlast its own later blows.
            fair.StrikeAt(blows == 0 ? 0 : -95);
            // If this one counted, other sides would reach 100 too, and the sum below would be
            // off.
            fair.StrikeAt(0); // during the blow
        }
        // 10, 15 and 20 blows. The limit of 100 in the loop only stops a match that fails to end.
        EXPECT_EQ(blows, 5 * seats);
        EXPECT_EQ(fair.rules.GetPunteggioGiocatore(first), 100);
        EXPECT_EQ(fair.rules.redPlayerHighScore + fair.rules.bluePlayerHighScore +
                      fair.rules.greenPlayerHighScore,
                  100);
        Character::Each(fair.game, [&](const Character& figure) {
            if (!figure.object.IsActive()) return;
            const bool hasWon = fair.rules.GetPunteggioGiocatore(figure.player) == 100;
            EXPECT_EQ(figure.mood, hasWon ? Face::Mood::Cheer : Face::Mood::Pout) << players;
        });
    }
}

TEST(HammerHit, AStrikerGrowsFromItsFirstFrameOn) {
    Fair fair("HammerHit", 2);
    fair.host.LetBegin(Player::RED);
    const Object& striker = fair.At("Strikers/RED");
    fair.RunUntil([&] { return striker.IsActive(); });
    // ShowTurn flattens the striker before its tween starts. Without that it would stand at full
    // height for a frame.
    EXPECT_LT(striker.LocalScale().y, 0.5f);
}

TEST(HammerHit, ATapStrikesAtOnceButNoThumbThatLayThere) {
    Fair fair("HammerHit", 2);
    fair.host.LetBegin(Player::RED);
    const Vec2 button = ScreenPoint(fair.host.ButtonViewOf(Player::RED)->object);
    for (const int finger : {2, -1}) input->Press(finger, button); // the mouse, too
    input->Press(Key::Enter);
    fair.AwaitTurn();
    fair.Frame(); // they lie there in the turn
    // These presses began before the turn opened, so letting go of them must not strike.
    for (const int finger : {2, -1}) input->Release(finger);
    input->Release(Key::Enter);
    fair.Frame();
    EXPECT_TRUE(fair.rules.canPlay);
    fair.Tap(button);
    EXPECT_FALSE(fair.rules.canPlay);
}

TEST(HammerHit, FromEightyOnTheViewClosesInAndOnlyAHundredRings) {
    // 79 and 80 lie on either side of the slow flight's threshold, and 80 closes in without
    // ringing.
    for (const float score : {79, 80, 100}) {
        Fair fair("HammerHit", 2);
        fair.AwaitTurn();
        const Giocatore seat = fair.rules.currentTurn;
        fair.rules.PlayHitAnimation(score);
        // The points arrive in the same step as the bell and before the view draws back, so both
        // can be checked here.
        fair.RunUntil([&] { return fair.rules.GetPunteggioGiocatore(seat) > 0; });
        EXPECT_EQ(fair.rules.gameCamera->halfHeight < fair.rules.defaultCameraSize * 0.6f, score >= 80);
        EXPECT_EQ(fair.rules.scoreHundredEffect->IsActive(), score == 100);
    }
}

TEST(HammerHit, TheComputerStrikesWhereTheNeedleCrossesItsTargetAtEveryFrameRate) {
    for (const float target : {55.0f, 83.0f, 97.0f, 100.0f})
        for (const int rate : {23, 30, 60, 120}) {
            Fair fair("HammerHit", 1, Difficulty::Hard);
            fair.RunUntil([&] { return fair.rules.inizializzato; });
            fair.rules.currentTurn = Giocatore::BLUE;
            // This frame also fills lastFrameNeedle and lastFrameScore, from which the computer's
            // search sets out.
            TheWorld().Frame(0.1f); // off the upright
            fair.rules.targetCpuScore = target;
            fair.rules.isCpuPlaying = true;
            for (int frame = 0; frame < 2 * rate && fair.rules.isCpuPlaying; ++frame)
                TheWorld().Frame(1.0f / float(rate));
            EXPECT_NEAR(float(fair.rules.bluePlayerHighScore), target, 1) << rate;
            EXPECT_FALSE(fair.rules.pendulum->IsEnabled());
        }
}

} // namespace
} // namespace Ostrevan::Brisolas::HammerHit
