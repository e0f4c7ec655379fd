/*
 * Drives the app's whole start in a test world whose services answer by a script, and checks what
 * people are asked, how long they wait and what the log says. A Start sets up the script and its
 * listeners before it loads the loader's template. Run then steps through frames, taps through the
 * consent popups and gathers the log until loading is finished. The tests compare the texts
 * gathered on the way, in which a bar closes each entry.
 */
#include "popups/PopupManager.h"
#include "runtime/content/Templates.h"
#include "runtime/drive/Reach.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/Deployment.h"
#include "shared/TestWorld.h"
#include "shared/ads/AdsManager.h"
#include "shared/trackings/SharedTracking.h"
#include "shell/consent/TargetedAdsPopupView.h"
#include "shell/consent/WelcomePopupView.h"
#include "shell/loader/BrisolasRemoteConfig.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace Ostrevan::Shared;
using Models::User;
using Ostrevan::Brisolas::Popups::TargetedAdsPopupView;
using Ostrevan::Brisolas::Popups::WelcomePopupView;
using Views::PopupManager;
using Views::PopupView;

namespace {
// As a base that stands before World it is built earlier and destroyed later, so the handlers
// still have a string to write to while the world is taken down. Start's own members are gone by
// then.
struct Announced {
    std::string events;
};

// The app from its first scene on, with somebody who answers what it asks.
class Start : public WrittenDown, public Announced, public World {
public:
    std::string asked; // popups that came up, by their initials
    std::string log;
    const char* answer = "Accept"; // to targeted adverts
    int taps = 2;                  // on Continue

    // The order matters: answers, store and handlers have to be in place before the template is
    // copied at the end, or the loader could ask or announce something too early.
    explicit Start(const std::vector<std::string>& script = {}, const std::string& storeFile = {}) {
        services->answers.Listen([this](const std::string& question, const std::string& text) {
            Add(told_, question + " " + text + "|");
        });
        // Lines that begin with "address " are meant for the deployment's setting, and the 8 cuts
        // off that word and its space. The others go to the scripted services.
        for (const std::string& line : script)
            if (line.starts_with("address "))
                Deployment::instance->countryAddress = line.substr(8);
            else
                services->answers.Tell(line);
        if (!storeFile.empty()) services->store = Store(storeFile);
        Trackings::SharedTracking& hub = *Trackings::SharedTracking::instance;
        hub.OnStartConsent +=
            [this](bool may) { events += may ? "start_consent yes|" : "start_consent no|"; };
        hub.OnTargetedAdsOnInstall += [this](bool may) { events += may ? "targeted yes|" : "targeted no|"; };
        templates->Load("Loader")->Copy();
    }

    // The place is worked out once, before the first tap. Later taps land on the same spot even if
    // the popup has gone and something else is there.
    void Tap(PopupView& popup, const char* path, int times = 1, Vec2 offset = {}) {
        const Vec2 place = ScreenPoint(*popup.object.Find(path), offset);
        for (; times > 0; --times) {
            input->Press(1, place);
            // A frame after each press and each release lets the interface see them apart, so one
            // tap takes two frames.
            Frame(SECONDS);
            input->Release(1);
            Frame(SECONDS);
        }
    }

    // Answers the popups at once. Gives the seconds that people waited for the home screen, or -1.
    float Run() {
        float waited = 0;
        // Gives up after 3600 rounds, a minute at 60 frames a second.
        for (int frame = 0; frame < 60 * 60; ++frame) {
            Frame(SECONDS);
            log += Lines();
            if (log.find("LoadCo finished") != log.npos) return waited;
            PopupView* popup = PopupManager::instance->topmostPopupView();
            // Time counts as waiting when there is no popup to answer or the screen is guarded.
            // The frames that Tap uses are not counted.
            if (!popup || IsScreenGuarded()) {
                waited += SECONDS;
                continue;
            }
            // The first letter is enough to tell them apart: W for the welcome, T for targeted
            // adverts.
            asked += popup->popupName()[0];
            if (dynamic_cast<WelcomePopupView*>(popup)) Tap(*popup, "Panel/Continue", taps, {130, 0});
            if (dynamic_cast<TargetedAdsPopupView*>(popup))
                Tap(*popup, (std::string("Panel/") + answer).c_str());
        }
        return -1;
    }

    static constexpr float SECONDS = 1.0f / 60;
};

// Warnings and worse, but for those of a slow stage.
std::string Complaints(const std::string& log) {
    std::string complaints;
    for (std::size_t from = 0; from < log.size();) {
        // Without a closing bar find gives npos, and the smaller value then takes the rest of the
        // text.
        const std::size_t end = std::min(log.find('|', from), log.size());
        const std::string line = log.substr(from, end - from);
        // "Info:a|Warning:b|" gives "Warning:b" and a line break.
        if (!line.starts_with("Info:") && !line.starts_with("Warning:NoteTime")) complaints += line + "\n";
        from = end + 1;
    }
    return complaints;
}
} // namespace

// Each case scripts one kind of trouble and says how much longer the start may take than an
// untroubled one. Limits that follow one another add up: remote values that never come cost 10
// seconds and adverts that never start cost 12, so a platform that never answers costs 22. Without
// a network the first limit is 5, which makes 15 together with the 10 for the consent update.
TEST(Loader, WaitsForServicesNoLongerThanTheyAreWorth) {
    const struct {
        std::vector<std::string> script;
        float seconds;    // beyond what a start takes anyway
        const char* line; // in the log
        bool complains = false;
    } cases[] = {
        {{}, 0, "Firebase/RemoteConfig ready"},
        {{"platform.check thread after 3 Available", "values.fetch thread ok", "adverts.start thread ok"},
         3,
         "Firebase/RemoteConfig ready"},
        // Adverts wait for the platform, too.
        {{"platform.check never"}, 10 + 12, "Firebase/RemoteConfig waiting timeout", true},
        {{"device.network none", "platform.check never", "consent.ads no"}, 5, "waiting timeout"},
        {{"platform.check Missing", "platform.fix fail no"}, 0, "Failed wating for Firebase", true},
        {{"values.fetch never"}, 10, "Firebase/RemoteConfig waiting timeout"},
        {{"values.status error"}, 0, "Firebase/RemoteConfig retrying - stop waiting"},
        {{"values.status error", "adverts.start never"}, 12, "Applovin not initialized in time!", true},
        {{"consent.update never"}, 10, "ConsentInformation.Update not returned or error", true},
        {{"consent.update after 12 ok"}, 10, "ConsentInformation.Update not returned or error", true},
        {{"consent.ads no"}, 0, "User did not consent to showing ads - Ads disabled!"},
        {{"consent.ads fail broken"}, 0, "Consent canRequestAds because of exception!", true},
        {{"consent.purposes 1101111"}, 0, "GDPR consent not given: Skip requesting ATT"},
        {{"notifications.permission fail broken"}, 0, "NoteTime - request_local_notif_permission", true},
        {{"adverts.start never"}, 12, "Applovin not initialized in time!", true},
        {{"adverts.start fail broken"}, 12, "ApplovinWrapper failed to initialize", true},
        // Without a network adverts start later.
        {{"device.network none", "values.status error", "consent.update fail offline",
          "adverts.start fail offline"},
         0,
         "will skip initializing now as offline",
         true},
        {{"device.network none", "values.fetch never", "consent.update never", "adverts.start never"},
         5 + 10,
         "will skip initializing now as offline",
         true},
        {{"device.model Vivo 1906"}, 0, "Applovin init not allowed"},
        {{"device.insets fail refused"}, 0, "The device does not tell: device.insets: refused", true},
        {{"address http://country", "http never"}, 10, "NoteTime - wait_for_country_code"},
        {{"address http://country", "http after 3 200 DE"}, 3, "Detected country DE"},
    };
    // Set by the first case, the one with an empty script, so that case has to stay at the top of
    // the table.
    float usual = 0;
    for (const auto& [script, seconds, line, complains] : cases) {
        Start start(script);
        const float waited = start.Run();
        const std::string name = script.empty() ? "all is well" : script.back();
        if (script.empty()) usual = waited;
        EXPECT_TRUE(start.asked.starts_with("W")) << name;
        // The tolerance of 0.3 s is 18 frames.
        EXPECT_NEAR(waited, usual + seconds, 0.3f) << name;
        EXPECT_NE(start.log.find(line), start.log.npos) << name << "\n" << start.log;
        // Checked both ways: a case not marked as complaining must leave no warnings but those of
        // slow stages.
        EXPECT_EQ(!Complaints(start.log).empty(), complains) << name << "\n" << Complaints(start.log);
    }
}

// Two starts share one store file, and the second has to find the answers of the first. The
// process id in the name keeps test runs side by side from sharing it.
TEST(Loader, AsksOnceAndRemembers) {
    const std::string file = testing::TempDir() + "loader-preferences" + std::to_string(getpid());
    {
        // The block ends the first world before another one starts.
        Start first({"device.country CH"}, file);
        first.answer = "Reject";
        // 24 taps of two frames are 0.8 s. They go on after the welcome has been answered, and the
        // checks below make sure that none of them accepts the adverts in its place.
        first.taps = 24; // nearly a second long, where Accept is to come
        first.Run();
        EXPECT_EQ(first.asked, "WT");
        EXPECT_TRUE(User::instance->startConsentGiven() && User::instance->hasChosenTargetedAds());
        EXPECT_FALSE(User::instance->targetedAds());
        EXPECT_EQ(User::instance->firstAppVersion(), "1.0.0");
        EXPECT_EQ(first.events, "start_consent yes|targeted no|");
        EXPECT_TRUE(Ads::AdsManager::instance->disableBannersAndInterstitials); // nobody was asked for stars
        EXPECT_EQ(Complaints(first.log), "");
    }
    // Without a store file nothing is carried over from one country to the next.
    const auto answered = [&](const char* country) {
        Start start({std::string("device.country ") + country});
        start.Run();
        return start.asked + (User::instance->targetedAds() ? " yes " : " no ") + start.events;
    };
    EXPECT_EQ(answered("BR"), "WT yes start_consent yes|targeted yes|");
    // Here the app's own question about adverts does not come up and no choice is announced, yet
    // targetedAds() says yes.
    EXPECT_EQ(answered("DE"), "W yes start_consent yes|");

    {
        Start second({"device.country CH"}, file);
        EXPECT_LT(second.Run(), 0.5f);
        // Neither a popup nor an event: what was remembered is not announced again.
        EXPECT_EQ(second.asked + second.events, "");
        EXPECT_EQ(Count(second.Told(), "http.sent"), 0); // no setting names a host
        EXPECT_EQ(&*Ostrevan::Brisolas::Loader::BrisolasRemoteConfig::instance,
                  &Models::Container::instance->GetInstance<Models::RemoteConfigBase>());
    }
    // The store's companion files go too. Removing one that does not exist is no error.
    for (const char* ending : {"", ".before", ".lock"}) std::filesystem::remove(file + ending);
}

// Opens both links of the welcome text in turn and expects the page's German title each time, with
// the welcome still open at the end.
TEST(Loader, WelcomeLeadsToTermsAndPrivacy) {
    Start start({"device.language de"});
    start.RunFor(3);
    PopupManager& popups = **PopupManager::instance;
    Label& text = *popups.topmostPopupView()->object.Find("Panel/Text")->Get<Label>();
    // An assertion, because the loop below takes links 0 and 1 by index.
    ASSERT_EQ(text.Layout().Links().size(), 2u);
    for (const auto& [link, title] : {std::pair(0, "Nutzungsbedingungen"), {1, "Datenschutz"}}) {
        // The place comes from the laid-out text, so it follows the length and line breaks of the
        // translation.
        input->Press(1, ScreenPoint(text.object, text.Layout().Links()[link].area.Center()));
        start.Frame(Start::SECONDS);
        input->Release(1);
        start.RunFor(0.5f);
        // Stops here if the page did not open, since the lookups below would search the wrong
        // popup.
        ASSERT_EQ(popups.openPopupNames().back(), "WebViewPopupView");
        Object& panel = *popups.topmostPopupView()->object.Find("Safe/Panel");
        EXPECT_EQ(panel.Find("Title")->Get<Label>()->text, title);
        // Closed again so that the next round can reach the welcome text beneath.
        start.Tap(*popups.topmostPopupView(), "Safe/Panel/Close");
        start.RunFor(0.5f);
    }
    EXPECT_EQ(popups.openPopupNames(), std::vector<std::string>{"WelcomePopupView"});
}

// Two fingers go down in the same frame, one on a link and one on Continue, and are lifted with no
// frame between. The finger that was first decides: either the page opens over the welcome, or the
// next question takes its place, but not both.
TEST(Loader, OfTwoFingersLiftedFromWelcomeAtOnceOneCounts) {
    for (const bool linkIsFirst : {true, false}) {
        Start start({"device.country CH"});
        start.RunFor(3);
        const PopupManager& popups = **PopupManager::instance;
        const Object& welcome = popups.topmostPopupView()->object;
        Label& text = *welcome.Find("Panel/Text")->Get<Label>();
        Vec2 fingers[] = {ScreenPoint(text.object, text.Layout().Links()[0].area.Center()),
                          ScreenPoint(*welcome.Find("Panel/Continue"))};
        // Swapping the places changes which target gets finger 0, the one pressed and released
        // first.
        if (!linkIsFirst) std::swap(fingers[0], fingers[1]);
        for (const int finger : {0, 1}) input->Press(finger, fingers[finger]);
        start.Frame(Start::SECONDS);
        for (const int finger : {0, 1}) input->Release(finger);
        start.RunFor(3);
        EXPECT_EQ(popups.openPopupNames(),
                  linkIsFirst ? std::vector<std::string>({"WelcomePopupView", "WebViewPopupView"})
                              : std::vector<std::string>({"TargetedAdsPopupView"}));
    }
}
