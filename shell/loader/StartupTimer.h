// Measures how long each stage of the start took, in milliseconds of real time.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace Ostrevan::Shared::Loader {

class StartupTimer {
public:
    StartupTimer() { Reset(); }

    std::map<std::string, std::int64_t> times;

    // Logs the time since the last reset, as a warning if it was long.
    void NoteTime(const std::string& key, bool resetTimer, bool storeTime);
    std::int64_t Ms() const;
    std::string ToString() const;
    void Reset();

private:
    double startedAt_ = 0;
};

} // namespace Ostrevan::Shared::Loader
