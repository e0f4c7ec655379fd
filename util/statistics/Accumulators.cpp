/*
 * Feeds values into running figures: a sum over a rolling window, a correlation, and named
 * records. A single pair enters a correlation as a record of one, so pairs and whole records take
 * the same merge. Named records live in a map, while a list of keys holds their order for Dump.
 */
#include "util/statistics/Accumulators.h"

#include "util/checks/Enforce.h"
#include "util/collections/DictExtensions.h"
#include "util/text/StringExtensions.h"

#include <numeric>

namespace Ostrevan::HalvexShared {

static double Sum(const std::vector<double>& values) {
    return std::accumulate(values.begin(), values.end(), 0.0);
}

RollingAverage::RollingAverage(int windowSize, const std::vector<double>& initialArr)
    : rollingWindow_(windowSize, initialArr),
      total_(Sum(initialArr)) {}

double RollingAverage::Add(double item) {
    const double left = rollingWindow_.Add(item);
    total_ += item - left;
    // A nan or an infinity would stay in the sum when it has left the window.
    if (!std::isfinite(total_)) total_ = Sum(rollingWindow_.ToArray());
    return left;
}

double RollingAverage::Average() const { return Enforce::GreaterThan(Count(), 0) ? total_ / Count() : -1; }

void Correlation::Add(double x, double y) {
    Add({x, y, x * y, x * x, y * y, 1, x, y});
    Enforce::GreaterThan(n, 0);
}

void Correlation::Add(const Correlation& other) {
    if (other.n == 0) return;
    // Doubles keep the joint count from overflowing. Merging (2, 4) and (3, 2) into (1, 6): part
    // is 2/3 and the means lie 1.5 and -3 apart, so awayXY becomes -1 - 3 = -4, awayXX 2 and
    // awayYY 8, and Calculate gives -4 / 4 = -1.
    const double part = other.n / (double(n) + other.n), x = other.meanX - meanX, y = other.meanY - meanY;
    // The three lines need the old n, which therefore changes last.
    awayXY += other.awayXY + n * part * x * y;
    awayXX += other.awayXX + n * part * x * x;
    awayYY += other.awayYY + n * part * y * y;
    meanX += part * x;
    meanY += part * y;
    sumX += other.sumX;
    sumY += other.sumY;
    sumXY += other.sumXY;
    sumXX += other.sumXX;
    sumYY += other.sumYY;
    n = int(std::int64_t(n) + other.n); // wraps around, which the checks of n notice
}

double Correlation::Calculate() const {
    if (!Enforce::GreaterThan(n, 0, "Can't calculate correlation as haven't been passed any values!"))
        return 0;
    const double spread = awayXX * awayYY;
    return spread == 0 ? 0 : awayXY / std::sqrt(spread);
}

MinMaxAvDouble& MultiStats::Record(const std::string& key) {
    // Asked before GetValueOrNew puts the key in the map, or keys_ would miss it.
    if (!stats_.contains(key)) keys_.push_back(key);
    return DictExtensions::GetValueOrNew(stats_, key);
}

void MultiStats::Add(const MultiStats& other) {
    // Adding a MultiStats to itself works too: its keys are known, so keys_ does not grow under
    // the loop.
    for (const std::string& key : other.keys_) Record(key).Add(other.stats_.at(key));
}

std::string MultiStats::Dump(bool eachItemOnSeparateLine, bool sorted) const {
    std::vector<std::string> keys = keys_;
    if (sorted)
        std::ranges::stable_sort(keys, {},
                                 [](const std::string& key) { return StringExtensions::ToLowerSafe(key); });
    const auto entry = [&](const std::string& key) {
        const std::string record = stats_.at(key).ToStringCompact(3);
        return eachItemOnSeparateLine ? Format("  {0} {1}", StringExtensions::PadRight(key, 20), record)
                                      : key + ':' + record;
    };
    return ListExtensions::Join(keys, entry, eachItemOnSeparateLine ? "\n" : ", ");
}

} // namespace Ostrevan::HalvexShared
