// The services that the app starts with: platform, remote configuration, hang watcher.
#include "shared/TestWorld.h"
#include "shared/models/ANRWatcher.h"
#include "shared/models/FirebaseWrapper.h"
#include "shared/trackings/SharedTracking.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Models {
namespace {

// ---- Platform services ----

TEST(FirebaseWrapper, TellsEveryoneHowItEnded) {
    // The script prepares the services; answers has one digit for each Initialize call, 1 for
    // ready; state is the tracking key and the start count.
    struct Case {
        std::vector<const char*> script;
        std::string answers, state;
    };
    // Without a script the first check succeeds. With "once" only the first check finds something
    // missing, so the second one after the repair ends in Fixed. Without "once" both checks do,
    // and every caller hears 0.
    const Case cases[] = {
        {{}, "1111", "OK 1"},
        {{"platform.check once thread Missing"}, "1111", "Fixed 1"},
        {{"platform.check Missing"}, "0000", "Failed 1"},
    };
    for (const Case& it : cases) {
        TestWorld world;
        for (const char* line : it.script) services->answers.Tell(line);
        Trackings::SharedTracking::Initialize({});
        std::string answers, state;
        Trackings::SharedTracking::instance->OnFirebaseInstallState +=
            [&](const std::string& key, int count) { state = key + " " + std::to_string(count); };
        FirebaseWrapper& wrapper = *FirebaseWrapper::instance;
        const auto ask = [&] { wrapper.Initialize([&](bool ready) { answers += ready ? "1" : "0"; }); };
        for (int i = 0; i < 3; ++i) ask();
        EXPECT_TRUE(wrapper.initializing());
        EXPECT_TRUE(world.WaitFor([&] { return !answers.empty(); }));
        // The fourth call finds a final state and is answered within the call.
        ask();
        // One more frame lets the tracking routine get through.
        world.Frame();
        EXPECT_EQ(answers, it.answers);
        EXPECT_EQ(state, it.state);
        EXPECT_EQ(services->store.GetInt("FirebaseWrapper.initializeCount"), 1);
    }
}

TEST(FirebaseWrapper, KeepsEarlyLinesForTheCrashReports) {
    TestWorld world;
    // Fixes the time that the queued line must name.
    world.clock.utcAtStart = DateTime(2024, 3, 5, 10, 15, 2).ToUnix();
    FirebaseWrapper& wrapper = *FirebaseWrapper::instance;
    wrapper.EarlyInitializeLog();
    Log::Info("early");
    Log::Error("wrong");
    LogFailure([] { throw std::runtime_error("thrown"); });
    EXPECT_EQ(Count(world.Told(), "crashes."), 0);
    wrapper.Initialize({});
    world.RunFor(1);
    std::string told = world.Told();
    EXPECT_EQ(Count(told, "crashes.line early (queued at 10:15:02)|"), 1);
    EXPECT_EQ(Count(told, "crashes.line wrong\n"), 1);
    EXPECT_EQ(Count(told, "crashes.exception ErrorMessageException: wrong\n"), 1);
    EXPECT_EQ(Count(told, "crashes.exception std::runtime_error: thrown|"), 1);

    // The first passes, the second gets (REPEATED), three are dropped. After "other" the text
    // counts as new, which makes two plain lines and one repeated.
    for (int i = 0; i < 5; ++i) Log::Info("again");
    Log::Info("other");
    Log::Info("again");
    // This level is not taken from the platform log, for exceptions come by LogException.
    PlatformLog(LogLevel::Exception, "not ours");
    for (int i = 0; i < 3; ++i) {
        PlatformLog(LogLevel::Error, "Out of free touches!");
        // Breaks up the repeats, so that it is the once-only flag that stops the second and third.
        Log::Info("between");
    }
    told = world.Told();
    EXPECT_EQ(Count(told, "crashes.line again|"), 2);
    EXPECT_EQ(Count(told, "crashes.line again (REPEATED)|"), 1);
    EXPECT_EQ(Count(told, "not ours"), 0);
    EXPECT_EQ(Count(told, "crashes.line Out of free touches!"), 1);
}

TEST(FirebaseWrapper, TakesLinesOfOtherThreadsAllAlong) {
    TestWorld world;
    FirebaseWrapper& wrapper = *FirebaseWrapper::instance;
    wrapper.EarlyInitializeLog();
    wrapper.Initialize({});
    constexpr int LINES = 400; // fewer than wait for the services
    std::atomic<int> written = 0;
    // Declared after what it uses, so that it is joined before written and the world go.
    std::jthread other([&] {
        for (; written < LINES; ++written) {
            PlatformLog(LogLevel::Warning, "line " + std::to_string(written) + ".");
            // Spreads the lines out, so that they can fall both before and after the services are
            // ready.
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
    });
    world.WaitFor([&] { return written == LINES && wrapper.ready(); });
    world.RunFor(1);
    const std::string told = world.Told();
    for (int line = 0; line < LINES; ++line)
        EXPECT_EQ(Count(told, "crashes.line line " + std::to_string(line) + ".\n"), 1) << line;
}

TEST(FirebaseWrapper, EarlyLinesHaveABoundAndEndWithAFailedStart) {
    TestWorld world;
    FirebaseWrapper& wrapper = *FirebaseWrapper::instance;
    wrapper.EarlyInitializeLog();
    // Four times what the queue holds, and each text differs, so the repeat filter drops none.
    for (int i = 0; i < 2000; ++i) Log::Info(std::to_string(i));
    wrapper.Initialize({});
    world.RunFor(1);
    const std::string told = world.Told();
    EXPECT_EQ(Count(told, " (queued at "), 500);
    EXPECT_EQ(Count(told, "crashes.line 1999 "), 1); // the oldest went
}

TEST(FirebaseWrapper, LogsHowATaskEnded) {
    TestWorld world;
    std::promise<std::string> done, broken, running;
    done.set_value("fine");
    broken.set_exception(std::make_exception_ptr(std::runtime_error("no disk")));
    // The promise dies at the end of this statement without a value, which its future reports as a
    // broken promise.
    const std::shared_future<std::string> givenUp = std::promise<std::string>().get_future();
    for (const auto& task :
         {done.get_future().share(), broken.get_future().share(), givenUp, running.get_future().share()})
        FirebaseWrapper::LogTaskResult(task, "Copy");
    EXPECT_EQ(world.Lines(),
              "Info:Copy: fine|Info:Copy: Faulted - no disk|Info:Copy: Cancelled|Info:Copy: Weird state!|");
}

// ---- Remote configuration ----

struct Remote {
    TestWorld world;
    RemoteConfigBase& config = Container::instance->GetInstance<RemoteConfigBase>();

    explicit Remote(std::initializer_list<const char*> script = {}) {
        // Told before Start, for Initialize is what asks the services.
        for (const char* line : script) services->answers.Tell(line);
    }
    void Start(float seconds = 2) {
        config.Initialize();
        world.RunFor(seconds);
    }
};

TEST(RemoteConfig, TakesOverWhatTheServerDefines) {
    // Each value tries one conversion: a plain text, 4294967297 = 2^32 + 1, whose low 32 bits are
    // 1, a word where a number belongs, and a table by app version, where the entry for 1.0.0 goes
    // before "*".
    Remote remote({"values[pingUrl] https://ping", "values[adsMinFreeRam] 4294967297",
                   "values[anrWatcherTimeout] soon", "values[testGroup] B",
                   "values[trackingsLogstashSamplings] {\"1.0.0\": 10, \"*\": 1}"});
    RemoteConfigBase& config = remote.config;
    EXPECT_EQ(config.adsMinFreeRam, 128);
    EXPECT_EQ(config.applovinBannerId, "default-banner");
    EXPECT_FALSE(services->store.Has("TestRemoteConfig.pingUrl"));
    // The server does not define this field, so the local 7 must survive the start and be stored.
    config.adsBannersInterval = 7;
    remote.Start();
    EXPECT_TRUE(config.initialized());
    EXPECT_EQ(config.pingUrl, "https://ping");
    EXPECT_EQ(config.adsMinFreeRam, 1); // cut to 32 bits
    EXPECT_EQ(config.anrWatcherTimeout, 0);
    EXPECT_EQ(config.trackingsLogstashSampling, 10);
    EXPECT_EQ(Count(remote.world.Lines(), "Exception:Remote value anrWatcherTimeout is no number: soon"), 1);
    // Reads the store alone, which now also holds fields the server left at their default.
    const TestRemoteConfig next; // of the next run
    EXPECT_EQ(next.pingUrl, "https://ping");
    EXPECT_EQ(next.trackingsLogstashSampling, 10);
    EXPECT_EQ(next.adsBannersInterval, 7);
    EXPECT_EQ(services->store.GetText("TestRemoteConfig.applovinBannerId"), "default-banner");
    const std::string told = remote.world.Told();
    for (const char* property : {"android_api_level=34", "is_tablet=0", "first_app_version=", "test_group=B"})
        EXPECT_EQ(Count(told, std::string("analytics.property ") + property + "|"), 1) << property;

    config.SetUserProperty("test_group", "B");
    EXPECT_EQ(Count(remote.world.Told(), "analytics.property"), 0);
    config.Initialize();
    EXPECT_EQ(Count(remote.world.Lines(), "Error:Initialize already started!"), 1);
}

TEST(RemoteConfig, ReadsItsSampling) {
    // An entry for 2.0 does not fit version 1.0.0, and with no "*" the sampling is 1. -4000000000
    // + 4294967296 = 294967296 is what 32 bits keep. What is no object, no JSON or nested 100,000
    // deep gives 1 too.
    const std::pair<std::string, int> cases[] = {
        {R"({"*": 0})", 0},
        {R"({"2.0": 5})", 1},
        {R"({"*": -4000000000})", 294967296},
        {"[1]", 1},
        {"oops", 1},
        {R"({"*": )" + std::string(100'000, '[') + std::string(100'000, ']') + "}", 1}};
    for (const auto& [json, sampling] : cases) {
        Remote remote;
        services->answers.Tell("values[trackingsLogstashSamplings] " + json);
        remote.Start();
        EXPECT_EQ(remote.config.trackingsLogstashSampling, sampling) << json.substr(0, 30);
    }
}

TEST(RemoteConfig, TriesAgain) {
    using State = RemoteConfigBase::State;
    // Script, state one second after the start, and the second at which the next try falls due.
    // Throttling for 10 still waits 30, for 100 it waits 100. The 0 marks the case that does not
    // recover within the test.
    const std::tuple<const char*, State, float> cases[] = {
        {"values.status once pending", State::Fetch, 3},
        {"values.status once error", State::FetchRetry, 30},
        {"values.status once throttled 10", State::FetchRetry, 30},
        {"values.status once throttled 100", State::FetchRetry, 100},
        {"values.status once invalid", State::CheckFetchResult, 0},
    };
    for (const auto& [script, state, wait] : cases) {
        Remote remote({script});
        remote.Start(1);
        EXPECT_EQ(remote.config.state(), state) << script;
        // One second has gone already, so this stops one second short: for 30 it runs 28 and
        // stands at 29. The 3 seconds below then lead to 32.
        if (wait > 2) remote.world.RunFor(wait - 2);
        EXPECT_FALSE(remote.config.initialized()) << script;
        remote.world.RunFor(3);
        EXPECT_EQ(remote.config.initialized(), wait > 0) << script;
    }
}

TEST(RemoteConfig, LivesWithoutItsServer) {
    Remote remote({"platform.check Missing"});
    remote.Start();
    EXPECT_EQ(remote.config.state(), RemoteConfigBase::State::Failed);
    EXPECT_EQ(Count(remote.world.Lines(), "Error:Cannot initialize RemoteConfig - Firebase not available!"),
              1);
    EXPECT_FALSE(services->store.Has("TestRemoteConfig.pingUrl"));
    // Waiting on a config that has failed runs its full 60 seconds; the 61 below go just past it.
    Utils::ThreadUtil::StartRoutine(remote.config.WaitForInitializedCo(60));
    remote.world.RunFor(61);
    EXPECT_EQ(Count(remote.world.Lines(), "Warning:RemoteConfigModel not initialized after 60s|"), 1);
}

TEST(RemoteConfig, KnowsExpiredVersions) {
    const std::tuple<const char*, bool, int> cases[] = {{"1.1.9", true, 0}, {"1.2.0", false, 1},
                                                        {"1.3.5", true, 0}, {"1.3.5.0", false, 1},
                                                        {"1.1", true, 0},   {"beta", false, 0}};
    for (const auto& [version, expired, errors] : cases) {
        Remote remote;
        services->answers.Tell(std::string("app.version ") + version);
        remote.config.expiredVersions = "<1.2.0, =1.3.5 ,bad";
        EXPECT_EQ(remote.config.isAppVersionExpired(), expired) << version;
        EXPECT_EQ(Count(remote.world.Lines(), "Error:Invalid version in expiredVersions: bad"), errors)
            << version;
    }

    const std::string spaces(40000, ' ');
    // The app is 1.0.0 here. Blanks around the sign and the number do not matter. Items with two
    // or four numbers or with <= have no effect, though 1.0.0 is lower; an empty item is skipped,
    // and a bare version means equality.
    const std::pair<std::string, bool> items[] = {
        {spaces, false},    {spaces + "<" + spaces + "2.0.0" + spaces, true},
        {"<2.0", false},    {"<2.0.0.0", false},
        {"<=2.0.0", false}, {",1.0.0", true}};
    for (const auto& [item, expired] : items) {
        Remote remote;
        remote.config.expiredVersions = item;
        EXPECT_EQ(remote.config.isAppVersionExpired(), expired) << item.substr(0, 20);
    }
}

// ---- Hang watcher ----

TEST(ANRWatcher, RunsOnlyWhereTheServerWantsIt) {
    struct Case {
        int timeout, delay;
        const char* script;
        const char* told;
        const char* line;
    };
    // A timeout of 0 ends before the watcher is touched, and a delay of 0 is told as 300. With
    // "once no" the watcher runs after the start and gets configured; with "no" it stays away, so
    // only the start is told. Without the Java class nothing is told.
    const Case cases[] = {
        {0, 0, "hangs.running yes", "", "Info:ANRWatcher: Not running as timeout is 0|"},
        {10, 0, "hangs.running yes", "hangs.configured 10 300|",
         "Info:ANRWatcher: Reconfigured with 10, 300|"},
        {10, 20, "hangs.running once no", "hangs.started |hangs.configured 10 20|",
         "Info:ANRWatcher: No instance yet - initializing now|"},
        {10, 20, "hangs.running no", "hangs.started |",
         "Info:ANRWatcher: No instance yet - initializing now|"},
        {10, 20, "hangs.installed no", "", "Warning:ANRWatcher: Java class not found!|"},
    };
    for (const Case& it : cases) {
        Remote remote({it.script});
        remote.config.anrWatcherTimeout = it.timeout;
        remote.config.anrWatcherDelayBetweenRestarts = it.delay;
        ANRWatcher::instance->ForceANR();
        EXPECT_EQ(remote.world.Lines(), "Warning:ANRWatcher: Not running|");
        ANRWatcher::instance->Initialize();
        EXPECT_EQ(remote.world.Told(), it.told) << it.line;
        EXPECT_EQ(Count(remote.world.Lines(), it.line), 1) << it.line;
    }
}
} // namespace
} // namespace Ostrevan::Shared::Models
