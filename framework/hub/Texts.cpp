/*
 * Turns values into text and back: joined and searched texts, Base64, curve keys, dates and pieces
 * of JSON. The functions keep no state between calls, and the readers report unusable input by
 * throwing. The JSON part works on text at both ends: Member cuts one value out as JSON text,
 * which a Read overload can then parse into a typed variable. Both whole-number overloads share
 * ReadWhole for its range check.
 */
#include "framework/hub/Texts.h"

#include "runtime/base/Text.h"
#include "runtime/base/Unicode.h"
#include "shared/utils/CultureInfoUtil.h"

#include <nlohmann/json.hpp>

#include <cmath>

namespace RastelFramework {

// ---- Texts ----

std::string Replace(std::string_view s, std::string_view separators, std::string_view newVal) {
    // A set of single characters, not one separator string. Decoding first lets a character of
    // several bytes match as a whole.
    const std::u32string between = DecodeUtf8(separators);
    std::string joined;
    bool isBetween = false;
    for (char32_t character : DecodeUtf8(s)) {
        if (between.find(character) != between.npos) {
            // Only remembers the gap; newVal is written once a kept character follows. Runs thus
            // shrink to one and the ends get none: " a  b " with a space and "_" gives "a_b".
            isBetween = !joined.empty();
            continue;
        }
        if (std::exchange(isBetween, false)) joined += newVal;
        joined += EncodeUtf8(character);
    }
    return joined;
}

bool Contains(std::optional<std::string_view> source, std::string_view parolaDaTrovare,
              TipoComparazione tipoComparazione) {
    using enum TipoComparazione;
    const TipoComparazione kind = tipoComparazione;
    // Both texts take the same steps, or they could not match. Upper case follows "en" in every
    // kind that ignores case, whatever the current culture.
    const auto comparable = [kind](std::string_view written) {
        const bool isOrdinal = kind == Ordinal || kind == OrdinalIgnoreCase;
        const std::string text = isOrdinal ? std::string(written) : Composed(written);
        const bool keepsCase = kind == Ordinal || kind == CurrentCulture || kind == InvariantCulture;
        return keepsCase ? text : ToUpper(text, "en");
    };
    // No source gives false, while an empty word is found in any source that is there.
    return source && comparable(*source).find(comparable(parolaDaTrovare)) != std::string::npos;
}

// ---- Base64 ----

static std::string_view Digits(bool safeMode) {
    return safeMode ? "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_"
                    : "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string ToBase64(std::string_view stringa, bool safeMode) {
    const std::string_view digits = Digits(safeMode);
    std::string text;
    for (std::size_t i = 0; i < stringa.size(); i += 3) {
        const std::string_view group = stringa.substr(i, 3);
        unsigned bits = 0;
        // Packs three bytes into 24 bits, with 0 for missing ones. The cast keeps bytes above 127
        // from spreading their sign over the others.
        for (std::size_t k = 0; k < 3; ++k)
            bits = bits << 8 | (k < group.size() ? static_cast<unsigned char>(group[k]) : 0u);
        // A group of n bytes gives n + 1 digits, then padding. "M" is 77, so the digits are 19 and
        // 16: "TQ==".
        for (std::size_t k = 0; k < 4; ++k)
            text += k <= group.size() ? digits[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string FromBase64(std::string_view stringa, bool safeMode) {
    const auto fail = [] { throw std::invalid_argument("This text is no Base64"); };
    // The padding is required in safe mode too, as ToBase64 writes it in both.
    if (stringa.size() % 4 != 0) fail();
    // Takes off at most two padding signs; a further one fails below as an unknown digit.
    std::string_view body = stringa;
    while (stringa.size() - body.size() < 2 && body.ends_with('=')) body.remove_suffix(1);
    std::string bytes;
    unsigned bits = 0;
    int count = 0; // of bits not yet written
    for (const char c : body) {
        // Safe mode reads the plain form too.
        std::size_t digit = Digits(false).find(c);
        if (digit == std::string_view::npos && safeMode) digit = Digits(true).find(c);
        if (digit == std::string_view::npos) fail();
        // Old bits may run out at the top, since at most the lowest 12 are still needed.
        bits = bits << 6 | unsigned(digit);
        count += 6;
        if (count < 8) continue;
        count -= 8;
        // For "TQ==" the 12 bits hold 1232; shifted by 4 that is 77, "M" again. The 4 bits left
        // over are dropped.
        bytes += char(bits >> count & 255);
    }
    return bytes;
}

std::string StampaKeyframe(const Curve::Key& key) {
    // Indexed by key.weighted, so the order must follow its values.
    static constexpr std::string_view modes[] = {"None", "In", "Out", "Both"};
    const Culture& culture = Ostrevan::Shared::Utils::CultureInfoUtil::current();
    return Format(
        "Time: {0} ♦ Value: {1} ♦ InTangent: {2} ♦ OutTangent: {3} ♦ InWeight: {4} ♦ OutWeight: {5} ♦ "
        "Weighted Mode: {6}",
        culture.Write(key.time), culture.Write(key.value), culture.Write(key.inTangent),
        culture.Write(key.outTangent), culture.Write(key.inWeight), culture.Write(key.outWeight),
        modes[std::size_t(key.weighted)]);
}

// ---- Dates ----

std::string ToStringa(DateTime date, bool orario) {
    const std::string sortable = date.ToSortable(); // "2024-03-05 14:07:09Z"
    // Cuts by fixed positions, turning the example into "05/03/2024".
    const std::string day = sortable.substr(8, 2) + "/" + sortable.substr(5, 2) + "/" + sortable.substr(0, 4);
    return orario ? day + " " + date.ToClock() : day;
}

DateTime ToDateTime(std::string_view text) {
    std::string whole(text);
    // Ten characters are taken as a day alone, such as "05/03/2024", and get midnight.
    if (text.size() == 10) whole += " 00:00:00";
    if (const auto date = DateTime::FromDayFirst(whole)) return *date;
    throw std::invalid_argument("This is no date: " + std::string(text));
}

static constexpr long long MICROSECONDS_FROM_1601_TO_1970 = 11644473600'000000;

// Counts tenths of a microsecond from 1601, so the Unix start becomes 116444736000000000. The way
// back drops the last digit.
JsonDateTime::JsonDateTime(DateTime universal)
    : value((universal.ToUnix() + MICROSECONDS_FROM_1601_TO_1970) * 10) {}
JsonDateTime::operator DateTime() const {
    return DateTime::FromUnix(value / 10 - MICROSECONDS_FROM_1601_TO_1970);
}

// ---- JSON ----

namespace Json {
using nlohmann::json;

std::string Text(bool value) { return value ? "true" : "false"; }
std::string Text(double value) { return json(value).dump(); }
std::string Text(float value) {
    // A float widened to double would show its rounding, 0.1 as 0.10000000149011612. Infinity and
    // NaN take the double path, where the library writes null.
    return std::isfinite(value) ? Culture::Invariant().Write(value) : Text(double(value));
}
std::string Text(std::string_view value) {
    // Broken UTF-8 is replaced; the library's default would throw.
    return json(value).dump(-1, ' ', false, json::error_handler_t::replace);
}

std::string Member(std::string_view object, std::string_view name) {
    if (object.empty()) return {};
    const json parsed = json::parse(object);
    const auto found = parsed.find(name);
    // A null member counts as missing. A string keeps its quotes, so the result is still JSON.
    return found == parsed.end() || found->is_null() ? "" : found->dump();
}
template <class N> static void ReadWhole(std::string_view text, N& value) {
    const json number = json::parse(text);
    const auto isWithin = [](double whole) {
        // The largest 64-bit values round up to a power of two as doubles, which no longer fits,
        // so the upper test must leave it out.
        return whole >= double(std::numeric_limits<N>::min()) &&
               whole < double(std::numeric_limits<N>::max());
    };
    // Checked before the conversion, which would not report an overflow itself. Fractions are cut
    // off, 3.9 to 3, and -1 is refused for an unsigned type.
    const bool fits = number.is_number_float()      ? isWithin(std::trunc(number.get<double>()))
                      : number.is_number_unsigned() ? std::in_range<N>(number.get<std::uint64_t>())
                                                    : std::in_range<N>(number.get<std::int64_t>());
    if (!fits) throw std::out_of_range("This number does not fit: " + std::string(text));
    value = number.get<N>();
}

void Read(std::string_view text, bool& value) { value = json::parse(text).get<bool>(); }
void Read(std::string_view text, long long& value) { ReadWhole(text, value); }
void Read(std::string_view text, unsigned long long& value) { ReadWhole(text, value); }
void Read(std::string_view text, float& value) { value = json::parse(text).get<float>(); }
void Read(std::string_view text, double& value) { value = json::parse(text).get<double>(); }
void Read(std::string_view text, std::string& value) { value = json::parse(text).get<std::string>(); }
} // namespace Json

} // namespace RastelFramework
