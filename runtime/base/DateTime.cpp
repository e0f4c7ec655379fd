/*
 * Keeps a moment as one count of microseconds since the start of year 1 and derives the calendar
 * and the clock from it by division. The std::chrono calendar converts between day counts and
 * dates. FromUnix and the sum clamp to the range from 0 to END, which the divisions rely on, since
 * they round towards zero.
 */
#include "runtime/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

namespace {
using namespace std::chrono;

constexpr std::int64_t SECOND = 1'000'000, DAY = 86'400 * SECOND;
constexpr sys_days ZERO = year{1} / 1 / 1;
// The last microsecond of year 9999, so that a year has at most four digits in the text forms.
constexpr std::int64_t END = (sys_days(year{10000} / 1 / 1) - ZERO).count() * DAY - 1;

year_month_day Calendar(std::int64_t microseconds) { return ZERO + days(microseconds / DAY); }

// Reads digits where the pattern has letters, and demands every other character as it stands.
std::optional<DateTime> Read(std::string_view text, std::string_view pattern) {
    // Equal lengths let one index walk through both, and bound each field to the digits its
    // pattern has, so no int overflows.
    if (text.size() != pattern.size()) return std::nullopt;
    int y = 0, M = 0, d = 0, h = 0, m = 0, s = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        int* field = pattern[i] == 'y'   ? &y
                     : pattern[i] == 'M' ? &M
                     : pattern[i] == 'd' ? &d
                     : pattern[i] == 'h' ? &h
                     : pattern[i] == 'm' ? &m
                     : pattern[i] == 's' ? &s
                                         : nullptr;
        if (!field && text[i] != pattern[i]) return std::nullopt;
        if (field && (text[i] < '0' || text[i] > '9')) return std::nullopt;
        // "2024" grows as 2, 20, 202, 2024.
        if (field) *field = *field * 10 + text[i] - '0';
    }
    if (y < 1 || h > 23 || m > 59 || s > 59) return std::nullopt;
    // Catches what depends on month and year, such as 29 February 2023. It has to come before the
    // constructor, which checks nothing itself.
    if (!(year{y} / M / d).ok()) return std::nullopt;
    return DateTime(y, M, d, h, m, s);
}
} // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
    const auto date = sys_days(std::chrono::year{year} / month / day) - ZERO;
    microseconds_ = date.count() * DAY + (hour * 3600 + minute * 60 + second) * SECOND;
}

DateTime DateTime::FromUnix(std::int64_t microseconds) {
    constexpr std::int64_t SHIFT = (sys_days() - ZERO).count() * DAY;
    DateTime result;
    // Clamped before the shift is added, so that even the extremes of int64 cannot overflow; the
    // result lies between 0 and END.
    result.microseconds_ = std::clamp(microseconds, -SHIFT, END - SHIFT) + SHIFT;
    return result;
}
std::int64_t DateTime::ToUnix() const { return microseconds_ - (sys_days() - ZERO).count() * DAY; }

int DateTime::Year() const { return int(Calendar(microseconds_).year()); }
int DateTime::Month() const { return int(unsigned(Calendar(microseconds_).month())); }
int DateTime::Day() const { return int(unsigned(Calendar(microseconds_).day())); }
// For 14:07:09 the day has run 50829 seconds: divided by 3600 that is 14, its 847 full minutes
// leave 7 after whole hours, and 9 seconds remain.
int DateTime::Hour() const { return int(microseconds_ % DAY / SECOND / 3600); }
int DateTime::Minute() const { return int(microseconds_ % DAY / SECOND / 60 % 60); }
int DateTime::Second() const { return int(microseconds_ % DAY / SECOND % 60); }

DateTime DateTime::Date() const {
    DateTime midnight;
    midnight.microseconds_ = microseconds_ - microseconds_ % DAY;
    return midnight;
}
int DateTime::DaysSince(DateTime earlier) const {
    // Each side is cut to whole days before subtracting, so one minute before midnight to one
    // minute after counts as 1.
    return int(microseconds_ / DAY - earlier.microseconds_ / DAY);
}

DateTime DateTime::operator+(double seconds) const {
    // Clamping first means that a huge or infinite number of seconds ends at a limit and never
    // reaches llround, which could not represent it.
    const double sum = std::clamp(double(microseconds_) + seconds * SECOND, 0.0, double(END));
    DateTime result;
    // The sum of doubles is too coarse for microseconds; it only tells whether the exact one fits.
    result.microseconds_ = sum <= 0             ? 0
                           : sum >= double(END) ? END
                                                : microseconds_ + std::llround(seconds * SECOND);
    return result;
}
double DateTime::operator-(DateTime earlier) const {
    return double(microseconds_ - earlier.microseconds_) / SECOND;
}

// Fractions of a second are dropped, so reading the text back gives the start of that second.
std::string DateTime::ToSortable() const {
    char text[32];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02dZ", Year(), Month(), Day(), Hour(),
                  Minute(), Second());
    return text;
}
std::optional<DateTime> DateTime::FromSortable(std::string_view text) {
    return Read(text, "yyyy-MM-dd hh:mm:ssZ");
}
std::optional<DateTime> DateTime::FromDayFirst(std::string_view text) {
    return Read(text, "dd/MM/yyyy hh:mm:ss");
}

// The date takes 10 characters and the space one, so the clock starts at 11.
std::string DateTime::ToClock() const { return ToSortable().substr(11, 8); }
