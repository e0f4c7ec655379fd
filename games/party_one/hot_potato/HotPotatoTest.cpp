/*
 * Plays whole games of the potato and checks scores, faces, the splat and the timing of the
 * computer. Camp starts a game and waits until throws are allowed; Give puts the potato into
 * chosen hands, and Throw sends it off at a chosen angle and waits for the outcome. The tests set
 * angles and speeds directly after Give, because CatchBall would overwrite them.
 */
#include "frames/TestGame.h"
#include "games/common/VisibleRect.h"
#include "games/party_one/hot_potato/HotPotatoController.h"

namespace Ostrevan::Brisolas::HotPotato {
namespace {

struct Camp : TestGame {
    HotPotatoController& rules = At<HotPotatoController>();

    explicit Camp(int players, Difficulty difficulty = Difficulty::Medium)
        : TestGame("HotPotato", players, difficulty) {
        // Before this ThrowBall would refuse each throw.
        RunUntil([&] { return rules.canTap; });
    }
    Character& Give(Player seat, bool first) {
        // CatchBall does not clear the former holder, so without this two figures would hold at
        // once.
        for (const Ref<Character>& each : rules.characters) each->hasBall = false;
        Character& character = **std::ranges::find(rules.characters, seat, &Character::Seat);
        character.CatchBall(*rules.ball, first);
        return character;
    }
    // Until it is caught, or the points for it are given.
    void Throw(Player seat, float degreesOff) {
        // Given as the opener, the thrower does not turn, and the angle set below stays exact.
        Character& thrower = Give(seat, true);
        thrower.object.SetEuler(thrower.aimingEulerAngle + Vec3(0, 0, degreesOff));
        thrower.ThrowBall();
        // Both outcomes set hasBall: a catch does so directly, and a fall when the next round
        // begins, after its points are given.
        RunUntil([&] { return std::ranges::any_of(rules.characters, &Character::hasBall); }, 3);
    }
    std::vector<long long> Scores() const {
        std::vector<long long> scores;
        // The order of the expected scores in the tests, which is not that of the ring.
        for (const Player seat : {Player::RED, Player::BLUE, Player::GREEN, Player::YELLOW})
            scores.push_back(rules.GetPunteggioGiocatore(seat));
        return scores;
    }
};

TEST(HotPotato, AThrowAstrayScoresForAllButItsThrowersSide) {
    struct Case {
        int players;
        Player thrower;
        float degreesOff;
        std::vector<long long> scores;
    };
    // Four zeros mean that the throw was caught. In a team match a fall gives one point to the
    // other side, so RED2's miss leaves only BLUE with 1.
    for (const Case& c :
         {Case{4, Player::GREEN, 21, {0, 0, 0, 0}}, // touches the ring
          Case{3, Player::BLUE, 21, {0, 0, 0, 0}}, Case{TEAM_MATCH, Player::BLUE2, 21, {0, 0, 0, 0}},
          Case{2, Player::RED, 14.5f, {0, 0, 0, 0}},
          Case{4, Player::GREEN, 45, {1, 1, 0, 1}}, // straight at YELLOW, who may not catch
          Case{3, Player::RED, -40, {0, 1, 1, 0}}, Case{TEAM_MATCH, Player::RED2, -40, {0, 1, 0, 0}},
          Case{TEAM_MATCH, Player::BLUE2, -40, {1, 0, 0, 0}}}) {
        Camp camp(c.players);
        camp.Throw(c.thrower, c.degreesOff);
        EXPECT_EQ(camp.Scores(), c.scores) << c.players << ' ' << c.degreesOff;
    }
}

TEST(HotPotato, AtTheEndOnlyTheWinnerCheers) {
    Camp camp(4);
    // One point short, so BLUE's miss wins the game for RED. GREEN and YELLOW gain from the same
    // fall and still must not cheer.
    camp.host.UpdateScore(Player::RED, camp.rules.punteggioPerVincere - 1);
    Character& blue = camp.Give(Player::BLUE, true);
    blue.object.SetEuler(blue.aimingEulerAngle + Vec3(0, 0, 45));
    blue.ThrowBall();
    camp.RunUntil([&] { return camp.host.hasEnded; });
    for (const Ref<Character>& each : camp.rules.characters)
        EXPECT_EQ(each->figure->face->mood == Face::Mood::Cheer, each->Seat() == Player::RED);
}

TEST(HotPotato, OnEasyANearThrowIsBentToTheCatcher) {
    // One player means a computer opponent, and only then does the chosen difficulty count;
    // between people both cases would use the hard snap. Bent, the throw is caught and BLUE gets
    // 0; unbent, it falls and BLUE gets 1.
    for (const auto& [difficulty, lost] : {std::pair{Difficulty::Easy, 0}, {Difficulty::Hard, 1}}) {
        Camp camp(1, difficulty);
        camp.Throw(Player::RED, 16);
        EXPECT_EQ(camp.Scores()[1], lost);
    }
}

TEST(HotPotato, AWildThrowSplatsInSight) {
    for (const float degreesOff : {90, 180, -135}) {
        Camp camp(2);
        camp.Throw(Player::RED, degreesOff);
        EXPECT_TRUE(VisibleRect(*Camera::Main()).Contains(camp.At("Splat").Position().xy())) << degreesOff;
        // The next round has begun by now, and the splat must still be lying there.
        EXPECT_TRUE(camp.At("Splat").IsActive());
    }
}

TEST(HotPotato, WhoThrowsBeforeThePotatoIsInTheMittsThrowsAsEver) {
    Camp camp(4);
    camp.Throw(Player::RED, 0);
    Character &green = *camp.rules.characters[1], &blue = *camp.rules.characters[2];
    green.object.SetEuler(green.aimingEulerAngle);
    // Thrown at once after the catch, while the tween into the mitts is still due to run.
    green.ThrowBall();
    camp.RunUntil([&] { return blue.hasBall; }, 0.5f);
}

TEST(HotPotato, TheComputerNeverStepsOverItsAngle) {
    for (const float angle : {-9, -1, 0, 1, 9}) { // it aims at 0 degrees, where angles wrap
        Camp camp(1);
        Character& computer = camp.Give(Player::BLUE, false);
        computer.object.SetEuler({0, 0, 100});
        computer.rotationSpeed = 720; // twelve degrees a frame
        computer.botThrowAngle.z = angle;
        // From 100 the angle reaches 4 after eight frames and -8 after nine, about 0.15 seconds. A
        // missed angle would need another full turn, half a second, and run out of time.
        camp.RunUntil([&] { return !computer.hasBall; }, 0.25f);
    }
}

TEST(HotPotato, TheComputerThrowsBackAsSoonAtEveryFrameRate) {
    for (const float framesASecond : {30, 60, 120})
        for (const auto& [degreesAhead, throwsAtOnce] : {std::pair{1, false}, {4, true}}) {
            Camp camp(1);
            Character& computer = camp.Give(Player::BLUE, false);
            computer.object.SetEuler({0, 0, 100});
            computer.rotationSpeed = 360;
            computer.botThrowAngle.z = 100.0f - degreesAhead;
            // A tenth of a second at each rate: 3, 6 or 12 frames. At 60 the first frame turns to
            // 94, which is 2 from a target of 96 and within the window of 3, but 5 from 99, which
            // is therefore passed by.
            for (int i = 0; i < framesASecond / 10; ++i) camp.Frame(1 / framesASecond);
            EXPECT_EQ(computer.hasBall, !throwsAtOnce) << framesASecond << ' ' << degreesAhead;
        }
}

TEST(HotPotato, OnlyTheOpenerMayWait) {
    for (const bool first : {true, false}) {
        Camp camp(2);
        camp.Give(Player::RED, first);
        // BLUE does not hold the potato, so its tap must change nothing.
        camp.Tap("InGame/Seats/BLUE/Button");
        // The opener may wait all this time. Another holder turns up to its limit and loses the
        // potato, which gives BLUE the point.
        camp.RunFor(7);
        EXPECT_EQ(camp.Scores()[1], first ? 0 : 1);
    }
}

} // namespace
} // namespace Ostrevan::Brisolas::HotPotato
