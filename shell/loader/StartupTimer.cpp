/*
 * Logs how long a stage took and can keep the figure in times.
 */
#include "shell/loader/StartupTimer.h"

#include "runtime/base/Text.h"
#include "shared/log/Log.h"

namespace Ostrevan::Shared::Loader {

void StartupTimer::NoteTime(const std::string& key, bool resetTimer, bool storeTime) {
    constexpr std::int64_t LONG = 5000;
    // Read before the reset, which would otherwise wipe out the time being noted.
    const std::int64_t ms = Ms();
    if (resetTimer) Reset();
    const std::string line = Format("NoteTime - {0} - {1}ms", key, ms);
    ms < LONG ? Log::Info(line) : Log::Warning(line);
    if (storeTime) times[key] = ms;
}

} // namespace Ostrevan::Shared::Loader
