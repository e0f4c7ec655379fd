// A rectangle of the UI on an object. It rests where its anchor says: in the middle of its parent's
// rectangle, inside an edge or corner, or filling it.
//
//   Element: {size: [300, 80]}                                       in the middle
//   Element: {anchor: top, size: [300, 80], offset: [0, -40]}        its top edge 40 below the parent's
//   Element: {anchor: topLeft, margin: 40}                           as large as its content, in the corner
//   Element: {anchor: fill, margin: [40, 200, 40, 40]}               all but a margin: left, bottom, right, top
//
// The object's local position stays the truth: code and tweens may set it, and when the parent changes its
// size, the element moves along with its anchor.
#pragma once

#include "runtime/draw/Picture.h"
#include "runtime/object/Component.h"
#include "runtime/object/Describe.h"

// A point of the parent's rectangle, from 0 to 1; or a span, on an axis on which the element grows with it.
// In content a name, [x, y] or [from x, from y, to x, to y].
struct Anchor {
    Vec2 from{0.5f, 0.5f}, to{0.5f, 0.5f};

    constexpr Anchor() = default;
    constexpr Anchor(Vec2 point) : from(point), to(point) {}
    constexpr Anchor(Vec2 from, Vec2 to) : from(from), to(to) {}
    static constexpr Anchor Fill() { return {{0, 0}, {1, 1}}; }
    bool operator==(const Anchor&) const = default;
};
FIELD_CODEC(Anchor)

// In content [width, height], where either may be "auto": as large as what is in it.
struct Extent {
    Vec2 value;
    bool fitsX = true, fitsY = true;
};
FIELD_CODEC(Extent)

// In content one number for all sides, [across, upright] or [left, bottom, right, top].
FIELD_CODEC(Border)

// What an element knows of its resting place; before the first layout only how far it stands from there.
struct Rest {
    Vec2 offset;
    bool isKnown = false;
    Vec2 place, size;
};
FIELD_CODEC(Rest)

class Element final : public Component {
public:
    Anchor anchor;
    Vec2 pivot{0.5f, 0.5f}; // what the object's position means, and about which it turns and scales
    Extent size;            // on axes without a span
    Border margin;          // from the sides that it is fastened to
    Rest rest;

    // In interface units, up to date at any time.
    Vec2 Size() const;
    // Grows about the pivot.
    void SetSize(Vec2 size);
    // Its rectangle in the object's own space.
    Rect Area() const { return AreaOf(Size()); }
    // As the last layout left it, which is what players see.
    Rect ShownArea() const { return AreaOf(rest.size); }
    // From its resting place.
    Vec2 Offset() const;
    void SetOffset(Vec2 offset);

    // Where a point of the screen lies in the object's own space.
    Vec2 PointAt(Vec2 pixel) const;

    bool SpansX() const { return anchor.from.x != anchor.to.x; }
    bool SpansY() const { return anchor.from.y != anchor.to.y; }

    // ---- Layout ----
    // Puts this element and all below it in place; what already is there is left alone.
    void LayOut();
    // For groups, which decide where their elements rest, and the size on the axes that span.
    Vec2 SizeIn(Vec2 parentSize) const;
    Vec2 RestingPlace(const Rect& parent, Vec2 size) const;
    void LayOutAt(Vec2 place, Vec2 size);

    void OnCreated() override;

private:
    Rect AreaOf(Vec2 size) const { return {Vec2() - pivot * size, size}; }
    Element* Above() const;
    void LayOutIn(const Rect& parent);
    static void LayOutChildren(const Object& parent, const Rect& area, bool hasChanged);

    const Object* lastParent_ = nullptr;
};
