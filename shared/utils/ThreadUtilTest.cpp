/*
 * Checks the hand-over to the main thread, delayed calls, started threads, waits with a deadline
 * and the calling of several subscribers. The tests move a world on by frames or by sleep and look
 * at the state in between. What was logged comes back from world.Lines() as one text, with a bar
 * after each entry.
 */
#include "shared/utils/ThreadUtil.h"

#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"
#include "shared/utils/DelegateUtil.h"

#include <fstream>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

namespace Ostrevan::Shared::Utils {
// Has nothing of its own; it only carries a wait that has to end with its object.
class ShortLived : public Component {};
DESCRIBE(ShortLived, Component) {}

namespace {
// Returns after the other thread has ended, so whatever it queued is in the queue by then.
void FromElsewhere(const Callback<void()>& work) { std::thread(work).join(); }

TEST(ThreadUtil, RunsFifteenActionsAFrameInOrder) {
    TestWorld world;
    std::vector<int> ran;
    FromElsewhere([&] {
        for (int i = 0; i < 20; ++i) ThreadUtil::RunOnMainThread([&ran, i] { ran.push_back(i); });
    });
    EXPECT_TRUE(ran.empty());
    world.Frame();
    // One less than MAX_ACTIONS_PER_UPDATE; the other 5 are left for the second frame.
    EXPECT_EQ(ran.size(), 15u);
    world.Frame();
    EXPECT_EQ(ran.size(), 20u);
    EXPECT_TRUE(std::is_sorted(ran.begin(), ran.end()));

    // What an action asks for from another thread still comes in the same frame.
    ran.clear();
    FromElsewhere([&] {
        // This action runs on the main thread and joins a thread that queues one more. Were the
        // lock of the queue held while actions run, it would hang here.
        ThreadUtil::RunOnMainThread(
            [&] { FromElsewhere([&] { ThreadUtil::RunOnMainThread([&] { ran.push_back(1); }); }); });
        ThreadUtil::RunOnMainThread([] { throw std::runtime_error("bad action"); });
    });
    world.Frame();
    EXPECT_EQ(ran.size(), 1u);
    // The failing action ran between the other two and stopped neither.
    EXPECT_EQ(world.Lines(), "Exception:bad action|");
}

TEST(ThreadUtil, ComplainsOnceAboutALongQueue) {
    TestWorld world;
    for (int round = 0; round < 2; ++round) {
        FromElsewhere([] {
            // 200 is beyond the 128 in both rounds. The 20 frames empty the queue in between, as
            // 14 would do, so the second round passes the threshold anew and must stay silent.
            for (int i = 0; i < 200; ++i) ThreadUtil::RunOnMainThread([] {});
        });
        for (int i = 0; i < 20; ++i) world.Frame();
    }
    EXPECT_EQ(world.Lines(), "Error:ACTIONS_ERROR_THRESHOLD of 128 exceeded!|");
}

TEST(ThreadUtil, KnowsTheMainThreadFromItsFirstFrameOn) {
    TestWorld world(TestWorld::BEFORE_FIRST_FRAME);
    bool ran = false;
    // Called on the very thread that becomes the main one, yet it has to wait, as the host has not
    // started.
    ThreadUtil::RunOnMainThread([&] { ran = true; });
    EXPECT_FALSE(ran);
    world.Frame();
    EXPECT_TRUE(ran);
    ran = false;
    ThreadUtil::RunOnMainThread([&] { ran = true; });
    EXPECT_TRUE(ran);
}

TEST(ThreadUtil, MisuseThrows) {
    const auto text = [](auto call) {
        try {
            call();
        } catch (const std::exception& failure) {
            return std::string(failure.what());
        }
        // Nothing was thrown; the empty text matches none of those expected below.
        return std::string();
    };
    // A bare World, in which Initialize has not been called yet, as the next two checks need.
    World world;
    EXPECT_EQ(text([] { ThreadUtil::host(); }), "Not initialized!");
    EXPECT_EQ(text([] { ThreadUtil::StopRoutine({}); }), "Not initialized!");
    ThreadUtil::Initialize();
    EXPECT_EQ(text([] { ThreadUtil::Initialize(); }), "Already initialized!");
    EXPECT_EQ(text([] { ThreadUtil::RunOnMainThread({}); }), "cannot run null!");
    EXPECT_EQ(text([] { ThreadUtil::CallLater(ThreadUtil::host(), 1, {}); }), "cannot run null!");
}

TEST(ThreadUtil, CallsLaterInRealTime) {
    TestWorld world;
    std::string ran;
    ThreadUtil::CallLater(0, [&] { ran += "now "; });
    EXPECT_EQ(ran, "now ");
    // Stops scaled time, so the waits below can only end by the unscaled clock.
    world.clock.scale = 0;
    ThreadUtil::CallLater(1, [&] { ran += "later "; });
    Object& shortLived = Object::Create("Short-lived");
    ThreadUtil::CallLater(shortLived.Add<ShortLived>(), 1, [&] { ran += "never "; });
    // Takes the wait on its component along, so "never " must not appear.
    shortLived.Destroy();
    world.RunFor(0.9f);
    EXPECT_EQ(ran, "now ");
    // 0.9 seconds of frames and 0.2 of sleep make 1.1; the deadline of 1 is passed only if sleep
    // counts.
    world.Sleep(0.2f);
    world.Frame();
    EXPECT_EQ(ran, "now later ");
}

TEST(ThreadUtil, RunsThreadsThatTheWorldWaitsFor) {
    std::atomic<bool> done = false;
    {
        // Goes at the end of the block, which must not be left before the thread is through.
        TestWorld world;
        ThreadUtil::Run("a name too long for the system", [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            done = true;
        });
    }
    EXPECT_TRUE(done);

    // When headless each result comes in the same frame, however long the work takes.
    TestWorld world;
    for (const int milliseconds : {0, 20}) {
        bool arrived = false;
        ThreadUtil::Run("worker", [&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
            // Queued before the worker ends, and run by the same frame that has waited for it.
            ThreadUtil::RunOnMainThread([&] { arrived = true; });
        });
        world.Frame();
        EXPECT_TRUE(arrived);
    }
}

TEST(ThreadUtil, ThreadsThatEndedLeaveNoStackBehind) {
    const auto megabytes = [] {
        long pages = 0;
        std::ifstream("/proc/self/statm") >> pages;
        // The first number of statm is the address space in pages; the shift by 20 makes megabytes
        // of bytes.
        return pages * sysconf(_SC_PAGESIZE) >> 20;
    };
    TestWorld world; // without frames, as those of a window wait for no thread
    const long before = megabytes();
    for (int i = 0; i < 200; ++i) {
        std::atomic<bool> done = false;
        ThreadUtil::Run("worker", [&] { done = true; });
        while (!done) std::this_thread::yield();
    }
    // With stacks of 8 MB, 200 that nobody freed would take 1600.
    EXPECT_LT(megabytes() - before, 800);
}

TEST(WaitUntilWithTimeout, EndsByConditionOrDeadline) {
    TestWorld world;
    const auto wait = [&](float holdsAfter, double& ended, bool& timedOut) -> Routine {
        WaitUntilWithTimeout over(
            2, [&world, at = world.clock.unscaledNow + holdsAfter] { return world.clock.unscaledNow >= at; });
        co_await over.Over();
        ended = world.clock.unscaledNow;
        timedOut = over.timedOut();
    };
    for (const auto& [holdsAfter, length, late] :
         {std::tuple{0.0f, 0.0, false}, {1.0f, 1.0, false}, {3.0f, 2.0, true}}) {
        double ended = 0;
        // Starts as the wrong answer, so that a routine that never reaches its end is noticed.
        bool timedOut = !late;
        const double start = world.clock.unscaledNow;
        ThreadUtil::StartRoutine(wait(holdsAfter, ended, timedOut));
        world.RunFor(3);
        EXPECT_NEAR(ended - start, length, 0.05);
        EXPECT_EQ(timedOut, late);
    }
}

TEST(DelegateUtil, CallsEverySubscriberWhateverOneDoes) {
    TestWorld world;
    Multicast<int> event;
    int sum = 0;
    event += [&](int value) { sum += value; };
    event += [](int) { throw std::runtime_error("second"); };
    event += [&](int value) { sum += value; };
    DelegateUtil::Invoke(event, 2);
    // The subscribers before and after the failing one added 2 each.
    EXPECT_EQ(sum, 4);
    EXPECT_EQ(world.Lines(), "Exception:second|");
    DelegateUtil::InvokeOnce(event, 1);
    DelegateUtil::Invoke(event, 1);
    // InvokeOnce added 1 twice and left no subscriber behind; otherwise the last call would have
    // made it 8.
    EXPECT_EQ(sum, 6);
}
} // namespace
} // namespace Ostrevan::Shared::Utils
