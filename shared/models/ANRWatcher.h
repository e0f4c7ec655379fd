// Switches on the device's hang watcher, which sees from outside whether the app still answers. Only a remote
// time-out other than 0 turns it on.
#pragma once

#include "runtime/object/World.h"

namespace Ostrevan::Shared::Models {

class ANRWatcher {
public:
    static inline PerWorld<ANRWatcher> instance;
    static constexpr int DEFAULT_DELAY_BETWEEN_RESTARTS = 300;

    // Once, when the remote configuration has been waited for.
    void Initialize();
    bool CheckRunning() const;
    // Makes the app hang, to see what happens.
    void ForceANR() const;

private:
    bool initialized_ = false, running_ = false;
};

} // namespace Ostrevan::Shared::Models
