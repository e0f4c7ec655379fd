/*
 * Plays matches in a simulated game: taps go to buttons by their path, the tests move time on, and
 * scores, places and positions are read back. Some tests overwrite template values first, so that
 * the expected numbers can be worked out by hand.
 */
#include "frames/TestGame.h"
#include "games/party_two/pull_the_rope/ControllerPullTheRope.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Brisolas::PullTheRope {

static const char* const RED_BUTTON = "InGame/Seats/RED/Button";

TEST(PullTheRope, ATapPullsMoreTheLongerARoundLasts) {
    TestGame game("PullTheRope", 2);
    auto& rope = *game.game.Get<ControllerPullTheRope>();
    rope.lerpDelay = 1; // the rope follows at once
    rope.yMovePerTap = 0.01f;
    rope.increaseYForHowManyTaps = 2;
    rope.yMovementIncreaseRatio = Curve::Linear(0, 0.5f, 1, 0.9f);
    // PullRope must drop this one. If it counted, the first pull measured below would be 0.7 and
    // not 0.5.
    game.Tap(RED_BUTTON); // too early
    game.RunFor(0.5f);
    std::vector<float> pulls;
    float before = rope.MovingParts->Position().y;
    for (int i = 0; i < 4; ++i) {
        game.Tap(RED_BUTTON);
        pulls.push_back((before - rope.MovingParts->Position().y) * 100);
        before = rope.MovingParts->Position().y;
    }
    // Counts 0, 1 and 2 read the curve at 0, 0.5 and 1, giving 0.5, 0.7 and 0.9; count 3 is past
    // the limit of 2 and pulls in full.
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(pulls[i], (std::array{0.5f, 0.7f, 0.9f, 1.0f})[i], 0.001f) << i;
    game.Tap("InGame/Seats/BLUE/Button"); // starts from the weakest pull again
    EXPECT_NEAR(rope.MovingParts->Position().y - before, 0.005f, 0.0001f);
}

TEST(PullTheRope, ThreeRoundsWinTheMatch) {
    TestGame game("PullTheRope", TEAM_MATCH);
    auto& rope = *game.game.Get<ControllerPullTheRope>();
    rope.maxScore = 3;
    rope.increaseYForHowManyTaps = 4; // then the rope runs away from the feet
    const Vec3 home = rope.MovingParts->Position(), leg = rope.RedLegs[0]->Position();
    for (int round = 1; round <= 3; ++round) {
        game.RunFor(0.6f);
        // The bound of 100 ends the loop even if no point is scored; the check of WinEffect then
        // fails.
        for (int taps = 0; taps < 100 && game.host.scores().Get(Player::RED) < round; ++taps) {
            game.Tap(RED_BUTTON);
            game.Tap("InGame/Seats/RED2/Button");
        }
        EXPECT_TRUE(rope.WinEffect[0]->IsActive());
        EXPECT_FALSE(game.host.hasEnded);
        game.RunFor(0.5f);
        EXPECT_LT(rope.RedLegs[0]->Position().y, leg.y - 0.5f); // they went along, and caught up
        EXPECT_LT(rope.RedLegs[0]->Position().y - rope.Players[0]->Position().y,
                  rope.maxDistanceBetweenHeadAndLegs);
        // With the 0.5 s before, this makes up delayAfterRoundWin, after which ResetGame or
        // EndGame is due.
        game.RunFor(rope.delayAfterRoundWin - 0.5f);
        if (round == 3) break;
        EXPECT_EQ(rope.MovingParts->Position(), home);
        EXPECT_EQ(rope.RedLegs[0]->Position(), leg);
    }
    EXPECT_TRUE(game.host.hasEnded);
    EXPECT_EQ(game.host.scores().Get(Player::RED2), 3);
    EXPECT_EQ(game.Lines(), "");
}

TEST(PullTheRope, ShowsWhoWaitsThatTheyShouldTap) {
    TestGame game("PullTheRope", 2);
    const Object& hint = *game.game.Find("InGame/Seats/RED/Button/TapHint");
    const auto isSeen = [&] { return hint.IsActive() && hint.Find("Hand")->Get<Graphic>()->IsEnabled(); };
    game.RunFor(0.6f);
    EXPECT_FALSE(isSeen());
    game.RunFor(1.1f);
    EXPECT_TRUE(isSeen());
    for (int taps = 1; taps <= 3; ++taps) {
        game.Tap(RED_BUTTON);
        game.Frame();
        EXPECT_FALSE(isSeen());
        game.RunFor(1.2f);
        // The hint comes back after the first and second tap, but no longer after the third.
        EXPECT_EQ(isSeen(), taps < 3);
    }
}

// A child's pace beats Easy, and is beaten on Hard.
TEST(PullTheRope, TheDifficultiesDiffer) {
    for (const Difficulty difficulty : {Difficulty::Easy, Difficulty::Hard}) {
        TestGame game("PullTheRope", 1, difficulty);
        game.LetHandsPlay("PullTheRope", 120);
        // Leaves the test if the match has not ended, before places is read.
        ASSERT_TRUE(game.host.hasEnded);
        EXPECT_EQ(game.host.places.at(0).first, difficulty == Difficulty::Easy ? Player::RED : Player::BLUE);
    }
}

TEST(PullTheRope, TheComputerPullsAsMuchAtAnyFrameRate) {
    std::vector<float> pulled;
    for (const float frame : {1.0f / 30, 1.0f / 120}) {
        TestGame game("PullTheRope", 1);
        auto& rope = *game.game.Get<ControllerPullTheRope>();
        rope.yMovePerTap = 0.01f;
        rope.yMovementIncreaseRatio = Curve::Linear(0, 1, 1, 1);
        // Equal bounds leave nothing to chance: each wait is 1 - 0.83 = 0.17 s. Counted from the
        // frame of the last tap, it would stretch to 0.2 s at 30 frames a second but 0.175 s at
        // 120, and the results would drift apart.
        rope.intervalloDifficoltaMedium = {0.83f, 0.83f};
        game.RunFor(5, frame);
        pulled.push_back(rope.MovingParts->Position().y / rope.yMovePerTap);
    }
    EXPECT_GT(pulled[0], 20);
    EXPECT_NEAR(pulled[0], pulled[1], 0.6f); // taps
}

} // namespace Ostrevan::Brisolas::PullTheRope
