/*
 * Turns UTF-8 into characters and back with the help of utf8proc, and makes UTF-16, capitals and
 * the composed form. DecodeUtf8 repeats NextCharacter until the text ends; the capitals of a whole
 * text are made on the decoded characters, which are then encoded again.
 */
#include "runtime/base/Unicode.h"

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <utf8proc.h>

static const std::uint8_t* BytesOf(std::string_view text) {
    return reinterpret_cast<const std::uint8_t*>(text.data());
}

char32_t NextCharacter(std::string_view text, std::size_t& at) {
    std::int32_t character = 0;
    const std::string_view rest = text.substr(at);
    const auto length = utf8proc_iterate(BytesOf(rest), std::ssize(rest), &character);
    // A bad byte still moves the place on by one, without which DecodeUtf8 would never end.
    at += length > 0 ? length : 1;
    return length > 0 ? character : U'\uFFFD';
}

// The table holds 0 for a byte that can't lead; 1 keeps a caller moving that steps by this length.
int Utf8Length(std::uint8_t lead) { return std::max<int>(utf8proc_utf8class[lead], 1); }

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    for (std::size_t at = 0; at < text.size();) characters += NextCharacter(text, at);
    return characters;
}

std::string EncodeUtf8(char32_t character) {
    std::uint8_t bytes[4];
    return {bytes, bytes + utf8proc_encode_char(std::int32_t(character), bytes)};
}

std::string EncodeUtf8(std::u32string_view characters) {
    std::string text;
    for (char32_t character : characters) text += EncodeUtf8(character);
    return text;
}

std::u16string EncodeUtf16(std::u32string_view characters) {
    // Beyond U+FFFF a character takes two units: U+1F600 less 0x10000 is 0xF600, whose upper bits
    // 0x3D give 0xD83D and whose lower ten, 0x200, give 0xDE00.
    std::u16string units;
    for (char32_t c : characters)
        if (c < 0x10000)
            units += char16_t(c);
        else
            units += {char16_t(0xD800 | (c - 0x10000) >> 10), char16_t(0xDC00 | (c & 0x3FF))};
    return units;
}

// The dotless and the dotted "i" have their partners in some languages only.
char32_t ToUpper(char32_t c) { return c == U'ß' || c == U'ı' ? c : utf8proc_toupper(std::int32_t(c)); }
char32_t ToLower(char32_t c) { return c == U'İ' ? c : utf8proc_tolower(std::int32_t(c)); }

std::string ToUpper(std::string_view text, std::string_view language) {
    const bool hasDottedI = language == "tr" || language == "az";
    std::u32string characters = DecodeUtf8(text);
    // The dotted capital is chosen first, then the dotless "i" gets its partner, which the plain
    // ToUpper would leave as it is.
    for (char32_t& c : characters) c = hasDottedI && c == U'i' ? U'İ' : c == U'ı' ? U'I' : ToUpper(c);
    return EncodeUtf8(characters);
}

std::string Composed(std::string_view text) {
    std::uint8_t* composed = nullptr;
    const auto length = utf8proc_map(BytesOf(text), std::ssize(text), &composed,
                                     utf8proc_option_t(UTF8PROC_STABLE | UTF8PROC_COMPOSE | UTF8PROC_IGNORE));
    const std::unique_ptr<std::uint8_t, decltype(&std::free)> owner(composed, std::free);
    // Text that utf8proc refuses, such as broken UTF-8, comes back unchanged.
    return length < 0 ? std::string(text) : std::string(composed, composed + length);
}
