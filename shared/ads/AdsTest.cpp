/*
 * Checks the freeze around full-screen adverts, the Applovin mediation, banners and consent, in
 * worlds whose time passes only when a test lets it. Stage puts a hand-driven advert behind
 * AdsManager, while Mediation starts the Applovin classes over services that answer from scripted
 * lines. A test usually tells the answers, lets time run with RunFor and compares what callbacks,
 * tracking events and logs have gathered. Lines, Told and Events hand over what has come in since
 * they were last asked, so a call whose result is ignored just clears the slate. Order matters: an
 * answer has to be told before the code under test asks for it.
 */
#include "runtime/draw/Camera.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/Sounds.h"
#include "shared/TestWorld.h"
#include "shared/ads/AdsManager.h"
#include "shared/ads/IABTCFUtil.h"
#include "shared/ads/UMPManager.h"
#include "shared/ads/applovin/ApplovinAmazon.h"
#include "shared/ads/applovin/ApplovinBanner.h"
#include "shared/ads/applovin/ApplovinFullScreenAds.h"
#include "shared/ads/applovin/ApplovinWrapper.h"
#include "shared/trackings/SharedTracking.h"
#include "shared/utils/ScreenUtil.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

namespace Ostrevan::Shared::Ads {
namespace {
using namespace Applovin;

// ---- The facade, over an advert that does what a test wants ----

struct FakeAd : IFullScreenAd {
    // Kept so that a test decides when the advert ends, with what result and how often; it stays
    // empty until the advert has really been started.
    ShowCallback shown;
    bool fails = false, isReady = true;

    bool blocksLoading() const override { return false; }
    bool showing() const override { return false; }
    void Initialize() override {}
    void Show(const std::string&, ShowCallback callback) override {
        // Throws before the callback is stored, so an advert that fails this way tells no result
        // of its own.
        if (fails) throw std::runtime_error("no show");
        shown = std::move(callback);
    }
    bool IsReady(const std::string&) const override { return isReady; }
    void TrackNotReady(const std::string&) override {}
};

struct Stage : TestWorld {
    Camera& camera = Object::Create("Camera").Add<Camera>();
    Camera& off = Object::Create("Off").Add<Camera>();
    // The instance belongs to the world that the base class has just set up, so the members can
    // rely on it.
    AdsManager& ads = *AdsManager::instance;
    // Handed to the manager's unique_ptr in the constructor, which owns it from then on; the
    // reference is for the tests.
    FakeAd& interstitial = *new FakeAd;
    std::string answers;

    Stage() {
        ads.interstitial.reset(&interstitial);
        // One camera is off beforehand and the clock runs at half speed, so a restore that
        // switches everything on or sets the scale to 1 is caught.
        off.SetEnabled(false);
        clock.scale = 0.5f;
    }
    void Show() { ads.ShowInterstitial("GameFinished", Answer()); }
    ShowCallback Answer() {
        return [this](bool success, const std::string& info) {
            // Also notes whether the game was still frozen when the answer came: "yes frozen; "
            // against "yes; ".
            answers += (success ? "yes" : "no") + info + (IsFrozen() ? " frozen; " : "; ");
        };
    }
    // Takes the state from the main camera and checks that sound, clock and the other camera agree
    // with it, so each call is a test of its own.
    bool IsFrozen() const {
        const bool frozen = !camera.IsEnabled();
        EXPECT_EQ(sounds->isPaused, frozen);
        EXPECT_EQ(clock.scale, frozen ? 0 : 0.5f);
        EXPECT_FALSE(off.IsEnabled());
        return frozen;
    }
};

TEST(AdsManager, FreezesTheGameAroundAnAdvert) {
    Stage stage;
    stage.Show();
    EXPECT_TRUE(stage.IsFrozen());
    // PRE_AD_DELAY is 0.1 seconds, so the game is frozen but the advert not yet started. The 0.15
    // seconds below carry it past that point.
    EXPECT_FALSE(stage.interstitial.shown);
    stage.RunFor(0.15f);
    stage.Show(); // while the first one is on screen
    // The second show is refused on the spot, with no time passing, and the freeze of the first
    // one holds.
    EXPECT_EQ(stage.answers, "noAdsManager graphics already disabled! frozen; ");
    stage.answers.clear();
    stage.interstitial.shown(true, "");
    // The advert is over, but the game returns only after POST_AD_DELAY.
    EXPECT_TRUE(stage.IsFrozen());
    stage.RunFor(0.15f);
    EXPECT_EQ(stage.answers, "yes; ");
    EXPECT_FALSE(stage.IsFrozen());
}

TEST(AdsManager, TheFirstResultOfAnAdvertCounts) {
    Stage stage;
    stage.Show();
    stage.RunFor(0.15f);
    // Taken out of the fake, so that this first callback can be called again after the next advert
    // has stored its own.
    const ShowCallback first = std::exchange(stage.interstitial.shown, {});
    first(true, "");
    first(false, "again");
    stage.RunFor(0.15f);
    EXPECT_EQ(stage.answers, "yes; ");

    stage.Show();
    stage.RunFor(0.15f);
    // The first request is over already, so its late result must neither clear graphicsDisabled_
    // nor end the second advert's freeze.
    first(true, "late"); // the next one is on screen
    stage.RunFor(0.15f);
    EXPECT_TRUE(stage.IsFrozen());
    stage.interstitial.shown(true, "");
    stage.RunFor(0.15f);
    EXPECT_EQ(stage.answers, "yes; yes; ");
    EXPECT_FALSE(stage.IsFrozen());
}

TEST(AdsManager, ASecondAdvertRightAfterTheFirstTakesOverItsFreeze) {
    Stage stage;
    stage.Show();
    stage.RunFor(0.15f);
    std::exchange(stage.interstitial.shown, {})(true, "");
    // Half of POST_AD_DELAY: a new show is accepted again, but the old freeze is still there and
    // gets held on.
    stage.RunFor(0.05f);
    stage.Show();
    stage.RunFor(0.15f);
    // The first answer falls due 0.05 seconds into this run. It arrives although the game stays
    // frozen for the second advert.
    EXPECT_EQ(stage.answers, "yes frozen; ");
    EXPECT_TRUE(stage.IsFrozen());
    stage.interstitial.shown(true, "");
    stage.RunFor(0.15f);
    EXPECT_EQ(stage.answers, "yes frozen; yes; ");
    // Also proves the clock's scale: had the second advert noted what it found, the game would
    // come back at 0 instead of 0.5.
    EXPECT_FALSE(stage.IsFrozen());
}

TEST(AdsManager, AFailingShowGivesTheGameBackFirst) {
    Stage stage;
    stage.interstitial.fails = true;
    stage.Show();
    stage.RunFor(0.15f);
    // "no" followed by the exception's text "no show". The missing " frozen" shows that the game
    // was given back before the callback was called.
    EXPECT_EQ(stage.answers, "nono show; ");
    stage.interstitial.fails = false;
    stage.ads.ShowInterstitial("GameFinished", {});
    stage.RunFor(0.15f);
    // The freeze still refers to this camera. Release has to skip it to get as far as the clock,
    // which it restores after the components.
    stage.camera.object.Destroy(); // during the advert
    stage.interstitial.shown(false, "");
    stage.RunFor(0.15f);
    EXPECT_EQ(stage.clock.scale, 0.5f);
}

TEST(AdsManager, AnswersWhereThereIsNothingToShow) {
    Stage stage;
    stage.interstitial.isReady = false;
    stage.Show();
    stage.ads.ShowRewardedAd("Extra", stage.Answer());
    stage.ads.SetRewardedAdInterstitialFallbackPlacement("GameFinished");
    // The same call as before, but now a fallback is set whose interstitial isn't ready either,
    // which gives the third message.
    stage.ads.ShowRewardedAd("Extra", stage.Answer());
    EXPECT_EQ(stage.answers, "noInterstital not available; noRewarded Ad not available; "
                             "noNeither Rewarded Ad nor Interstitial Fallback available; ");
    stage.interstitial.isReady = true;
    stage.answers.clear();
    // There is no rewarded ad at all in this world; the ready interstitial alone makes the
    // placement count as ready.
    EXPECT_TRUE(stage.ads.IsRewardedAdReady("Extra"));
    stage.ads.ShowRewardedAd("Extra", stage.Answer());
    stage.RunFor(0.15f);
    stage.interstitial.shown(true, "");
    stage.RunFor(0.15f);
    EXPECT_EQ(stage.answers, "yes; ");

    stage.Lines();
    stage.ads.ShowBanner("InGame");
    // An unsupported provider leaves the banner null and throws nothing; it is just logged.
    stage.ads.Initialize(AdsManager::Provider::AdMob);
    EXPECT_EQ(stage.Lines(), "Warning:AdsManager.ShowBanner(InGame) - not showing, as banner null!|"
                             "Error:Unsupported ad provider: AdMob|");
    // The fake never calls NotifyAdShow, so the list stays empty although an advert was shown.
    EXPECT_EQ(stage.ads.DumpLastShownAds(), "Last shown ads:");
    EXPECT_THROW(AdsManager::ComputeLocalBannerHeight(nullptr, 1), std::invalid_argument);
}

// ---- The mediation ----

// Passes on that the app sleeps, as the main view does.
class Sleeper : public Component {
public:
    void OnAppPaused(bool paused) override {
        Trackings::SharedTracking::instance->TrackApplicationPause(paused);
    }
};
DESCRIBE(Sleeper, Component) {}

struct Mediation : TestWorld {
    AdsManager& ads = *AdsManager::instance;
    std::string events;

    explicit Mediation(std::initializer_list<const char*> script = {}) {
        // Told before the service starts at the end of the constructor, so the script can also
        // cover the start itself.
        for (const char* line : script) services->answers.Tell(line);
        *ApplovinInterstitial::adUnitsByPlacement = {{"GameFinished", "unit-i"}};
        *ApplovinRewardedAd::adUnitsByPlacement = {{"Extra", "unit-r"}};
        *ApplovinBanner::adUnitsByPlacement = {{"InGame", "unit-b"}, {"Empty", ""}};
        *ApplovinAmazonBanner::slotIdsByPlacement = {{"InGame", "slot"}};
        ApplovinAmazonWrapper::appId = "00000000-0000-0000-0000-000000000000";
        auto& hub = *Trackings::SharedTracking::instance;
        hub.OnAdRequest += [this](auto&, auto& type, auto&) { events += "request " + type + "; "; };
        hub.OnAdLoaded +=
            [this](auto&, auto& type, auto&, float, float) { events += "loaded " + type + "; "; };
        hub.OnAdImpression += [this](auto&, auto& type, auto&, double revenue) {
            // Revenue in thousandths, to keep the text short: 0.002 becomes "seen interstitial 2;
            // ".
            events += "seen " + type + " " + std::to_string(int(revenue * 1000)) + "; ";
        };
        // Without it no pause of the app reaches the tracking, and the code that waits for an
        // advert's pause would miss it.
        Object::Create("Sleeper").Add<Sleeper>();
        // The adverts are made only when the wrapper calls back, so a test has to let some time
        // run before it can use them.
        ApplovinWrapper::instance->Initialize([this] { ads.Initialize(AdsManager::Provider::Applovin); });
    }
    std::string Events() { return std::exchange(events, {}); }
};

TEST(Applovin, LoadsAndShowsAnInterstitial) {
    Mediation world({"adverts.load[unit-i] thread ok", "adverts.revenue 0.002", "adverts.close after 3 ok"});
    world.RunFor(1);
    // Initialize finds a banner and throws inside LogFailure, so the first adverts stay and no
    // second pair of requests turns up below.
    world.ads.Initialize(AdsManager::Provider::Applovin); // once more, which changes nothing
    world.RunFor(7);
    EXPECT_TRUE(ApplovinWrapper::instance->ready());
    // Both formats ask, but the script answers for unit-i alone, so the rewarded ad is never told
    // as loaded.
    EXPECT_EQ(world.Events(), "request interstitial; request rewarded; loaded interstitial; ");
    ASSERT_TRUE(world.ads.IsInterstitialReady("GameFinished"));
    int answers = 0;
    // One success makes 1; a second answer would make 2, and a failure would add 100.
    world.ads.ShowInterstitial("GameFinished",
                               [&](bool success, const std::string&) { answers += success ? 1 : 100; });
    world.RunFor(2);
    // The advert closes after 3 seconds, so nothing may be answered after 2; the 4 seconds that
    // follow are enough.
    EXPECT_EQ(answers, 0);
    world.RunFor(4);
    EXPECT_EQ(answers, 1);
    // Just the first 20 characters, the length of this one event, because further events may
    // follow it.
    EXPECT_EQ(world.Events().substr(0, 20), "seen interstitial 2;");
    EXPECT_EQ(world.ads.DumpLastShownAds(), "Last shown ads:\n\nInterstitial: stand-in id: 1");
    EXPECT_EQ(Count(world.Lines(), "Error:"), 0);
    EXPECT_EQ(Count(world.Told(), "analytics.event ad_impression"), 1);
}

TEST(Applovin, DatesWhatItIsToldAfterASleep) {
    for (const char* display : {"adverts.display after 3 ok", "adverts.display after 3 thread ok"}) {
        Mediation world({"adverts.load[unit-i] ok", display});
        float opened = 0;
        Trackings::SharedTracking::instance->OnAdOpenDelay +=
            [&](auto&, auto&, auto&, float seconds) { opened = seconds; };
        world.RunFor(8);
        world.ads.ShowInterstitial("GameFinished", {});
        world.RunFor(1);
        world.SetPaused(true);
        // The advert is told as displayed after 3 seconds, which fall into the sleep.
        world.Sleep(50);
        world.SetPaused(false);
        world.RunFor(1);
        // 1 second awake and 50 asleep make 51: the sleep counts in full. The tolerance leaves
        // room for the delay before the advert and for single frames.
        EXPECT_NEAR(opened, 51, 0.2f) << display;
    }
}

TEST(Applovin, LoadsOnAfterAShowThatThrew) {
    // The word "once" limits the failure to the first show, so the second round needs a newly
    // loaded advert and gets "yes".
    Mediation world({"adverts.load[unit-i] ok", "adverts.show once fail broken"});
    std::string answers;
    for (int round = 0; round < 2; ++round) {
        world.RunFor(20);
        world.ads.ShowInterstitial(
            "GameFinished", [&](bool success, const std::string&) { answers += success ? "yes " : "no "; });
    }
    world.RunFor(1);
    EXPECT_EQ(answers, "no yes ");
    EXPECT_EQ(Count(world.Lines(), "Error:"), 0);
}

TEST(Applovin, ARewardHasToBeEarned) {
    // The result follows the reward and not the end: an advert that is never told as closed still
    // pays, while one closed without a reward does not.
    for (const auto& [script, success] : {std::pair{"adverts.reward yes", true},
                                          {"adverts.reward no", false},
                                          {"adverts.close never", true}, // nor is the end told
                                          {"adverts.display fail broken", false}}) {
        Mediation world({"adverts.load[unit-r] ok", script});
        world.RunFor(8);
        std::string answer;
        world.ads.ShowRewardedAd("Extra",
                                 [&](bool earned, const std::string&) { answer += earned ? "yes" : "no"; });
        world.RunFor(1);
        // Tells the app that it is in front again, as when somebody leaves the advert. Where no
        // end is told, the answer has to come in the 6 seconds after this.
        world.SetPaused(false);
        world.RunFor(6);
        EXPECT_EQ(answer, success ? "yes" : "no") << script;
        // These words are part of the watchdog's complaint about a pause that never came, so no
        // such complaint may be logged.
        EXPECT_EQ(Count(world.Lines(), "application pause"), 0);
    }
}

TEST(Applovin, GivesUpAnAdvertWhoseEndIsNotTold) {
    for (const char* script :
         {"adverts.display once never", "adverts.close once never", "adverts.close once after 20 ok"}) {
        Mediation world({"adverts.load[unit-i] ok", script});
        std::string answers;
        const auto show = [&] {
            world.ads.ShowInterstitial(
                "GameFinished", [&](bool success, const std::string&) { answers += success ? "yes" : "no"; });
        };
        world.RunFor(8);
        show();
        world.RunFor(4);
        world.SetPaused(false); // people leave the advert's empty screen
        world.RunFor(4);
        // The comparison gives the expected scale itself: 1 for the advert that was never
        // displayed, which is given up within 4 seconds of the return, and 0 for the two without
        // an end, which are still waited for.
        EXPECT_EQ(world.clock.scale, script == std::string("adverts.display once never")) << script;
        // Two more seconds, six since the return, and the others are given up as well.
        world.RunFor(2);
        EXPECT_EQ(answers, "no") << script;
        EXPECT_EQ(world.clock.scale, 1) << script;

        // A late end is not taken for that of the next advert.
        world.RunFor(8);
        // In the third case the old end comes about 20 seconds after the first show. The second
        // show starts at about 18 and is displayed at about 22, so the late end falls in between
        // and must not answer it.
        services->answers.Tell("adverts.display after 4 ok");
        show();
        world.RunFor(3.5f);
        EXPECT_EQ(answers, "no") << script;
        // Now 5 seconds into the second advert and past its display, so its own end can be told.
        world.RunFor(1.5f);
        EXPECT_EQ(answers, "noyes") << script;
    }
}

TEST(Applovin, WaitsForAnAdvertInTheAppsOwnWindow) {
    // The seconds count from the show. An end after 40 is still accepted; without one the wait
    // runs out between 69 and 71.
    for (const auto& [close, seconds, expected] :
         {std::tuple{"after 40 ok", 41, "yes"}, {"never", 69, ""}, {"never", 71, "no"}}) {
        Mediation world({"adverts.load[unit-i] ok"});
        services->answers.Tell(std::string("adverts.close ") + close);
        // With the Sleeper gone the world's own pauses no longer reach the tracking, as for an
        // advert that doesn't leave the app's window.
        world.Find<Sleeper>()->object.DestroyNow(); // no pause is told
        world.RunFor(8);
        std::string answer;
        world.ads.ShowInterstitial(
            "GameFinished", [&](bool success, const std::string&) { answer = success ? "yes" : "no"; });
        world.RunFor(10);
        // Leaving and coming back must not be taken for the end of the advert; it goes on waiting
        // for far longer than the few seconds of the test above.
        for (const bool isAway : {true, false}) // somebody followed its link
            Trackings::SharedTracking::instance->TrackApplicationPause(isAway);
        // Ten seconds have run already, so 69 leaves 59.
        world.RunFor(float(seconds - 10));
        EXPECT_EQ(answer, expected) << close << " " << seconds;
    }
}

TEST(Applovin, WaitsLongerAfterEachFailure) {
    Mediation world({"adverts.load fail no fill"});
    std::vector<int> waits;
    double last = 0;
    Trackings::SharedTracking::instance->OnAdRequest += [&](auto&, const std::string& type, auto&) {
        if (type != "interstitial") return;
        // Rounded to tens, since loads are looked for once a second and start a little late: 10.9
        // seconds count as 10. The first request has nothing before it and just sets the time.
        if (last) waits.push_back(int(std::lround((world.clock.unscaledNow - last) / 10)) * 10);
        last = world.clock.unscaledNow;
    };
    world.RunFor(1400, 0.1f);
    // The interval starts at 5 and doubles before the first retry, giving 10, 20, 40, 80 and 160;
    // 320 is cut to MAX_LOAD_INTERVAL. These eight add up to 1210 seconds, and a ninth would go
    // beyond the 1400.
    EXPECT_EQ(waits, (std::vector{10, 20, 40, 80, 160, 300, 300, 300}));

    services->answers.Tell("device.network none");
    world.Events();
    // More than twice the longest wait, so a retry falls due in this time, yet without a network
    // none may be made.
    world.RunFor(700, 0.1f);
    EXPECT_EQ(world.Events(), "");
}

TEST(Applovin, KeepsTheServiceInStep) {
    // Pairs a system version with the adapter expected to get the extra setting; an empty name
    // means that none is sent. A version that can't be read is handled like 22.
    for (const auto& [sdk, extra] :
         {std::pair{"fail", "Moloco"}, {"22", "Moloco"}, {"28", ""}, {"29", "GoogleAdManager"}}) {
        Mediation world;
        // A failure needs a text of its own, which the plain numbers must not get.
        services->answers.Tell(std::string("device.sdk ") + sdk +
                               (std::string(sdk) == "fail" ? " unknown" : ""));
        world.RunFor(1);
        const std::string told = world.Told();
        // The test for a first character turns the name into the expected count: 1 if there is
        // one, 0 if it is empty.
        EXPECT_EQ(Count(told, "adverts.extra x4R1e="), *extra != 0) << sdk;
        EXPECT_EQ(Count(told, std::string("adapters.") + extra + "MediationAdapter"), *extra != 0) << sdk;
        EXPECT_EQ(Count(told, "adverts.consent no"), 1);

        // Adverts are mute below 0.1, so 0.1 itself changes nothing and 0.09 mutes. Repeating the
        // same state, or the same consent, sends nothing more.
        world.ads.volume = 0.1f;
        ApplovinWrapper::instance->UpdateVolume();
        world.ads.volume = 0.09f;
        ApplovinWrapper::instance->UpdateVolume();
        ApplovinWrapper::instance->UpdateVolume();
        ApplovinWrapper::instance->UpdateUserConsent();
        EXPECT_EQ(world.Told(), "adverts.muted yes|");
        // With this status umpApplies is true, as a consent test below checks; even a changed
        // setting is then not passed on.
        services->answers.Tell("consent.status obtained");
        Models::User::instance->SetTargetedAds(true);
        ApplovinWrapper::instance->UpdateUserConsent();
        EXPECT_EQ(world.Told(), "");
    }
}

TEST(Applovin, AFailedStartLeavesTheAppWithoutAdverts) {
    Mediation world({"adverts.start fail"});
    world.RunFor(20);
    EXPECT_FALSE(ApplovinWrapper::instance->ready());
    // The network is there, so the failure is final: one error in 20 seconds and no retry.
    EXPECT_EQ(Count(world.Lines(), "Error:ApplovinWrapper failed to initialize"), 1);
}

TEST(Applovin, StartsOnceThereIsANetwork) {
    Mediation world({"device.network none", "adverts.start fail offline"});
    world.RunFor(25);
    // Offline, a failed start is put off rather than given up, and it logs no error.
    EXPECT_TRUE(ApplovinWrapper::instance->retryingInitialize());
    EXPECT_EQ(Count(world.Lines(), "Error:"), 0);
    // The network comes back before the start is allowed to succeed; the next retry then goes all
    // the way to a loaded banner.
    for (const char* line : {"device.network mobile", "adverts.start ok"}) services->answers.Tell(line);
    world.RunFor(15);
    EXPECT_TRUE(world.ads.ReadyToShowBanner("InGame"));
}

TEST(Applovin, MissesThePauseOfAnAdvert) {
    Mediation world;
    world.RunFor(1);
    world.Lines();
    ApplovinWrapper& wrapper = *ApplovinWrapper::instance;
    int lost = 0;
    const Callback<void()> onLost = [&lost] { ++lost; };
    wrapper.StartApplicationPauseWatchdog(5, "One", onLost);
    // Starting a watchdog replaces the one before it. In the 6 seconds below "One" would have run
    // out too, yet there is one complaint and one call of onLost.
    wrapper.StartApplicationPauseWatchdog(1, "Two", onLost);
    world.RunFor(6);
    EXPECT_EQ(
        Count(world.Lines(), "Error:ApplovinWrapper application pause for Two did not happen after 1.0s"), 1);
    EXPECT_EQ(lost, 1);
    wrapper.StartApplicationPauseWatchdog(5, "Three", onLost);
    // A pause within the time calls the watchdog off, so "Three" stays silent.
    Trackings::SharedTracking::instance->TrackApplicationPause(true);
    world.RunFor(6);
    EXPECT_EQ(Count(world.Lines(), "Error:"), 0);

    for (const bool pauses : {false, true}) {
        wrapper.StartApplicationPauseWatchdog(1, "Four");
        // The app is back before the second is over, but that it paused at all is enough. Without
        // the pause, `!pauses` expects one error.
        for (const bool isAway : {true, false})
            if (pauses) Trackings::SharedTracking::instance->TrackApplicationPause(isAway);
        world.RunFor(3);
        EXPECT_EQ(Count(world.Lines(), "Error:"), !pauses);
    }
}

// ---- Banners ----

struct Strip {
    std::vector<float> heights;
    void OnHeight(float height) { heights.push_back(height); }
};

TEST(ApplovinBanner, TellsItsHeight) {
    Mediation world({"adverts.banner 50", "adverts.density 3", "device.insets 0 0 0 20", "bids.request bid"});
    Strip strip;
    AdsManager& ads = world.ads;
    // No time has passed and AdsManager has no banner yet, so it drops the listener instead of
    // keeping it.
    ads.AddBannerHeightListener("InGame", {&strip, &Strip::OnHeight}); // too early: forgotten
    world.RunFor(4);
    const std::string told = world.Told();
    EXPECT_EQ(Count(told, "bids.network applovin"), 1);
    EXPECT_EQ(Count(told, "adverts.banner-extra unit-b amazon_ad_response=bid"), 1);
    EXPECT_FALSE(ads.ReadyToShowBanner("Empty"));
    ASSERT_TRUE(ads.ReadyToShowBanner("InGame"));
    ads.AddBannerHeightListener("InGame", {&strip, &Strip::OnHeight});
    ads.ShowBanner("InGame");
    EXPECT_TRUE(ads.IsBannerActive("InGame"));
    world.RunFor(2);
    // 50 units at density 3 make 150 pixels, and the bottom inset of 20 brings them to 170. The
    // zeros come before that height is known, the first one as soon as the listener is added. Had
    // the early listener been kept, there would be more entries.
    EXPECT_EQ(strip.heights, (std::vector<float>{0, 0, 170}));
    ads.RemoveBannerHeightListener("InGame", {&strip, &Strip::OnHeight});
    ads.HideBanner("InGame");
    // With the listener still in place this would bring a fourth height, 90 * 3 + 20 = 290. The
    // count of 3 shows that the removal found it by object and method.
    services->answers.Tell("adverts.banner 90");
    ads.ShowBanner("InGame");
    world.RunFor(2);
    EXPECT_EQ(strip.heights.size(), 3u);
    ads.HideBanner("InGame");
    world.Told();
    world.RunFor(6);
    EXPECT_GE(Count(world.Told(), "adverts.banner-hidden unit-b"), 1);
}

TEST(ApplovinBanner, NoFailureReachesTheGame) {
    for (const char* script : {"adverts.banner fail broken", "adverts.banner 1e30", "adverts.banner -1e30",
                               "adverts.density fail broken", "adverts.revenue nothing"}) {
        // The good height is told first, so the cases about density and revenue still have a
        // banner of 50 to work with.
        Mediation world({"adverts.banner 50", script});
        Strip strip;
        world.RunFor(4);
        world.Lines();
        world.ads.AddBannerHeightListener("InGame", {&strip, &Strip::OnHeight});
        world.ads.ShowBanner("InGame");
        world.RunFor(2);
        EXPECT_GE(Count(world.Lines(), "Exception:"), 1) << script;
        // The maximum needs at least one entry, and the listener gets one the moment it is added.
        // Absurd heights must not get through.
        EXPECT_LE(std::ranges::max(strip.heights), 50) << script;
        world.ads.HideBanner("InGame");
        EXPECT_FALSE(world.ads.IsBannerActive("InGame")) << script;
    }
}

TEST(ApplovinBanner, CountsWhatItEarns) {
    // The process number keeps test runs that go on at the same time out of each other's store.
    const auto folder = std::filesystem::temp_directory_path() / ("banner" + std::to_string(getpid()));
    Mediation world({"adverts.banner 50"});
    // Replaced before time runs, so that the banner's counts go into this file.
    services->store = Store(folder / "store");
    world.RunFor(4);
    for (const char* revenue : {"0.002", "0.003"}) {
        services->answers.Tell(std::string("adverts.revenue ") + revenue);
        world.ads.ShowBanner("InGame");
    }
    // Opens the same path a second time, with no time run in between, so it sees just what has
    // really been written by now: 2 impressions and 0.002 + 0.003.
    const Store saved(folder / "store"); // at once
    EXPECT_EQ(saved.GetInt("ApplovinBanner.AdHolder.unit-b.impressions"), 2);
    EXPECT_EQ(saved.GetText("ApplovinBanner.AdHolder.unit-b.revenue"), "0.005");
    int tracked = 0;
    Trackings::SharedTracking::instance->OnBannerAdImpressions +=
        [&](auto&, auto&, int count, double) { tracked += count; };
    world.ads.TrackBannerImpressions();
    // The first call reports both impressions and clears the counter, so the second one adds
    // nothing and the sum stays 2.
    world.ads.TrackBannerImpressions();
    EXPECT_EQ(tracked, 2);
    EXPECT_EQ(services->store.GetInt("ApplovinBanner.AdHolder.unit-b.impressions"), 0);
    std::filesystem::remove_all(folder);
}

// ---- Consent ----

TEST(Consent, ReadsPurposes) {
    using P = Admob::IABTCFUtil::PurposeConsent;
    const auto has = [](std::vector<P> purposes) { return Admob::IABTCFUtil::hasConsentsOrNotSet(purposes); };
    TestWorld world;
    // Nothing has been stored yet, which counts as consent.
    EXPECT_TRUE(has({P::SELECT_BASIC_ADS}));
    // In the TCF the nth digit stands for purpose n, so 1 to 3 are granted and 4 is refused.
    // Purpose 10 lies beyond the four digits: the answer is no, and the one exception below is
    // logged.
    services->store.SetText("IABTCF_PurposeConsents", "1110");
    EXPECT_TRUE(has({P::SELECT_BASIC_ADS, P::CREATE_PERSONALIZED_ADS_PROFILE}));
    EXPECT_FALSE(has({P::SELECT_BASIC_ADS, P::SELECT_PERSONALIZED_ADS}));
    EXPECT_FALSE(has({P::DEVELOP_AND_IMPROVE_PRODUCTS}));
    EXPECT_EQ(Count(world.Lines(), "Exception:"), 1);
}

TEST(Consent, GoesThroughItsStages) {
    struct Case {
        const char* script;
        float seconds;
        std::string stages;
        const char* line;
        // Used by the rows that leave it out; the status decides how long the form may stay open.
        const char* status = "not-required";
    };
    // The pairs close in on the time limits. An update is waited for between 9 and 11 seconds, and
    // when it comes at 12 it adds no further stage. A form is given up by 11 seconds unless the
    // status is "required"; then it may stay for 290 but not for 301.
    const Case cases[] = {
        {"consent.form ok", 1, "ump_update ump_load_and_show ", "Info:UMPManager: ConsentInformation shown|"},
        {"consent.update fail offline", 1, "ump_update ", "Error:offline|"},
        {"consent.update never", 9, "", ""},
        {"consent.update never", 11, "ump_update ",
         "Error:UMPManager: ConsentInformation.Update not returned or error|"},
        {"consent.update after 12 thread ok", 20, "ump_update ",
         "Error:UMPManager: ConsentInformation.Update not returned or error|"},
        {"consent.form never", 11, "ump_update ump_load_and_show ",
         "Error:UMPManager: The end of the consent"},
        {"consent.form never", 11, "ump_update ump_load_and_show ",
         "Error:UMPManager: The end of the consent", "obtained"},
        {"consent.form never", 290, "ump_update ", "", "required"}, // a person may be reading it
        {"consent.form never", 301, "ump_update ump_load_and_show ",
         "Error:UMPManager: The end of the consent", "required"},
    };
    for (const Case& it : cases) {
        TestWorld world;
        services->answers.Tell(it.script);
        services->answers.Tell(std::string("consent.status ") + it.status);
        std::string stages;
        const auto routine = Utils::ThreadUtil::StartRoutine(AdMob::UMPManager::instance->ShowOnStartCo(
            [&](const std::string& stage, bool) { stages += stage + " "; }));
        world.RunFor(it.seconds);
        EXPECT_EQ(stages, it.stages) << it.script;
        // An empty line in the table means that the routine is still waiting and has logged
        // nothing.
        EXPECT_EQ(routine.IsRunning(), *it.line == 0) << it.script;
        EXPECT_EQ(Count(world.Lines(), it.line), *it.line != 0) << it.script;
    }
}

TEST(Consent, KnowsWhetherItApplies) {
    // The two questions are not opposites: for "unknown" both are answered no. A status that can't
    // be read counts as not required.
    for (const auto& [status, notRequired, applies] : {std::tuple{"obtained", false, true},
                                                       {"required", false, true},
                                                       {"not-required", true, false},
                                                       {"unknown", false, false},
                                                       {"fail no platform", true, false}}) {
        TestWorld world;
        services->answers.Tell(std::string("consent.status ") + status);
        EXPECT_EQ(AdMob::UMPManager::instance->consentNotRequired(), notRequired) << status;
        EXPECT_EQ(AdMob::UMPManager::instance->umpApplies(), applies) << status;
    }
}

TEST(ScreenUtil, RoundsTheRefreshRate) {
    // 59.5 and 60.5 both give 60, so halves go to the even number. A rate of 0 or one that can't
    // be read falls back to 60.
    for (const auto& [rate, rounded] :
         {std::pair{"119.88", 120}, {"59.5", 60}, {"60.5", 60}, {"0", 60}, {"fail no display", 60}}) {
        TestWorld world;
        services->answers.Tell(std::string("device.refresh-rate ") + rate);
        EXPECT_EQ(Utils::ScreenUtil::refreshRate(), rounded) << rate;
    }
}
} // namespace
} // namespace Ostrevan::Shared::Ads
