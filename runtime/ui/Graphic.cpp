/*
 * Registers the components that draw, mask and fade with their content fields, and runs alpha
 * fades: CrossFadeAlpha stops the running routine, then starts Fade, which moves rendererAlpha on
 * once a frame.
 */
#include "runtime/ui/Graphic.h"

#include "runtime/object/World.h"

DESCRIBE(Graphic, Component) {
    type.Needs<Element>();
    FIELDS(color, touchable, rendererAlpha);
}
DESCRIBE(TouchArea, Graphic) {}
DESCRIBE(CanvasGroup, Component) { FIELDS(alpha, touchable); }
DESCRIBE(Mask, Component) {
    type.Needs<Element>();
    FIELDS(radius);
}

bool CanvasGroup::LetsTouch(const Object& object) {
    const auto group = object.Get<CanvasGroup>();
    return !group || !group->IsActive() || group->touchable;
}

void Graphic::CrossFadeAlpha(float to, float duration) {
    fade_.Stop();
    if (object.IsActive())
        fade_ = Run(Fade(to, duration));
    else
        rendererAlpha = to;
}

Routine Graphic::Fade(float to, float duration) {
    const float from = rendererAlpha;
    for (float passed = 0; passed < duration; passed += TheWorld().clock.delta) {
        rendererAlpha = Lerp(from, to, passed / duration);
        co_await NextFrame();
    }
    // The loop ends short of the target, so it is set here; a duration of zero comes straight
    // here.
    rendererAlpha = to;
}
