// Values for log lines, with their elements as JSON. The plain forms are in PlainText.h.
#pragma once

#include "util/text/Json.h"

namespace Ostrevan::HalvexShared {

namespace Utils {
// "a":1
template <class K, class V> std::string AsString(const std::pair<K, V>& pair) {
    return ToJson(pair.first) + ':' + ToJson(pair.second);
}

// {"a":1, "b":2}
std::string DictAsString(const Dictionary auto& dictionary) {
    return '{' +
           ListExtensions::Join(dictionary, [](const auto& pair) { return AsString(pair); }, ", ") + '}';
}

// A sequence as ["a", "b"], what is missing as null, and any other value as its JSON.
template <class T> std::string AsString(const T& value) {
    if constexpr (Nullable<T>)
        return value ? AsString(*value) : "null";
    else if constexpr (Dictionary<T>)
        return DictAsString(value);
    else if constexpr (Sequence<T>)
        return '[' +
               ListExtensions::Join(value, [](const auto& element) { return ToJson(element); }, ", ") + ']';
    else
        return ToJson(value);
}
} // namespace Utils

namespace ListExtensions {
std::string AsString(const auto& l) { return Utils::AsString(l); }
} // namespace ListExtensions

namespace KeyValuePairExtensions {
// ["a", 1]
template <class K, class V> std::string AsString(const std::pair<K, V>& kvp) {
    return '[' + ToJson(kvp.first) + ", " + ToJson(kvp.second) + ']';
}
} // namespace KeyValuePairExtensions

namespace HashSetExtensions {
// ["a","b"]
std::string AsString(const auto& l) { return ToJson(l); }
} // namespace HashSetExtensions

} // namespace Ostrevan::HalvexShared
