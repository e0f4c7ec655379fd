// What an element shows. It is drawn into the element's rectangle, in tree order: parents below their
// children.
#pragma once

#include "runtime/object/Routine.h"
#include "runtime/ui/Element.h"

class Painter;

class Graphic : public Component {
public:
    Color color;
    bool touchable = true;   // fingers land on it; otherwise they pass through
    float rendererAlpha = 1; // multiplies the colour's, so that a fade leaves the colour as it was designed

    // Fades `rendererAlpha` in scaled time, in place of a fade that still runs; at once where the object is
    // switched off.
    void CrossFadeAlpha(float to, float duration);

    // `tint` is the colour with the fading of all groups above.
    virtual void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) = 0;
    // For elements that fit their content. `known` is zero on an axis that is still open.
    virtual Vec2 NaturalSize(Vec2 /*known*/) { return {}; }
    // Whether a finger lands on it at a point within the element's rectangle.
    virtual bool Catches(Vec2 /*point*/, const Rect& /*area*/) { return touchable; }

private:
    Routine Fade(float to, float duration);

    RoutineHandle fade_;
};

// Nothing to see, but fingers land on it.
class TouchArea : public Graphic {
public:
    void Draw(Painter&, const Affine&, const Rect&, Color) override {}
};

// Fades all below it together, and decides whether fingers reach it.
class CanvasGroup final : public Component {
public:
    float alpha = 1;
    bool touchable = true;

    // Whether an object's own group, if it has one, lets fingers through to it.
    static bool LetsTouch(const Object& object);
};

// Shows what is below it only inside its rectangle.
class Mask final : public Component {
public:
    float radius = 0; // of the corners
};
