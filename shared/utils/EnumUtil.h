#pragma once

#include "runtime/base/Culture.h"
#include "runtime/base/EnumNames.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

namespace Ostrevan::Shared::Utils {

// For enumerations with names (ENUM_NAMES).
struct EnumUtil {
    // By ascending number.
    template <class T> static std::vector<T> GetValues() {
        std::vector<T> values;
        for (const EnumName& entry : NamesOf(T())) values.push_back(static_cast<T>(entry.value));
        std::sort(values.begin(), values.end());
        return values;
    }
    // Takes a name, letter by letter, or its number. What names no value throws.
    template <class T> static T Parse(std::string_view text) {
        T value{};
        if (!TryParse(text, value)) throw std::invalid_argument("No such value: " + std::string(text));
        return value;
    }
    template <class T> static bool TryParse(std::string_view text, T& value) {
        const auto number = Culture::ReadInteger(text);
        for (const EnumName& entry : NamesOf(T()))
            if (entry.name == text || entry.value == number) {
                value = static_cast<T>(entry.value);
                return true;
            }
        return false;
    }
};

} // namespace Ostrevan::Shared::Utils
