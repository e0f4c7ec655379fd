/*
 * Plays a seat through its joystick, going by the warning lights and the places of the pillars.
 * Watch turns a light into a direction of flight and a time until which the alarm lasts. Play then
 * picks a goal, either a shelter or a random spot within 3 of the centre, and steers there around
 * the pillars.
 */
#include "games/arcade/spike_attacks/ControllerSpikeAttacks.h"

namespace Ostrevan::Brisolas::SpikeAttacks {

// Strolls about until it sees a wall light up, then runs behind the nearest pillar. Now and then it first
// takes the wrong side of it.
class SpikeAttacksHand : public Hand {
    void Play() override {
        game_ = TheWorld().Find<ControllerSpikeAttacks>();
        if (!game_ || !Joystick()) return;
        // Comes before the pause below, so that a short flash between two decisions isn't missed.
        Watch();
        if (!Every(0.12f)) return;
        const Vec2 here = Here();
        const bool isAlarmed = Now() < alarmedUntil_;
        if (!isAlarmed && random.Chance(0.12f)) stroll_ = random.InUnitCircle() * 3;
        const Vec2 goal = isAlarmed ? Shelter(here, Now() < muddledUntil_ ? -flight_ : flight_) : stroll_;
        const Vec2 way = goal - here;
        if (way.Length() < 0.2f) return Steer({});
        Steer(AimAlong(AroundPillars(here, way), 15) * std::min(way.Length() * 0.7f, 1.0f));
    }

    void Watch() {
        Vec2 flight;
        for (const Ref<SpikesController>& spike : game_->spikes)
            if (spike->warningObject->IsActive()) flight = spike->object.Up().xy();
        flight = warning_.See(flight);
        if (flight == Vec2()) return;
        // Drawn only when a new alarm begins, so about one warning in five sends it to the exposed
        // side first, for 0.3 to 0.9 seconds.
        if (Now() >= alarmedUntil_ && random.Chance(0.2f)) muddledUntil_ = Now() + random.Float(0.3f, 0.9f);
        flight_ = flight;
        alarmedUntil_ = Now() + 0.4; // longer than the light blinks
    }

    Vec2 Here() const {
        return FirstWith(game_->playerList, player, &PlayerSpikeAttacks::player)->object.Position().xy();
    }

    Vec2 Shelter(Vec2 here, Vec2 flight) const {
        Vec2 best{100, 100};
        for (const Ref<Object>& pillar : game_->obstacles) {
            if (!pillar->IsActive()) continue;
            const Vec2 place = pillar->Position().xy();
            // Keeps the depth it already has behind the pillar, but at least 1. With a pillar at
            // (0, 0) and flight (0, 1), a hand at (2, 3) heads for (0, 3) and one at (2, -1) for
            // (0, 1).
            const Vec2 behind = place + flight * std::max(1.0f, Dot(here - place, flight));
            if (!physics->AtPoint(behind, LayerMask::Of({"Obstacle"})).empty()) continue;
            if (Distance(here, behind) < Distance(here, best)) best = behind;
        }
        return best;
    }

    // The direction nearest to the way in which no pillar stands.
    static Vec2 AroundPillars(Vec2 here, Vec2 way) {
        // A pillar beyond the goal is no hindrance, so it looks no further than that.
        const float sight = std::min(way.Length(), 1.2f);
        for (const float turn : {0.f, 25.f, -25.f, 50.f, -50.f, 75.f, -75.f, 100.f, -100.f}) {
            const Vec2 direction = Rotated(way.Normalized(), turn);
            if (!physics->CastCircle(here, 0.25f, direction, sight, LayerMask::Of({"Obstacle"})))
                return direction;
        }
        return way.Normalized();
    }

    Ref<ControllerSpikeAttacks> game_;
    Reaction<Vec2> warning_;
    Vec2 flight_, stroll_;
    double alarmedUntil_ = 0, muddledUntil_ = 0;
};
static const Hands::Of<SpikeAttacksHand> spikeAttacksHand("SpikeAttacks");

} // namespace Ostrevan::Brisolas::SpikeAttacks
