// What gets a lane ready before play: what floats on it and which way, and how it fits a wide screen.
#pragma once

#include "framework/motion/Muovi.h"
#include "games/arcade/frogger/LaneObjects.h"
#include "games/arcade/frogger/Spawners.h"

namespace Ostrevan::Brisolas::Frogger {

// Switches on the spawner and the lane end that a river needs, and places a first row, so that it is not
// empty when the match begins.
class PreSpawnHandler : public Component {
public:
    enum class SpawnableType { LOG, CROCODILE, TURTLE_DUO, TURTLE_TRIO, EMPTY };
    struct MoveDirection {
        bool right = false, left = false;

        void SetRight(bool value) { left = !(right = value); }
        void SetLeft(bool value) { SetRight(!value); }
        void Validate() { SetRight(right); }
    };

    // ---- Set in the template. "Left" and "right" of spawners and models is where things come from ----
    bool usePreSpawn = true;
    MoveDirection moveDirection;
    float smallLaneFirstSpawnXPosition = -2, bigLaneFirstSpawnXPosition = -2;
    SpawnableType ObjectToSpawn = SpawnableType::LOG;
    float objectSpeed = 1;
    int objectAmount = 2;
    float distanceBetweenObjects = 1;
    Ref<ObjectSpawnerFrogger> logLeftSpawner, logRightSpawner, crocodileLeftSpawner, crocodileRightSpawner,
        turtleDuoLeftSpawner, turtleDuoRightSpawner, turtleTrioLeftSpawner, turtleTrioRightSpawner;
    Ref<Object> parentObject;
    std::vector<Ref<Object>> spawnableLeftObjectsArray, spawnableRightObjectsArray; // a model for each type
    std::vector<Ref<Object>> spawnedObjectsList; // the first row; a template may lay it out by hand
    Ref<SpriteRenderer> logSprite, crocodileSprite;
    std::vector<Ref<Object>> spawnersParentObject;
    Ref<Object> turtleSpawner, leftDirectionDestroyer, rightDirectionDestroyer;

    // ---- What follows from that ----
    float firstSpawnXPosition = 0;
    Ref<Object> objectToSpawn;
    Ref<ObjectSpawnerFrogger> objectSpawner;
    Vec3 objectSize;
    int inactiveCounter = 0; // of the first row, how many have left

    void SelectObject();
    void SetObjectToSpawn();
    ObjectSpawnerFrogger* GetSpawner(SpawnableType type, MoveDirection direction) const;
    void UpdateTurtleObjects();
    void UpdateDestroyers(MoveDirection direction);
    void DeactivateAllSpawners();

    void CalculateObjectSize();
    void SetupPremadeObjects();
    void ChangeObjectMovement(Object& placed) const;
    void ChangeObjectSpeed(MovingObjectFrogger& laneObject) const {
        laneObject.ForceChangeObjectSpeed(objectSpeed);
    }
    void FillObjectReferences(Object& placed) const;
    void DeleteObjects();

    void OnCreated() override { moveDirection.Validate(); }
    void OnStarted() override;
    void OnFrame() override;

private:
    bool HasTurtles() const;
};
ENUM_NAMES(PreSpawnHandler::SpawnableType, LOG, CROCODILE, TURTLE_DUO, TURTLE_TRIO, EMPTY)
RECORD_FIELDS(PreSpawnHandler::MoveDirection, right, left)

// On a wide screen it stretches a lane, and moves what stands on it outward.
class LanePositionHandler : public Component {
public:
    std::vector<Ref<Object>> planesToScale;
    std::vector<Ref<Object>> spawnLeft, spawnRight, objectDestroyerLeft, objectDestroyerRight,
        miscStationaryObjectsLeft, miscStationaryObjectsRight;
    float objectDisplacementValue = 1;

    void AdjustObjectLocation();
    void AdjustTransforms(const std::vector<Ref<Object>>& points) const;

    void OnStarted() override;

private:
    void FitScreen();
    void Stretch(float stretch);

    float stretch_ = 1;
};

// Puts the two points between which a ferry goes at the sides of the screen.
class EdgeLogsPositioner : public Component {
public:
    Ref<Muovi> movementScript;
    Ref<Object> leftEdgeLog, rightEdgeLog;
    float leftOffset = 0, rightOffset = 0;
    float largeScreenSpeed = 0, smallScreenSpeed = 0; // round trips a second

    void PositionLogs();
    void SetMuoviSpeed();

    void OnStarted() override;
};

} // namespace Ostrevan::Brisolas::Frogger
