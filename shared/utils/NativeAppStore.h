#pragma once

#include <stdexcept>
#include <string>

namespace Ostrevan::Shared::NativeAppStore {

// The store's own page inside the app, which only the other phone system has.
[[noreturn]] inline void OpenAppInStore(const std::string& /*appID*/) {
    throw std::logic_error("Only iOS supported!");
}

} // namespace Ostrevan::Shared::NativeAppStore
