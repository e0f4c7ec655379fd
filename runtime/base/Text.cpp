/*
 * Writes a pattern out from left to right, cutting off its front whatever has been dealt with.
 * FormatValues finds the placeholders and AppendTo writes the chosen value, told by a negative
 * count of decimals that the pattern names no format.
 */
#include "runtime/base/Text.h"

#include "runtime/base/Culture.h"

#include <charconv>

void FormatValue::AppendTo(std::string& text, int decimals) const {
    const Culture& plain = Culture::Invariant();
    std::visit(
        [&](auto value) {
            if constexpr (std::is_same_v<decltype(value), std::string_view>)
                text += value;
            else if (decimals >= 0)
                text += plain.Write(static_cast<double>(value), decimals);
            else
                text += plain.Write(value);
        },
        value_);
}

std::string FormatValues(std::string_view pattern, std::initializer_list<FormatValue> values) {
    std::string text;
    while (!pattern.empty()) {
        const char c = pattern.front();
        if ((c == '{' || c == '}') && pattern.substr(1, 1) == pattern.substr(0, 1)) {
            text += c;
            pattern.remove_prefix(2);
            continue;
        }
        const auto close = c == '{' ? pattern.find('}') : pattern.npos;
        size_t place = 0;
        const auto number = std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), place);
        // What is no placeholder with a value gives out just its first character, and the rest is
        // looked at afresh.
        if (close == pattern.npos || number.ec != std::errc() || place >= values.size()) {
            text += c;
            pattern.remove_prefix(1);
            continue;
        }
        // What follows the colon draws the number: "0.0" has one decimal.
        const std::string_view inside = pattern.substr(0, close);
        const auto colon = inside.find(':'), point = inside.find('.');
        // In "{1:0.00}" the point is at 4 and the brace at 7, so there are 7 - 4 - 1 = 2 decimals;
        // "{1:0}" has 0.
        const int decimals = colon == inside.npos ? -1 : point == inside.npos ? 0 : int(close - point - 1);
        (values.begin() + place)->AppendTo(text, decimals);
        pattern.remove_prefix(close + 1);
    }
    return text;
}
