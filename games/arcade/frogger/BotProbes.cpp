// All that the computer's frog sees: overlap queries around the spots where its next two hops would land.
#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/Turtles.h"

namespace Ostrevan::Brisolas::Frogger {

// So small that a query with it asks what lies at a single point.
static constexpr Vec3 PINPOINT{0.01f, 0.01f, 0};

// Null when nothing overlaps. Of several overlapping colliders it gives the first one the physics
// lists, so a caller that must know about all of them queries for itself.
static Collider* FirstInBox(Vec2 center, Vec3 size, LayerMask layers) {
    const auto found = physics->InBox(center, size.xy(), 0, layers);
    return found.empty() ? nullptr : found[0];
}

// Goes by the tag alone. A leaf with another tag gets its chance in FrontPlatformCollisionCheck.
static bool IsTrusted(const Collider& footing) {
    return footing.object.tag == Tags::Platform || footing.object.tag == Tags::Grass;
}

// The collider must not be null.
static bool IsCrocodile(const Collider* collider) {
    const auto identifier = collider->object.Get<IdentifierFrogger>();
    return identifier && identifier->MatchType(IdentifierFrogger::TypeOfObject::CROCODILE);
}

// ---- Cars ----

bool ControllerFrogger::FrontFaceCollisionCheck() const {
    return FirstInBox(FirstLane(), detectionSquareSize, carLayerMask);
}

bool ControllerFrogger::SecondFrontFaceCollisionCheck() const {
    return FirstInBox(SecondLane(), secondDetectionSquareSize, carLayerMask);
}

bool ControllerFrogger::EmergencyFrontFaceCollisionCheck() const {
    // A box of 1 by 1 shrinks to 0.4 by 0.4, so a dodge accepts a tighter gap between cars than a
    // planned hop does.
    return FirstInBox(FirstLane(), detectionSquareSize / 2.5f, carLayerMask);
}

// ---- Footing ----

bool ControllerFrogger::FrontPlatformCollisionCheck() const {
    // Three queries around one spot: there must be footing, no car in the same box, and no
    // crocodile in the box of harmDetectionSize. The last looks through all hits, since a
    // crocodile may lie beside the footing that was found first.
    const Collider* const footing = FirstInBox(FirstLane(), platformDetectionSize, platformLayerMask);
    if (!footing || FirstInBox(FirstLane(), platformDetectionSize, carLayerMask)) return false;
    const auto near = physics->InBox(FirstLane(), harmDetectionSize.xy(), 0, platformLayerMask);
    if (std::ranges::any_of(near, IsCrocodile)) return false;
    return IsTrusted(*footing) || (isVsComputer && footing->object.Get<LeafFrogger>());
}

// Looser than the check of the first lane: cars, crocodiles and leaves are not considered. It
// helps to plan ahead, and by the time of the second hop that lane is the first one and is checked
// again.
bool ControllerFrogger::SecondFrontPlatformCollisionCheck() const {
    const Collider* const footing = FirstInBox(SecondLane(), platformDetectionSize, platformLayerMask);
    return footing && IsTrusted(*footing);
}

bool ControllerFrogger::IsOnStationaryPlatform() const {
    const Collider* const footing = FirstInBox(botFrog->object.Position().xy(), PINPOINT, platformLayerMask);
    if (!footing) return false;
    // Standing still shows in the moving object's speed or flag, or else in the flag of the turtle
    // pack above it. Footing with neither, such as plain grass, gives false.
    const MovingObjectFrogger* const laneObject = MovingObjectFrogger::Of(footing->object);
    if (laneObject && (laneObject->Speed() <= 0 || laneObject->stationaryPlatform)) return true;
    const auto pack = footing->object.GetInParents<TurtlePackFrogger>();
    return pack && pack->stationaryTurtle;
}

bool ControllerFrogger::GetTurtleWaterBehaviour(const TurtleFrogger& turtle) { return turtle.IsUnderwater; }

// ---- Lanes ----

const LaneIdentifier* ControllerFrogger::LaneAt(Vec2 place) const {
    // Null outside the lanes, which callers have to expect.
    const Collider* const area = FirstInBox(place, PINPOINT, lanesLayerMask);
    return area ? area->object.Get<LaneIdentifier>() : nullptr;
}

bool ControllerFrogger::IsOnGrassLane() const {
    const LaneIdentifier* const lane = LaneAt(botFrog->object.Position().xy());
    return lane && lane->MatchLaneType(int(LaneIdentifier::LaneType::GRASS));
}

MovingObjectFrogger* ControllerFrogger::FloatingIn(Vec2 lane) const {
    // A thin strip 30 wide, so the object found may be far from the frog. Only the first three
    // hits are tried; if none is a moving object the result is null, and TwoStepJumpRoutine asks
    // again a step later.
    const auto found = physics->InBox(lane, {30, 0.05f}, 0, platformLayerMask);
    for (int i = 0; i < std::min(found.size(), 3); ++i)
        if (MovingObjectFrogger* const laneObject = MovingObjectFrogger::Of(found[i]->object))
            return laneObject;
    return nullptr;
}

// What lies at +x decides, even if it is leaving.
Collider* ControllerFrogger::IncomingIn(Vec2 lane, float reach) const {
    // With a reach of 2, the spot at +2 is probed for something with direction -1, and only if it
    // is empty the spot at -2 for something with direction 1.
    for (const int side : {1, -1}) {
        const auto found =
            physics->InCircle(lane + Vec2(side * reach, 0), 0.1f, LayerMask{~exclusionLayerMask.bits});
        if (!found.empty()) return GetIncomingDirectionCollider(found[0], -side);
    }
    return nullptr;
}

Collider* ControllerFrogger::GetIncomingDirectionCollider(Collider* collider, int direction) {
    if (!collider) return nullptr;
    // Grass counts whichever side it is on, as it has no direction to compare.
    const bool isIncoming = TryGetMovingObjectFrogger(*collider, direction) ||
                            TryGetCrocodileFrogger(*collider, direction) ||
                            collider->object.tag == Tags::Grass;
    return isIncoming ? collider : nullptr;
}

bool ControllerFrogger::TryGetMovingObjectFrogger(const Collider& collider, int direction) {
    const auto laneObject = collider.object.Get<MovingObjectFrogger>();
    return laneObject && laneObject->Direction() == direction;
}

bool ControllerFrogger::TryGetCrocodileFrogger(const Collider& collider, int direction) {
    // The identifier sits on the part that was hit, but the direction belongs to its parent, so a
    // collider marked CROCODILE must have one.
    const auto crocodile =
        IsCrocodile(&collider) ? collider.object.Parent()->Get<CrocodileFrogger>() : nullptr;
    return crocodile && crocodile->Direction() == direction;
}

} // namespace Ostrevan::Brisolas::Frogger
