// Where the host tells that a game begins and ends. Trackers subscribe; without any it does no harm.
#pragma once

#include "runtime/object/World.h"
#include "shared/trackings/Tracking.h"

namespace Ostrevan::Brisolas::Trackings {

class Tracking : public Shared::Trackings::TrackingBase {
public:
    static inline PerWorld<Tracking> instance;
    using Text = const std::string&;

    // The level's name is the game's id. The difficulty is empty unless one person plays against the
    // computer.
    Multicast<Text, int, Text> OnLevelBegin;       // levelName, playersCount, difficulty
    Multicast<Text, int, Text, float> OnLevelQuit; // and the seconds played, without pauses
    Multicast<Text, int, Text, float> OnLevelFinished;

    void TrackLevelBegin(Text levelName, int playersCount, Text difficulty);
    void TrackLevelQuit(Text levelName, int playersCount, Text difficulty, float playTime);
    void TrackLevelFinished(Text levelName, int playersCount, Text difficulty, float playTime);
};

} // namespace Ostrevan::Brisolas::Trackings
