// Records that games can keep.
#include "shared/TestWorld.h"
#include "shared/models/FavoriteGames.h"
#include "shared/models/GameUser.h"
#include "shared/models/TemporalHighscores.h"
#include "shared/utils/CultureInfoUtil.h"
#include "shared/utils/RoutineUtil.h"

#include <gtest/gtest.h>

namespace Ostrevan::Shared::Models {
namespace {
constexpr float DAY = 86400;

// Follows one record through 63 days, with a second object on the same stored data to show what
// survives a reload.
TEST(TemporalHighscores, KeepsABestForEachDay) {
    TestWorld world;
    world.clock.utcAtStart = DateTime(2024, 3, 5, 12).ToUnix();
    // German writes a decimal comma, so the stored "8,0,5.5" below proves that the list ignores
    // the language.
    Utils::CultureInfoUtil::ApplyLanguage("de");
    TemporalHighscores& scores = TemporalHighscores::FindOrInitialize("Chess");
    EXPECT_EQ(&scores, &TemporalHighscores::FindOrInitialize("Chess", 0));
    EXPECT_EQ(TemporalHighscores::GetStorageId(scores.gameId, scores.level), "Chess.0");
    scores.TrackScore(NAN); // blocks nobody
    scores.TrackScore(5.5);
    // The skipped day gets a 0 of its own: {5.5} becomes {0, 0, 5.5} before the 8 is tracked.
    world.Frame(2 * DAY);
    scores.TrackScore(8);
    scores.TrackScore(7);
    EXPECT_EQ(scores.dailyScores(), (std::vector{8.0, 0.0, 5.5}));
    EXPECT_EQ(scores.GetToday(), 8);
    EXPECT_EQ(services->store.GetText("TemporalHighscores.Chess.0.dailyScores"), "8,0,5.5");

    TemporalHighscores again("Chess", 0);
    EXPECT_EQ(again.dailyScores(), scores.dailyScores());
    world.Frame(DAY);
    EXPECT_EQ(again.GetToday(), 0);
    EXPECT_EQ(again.GetWeekAsDouble(), 8);
    // The 8 stood at index 1 after the day before. Another 29 zeros push it to index 30, just past
    // the end of a list cut to 30.
    world.Frame(29 * DAY);
    EXPECT_EQ(again.GetMonth(), 0);
    EXPECT_EQ(again.dailyScores(), std::vector<double>(30));
    // This object last shifted its list 61 days ago. A gap of more than 30 days empties the list
    // instead of filling it with zeros; the all-time best stays.
    world.Frame(31 * DAY);
    EXPECT_EQ(scores.GetMonth(), 0);
    EXPECT_TRUE(scores.dailyScores().empty());
    EXPECT_EQ(scores.GetAllTime(), 8);
}

// The 3 is read before the "x" fails, yet must not remain as half a list. The all-time best is
// read apart from the list and survives.
TEST(TemporalHighscores, AnUnreadableListStartsAnew) {
    TestWorld world;
    services->store.SetText("TemporalHighscores.Chess.1.dailyScores", "3,x");
    services->store.SetText("TemporalHighscores.Chess.1.allTimeHighscore", "12,5");
    TemporalHighscores scores("Chess", 1);
    EXPECT_TRUE(scores.dailyScores().empty());
    EXPECT_EQ(scores.GetAllTimeAsDouble(), 12.5);
    EXPECT_EQ(Count(world.Lines(), "Exception:No score of a day: 'x'"), 1);
}

TEST(FavoriteGames, KeepTheirOrderAndTwins) {
    TestWorld world;
    Container::instance->RegisterSingleton<FavoriteGames, FavoriteGames>();
    FavoriteGames& favourites = *FavoriteGames::instance;
    for (const char* id : {"a", "b", "a"}) favourites.AddFavoriteGameID(id);
    EXPECT_EQ(services->store.GetText("FavoriteGames.FavoriteGameIDs"), "a, b, a");
    // Removes the first "a" only, so its twin behind "b" stays. The new object below shows that
    // this reached the store.
    favourites.RemoveFavoriteGameID("a");
    FavoriteGames again;
    EXPECT_EQ(again.GetFavoriteGameIDs(), (std::vector<std::string>{"b", "a"}));
    EXPECT_FALSE(again.ContainsFavoriteGameID("c"));
}

TEST(GameUser, CountsLevels) {
    TestWorld world;
    GameUser& user = GameUser::FindOrInitialize("x");
    int saved = 0;
    user.OnSaved += [&] { ++saved; };
    // The lookup has to return the object that `user` refers to, or the handler above would not
    // hear of the save.
    GameUser::FindOrInitialize("x").IncreaseLevelNumber();
    EXPECT_EQ(saved, 1);
    EXPECT_EQ(services->store.GetInt("GameUser.x.levelNumber"), 1);
}

// Writes each step's number. A nested run writes "0" and then fails at its step 1, whatever the
// outer run does.
Routine Steps(std::string& steps, int failsAt, bool nested) {
    for (int step = 0; step < 3; ++step) {
        if (step == failsAt) throw std::runtime_error("step");
        steps += std::to_string(step);
        if (nested) co_await Steps(steps, 1, false);
        co_await NextFrame();
    }
}

TEST(RoutineUtil, FailingStepsEndQuietly) {
    // In the last case each outer step writes its number and the nested "0", giving "00", "10",
    // "20". The three nested failures are logged but don't stop the outer run, which ends with
    // ".".
    for (const auto& [failsAt, nested, expected, failures] :
         {std::tuple{1, false, "0!", 1}, {9, false, "012.", 0}, {9, true, "001020.", 3}}) {
        TestWorld world;
        std::string steps;
        int logged = 0;
        Log::ExceptionAppender() += [&](const std::exception_ptr&) { ++logged; };
        Utils::RoutineUtil::StartThrowingRoutine(
            Utils::ThreadUtil::host(), Steps(steps, failsAt, nested),
            [&](std::exception_ptr failure) { steps += failure ? "!" : "."; });
        world.RunFor(1);
        EXPECT_EQ(steps, expected);
        EXPECT_EQ(logged, failures);
    }
}
} // namespace
} // namespace Ostrevan::Shared::Models
