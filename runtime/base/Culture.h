// A locale: how a language writes numbers. An object of our own, because a global locale would also reach
// JSON, pictures and settings files.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct Culture {
    std::string tag;         // "de-DE"; empty for the culture of nobody
    std::string englishName; // "German (Germany)"
    char decimal = '.';

    // For everything that machines read.
    static const Culture& Invariant();
    static const Culture* Find(std::string_view tag);

    // The shortest text that reads back as the same number.
    std::string Write(double value) const;
    std::string Write(float value) const;
    std::string Write(std::int64_t value) const;
    // With a fixed count of decimals.
    std::string Write(double value, int decimals) const;

    // Reads what any culture wrote: group separators are never written, so a comma and a point both mean the
    // decimal sign, and a number survives a change of language.
    static std::optional<double> ReadDouble(std::string_view text);
    static std::optional<std::int64_t> ReadInteger(std::string_view text);

    bool operator==(const Culture& o) const { return tag == o.tag; }
};

// Without white space at both ends.
std::string_view Trim(std::string_view text);
