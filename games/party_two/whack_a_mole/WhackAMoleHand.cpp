// A child with one finger: it sees a mole of its colour late, needs time to get there, and now and then hits
// another's in its hurry.
#include "games/party_two/whack_a_mole/ControllerWhackAMole.h"

namespace Ostrevan::Brisolas::WhackAMole {

class WhackAMoleHand : public Hand {
    static constexpr float FINGER_SPEED = 14; // units a second

    void Play() override {
        const auto game = TheWorld().Find<ControllerWhackAMole>();
        if (!game) return;
        unsigned own = 0, others = 0; // a bit for each hole
        for (std::size_t i = 0; i < game->pits.size(); ++i) {
            const MolePit& pit = *game->pits[i];
            if (!pit.IsOut()) continue;
            (GiocatoreMethods::ToPlayer(pit.moleColor) == PlayerMethods::Normalize(player) ? own : others) |=
                1u << i;
        }
        const unsigned seen = own_.See(own);
        tapped_ &= seen;

        if (goal_ && IsTime(arrivesAt_) && Tap(AimAt(ScreenPoint(*goal_), 0.05f))) goal_ = nullptr;
        if (const unsigned fresh = seen & ~tapped_; fresh && !goal_) {
            tapped_ |= 1u << std::countr_zero(fresh);
            const int hole = std::countr_zero(others && random.Chance(0.05f) ? others : fresh);
            goal_ = game->pits[hole]->object;
            arrivesAt_ =
                Now() + Distance(finger_, goal_->Position().xy()) / FINGER_SPEED + random.Float(0, 0.2f);
            finger_ = goal_->Position().xy();
        }
    }

    Reaction<unsigned> own_;
    unsigned tapped_ = 0;
    Ref<Object> goal_;
    Vec2 finger_;
    double arrivesAt_ = 0;
};
static const Hands::Of<WhackAMoleHand> whackAMoleHand("WhackAMole");

} // namespace Ostrevan::Brisolas::WhackAMole
