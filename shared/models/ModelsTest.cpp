/*
 * Tests what models keep in the store: keys, numbers in several languages, damaged entries, and
 * whole models read back by a second object. It also covers the comparison of versions and the
 * moments at which RateApp asks. The tests that look at the log read it through Lines, which hands
 * out what has come since the last call.
 */
#include "runtime/base/Culture.h"
#include "shared/TestWorld.h"
#include "shared/models/RateApp.h"
#include "shared/models/SettingsModel.h"
#include "shared/trackings/SessionTracking.h"
#include "shared/utils/CultureInfoUtil.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Models {
namespace {
// Opens the readers and writers that models use among themselves.
struct Record : ModelBase {
    using ModelBase::GetPrefBool, ModelBase::GetPrefBoolNull, ModelBase::GetPrefDateTime,
        ModelBase::GetPrefDoubleWithIntFallback, ModelBase::GetPrefKey, ModelBase::GetPrefLong,
        ModelBase::GetPrefLongWithIntFallback, ModelBase::SetPrefDateTime, ModelBase::SetPrefDouble,
        ModelBase::SetPrefLong;
    using ModelBase::ModelBase;
    std::string storageName() const override { return "Record"; }
};

TEST(ModelBase, FormsKeys) {
    World world;
    EXPECT_EQ(Record().GetPrefKey("rated"), "Record.rated");
    EXPECT_EQ(Record("x").GetPrefKey("rated"), "Record.x.rated");
    EXPECT_EQ(Record("").GetPrefKey("rated"), "Record..rated");
}

TEST(ModelBase, ReadsNumbersWhateverLanguageWroteThem) {
    TestWorld world;
    Record record;
    record.SetPrefDouble("english", 1.5);
    Utils::CultureInfoUtil::ApplyLanguage("de");
    record.SetPrefDouble("german", 1.5);
    // Too large for 32 bits, so only the text form can carry it.
    record.SetPrefLong("long", -9000000000);
    EXPECT_EQ(services->store.GetText("Record.german"), "1,5");
    // Throws away the lines so far, so that the count below covers the reading alone.
    world.Lines();
    // French wrote none of the entries and must read them too.
    for (const char* language : {"de", "en", "fr"}) {
        Utils::CultureInfoUtil::ApplyLanguage(language);
        EXPECT_EQ(record.GetPrefDoubleWithIntFallback("english"), 1.5) << language;
        EXPECT_EQ(record.GetPrefDoubleWithIntFallback("german"), 1.5) << language;
        EXPECT_EQ(record.GetPrefLong("long"), -9000000000) << language;
    }
    EXPECT_EQ(Count(world.Lines(), "Warning"), 0);
}

TEST(ModelBase, SurvivesBadData) {
    TestWorld world;
    Record record;
    Store& store = services->store;
    store.SetInt("Record.number", 42);
    EXPECT_EQ(record.GetPrefLongWithIntFallback("number"), 42);
    EXPECT_EQ(record.GetPrefDoubleWithIntFallback("number"), 42);
    EXPECT_EQ(record.GetPrefLongWithIntFallback("missing", 7), 7);
    store.SetText("Record.long", "12x");
    world.Lines();
    EXPECT_EQ(record.GetPrefLong("long", 3), 3);
    EXPECT_EQ(
        world.Lines(),
        "Error:GetPrefLong(long, 3) - Error parsing string '12x' to long, so returning defaultValue:3|");

    store.SetInt("Record.flag", 2);
    // 2 is neither 1 nor 0; the default of true does not come in, for an entry is there.
    EXPECT_FALSE(record.GetPrefBool("flag", true));
    EXPECT_FALSE(record.GetPrefBoolNull("flag"));

    // Day and month are both below 13, so a reader that swapped them would give 3 May instead of
    // an error.
    const DateTime tea(2024, 3, 5, 14, 7, 9);
    record.SetPrefDateTime("date", tea);
    EXPECT_EQ(record.GetPrefDateTime("date"), tea);
    store.SetText("Record.date", "05/03/2024 14:07:09");
    EXPECT_EQ(record.GetPrefDateTime("date"), tea);
    store.SetText("Record.date", "teatime");
    EXPECT_EQ(record.GetPrefDateTime("date", tea), tea);
    EXPECT_EQ(world.Lines(), "Error:Couldn't parse teatime|");
}

TEST(Models, KeepTheirFields) {
    TestWorld world;
    SettingsModel& settings = *SettingsModel::instance;
    EXPECT_EQ(settings.volume, 1);
    settings.volume = 0.25f;
    settings.bluePlayerLeftHanded = true;
    settings.Save();
    // Built from the store alone, so it sees only what Save wrote.
    const SettingsModel again;
    EXPECT_EQ(again.volume, 0.25f);
    EXPECT_TRUE(again.bluePlayerLeftHanded && !again.redPlayerLeftHanded);

    User& user = *User::instance;
    EXPECT_FALSE(user.startConsentGiven() || user.targetedAds() || user.hasChosenTargetedAds());
    user.AppInstalled();
    EXPECT_EQ(services->store.GetText("User.firstAppVersion"), "1.0.0");
    // No entry until the user has chosen; after that a stored false still counts as a choice.
    EXPECT_FALSE(services->store.Has("User.targetedAds"));
    user.SetTargetedAds(false);
    user.Save();
    const User reread;
    EXPECT_TRUE(reread.hasChosenTargetedAds() && !reread.targetedAds());
    EXPECT_EQ(user.id().size(), 32u);
    EXPECT_EQ(user.id(), reread.id());
}

// Compared number by number, so 10 is above 9, and where the numbers agree the shorter version is
// lower.
TEST(Version, ReadsTwoToFourNumbers) {
    EXPECT_LT(*Version::From("1.2"), *Version::From("1.2.0"));
    EXPECT_LT(*Version::From("1.9.0"), *Version::From("1.10.0"));
    for (const char* wrong : {"", "1", "1.", "1.2.3.4.5", "1.-2", "1.2b", "99999999999.1"})
        EXPECT_FALSE(Version::From(wrong)) << wrong;
}

struct EveryTenSessions : RateApp {
    int maxRateCount() const override { return 2; }
    bool ShouldAskNow() const override {
        // With nothing asked yet this holds at the second trigger of session 2, after one question
        // from session 12 on.
        return lastTriggerInSession >= askedCount * 10 + 2 && triggersInSessionCount == 2;
    }
};

TEST(RateApp, AsksAtTheRightOccasions) {
    Trackings::SessionTracking session;
    TestWorld world;
    Container::instance->RegisterSingleton<RateApp, EveryTenSessions>();
    session.Initialize();
    std::string asked;
    for (int number = 1; number <= 23; ++number) {
        for (int occasion = 1; occasion <= 3; ++occasion)
            if (RateApp::instance->Trigger())
                asked += std::to_string(number) + "." + std::to_string(occasion) + " ";
        session.OnApplicationPause(true);
        // Long enough away for the next trigger to fall into a new session.
        world.Frame(301);
        session.OnApplicationPause(false);
    }
    EXPECT_EQ(asked, "2.2 12.2 ");
    // Eleven sessions with three triggers and two in session 12 make 33 + 2 = 35.
    EXPECT_EQ(RateApp::instance->triggersCount, 35); // nothing counts once all questions were asked

    // With the count back at 0, only rated is left to keep the trigger from counting.
    RateApp::instance->askedCount = 0;
    RateApp::instance->rated = true;
    EXPECT_FALSE(RateApp::instance->Trigger());
    EXPECT_EQ(RateApp::instance->triggersCount, 35);
}
} // namespace
} // namespace Ostrevan::Shared::Models
