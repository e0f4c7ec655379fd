// Calls the subscribers of an event one by one, so that one that fails is logged and the others still hear
// it.
#pragma once

#include "shared/log/Log.h"

namespace Ostrevan::Shared::Utils {

struct DelegateUtil {
    template <class... Args>
    static void Invoke(const Multicast<Args...>& event, std::type_identity_t<Args>... args) {
        event.Each([&](const auto& subscriber) { LogFailure([&] { subscriber(args...); }); });
    }
    // The same for subscribers that wait for one answer: from now on nobody does.
    template <class... Args>
    static void InvokeOnce(Multicast<Args...>& event, std::type_identity_t<Args>... args) {
        for (const auto& subscriber : event.Take()) LogFailure([&] { subscriber(args...); });
    }
};

} // namespace Ostrevan::Shared::Utils
