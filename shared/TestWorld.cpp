/*
 * Sets up the world that tests run in and records its log lines and service messages as texts
 * ending in "|". Listeners append through Add and tests empty the records through Take, both under
 * one mutex.
 */
#include "shared/TestWorld.h"

namespace Ostrevan::Shared {

WrittenDown::WrittenDown() {
    // The listener before this one is kept, and the destructor puts it back.
    before_ = ListenToPlatformLog([this](LogLevel level, std::string_view text) {
        Add(lines_, std::string(NameOf(level)) + ":" + std::string(text) + "|");
    });
}

WrittenDown::~WrittenDown() { ListenToPlatformLog(before_); }

void WrittenDown::Add(std::string& text, const std::string& more) {
    const std::scoped_lock lock(mutex_);
    text += more;
}

std::string WrittenDown::Take(std::string& text) {
    const std::scoped_lock lock(mutex_);
    return std::exchange(text, {});
}

TestWorld::TestWorld(bool started, std::uint64_t seed) : World(seed) {
    services->answers.Listen([this](const std::string& question, const std::string& text) {
        Add(told_, question + " " + text + "|");
    });
    Models::Container& container = *Models::Container::instance;
    container.RegisterSingleton<Models::User, Models::User>();
    container.RegisterSingleton<Models::RemoteConfigBase, TestRemoteConfig>();
    Utils::ThreadUtil::Initialize();
    // A test that asks for no start gets the registrations, but neither the log nor a first frame.
    if (!started) return;
    Log::Initialize();
    Frame();
}

int Count(std::string_view text, std::string_view part) {
    int count = 0;
    if (part.empty()) return 0;
    // Going on by one character counts overlaps too: "aaa" holds "aa" twice.
    for (auto at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++count;
    return count;
}

} // namespace Ostrevan::Shared
