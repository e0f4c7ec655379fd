// Lets parts of a seat's button grow while it is pressed, beside what the button does by itself.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/FieldKind.h"

class Bottone;

namespace Ostrevan::Brisolas::Game {

struct GameButtonAnimationData {
    Ref<Object> Target;
    float Duration = 0.1f;
    ::Curve Curve = ::Curve::Smooth(0, 0, 1, 1);
    Vec3 InitialScale{1, 1, 1}, PressedScale{1.1f, 1.1f, 1.1f};
};
RECORD_FIELDS(GameButtonAnimationData, Target, Duration, Curve, InitialScale, PressedScale)

class GameButtonAnimation : public Component {
public:
    GameButtonAnimationData _borderAnimation, _highlightAnimation, _colorAnimation;

    void OnButtonPressed();
    void OnButtonReleased();
    void PlayPressAnimation(const GameButtonAnimationData& data);
    void PlayReleaseAnimation(const GameButtonAnimationData& data);

    void OnCreated() override;

private:
    Ref<Bottone> _bottone;
};

} // namespace Ostrevan::Brisolas::Game
