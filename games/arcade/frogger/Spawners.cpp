/*
 * Feeds lanes at one end and clears them at the other. Both spawners run a routine that launches
 * something, waits a random delay and repeats until the game is won; cars come from a pool kept
 * here, river objects from a PoolSystem. ObjectDestroyer sorts what reaches it by tag and then by
 * type, and switching a car off there is what makes it free for its spawner again.
 */
#include "games/arcade/frogger/Spawners.h"

#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/Turtles.h"

namespace Ostrevan::Brisolas::Frogger {

// ---- Roads ----

DESCRIBE(CarSpawner, Component) {
    FIELDS(carSpawnPosition, canExpand, objectAmount, singleCarSpawn, carTemplates, carDirectionMultiplier,
           carSpawnDelayRange, carSpeed, adjustCarSpeed);
    MAY_BE_NONE(singleCarTemplate);
}

void CarSpawner::OnStarted() {
    CreateObjectPool();
    Run(CreateCarRoutine());
}

Object& CarSpawner::AddToPool(Object& model) {
    Object& car = model.Copy(&object, {});
    car.SetActive(false);
    objectPool.push_back(car);
    return car;
}

void CarSpawner::CreateObjectPool() {
    // With five templates and three places, the shuffle decides which three are used. Unless a
    // single template is set, objectAmount must not exceed the number of templates, or at()
    // throws.
    RastelFramework::Mischia(carTemplates);
    objectPool.clear();
    for (int i = 0; i < objectAmount; ++i)
        AddToPool(singleCarSpawn ? *singleCarTemplate : *carTemplates.at(i));
    RastelFramework::Mischia(objectPool);
}

// Walks through the shuffled pool and shuffles again after the last place, so cars take turns. If
// the car whose turn it is is still out, the first free one goes instead; null means that all are
// out.
Object* CarSpawner::SelectValidObjectInPool() {
    if (objectIndex >= int(objectPool.size())) {
        objectIndex = 0;
        RastelFramework::Mischia(objectPool);
    }
    if (!objectPool.at(objectIndex)->IsActiveSelf()) return objectPool[objectIndex].Get();
    for (const Ref<Object>& car : objectPool)
        if (!car->IsActiveSelf()) return car.Get();
    return nullptr;
}

Object* CarSpawner::Instantiate(Vec3 position) {
    Object* car = SelectValidObjectInPool();
    if (car) {
        ++objectIndex;
    } else if (canExpand) {
        car = &AddToPool(*RastelFramework::RandomElemento(objectPool));
        // Keeps the amount equal to the size of the grown pool.
        ++objectAmount;
    } else {
        return nullptr;
    }
    // Placed before it is switched on, so that it does not show up where it last left the road.
    car->SetPosition(position);
    car->SetActive(true);
    return car;
}

void CarSpawner::SpawnCar() {
    speed = carSpeed;
    Object* const car = Instantiate(carSpawnPosition->Position());
    if (!car) return;
    car->Get<CarFrogger>()->CreateCar(speed, carDirectionMultiplier, true);
    car->SetRotation(Quat::UpAlong({float(carDirectionMultiplier), 0}));
}

Routine CarSpawner::CreateCarRoutine() {
    while (!TheMatch().gameWon()) {
        float delay = RastelFramework::Random(carSpawnDelayRange);
        // A draw of 2 seconds and an inverse of 0.5 make 2.5. The wait also follows a turn in
        // which no car was free.
        if (adjustCarSpeed) delay += TheMatch().difficultyCalculatedInverse();
        SpawnCar();
        co_await Seconds(delay);
    }
}

// ---- Rivers ----

DESCRIBE(ObjectSpawnerFrogger, Component) {
    FIELDS(objectPool, objectSpawnPosition, isTurtleSpawner, objectDirectionMultiplier, objectSpawnDelayRange,
           objectSpeed);
}

Routine ObjectSpawnerFrogger::SpawnRoutine() {
    speed = objectSpeed;
    // Launch asks the pool for a free item, so the pool has to be filled first.
    co_await Until([&] { return objectPool->inizializzato; });
    while (!TheMatch().gameWon()) {
        const float delay = RastelFramework::Random(objectSpawnDelayRange);
        isTurtleSpawner ? SpawnTurtle() : SpawnObject();
        co_await Seconds(delay);
    }
}

Object* ObjectSpawnerFrogger::Launch() {
    // With nothing free this turn is skipped, and the routine tries again after its delay.
    if (!objectPool->GetItemDisponibile()) return nullptr;
    return objectPool->Instantiate(objectSpawnPosition->Position(),
                                   Quat::AroundZ(objectDirectionMultiplier < 0 ? 180 : 0));
}

void ObjectSpawnerFrogger::SpawnObject() {
    const Object* const launched = Launch();
    if (const auto laneObject = launched ? launched->Get<MovingObjectFrogger>() : nullptr)
        laneObject->CreateObject(*this, speed, objectDirectionMultiplier, true);
}

void ObjectSpawnerFrogger::SpawnTurtle() {
    if (const Object* const pack = Launch())
        pack->Get<TurtlePackFrogger>()->EnableTurtles(*this, speed, objectDirectionMultiplier);
}

// ---- The lane's end ----

DESCRIBE(ObjectDestroyer, Component) {}

void ObjectDestroyer::OnTriggerEntered(const Contact& contact) {
    if (contact.other.object.tag == Tags::Hazard) HandleObstacles(contact.other);
    if (contact.other.object.tag == Tags::Platform) HandlePlatforms(contact.other);
}

void ObjectDestroyer::HandleObstacles(const Collider& collider) {
    using enum IdentifierFrogger::TypeOfObject;
    const auto identifier = collider.object.Get<IdentifierFrogger>();
    if (!identifier) return;
    if (identifier->MatchType(CAR) || identifier->MatchType(LARGE_CAR)) collider.object.SetActive(false);
    if (identifier->MatchType(CROCODILE)) MovingObjectFrogger::Of(collider.object)->DisableThisObject();
}

void ObjectDestroyer::HandlePlatforms(const Collider& collider) {
    using enum IdentifierFrogger::TypeOfObject;
    const auto identifier = collider.object.Get<IdentifierFrogger>();
    if (!identifier) return;
    if (identifier->MatchType(LOG)) MovingObjectFrogger::Of(collider.object)->DisableThisObject();
    // The collider sits on a child of the turtle. The turtle reports to its pack, which leaves
    // only when enough have arrived.
    if (identifier->MatchType(TURTLE)) collider.object.Parent()->Get<TurtleFrogger>()->DisableTurtle();
}

} // namespace Ostrevan::Brisolas::Frogger
