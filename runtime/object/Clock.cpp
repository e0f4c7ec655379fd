/*
 * Ties the world's clock to the computer's date and time zone.
 */
#include "runtime/object/Clock.h"

#include <chrono>
#include <ctime>

void Clock::TakeDateFromComputer() {
    using namespace std::chrono;
    const auto utc = system_clock::now();
    // The unscaled time already run is taken off, as UtcMicroseconds adds it again: 5 s in,
    // 5,000,000 less.
    utcAtStart =
        duration_cast<microseconds>(utc.time_since_epoch()).count() - std::int64_t(unscaledNow * 1e6);
    const std::time_t seconds = system_clock::to_time_t(utc);
    std::tm local = {};
    localtime_r(&seconds, &local);
    zoneOffsetMinutes = int(local.tm_gmtoff / 60);
}
