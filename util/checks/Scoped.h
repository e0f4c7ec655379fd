#pragma once

#include <utility>

namespace Ostrevan::HalvexShared {

// Calls Dispose at the end of the scope, also when an exception ends it:
//
//   Scoped<PrefixedLogWithTimer> log("LoadLevels()");
//   Scoped held = inputLock.GetScopedLock(2);
template <class T> struct Scoped : T {
    using T::T;
    Scoped(T&& owned) : T(std::move(owned)) {}
    Scoped(const Scoped&) = delete;
    ~Scoped() { this->Dispose(); }
};

} // namespace Ostrevan::HalvexShared
