/*
 * Drives the hub and its trackers in a simulated world and checks what they send, store and log.
 * Events mostly enter through the Track methods of SharedTracking, the Metrics tracker turns them
 * into requests, and Sent lets frames pass and cuts the JSON bodies out of what the world was
 * told. The session tests call SessionTracking directly and move the clock by pausing. The remote
 * configuration decides whether an event also names the user, so tests that compare whole events
 * set the sampling to 0 first.
 */
#include "runtime/object/Describe.h"
#include "shared/TestWorld.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/trackings/SharedLogstashTracking.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/trackings/TrackingPrivacy.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Trackings {
namespace {
constexpr const char* ADDRESS = "https://metrics.test/brisolas";

struct Metrics : SharedLogstashTracking {
    // MakeTracking passes no arguments, so the address has to be fixed here.
    Metrics() : SharedLogstashTracking(ADDRESS) {}
    using SharedLogstashTracking::GetFields, SharedLogstashTracking::Track;
};

// Answers each request in the next frame and gives the bodies that were sent since the last time.
std::string Sent(TestWorld& world) {
    // Requests go out one at a time, so a queue needs several frames to empty; the fullest one
    // here has 12.
    for (int i = 0; i < 40; ++i) world.Frame();
    std::string bodies, told = world.Told();
    // Each cut runs from the first '{' after the marker to the first '|' after it, so a test event
    // must not contain a '|' itself.
    for (auto at = told.find("http.sent "); at != told.npos; at = told.find("http.sent ", at + 1))
        bodies += told.substr(told.find('{', at), told.find('|', at) - told.find('{', at)) + "\n";
    return bodies;
}

TEST(SharedTracking, StartsItsTrackersOnce) {
    TestWorld world;
    SharedTracking::instance->TrackShare(); // nobody listens yet
    EXPECT_FALSE(SharedTracking::initialized());
    // Static, because a local class cannot capture a variable. It outlives the test, hence the
    // reset on the next line.
    static int made;
    made = 0;
    struct Failing : ITracking {
        bool trackIfSandboxBroken() const override { return true; }
        void Initialize() override {
            ++made;
            throw std::runtime_error("no tracker");
        }
    };
    struct NotWhenBroken : Failing {
        bool trackIfSandboxBroken() const override { return false; }
    };
    services->answers.Tell("app.sandbox broken");
    for (int i = 0; i < 2; ++i)
        SharedTracking::Initialize(
            {MakeTracking<Failing>, MakeTracking<NotWhenBroken>, MakeTracking<SessionTracking>});
    // NotWhenBroken is made but not started, and the second Initialize returns before its loop, so
    // only Failing counts, and only once.
    EXPECT_EQ(made, 1);
    // It stands behind the tracker that throws, which proves that the loop went on.
    EXPECT_NE(*SessionTracking::instance, nullptr);
    EXPECT_EQ(Count(world.Lines(), "Exception:no tracker"), 1);
}

TEST(TrackingPrivacy, IsAskedOnceARun) {
    TestWorld world;
    TrackingPrivacy& privacy = *TrackingPrivacy::instance;
    EXPECT_FALSE(privacy.trackingAuthorized);
    // The routine never suspends, so it is over by the time StartRoutine returns.
    EXPECT_FALSE(Utils::ThreadUtil::StartRoutine(privacy.RequestTrackingAuthorizationCo()).IsRunning());
    EXPECT_TRUE(privacy.trackingAuthorized);
    EXPECT_THROW(privacy.RequestTrackingAuthorizationCo().Step(), std::logic_error);
}

// ---- Sessions ----

struct Life {
    // Members are destroyed in reverse order, so the world closes while the session is still there
    // to hear of it.
    SessionTracking session; // first, since closing the world is its last pause
    TestWorld world;
    int started = 0;

    explicit Life(DateTime now = {2024, 3, 5, 23, 0}, int zoneMinutes = 0) {
        // Sets the start back by the time that has already run, so that the clock reads `now` at
        // this moment. The clock runs in seconds and the start is in microseconds: after 2.5
        // seconds, 2500000 are taken off.
        world.clock.utcAtStart = now.ToUnix() - std::int64_t(world.clock.unscaledNow * 1e6);
        world.clock.zoneOffsetMinutes = zoneMinutes;
        SharedTracking::instance->OnStartSession += [this] { ++started; };
    }
    void Pause(double seconds) {
        session.OnApplicationPause(true);
        // A single long frame stands for the whole time in the background.
        world.Frame(float(seconds));
        session.OnApplicationPause(false);
    }
};

TEST(SessionTracking, AShortPauseBelongsToTheSession) {
    Life life;
    life.session.Initialize();
    EXPECT_EQ(life.started, 1);
    EXPECT_EQ(life.session.sessionsCount(), 1);
    EXPECT_EQ(life.session.totalDaysActive(), 1);
    EXPECT_EQ(life.session.activeDaysInARow(), 1);
    life.session.ActivateNoAdsInSession();

    const DateTime start = life.session.sessionStartedAt();
    life.Pause(120);
    EXPECT_EQ(life.started, 1);
    // The start moves along by the length of the pause, so that time in the background does not
    // count towards the session.
    EXPECT_NEAR(life.session.sessionStartedAt() - start, 120, 0.1);
    EXPECT_NEAR(life.session.pausedSecondsSinceStartup(), 120, 0.1);
    EXPECT_TRUE(life.session.noAdsInSession());

    life.Pause(301);
    EXPECT_EQ(life.started, 2);
    // A new session but no new day: 23:00 plus 421 seconds of pauses is 23:07:01.
    EXPECT_EQ(life.session.totalDaysActive(), 1);
    EXPECT_FALSE(life.session.noAdsInSession());
    EXPECT_THROW(life.session.Initialize(), std::logic_error);
}

TEST(SessionTracking, CountsCalendarDaysOfTheDevice) {
    Life life({2024, 3, 5, 21, 0}, 120); // an hour before midnight there
    life.session.Initialize();
    // Pause in seconds, then the expected totals. On the device it is 23:00, so 3700 seconds lead
    // to 00:01:40 on March 6, while in UTC it would still be March 5. One more day gives the 7th,
    // and 301 seconds stay within it. Three days lead to the 10th: one more active day, but the
    // row starts again at 1. The 11th continues it.
    const std::tuple<double, int, int> steps[] = {
        {3700, 2, 2}, {86400, 3, 3}, {301, 3, 3}, {3 * 86400, 4, 1}, {86400, 5, 2}};
    for (const auto& [pause, total, inARow] : steps) {
        life.Pause(pause);
        EXPECT_EQ(life.session.totalDaysActive(), total);
        EXPECT_EQ(life.session.activeDaysInARow(), inARow);
    }
}

TEST(SessionTracking, CountersStopAtTheLargestNumber) {
    constexpr int most = std::numeric_limits<int>::max();
    Life life;
    // Life begins on March 5, so all three counters are due to go up, and one more than the
    // largest int would overflow.
    services->store.SetText("SessionTracking.sessionStartedAt", "2024-03-04 12:00:00Z"); // yesterday
    for (const std::string counter : {"sessionsCount", "totalDaysActive", "activeDaysInARow"})
        services->store.SetInt("SessionTracking." + counter, most);
    life.session.Initialize();
    EXPECT_EQ(life.session.sessionsCount(), most);
    EXPECT_EQ(life.session.totalDaysActive(), most);
    EXPECT_EQ(life.session.activeDaysInARow(), most);
}

TEST(SessionTracking, ClosingTheAppIsAPauseAndACrashIsNot) {
    // The process id keeps test runs at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("sessions" + std::to_string(getpid()));
    const auto run = [&](DateTime now, bool crash) {
        Life life(now);
        // Swapped in before Initialize, so that the session finds the counters that the run before
        // left in the file.
        services->store = Store(folder / "store");
        life.session.Initialize();
        if (crash) services->store = Store(); // nothing more reaches the file
        return life.session.sessionsCount();
    };
    EXPECT_EQ(run({2024, 3, 5, 12, 0, 0}, false), 1);
    EXPECT_EQ(run({2024, 3, 5, 12, 4, 0}, true), 1);
    // One minute after a crash a second session begins, while four minutes after an orderly close
    // the first one went on.
    EXPECT_EQ(run({2024, 3, 5, 12, 5, 0}, false), 2);
    std::filesystem::remove_all(folder);
}

// ---- Metrics ----

TEST(Metrics, WritesEventsInOrder) {
    TestWorld world;
    // With 0 no event says who it was, so the texts below are complete and can be compared as a
    // whole.
    Models::Container::instance->GetInstance<Models::RemoteConfigBase>().trackingsLogstashSampling = 0;
    SharedTracking::Initialize({MakeTracking<Metrics>});
    SharedTracking& hub = *SharedTracking::instance;
    hub.TrackStartConsent(true);
    hub.TrackAdLoaded("applovin", "interstitial", "GameFinished", 12.5f, 0.1f);
    hub.TrackBannerAdImpressions("applovin", "InGame", 3, 0.005);
    hub.TrackFirebaseInstallState("OK", 1);
    // Sent from another thread, since Track must cope with that, and joined so that the order
    // stays fixed.
    std::thread([&] { hub.TrackToastShow("Chess", "\"hint\"\n\xFF", 2); }).join();
    // A field cannot hold a bool, so the consent arrives as 1, and 0.1f arrives as 0.1. The byte
    // FF becomes U+FFFD, in UTF-8 EF BF BD; it has a literal of its own because escapes do not
    // work in raw strings.
    EXPECT_EQ(Sent(world),
              R"({"action":"start_consent","env":"live","os":"Android","att_authorized":1}
{"action":"ad_loaded","env":"live","os":"Android","network":"applovin","ad_type":"interstitial","placement":"GameFinished","time_since_startup":12.5,"load_duration":0.1}
{"action":"banner_ad_impressions","env":"live","os":"Android","network":"applovin","impressions":3,"placement":"InGame","revenue":0.005}
{"action":"firebase_install_state","env":"live","os":"Android","state":"OK","initialze_count":1}
{"action":"toast_show","env":"live","os":"Android","level_name":"Chess","toast_key":"\"hint\"\n)"
              "\xEF\xBF\xBD"
              R"(","total_shows":2}
)");
}

TEST(Metrics, SayWhoItWasForASampleOnly) {
    SessionTracking session;
    EXPECT_EQ(StableHash("abc"), 1099313834);
    // Unsigned, so that the product wraps around where an int would overflow; the cast then keeps
    // the same 32 bits.
    EXPECT_EQ(StableHash(""), std::int32_t(5381u + 5381u * 1566083941u));
    // In UTF-16 these two share the first unit and differ only in the second, so a hash that
    // dropped the second would find them equal.
    EXPECT_NE(StableHash("\xF0\x9F\x98\x80"), StableHash("\xF0\x9F\x98\x81")); // letters beyond 16 bits

    TestWorld world;
    services->store.SetText("Analytics.userId", "abc");
    auto& config = Models::Container::instance->GetInstance<Models::RemoteConfigBase>();
    SharedTracking::Initialize({MakeTracking<Metrics>});
    const std::string who = R"("os_v":"Linux","user":"abc","v":"1.0.0")";
    // An event names the user if the sampling divides the hash of the user id. That of "abc",
    // 1099313834, is even and leaves 4 when divided by 5, so 1, 2 and -2 take it in and 5 does
    // not. 0 takes in nobody.
    for (const auto& [sampling, sampled] :
         {std::pair{0, false}, {1, true}, {2, true}, {-2, true}, {5, false}}) {
        config.trackingsLogstashSampling = sampling;
        SharedTracking::instance->TrackShare();
        const std::string sent = Sent(world);
        EXPECT_EQ(Count(sent, R"("action":"share")"), 1);
        EXPECT_EQ(Count(sent, who), sampled) << sampling;
        EXPECT_EQ(Count(sent, "test_group"), 0);
    }
    config.trackingsLogstashSampling = -1; // the smallest hash cannot be divided by it in 32 bits
    config.testGroup = "B";
    // Starting the session sends an event of its own, which is the one checked here and the first
    // to carry the session's numbers.
    session.Initialize();
    EXPECT_EQ(Count(Sent(world),
                    R"("sampling":-1,"test_group":"B",)" + who + R"(,"sessions_count":1,"session_time":)"),
              1);
}

TEST(Metrics, DropTheOldestThatWait) {
    TestWorld world;
    Models::Container::instance->GetInstance<Models::RemoteConfigBase>().trackingsLogstashSampling = 0;
    SharedTracking::Initialize({MakeTracking<Metrics>});
    // Sixteen ratings before any frame passes: 0 goes out at once and occupies the line, 1 to 15
    // have to wait. Only eleven places are there, so 1 to 4 give way and 5 to 15 stay, which makes
    // 12 with the 0.
    for (int stars = 0; stars <= 15; ++stars) SharedTracking::instance->TrackRating(stars);
    const std::string sent = Sent(world);
    EXPECT_EQ(Count(sent, "rating"), 12);
    for (const auto& [stars, count] : {std::pair{0, 1}, {1, 0}, {4, 0}, {5, 1}, {15, 1}})
        EXPECT_EQ(Count(sent, "\"stars\":" + std::to_string(stars) + "}"), count) << stars;
}

TEST(Metrics, AnEventThatFailsIsToldAsAnException) {
    struct Failing : Metrics {
        bool hasFailed = false;
        void PopulateFields(TrackingFields&) override {
            // Fails on the first call only. The share event is lost, its exception goes to the
            // platform log, and the event made from that passes here without trouble.
            if (!std::exchange(hasFailed, true)) throw std::runtime_error("no fields");
        }
    };
    TestWorld world;
    SharedTracking::Initialize({MakeTracking<Failing>});
    SharedTracking::instance->TrackShare();
    const std::string sent = Sent(world);
    EXPECT_EQ(Count(sent, "\"action\""), 1);
    EXPECT_EQ(Count(sent, R"("action":"Exception","env":"live","os":"Android","stack":"no fields\n)"), 1);
}

TEST(Metrics, ErrorsBecomeEventsAndTheirOwnFailuresDoNot) {
    struct Failing : Metrics {
        void PopulateFields(TrackingFields&) override { throw std::runtime_error("no fields"); }
    };
    for (const bool fails : {false, true}) {
        TestWorld world;
        Models::Container::instance->GetInstance<Models::RemoteConfigBase>().trackingsLogstashSampling = 0;
        SharedTracking::Initialize({fails ? MakeTracking<Failing> : MakeTracking<Metrics>});
        Log::Warning("w");
        Log::Error("e");
        LogFailure([] { throw std::runtime_error("x"); });
        PlatformLog(LogLevel::Error, "straight");
        const std::string sent = Sent(world);
        // The warning is no event; the other three are.
        EXPECT_EQ(Count(sent, "\"action\""), fails ? 0 : 3);
        EXPECT_EQ(Count(sent, R"("action":"Error","env":"live","os":"Android","stack":"e\n)"), !fails);
        EXPECT_EQ(Count(sent, R"("action":"Exception","env":"live","os":"Android","stack":"x\n)"), !fails);
        // One exception for each of the three events and no more: if these exceptions became
        // events too, each would fail in turn and log the next, without end.
        EXPECT_EQ(Count(world.Lines(), "Exception:no fields"), fails ? 3 : 0);
    }
}
} // namespace
} // namespace Ostrevan::Shared::Trackings
