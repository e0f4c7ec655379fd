// Averages, extremes and correlations for measuring and tuning; their texts are for logs. The average of
// nothing is -1.
#pragma once

#include "runtime/base/Text.h"
#include "util/collections/RollingWindow.h"
#include "util/text/Numbers.h"
#include "util/text/PlainText.h"

#include <limits>
#include <map>

namespace Ostrevan::HalvexShared {

// A sum and a count that merge by plain addition. Mean is float for float and double for other
// types, so the ints 1 and 2 average 1.5, not 1.
template <class T> struct AverageOf {
    using Mean = std::conditional_t<std::same_as<T, float>, float, double>;

    // Kept in T, so the sum has to fit T as well as the single values do.
    T total = 0;
    int n = 0;

    // One value is a record with a count of 1, so it takes the same path as a merge.
    void Add(T v) { Add({v, 1}); }
    void Add(const AverageOf& other) { *this = *this + other; }
    AverageOf operator+(const AverageOf& other) const { return {total + other.total, n + other.n}; }
    Mean GetAverage() const { return n == 0 ? -1 : Mean(total) / Mean(n); }
    Mean Average() const { return GetAverage(); }

    std::string ToString() const {
        using NumberFormatExtensions::FormatGrouped;
        // Whole totals are widened and written without decimals, others with three: 3 against
        // 3,001.000.
        return Format("[av:{0}, n:{1}, total:{2}]", FormatGrouped(Average(), 3), n,
                      std::integral<T> ? FormatGrouped(std::int64_t(total))
                                       : FormatGrouped(double(total), 3));
    }
};
using AverageInt = AverageOf<int>;
using AverageInt64 = AverageOf<std::int64_t>;
using AverageDouble = AverageOf<double>;
using AverageFloat = AverageOf<float>;
using AvInt = AverageInt;
using AvInt64 = AverageInt64;
using AvDouble = AverageDouble;
using AvFloat = AverageFloat;

template <class T> struct MinMaxOf {
    // Starts inside out, so that the first value replaces both. lowest() is needed because min()
    // of a floating type is its smallest positive number.
    T min = std::numeric_limits<T>::max(), max = std::numeric_limits<T>::lowest();

    void Add(T v) {
        // Two separate tests, since a first value has to set both ends. A nan fails both
        // comparisons and leaves the extremes as they were.
        if (v < min) min = v;
        if (v > max) max = v;
    }
    T Min() const { return min; }
    T Max() const { return max; }
    std::string ToString() const
        requires std::floating_point<T>
    {
        using NumberFormatExtensions::FormatGrouped;
        return Format("[min:{0}, max:{1}]", FormatGrouped(min, 3), FormatGrouped(max, 3));
    }
};
using MinMaxInt = MinMaxOf<int>;
using MinMaxInt64 = MinMaxOf<std::int64_t>;
using MinMaxDouble = MinMaxOf<double>;
using MinMaxFloat = MinMaxOf<float>;

// Average and extremes of the same values. Both parts must be fed together, as the count in av
// also tells whether minMax holds anything yet.
template <class T> struct MinMaxAvOf {
    AverageOf<T> av;
    MinMaxOf<T> minMax;

    void Add(T v) {
        av.Add(v);
        minMax.Add(v);
    }
    void Add(const MinMaxAvOf& other) {
        // An empty record still has its inside-out extremes. Merging them would set min to the
        // lowest and max to the highest number of T.
        if (other.Count() <= 0) return;
        av.Add(other.av);
        // The two extremes stand for all of the other record's values.
        minMax.Add(other.Min());
        minMax.Add(other.Max());
    }
    int Count() const { return av.n; }
    T Total() const { return av.total; }
    T Min() const { return minMax.min; }
    T Max() const { return minMax.max; }
    auto Average() const { return av.Average(); }

    std::string AsString() const {
        // Floating types go through Fill with three digits. Of the whole types only int shows its
        // total; the other pattern has no {4} and leaves that argument out.
        if constexpr (std::floating_point<T>)
            return ToString(3);
        else
            return Format(std::same_as<T, int> ? "[av:{0}, min:{1}, max:{2}, n:{3}, tot:{4}]"
                                               : "[av:{0}, min:{1}, max:{2}, n:{3}]",
                          PlainText(Average()), Min(), Max(), Count(), Total());
    }
    std::string ToString() const { return AsString(); }
    std::string ToString(int precision) const {
        return Fill("[av:{0}, min:{1}, max:{2}, tot:{4}, n:{3}]", precision);
    }
    std::string ToStringCompact(int precision) const { return Fill("av:{0}, {1} - {2}, n:{3}", precision); }

private:
    std::string Fill(const char* pattern, int precision) const {
        using namespace NumberFormatExtensions;
        // Whole numbers drop their decimals here while the average keeps them: at precision 3, a
        // min of 1 is written as 1, a max of 9.5 as 9.500 and an average of 1 as 1.000.
        const auto brief = [&](T v) {
            return std::integral<T> ? PlainText(v) : FormatWithMaxPrec(double(v), precision);
        };
        return Format(pattern, FormatWithPrec(Average(), precision), brief(Min()), brief(Max()), Count(),
                      brief(Total()));
    }
};
using MinMaxAvInt = MinMaxAvOf<int>;
using MinMaxAvInt64 = MinMaxAvOf<std::int64_t>;
using MinMaxAvDouble = MinMaxAvOf<double>;
using MinMaxAvFloat = MinMaxAvOf<float>;

// Of the last so many values.
class RollingAverage {
public:
    explicit RollingAverage(int windowSize, const std::vector<double>& initialArr = {});

    int WindowSize() const { return rollingWindow_.WindowSize(); }
    int Count() const { return rollingWindow_.Count(); }
    // Gives the value that left, or 0.
    double Add(double item);
    // Logs an error when it is empty.
    double Average() const;

private:
    RollingWindow<double> rollingWindow_;
    // The sum of what the window holds, up to rounding, so that Average needs no loop.
    double total_;
};

// The same, but silent when it is empty.
class LastNAverage {
public:
    explicit LastNAverage(int n) : recentValues_(n) {}

    void Add(double value) { recentValues_.Add(value); }
    // The count is asked first because RollingAverage::Average would log an error when empty.
    double GetAverage() const { return recentValues_.Count() == 0 ? -1 : recentValues_.Average(); }

private:
    RollingAverage recentValues_;
};

// Pearson's coefficient.
struct Correlation {
    // The plain sums play no part in Calculate, which works from the distances below. The order of
    // the fields matters: Add(x, y) fills them by position, up to meanY.
    double sumX = 0, sumY = 0, sumXY = 0, sumXX = 0, sumYY = 0;
    int n = 0;
    // The means, and the sums of products of the distances from them: these still see small differences
    // between large values, and none at all between equal ones.
    double meanX = 0, meanY = 0, awayXY = 0, awayXX = 0, awayYY = 0;

    void Add(double x, double y);
    void Add(const Correlation& other);
    // 0 where either side does not vary.
    double Calculate() const;
};

// Feeds each pair to the correlation and each side to its own record, so the three counts stay
// equal.
struct CorrMinMaxAv {
    Correlation corr;
    MinMaxAvDouble av1, av2;

    void Add(double x, double y) {
        corr.Add(x, y);
        av1.Add(x);
        av2.Add(y);
    }
    double Calculate() const { return corr.Calculate(); }
};

// Named records, in the order of their first use.
class MultiStats {
public:
    // Empties the map and the key list together; they must hold the same keys, since Dump looks up
    // each listed key with at().
    void Clear() { *this = {}; }
    void Add(const std::string& key, double value) { Record(key).Add(value); }
    void Add(const MultiStats& other);
    std::string Dump(bool eachItemOnSeparateLine = false, bool sorted = false) const;
    std::string ToString() const { return Dump(); }

private:
    MinMaxAvDouble& Record(const std::string& key);

    std::map<std::string, MinMaxAvDouble> stats_;
    // The map sorts by key, so the order of first use needs its own list.
    std::vector<std::string> keys_;
};

struct RangeFloat {
    float min = 0, max = 1;

    // Not clamped.
    float Lerp(float v) const { return ::Lerp(min, max, v); }
};

namespace AverageListExtensions {
template <class Selector = std::identity>
auto MinMaxAvDouble(const Sequence auto& items, Selector selector = {}) {
    // Qualified because the function itself has the name of the type here.
    HalvexShared::MinMaxAvDouble record;
    for (auto&& item : items) record.Add(double(selector(item)));
    return record;
}
} // namespace AverageListExtensions

namespace RollingAverageListExtensions {
// The average after each value.
std::vector<double> RollingAverage(const Sequence auto& values, int rollingAverageWindowSize) {
    HalvexShared::RollingAverage rolling(rollingAverageWindowSize);
    std::vector<double> averages;
    for (double value : values) {
        rolling.Add(value);
        // The first averages cover fewer values than the window holds: 2, 4, 6 with a window of 2
        // give 2, 3, 5.
        averages.push_back(rolling.Average());
    }
    return averages;
}
} // namespace RollingAverageListExtensions

} // namespace Ostrevan::HalvexShared
