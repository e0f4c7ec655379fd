// Birds, water and traffic: three loops, each of which swells while a person's frog is in a lane of its kind.
#pragma once

#include "games/arcade/frogger/Frog.h"
#include "runtime/sound/SoundSource.h"

namespace Ostrevan::Brisolas::Frogger {

enum class LaneType { None = 0, Grass = 1, Water = 2, Road = 4 }; // flags

// On each track: the kinds of lane that it has.
class LevelAudioComponents : public Component {
public:
    int laneTypes = 0; // a sum of LaneType flags

    LaneType LaneTypes() const { return LaneType(laneTypes); }
    bool HasGrass() const { return laneTypes & int(LaneType::Grass); }
    bool HasWater() const { return laneTypes & int(LaneType::Water); }
    bool HasRoad() const { return laneTypes & int(LaneType::Road); }
};

class FroggerAudioController : public Component {
public:
    struct AudioSettings {
        bool increasingAudio = false; // a frog is in such a lane
        bool changePitch = true;
        float maxAudioVolume = 0.07f, defaultLaneAudioVolume = 0.035f;
        float defaultLaneAudioPitch = 0.5f, closeToLaneAudioPitch = 1;
    };

    static inline PerWorld<Ref<FroggerAudioController>> Instance;

    Ref<SoundSource> grassAudioSource, waterAudioSource, roadAudioSource; // off until a track needs them
    AudioSettings grassSettings, waterSettings, roadSettings;
    float audioVolumeLerpSpeed = 5;

    void SetAudioLanes(const Object& track);
    static void SetAudioLane(bool hasLane, SoundSource& source, AudioSettings& settings);
    void UpdateAudio(SoundSource& source, const AudioSettings& settings, float deltaTime) const;
    void IncreaseGrassAudio(bool increase) { grassSettings.increasingAudio = increase; }
    void IncreaseWaterAudio(bool increase) { waterSettings.increasingAudio = increase; }
    void IncreaseRoadAudio(bool increase) { roadSettings.increasingAudio = increase; }

    void OnCreated() override;
    void OnFrame() override;
};
RECORD_FIELDS(FroggerAudioController::AudioSettings, changePitch, maxAudioVolume, defaultLaneAudioVolume,
              defaultLaneAudioPitch, closeToLaneAudioPitch)

// On each lane: tells when the first frog comes and when the last one leaves. Lanes of one kind share a loop,
// and the last to speak wins.
class LaneAudioHandler : public Component {
public:
    enum class LaneType { GRASS, WATER, ROAD };

    LaneType laneType = LaneType::GRASS;
    std::vector<Ref<Object>> laneLimits; // three corners
    std::optional<Bounds> laneBounds;

    void CalculateLaneBounds();
    void CheckFrogsInLane();
    void UpdateLaneAudio(bool increase) const;

    void OnStarted() override { CalculateLaneBounds(); }
    void OnFrame() override { CheckFrogsInLane(); }

private:
    bool isOccupied_ = false;
};
ENUM_NAMES(LaneAudioHandler::LaneType, GRASS, WATER, ROAD)

} // namespace Ostrevan::Brisolas::Frogger
