#pragma once

#include "util/checks/LibraryError.h"

#include <optional>

namespace Ostrevan::HalvexShared {

// The library's error that a call ends with, if any.
std::optional<LibraryError> ErrorOf(auto&& call) {
    try {
        call();
        return std::nullopt;
    } catch (const LibraryError& error) {
        return error;
    }
}

// A log without the line numbers of its failed checks.
inline std::string WithoutLineNumbers(std::string lines) {
    for (std::size_t at = 0; (at = lines.find("caller:", at)) != lines.npos;) {
        at = lines.find_first_of(":|", at + 7);
        lines.erase(at, lines.find('|', at) - at);
    }
    return lines;
}

} // namespace Ostrevan::HalvexShared

#define EXPECT_ERROR(call, errorKind)                                                                        \
    EXPECT_TRUE(ErrorOf([&] { (void)(call); }).value_or(LibraryError(ErrorKind(-1), "")).kind ==             \
                ErrorKind::errorKind)
#define EXPECT_ERROR_TEXT(call, text)                                                                        \
    EXPECT_STREQ(ErrorOf([&] { (void)(call); }).value_or(LibraryError({}, "no error")).what(), text)
