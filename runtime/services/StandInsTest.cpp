/*
 * Checks the services that stand in for real ones, first alone through a fixture, then inside
 * whole worlds. A test tells `answers` lines of script, calls a service, and moves time on with
 * `Update` or the world's frames; callbacks append to a list that is then compared in order.
 * Answers given through callbacks come with a step of time, not inside the call, so such a step
 * must lie between asking and checking. The world tests also look at what ends with a world and at
 * which pages are shown.
 */
#include "runtime/services/StandIns.h"
#include "runtime/services/Answers.h"
#include "runtime/services/WorldServices.h"
#include "runtime/web/HtmlPage.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

class StandInsTest : public testing::Test {
protected:
    // Stands before `services`, which refers to it, and so is destroyed after them. The same holds
    // for `heard`, which the sleep hook writes to.
    Answers answers;
    std::vector<std::string> heard;
    Services services =
        MakeStandIns(answers, {.sleep = [this](bool asleep) { heard.push_back(asleep ? "sleep" : "wake"); }});
};

TEST_F(StandInsTest, AnswersAsTheScriptSays) {
    const auto here = std::this_thread::get_id();
    const auto ask = [&](const char* name) {
        // The callback runs after `ask` has returned, so it takes `name` and `here` by value. The
        // pointer stays good because the names are literals.
        services.bannerBids->Request(name, 320, 50,
                                     [&heard = heard, name, here](bool ok, const std::string& text) {
                                         const bool elsewhere = std::this_thread::get_id() != here;
                                         heard.push_back(std::string(name) + (ok ? " yes " : " no ") + text +
                                                         (elsewhere ? " elsewhere" : ""));
                                     });
    };
    // The two spaces in `a  bid` must come through unchanged. The `fail` of the next line has no
    // text and is heard as `refused`.
    answers.Tell("bids.request[late] after 2 a  bid");
    answers.Tell("bids.request[thread] after 1 thread fail ");
    answers.Tell("bids.request[never] never");
    answers.Tell("bids.request[once] lasting");
    // Lines with `once` are used up in the order they were told, before the lasting one, though
    // that was told first: three requests give first, second, lasting.
    answers.Tell("bids.request[once] once first");
    answers.Tell("bids.request[once] once fail second");
    for (const char* name : {"late", "thread", "never", "once", "once", "once", "usual"}) ask(name);
    EXPECT_TRUE(heard.empty()) << "an answer came inside the call";

    answers.Update(0.5);
    EXPECT_EQ(heard, (std::vector<std::string>{"once yes first", "once no second", "once yes lasting",
                                               "usual no no bid"}));
    heard.clear();
    // The time is a point, not a step. By 5 both delays have run out, and the answers come as they
    // fall due, 1 before 2, not as they were asked. `heard` has no lock, so the test counts on
    // `Update` to return only after the callback on the other thread is done.
    answers.Update(5);
    EXPECT_EQ(heard, (std::vector<std::string>{"thread no refused elsewhere", "late yes a  bid"}));
}

TEST_F(StandInsTest, TellsMistakesInAScript) {
    // An unknown name, an open bracket, a delay that is no number and an empty line are refused as
    // soon as they are told.
    for (const char* line : {"advert.load ok", "adverts.load[unit ok", "adverts.load after soon ok", ""}) {
        EXPECT_THROW(answers.Tell(line), std::invalid_argument) << line;
    }
    // `Tell` accepts this line, and the unusable value comes to light only when it is asked for.
    // `GetStatus` and `SdkLevel` have no callback to report to, so they throw.
    answers.Tell("consent.status perhaps");
    EXPECT_THROW(services.consent->GetStatus(), std::runtime_error);
    answers.Tell("device.sdk fail no bridge");
    EXPECT_THROW(services.device->SdkLevel(), std::runtime_error);
}

TEST_F(StandInsTest, ShowsAnAdvertFromLoadingToReward) {
    // Indexed by the kind of the event, so the order must be that of its enumerators. The error
    // follows without a space, hence `load failedno advert` below.
    constexpr const char* NAMES[] = {
        "loaded", "load failed", "displayed", "display failed", "clicked", "hidden", "reward", "paid", "id"};
    services.adverts->Listen(
        [&](const AdEvent& event) { heard.push_back(std::string(NAMES[int(event.kind)]) + event.error); });
    services.adverts->Load(AdFormat::Rewarded, "unit");
    answers.Update(1);
    EXPECT_FALSE(services.adverts->IsReady(AdFormat::Rewarded, "unit"));

    answers.Tell("adverts.load[unit] ok");
    answers.Tell("adverts.close after 5 ok");
    services.adverts->Load(AdFormat::Rewarded, "unit");
    answers.Update(2);
    EXPECT_TRUE(services.adverts->IsReady(AdFormat::Rewarded, "unit"));
    EXPECT_FALSE(services.adverts->IsReady(AdFormat::Interstitial, "unit"));
    services.adverts->Show(AdFormat::Rewarded, "unit");
    // Showing uses the advert up at once, before any event of it is heard.
    EXPECT_FALSE(services.adverts->IsReady(AdFormat::Rewarded, "unit"));
    answers.Update(3);
    EXPECT_EQ(heard, (std::vector<std::string>{"load failedno advert", "loaded", "sleep", "displayed", "paid",
                                               "reward"}));
    heard.clear();
    // The 5 seconds count from 3, when the advert was displayed, not from 2, when `Show` was
    // called. Counted from 2 it would have closed at 7 and been heard here.
    answers.Update(7.9);
    EXPECT_TRUE(heard.empty());
    answers.Update(8);
    EXPECT_EQ(heard, (std::vector<std::string>{"wake", "hidden"}));
}

TEST_F(StandInsTest, OpensAddressesAndNothingElse) {
    // The fixture gives no `open` hook, so `Open` only checks the address and nothing leaves the
    // test. The scheme may be in capitals.
    for (const char* good : {"https://example.org/a?b=c#d", "HTTP://example.org",
                             "mailto:someone@example.org", "market://details?id=org.example"}) {
        EXPECT_TRUE(services.links->Open(good)) << good;
    }
    // Besides other schemes, these are addresses with nothing behind the scheme, with a space or a
    // line break, and one that a program started with it would take for an option.
    for (const char* bad :
         {"", "example.org", "file:///etc/passwd", "javascript:alert(1)", "https:", "https://", "--help",
          "https://example.org/ -x", "https://example.org/\n", "intent://x", "mailto:"}) {
        EXPECT_FALSE(MayOpen(bad)) << bad;
    }
}

TEST(WorldServicesTest, AnswersInTheWorldsFrames) {
    std::vector<int> statuses;
    const auto onAnswer = [&](const HttpAnswer& answer) { statuses.push_back(answer.status); };
    {
        World world;
        services->store.SetInt("count", 1);
        services->answers.Tell("http after 0.5 200 yes");
        services->http.Send({.address = "https://example.org"}, onAnswer);
        // Delays of answers run on while the world's own time stands still: nothing after 0.4
        // seconds, the answer after 0.6.
        world.clock.scale = 0;
        world.RunFor(0.4f);
        EXPECT_TRUE(statuses.empty());
        world.RunFor(0.2f);
        // Still unanswered when the world ends with this block. Its callback must not run then or
        // later, so one 200 is all that is counted.
        services->http.Send({.address = "https://example.org"}, onAnswer);
    }
    EXPECT_EQ(statuses, std::vector{200});
    World next;
    EXPECT_FALSE(services->store.Has("count"));
    EXPECT_EQ(next.clock.UtcMicroseconds(), 0); // the same date in every run, until people play
    // The world has already run a frame when it is connected, so its date must jump from its own
    // count to that of the computer.
    next.Frame(5);
    services->ConnectToThisComputer();
    EXPECT_NEAR(double(next.clock.UtcMicroseconds()) / 1e6, double(std::time(nullptr)), 2);
}

// It would stop the app for minutes, or as long as it takes the memory.
TEST(WorldServicesTest, APageThatIsTooMuchIsOnlyALink) {
    const auto times = [](int count, const std::string& text) {
        std::string all;
        for (int i = 0; i < count; ++i) all += text;
        return all;
    };
    // The end tags are left out on purpose where `times` repeats an open tag: each copy then lies
    // inside the one before, and the count becomes the depth.
    const std::string floats = "<style>i { float: left }</style>", row = "<tr><td>Play<td>fair.",
                      boxes = "<style>i { display: inline-block }</style>",
                      tables = "<style>table { display: table } tr { display: table-row }"
                               "td { display: table-cell }</style><table>";
    // Each page stands with whether it is shown as it is. Small and large cases come in pairs, to
    // hold the limit from both sides. A single huge span can be refused, while one too large for
    // an `int` or below zero does no harm. In the 1500 rows each cell reaches down over all later
    // rows, so the rows cross 1 + 2 + ... + 1500 = 1,125,750 cells.
    const std::pair<std::string, bool> pages[] = {{times(1000, "<DIV><p>Play<br>fair.</div>"), true},
                                                  {times(200, "<svg><path d='M0 0h9v9z'/></svg>"), true},
                                                  {times(20'000, "<div>"), false},
                                                  {times(20'000, "<div></b>"), false},
                                                  {times(100'000, "Play fair. "), false},
                                                  {floats + times(300, "<i>Play</i>"), true},
                                                  {floats + times(3000, "<i>Play</i>"), false},
                                                  {tables + "<tr><td colspan=9>" + times(2000, row), true},
                                                  {tables + "<tr><td colspan=99999999>", false},
                                                  {tables + "<tr><td colspan=3000000000>Play", true},
                                                  {tables + "<tr><td rowspan=-99999999>Play", true},
                                                  {tables + row + row + "<tr><td rowspan=2147483647>", true},
                                                  {tables + times(1500, "<tr><td rowspan=1500>Play"), false},
                                                  {"<html style='display: table-cell'>Play", true},
                                                  {boxes + times(40, "<i>Play "), false},
                                                  {tables + times(40, "<tr><td><table>"), false}};
    for (const auto& [html, isShown] : pages) {
        World world;
        services->answers.Tell("http 200 " + html);
        services->webPage->Open("https://example.org", {}, nullptr);
        world.RunFor(0.1f);
        const std::string& shown = world.Find<HtmlPage>()->html;
        EXPECT_EQ(shown, isShown ? html : R"(<a href="https://example.org">https://example.org</a>)");
    }
}

TEST(WorldServicesTest, ALinkMayLeadToAnotherPage) {
    World world;
    auto notes = std::make_shared<std::string>();
    // Watches what the callback owns. It must be taken before `notes` is moved away, and it
    // expires when the last copy of the callback is gone.
    const std::weak_ptr<std::string> kept = notes;
    // Opening the next page replaces the callback that is just running. What it has captured must
    // live until it returns, and no longer, as the last check shows.
    services->webPage->Open("https://example.org", {}, [notes = std::move(notes), &kept](const std::string&) {
        services->webPage->Open("https://example.org/next", {}, nullptr);
        EXPECT_FALSE(kept.expired()) << "what the callee still needs is gone";
    });
    world.Find<HtmlPage>()->onLink.Invoke("next");
    EXPECT_TRUE(kept.expired());
}

} // namespace
