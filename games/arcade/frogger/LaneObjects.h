// What travels along the lanes, and the labels by which frogs and lane ends tell things apart.
#pragma once

#include "games/common/Game.h"
#include "runtime/animate/Animator.h"

namespace Ostrevan::Brisolas::Frogger {

class Frog;
class ObjectSpawnerFrogger;

// What a collider means to a frog that lands on it. The first three are footing.
namespace Tags {
inline constexpr std::string_view Platform = "Porta", Grass = "TestaSerpente";
inline constexpr std::string_view Ground = "Palla"; // holds, but the computer does not trust it
inline constexpr std::string_view Hazard = "Muro", Goal = "Finish";
} // namespace Tags

class IdentifierFrogger : public Component {
public:
    enum class TypeOfObject { CAR, LARGE_CAR, CROCODILE, LOG, TURTLE };
    TypeOfObject objectIdentifier = TypeOfObject::CAR;

    TypeOfObject GetObjectType() const { return objectIdentifier; }
    bool MatchType(TypeOfObject type) const { return objectIdentifier == type; }
};
ENUM_NAMES(IdentifierFrogger::TypeOfObject, CAR, LARGE_CAR, CROCODILE, LOG, TURTLE)

class LaneIdentifier : public Component {
public:
    enum class LaneType { GRASS, WATER, ROAD, GOAL, EMPTY };
    LaneType Type = LaneType::GRASS;

    LaneType GetLaneType() const { return Type; }
    bool MatchLaneType(int type) const { return int(Type) == type; }
};
ENUM_NAMES(LaneIdentifier::LaneType, GRASS, WATER, ROAD, GOAL, EMPTY)

class MovingObjectFrogger : public Component {
public:
    Ref<ObjectSpawnerFrogger> spawner;
    Ref<Body> rigidBody; // of a car
    bool stationaryPlatform = false;
    float speed = 1;
    int moveDirection = 1; // along x
    bool isTurtle = false, isCar = false;
    std::vector<Ref<Frog>> frogList; // its riders
    Ref<Object> turtlePlatformBody;  // a turtle's footing, which is off while it is under water
    bool isSpawnedObject = false;    // else it was placed before play

    // The one that a collider on this object belongs to, or none.
    static Maybe<MovingObjectFrogger> Of(const Object& part);

    int Direction() const { return moveDirection; }
    float Speed() const { return speed; }
    bool IsTurtle() const { return isTurtle; }
    bool IsInGameArea() const;
    bool IsBodyColliderEnabled() const { return turtlePlatformBody->IsActiveSelf(); }

    // These two scale the speed by the match's multiplier.
    void CreateObject(ObjectSpawnerFrogger& from, float laneSpeed, int direction, bool isSpawned);
    void CreateCar(float laneSpeed, int direction, bool isSpawned);
    void ForceChangeObjectSpeed(float value) { speed = value; }
    void ForceChangeObjectDirection(int direction) { moveDirection = direction; }
    void ForceSetSpawner(ObjectSpawnerFrogger& from);
    void DisableThisObject();

    void AttachFrog(Frog& frog);
    void AddFrogToList(Frog& frog);
    void RemoveFrog(Frog& frog);
    void RemoveAllFrog();

    void Accelerate();
    void AccelerateCar();

    void OnStarted() override;
};

class CarFrogger : public MovingObjectFrogger {
public:
    void OnPhysicsStep() override { AccelerateCar(); }
};

class LogFrogger : public MovingObjectFrogger {
public:
    bool isReturningLog = false; // a ferry, which a Muovi carries to and fro

    void OnFrame() override {
        if (!isReturningLog) Accelerate();
    }
};

class CrocodileFrogger : public MovingObjectFrogger {
public:
    Ref<Animator> animator;
    float closeMouthDelay = 1, openMouthDelay = 1; // seconds until it does so

    void OnEnabled() override;
    void OnFrame() override { Accelerate(); }

private:
    Routine CrocodileMouthRoutine();
};

} // namespace Ostrevan::Brisolas::Frogger
