// Text with numbered placeholders: Format("Found {0} after {1:0.0}s", code, seconds).
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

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
