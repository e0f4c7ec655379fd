// The course: an endless row of pieces along +x. The simulator chooses a track for each round; the spawner
// lays its pieces ahead of the camera, takes back those behind it, and goes through its segments.
#pragma once

#include "games/arcade/gravity_run/GravityRunSettings.h"

namespace Ostrevan::Brisolas::GravityRun {

class GravityRunObstaclesSimulator : public Subscriber {
public:
    static inline PerWorld<Ref<GravityRunObstaclesSimulator>> instance;
    static inline PerWorld<Event<const GravityRunTrack&>> OnTrackSelected;

    Ref<GravityRunSettings> settings;

    const GravityRunTrack* currentTrack = nullptr;
    std::vector<Piece> allObstacles; // each model of the track once; its place here is its typeID
    Piece startObstacle;

    const std::vector<GravityRunTrackInfo>& tracksInfo() const { return currentTrack->tracksInfo; }
    void GenerateTrack();

    void OnCreated() override { instance = this; }
    void OnEnabled() override;

private:
    const GravityRunTrack& ChooseTrack() const;
};

class GravityRunTrackSpawner : public Subscriber {
public:
    static inline PerWorld<Ref<GravityRunTrackSpawner>> instance;
    static inline PerWorld<Event<const GravityRunTrackInfo&>> OnTrackChange;
    static constexpr int startObstacleCount = 4;
    static constexpr float minSpeedLerpDuration = 2; // for a segment that names none

    Ref<Object> segmentsParent;

    std::vector<GravityRunTrackInfo> tracksInfo;
    std::size_t currentTrackIndex = 0;
    double currentTrackEndTime = 0;
    std::vector<Piece> currentTrackObstacles; // models
    std::vector<Piece> activeObstacles, obstaclesPool;
    Piece lastObstacle, secondLastObstacle;
    Vec2 spawnPosition;
    bool hasStartedRound = false, shouldGenerateObstacle = false;

    const GravityRunTrackInfo& currentTrackInfo() const { return tracksInfo.at(currentTrackIndex); }
    void StartSpawningObstacles(const GravityRunTrack& track);
    void StartTrackCounter();
    void DeactivateObstacleLeftBehind(Piece piece);
    void GenerateObstaclesAhead();
    Piece GetRandomObstacle(bool avoidLastObstacle, bool avoidSecondLastObstacle);

    void OnCreated() override { instance = this; }
    void OnEnabled() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    void ClearTrack();
    void BeginSegment(std::size_t index);
    void SetTrackObstaclesHashSet();
    void PopulateObstaclePool();
    void TryToUpdateTrack();
    Piece CopyOf(Piece model, Vec2 place);
    void Lay(Piece model);

    std::vector<Piece> candidates_;
};

} // namespace Ostrevan::Brisolas::GravityRun
