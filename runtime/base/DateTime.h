// A moment as a calendar and a clock show it.
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Holds no time zone: whoever keeps one says whether it is universal or local. The zero value is the first
// of January of year 1 and means "never". Sums stay between that and the end of year 9999.
class DateTime {
public:
    constexpr DateTime() = default;
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime FromUnix(std::int64_t microseconds);
    std::int64_t ToUnix() const; // microseconds

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;

    // The same day at midnight.
    DateTime Date() const;
    // Calendar days from `earlier` to here, whatever the clocks show.
    int DaysSince(DateTime earlier) const;

    DateTime operator+(double seconds) const;
    DateTime operator-(double seconds) const { return *this + -seconds; }
    double operator-(DateTime earlier) const; // seconds
    constexpr auto operator<=>(const DateTime&) const = default;

    // "2024-03-05 14:07:09Z", the form that stored dates have.
    std::string ToSortable() const;
    static std::optional<DateTime> FromSortable(std::string_view text);
    // "05/03/2024 14:07:09"
    static std::optional<DateTime> FromDayFirst(std::string_view text);
    // "14:07:09"
    std::string ToClock() const;

private:
    std::int64_t microseconds_ = 0; // since the zero value
};
