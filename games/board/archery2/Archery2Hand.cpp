// Plays like a child who has understood the dial: guesses how far to aim against the wind, steers the sight
// there a little late, and lets go when it looks right or time gets short.
#include "games/board/archery2/ControllerArchery2.h"

namespace Ostrevan::NPlayers::Archery2 {

class Archery2Hand : public Hand {
    void Play() override {
        const auto game = TheWorld().Find<ControllerArchery2>();
        if (!game || !game->canTap() || game->CurrentPlayer() != player) {
            time_ = 0;
            return Release();
        }
        time_ += TheWorld().clock.unscaledDelta;
        if (IsPressing())
            Aim(*game);
        else if (time_ > 0.7f)
            Draw(*game);
    }

    void Draw(ControllerArchery2& game) {
        const Archery2WindDisplay& dial = *game._windDisplay;
        const Vec2 wind = dial._arrow->Right().xy() * std::stof(dial._text->text);
        ringsAgainstWind_ = AimAlong(wind, 15) * -random.Float(0.5f, 1.3f);
        slip_ = AimAt({}, 0.03f);
        start_ = AimAt(ScreenPoint(game._touchAreaGraphic->object), 0.05f);
        time_ = 0;
        Press(start_);
    }

    void Aim(ControllerArchery2& game) {
        const Vec2 middle = game._camera->WorldToScreen(game.GetTargetPoint(0, 0)).xy();
        const float ring = Distance(middle, game._camera->WorldToScreen(game.GetTargetPoint(0.2f, 0)).xy());
        const Vec2 way = way_.See(middle + ringsAgainstWind_ * ring + slip_ - ScreenPoint(game.Aim().object));
        // The sight comes only with the first small drag.
        if (time_ < 0.4f) return Move(start_ + Vec2(0, ring));
        Move(start_ + ClampLength(way * 1.4f, 12 * ring));
        if ((time_ > 1 && way.Length() < ring) || time_ > 3.2f) Release();
    }

    Reaction<Vec2> way_;
    Vec2 start_, ringsAgainstWind_, slip_;
    float time_ = 0; // since the bow was ready, then since the press
};

static const Hands::Of<Archery2Hand> archeryHand("Archery2");

} // namespace Ostrevan::NPlayers::Archery2
