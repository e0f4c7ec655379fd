/*
 * Cuts, searches, edits and permutes UTF-8 texts. Work that depends on single characters decodes
 * the text to UTF-32, changes that and encodes it again, mostly through Edited. Searches for a
 * whole piece of text stay on the bytes, since valid UTF-8 can match only at the start of a
 * character. The lazy sequences keep their state inside the lambda that they wrap, and each call
 * makes one more result until an empty optional ends the walk.
 */
#include "util/text/StringExtensions.h"

#include "runtime/base/Culture.h"
#include "util/collections/ListExtensions.h"

#include <istream>
#include <utility>

namespace Ostrevan::HalvexShared {

char32_t MyStringReader::Peek() const { return s_[CheckedIndex(int(pos_), std::ssize(s_))]; }

char32_t MyStringReader::Read() {
    // Peek comes first: at the end it throws, and the position stays where it was.
    const char32_t character = Peek();
    ++pos_;
    return character;
}

// substr gets the old position while pos_ moves to the end. At the end already, this gives an
// empty text and doesn't throw.
std::string MyStringReader::ReadToEnd() { return EncodeUtf8(s_.substr(std::exchange(pos_, s_.size()))); }

std::string MyStringReader::ReadToSeparator(char32_t separator, bool consumeSeparator) {
    std::string result;
    TryReadToSeparator(result, separator, consumeSeparator);
    return result;
}

bool MyStringReader::TryReadToSeparator(std::string& result, char32_t separator, bool consumeSeparator) {
    const std::size_t at = s_.find(separator, pos_);
    if (at == s_.npos) {
        result = ReadToEnd();
        return false;
    }
    result = EncodeUtf8(s_.substr(pos_, at - pos_));
    // Adds 1 or 0. Without consuming, the cursor stands on the separator, so the same call again
    // gives an empty text until the separator is read.
    pos_ = at + consumeSeparator;
    return true;
}

namespace {
std::string Edited(std::string_view s, auto&& edit) {
    std::u32string characters = DecodeUtf8(s);
    edit(characters);
    return EncodeUtf8(characters);
}

// The recursion "swap each later character to here, permute the rest, swap back" with a stack of its own.
struct Permuter {
    int k, m;
    // Entry i tells with which position k + i is swapped at present. A new entry names its own
    // position, which means no swap yet.
    std::vector<int> swappedWith{}; // for the positions from k on
    bool hasStarted = false;

    std::optional<std::string> Next(std::span<char32_t> list) {
        // The first call skips Advance and so gives the starting order. With k above m, as for an
        // empty text, there is no result at all; with k equal to m there is exactly one.
        if (k > m || (std::exchange(hasStarted, true) && !Advance(list))) return std::nullopt;
        while (k + CountOf(swappedWith) < m) swappedWith.push_back(k + CountOf(swappedWith));
        return EncodeUtf8({list.data(), list.size()});
    }
    // Goes to the next order, deepest position first. From "abc", position 1 swaps with 2 and
    // gives "acb". On the next call that swap is undone, position 1 has no partner left and is
    // dropped, and position 0 swaps with 1 and gives "bac". Next then refills the stack.
    bool Advance(std::span<char32_t> list) {
        for (; !swappedWith.empty(); swappedWith.pop_back()) {
            char32_t& here = list[k + swappedWith.size() - 1];
            int& other = swappedWith.back();
            // Undoes the current swap before anything else. This is what brings the list back to
            // its first order when the walk is through.
            Utils::Swap(here, list[other]);
            if (other == m) continue;
            Utils::Swap(here, list[++other]);
            return true;
        }
        return false;
    }
};
} // namespace

namespace StringExtensions {
// Decodes the whole text, so the cost grows with its length; keep it out of loop conditions.
int Length(std::string_view s) { return CountOf(DecodeUtf8(s)); }

std::vector<std::string> Split(std::string_view s, char separator) {
    std::vector<std::string> pieces;
    for (std::size_t at; (at = s.find(separator)) != s.npos; s.remove_prefix(at + 1))
        pieces.emplace_back(s.substr(0, at));
    // The rest is always a piece: "a," gives "a" and an empty one, and an empty text gives one
    // empty piece.
    pieces.emplace_back(s);
    return pieces;
}

std::vector<std::string> SplitAndTrim(std::string_view s, char separator) {
    std::vector<std::string> pieces = Split(s, separator);
    for (std::string& piece : pieces) piece = std::string(Trim(piece));
    return pieces;
}

std::string PadLeft(std::string_view s, int width) {
    // Counts characters and not bytes, so "é" padded to 3 gets two spaces. A text that is already
    // wider comes back whole.
    return std::string(std::max(width - Length(s), 0), ' ').append(s);
}
std::string PadRight(std::string_view s, int width) {
    return std::string(s).append(std::max(width - Length(s), 0), ' ');
}

std::string ToUpperSafe(std::string_view s) {
    return Edited(s, [](std::u32string& all) {
        // Maps one character to one character, so the length in characters never changes.
        // AllIndexesOf relies on this for its positions.
        for (char32_t& c : all) c = ToUpper(c);
    });
}
std::string ToLowerSafe(std::string_view s) {
    return Edited(s, [](std::u32string& all) {
        for (char32_t& c : all) c = ToLower(c);
    });
}
std::string ToUpperFirst(std::string_view s) {
    return Edited(s, [](std::u32string& all) {
        if (!all.empty()) all[0] = ToUpper(all[0]);
    });
}

std::string Truncate(std::string_view s, int maxLength, std::string_view suffix) {
    if (Length(s) <= maxLength) return std::string(s);
    // "abcdef" cut to 3 gives "abc...". A negative length counts as 0 and leaves only the suffix.
    return EncodeUtf8(DecodeUtf8(s).substr(0, std::max(maxLength, 0))).append(suffix);
}

std::string TruncateAfterN(std::string_view s, std::string_view separator, int count,
                           bool includeFinalSeparator) {
    // The search goes on one byte after the last hit, so "aa" is found in "aaa" at 0 and at 1, and
    // a count of 2 leaves "a". A count of 0 or less never enters the loop and keeps the whole
    // text.
    for (std::size_t at = s.find(separator); count > 0 && at != s.npos; at = s.find(separator, at + 1))
        if (--count == 0)
            return std::string(s.substr(0, at + (includeFinalSeparator ? separator.size() : 0)));
    return std::string(s);
}
std::string TruncateAfterN(std::string_view s, char32_t character, int count, bool includeFinalCharacter) {
    return TruncateAfterN(s, EncodeUtf8(character), count, includeFinalCharacter);
}
std::string TruncateAtFirst(std::string_view s, std::string_view searchString, bool includeSearchString) {
    return TruncateAfterN(s, searchString, 1, includeSearchString);
}
std::string TruncateAtFirst(std::string_view s, char32_t character, bool includeCharacter) {
    return TruncateAfterN(s, character, 1, includeCharacter);
}
std::string TruncateAtFirstOfAnyOf(std::string_view s, std::u32string_view separators,
                                   bool includeFinalCharacter) {
    return Edited(s, [&](std::u32string& all) {
        if (const std::size_t at = all.find_first_of(separators); at != all.npos)
            all.resize(at + includeFinalCharacter);
    });
}
std::string TruncateAtFirstOfAnyOf(std::string_view s, std::string_view separators,
                                   bool includeFinalCharacter) {
    return TruncateAtFirstOfAnyOf(s, DecodeUtf8(separators), includeFinalCharacter);
}

std::string ReplaceFirst(std::string_view s, std::string_view search, std::string_view replace) {
    // An empty search text is found at 0, so the replacement is then put in front.
    const std::size_t at = s.find(search);
    if (at == s.npos) return std::string(s);
    return std::string(s.substr(0, at)).append(replace).append(s.substr(at + search.size()));
}
std::string RemoveFirst(std::string_view s, std::string_view substring) {
    return ReplaceFirst(s, substring, "");
}
std::string RemoveFirst(std::string_view s, char32_t c) { return RemoveFirst(s, EncodeUtf8(c)); }

std::string Reversed(std::string_view s) { return Edited(s, std::ranges::reverse); }
std::string Shuffled(std::string_view s) {
    return Edited(s, [](std::u32string& all) { ListExtensions::Shuffle(all); });
}

int GetRandomIndex(std::string_view s) { return GetRandomIndex(s, TheWorld().random); }
int GetRandomIndex(std::string_view s, Random& rand) { return rand.Int(0, Length(s)); }
char32_t GetRandomElement(std::string_view s) { return GetRandomElement(s, TheWorld().random); }
char32_t GetRandomElement(std::string_view s, Random& rand) {
    return ListExtensions::GetRandomElement(DecodeUtf8(s), rand);
}

int GetFirstInteger(std::string_view s) {
    // Without a hit, find_first_of gives npos, and removing more than the text holds would be
    // undefined, hence the min.
    s.remove_prefix(std::min(s.find_first_of("-0123456789"), s.size()));
    const bool isNegative = s.starts_with('-');
    // Unsigned, because overflow of an int would be undefined: "4294967297" gives 1. Negating it
    // while unsigned also lets "-2147483648" come out right.
    std::uint32_t value = 0; // wraps around
    for (std::size_t i = isNegative; i < s.size() && s[i] >= '0' && s[i] <= '9'; ++i)
        value = value * 10 + (s[i] - '0');
    return int(isNegative ? -value : value);
}

Lazy<int> AllIndexesOf(std::string_view haystack, std::string_view needle) {
    // An empty needle would be found at the same place for ever, as `from` would not move on.
    if (needle.empty()) return {};
    // The lambda owns decoded copies, so both arguments may be gone before the walk begins.
    return Lazy<int>([all = DecodeUtf8(ToUpperSafe(haystack)), wanted = DecodeUtf8(ToUpperSafe(needle)),
                      from = std::size_t(0)]() mutable -> std::optional<int> {
        const std::size_t at = all.find(wanted, from);
        if (at == all.npos) return std::nullopt;
        from = at + wanted.size();
        return int(at);
    });
}
} // namespace StringExtensions

char32_t StringReaderExtensions::ReadChar(std::istream& reader) {
    if (reader.peek() == std::istream::traits_type::eof()) return 0xFFFF;
    char bytes[4] = {};
    // The first byte, only peeked at, tells how many bytes the character has. If the stream ends
    // within it, gcount passes on only those that were read.
    reader.read(bytes, Utf8Length(std::uint8_t(reader.peek())));
    return DecodeUtf8({bytes, std::size_t(reader.gcount())})[0];
}

Lazy<std::string> Utils::GetPermutations(std::string_view s) {
    return Lazy<std::string>(
        [list = DecodeUtf8(s), permuter = Permuter{0, StringExtensions::Length(s) - 1}]() mutable {
            // The list lives in the lambda and is handed over anew at each call, so no reference
            // to it goes stale when the lambda is moved.
            return permuter.Next(list);
        });
}

Lazy<std::string> Utils::GetPermutations(std::span<char32_t> list, int k, int m) {
    // Checked right here and not at the first step of the walk. Unless k is below m nothing is
    // swapped, so the positions then need not exist.
    if (k < m) {
        CheckedIndex(k, CountOf(list));
        CheckedIndex(m, CountOf(list));
    }
    // Holds only a view: the caller's characters must outlive the walk and not be changed during
    // it. A walk that is given up early leaves them in the order reached.
    return Lazy<std::string>([list, permuter = Permuter{k, m}]() mutable { return permuter.Next(list); });
}

std::string Utils::GetAlphaOrderedPermutation(std::string_view s) { return Edited(s, std::ranges::sort); }

} // namespace Ostrevan::HalvexShared
