// A child who bites when more melons than cactuses look like being in front of its hippo in a moment. It
// judges that roughly, and doesn't foresee a bounce.
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

class HungryHipposHand : public Hand {
    static constexpr float FORESIGHT = 0.42f; // its reaction and most of the lunge

    void Play() override {
        const auto game = TheWorld().Find<ControllerHungryHippos>();
        if (!game || !game->_isGameRunning) return;
        if (Every(0.5f)) error_ = random.InUnitCircle() * 0.5f;
        const int hippo = int(player) - 1;
        const Vec2 mouth =
            (game->_defaultColliders[hippo]->object.Position() - game->_hippos[hippo]->Position()).xy();
        const Vec2 reach = game->calculatedHippoTargetPoses[hippo].xy();
        const Vec2 ahead = reach.Normalized(), aside = Rotated(ahead, 90);
        int gain = 0;
        for (const Ref<Object>& ball : game->_balls) {
            const Vec2 soon = ball->Position().xy() + ball->Get<Body>()->velocity * FORESIGHT + error_;
            const Vec2 off = soon - (mouth + reach * 0.7f);
            if (std::abs(Dot(off, aside)) < 0.6f && std::abs(Dot(off, ahead)) < 1.1f)
                gain += ball->tag == "Blu" ? 1 : -1;
        }
        if (pays_.See(gain > 0)) Tap(Button());
    }

    Reaction<bool> pays_;
    Vec2 error_;
};
static const Hands::Of<HungryHipposHand> hungryHipposHand("HungryHippos");

} // namespace Ostrevan::Brisolas::HungryHippos
