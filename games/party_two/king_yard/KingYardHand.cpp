/*
 * Steers a seat by scoring directions: Play takes a Sight of the garden, passes it through a
 * Reaction and every 0.2 seconds scores sixteen ways, then keeps to the best one until the next
 * choice. Look also writes here_, which Worth measures from, so it has to run before Choose. The
 * seat's own place is therefore current, while the rest of what it weighs comes out of the
 * Reaction.
 */
#include "games/party_two/king_yard/GiocatoreKingYard.h"

namespace Ostrevan::Brisolas::KingYard {

// Runs for the crown, or with it to where nobody is. It sees the others late, goes round hedges, takes a
// drink that is near, and minds mud and the mower only when they are right ahead.
class KingYardHand : public Hand {
    // Places in the garden; of a seat that does not play, and of its own, none.
    struct Sight {
        std::array<std::optional<Vec2>, 4> others;
        std::optional<Vec2> drink;
        Vec2 crown, crownVelocity, mower;
        bool isKing = false;
    };

    void Play() override {
        const ControllerKingYard& game = *TheWorld().Find<ControllerKingYard>();
        // Taken before the check on canTap, so the Reaction is fed and here_ is set even while
        // nobody may move.
        const Sight sight = sight_.See(Look(game));
        if (!game.canTap()) return Steer({});
        if (Every(0.2f)) direction_ = AimAlong(Choose(sight), 10);
        Steer(direction_);
    }

    Sight Look(const ControllerKingYard& game) {
        Sight sight;
        sight.mower = game.lawnMower->Position().xy();
        if (game.isEnergyDrinkActive) sight.drink = game.energyDrink->object.Position().xy();
        sight.crown = game.crown->object.Position().xy();
        std::size_t count = 0;
        for (const Ref<GiocatoreKingYard>& runner : game.playerList) {
            if (!runner) continue;
            const Vec2 place = runner->object.Position().xy();
            if (runner->player == player) {
                here_ = place;
                sight.isKing = runner->hasCrown;
                continue;
            }
            // Filled from the front; at() throws if a fifth other runner turns up.
            sight.others.at(count++) = place;
            if (!runner->hasCrown) continue;
            // A worn crown is where its wearer is, so the place of the lying crown is replaced.
            sight.crown = place;
            sight.crownVelocity = runner->personaggio->myRigid->velocity;
        }
        return sight;
    }

    Vec2 Choose(const Sight& sight) {
        constexpr int ways = 16;
        // The sixteen ways lie 22.5 degrees apart; a random first one turns the whole fan, so
        // repeated choices also try the angles in between.
        const Vec2 first = random.OnUnitCircle();
        Vec2 best;
        float bestWorth = -1000;
        for (int i = 0; i < ways; ++i) {
            const Vec2 way = Rotated(first, 360.0f * float(i) / ways);
            const float worth = Worth(sight, way);
            if (worth <= bestWorth) continue;
            bestWorth = worth;
            best = way;
        }
        return best;
    }

    float Worth(const Sight& sight, Vec2 way) const {
        constexpr float ahead = 2, lead = 0.35f;
        const RayHit obstacle = physics->CastCircle(here_, 0.4f, way, ahead, obstacles_);
        const float free = obstacle ? obstacle.distance : ahead;
        // An obstacle 0.5 away gives 0.3 for the room and judges the place 0.5 ahead; an open way
        // gives 1.2 and judges the place 1.2 ahead.
        const Vec2 there = here_ + way * std::min(free, 1.2f);

        // The second term favours the present heading, so that ways of nearly equal worth do not
        // make the runner waver.
        float worth = 0.6f * free + 0.25f * Dot(way, direction_);
        if (sight.isKing) {
            // With no others in sight the 100 is added to every way alike and decides nothing.
            float nearest = 100;
            for (const std::optional<Vec2>& other : sight.others)
                if (other) nearest = std::min(nearest, Distance(there, *other));
            worth += nearest;
        } else {
            // Aims where the wearer will be in 0.35 seconds: at a speed of 4 that is 1.4 ahead of
            // where it was seen.
            worth += 1.5f * Dot(way, (sight.crown + sight.crownVelocity * lead - here_).Normalized());
        }
        // Within 3 units the drink weighs 2 against the crown's 1.5, so a chaser turns aside for
        // it.
        if (sight.drink && Distance(here_, *sight.drink) < 3)
            worth += 2 * Dot(way, (*sight.drink - here_).Normalized());
        if (Distance(there, sight.mower) < 1.4f) worth -= 1;
        if (!physics->InCircle(there, 0.4f, mud_).empty()) worth -= 0.7f;
        return worth;
    }

    const LayerMask obstacles_ = LayerMask::Of({"Obstacle"}), mud_ = LayerMask::Of({"Ground"});
    Reaction<Sight> sight_;
    Vec2 here_, direction_;
};
static const Hands::Of<KingYardHand> kingYardHand("KingYard");

} // namespace Ostrevan::Brisolas::KingYard
