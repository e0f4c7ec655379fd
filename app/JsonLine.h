// The lines that the driver prints.
#pragma once

#include <cmath>
#include <nlohmann/json.hpp>

using JsonLine = nlohmann::ordered_json;

// Bytes that are no UTF-8 must not end a run.
inline std::string JsonText(const JsonLine& line) {
    return line.dump(-1, ' ', false, JsonLine::error_handler_t::replace);
}

inline double Rounded(double number, int decimals) {
    const double unit = std::pow(10, decimals);
    return std::round(number * unit) / unit;
}
