/*
 * Turns numbers into text with a culture's decimal sign and reads such text back. Writing goes
 * through std::to_chars, which knows only the point, and then replaces it. Reading needs no
 * culture, because it maps a comma to a point before parsing.
 */
#include "runtime/base/Culture.h"

#include "runtime/base/Text.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace {
// Invariant() returns the first element, so that one has to stay in front.
const std::array<Culture, 6> CULTURES = {{
    {"", "Invariant Language (Invariant Country)", '.'},
    {"en-US", "English (United States)", '.'},
    {"fr-FR", "French (France)", ','},
    {"de-DE", "German (Germany)", ','},
    {"it", "Italian", ','},
    {"es-ES", "Spanish (Spain)", ','},
}};

template <class Number> std::string Shortest(Number value, char decimal) {
    const Number size = std::abs(value);
    // From 0.00001 up to just below 1e15 the digits are written out; outside that an exponent
    // keeps the text short and within the 64 characters. Not-a-number fails both comparisons and
    // takes the exponent branch, which writes it as a word.
    const bool plain = size == 0 || (size >= Number(1e-5) && size < Number(1e15));
    char text[64];
    const auto end = std::to_chars(text, text + sizeof text, value,
                                   plain ? std::chars_format::fixed : std::chars_format::scientific);
    std::replace(text, end.ptr, '.', decimal);
    return {text, end.ptr};
}
} // namespace

const Culture& Culture::Invariant() { return CULTURES[0]; }

const Culture* Culture::Find(std::string_view tag) {
    const auto found = std::find_if(CULTURES.begin(), CULTURES.end(), [&](auto& c) { return c.tag == tag; });
    return found == CULTURES.end() ? nullptr : &*found;
}

std::string Culture::Write(double value) const { return Shortest(value, decimal); }
std::string Culture::Write(float value) const { return Shortest(value, decimal); }
std::string Culture::Write(std::int64_t value) const { return std::to_string(value); }

std::string Culture::Write(double value, int decimals) const {
    // The largest double has 309 digits before the point, so 320 leaves room for them, a sign and
    // the point.
    std::string text(std::isfinite(value) ? 320 + decimals : 8, '\0');
    const auto end =
        std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::fixed, decimals);
    text.resize(end.ptr - text.data());
    std::replace(text.begin(), text.end(), '.', decimal);
    return text;
}

std::optional<double> Culture::ReadDouble(std::string_view text) {
    std::string plain(Trim(text));
    const auto sign = plain.find_first_of(".,");
    if (sign != plain.npos) plain[sign] = '.';
    // Only the first sign was replaced, so a comma left over means two separators: "0,5" becomes
    // "0.5", but "1.234,5" gives nothing.
    if (plain.find(',') != plain.npos) return std::nullopt;
    return AsNumber<double>(plain);
}

std::optional<std::int64_t> Culture::ReadInteger(std::string_view text) {
    return AsNumber<std::int64_t>(Trim(text));
}

// The result points into the caller's text and lives no longer than that.
std::string_view Trim(std::string_view text) {
    constexpr std::string_view SPACE = " \t\r\n\f\v";
    const auto first = text.find_first_not_of(SPACE);
    return first == text.npos ? std::string_view()
                              : text.substr(first, text.find_last_not_of(SPACE) - first + 1);
}
