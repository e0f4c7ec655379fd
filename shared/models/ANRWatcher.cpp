/*
 * Reads time-out and restart delay from the remote configuration, gets the device's hang watcher
 * going if need be and hands it both, keeping in running_ what the later calls go by.
 */
#include "shared/models/ANRWatcher.h"

#include "runtime/base/Text.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/models/RemoteConfigBase.h"

namespace Ostrevan::Shared::Models {

void ANRWatcher::Initialize() {
    if (initialized_) return Log::Error("ANRWatcher: Already initialized");
    // Set before the checks, so a call that ends at time-out 0 counts as well, and a second one
    // only logs an error.
    initialized_ = true;
    const auto& config = Container::instance->GetInstance<RemoteConfigBase>();
    const int timeout = config.anrWatcherTimeout;
    if (timeout == 0) return Log::Info("ANRWatcher: Not running as timeout is 0");
    // A delay of 0 means the default: time-out 5 and delay 0 configure 5 and 300.
    const int delay = config.anrWatcherDelayBetweenRestarts ? config.anrWatcherDelayBetweenRestarts
                                                            : DEFAULT_DELAY_BETWEEN_RESTARTS;

    HangWatcher& watcher = *services->hangWatcher;
    if (!watcher.IsInstalled()) return Log::Warning("ANRWatcher: Java class not found!");
    // A watcher that already runs is only reconfigured. After Start it is asked again, since
    // starting may fail.
    running_ = watcher.IsRunning();
    if (!running_) {
        Log::Info("ANRWatcher: No instance yet - initializing now");
        watcher.Start();
        running_ = watcher.IsRunning();
    }
    if (!running_) return;
    watcher.Configure(timeout, delay);
    Log::Info(Format("ANRWatcher: Reconfigured with {0}, {1}", timeout, delay));
}

bool ANRWatcher::CheckRunning() const {
    if (!running_) Log::Warning("ANRWatcher: Not running");
    return running_;
}

void ANRWatcher::ForceANR() const {
    if (CheckRunning()) services->hangWatcher->ForceHang();
}

} // namespace Ostrevan::Shared::Models
