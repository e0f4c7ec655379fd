#include "games/common/Game.h"

namespace Ostrevan::Brisolas::PullTheRope {

// Taps as quickly as a child does.
class RopeHand : public Hand {
public:
    RopeHand() { mostTapsASecond = 8; } // five on average, but unevenly

private:
    void Play() override {
        if (Every(0.2f)) Tap(Button());
    }
};
static const Hands::Of<RopeHand> ropeHand("PullTheRope");

} // namespace Ostrevan::Brisolas::PullTheRope
