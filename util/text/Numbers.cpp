/*
 * Turns numbers into text by the rules of the current culture, which is looked up at each call,
 * and rounds up to powers of two. Decimals are formatted first and grouped afterwards, as an edit
 * of the finished text. The short forms with a postfix go through one template for integers and
 * doubles, which divides by 1000 until the limits are met.
 */
#include "util/text/Numbers.h"

#include "runtime/base/Text.h"
#include "runtime/math/Bounds.h"
#include "shared/log/Log.h"
#include "shared/utils/CultureInfoUtil.h"
#include "util/text/PlainText.h"

#include <bit>

namespace Ostrevan::HalvexShared {

namespace {
const Culture& Current() { return Shared::Utils::CultureInfoUtil::current(); }

std::string WithGroups(std::string number) {
    const Culture& culture = Current();
    // A string and not a char, because the narrow space for French takes several bytes in UTF-8.
    const char* separator = culture.tag == "fr-FR" ? "\u202F" : culture.decimal == ',' ? "." : ",";
    // Skips the minus sign, so that "-123" doesn't become "-,123".
    const std::size_t first = number.starts_with('-');
    // The end of the whole part. Groups are inserted from right to left, which keeps the positions
    // still to come valid: "-1234567.5" becomes "-1234,567.5" and then "-1,234,567.5".
    std::size_t end = std::min(number.find_first_not_of("0123456789", first), number.size());
    while (end > first + 3) number.insert(end -= 3, separator);
    return number;
}

// K, M, ... Y, then KY, MY, ... up to YYYY.
constexpr int POSTFIX_COUNT = 32;
// Counts from 0: 1 gives "M", 8 gives "KY" and 31, the last, "YYYY".
std::string Postfix(int i) { return "KMGTPEZY"[i % 8] + std::string(i / 8, 'Y'); }

template <class Number>
std::string Postfixed(Number value, std::int64_t limitK, std::int64_t limitRest, bool commaSeparated) {
    Number v = value;
    int divisions = 0;
    // With the limits 9999 and 999, 12345678 becomes 12345, then 12, and is shown as "12M". A
    // value equal to its limit stays undivided, and so does a negative one while the limits are
    // not negative.
    while (v > (divisions == 0 ? limitK : limitRest)) {
        v /= 1000;
        // Infinity never shrinks, so this count is what ends the loop for it.
        if (++divisions < POSTFIX_COUNT) continue;
        Shared::Log::Error(
            Format("ToPostfixedString({0}) - ran out of postfixes. v:{1}, idx:{2}, limits:{3}, {4}", value, v,
                   divisions, limitK, limitRest));
        break;
    }
    // Cuts and doesn't round: 1999 divided once shows as "1K".
    const std::string number =
        std::to_string(std::integral<Number> ? std::int64_t(v) : TruncateToInt64(double(v)));
    return (commaSeparated ? WithGroups(number) : number) + (divisions ? Postfix(divisions - 1) : "");
}
} // namespace

std::int64_t TruncateToInt64(double value) {
    // 2^63 is exact as a double while INT64_MAX is not, hence the comparison with the former. NaN
    // is tested first because it would slip through both limits into the cast.
    return std::isnan(value) ? 0 : value >= 0x1p63 ? INT64_MAX : std::int64_t(std::max(value, -0x1p63));
}

std::string NumberText(float value) { return Current().Write(value); }
std::string NumberText(double value) { return Current().Write(value); }

namespace Utils {
std::string AsString(Vec2 v) { return AsString2(std::array{v.x, v.y}, ","); }
std::string AsString(Vec3 v) { return AsString2(std::array{v.x, v.y, v.z}, ","); }
std::string AsString(Vec2Int v) { return AsString2(std::array{v.x, v.y}, ","); }
std::string AsString(Vec3Int v) { return AsString2(std::array{v.x, v.y, v.z}, ","); }
std::string AsString(const Bounds& bounds) {
    return Format("[min:{0}, max:{1}]", AsString(bounds.min), AsString(bounds.max));
}
} // namespace Utils

namespace NumberFormatExtensions {
std::string FormatWithPrec(double value, int precision) {
    return Current().Write(value, std::max(precision, 0));
}
std::string FormatWithMaxPrec(double value, int precision) {
    return FormatWithPrec(value, value == std::floor(value) ? 0 : precision);
}
std::string FormatGrouped(double value, int precision) {
    // Grouping after rounding catches a carry: 999.999 with two decimals becomes 1000.00 and only
    // then gets its separator.
    return WithGroups(FormatWithPrec(value, precision));
}
std::string FormatGrouped(std::int64_t value) { return WithGroups(std::to_string(value)); }
} // namespace NumberFormatExtensions

namespace IntExtensions {
std::int64_t NextPowerOf2(std::int64_t x) {
    return x <= 0 ? 0 : std::int64_t(std::bit_ceil(std::uint64_t(x)));
}

double NextPowerOf2(double x) {
    if (x <= 0) return 0;
    // Infinity and NaN come back unchanged, as they have no usable exponent.
    if (!std::isfinite(x)) return x;
    int exponent = 0;
    // frexp splits x into a fraction from 0.5 up to 1 and a power of two, and a fraction of
    // exactly 0.5 marks a power. 5 is 0.625 * 2^3 and gives 8. 8 is 0.5 * 2^4, which would give
    // 16, so it is returned as it is.
    const bool isPower = std::frexp(x, &exponent) == 0.5;
    return isPower && x >= 1 ? x : std::ldexp(1, exponent);
}

std::string ToPostfixedString(std::int64_t value, std::int64_t limitBeforePostfixK,
                              std::int64_t limitBeforePostfixRest, bool commaSeparated) {
    return Postfixed(value, limitBeforePostfixK, limitBeforePostfixRest, commaSeparated);
}
std::string ToPostfixedString(double value, std::int64_t limitBeforePostfixK,
                              std::int64_t limitBeforePostfixRest, bool commaSeparated) {
    return Postfixed(value, limitBeforePostfixK, limitBeforePostfixRest, commaSeparated);
}
} // namespace IntExtensions

} // namespace Ostrevan::HalvexShared
