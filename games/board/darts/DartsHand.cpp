#include "games/board/darts/ControllerDarts.h"

namespace Ostrevan::NPlayers::Darts {

// Goes for the middle, and at the end for a field that lights up or one that leaves an easy rest. It sees the
// knob late and guesses where it is by now, so its timing is a little off.
class DartsHand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<ControllerDarts>();
        const bool isAcross = game->_horizontalSlider->IsPlaying();
        const DartsSlider& slider = *(isAcross ? game->_horizontalSlider : game->_verticalSlider);
        const Sight seen = knob_.See({slider.Value(), float(slider.Direction()) * game->_slidersSpeed});
        if (game->CurrentPlayer() != player || !game->canTap()) {
            waited_ = 0;
            return;
        }
        if (game->_closeMark->IsActive()) { // somebody has opened the close-up
            if (Every(1)) Tap(game->_zoomInButton.Get());
            return;
        }
        if (waited_ == 0 && isAcross) aim_ = Choose(*game) + random.InUnitCircle() * 0.22f;
        waited_ += TheWorld().clock.delta;
        const double pressAt = Now() - knob_.Age() + ((isAcross ? aim_.x : aim_.y) - seen.value) / seen.speed;
        if (waited_ > 0.4f && IsTime(pressAt) && Now() < pressAt + 0.1) Tap(Button());
    }

    Vec2 Choose(const ControllerDarts& game) const {
        const int left = int(game.GetPlayerScore(player));
        if (left >= 50 || left == 25) return {};
        const int wanted = left <= 20 ? left : std::min(20, left - 10);
        for (const auto& field : game.Target().Colliders())
            if (field->GetMultiplier() == 1 && field->GetScore() == wanted)
                return field->object.Position().xy() * 1.35f; // the wide end
        return {};
    }

    struct Sight {
        float value = 0, speed = 0;
    };
    Reaction<Sight> knob_;
    float waited_ = 0;
    Vec2 aim_;
};
static const Hands::Of<DartsHand> dartsHand("Darts");

} // namespace Ostrevan::NPlayers::Darts
