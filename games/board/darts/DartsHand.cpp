#include "games/board/darts/ControllerDarts.h"

namespace Ostrevan::NPlayers::Darts {

// Goes for the middle, and at the end for a field that lights up. Its timing is a little off.
class DartsHand : public Hand {
    void Play() override {
        const auto* game = TheWorld().Find<ControllerDarts>();
        if (game->CurrentPlayer() != player || !game->canTap()) {
            waited_ = 0;
            return;
        }
        const bool isAcross = game->_horizontalSlider->IsPlaying();
        if (waited_ == 0 && isAcross) aim_ = Choose(*game) + random.InUnitCircle() * 0.2f;
        waited_ += TheWorld().clock.delta;
        const float knob = (isAcross ? game->_horizontalSlider : game->_verticalSlider)->Value();
        if (waited_ > 0.5f && std::abs(knob - (isAcross ? aim_.x : aim_.y)) < 0.05f) Tap(Button());
    }

    Vec2 Choose(const ControllerDarts& game) const {
        for (const auto& field : game._target->Colliders())
            if (field->GetScore() == game.GetPlayerScore(player)) return ClampLength(field->object.Position().xy(), 0.7f);
        return {};
    }

    float waited_ = 0;
    Vec2 aim_;
};
static const Hands::Of<DartsHand> dartsHand("Darts");

} // namespace Ostrevan::NPlayers::Darts
