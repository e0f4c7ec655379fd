// Texts are UTF-8. Lengths and positions count characters (code points), so nothing here cuts one in two.
#pragma once

#include "runtime/base/Unicode.h"
#include "runtime/math/Random.h"
#include "util/collections/Sequence.h"
#include "util/packing/MemoryStream.h"

#include <iosfwd>
#include <span>
#include <string>

namespace Ostrevan::HalvexShared {

// A cursor over a text. Reading or peeking at the end throws.
class MyStringReader {
public:
    explicit MyStringReader(std::string_view text) : s_(DecodeUtf8(text)) {}

    bool Finished() const { return pos_ >= s_.size(); }
    char32_t Peek() const;
    char32_t Read();
    char32_t PeekChar() const { return Peek(); }
    char32_t ReadChar() { return Read(); }
    std::string ReadToEnd();
    // The rest, where no separator follows; the second form says false then.
    std::string ReadToSeparator(char32_t separator, bool consumeSeparator);
    bool TryReadToSeparator(std::string& result, char32_t separator, bool consumeSeparator);

private:
    std::u32string s_;
    std::size_t pos_ = 0;
};

namespace StringExtensions {
int Length(std::string_view s);
// At every separator; empty pieces are kept.
std::vector<std::string> Split(std::string_view s, char separator);
std::vector<std::string> SplitAndTrim(std::string_view s, char separator);
// With spaces.
std::string PadLeft(std::string_view s, int width);
std::string PadRight(std::string_view s, int width);

// The same whatever the device's language.
inline char32_t ToUpperSafe(char32_t c) { return ToUpper(c); }
inline char32_t ToLowerSafe(char32_t c) { return ToLower(c); }
std::string ToUpperSafe(std::string_view s);
std::string ToLowerSafe(std::string_view s);
std::string ToUpperFirst(std::string_view s);

// The suffix comes on top of `maxLength`.
std::string Truncate(std::string_view s, int maxLength, std::string_view suffix = "...");
// A text with fewer hits stays whole. Hits may overlap.
std::string TruncateAfterN(std::string_view s, std::string_view separator, int count,
                           bool includeFinalSeparator = false);
std::string TruncateAfterN(std::string_view s, char32_t character, int count,
                           bool includeFinalCharacter = false);
std::string TruncateAtFirst(std::string_view s, std::string_view searchString,
                            bool includeSearchString = false);
std::string TruncateAtFirst(std::string_view s, char32_t character, bool includeCharacter = false);
std::string TruncateAtFirstOfAnyOf(std::string_view s, std::u32string_view separators,
                                   bool includeFinalCharacter = false);
std::string TruncateAtFirstOfAnyOf(std::string_view s, std::string_view separators,
                                   bool includeFinalCharacter = false);
// An array needs no zero at its end.
template <class Char, std::size_t length>
std::string TruncateAtFirstOfAnyOf(std::string_view s, const Char (&separators)[length],
                                   bool includeFinalCharacter = false) {
    const Char* const end = std::find(separators, separators + length, Char());
    return TruncateAtFirstOfAnyOf(s, std::basic_string_view(separators, end), includeFinalCharacter);
}

std::string ReplaceFirst(std::string_view s, std::string_view search, std::string_view replace);
std::string RemoveFirst(std::string_view s, std::string_view substring);
std::string RemoveFirst(std::string_view s, char32_t c);
std::string Reversed(std::string_view s);
std::string Shuffled(std::string_view s);

int GetRandomIndex(std::string_view s);
int GetRandomIndex(std::string_view s, Random& rand);
char32_t GetRandomElement(std::string_view s);
char32_t GetRandomElement(std::string_view s, Random& rand);

// "x-42y" gives -42, and a text without digits 0.
int GetFirstInteger(std::string_view s);
// Ignores case. Hits never overlap.
Lazy<int> AllIndexesOf(std::string_view haystack, std::string_view needle);

inline MyStringReader AsReader(std::string_view s) { return MyStringReader(s); }
inline MemoryStream AsStream(std::string_view s) { return MemoryStream(Bytes(s.begin(), s.end())); }
} // namespace StringExtensions

// Both give 0xFFFF at the end.
namespace MemoryStreamExtensions {
inline char32_t ReadChar(MemoryStream& stream) { return char16_t(stream.ReadByte()); }
} // namespace MemoryStreamExtensions
namespace StringReaderExtensions {
char32_t ReadChar(std::istream& reader);
}

namespace Utils {
// "abc", "acb", "bac", "bca", "cba", "cab"; duplicates stay.
Lazy<std::string> GetPermutations(std::string_view s);
// Of the positions k to m, both included. Works in `list`, which a whole walk leaves as it was.
Lazy<std::string> GetPermutations(std::span<char32_t> list, int k, int m);
inline void Swap(char32_t& a, char32_t& b) { std::swap(a, b); }
// Sorted by character code.
std::string GetAlphaOrderedPermutation(std::string_view s);
} // namespace Utils

} // namespace Ostrevan::HalvexShared
