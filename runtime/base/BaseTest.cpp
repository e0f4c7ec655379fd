/*
 * Checks the small tools that the rest builds on: lists of callbacks, numbers and dates as text,
 * numbered places in text, the log and the report of a crash. The tests do not depend on each
 * other, but the log's filter and listener outlive a test, so the log test puts the listener back.
 */
#include "runtime/base/Culture.h"
#include "runtime/base/DateTime.h"
#include "runtime/base/Multicast.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/base/Text.h"

#include <gtest/gtest.h>
#include <limits>
#include <thread>

namespace {
struct Listener {
    std::vector<int> heard;
    void Hear(int value) { heard.push_back(value); }
    void Ignore(int) {}
};

TEST(Multicast, AreRemovedByReceiverAndOperation) {
    Listener a, b;
    Multicast<int> list;
    list += {&a, &Listener::Hear};
    list += {&b, &Listener::Hear};
    list += {&a, &Listener::Ignore};
    list(1);
    // Only this pair goes: b keeps the same operation, and a keeps Ignore.
    list -= {&a, &Listener::Hear};
    list(2);
    EXPECT_EQ(a.heard, std::vector{1});
    EXPECT_EQ(b.heard, (std::vector{1, 2}));
}

TEST(Multicast, ListMayChangeWhileItIsCalledAndFromAnyThread) {
    Multicast<int> list;
    int late = 0;
    // What is added during a call has its turn in the next one. The second call runs one late
    // listener and adds another, which does not count yet.
    list += [&](int) { list += [&](int) { ++late; }; };
    list(0);
    EXPECT_EQ(late, 0);
    list(0);
    EXPECT_EQ(late, 1);

    Multicast<int> shared;
    std::vector<Listener> listeners(4);
    {
        std::vector<std::jthread> threads;
        for (Listener& listener : listeners)
            threads.emplace_back([&] {
                for (int i = 0; i < 200; ++i) {
                    shared += {&listener, &Listener::Ignore};
                    shared(i);
                    // Takes away one of the equal entries, not all of them: each of the four
                    // threads adds 200 and removes 100, which leaves 400. The threads are joined
                    // at the end of the block, before anything is counted.
                    if (i % 2) shared -= {&listener, &Listener::Ignore};
                }
            });
    }
    EXPECT_EQ(shared.Take().size(), 400u);
    EXPECT_TRUE(shared.IsEmpty());
}

TEST(Culture, NumbersSurviveEveryLanguage) {
    const Culture& german = *Culture::Find("de-DE");
    const Culture& english = *Culture::Find("en-US");
    const std::pair<double, const char*> written[] = {
        {1.5, "1,5"},         {-0.25, "-0,25"}, {0, "0"},        {100000, "100000"},
        {1234567, "1234567"}, {0.1, "0,1"},     {1e20, "1e+20"}, {0.002 + 0.003, "0,005"},
    };
    for (const auto& [value, text] : written) {
        EXPECT_EQ(german.Write(value), text);
        EXPECT_EQ(Culture::ReadDouble(german.Write(value)), value);
        EXPECT_EQ(Culture::ReadDouble(english.Write(value)), value);
    }
    // Either sign may divide the fraction, but there is no grouping, so "1.000,5" is no number.
    for (const char* wrong : {"", "x", "1.5.2", "1.000,5", "1,5x", "--1"})
        EXPECT_FALSE(Culture::ReadDouble(wrong));
    EXPECT_EQ(english.Write(2.345, 1), "2.3");
    // The smallest value has no positive twin: the same digits without the minus are one too many
    // and are refused below.
    EXPECT_EQ(Culture::ReadInteger(" -9223372036854775808\n"), std::numeric_limits<std::int64_t>::min());
    EXPECT_EQ(Culture::ReadInteger("+12"), 12);
    for (const char* wrong : {"", "+", "+-1", "0x1", "9223372036854775808", "1.5", "12a"})
        EXPECT_FALSE(Culture::ReadInteger(wrong));
}

TEST(Text, FillsNumberedPlaces) {
    EXPECT_EQ(Format("{1} before {0}", "a", std::string("b")), "b before a");
    // The float is written in its own shortest form, not with the digits it would get as a double.
    EXPECT_EQ(Format("{0:0.0}s {0:0} {1} {2}", 12.34, true, 0.1f), "12.3s 12 True 0.1");
    // Doubled braces become single ones, and a place without an argument stays as it is written.
    EXPECT_EQ(Format("{{0}} {7} {x} { }", 1), "{0} {7} {x} { }");
    // What has been filled in is not searched for places again.
    EXPECT_EQ(Format("{0}", "{1}"), "{1}");
}

TEST(DateTime, WritesAndReadsStoredForms) {
    const DateTime tea(2024, 3, 5, 14, 7, 9);
    EXPECT_EQ(tea.ToSortable(), "2024-03-05 14:07:09Z");
    EXPECT_EQ(DateTime::FromSortable("2024-03-05 14:07:09Z"), tea);
    EXPECT_EQ(DateTime::FromDayFirst("05/03/2024 14:07:09"), tea);
    EXPECT_EQ(DateTime().ToSortable(), "0001-01-01 00:00:00Z");
    EXPECT_EQ(DateTime::FromSortable("0001-01-01 00:00:00Z"), DateTime());
    // The last one is as long as a right one, so counting characters would not be enough to refuse
    // it.
    for (const char* wrong : {"", "2024-03-05 14:07:09", "2023-02-29 00:00:00Z", "0000-01-01 00:00:00Z",
                              "2024-03-05 24:00:00Z", "2024-3-05 14:07:009Z"})
        EXPECT_FALSE(DateTime::FromSortable(wrong)) << wrong;
}

TEST(DateTime, CountsCalendarDaysAndStaysInRange) {
    const DateTime evening(2024, 2, 28, 23, 59), morning(2024, 3, 1, 0, 1);
    // Midnights are counted, not hours: little more than a day has passed, but 29 February lies
    // between.
    EXPECT_EQ(morning.DaysSince(evening), 2);
    EXPECT_EQ(evening.DaysSince(morning), -2);
    EXPECT_EQ(morning - evening, 86400 + 120);
    EXPECT_EQ(evening + 90, DateTime(2024, 2, 29, 0, 0, 30));
    // Both ends hold: time before the first moment or after year 9999 is cut off instead of
    // wrapping round.
    EXPECT_EQ(DateTime() - 7200, DateTime());
    EXPECT_EQ((DateTime(9999, 12, 31) + 1e9).Year(), 9999);
    // Unix time is in microseconds here: the last six digits are the fraction of a second.
    EXPECT_EQ(DateTime::FromUnix(1709647629'000000), DateTime(2024, 3, 5, 14, 7, 9));
    EXPECT_EQ(DateTime(2024, 3, 5, 14, 7, 9).ToUnix(), 1709647629'000000);
}
TEST(PlatformLog, WatchersHearWhatPassesTheFilter) {
    std::string written, heard;
    const LogListener before = ListenToPlatformLog([&](LogLevel level, std::string_view text) {
        written.append(NameOf(level)).append(":").append(text).append(" ");
    });
    const Callback<void(LogLevel, const std::string&, const std::string&)> watcher =
        [&heard](LogLevel, const std::string& text, const std::string& stack) {
            heard += text + (stack.empty() ? "-" : "+");
            if (text == "c") throw std::runtime_error("deaf");
        };
    PlatformLogWatchers() += watcher;
    FilterPlatformLog(LogLevel::Warning);
    PlatformLog(LogLevel::Info, "a");
    PlatformLog(LogLevel::Warning, "b");
    // The watcher hears this one and then throws. That is logged as an exception for the listener
    // only, and the watcher stays on the list and hears "d".
    PlatformLog(LogLevel::Error, "c");
    FilterPlatformLog(LogLevel::Debug);
    PlatformLog(LogLevel::Debug, "d");
    PlatformLogWatchers() -= watcher;
    PlatformLog(LogLevel::Debug, "e");
    // The listener writes to a local string, so it must not stay behind when the test ends.
    ListenToPlatformLog(before);
    EXPECT_EQ(written, "Warning:b Error:c Exception:deaf Debug:d Debug:e ");
    EXPECT_EQ(heard, "b-c+d-");
}
// The sanitizers tell of crashes themselves.
#if !defined(__SANITIZE_ADDRESS__) && !defined(__SANITIZE_THREAD__)
int Fall(int depth) {
    volatile char room[1000];
    room[0] = char(depth);
    // Adding after the call keeps every frame on the stack, which runs out long before depth could
    // overflow.
    return depth < 0 ? 0 : Fall(depth + 1) + room[0];
}

TEST(Crashes, TellWhereTheyHappened) {
    EXPECT_DEATH(Fall(0), "Segmentation fault in\n.*Fall");
    EXPECT_DEATH(std::abort(), "Aborted in\n.*BaseTest.cpp");
    EXPECT_DEATH(std::thread([] { throw std::runtime_error("nobody catches it"); }).join(),
                 "nobody catches it\n(.|\n)*BaseTest.cpp");
}
#endif

} // namespace
