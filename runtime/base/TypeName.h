// A type's name as the compiler writes it, "Ostrevan::Tris::Board", for messages to programmers.
#pragma once

#include <string_view>

template <class T> consteval std::string_view TypeName() {
    const std::string_view text = __PRETTY_FUNCTION__; // ends with "[with T = Ostrevan::Tris::Board; ...]"
    const std::size_t begin = text.find("T = ") + 4;
    return text.substr(begin, text.find_first_of(";]", begin) - begin);
}
