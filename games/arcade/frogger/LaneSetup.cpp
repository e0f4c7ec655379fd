/*
 * Readies lanes for play through three components that do not call one another. PreSpawnHandler
 * turns a type and a direction into a model and a spawner, measures the model and lays a first row
 * from it; each of these steps reads fields that the step before has set, so their order in
 * OnStarted matters. The other two fit a lane or a ferry's turning points to the screen, once at
 * the start and again each time the match reports a new fit.
 */
#include "games/arcade/frogger/LaneSetup.h"

#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/Turtles.h"
#include "runtime/base/Text.h"

namespace Ostrevan::Brisolas::Frogger {

DESCRIBE(PreSpawnHandler, Component) {
    FIELDS(logLeftSpawner, logRightSpawner, crocodileLeftSpawner, crocodileRightSpawner, turtleDuoLeftSpawner,
           turtleDuoRightSpawner, turtleTrioLeftSpawner, turtleTrioRightSpawner, logSprite, crocodileSprite,
           turtleSpawner, leftDirectionDestroyer, rightDirectionDestroyer, usePreSpawn, moveDirection,
           smallLaneFirstSpawnXPosition, bigLaneFirstSpawnXPosition, ObjectToSpawn, objectSpeed, objectAmount,
           distanceBetweenObjects, spawnedObjectsList, spawnersParentObject);
    // SetObjectToSpawn fills this in and tests it before use, so a template may leave it out.
    MAY_BE_NONE(parentObject);
    NOT_EMPTY(spawnableLeftObjectsArray, spawnableRightObjectsArray);
    OPERATIONS(SetupPremadeObjects, DeleteObjects, DeactivateAllSpawners);
}

void PreSpawnHandler::OnStarted() {
    if (!usePreSpawn) return;
    SelectObject();
    // An empty lane has had its spawners switched off by now, and it needs no measuring and no
    // row.
    if (ObjectToSpawn == SpawnableType::EMPTY) return;
    CalculateObjectSize();
    SetupPremadeObjects();
}

// The first row is in no pool: what has left stays off.
void PreSpawnHandler::OnFrame() {
    if (!usePreSpawn) return;
    inactiveCounter = int(std::ranges::count_if(
        spawnedObjectsList, [](const Ref<Object>& placed) { return !placed->IsActiveSelf(); }));
    // With two placed and one gone the count is 1 against 2 and the watch goes on; at 2 it ends.
    // An empty list matches at once, 0 against 0.
    if (inactiveCounter == int(spawnedObjectsList.size())) SetEnabled(false);
}

// ---- The spawner and the lane end ----

void PreSpawnHandler::SelectObject() {
    // This goes first: it sets the spawner that UpdateTurtleObjects switches on, and for an empty
    // lane it changes the direction that UpdateDestroyers reads.
    SetObjectToSpawn();
    UpdateTurtleObjects();
    UpdateDestroyers(moveDirection);
}

bool PreSpawnHandler::HasTurtles() const {
    return ObjectToSpawn == SpawnableType::TURTLE_DUO || ObjectToSpawn == SpawnableType::TURTLE_TRIO;
}

void PreSpawnHandler::SetObjectToSpawn() {
    if (ObjectToSpawn == SpawnableType::EMPTY) {
        moveDirection.SetLeft(true);
        return DeactivateAllSpawners();
    }
    // A value outside the enum has no name and is stopped here, before it serves as an index.
    if (NameOf(ObjectToSpawn).empty()) throw std::invalid_argument("No Object was Defined");
    // The enum's value is the index, so both arrays must keep its order: TURTLE_DUO takes element
    // 2. What moves left comes from the right, hence the right array.
    objectToSpawn =
        (moveDirection.left ? spawnableRightObjectsArray : spawnableLeftObjectsArray).at(int(ObjectToSpawn));
    if (HasTurtles()) objectToSpawn->Parent()->SetActive(true);

    objectSpawner = GetSpawner(ObjectToSpawn, moveDirection);
    // The spawner of an earlier choice goes off, or two would feed the lane. If the choice is the
    // same, its object is left on.
    if (parentObject && parentObject.Get() != &objectSpawner->object) parentObject->SetActive(false);
    parentObject = objectSpawner->object;
    parentObject->SetActive(true);
    parentObject->Parent()->SetActive(true);
}

// A crocodile lane that moves right gets crocodileLeftSpawner, since it enters at the left. EMPTY
// gives null, so the caller has to deal with that type before it uses the result.
ObjectSpawnerFrogger* PreSpawnHandler::GetSpawner(SpawnableType type, MoveDirection direction) const {
    switch (type) {
    case SpawnableType::LOG:
        return (direction.right ? logLeftSpawner : logRightSpawner).Get();
    case SpawnableType::CROCODILE:
        return (direction.right ? crocodileLeftSpawner : crocodileRightSpawner).Get();
    case SpawnableType::TURTLE_DUO:
        return (direction.right ? turtleDuoLeftSpawner : turtleDuoRightSpawner).Get();
    case SpawnableType::TURTLE_TRIO:
        return (direction.right ? turtleTrioLeftSpawner : turtleTrioRightSpawner).Get();
    case SpawnableType::EMPTY:
        return nullptr;
    }
    throw std::invalid_argument("Object To Spawn Type or move direction conflict!");
}

// Needs the spawner from SetObjectToSpawn. For an empty lane HasTurtles is false, so a spawner
// that was not set is not touched.
void PreSpawnHandler::UpdateTurtleObjects() {
    turtleSpawner->SetActive(HasTurtles());
    if (HasTurtles()) objectSpawner->object.SetActive(true);
}

// Destroyers go by the side where things leave, spawners by the side where they enter: a lane that
// moves left pairs a right spawner with the left destroyer.
void PreSpawnHandler::UpdateDestroyers(MoveDirection direction) {
    leftDirectionDestroyer->SetActive(direction.left);
    rightDirectionDestroyer->SetActive(direction.right);
}

void PreSpawnHandler::DeactivateAllSpawners() {
    for (const Ref<Object>& group : spawnersParentObject) {
        // The children go off as well as their group, so that switching the group on later does
        // not wake them all.
        for (Object& spawner : group->Children()) spawner.SetActive(false);
        group->SetActive(false);
    }
}

// ---- The first row ----

void PreSpawnHandler::CalculateObjectSize() {
    // The instance is tested before the match is asked; without one the lane counts as small.
    const bool isWide = *ControllerFrogger::Instance && TheMatch().shouldResize;
    firstSpawnXPosition = isWide ? bigLaneFirstSpawnXPosition : smallLaneFirstSpawnXPosition;
    switch (ObjectToSpawn) {
    case SpawnableType::LOG:
        objectSize = logSprite->WorldBounds().Size();
        return;
    case SpawnableType::CROCODILE:
        objectSize = crocodileSprite->WorldBounds().Size();
        return;
    case SpawnableType::TURTLE_DUO:
    case SpawnableType::TURTLE_TRIO:
        // The search includes inactive children, so a collider that is switched off in the model
        // is still found.
        objectSize = objectToSpawn->GetInChildren<Collider>(Include::Inactive)->Bounds().size;
        return;
    case SpawnableType::EMPTY:
        // A width of zero makes SetupPremadeObjects return early.
        objectSize = {};
        return;
    }
    const Object& lane = *object.Parent();
    throw std::invalid_argument(Format("No Object Type was Defined. \n Lane Name: {0} \n Position: {1} ",
                                       lane.name, PlaceAsText(lane)));
}

void PreSpawnHandler::SetupPremadeObjects() {
    if (!objectToSpawn || objectSize.x <= 0) return;
    // A row laid out by hand is kept and gets no copies, and a second call adds none either. Both
    // kinds of row go through the loop below.
    const int missing = spawnedObjectsList.empty() ? objectAmount : 0;
    for (int i = 0; i < missing; ++i) {
        Object& placed = objectToSpawn->Copy(parentObject.Get());
        placed.name = "PRE_SPAWNED " + placed.name;
        // Starting at -2 with a width of 3 and a gap of 1, the step is 4, so two objects stand at
        // -2 and 2, measured from the spawner that is their parent.
        placed.SetLocalPosition(
            {firstSpawnXPosition + float(i) * (objectSize.x + distanceBetweenObjects), 0, 0});
        placed.SetActive(true);
        spawnedObjectsList.push_back(placed);
    }
    for (const Ref<Object>& placed : spawnedObjectsList) {
        ChangeObjectMovement(*placed);
        FillObjectReferences(*placed);
    }
}

void PreSpawnHandler::ChangeObjectMovement(Object& placed) const {
    const auto laneObject = placed.GetInChildren<MovingObjectFrogger>(Include::Inactive);
    if (!laneObject) return;
    ChangeObjectSpeed(*laneObject);
    // Moving right needs no change beyond the speed. For the left, the half turn matches the one
    // that ObjectSpawnerFrogger::Launch gives.
    if (!moveDirection.left) return;
    placed.SetRotation(Quat::AroundZ(180));
    laneObject->ForceChangeObjectDirection(-1);
}

// These objects did not come out of the spawner's own launch, so nothing else here has told them
// which spawner they belong to.
void PreSpawnHandler::FillObjectReferences(Object& placed) const {
    if (const auto laneObject = placed.GetInChildren<MovingObjectFrogger>(Include::Inactive))
        laneObject->ForceSetSpawner(*objectSpawner);
    if (const auto pack = placed.Get<TurtlePackFrogger>()) pack->ForceSetSpawner(*objectSpawner);
}

void PreSpawnHandler::DeleteObjects() {
    for (const Ref<Object>& placed : spawnedObjectsList) placed->DestroyNow();
    // SetupPremadeObjects lays a new row only when the list is empty, and the references would
    // point to destroyed objects.
    spawnedObjectsList.clear();
}

// ---- Wide screens ----

DESCRIBE(LanePositionHandler, Component) {
    FIELDS(planesToScale, spawnLeft, spawnRight, objectDestroyerLeft, objectDestroyerRight,
           miscStationaryObjectsLeft, miscStationaryObjectsRight);
    type.Order(-1); // before the first car enters
}

void LanePositionHandler::OnStarted() {
    if (TheMatch().shouldResize) Stretch(TheMatch().objectScalingFactor);
    TheMatch().OnScreenFitted().Add({this, &LanePositionHandler::FitScreen});
}

void LanePositionHandler::FitScreen() {
    const float stretch = TheMatch().shouldResize ? TheMatch().objectScalingFactor : 1;
    // What travels beyond a lane's end would never come back, so those only move outward.
    const bool hasEnd = !objectDestroyerLeft.empty() || !objectDestroyerRight.empty();
    // Going from 1.5 to 1.2, a lane with an end keeps 1.5, and so does stretch_; a later 1.8 is
    // then measured from where things really stand.
    if (stretch != stretch_ && !(hasEnd && stretch < stretch_)) Stretch(stretch);
}

void LanePositionHandler::Stretch(float stretch) {
    // Positions are multiplied in place, so they need the ratio of the new stretch to the old.
    // From 1 to 1.5 it is 1.5, and from there to 1.8 it is 1.2.
    objectDisplacementValue = stretch / std::exchange(stretch_, stretch);
    TheMatch().ScaleObjects(planesToScale);
    AdjustObjectLocation();
}

void LanePositionHandler::AdjustObjectLocation() {
    for (const auto* points : {&spawnLeft, &spawnRight, &objectDestroyerLeft, &objectDestroyerRight,
                               &miscStationaryObjectsLeft, &miscStationaryObjectsRight})
        AdjustTransforms(*points);
}

// Moves points away from x = 0: with a ratio of 1.5, -8 becomes -12. A point that is listed twice
// would move twice.
void LanePositionHandler::AdjustTransforms(const std::vector<Ref<Object>>& points) const {
    for (const Ref<Object>& point : points)
        point->SetPosition({point->Position().x * objectDisplacementValue, point->Position().y, 0});
}

DESCRIBE(EdgeLogsPositioner, Component) {
    FIELDS(movementScript, leftEdgeLog, rightEdgeLog, leftOffset, rightOffset, largeScreenSpeed,
           smallScreenSpeed);
}

void EdgeLogsPositioner::OnStarted() {
    const auto fit = [this] {
        PositionLogs();
        SetMuoviSpeed();
    };
    fit();
    // The handler takes its own copy of fit, because the local one is gone when the event comes.
    TheMatch().OnScreenFitted().Add([this, fit] {
        fit();
        movementScript->Riposiziona(); // its riders look for the border in this frame
    });
    // Switched on last, when the end points and the speed are already in place.
    movementScript->SetEnabled(true);
}

void EdgeLogsPositioner::PositionLogs() {
    // The left log sets the height for both. Offsets count inward: a left border at -9 with an
    // offset of 2 gives -7.
    const float y = leftEdgeLog->Position().y;
    leftEdgeLog->SetPosition({TheMatch().GetCameraBorder(true).x + leftOffset, y, 0});
    rightEdgeLog->SetPosition({TheMatch().GetCameraBorder(false).x - rightOffset, y, 0});
}

void EdgeLogsPositioner::SetMuoviSpeed() {
    movementScript->velocita = TheMatch().shouldResize ? largeScreenSpeed : smallScreenSpeed;
}

} // namespace Ostrevan::Brisolas::Frogger
