/*
 * Drives the rating popups and the web page popup through simulated touches and checks what the
 * player and the outside world would notice. Begin builds a fresh world with a popup manager and a
 * scene, and must run before anything else in a test, because the other helpers work on what it
 * sets up. Tests then open a popup, let simulated time pass, tap objects found by path, and
 * compare the popup's state, the rating model and the log of messages that Told returns.
 */
#include "popups/PopupManager.h"
#include "runtime/content/Templates.h"
#include "runtime/draw/Drawing.h"
#include "runtime/input/Input.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/ScreenPoint.h"
#include "runtime/web/HtmlPage.h"
#include "shared/TestWorld.h"
#include "shared/ads/AdsManager.h"
#include "shared/models/RateApp.h"
#include "shell/rate/RateAppPopupView.h"
#include "shell/rate/RateAppV5PopupView.h"
#include "shell/web/TermsHyperlinkHandler.h"
#include "shell/web/WebViewPopupView.h"

#include <gtest/gtest.h>

using namespace Ostrevan::Shared;
using Ostrevan::Brisolas::Loader::WebViewPopup::WebViewPopupView;
using Ostrevan::Brisolas::Popups::TermsHyperlinkHandler;
using Popups::RateAppPopupView;
using Popups::RateAppV5PopupView;

namespace {
// Stands in for the rating model and says yes whatever the base class would decide; rated and
// disliked still come from the base.
struct TestRateApp : Models::RateApp {
    bool ShouldAskNow() const override { return true; }
};

// The app's own popups, touched as players do. POPUP_SHEET=FOLDER keeps pictures for the eye.
class PopupScreens : public testing::Test {
protected:
    void Begin(int width = 1080, int height = 2340, const std::string& language = "en") {
        // Assignment alone would construct the new world while the old one was still alive.
        world.reset(); // one lives at a time
        world = std::make_unique<TestWorld>();
        // Registered before any template is loaded, so that popups created below find this model.
        Models::Container::instance->RegisterSingleton<Models::RateApp, TestRateApp>();
        services->answers.Tell("device.language " + language);
        drawing->SetScreenSize(width, height);
        templates->Load("PopupManager")->Copy();
        manager = &**Views::PopupManager::instance;
        manager->Initialize();
        templates->AddText(
            "Scene", "{object: Scene, Canvas: {}, PopupsContainer: {}, TermsHyperlinkHandler: {}, children: "
                     "[{Element: "
                     "{anchor: fill}, Shape: {color: '#5B6CFF'}}, {include: WebView}, {include: RateApp}, "
                     "{include: RateAppV5}]}");
        scene = &templates->Load("Scene")->Copy();
        // One frame runs before the test touches the freshly copied scene.
        world->Frame();
    }
    static void Shoot(const std::string& name) {
        if (const char* folder = std::getenv("POPUP_SHEET"))
            drawing->Shot().Save(std::string(folder) + "/" + name + ".png");
    }
    // A tap uses up 0.15 seconds of simulated time, 0.1 held and 0.05 after release, which tests
    // with exact timing must count in.
    void Tap(Vec2 point) {
        input->Press(1, point);
        world->RunFor(0.1f);
        input->Release(1);
        world->RunFor(0.05f);
    }
    void Tap(Views::PopupView& popup, const char* path) { Tap(ScreenPoint(*popup.object.Find(path))); }

    std::unique_ptr<TestWorld> world;
    // Begin sets this and scene anew, so pointers and references taken before another Begin must
    // not be used after it.
    Views::PopupManager* manager = nullptr;
    Object* scene = nullptr;
};
} // namespace

TEST_F(PopupScreens, StarsAreAnAnswerOnce) {
    const struct {
        int stars;
        float seconds; // until the popup closes
        bool rated, disliked;
    } answers[] = {{1, 1.3f, false, true},
                   {2, 1.15f, false, true},
                   {3, 1, false, true},
                   {4, 1, false, false},
                   {5, 1.15f, true, false}};
    // Each answer gets its own world, otherwise rated or disliked from one round would carry over
    // into the next.
    for (const auto& [stars, seconds, rated, disliked] : answers) {
        Begin();
        Ads::AdsManager::instance->disableBannersAndInterstitials = true;
        RateAppPopupView& popup = manager->OpenPopup<RateAppPopupView>();
        world->RunFor(0.5f);
        // The flag was set to true before opening, so this shows that opening the popup clears it.
        EXPECT_FALSE(Ads::AdsManager::instance->disableBannersAndInterstitials);
        if (stars == 1) Shoot("RateApp");
        // Set only once the popup has opened; from here on its closing must not depend on the
        // scaled game clock.
        world->clock.scale = 0; // an advert may have stopped the game
        const std::string slot = "Panel/Stars/Star" + std::to_string(stars);
        Tap(popup, slot.c_str());
        // With five stars given first, accepting this three as well would turn disliked true and
        // fail the check below.
        Tap(popup, "Panel/Stars/Star3"); // too late
        // The second tap has already used 0.15 seconds and the first 0.05 after its release. For
        // one star, 1.3 - 0.25 = 1.05 more makes 1.25 seconds since that release, just before
        // closing; the next 0.2 makes 1.45, just after.
        world->RunFor(seconds - 0.25f);
        EXPECT_TRUE(popup.isOpen()) << stars;
        world->RunFor(0.2f);
        EXPECT_FALSE(popup.isOpen()) << stars;
        EXPECT_EQ(Models::RateApp::instance->rated, rated) << stars;
        EXPECT_EQ(Models::RateApp::instance->disliked, disliked) << stars;
        // The bool serves as a number: one store link when rated, none otherwise.
        EXPECT_EQ(Count(world->Told(), "links.opened market://"), rated) << stars;
        EXPECT_EQ(popup.GetFullStar(5).LocalScale().x, stars == 5 ? 1 : 0) << stars;
    }
}

TEST_F(PopupScreens, FiveStarsLeadToTheStoreAndFewerAway) {
    Begin(1200, 1600, "de");
    RateAppV5PopupView& popup = manager->OpenPopup<RateAppV5PopupView>();
    world->RunFor(0.5f);
    Shoot("RateAppV5");
    Tap(popup, "Panel/OneToFour");
    // One expectation covers three things: the popup has closed, and neither rated nor disliked
    // was set.
    EXPECT_FALSE(popup.isOpen() || Models::RateApp::instance->rated || Models::RateApp::instance->disliked);
    world->RunFor(0.5f);
    manager->OpenPopup<RateAppV5PopupView>();
    world->RunFor(0.5f);
    // Discards earlier messages, so that the count below covers only the tap on Five.
    world->Told();
    Tap(popup, "Panel/Five");
    EXPECT_TRUE(!popup.isOpen() && Models::RateApp::instance->rated);
    EXPECT_EQ(Count(world->Told(), "links.opened market://"), 1);
}

TEST_F(PopupScreens, PagesLeadOnlyToSafePlaces) {
    Begin(1080, 2340, "it");
    // Looks the page up afresh at each call, since it is gone after closing and another appears
    // with the next link.
    const auto page = [&] { return world->Find<HtmlPage>(); };
    TermsHyperlinkHandler& links = *scene->Get<TermsHyperlinkHandler>();
    EXPECT_THROW(links.OnLinkIDClick("x"), std::invalid_argument);
    links.OnLinkIDClick("p");
    world->RunFor(0.5f);
    WebViewPopupView& popup = *manager->GetPopupView<WebViewPopupView>();
    EXPECT_NE(page()->html.find("<title>Privacy</title>"), std::string::npos);
    EXPECT_NE(page()->html.find("lang=\"it\""), std::string::npos);
    Shoot("WebView");
    Tap(popup, "Safe/Panel/Close");
    world->RunFor(0.5f);
    EXPECT_FALSE(page());

    links.OnLinkIDClick("t");
    world->RunFor(0.5f);
    EXPECT_EQ(popup.object.Find("Safe/Panel/Title")->Get<Label>()->text, "Termini di utilizzo");
    // The flag tells whether a tap may open the address. The https address with a space and $(
    // shows that the scheme alone does not decide.
    const std::pair<const char*, bool> addresses[] = {{"https://example.org/a?b=c", true},
                                                      {"mailto:a@example.org", true},
                                                      {"market://details?id=a.b", true},
                                                      {"file:///etc/passwd", false},
                                                      {"javascript:alert(1)", false},
                                                      {"intent://x#Intent;end", false},
                                                      {"https://example.org/$(reboot) x", false},
                                                      {"/etc/passwd", false}};
    for (const auto& [address, isSafe] : addresses) {
        page()->html = std::string("<a href=\"") + address + "\">A link to somewhere else</a>";
        world->RunFor(0.05f); // the page finds its new height
        world->Told();
        const Vec2 size = page()->object.Get<Element>()->Size();
        // The offset counts from the page's middle to a spot near its top left corner, where the
        // link's text starts. A page of 1000 by 200 gives (-440, 75).
        Tap(ScreenPoint(page()->object, {60 - size.x / 2, size.y / 2 - 25}));
        // The whole log is compared, so a refused address must leave no message at all.
        EXPECT_EQ(world->Told(), isSafe ? std::string("links.opened ") + address + "|" : "") << address;
    }
}
