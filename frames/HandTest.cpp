/*
 * Plays small games with hands and checks the touches that come out: how many begin, where they
 * are and when they are gone. Two hands are registered here by name, and the tests start them by
 * that name, step the game and read the input or the joystick. The last test needs no game, just a
 * World whose clock it moves.
 */
#include "frames/Hand.h"

#include "frames/TestGame.h"
#include "framework/joystick/JoystickMobile.h"
#include "runtime/input/Input.h"

#include <gtest/gtest.h>

namespace Ostrevan::Brisolas::Game {

// RED alone, after the countdown.
static constexpr const char* WITH_JOYSTICK = "LevelController: {scoreToWin: 9}\n"
                                             "children:\n"
                                             "- {object: Camera, Camera: {}}\n"
                                             "- {include: InGame, set: {Seats/*/Joystick: {active: true}}}\n";

// Asks for a tap in every frame and leaves it to Tap to refuse those that come too soon, so that
// the count shows the limit itself.
class BusyHand : public Hand {
    void Play() override {
        Steer({-1, 0});
        Tap(Vec2(100, 900), SecondFinger);
    }
};
static const Hands::Of<BusyHand> busyHand("Busy");

class DraggingHand : public Hand {
    // Tried again until Drag accepts, then not called any more: a second drag would leave a touch
    // where the test expects none.
    void Play() override { hasDragged_ = hasDragged_ || Drag({200, 800}, {-200, 1200}, 1); }
    bool hasDragged_ = false;
};
static const Hands::Of<DraggingHand> draggingHand("Dragging");

TEST(Hands, SteerWithOneFingerAndTapFiveOrNineTimesASecondWithTheOther) {
    using People = Hands::People;
    for (const auto& [people, least, most] :
         {std::tuple(People::CHILDREN, 18, 20), {People::QUICK, 32, 36}}) {
        TestGame game(WITH_JOYSTICK, 1);
        hands->people = people;
        game.LetHandsPlay("Busy", 1); // it begins while the joystick is still off
        int taps = 0;
        for (int frame = 0; frame < 240; ++frame) {
            hands->Play("Busy");
            game.Frame(1.0f / 60);
            // Counts beginnings, so a finger that stays down adds nothing. 240 frames are four
            // seconds: 20 taps at five a second.
            for (const Touch& touch : input->AllTouches()) taps += touch.phase == Touch::Phase::Began;
            ASSERT_LT(Distance(game.host.GetJoystickMobile(Player::RED)->direzione, {-1, 0}), 0.05f);
        }
        EXPECT_GE(taps, least);
        EXPECT_LE(taps, most);
        hands->Play("");
        game.RunFor(0.1f);
        EXPECT_TRUE(input->AllTouches().empty());
    }
}

TEST(Hands, HammerSevenTimesASecondOnALitButtonHoldItOrDoNothing) {
    for (const auto& [hand, least, most] :
         {std::tuple("hammering", 24, 32), {"holding", 1, 1}, {"idle", 0, 0}}) {
        TestGame game("LevelController: {scoreToWin: 9}\n"
                      "children:\n"
                      "- {object: Camera, Camera: {}}\n"
                      "- {include: InGame, set: {Seats/*/Button: {active: true}}}\n",
                      1);
        game.RunFor(4);
        int taps = 0;
        // The 60 frames before zero are not counted: six with the input open, then 54 with it
        // closed. So the single press of "holding" has to begin after the reopening.
        for (int frame = -60; frame < 240; ++frame) {
            // In the app a countdown closes it a moment later.
            game.host.SetGameInteractionActive(frame < -54 || frame >= 0);
            hands->Play(hand);
            game.Frame(1.0f / 60);
            if (frame < 0) continue;
            for (const Touch& touch : input->AllTouches()) taps += touch.phase == Touch::Phase::Began;
        }
        EXPECT_GE(taps, least) << hand;
        EXPECT_LE(taps, most) << hand;
    }
}

TEST(Hands, DragOverTimeUpToTheEdgeOfTheScreen) {
    TestGame game(WITH_JOYSTICK, 1);
    game.LetHandsPlay("Dragging", 0.5f);
    ASSERT_EQ(input->AllTouches().size(), 1u);
    // A quarter of the way; halfway, at (0, 1000), the path meets the edge.
    EXPECT_LT(Distance(input->AllTouches()[0].point, {100, 900}), 10);
    game.LetHandsPlay("Dragging", 0.55f);
    ASSERT_EQ(input->AllTouches().size(), 1u);
    EXPECT_EQ(input->AllTouches()[0].point, Vec2(0, 1000));
    game.LetHandsPlay("Dragging", 0.2f);
    EXPECT_TRUE(input->AllTouches().empty());
}

TEST(Hands, ReactLateAtAnyFrameRate) {
    for (const auto& [framesASecond, delay] :
         {std::pair(30.0f, 0.25), {120.0f, 0.25}, {1000.0f, 0.25}, {60.0f, 0.1}, {60.0f, 0.3}}) {
        World world;
        pace->delay = delay;
        Reaction<double> time;
        while (world.clock.unscaledNow < 1) {
            world.Frame(1 / framesASecond);
            const double now = world.clock.unscaledNow, seen = time.See(now);
            // The value shown is the time itself, so the answer tells when it was stored. Half a
            // frame is the rounding in See; 0.01 covers samples that lie about 0.5 / 64 = 0.008
            // seconds apart when frames are short.
            ASSERT_NEAR(seen, std::max(now - delay, 0.0), 0.01 + 0.5 / framesASecond);
            ASSERT_NEAR(time.Age(), now - seen, 1e-6);
        }
    }
}

} // namespace Ostrevan::Brisolas::Game
