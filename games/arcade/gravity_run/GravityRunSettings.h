// What a designer sets: the pace of a round, how runners fly, and the tracks with their pieces.
#pragma once

#include "frames/GameInfo.h"
#include "games/common/Game.h"
#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::GravityRun {

// A piece of track. It begins at its own x.
class GravityRunObstacle : public Component {
public:
    static constexpr float obstacleXSizeInGrid = 30;
    static constexpr int startTypeID = -100;

    Vec2Int sizeInGrid{1, 1};
    Ref<GravityRunObstacle> sequenceObstacle; // must come next; none leaves that to chance
    int typeID = 0;                           // the same for a model and its copies

    float Length() const { return float(sizeInGrid.x) * obstacleXSizeInGrid; }
};
using Piece = Ref<GravityRunObstacle>;

// A segment of a track: some seconds at one speed.
struct GravityRunTrackInfo {
    std::vector<Piece> obstacles;
    float duration = 0; // the last segment never ends
    float speed = 0, speedLerpDuration = 0;
    // How far ahead the computer looks for walls and for gaps; 0 keeps what it had.
    float botHorizontalRaycastDistance = 0, botVerticalRaycastXOffset = 0;
};
RECORD_FIELDS(GravityRunTrackInfo, obstacles, duration, speed, speedLerpDuration,
              botHorizontalRaycastDistance, botVerticalRaycastXOffset)

struct GravityRunGrassTag : SettingsBase {
    std::string name; // by which decorations ask for it
    Color firstLayerColor, secondLayerColor, thirdLayerColor;
};
RECORD_FIELDS(GravityRunGrassTag, name, firstLayerColor, secondLayerColor, thirdLayerColor)

struct GravityRunTrack : SettingsBase {
    std::vector<GravityRunTrackInfo> tracksInfo;
    Ref<Object> trackBackground;
    bool isPvp = false;                            // for people among themselves
    std::vector<Difficulty> supportedDifficulties; // against the computer
    Color floorColor;
    GravityRunGrassTag grassTag;
    bool forceThisTrack = false;
};
RECORD_FIELDS(GravityRunTrack, tracksInfo, trackBackground, isPvp, supportedDifficulties, floorColor,
              grassTag, forceThisTrack)

class GravityRunSettings : public Component, public SettingsBase {
public:
    // ---- Between two rounds, in seconds ----
    float movementBrakeDuration = 0, roundResetDelay = 0;
    float roundFadeOutDuration = 0, roundFadeInDuration = 0, roundStartDelay = 0;
    SoundRef winParticleSound;

    // ---- Runners ----
    SoundRef deathSound, jumpSound;
    Vec3 chanceOfHittingObstacleEMH, recoveryDelayAfterHitEMH; // Easy, Medium, Hard
    float jumpBufferDuration = 0;
    float yVelocity = 0, fallVelocity = 0; // in a flip, and off an edge
    float footOverlapRadius = 0;

    // ---- The course ----
    std::vector<GravityRunTrack> tracks;
    Piece startObstacleForTwo, startObstacleForFour;
    bool useBackground = true;
    float outlineThickness = 0;

    float GetBotRecoveryDelay(Difficulty difficulty) const;
};

// x for Easy, y for Medium, z for Hard.
float ForDifficulty(Vec3 values, Difficulty difficulty);

// The speed along the track. Runners and camera change theirs alike, and so stay in step.
struct Pace {
    float currentXVelocity = 0, maxXVelocity = 0;
    float accelerationFactor = 0; // in each physics step

    void TakeSpeed(const GravityRunTrackInfo& segment, bool isGradual);
    void Accelerate();
};

// Its object is there on some difficulties only.
class GravityRunDifficultyHandler : public Component {
public:
    std::vector<Difficulty> supportedDifficulties;

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::GravityRun
