/*
 * Checks the app's network, country, device and store calls with scripted replies, and after them
 * the app list and the list, enumeration and file helpers. A test tells `services->answers` what
 * the device or an address will reply, makes its calls, lets the world's time run, then reads what
 * went out with Told() and what was logged with Lines(). Told() gives only what came since it was
 * last read, so each count covers one stretch of a test.
 */
#include "shared/utils/ApplicationUtil.h"

#include "shared/Deployment.h"
#include "shared/TestWorld.h"
#include "shared/models/OstrevanApp.h"
#include "shared/utils/EnumUtil.h"
#include "shared/utils/FileUtil.h"
#include "shared/utils/ListUtil.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Utils {
namespace {
constexpr const char* SENT = "http.sent";

// A world with both addresses set and a ping that answers 200. The callbacks append to `answers`,
// so its text shows how many were called and in which order. They capture this world, so it has to
// outlive the requests under way.
struct Online : TestWorld {
    std::string answers;

    Online() {
        Deployment::instance->pingAddress = "https://ping.test";
        Deployment::instance->countryAddress = "https://country.test";
        services->answers.Tell("http[https://ping.test] 200");
    }
    void Ask() {
        ApplicationUtil::CheckInternetConnection(
            [this](bool connected) { answers += connected ? "yes " : "no "; });
    }
    void AskCountry() {
        ApplicationUtil::DetectCountryCode([this](const std::string& code) { answers += "<" + code + ">"; });
    }
};

TEST(ApplicationUtil, OneProbeAnswersAllAndTheNextOneWaits) {
    Online world;
    world.Ask();
    world.Ask();
    world.RunFor(1);
    // The second call joined the first one's probe: two answers, but one request.
    EXPECT_EQ(world.answers, "yes yes ");
    EXPECT_EQ(Count(world.Told(), SENT), 1);

    services->answers.Tell("http[https://ping.test] 503");
    world.RunFor(2);
    // Asked at 3 s, too soon after the first probe, so this call is held back. At 9 s nothing has
    // gone out yet; by 11 s the 10 s are over, one probe has gone and met the 503.
    world.Ask();
    world.RunFor(6);
    EXPECT_EQ(Count(world.Told(), SENT), 0);
    world.RunFor(2);
    EXPECT_EQ(Count(world.Told(), SENT), 1);
    EXPECT_EQ(world.answers, "yes yes no ");
}

TEST(ApplicationUtil, AsksNobodyWhenTheDeviceKnowsOrNoAddressIsSet) {
    Online world;
    services->answers.Tell("device.network none");
    // No time runs in this test, so each answer must come within the call itself.
    world.Ask();
    EXPECT_EQ(world.answers, "no ");
    services->answers.Tell("device.network mobile");
    // With a network but no address to ping, the device's word is enough and the answer is yes.
    Deployment::instance->pingAddress.clear();
    world.Ask();
    EXPECT_EQ(world.answers, "no yes ");
    services->answers.Tell("device.country BR");
    Deployment::instance->countryAddress.clear();
    world.AskCountry();
    EXPECT_EQ(world.answers, "no yes <BR>");
    EXPECT_EQ(Count(world.Told(), SENT), 0);
}

TEST(ApplicationUtil, FindsTheCountryOnce) {
    // Each row has the reply, what the three callers hear and the line that is logged. White space
    // around a code is cut off, so "  ch\n" counts, while "x" is no two-letter code and is an
    // error. The lines stop at "0." to leave the fraction of the seconds open.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"200  ch\n", "<ch><ch><ch>", "Info:Detected country ch after 0."},
        {"200 x", "<><><>", "Error:Cannot parse country code: 'x'"},
        {"500 oops", "<><><>", "Info:Could not detect country after 0."},
        {"fail no network", "<><><>", "Info:Could not detect country after 0."},
    };
    for (const auto& [answer, codes, line] : cases) {
        // Each row needs its own world, because a finished lookup is kept for the run and would
        // answer the next row too.
        Online world;
        services->answers.Tell(std::string("http[https://country.test] ") + answer);
        world.AskCountry();
        // This one comes while the request is under way and has to share it.
        world.AskCountry();
        world.RunFor(1);
        world.AskCountry(); // known by now, also that there is none
        EXPECT_EQ(world.answers, codes);
        EXPECT_EQ(Count(world.Told(), SENT), 1);
        EXPECT_EQ(Count(world.Lines(), line), 1) << line;
    }
}

TEST(ApplicationUtil, DeviceRefusalsGiveNeutralAnswers) {
    TestWorld world;
    services->answers.Tell("device.sdk fail no bridge");
    services->answers.Tell("device.airplane fail no bridge");
    EXPECT_EQ(ApplicationUtil::GetAndroidSDKVersion(), -1);
    EXPECT_FALSE(ApplicationUtil::IsAndroidAirplaneModeOn());
    // Each refusal is logged once, though the caller sees only the neutral value.
    EXPECT_EQ(Count(world.Lines(), "no bridge"), 2);
}

TEST(ApplicationUtil, StoreLinksStartAppsThatAreThere) {
    TestWorld world;
    Deployment::instance->androidStoreHost = "store.test";
    // This app counts as present too, so the last row shows that its own id is left out for being
    // its own.
    services->answers.Tell("links.app[com.ostrevan.feskarn] yes");
    services->answers.Tell("links.app[com.ostrevan.brisolas] yes");
    const std::pair<const char*, bool> links[] = {
        {"market://details?id=com.ostrevan.feskarn", true},
        {"https://store.test/store/apps/details?id=com.ostrevan.feskarn", true},
        {"https://store.test/other?id=com.ostrevan.feskarn", false},
        {"market://details?id=", false},
        {"market://details?id=com.other", false},
        {"market://details?id=com.ostrevan.brisolas", false}, // this app
    };
    for (const auto& [link, starts] : links) {
        ApplicationUtil::OpenURL(link);
        // A started app leaves no "links.opened" behind, so the count is 0 where `starts` is true
        // and 1 elsewhere.
        EXPECT_EQ(Count(world.Told(), std::string("links.opened ") + link), !starts) << link;
    }
    ApplicationUtil::RequestStoreReview();
    // The loop opened this same link in its last row, but its Told() has taken that away, so the 1
    // is the review's alone.
    EXPECT_EQ(Count(world.Told(), "links.opened market://details?id=com.ostrevan.brisolas"), 1);

    // A PC has a browser instead of the store's app.
    for (const auto& [storeOpens, browserOpens] : {std::pair("yes", 0), {"no", 1}}) {
        // Where the store link doesn't open, the same id is tried as a web page on
        // `androidStoreHost`.
        services->answers.Tell(std::string("links.open[market://details?id=com.other] ") + storeOpens);
        ApplicationUtil::OpenURL("market://details?id=com.other");
        EXPECT_EQ(Count(world.Told(), "links.opened https://store.test/store/apps/details?id=com.other"),
                  browserOpens);
    }
}

TEST(OstrevanApp, IsFoundByEachId) {
    World world;
    Deployment::instance->apps = {{"One", "111", "apple.one", "android.one"},
                                  {"Two", "", "apple.two", "android.two"}};
    using Models::OstrevanApp;
    EXPECT_EQ(OstrevanApp::Find("One")->GetPlayStoreURL(), "market://details?id=android.one");
    EXPECT_EQ(OstrevanApp::FindByAppStoreId("111")->id, "One");
    EXPECT_EQ(OstrevanApp::FindByAppStoreBundleId("apple.two")->id, "Two");
    EXPECT_EQ(OstrevanApp::Find("Three"), nullptr);
    // An id that is taken throws and leaves the list as it was, with two apps.
    EXPECT_THROW(OstrevanApp::AddApp({{"Two", "2", "", ""}}), std::invalid_argument);
    EXPECT_EQ(OstrevanApp::FindAll().size(), 2u);
    EXPECT_EQ(OstrevanApp::FindByAppStoreId(""), nullptr);

    const OstrevanApp* one = OstrevanApp::Find("One");
    // A hundred more apps must not move those already there, because callers keep the pointers
    // that Find gives.
    for (int i = 0; i < 100; ++i) OstrevanApp::AddApp({{std::to_string(i), "", "", ""}});
    EXPECT_EQ(OstrevanApp::Find("One"), one);
}

// Declared with the higher number first, so that sorting by number and keeping the declared order
// give different lists.
enum class Colour { Red = 5, Blue = 2 };
ENUM_NAMES(Colour, Red, Blue)

TEST(Utils, ListsAndEnumerations) {
    World world;
    std::vector<int> list = {1, 2, 3, 4, 5, 6, 7, 8};
    const std::vector<int> before = list;
    ListUtil::Shuffle(list);
    // Eight different values have 40320 orders, so getting the old one back is possible but very
    // unlikely.
    EXPECT_FALSE(ListUtil::EqualItems(list, before));
    while (list.size() > 2) ListUtil::RemoveRandomItem(list);
    // All values were different at the start, so two equal ones would mean that a removal had
    // doubled an item.
    EXPECT_NE(list[0], list[1]);
    EXPECT_EQ(ListUtil::ToString(std::vector{1, 2}), "[ 1 2 ]");
    EXPECT_EQ(ListUtil::ToString(std::vector<int>{}), "[ ]");
    // The empty optional writes nothing but still gets its space, hence two spaces in a row.
    EXPECT_EQ(ListUtil::ToString(std::vector<std::optional<int>>{1, {}, 3}), "[ 1  3 ]");
    EXPECT_EQ(ListUtil::ToString(std::vector<const char*>{nullptr, "b"}), "[  b ]");
    EXPECT_THROW(ListUtil::GetRandomItem(std::vector<int>{}), std::out_of_range);

    EXPECT_EQ(EnumUtil::GetValues<Colour>(), (std::vector{Colour::Blue, Colour::Red}));
    EXPECT_EQ(EnumUtil::Parse<Colour>("Red"), Colour::Red);
    EXPECT_EQ(EnumUtil::Parse<Colour>("2"), Colour::Blue);
    // Names are matched with their case, so "red" isn't Red, and a number must belong to a value:
    // 3 lies between 2 and 5 but is neither.
    for (const char* unknown : {"red", "3", ""})
        EXPECT_THROW(EnumUtil::Parse<Colour>(unknown), std::invalid_argument);
}

TEST(FileUtil, FindsTextsByNameAndTheLatestChange) {
    // The process number in the name keeps test runs at the same time out of each other's folder.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("files" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "below");
    EXPECT_EQ(FileUtil::GetLastWriteTimeUtcOfAnyFile(folder), DateTime());
    EXPECT_EQ(FileUtil::GetLastWriteTimeUtcOfAnyFile(folder / "missing"), DateTime());
    // The stream is a temporary, so the file is written and closed by the end of this line, before
    // its time is read.
    std::ofstream(folder / "below/new") << "x";
    EXPECT_GT(FileUtil::GetLastWriteTimeUtcOfAnyFile(folder), DateTime(2024, 1, 1));
    std::filesystem::remove_all(folder);
    EXPECT_THROW(FileUtil::LoadTextFile("", "name"), std::invalid_argument);
    EXPECT_FALSE(FileUtil::LoadTextFile("", "missing.txt"));
}
} // namespace
} // namespace Ostrevan::Shared::Utils
