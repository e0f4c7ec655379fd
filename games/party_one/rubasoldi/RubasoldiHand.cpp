// A child with one finger: it sees a piece late, needs time to get there and to drag it home, and tires of a
// tug of war after a while.
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class RubasoldiHand : public Hand {
    static constexpr float REACH_SPEED = 40, DRAG_SPEED = 30; // units a second

    // Goes through three states: without a goal it picks a piece, with a goal it waits for
    // pressAt_, and while pressing it drags until the piece is gone or its patience ends. Letting
    // go clears the goal and starts over.
    void Play() override {
        if (!game_) game_ = TheWorld().Find<ControllerRubasoldi>();
        if (!game_ || !game_->canTap) return;
        const Object& safe = FirstWith(game_->playerList, player, &Cassaforte::player)->object;
        const Ref<Trascinabile> seen = free_.See(NearestFreePiece(safe));
        const bool seesItGone = gone_.See(goal_ && !goal_->IsInGioco());

        if (IsPressing()) {
            Move(Lerp(from_, to_, Clamp01(float(Now() - pressAt_) / dragSeconds_)));
            if (!seesItGone && !IsTime(giveUpAt_)) return;
            Release();
            goal_ = nullptr;
        } else if (goal_) {
            if (!IsTime(pressAt_)) return;
            // Aimed only now, since others may have moved the piece during the reach.
            from_ = AimAt(ScreenPoint(goal_->object), 0.08f);
            to_ = AimAt(ScreenPoint(safe), 0.06f);
            // For 6 units: 0.05 + 0.2 * 0.8 to 1.3, so 0.21 to 0.31 seconds.
            dragSeconds_ = 0.05f + Way(safe) / DRAG_SPEED * random.Float(0.8f, 1.3f);
            // After the finger arrives, it keeps tugging for 0.2 to 1.2 seconds more.
            giveUpAt_ = Now() + dragSeconds_ + random.Float(0.2f, 1.2f);
            Press(from_);
        } else if (seen && seen->IsInGioco()) {
            // Set before the next line, because Way reads goal_.
            goal_ = seen;
            // The reach is reckoned from the safe, as if the finger rested there.
            pressAt_ = Now() + Way(safe) / REACH_SPEED + random.Float(0, 0.3f);
        }
    }

    float Way(const Object& safe) const { return Distance(safe.Position(), goal_->object.Position()); }

    Ref<Trascinabile> NearestFreePiece(const Object& safe) const {
        Ref<Trascinabile> nearest;
        float least = INFINITY;
        for (Object& child : game_->containerSoldi->Children()) {
            const auto piece = child.Get<Trascinabile>();
            const float distance = Distance(safe.Position(), child.Position());
            // Pieces that somebody holds are passed over, so a tug of war starts only when another
            // joins in.
            if (!piece || !piece->IsInGioco() || piece->NumeroPrese() > 0 || distance >= least) continue;
            nearest = piece;
            least = distance;
        }
        return nearest;
    }

    Ref<ControllerRubasoldi> game_;
    Reaction<Ref<Trascinabile>> free_;
    Reaction<bool> gone_;
    Ref<Trascinabile> goal_;
    Vec2 from_, to_;
    float dragSeconds_ = 0;
    double pressAt_ = 0, giveUpAt_ = 0;
};
static const Hands::Of<RubasoldiHand> rubasoldiHand("Rubasoldi");

} // namespace Ostrevan::Brisolas::Rubasoldi
