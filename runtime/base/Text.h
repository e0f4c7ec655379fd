// Numbers from text, and text with numbered placeholders: Format("Found {0} after {1:0.0}s", code, seconds).
#pragma once

#include <charconv>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

// The number that a whole text is, written culture-free and perhaps with a plus; else none.
template <class Number> std::optional<Number> AsNumber(std::string_view text) {
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number number{};
    const char* const end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

// What fills a placeholder. Numbers are written culture-free, a bool as True or False.
class FormatValue {
public:
    FormatValue(std::string_view text) : value_(text) {}
    FormatValue(const std::string& text) : value_(std::string_view(text)) {}
    FormatValue(const char* text) : value_(std::string_view(text ? text : "")) {}
    FormatValue(bool value) : value_(std::string_view(value ? "True" : "False")) {}
    FormatValue(float value) : value_(value) {}
    FormatValue(double value) : value_(value) {}
    template <std::integral T> FormatValue(T value) : value_(static_cast<std::int64_t>(value)) {}

    void AppendTo(std::string& text, int decimals) const;

private:
    std::variant<std::string_view, std::int64_t, float, double> value_;
};

// "{0}" takes the first value, "{1:0.00}" the second with two decimals; "{{" and "}}" stand for single
// braces. A placeholder without a value stays as it is written, so that formatting never fails.
std::string FormatValues(std::string_view pattern, std::initializer_list<FormatValue> values);

template <class... Values> std::string Format(std::string_view pattern, const Values&... values) {
    return FormatValues(pattern, {FormatValue(values)...});
}
