// Measures how long each stage of the start took, in milliseconds of real time.
#pragma once

#include "util/time/Timers.h"

#include <map>

namespace Ostrevan::Shared::Loader {

class StartupTimer : public HalvexShared::Timer {
public:
    std::map<std::string, std::int64_t> times;

    // Logs the time since the last reset, as a warning if it was long.
    void NoteTime(const std::string& key, bool resetTimer, bool storeTime);
};

} // namespace Ostrevan::Shared::Loader
