// The face of a disc, turned to its player. It looks at the ball and blinks, hits make it spin, and it shakes
// itself upright again.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerPlayer;

class DiscFace : public Face {
public:
    Ref<SoccerPlayer> disc;

    void OnStarted() override;
    void OnFrame() override;

private:
    Mood MoodInPlay() const;
    void Turn();
    void Hop();

    float angle_ = 0;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
