// Texts are UTF-8. This reads, writes and compares them by characters (code points). Bytes that are no UTF-8
// count as U+FFFD, one each.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Reads the character at a place in a text and moves on.
char32_t NextCharacter(std::string_view text, std::size_t& at);
// Of the character that starts with this byte.
int Utf8Length(std::uint8_t lead);

std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);
std::string EncodeUtf8(char32_t character);
std::u16string EncodeUtf16(std::u32string_view characters);

// The same in every language, and always a single character: "ß" stays.
char32_t ToUpper(char32_t character);
char32_t ToLower(char32_t character);
// In capitals, as a language ("it") writes them.
std::string ToUpper(std::string_view text, std::string_view language);

// For comparing: "e" with a combining accent becomes "é", and what can't be seen is left out.
std::string Composed(std::string_view text);
