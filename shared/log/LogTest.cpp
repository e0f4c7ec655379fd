/*
 * Runs the log inside test worlds and compares what the platform log shows with what the appenders
 * hear. Lines() hands out only what came since it was last asked, so each expectation covers one
 * stretch of the test. Frame() lets the lines that wait for the main thread through.
 */
#include "shared/log/Log.h"

#include "runtime/base/PlatformLog.h"
#include "shared/TestWorld.h"
#include "shared/utils/ThreadUtil.h"

#include <gtest/gtest.h>
#include <thread>

namespace Ostrevan::Shared {
namespace {
using Utils::ThreadUtil;

TEST(Log, WritesOnTheMainThreadAndThenTellsTheAppenders) {
    TestWorld world;
    std::string appended;
    Log::MessageAppender() += [&](Log::Type type, const std::string& text) {
        appended += std::to_string(int(type)) + text + " ";
        EXPECT_TRUE(ThreadUtil::runningOnMainThread());
    };
    Log::ExceptionAppender() +=
        [&](const std::exception_ptr& exception) { appended += "!" + TextOf(exception); };

    Log::Debug("a");
    Log::Info("{0} %s }");
    // Kept out, as the Info line before it left the filter on. It did not come through Log, so the
    // appenders miss it too.
    PlatformLog(LogLevel::Info, "stranger");
    Log::Warning("c");
    // Joined before Lines() is read, so "d" is missing there because it waits for the frame, not
    // because the thread is slow.
    std::thread([] { Log::Error("d"); }).join();
    EXPECT_EQ(world.Lines(), "Info:{0} %s }|Warning:c|");
    world.Frame();
    LogFailure([] { throw std::runtime_error("e"); });
    EXPECT_EQ(world.Lines(), "Error:d|Exception:e|");
    // The digits are the values of Type: 0 for Debug up to 3 for Error.
    EXPECT_EQ(appended, "0a 1{0} %s } 2c 3d !e");
}

TEST(Log, FailingAppenderReachesThePlatformLogOnly) {
    TestWorld world;
    int heard = 0;
    Log::MessageAppender() += [&](Log::Type, const std::string&) {
        ++heard;
        throw std::runtime_error("broken");
    };
    Log::MessageAppender() += [&](Log::Type, const std::string&) { ++heard; };
    Log::Warning("a");
    EXPECT_EQ(world.Lines(), "Warning:a|Exception:Log: broken|");
    // One call for each appender. Had the failure gone through Log, it would have called them
    // again.
    EXPECT_EQ(heard, 2);
}

TEST(Log, ErrorsTellTheStackTheyComeFrom) {
    TestWorld world;
    std::vector<bool> traced;
    const Callback<void(LogLevel, const std::string&, const std::string&)> watcher =
        [&traced](LogLevel, const std::string&, const std::string& stack) {
            traced.push_back(stack.find("+0x") != stack.npos);
        };
    PlatformLogWatchers() += watcher;
    Log::Warning("a");
    Log::Error("b");
    // The watcher refers to the local `traced`, so it has to go before the test returns.
    PlatformLogWatchers() -= watcher;
    EXPECT_EQ(traced, (std::vector<bool>{false, true}));
}

TEST(Log, StartUpLinesWaitForTheFirstFrameAndNothingReachesTheNextWorld) {
    // The second run expects the same lines as the first, so neither the filter nor the appender
    // may survive the world.
    for (int run = 0; run < 2; ++run) {
        TestWorld world(TestWorld::BEFORE_FIRST_FRAME);
        Log::Warning("early");
        PlatformLog(LogLevel::Info, "plain");
        Log::Initialize();
        PlatformLog(LogLevel::Info, "filtered");
        EXPECT_EQ(world.Lines(), "Info:plain|");
        world.Frame();
        EXPECT_EQ(world.Lines(), "Warning:early|");
        // Added after the last line of its run, so only a line of the next world could set it off.
        Log::MessageAppender() += [](Log::Type, const std::string&) { FAIL(); };
    }
}
} // namespace
} // namespace Ostrevan::Shared
