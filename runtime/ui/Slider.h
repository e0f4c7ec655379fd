// A value that a finger sets by pulling a handle along a line. `fill` grows with it.
//
//   Slider: {min: 1, max: 5, whole: true, handle: '@/Handle', fill: '@/Fill', onChange: Settings.SetSpeed}
#pragma once

#include "runtime/object/Event.h"
#include "runtime/ui/Element.h"
#include "runtime/ui/PointerHandler.h"

class Slider : public Component, public PointerHandler, public DragHandler {
public:
    float min = 0, max = 1;
    float value = 0;
    bool whole = false;   // whole numbers only
    bool upright = false; // from the bottom to the top
    // Children of the line. The handle moves over the whole of it, the fill reaches from its beginning.
    Ref<Element> handle, fill;
    Event<float> onChange;
    Event<> onPress, onRelease;

    void SetValue(float wanted);
    // Tells nobody.
    void SetValueSilently(float wanted);
    // From 0 to 1.
    float Part() const { return max > min ? (value - min) / (max - min) : 0; }
    // Where a point of the screen lies along the line, from 0 to 1.
    float PartAt(Vec2 pixel) const;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override { onRelease.Invoke(); }
    void OnPotentialDrag(PointerEvent& event) override { event.dragsAtOnce = true; }
    void OnDrag(PointerEvent& event) override;
    void OnCreated() override { Show(); }
    void OnLateFrame() override { Show(); }

private:
    void Show();
    void Follow(Vec2 pixel);
};
