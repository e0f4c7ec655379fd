// A child who looks one lane ahead, guesses where things will be by the time the frog lands, and is a little
// off. It gets bolder when something is about to happen where it sits.
#include "games/arcade/frogger/ControllerFrogger.h"
#include "games/arcade/frogger/LaneSetup.h"
#include "games/arcade/frogger/Turtles.h"

namespace Ostrevan::Brisolas::Frogger {

// Play runs the whole decision: find the own frog, measure the ferry, work out the lane, ask
// Dares, and pass the answer through a Reaction before tapping. Dares rests on Depth, which moves
// things forward in a straight line from where they are now.
class FroggerHand : public Hand {
    static constexpr int NOWHERE = 0;

    void Play() override {
        if (!*ControllerFrogger::Instance) return;
        const auto& frogs = TheMatch().GetFrogsInGame();
        const auto own = std::ranges::find(frogs, player, [](const Ref<Frog>& frog) { return frog->player; });
        if (own == frogs.end()) return;
        const Frog& frog = **own;
        WatchFerry();

        // In the air it already thinks from where it will land.
        const Vec2 here = frog.object.Position().xy();
        const float ahead = frog.GetNewJumpPosition(1).y > here.y ? 1 : -1;
        // Counts lanes in the direction of travel and rounds up, so that a frog in mid-hop already
        // counts as being in the next lane. With ahead 1, y = -0.4 gives 0, while a frog standing
        // at -1 gives ceil(-1.01) = -1. The 0.01 absorbs small errors in a resting position.
        const float lane = std::ceil(here.y * ahead - 0.01f);
        // The 100 keeps real lanes apart from NOWHERE: lane -4 becomes 96.
        const int step = int(lane) + 100;
        // The exchange comes first, so step_ is updated whether or not a new error is drawn.
        if (std::exchange(step_, step) != step || Every(1)) misjudged_ = random.Float(-0.2f, 0.2f);
        const bool dares = Dares(frog, {here.x, lane * ahead}, ahead);
        // The answer must equal the present step, so a yes that was meant for another lane does
        // not cause a tap.
        if (daredFrom_.See(dares ? step : NOWHERE) == step && !frog.isJumping()) Tap(Button());
    }

    // The place under the frog decides how picky it is. It is pressed if a car gets there within
    // the delay plus half a second, or if 0.6 seconds of drift would take it out of the game area.
    bool Dares(const Frog& frog, Vec2 from, float ahead) const {
        const float drift = frog.movingPlatformObject ? Velocity(*frog.movingPlatformObject) : 0;
        const float late = float(pace->delay);
        // A ride carries the frog sideways only until it presses, so the drift counts for the
        // delay and not for the hop.
        const Vec2 to = from + Vec2(drift * late, ahead);
        // With a delay of 0.2, a jumpSpeed of 0.1 and a misjudgement of -0.2, it reckons with
        // landing after 0.1 seconds.
        const float landing = late + frog.jumpSpeed + misjudged_;
        const bool isPressed = !IsClear(from, 0, late + 0.5f) ||
                               !TheMatch().IsObjectInsideGameAreaWithOffset(from + Vec2(drift * 0.6f, 0));
        // Unpressed, it wants to land at least 0.25 inside the end of its footing; pressed,
        // anywhere on it will do.
        if (IsWater(to)) return HasFooting(to, landing, isPressed ? 0 : 0.25f);
        if (isPressed) return IsClear(to, landing, landing + 0.15f);
        // Without pressure the lane must stay clear for longer, and the lane beyond it must be
        // clear too, so that it does not hop into a dead end.
        return IsClear(to, landing - 0.05f, landing + 0.6f) &&
               IsClear(to + Vec2(0, ahead), landing + 0.4f, landing + 0.7f);
    }

    // Wide along x but thin along y: it finds things still far off in this lane without catching
    // those of its neighbours.
    static Found<Collider*> Along(Vec2 place, LayerMask layers) {
        return physics->InBox(place, {12, 0.1f}, 0, layers);
    }

    static bool IsWater(Vec2 place) {
        const auto lanes = physics->AtPoint(place, TheMatch().lanesLayerMask);
        return !lanes.empty() &&
               lanes[0]->object.Get<LaneIdentifier>()->GetLaneType() == LaneIdentifier::LaneType::WATER;
    }

    // How far inside a thing's ends a place will be in so many seconds; negative outside.
    float Depth(const Collider& thing, Vec2 place, float seconds) const {
        // For a thing 2 wide at x = 0 with velocity 1, half a second puts the middle at 0.5, so a
        // place at x = 1 is 1 - 0.5 = 0.5 inside. The collider must belong to a moving object, on
        // itself or its parent, since the result of Of is dereferenced.
        const Rect bounds = thing.Bounds();
        const float middle = bounds.Center().x + Velocity(*MovingObjectFrogger::Of(thing.object)) * seconds;
        return bounds.size.x / 2 - std::abs(place.x - middle);
    }

    bool IsClear(Vec2 place, float from, float until) const {
        // Samples the start, middle and end of the time span. The limit of -0.35 also rejects a
        // car whose end is up to 0.35 short of the place.
        return std::ranges::none_of(Along(place, TheMatch().carLayerMask), [&](const Collider* car) {
            return car->object.Get<CarFrogger>() &&
                   std::max({Depth(*car, place, from), Depth(*car, place, (from + until) / 2),
                             Depth(*car, place, until)}) > -0.35f;
        });
    }

    bool HasFooting(Vec2 place, float seconds, float margin) const {
        bool holds = false;
        for (const Collider* thing : Along(place, TheMatch().platformLayerMask)) {
            const float depth = Depth(*thing, place, seconds);
            const auto turtle = thing->object.GetInParents<TurtleFrogger>();
            // A hazard vetoes the landing even if footing was found before it, which is why this
            // returns at once.
            if (thing->object.tag == Tags::Hazard && depth > -0.2f) return false;
            holds |= depth > margin && !(turtle && turtle->IsTurtleSubmerging());
        }
        return holds;
    }

    float Velocity(const MovingObjectFrogger& thing) const {
        // Turtles move in dashes, so this takes their average: the distance of one dash over the
        // time from one to the next.
        if (const auto turtle = thing.object.Get<TurtleFrogger>())
            return float(thing.Direction()) * turtle->dashDistance / (turtle->dashInterval + 0.1f);
        const auto log = thing.object.Get<LogFrogger>();
        return log && log->isReturningLog ? ferryVelocity_ : float(thing.Direction()) * thing.Speed();
    }

    void WatchFerry() {
        if (!std::exchange(hasLookedForFerry_, true))
            ferry_ = TheMatch().EnabledTrack().GetInChildren<EdgeLogsPositioner>();
        // While the clock stands still there is no time to divide by, so the last velocity is
        // kept.
        if (!ferry_ || TheWorld().clock.delta <= 0) return;
        const float x = ferry_->movementScript->object.Position().x;
        ferryVelocity_ = (x - std::exchange(ferryX_, x)) / TheWorld().clock.delta;
    }

    Reaction<int> daredFrom_;
    int step_ = NOWHERE;  // the lane that it is in, counted its own way
    float misjudged_ = 0; // seconds
    Ref<EdgeLogsPositioner> ferry_;
    bool hasLookedForFerry_ = false;
    float ferryX_ = 0, ferryVelocity_ = 0;
};
static const Hands::Of<FroggerHand> froggerHand("Frogger");

} // namespace Ostrevan::Brisolas::Frogger
