/*
 * Turns the level events of Tracking into metrics. Initialize subscribes one handler to each of
 * the three multicasts. A handler gets the fields for its action, lets Level add what all three
 * have in common, and hands the result to Track. Events raised before Initialize are not sent.
 */
#include "shell/trackings/BrisolasLogstashTracking.h"

#include "shared/Deployment.h"
#include "shell/trackings/Tracking.h"

namespace Ostrevan::Brisolas::Trackings {

using Shared::Trackings::TrackingFields;

// The address is read when the object is made, so Deployment must hold it by then.
BrisolasLogstashTracking::BrisolasLogstashTracking()
    : SharedLogstashTracking(Shared::Deployment::instance->metricsAddress) {}

void BrisolasLogstashTracking::Initialize() {
    SharedLogstashTracking::Initialize();
    Tracking& levels = *Tracking::instance;
    levels.OnLevelBegin += {this, &BrisolasLogstashTracking::OnLevelBegin};
    levels.OnLevelQuit += {this, &BrisolasLogstashTracking::OnLevelQuit};
    levels.OnLevelFinished += {this, &BrisolasLogstashTracking::OnLevelFinished};
}

// Takes the fields by value and returns them, so the callers for quit and finish can append
// play_time. An empty difficulty is sent as an empty string, not left out.
static TrackingFields Level(TrackingFields fields, const std::string& levelName, int playersCount,
                            const std::string& difficulty) {
    return fields.Set("level_name", levelName)
        .Set("players_count", playersCount)
        .Set("difficulty", difficulty);
}

void BrisolasLogstashTracking::OnLevelBegin(Text levelName, int playersCount, Text difficulty) {
    Track(Level(GetFields("level_begin"), levelName, playersCount, difficulty));
}

void BrisolasLogstashTracking::OnLevelQuit(Text levelName, int playersCount, Text difficulty,
                                           float playTime) {
    Track(Level(GetFields("level_quit"), levelName, playersCount, difficulty).Set("play_time", playTime));
}

void BrisolasLogstashTracking::OnLevelFinished(Text levelName, int playersCount, Text difficulty,
                                               float playTime) {
    Track(Level(GetFields("level_finished"), levelName, playersCount, difficulty).Set("play_time", playTime));
}

} // namespace Ostrevan::Brisolas::Trackings
