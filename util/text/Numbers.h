// Numbers as text in the current culture, and powers of two.
#pragma once

#include <concepts>
#include <cstdint>
#include <string>

namespace Ostrevan::HalvexShared {

// Exact halves round to the even neighbour.
namespace NumberFormatExtensions {
// "2.50"
std::string FormatWithPrec(double value, int precision);
// The same, but a whole number has no decimals.
std::string FormatWithMaxPrec(double value, int precision);
// "12,345.60"
std::string FormatGrouped(double value, int precision);
std::string FormatGrouped(std::int64_t value);
} // namespace NumberFormatExtensions

namespace IntExtensions {
// The smallest that is not below x; 0 for x <= 0.
std::int64_t NextPowerOf2(std::int64_t x);
auto NextPowerOf2(std::integral auto x) { return decltype(+x)(NextPowerOf2(std::int64_t(x))); }
// Below 1 it is the smallest above x.
double NextPowerOf2(double x);

// "12K", "3M": a value above the first limit is divided by 1000, and again while it is above the second.
std::string ToPostfixedString(std::int64_t value, std::int64_t limitBeforePostfixK,
                              std::int64_t limitBeforePostfixRest, bool commaSeparated);
std::string ToPostfixedString(double value, std::int64_t limitBeforePostfixK,
                              std::int64_t limitBeforePostfixRest, bool commaSeparated);
std::string ToPostfixedString(std::integral auto value, std::int64_t limitBeforePostfixK,
                              std::int64_t limitBeforePostfixRest, bool commaSeparated) {
    return ToPostfixedString(std::int64_t(value), limitBeforePostfixK, limitBeforePostfixRest,
                             commaSeparated);
}
} // namespace IntExtensions

// Toward zero. Saturates, and NaN gives 0, where a cast would be undefined.
std::int64_t TruncateToInt64(double value);

} // namespace Ostrevan::HalvexShared
