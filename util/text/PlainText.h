// Any value as a log line or a key shows it: numbers in the current culture, enumerations by name, dates in
// their sortable form, records by their ToString, and nothing for what is missing.
#pragma once

#include "runtime/base/EnumNames.h"
#include "runtime/base/TypeName.h"
#include "runtime/math/Vector.h"
#include "util/collections/Sequence.h"

#include <string>

struct Bounds;

namespace Ostrevan::HalvexShared {

// A float has its own overload so that it isn't widened first: as a double, 0.1f is about
// 0.10000000149.
std::string NumberText(float value);
std::string NumberText(double value);

namespace Utils {
// "[1,2.5]"
std::string AsString(Vec2 v);
std::string AsString(Vec3 v);
std::string AsString(Vec2Int v);
std::string AsString(Vec3Int v);
// "[min:[0,1,2], max:[2,3,4]]"
std::string AsString(const Bounds& bounds);
} // namespace Utils

template <class T, class... Others>
concept OneOf = (std::same_as<T, Others> || ...);

// The first branch that fits wins: bool and char stand before the integers, or 'A' would show as
// 65. A type that fits nowhere shows its type name, so a missing branch gives odd text and no
// error.
template <class T> std::string PlainText(const T& value) {
    if constexpr (std::is_pointer_v<T> && Text<T>)
        return value ? value : "";
    else if constexpr (Text<T>)
        return std::string(value);
    else if constexpr (std::same_as<T, bool>)
        return value ? "True" : "False";
    else if constexpr (std::same_as<T, char>)
        return {value};
    else if constexpr (std::integral<T>)
        return std::to_string(value);
    else if constexpr (std::floating_point<T>)
        return NumberText(value);
    else if constexpr (std::is_enum_v<T>) {
        // A value without a name falls through to its number: Language::German gives "German", but
        // Language(9) gives "9".
        if constexpr (requires { NamesOf(value); })
            if (!NameOf(value).empty()) return std::string(NameOf(value));
        return std::to_string(+std::underlying_type_t<T>(value));
    } else if constexpr (requires { value.ToString(); })
        return value.ToString();
    else if constexpr (requires { value.ToSortable(); })
        return value.ToSortable();
    else if constexpr (OneOf<T, Vec2, Vec3, Vec2Int, Vec3Int, Bounds>)
        return Utils::AsString(value);
    else if constexpr (Nullable<T>)
        return value ? PlainText(*value) : "";
    else
        return std::string(TypeName<T>());
}

namespace ListExtensions {
std::string Join(const Sequence auto& l, auto&& mapping, std::string_view separator) {
    std::string text;
    // Empty before the first element and the separator from then on, so separators stand only
    // between elements and an empty list gives an empty text.
    std::string_view before;
    for (const ElementOf<decltype(l)>& element : l) {
        text.append(before).append(mapping(element));
        before = separator;
    }
    return text;
}
std::string Join(const Sequence auto& l, std::string_view separator) {
    return Join(l, [](const auto& element) { return PlainText(element); }, separator);
}
// "[1, 2, 3]", or "null" for a pointer to none.
template <class S> std::string AsString2(const S& l, std::string_view separator = ", ") {
    // A pointer or optional is opened first, and then its list is shown. The elements go through
    // PlainText, which has no branch for lists, so an inner std::vector shows as its type name.
    if constexpr (Nullable<S>)
        return l ? AsString2(*l, separator) : "null";
    else
        return '[' + Join(l, separator) + ']';
}
} // namespace ListExtensions

namespace Utils {
using ListExtensions::AsString2;
}

} // namespace Ostrevan::HalvexShared
