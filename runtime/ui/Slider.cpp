/*
 * Turns a finger's place along the line into a value between `min` and `max`. Presses and drags
 * both go through Follow and SetValue, while Show reads the value anew in each late frame, so it
 * doesn't matter who changed it.
 */
#include "runtime/ui/Slider.h"

#include "runtime/ui/Graphic.h"

DESCRIBE(Slider, Component) {
    type.Needs<TouchArea>();
    FIELDS(min, max, value, whole, upright, onChange, onPress, onRelease);
    MAY_BE_NONE(handle, fill);
    OPERATIONS(SetValue, SetValueSilently);
}

void Slider::SetValueSilently(float wanted) {
    // A `max` below `min` counts as `min`, because std::clamp needs its bounds in order.
    value = std::clamp(whole ? std::round(wanted) : wanted, min, std::max(min, max));
}

void Slider::SetValue(float wanted) {
    const float before = value;
    SetValueSilently(wanted);
    // Compared after rounding: in whole numbers, a pull from 2.1 to 2.4 stays at 2 and tells
    // nobody.
    if (value != before) onChange.Invoke(value);
}

float Slider::PartAt(Vec2 pixel) const {
    const auto element = object.Get<Element>();
    const Rect area = element->Area();
    const Vec2 way = element->PointAt(pixel) - area.min;
    const float length = upright ? area.size.y : area.size.x;
    return length > 0 ? Clamp01((upright ? way.y : way.x) / length) : 0;
}

void Slider::Follow(Vec2 pixel) { SetValue(Lerp(min, max, PartAt(pixel))); }
void Slider::OnPointerDown(PointerEvent& event) {
    onPress.Invoke();
    Follow(event.point);
}
void Slider::OnDrag(PointerEvent& event) { Follow(event.point); }

void Slider::Show() {
    const float part = Part();
    if (handle) handle->anchor = upright ? Anchor({0.5f, part}) : Anchor({part, 0.5f});
    if (fill) fill->anchor = upright ? Anchor({0, 0}, {1, part}) : Anchor({0, 0}, {part, 1});
}
