// What a program says of itself to --help, before it begins any work:
//
//   if (TellsHelp(count, values, "soak [ID...]: the long test\n")) return 0;
#pragma once

#include <algorithm>
#include <cstdio>
#include <string_view>

inline bool TellsHelp(int count, char** values, const char* help) {
    const bool isAsked = std::any_of(values + 1, values + count,
                                     [](std::string_view word) { return word == "--help" || word == "-h"; });
    if (isAsked) std::fputs(help, stdout);
    return isAsked;
}
