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
    Add({.n = 1, .firstX = x, .firstY = y});
    Enforce::GreaterThan(n, 0);
}

void Correlation::Add(const Correlation& other) {
    if (n == 0) firstX = other.firstX, firstY = other.firstY;
    const double x = other.firstX - firstX, y = other.firstY - firstY;
    sumXY += other.sumXY + x * other.sumY + y * other.sumX + other.n * x * y;
    sumXX += other.sumXX + 2 * x * other.sumX + other.n * x * x;
    sumYY += other.sumYY + 2 * y * other.sumY + other.n * y * y;
    sumX += other.sumX + other.n * x;
    sumY += other.sumY + other.n * y;
    n = int(std::int64_t(n) + other.n); // wraps around, which the checks of n notice
}

double Correlation::Calculate() const {
    if (!Enforce::GreaterThan(n, 0, "Can't calculate correlation as haven't been passed any values!"))
        return 0;
    const double a = n * sumXX - sumX * sumX, b = n * sumYY - sumY * sumY;
    return a <= 0 || b <= 0 ? 0 : (n * sumXY - sumX * sumY) / std::sqrt(a * b);
}

MinMaxAvDouble& MultiStats::Record(const std::string& key) {
    if (!stats_.contains(key)) keys_.push_back(key);
    return DictExtensions::GetValueOrNew(stats_, key);
}

void MultiStats::Add(const MultiStats& other) {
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
