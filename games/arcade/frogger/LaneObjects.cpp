/*
 * Moves cars, logs and crocodiles along their lanes and keeps the list of frogs that ride on them.
 * A spawner sets speed and direction through CreateObject or CreateCar; what was placed beforehand
 * scales its own speed in OnStarted. Floating things move by frame and cars by physics step.
 * DisableThisObject ends a trip, and sends the riders home before the object is switched off.
 */
#include "games/arcade/frogger/LaneObjects.h"

#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/Spawners.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(IdentifierFrogger, Component) { FIELDS(objectIdentifier); }
DESCRIBE(LaneIdentifier, Component) { FIELDS(Type); }
DESCRIBE(MovingObjectFrogger, Component) {
    FIELDS(stationaryPlatform, speed, moveDirection, isTurtle, isCar);
    // Only cars need a rigidBody and only turtles a turtlePlatformBody, so AccelerateCar and
    // IsBodyColliderEnabled must not be called on other kinds.
    MAY_BE_NONE(rigidBody, turtlePlatformBody);
}
DESCRIBE(CarFrogger, MovingObjectFrogger) {}
DESCRIBE(LogFrogger, MovingObjectFrogger) { FIELDS(isReturningLog); }
DESCRIBE(CrocodileFrogger, MovingObjectFrogger) { FIELDS(animator, closeMouthDelay, openMouthDelay); }

// Looks at the part itself and then one level up, no further.
Maybe<MovingObjectFrogger> MovingObjectFrogger::Of(const Object& part) {
    if (const auto own = part.Get<MovingObjectFrogger>()) return own;
    return part.Parent() ? part.Parent()->Get<MovingObjectFrogger>() : nullptr;
}

void MovingObjectFrogger::OnStarted() {
    // Spawned objects were scaled in CreateCar already. At a lane speed of 2 and a multiplier of
    // 1.5 they move at 3; scaling again would make it 4.5.
    if (!isSpawnedObject) speed *= TheMatch().speedMultiplier;
}

void MovingObjectFrogger::CreateObject(ObjectSpawnerFrogger& from, float laneSpeed, int direction,
                                       bool isSpawned) {
    spawner = from;
    CreateCar(laneSpeed, direction, isSpawned);
}

void MovingObjectFrogger::CreateCar(float laneSpeed, int direction, bool isSpawned) {
    speed = laneSpeed * TheMatch().speedMultiplier;
    moveDirection = direction;
    isSpawnedObject = isSpawned;
}

void MovingObjectFrogger::ForceSetSpawner(ObjectSpawnerFrogger& from) {
    if (!spawner) spawner = from;
}

// Riders are its children, and would be switched off with it for good.
void MovingObjectFrogger::DisableThisObject() {
    // Runs backwards because a death may take the frog out of this list through RemoveFrog, which
    // would make a forward loop skip the next rider.
    for (int i = int(frogList.size()) - 1; i >= 0; --i)
        frogList[i]->FrogDeath(frogList[i]->object.Position(), Frog::DeathCause::Border);
    object.SetActive(false);
}

bool MovingObjectFrogger::IsInGameArea() const {
    return TheMatch().IsObjectInsideGameAreaWithInvertedOffset(object.Position());
}

// ---- Riders ----

void MovingObjectFrogger::AttachFrog(Frog& frog) {
    // Cars and stationary platforms gather no riders, as they have nobody to carry along.
    if (!isCar && !stationaryPlatform) AddFrogToList(frog);
}

void MovingObjectFrogger::AddFrogToList(Frog& frog) { frogList.push_back(frog); }

void MovingObjectFrogger::RemoveFrog(Frog& frog) {
    if (!stationaryPlatform) std::erase(frogList, Ref(frog));
}

void MovingObjectFrogger::RemoveAllFrog() {
    if (isCar) return;
    // Hands the frogs back to their starting parents before forgetting them, so that they no
    // longer move with this object.
    for (const Ref<Frog>& frog : frogList) frog->object.SetParent(frog->startParentObject());
    frogList.clear();
}

// ---- Moving ----

// What floats towards -x has been turned round.
void MovingObjectFrogger::Accelerate() {
    if (!stationaryPlatform)
        object.SetPosition(object.Position() + object.Right() * (speed * TheWorld().clock.delta));
}

void MovingObjectFrogger::AccelerateCar() {
    if (stationaryPlatform) return;
    // Uses moveDirection and not the object's own right, since a car's model may be turned. The
    // physics step fits the call from OnPhysicsStep.
    rigidBody->MoveTo(rigidBody->Position() +
                      Vec2(float(moveDirection) * speed * TheWorld().clock.physicsStep, 0));
}

// From a random moment, so that no two swim in step.
void CrocodileFrogger::OnEnabled() {
    animator->SetTime(TheWorld().random.Float(0, 1));
    // An object that is switched on again must not end up with two mouth routines running against
    // each other.
    StopRoutines();
    Run(CrocodileMouthRoutine());
}

Routine CrocodileFrogger::CrocodileMouthRoutine() {
    // Each wait comes before its change: with both delays at 1 the mouth is told to shut after 1
    // second, to open after 2 and to shut again after 3.
    while (true) {
        co_await Seconds(closeMouthDelay);
        animator->SetFlag("IsMouthOpened", false);
        co_await Seconds(openMouthDelay);
        animator->SetFlag("IsMouthOpened", true);
    }
}

} // namespace Ostrevan::Brisolas::Frogger
