// What the library throws for misused collections and damaged data. Everything else is logged (Enforce.h).
#pragma once

#include <stdexcept>
#include <string>

namespace Ostrevan::HalvexShared {

enum class ErrorKind {
    Argument,
    ArgumentNull,
    ArgumentOutOfRange,
    IndexOutOfRange,
    InvalidOperation,
    InvalidCast,
    Overflow,
    EndOfStream,
    InvalidData,
    Io
};

struct LibraryError : std::runtime_error {
    LibraryError(ErrorKind kind, const std::string& message, std::string argument = {})
        : std::runtime_error(message),
          kind(kind),
          argument(std::move(argument)) {}

    ErrorKind kind;
    std::string argument; // its name; empty where no single one is to blame
};

// What a pointer or an optional holds.
decltype(auto) Required(auto&& nullable, const char* argument) {
    if (!nullable) throw LibraryError(ErrorKind::ArgumentNull, "Value cannot be null.", argument);
    return *nullable;
}

// The index, if it lies in [0, count).
inline int CheckedIndex(int index, long long count) {
    if (index < 0 || index >= count)
        throw LibraryError(ErrorKind::IndexOutOfRange, "Index out of range.", "index");
    return index;
}

} // namespace Ostrevan::HalvexShared
