// What the template may tune. Lists have a row for each difficulty: Easy, Medium, Hard.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::VedazaRazi {

struct BallData {
    float Size = 1;
    std::vector<Vec2> Speed{{2.5f, 7}, {3.5f, 7}, {4, 7}}; // forward, as the camera's, and of a flap
    float CatchUpSpeed = 0.5f;
    float Gravity = 2;
    float OffsetFromCamera = -1; // further left, a ball lags behind
    bool AllowScoreFromBelow = true;
};
RECORD_FIELDS(BallData, Size, Speed, CatchUpSpeed, Gravity, OffsetFromCamera, AllowScoreFromBelow)

struct AIData {
    std::vector<Vec2> DelayBetweenJumps{{0.5f, 0.8f}, {0.2f, 0.4f}, {0.1f, 0.2f}};
    // Above a hoop's middle: the precise aim, and how far a loose one is off to either side.
    std::vector<Vec2> HeightOffset{{-0.15f, 0.3f}, {0, 0.2f}, {0.15f, 0.2f}};
    std::vector<float> DistanceToStopJumping{1.5f, 1.5f, 1.5f};
};
RECORD_FIELDS(AIData, DelayBetweenJumps, HeightOffset, DistanceToStopJumping)

struct GameAudio {
    enum Channel { FlapChannel, HitChannel, ScoreChannel };

    std::vector<SoundRef> _jump;
    SoundRef Score;
    std::vector<SoundRef> _bounce;
    SoundRef Ring;

    SoundRef Jump() const { return RastelFramework::RandomElemento(_jump); }
    SoundRef Bounce() const { return RastelFramework::RandomElemento(_bounce); }
};
RECORD_FIELDS(GameAudio, _jump, Score, _bounce, Ring)

} // namespace Ostrevan::Brisolas::VedazaRazi
