/*
 * Passes on each level event in two steps: a note in the journal, then Track with the matching
 * multicast and all the arguments. The note comes first, so it does not depend on the subscribers.
 */
#include "shell/trackings/Tracking.h"

#include "runtime/drive/Journal.h"

namespace Ostrevan::Brisolas::Trackings {

// Leaves out the difficulty and the play time, which go only to subscribers.
static void Note(std::string_view event, Tracking::Text levelName, int playersCount) {
    journal->Note(event, {{"name", levelName}, {"players", playersCount}});
}

void Tracking::TrackLevelBegin(Text levelName, int playersCount, Text difficulty) {
    Note("level_begin", levelName, playersCount);
    Track(OnLevelBegin, levelName, playersCount, difficulty);
}

void Tracking::TrackLevelQuit(Text levelName, int playersCount, Text difficulty, float playTime) {
    Note("level_quit", levelName, playersCount);
    Track(OnLevelQuit, levelName, playersCount, difficulty, playTime);
}

void Tracking::TrackLevelFinished(Text levelName, int playersCount, Text difficulty, float playTime) {
    Note("level_finished", levelName, playersCount);
    Track(OnLevelFinished, levelName, playersCount, difficulty, playTime);
}

} // namespace Ostrevan::Brisolas::Trackings
