/*
 * Fades the sound loops of grass, water and road up and down with the frogs' whereabouts.
 * SetAudioLanes switches on the sources that a track needs. From then on each LaneAudioHandler
 * compares the frogs' positions with its box and, when its lane fills or empties, sets a flag in
 * the controller. The controller reads these flags each frame and eases volume and pitch towards
 * their near or default values.
 */
#include "games/arcade/frogger/LaneAudio.h"

#include "games/arcade/frogger/ControllerFrogger.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(LevelAudioComponents, Component) { FIELDS(laneTypes); }

DESCRIBE(FroggerAudioController, Component) {
    FIELDS(grassAudioSource, waterAudioSource, roadAudioSource, grassSettings, waterSettings, roadSettings,
           audioVolumeLerpSpeed);
}

void FroggerAudioController::OnCreated() {
    // The first controller in a world keeps the place; a later one removes itself and leaves
    // Instance alone.
    if (*Instance) return object.Destroy();
    Instance = Ref(*this);
}

void FroggerAudioController::SetAudioLanes(const Object& track) {
    const auto lanes = track.Get<LevelAudioComponents>();
    if (!lanes)
        throw std::logic_error("The track " + track.name + " lacks its LevelAudioComponents component");
    SetAudioLane(lanes->HasGrass(), *grassAudioSource, grassSettings);
    SetAudioLane(lanes->HasWater(), *waterAudioSource, waterSettings);
    SetAudioLane(lanes->HasRoad(), *roadAudioSource, roadSettings);
}

void FroggerAudioController::SetAudioLane(bool hasLane, SoundSource& source, AudioSettings& settings) {
    // A kind that the track lacks keeps its source and settings as they are.
    if (!hasLane) return;
    settings.increasingAudio = true;
    if (!settings.changePitch) settings.defaultLaneAudioPitch = 1;
    source.SetEnabled(true);
}

void FroggerAudioController::OnFrame() {
    const float delta = TheWorld().clock.delta;
    UpdateAudio(*grassAudioSource, grassSettings, delta);
    UpdateAudio(*waterAudioSource, waterSettings, delta);
    UpdateAudio(*roadAudioSource, roadSettings, delta);
}

void FroggerAudioController::UpdateAudio(SoundSource& source, const AudioSettings& settings,
                                         float deltaTime) const {
    if (!source.IsEnabled()) return;
    // The clamp prevents overshooting: a frame of 0.3 seconds at speed 5 would give 1.5, but goes
    // exactly to the target. A frame of 0.02 gives 0.1, which takes a volume of 0.035 to 0.0385 on
    // its way to 0.07.
    const float t = Clamp01(audioVolumeLerpSpeed * deltaTime);
    const bool isNear = settings.increasingAudio;
    source.volume =
        Lerp(source.volume, isNear ? settings.maxAudioVolume : settings.defaultLaneAudioVolume, t);
    if (settings.changePitch)
        source.pitch =
            Lerp(source.pitch, isNear ? settings.closeToLaneAudioPitch : settings.defaultLaneAudioPitch, t);
}

DESCRIBE(LaneAudioHandler, Component) { FIELDS(laneType, laneLimits); }

void LaneAudioHandler::CalculateLaneBounds() {
    // On an error laneBounds stays empty, and CheckFrogsInLane then does nothing.
    if (laneLimits.size() != 3) return Log::Error("Lane limits should have exactly 3 transforms!");
    const Vec3 first = laneLimits.at(0)->Position().xy();
    // Starts at a corner and not at the origin, which would otherwise stretch the box.
    laneBounds = Bounds{first, first};
    for (const Ref<Object>& limit : laneLimits) laneBounds->Add(Vec3(limit->Position().xy()));
}

void LaneAudioHandler::CheckFrogsInLane() {
    if (!laneBounds) return;
    const bool isOccupied = std::ranges::any_of(TheMatch().GetFrogsInGame(), [&](const Ref<Frog>& frog) {
        return laneBounds->Contains(frog->object.Position());
    });
    // Reports changes only. The exchange stores the new state in the same step, so a frog that
    // stays put causes no further calls.
    if (std::exchange(isOccupied_, isOccupied) != isOccupied) UpdateLaneAudio(isOccupied);
}

void LaneAudioHandler::UpdateLaneAudio(bool increase) const {
    // Needs a living controller as soon as a lane fills or empties.
    FroggerAudioController& audio = **FroggerAudioController::Instance;
    switch (laneType) {
    case LaneType::GRASS:
        return audio.IncreaseGrassAudio(increase);
    case LaneType::WATER:
        return audio.IncreaseWaterAudio(increase);
    case LaneType::ROAD:
        return audio.IncreaseRoadAudio(increase);
    }
}

} // namespace Ostrevan::Brisolas::Frogger
