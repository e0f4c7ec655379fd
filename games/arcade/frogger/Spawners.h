// The two ends of a lane: pooled cars, logs, crocodiles and turtles enter at one, and go back to their pool
// at the other.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Frogger {

// Keeps a shuffled pool of its own, so that cars of many kinds take turns.
class CarSpawner : public Component {
public:
    bool canExpand = false;
    int objectAmount = 0;
    std::vector<Ref<Object>> objectPool;
    bool singleCarSpawn = false;
    Ref<Object> singleCarTemplate;
    std::vector<Ref<Object>> carTemplates; // else one for each place in the pool
    Ref<Object> carSpawnPosition;
    int carDirectionMultiplier = 1;
    Vec2 carSpawnDelayRange;
    float speed = 0, carSpeed = 0;
    bool adjustCarSpeed = false; // the weaker the computer, the longer the gaps
    int objectIndex = 0;

    void CreateObjectPool();
    Object* SelectValidObjectInPool();
    // Places a free car; none if there is none.
    Object* Instantiate(Vec3 position);
    Object* InstantiateObject(Vec3 position) { return Instantiate(position); }
    void SpawnCar();

    void OnStarted() override;

private:
    Object& AddToPool(Object& model);
    Routine CreateCarRoutine();
};

class ObjectSpawnerFrogger : public Component {
public:
    bool isTurtleSpawner = false;
    Ref<PoolSystem> objectPool;
    Ref<Object> objectSpawnPosition;
    int objectDirectionMultiplier = 1;
    Vec2 objectSpawnDelayRange;
    float speed = 0, objectSpeed = 0;

    void SpawnObject();
    void SpawnTurtle();

    void OnStarted() override { Run(SpawnRoutine()); }

private:
    Object* Launch();
    Routine SpawnRoutine();
};

// Beside a trigger. What can switch its footing or its jaws off brings a collider that is always on for this.
class ObjectDestroyer : public Component {
public:
    static void HandleObstacles(const Collider& collider);
    static void HandlePlatforms(const Collider& collider);

    void OnTriggerEntered(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::Frogger
