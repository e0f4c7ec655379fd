// Turns every event, and every error in the platform log, into one JSON object for the metrics endpoint. The
// app derives from it to add events of its own:
//
//   auto fields = GetFields("level_begin");
//   fields.Set("level_name", id);
//   Track(fields);
#pragma once

#include "runtime/base/PlatformLog.h"
#include "runtime/object/Ref.h"
#include "shared/trackings/Tracking.h"
#include "shared/trackings/TrackingFields.h"

namespace Ostrevan::Shared::Trackings {

class SharedLogstashTracking : public ITracking {
public:
    // One request at a time, in order, none twice. While the line is busy, some wait and the oldest give way.
    class Sender;

    explicit SharedLogstashTracking(std::string targetUrl) : targetUrl_(std::move(targetUrl)) {}
    ~SharedLogstashTracking() override;

    bool trackIfSandboxBroken() const override { return false; }
    void Initialize() override;
    // Errors and exceptions become events. Safe from any thread.
    void HandlePlatformLog(LogLevel level, const std::string& condition, const std::string& stackTrace);

protected:
    static TrackingFields GetFields(const std::string& action);
    // Safe from any thread.
    void Track(TrackingFields fields);
    // Says who it was, for one install in so many (see the remote configuration).
    virtual void PopulateFields(TrackingFields& fields);

private:
    const std::string targetUrl_;
    Ref<Sender> sender_;
    bool isTrackingLog_ = false;
};

// The same for a text in every run and on every device.
std::int32_t StableHash(std::string_view utf8);

} // namespace Ostrevan::Shared::Trackings
