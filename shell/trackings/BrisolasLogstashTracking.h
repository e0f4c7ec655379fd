// The app's metrics: what all our apps send, and the beginnings and ends of games.
#pragma once

#include "shared/trackings/SharedLogstashTracking.h"

namespace Ostrevan::Brisolas::Trackings {

class BrisolasLogstashTracking : public Shared::Trackings::SharedLogstashTracking {
public:
    // To the address that the release names.
    BrisolasLogstashTracking();

    void Initialize() override;

protected:
    using Text = const std::string&;

    void OnLevelBegin(Text levelName, int playersCount, Text difficulty);
    void OnLevelQuit(Text levelName, int playersCount, Text difficulty, float playTime);
    void OnLevelFinished(Text levelName, int playersCount, Text difficulty, float playTime);
};

} // namespace Ostrevan::Brisolas::Trackings
