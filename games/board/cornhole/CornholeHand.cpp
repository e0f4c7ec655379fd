// A child who swipes from the bag towards the hole: a little crookedly, and never twice at the same pace.
#include "games/board/cornhole/ControllerCornhole.h"

namespace Ostrevan::NPlayers::Cornhole {

class CornholeHand : public Hand {
    void Play() override {
        if (IsPressing()) return Swipe();
        const auto game = TheWorld().Find<ControllerCornhole>();
        const Ref<CornBag> bag = game ? game->bagInPlay : nullptr;
        const bool isMine = bag && bag->player() == player && bag->CanBeGrabbed();
        if (!isMyTurn_.See(isMine) || !isMine || !Every(1)) return;

        from_ = ScreenPoint(bag->object);
        const Vec2 way = AimAlong(ScreenPoint(game->board->hole->object) - from_, 8);
        pace_ = way * random.Float(0.7f, 1.3f);
        duration_ = random.Float(0.12f, 0.32f);
        time_ = 0;
        Press(from_);
    }

    void Swipe() {
        time_ += TheWorld().clock.unscaledDelta;
        Move(from_ + pace_ * time_);
        if (time_ >= duration_) Release();
    }

    Reaction<bool> isMyTurn_;
    Vec2 from_, pace_; // pixels, and pixels a second
    float time_ = 0, duration_ = 0;
};
static const Hands::Of<CornholeHand> cornholeHand("Cornhole");

} // namespace Ostrevan::NPlayers::Cornhole
