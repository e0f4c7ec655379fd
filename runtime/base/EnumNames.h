// Names of enumeration values, written once beside the enumeration:
//
//   enum class Difficulty { Easy, Medium, Hard };
//   ENUM_NAMES(Difficulty, Easy, Medium, Hard)
//
// Templates, log lines and look-ups by text all use them.
#pragma once

#include "runtime/base/ForEach.h"

#include <optional>
#include <span>
#include <string_view>

struct EnumName {
    std::string_view name;
    long long value;
};

#define ENUM_NAMES(Enum, ...)                                                                                \
    inline std::span<const EnumName> NamesOf(Enum) {                                                         \
        using enum Enum;                                                                                     \
        static constexpr EnumName names[] = {FOR_EACH(ENUM_NAME_ENTRY, __VA_ARGS__)};                        \
        return names;                                                                                        \
    }
#define ENUM_NAME_ENTRY(value) {#value, static_cast<long long>(value)},

template <class E> std::string_view NameOf(E value) {
    for (const EnumName& entry : NamesOf(value))
        if (entry.value == static_cast<long long>(value)) return entry.name;
    return {};
}

template <class E> std::optional<E> EnumFromName(std::string_view name) {
    for (const EnumName& entry : NamesOf(E()))
        if (entry.name == name) return static_cast<E>(entry.value);
    return {};
}
