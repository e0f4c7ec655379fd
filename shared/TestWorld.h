// A started world for tests: the dispatcher runs, and the platform log is written down.
#pragma once

#include "runtime/base/PlatformLog.h"
#include "runtime/object/World.h"
#include "shared/log/Log.h"
#include "shared/utils/ThreadUtil.h"

#include <mutex>

namespace Ostrevan::Shared {

class TestWorld : public World {
public:
    static constexpr bool BeforeFirstFrame = false;

    explicit TestWorld(bool started = true) {
        before_ = ListenToPlatformLog([this](LogLevel level, std::string_view text) {
            const std::scoped_lock lock(mutex_);
            lines_.append(NameOf(level)).append(":").append(text).append("|");
        });
        Utils::ThreadUtil::Initialize();
        if (!started) return;
        Log::Initialize();
        Frame();
    }
    ~TestWorld() { ListenToPlatformLog(before_); }

    using World::Frame;
    void Frame() { Frame(1.0f / 60); }

    // "Warning:first|Error:second|"
    std::string Lines() const {
        const std::scoped_lock lock(mutex_);
        return lines_;
    }
    bool Says(std::string_view part) const { return Lines().find(part) != std::string::npos; }
    void ForgetLines() { lines_.clear(); }

private:
    mutable std::mutex mutex_;
    std::string lines_;
    LogListener before_;
};

} // namespace Ostrevan::Shared
