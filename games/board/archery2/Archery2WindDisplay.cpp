/*
 * Turns a wind into the dial's picture: the arrow's angle, one to three moving marks, a colour and
 * a number. SetWind works out all of it and has SetArrowActive fade the marks in or out.
 */
#include "games/board/archery2/Archery2WindDisplay.h"

#include "framework/motion/Scala.h"

#include <cstdio>

namespace Ostrevan::NPlayers::Archery2 {

DESCRIBE(Archery2WindDisplay, Component) {
    FIELDS(_arrow, _circleGraphic, _text, _trasition, _arrowGraphics, _strengthColors,
           _arrowAnimationSpeedMinMax, _speedAsInteger, _speedMinMax, _offsetFromTarget);
    // SetWind picks a strength from 0 to 2 and uses it for marks and colours alike.
    type.Refuses<[](const Archery2WindDisplay& display) {
        const bool hasThree = display._arrowGraphics.size() == 3 && display._strengthColors.size() == 3;
        return hasThree ? "" : "it needs three marks and three colours";
    }>();
}

static std::string WithOneDecimal(float value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.1f", value);
    return text;
}

void Archery2WindDisplay::SetWind(Vec2 direction, float speed) {
    RastelTween::RuotaZ(_arrow, SignedAngle({1, 0}, direction), 0.5f);
    // Calm is what rounds to 0.0, so 0.04 is calm and 0.06 is not.
    const bool isCalm = WithOneDecimal(speed) == "0.0";
    // Has to precede the loop: it switches on all three marks, and the loop then takes away those
    // above the strength.
    SetArrowActive(!isCalm);

    const float share = Clamp01(speed);
    const std::size_t strength = speed > 0.67f ? 2 : speed > 0.34f ? 1 : 0;
    const Color color = isCalm ? Color() : _strengthColors.at(strength);
    for (std::size_t i = 0; !isCalm && i < _arrowGraphics.size(); ++i) {
        Object& mark = *_arrowGraphics.at(i);
        mark.SetActive(i <= strength);
        mark.Get<Scala>()->velocita = Lerp(_arrowAnimationSpeedMinMax.x, _arrowAnimationSpeedMinMax.y, share);
        RastelTween::Colore(_arrowGraphics.at(i), color, 0.5f);
    }
    RastelTween::Colore(_circleGraphic, color, 0.5f);

    // On a scale from 0 to 10 a speed of 0.9 is written as 9; speeds above 1 stay at the upper
    // end.
    const float shown = Lerp(_speedMinMax.x, _speedMinMax.y, share);
    _text->text = _speedAsInteger ? std::to_string(RoundHalfToEven(shown)) : WithOneDecimal(shown);
}

void Archery2WindDisplay::SetArrowActive(bool active) {
    for (const Ref<Object>& mark : _arrowGraphics) {
        const TweenRef fade = RastelTween::Alpha(mark, active ? 1.0f : 0.0f, 0.2f);
        if (active)
            mark->SetActive(true);
        else
            fade->SetOnComplete([mark] { mark->SetActive(false); });
    }
}

} // namespace Ostrevan::NPlayers::Archery2
