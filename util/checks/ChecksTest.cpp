/*
 * Tests the checks, the timed logs, the timers and the colour text, mostly by comparing exact log
 * lines and elapsed times. A TestWorld supplies a clock that Sleep and RunFor move, and its
 * Lines() gives what was logged since the last read. A bare Lines() call therefore throws away
 * earlier output, and the order of checks and reads decides what a comparison sees.
 */
#include "frames/Difficulty.h"
#include "shared/TestWorld.h"
#include "shared/trackings/SessionTracking.h"
#include "util/TestErrors.h"
#include "util/checks/DebugOptions.h"
#include "util/checks/PrefixedLog.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace Ostrevan::HalvexShared {

namespace {
using Shared::TestWorld;
using Shared::NPlayers::Difficulty;
using Ints = std::vector<int>;

TEST(Enforce, FailsWithOneLineThatNamesTheCaller) {
    TestWorld world;
    world.Lines();
    // The check has to stay directly below this statement, since its Caller is filled in where the
    // check is written.
    const std::string callersLine = std::to_string(__LINE__ + 1);
    EXPECT_FALSE(Enforce::True(false));
    EXPECT_EQ(world.Lines(), "Error:Enforce failed ('True'): , caller:TestBody:" + callersLine + "|");

    // The check runs as the argument, so its caller is still the test's TestBody; called inside
    // the lambda it would be operator().
    const auto said = [&](bool passed) { return passed ? "passed" : WithoutLineNumbers(world.Lines()); };
    const auto line = [](std::string finding) {
        return "Error:Enforce failed" + finding + ", caller:TestBody|";
    };
    EXPECT_EQ(said(Enforce::InRange(5, 0, 5, "m")), line(" - '5' should be >= '0' and < '5', but isn't: m"));
    EXPECT_EQ(said(Enforce::GreaterThan(3, 3, [] { return "made"; })),
              line(" - '3' should be > '3', but isn't: made"));
    EXPECT_EQ(said(Enforce::Equal(Difficulty::Easy, Difficulty::Hard)),
              line(": 'Easy' should equal 'Hard': "));
    EXPECT_EQ(said(Enforce::NotEqual("a", std::string("a"))), line(": 'a' should not equal 'a': "));
    const char* const missing = nullptr;
    // A missing text and an empty one both print as '' yet are not equal.
    EXPECT_EQ(said(Enforce::Equal(missing, "")), line(": '' should equal '': "));
    EXPECT_EQ(said(Enforce::LessThan("a", missing)), line(" - 'a' should be < '', but isn't: "));
    EXPECT_EQ(said(Enforce::SequenceEqual(Ints{1, 2}, Ints{2, 1})),
              line(": '[1, 2]' should equal '[2, 1]': "));
    EXPECT_EQ(said(Enforce::NotNullOrEmpty(std::optional<Ints>())), line(" - collection is null/empty: "));
    EXPECT_EQ(said(SoftEnforce::Empty(Ints{1})),
              "Warning:SoftEnforce failed - collection is not empty: , caller:TestBody|");
    // MAssert gives void and cannot be handed to said, so its line is fetched by the next call.
    MAssert::Fail("no");
    EXPECT_EQ(said(false), "Error:MAssert failed ('Fail'): no, caller:TestBody|");
}

TEST(Enforce, PassesSilently) {
    TestWorld world;
    const Ref<Object> lost = Object::Create("Lost");
    lost->Destroy();
    world.Lines();
    // The message would throw if it were built. The return type is spelled out because a body that
    // only throws would deduce void.
    EXPECT_TRUE(Enforce::InRange(0, 0, 5, []() -> std::string { throw std::logic_error("built"); }));
    // A plain < would turn -1 into a huge unsigned value, and NaN would fail both < and ==.
    EXPECT_TRUE(Enforce::LessThan(-1, std::size_t(0)) && Enforce::LessThan(NAN, -1e30f) &&
                Enforce::Equal(NAN, NAN));
    EXPECT_TRUE(Enforce::LessThanOrEqual(3, 3) && Enforce::GreaterThanOrEqual(3, 3.0));
    // The two "b" have different addresses and "a" lies after the first, so comparing pointers
    // would fail both checks below.
    const char texts[3][2] = {"b", "a", "b"};
    EXPECT_TRUE(Enforce::LessThan(texts[1], texts[0]) && Enforce::GreaterThanOrEqual(texts[0], texts[2]));
    EXPECT_TRUE(Enforce::NotNull(lost) && Enforce::NotNullReference(lost) && Enforce::NullOrDestroyed(lost));
    EXPECT_TRUE(Enforce::NullOrEmpty(std::optional<Ints>()));
    EXPECT_EQ(world.Lines(), "");
    // Kept after the read of the log, because these two checks fail and write.
    EXPECT_FALSE(Enforce::NotNullAlive(lost) || Enforce::NotNullAlive(lost.Raw()));
}

TEST(PrefixedLogWithTimer, ComplainsOnceByItsLimits) {
    TestWorld world;
    world.clock.unscaledNow = 1;
    world.Lines();
    // The inner block ends the timer before Lines() is read, as the line is written by the time
    // the scope closes.
    const auto after = [&](float seconds, PrefixedLogWithTimer made) {
        {
            Scoped log = std::move(made);
            world.Sleep(seconds);
        }
        return world.Lines();
    };
    EXPECT_EQ(after(0.125f, PrefixedLogWithTimer("P")), "");
    EXPECT_EQ(after(0.25f, PrefixedLogWithTimer("P", "first")),
              "Warning:P - Function took too long! - time taken:250ms|");
    EXPECT_EQ(after(0.75f, PrefixedLogWithTimer("P")),
              "Error:P - Function took way too long! - time taken:750ms|");
    EXPECT_EQ(after(0.25f, PrefixedLogWithTimer("P", false, 250, 250)), "");
    EXPECT_EQ(after(1, PrefixedLogWithTimer::DoStartupProfiling("P")), "Info:P - Time taken:1000ms|");
    {
        Scoped<DisposableTimer> timer("P");
        world.Sleep(0.25f);
        timer.CheckElapsedTime("parse", 50);
    }
    EXPECT_EQ(world.Lines(), "Error:P:parse - Function took way too long! - time taken:250ms|");
    PrefixedLogWithTimer{"P"};
    EXPECT_EQ(
        Shared::Count(world.Lines(), "Warning:P - ~PrefixedLogWithTimer() - Time taken was never checked"),
        1);

    // Where people play, the stretches of a single frame count too.
    timersTimeCalls = true;
    {
        Scoped<DisposableTimer> timer("P", -1, 1);
        // The world's clock does not move here. The thread really sleeps, and because the measured
        // time varies, only the number of lines is compared.
        std::this_thread::sleep_for(std::chrono::milliseconds(3));
    }
    EXPECT_EQ(Shared::Count(world.Lines(), "P - Function took"), 1);
}

TEST(Timers, KeepTheirNotStartedStates) {
    // This leaves no room for a flag beside the float, so being not started has to be one of its
    // values.
    static_assert(sizeof(TimerExAppPauses) == sizeof(float));
    TestWorld world;
    world.clock.unscaledNow = 10;
    TimerExAppPauses timer;
    EXPECT_EQ(timer.ToString(), "null");
    EXPECT_TRUE(timer.IsNotStartedOrTimeSince(50) && !timer.IsStartedAndTimeSinceLessThan(50));
    EXPECT_EQ(timer.GetSecondsAndReset(), 99999);
    world.Sleep(1);
    EXPECT_EQ(timer.ToString(), "1000ms");
    timer.Subtract(2, false);
    EXPECT_EQ(timer.Ms(), -1000);

    NullableTimerExAppPauses nullable;
    // Not started, it counts from the clock's zero: 10 + 1 seconds. The reset leaves it not
    // started, so GetMs gives the fallback, -1.
    EXPECT_EQ(nullable.GetMsAndReset(), 11000);
    EXPECT_EQ(nullable.GetMs(-1), -1);
    nullable.Subtract(2);
    EXPECT_EQ(nullable.GetMs(-1), 0);

    // TimerExAppPauses begins not started, which counts as finished. TimerExcludingAppPauses runs
    // from construction, and the countdown needs more than the full second.
    EXPECT_TRUE(CountdownTimer<TimerExAppPauses>(1000).Finished());
    CountdownTimer<TimerExcludingAppPauses> countdown(1000);
    world.Sleep(1);
    EXPECT_FALSE(countdown.Finished());
    world.Sleep(0.01f);
    EXPECT_TRUE(countdown.Finished());
}

TEST(Timers, LeaveOutPauses) {
    Shared::Trackings::SessionTracking session; // first, since closing the world is its last pause
    TestWorld world;
    session.Initialize();
    world.clock.unscaledNow = 10;
    TimerExcludingAppPauses active;
    PausableTimerExcludingAppPauses pausable;
    Timer stopwatch;
    // Of the 7.5 seconds slept below, the stopwatch counts all, active leaves out the app's 4, and
    // pausable also its own 2: 7500, 3500 and 1500 ms.
    session.OnApplicationPause(true);
    world.Sleep(4);
    session.OnApplicationPause(false);
    world.Lines();
    world.Sleep(1);
    pausable.Pause();
    world.Sleep(2);
    EXPECT_EQ(pausable.Ms(), 1000);
    pausable.Unpause();
    world.Sleep(0.5f);
    EXPECT_EQ(pausable.Ms(), 1500);
    EXPECT_EQ(active.Ms(), 3500);
    EXPECT_EQ(stopwatch.Ms(), 7500);
    // The first call restarts the interval, so the second, asked at once, is false even for 1 ms.
    EXPECT_TRUE(stopwatch.BeTrueEvery(7500) && !stopwatch.BeTrueEvery(1));
    EXPECT_EQ(world.Lines(), "");
}

TEST(Timers, AWaitTimesOutInScaledTime) {
    TestWorld world;
    // The condition never holds, so only the timeout can end the wait; at scale 0 two seconds
    // count for nothing.
    WaitUntilWithTimeScaledTimeout wait(1, [] { return false; });
    const RoutineHandle waiting = Object::Create("Host").Add<TestHelper>().Run(wait.Await());
    world.clock.scale = 0;
    world.RunFor(2);
    EXPECT_TRUE(waiting.IsRunning());
    world.clock.scale = 1;
    world.RunFor(1.1f);
    EXPECT_TRUE(!waiting.IsRunning() && wait.timedOut());
}

TEST(DebugOptions, ReadsItsOwnColours) {
    Color color;
    EXPECT_EQ(DebugOptions::ColorToString({1, 0.5f, 0}), "1.000, 0.500, 0.000");
    EXPECT_TRUE(DebugOptions::TryGetColorFromString("1.000, 0.500, 0.000", color) &&
                color == Color(1, 0.5f, 0));
    // The last comma makes a fourth piece, and failing also clears the colour read before.
    EXPECT_TRUE(!DebugOptions::TryGetColorFromString("1,1,1,", color) && color == Color(0, 0, 0, 0));
}
} // namespace

} // namespace Ostrevan::HalvexShared
