#include "runtime/base/Text.h"

#include "runtime/base/Culture.h"

#include <charconv>
#include <clocale>
#include <wctype.h>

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
        if (close == pattern.npos || number.ec != std::errc() || place >= values.size()) {
            text += c;
            pattern.remove_prefix(1);
            continue;
        }
        // What follows the colon draws the number: "0.0" has one decimal.
        const std::string_view inside = pattern.substr(0, close);
        const auto colon = inside.find(':'), point = inside.find('.');
        const int decimals = colon == inside.npos ? -1 : point == inside.npos ? 0 : int(close - point - 1);
        (values.begin() + place)->AppendTo(text, decimals);
        pattern.remove_prefix(close + 1);
    }
    return text;
}

std::string ToUpper(std::string_view text, std::string_view language) {
    static const locale_t letters = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    const bool hasDottedI = language == "tr" || language == "az";
    std::string upper;
    upper.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const auto lead = static_cast<unsigned char>(text[i]);
        const std::size_t length = lead < 0xC0 ? 1 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
        const std::string_view letter = text.substr(i, length);
        i += length;
        if (letter == "i" && hasDottedI) {
            upper += "\u0130";
            continue;
        }
        std::uint32_t code = length == 1 ? lead : lead & (0xFFu >> (length + 1));
        for (std::size_t b = 1; b < letter.size(); ++b) code = code << 6 | (letter[b] & 0x3F);
        const auto capital = letters ? towupper_l(wint_t(code), letters) : code;
        if (capital == code || letter.size() != length) {
            upper += letter;
        } else if (capital < 0x80) {
            upper += char(capital);
        } else if (capital < 0x800) {
            upper += {char(0xC0 | capital >> 6), char(0x80 | (capital & 0x3F))};
        } else {
            upper += {char(0xE0 | capital >> 12), char(0x80 | (capital >> 6 & 0x3F)),
                      char(0x80 | (capital & 0x3F))};
        }
    }
    return upper;
}
