// A started world for tests: the dispatcher runs, the app's models are registered, and what is logged and
// what the services are told is written down.
#pragma once

#include "runtime/base/PlatformLog.h"
#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"
#include "shared/models/Container.h"
#include "shared/models/RemoteConfigBase.h"
#include "shared/models/User.h"
#include "shared/utils/ThreadUtil.h"

#include <thread>

namespace Ostrevan::Shared {

struct TestRemoteConfig : Models::RemoteConfigBase {
    TestRemoteConfig() { Load(); }
    std::string storageName() const override { return "TestRemoteConfig"; }
    std::string defaultApplovinBannerId() const override { return "default-banner"; }
};

// Outlives the world, whose end is told here too.
class WrittenDown {
public:
    WrittenDown();
    ~WrittenDown();

    // What was logged and what the services were told since the last time: "Warning:first|Error:second|" and
    // "crashes.line text|".
    std::string Lines() { return Take(lines_); }
    std::string Told() { return Take(told_); }

protected:
    void Add(std::string& text, const std::string& more);
    std::string told_;

private:
    std::string Take(std::string& text);

    std::mutex mutex_; // both come from any thread
    std::string lines_;
    LogListener before_;
};

class TestWorld : public WrittenDown, public World {
public:
    static constexpr bool BEFORE_FIRST_FRAME = false;

    explicit TestWorld(bool started = true, std::uint64_t seed = 1);

    using World::Frame;
    void Frame() { Frame(1.0f / 60); }

    // Frames as long as a real network takes, until something holds.
    template <class F> bool WaitFor(F&& condition) {
        for (int i = 0; i < 5000; ++i) {
            if (condition()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame(0.001f);
        }
        return false;
    }
};

int Count(std::string_view text, std::string_view part);

} // namespace Ostrevan::Shared
