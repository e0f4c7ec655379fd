// A tracker turns what happens in the app into whatever it sends or counts.
#pragma once

#include "shared/utils/DelegateUtil.h"

#include <memory>

namespace Ostrevan::Shared::Trackings {

class ITracking {
public:
    virtual ~ITracking() = default;
    // Whether it also runs where the device says that the app's sandbox is broken.
    virtual bool trackIfSandboxBroken() const = 0;
    // Subscribes to the events it wants.
    virtual void Initialize() = 0;
};

using TrackingType = std::unique_ptr<ITracking> (*)();
template <class T> std::unique_ptr<ITracking> MakeTracking() { return std::make_unique<T>(); }

// Where events are announced. Subscribers are called at once, on the thread of whoever has something to tell.
class TrackingBase {
protected:
    template <class... Args>
    static void Track(const Multicast<Args...>& event, std::type_identity_t<Args>... args) {
        Utils::DelegateUtil::Invoke(event, args...);
    }
};

} // namespace Ostrevan::Shared::Trackings
