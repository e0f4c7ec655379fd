/*
 * Shows the passing effects of the game with pooled objects. ShowFor takes one from its pool and
 * switches it off after a while; ShowScoreEffect dresses such an object as the score that pops up
 * where a ball was eaten. As the objects are used again, colour, angle, scale and text are set
 * anew each time.
 */
#include "games/common/SeatAngle.h"
#include "games/party_two/hungry_hippos/ControllerHungryHippos.h"

namespace Ostrevan::Brisolas::HungryHippos {

Object& ControllerHungryHippos::ShowFor(float seconds, PoolSystem& effect, Vec3 place) {
    Object& shown = *effect.Istanzia(place);
    RastelTween::DelayedCall(shown, [&shown] { shown.SetActive(false); }, seconds);
    return shown;
}

void ControllerHungryHippos::ShowScoreEffect(const Collider& collision, int score, Giocatore hippoColor) {
    Object& effect = ShowFor(1, *_pointEffect, collision.object.Position());
    const Player seat = GiocatoreMethods::ToPlayer(hippoColor);
    effect.Get<ShapeRenderer>()->color = score > 0 ? PlayerMethods::GetColor(seat) : textColorForLosingScore;
    effect.SetEuler({0, 0, SeatAngle(seat)});
    effect.SetLocalScale(0);
    RastelTween::Scala(effect, 1, scoreAnimationLength)->SetCurvaAnimazione(scoreScaleCurve);
    // Needs the angle set above, because Up() has to point the seat's way.
    if (hasYMoveScoreAnimationEffect)
        RastelTween::Muovi(effect, effect.Position() + effect.Up() * YMoveScoreAnimationEffectValue,
                           scoreAnimationLength)
            ->SetCurvaAnimazione(scoreAnimationYMoveCurve);

    TextRenderer& text = *effect.GetInChildren<TextRenderer>();
    text.text = score >= 0 ? "+" : "-";
    if (!onlyShowSignsOnScoreEffect) text.text += std::to_string(std::abs(score));
    const bool isRed = collision.object.tag == "Rosso";
    text.color = score <= 0 ? textColorForLosingScore
                 : isRed    ? textColorForGainingScoreForRed
                            : textColorForGainingScoreForBlue;
    // The exchange hands the tween the colour's own alpha as its goal and leaves the text at 0 to
    // start from. The colour must be set before this.
    if (hasFadeScoreAnimationEffect)
        RastelTween::Alpha(text, std::exchange(text.color.a, 0), scoreAnimationLength)
            ->SetCurvaAnimazione(scoreAnimationFadeCurve);
}

} // namespace Ostrevan::Brisolas::HungryHippos
