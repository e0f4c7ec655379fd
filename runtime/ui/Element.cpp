/*
 * Works out the size and place of each element from its anchor, margins and pivot and from the
 * area of the parent. LayOut starts at an element and goes down through LayOutIn, LayOutAt and
 * LayOutChildren, unless a layout group arranges the children itself. `rest` remembers where the
 * last layout put the element and how large it was. Whatever has moved the object away from there
 * counts as its offset and outlives the next layout.
 */
#include "runtime/ui/Element.h"

#include "runtime/ui/Canvas.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/LayoutGroup.h"

DESCRIBE(Element, Component) {
    type.Order(-1000); // others read positions and sizes as soon as they are created
    FIELDS(anchor, pivot, size, margin);
    // Content only sets the offset inside `rest`. Reading it clears the remainder, so the element
    // counts as not yet laid out and the first layout adds the offset to the place.
    type.Field("offset", [](auto& self) -> auto& { return self.rest; });
}

// ---- In content ----

static constexpr std::pair<std::string_view, Anchor> ANCHOR_NAMES[] = {
    {"center", {{0.5f, 0.5f}}},
    {"top", {{0.5f, 1}}},
    {"bottom", {{0.5f, 0}}},
    {"left", {{0, 0.5f}}},
    {"right", {{1, 0.5f}}},
    {"topLeft", {{0, 1}}},
    {"topRight", {{1, 1}}},
    {"bottomLeft", {{0, 0}}},
    {"bottomRight", {{1, 0}}},
    {"fill", {{0, 0}, {1, 1}}},
    {"fillTop", {{0, 1}, {1, 1}}},
    {"fillBottom", {{0, 0}, {1, 0}}},
    {"fillLeft", {{0, 0}, {0, 1}}},
    {"fillRight", {{1, 0}, {1, 1}}},
    {"fillWidth", {{0, 0.5f}, {1, 0.5f}}},
    {"fillHeight", {{0.5f, 0}, {0.5f, 1}}}};

// True when it was a list of two or four numbers; two stand for both ends.
static bool ReadSides(float (&sides)[4], const Node& node, ContentReader& reader) {
    // The remainder repeats a short list: a border of [20, 10] becomes left 20, bottom 10, right
    // 20, top 10. On false, `sides` is untouched.
    if (!node.IsList() || (node.items.size() != 2 && node.items.size() != 4)) return false;
    for (std::size_t i = 0; i < 4; ++i)
        FieldCodec<float>::Read(sides[i], node.items[i % node.items.size()], reader);
    return true;
}

void FieldCodec<Anchor>::Read(Anchor& value, const Node& node, ContentReader& reader) {
    std::string names = "[x, y], [from x, from y, to x, to y] or one of";
    for (const auto& [name, anchor] : ANCHOR_NAMES) {
        if (node.IsText() && node.text == name) {
            value = anchor;
            return;
        }
        names += " " + std::string(name);
    }
    float sides[4] = {};
    if (!ReadSides(sides, node, reader)) return reader.Expected(node, names);
    value = {{sides[0], sides[1]}, {sides[2], sides[3]}};
}
void FieldCodec<Anchor>::Hash(const Anchor& value, StateHash& hash) { hash.Add(&value, sizeof value); }

void FieldCodec<Extent>::Read(Extent& value, const Node& node, ContentReader& reader) {
    if (!node.IsList() || node.items.size() != 2)
        return reader.Expected(node, "[width, height], each a number or auto");
    const auto read = [&](const Node& item, float& length, bool& fits) {
        fits = item.text == "auto";
        if (!fits) FieldCodec<float>::Read(length, item, reader);
    };
    read(node.items[0], value.value.x, value.fitsX);
    read(node.items[1], value.value.y, value.fitsY);
}
void FieldCodec<Extent>::Hash(const Extent& value, StateHash& hash) {
    hash.Add(&value.value, sizeof value.value);
}

void FieldCodec<Border>::Read(Border& value, const Node& node, ContentReader& reader) {
    float sides[4] = {};
    if (node.IsText()) {
        FieldCodec<float>::Read(sides[0], node, reader);
        sides[1] = sides[2] = sides[3] = sides[0];
    } else if (!ReadSides(sides, node, reader)) {
        return reader.Expected(node, "a number, [across, upright] or [left, bottom, right, top]");
    }
    value = {sides[0], sides[1], sides[2], sides[3]};
}
void FieldCodec<Border>::Hash(const Border& value, StateHash& hash) { hash.Add(&value, sizeof value); }

void FieldCodec<Rest>::Read(Rest& value, const Node& node, ContentReader& reader) {
    value = {};
    FieldCodec<Vec2>::Read(value.offset, node, reader);
}
void FieldCodec<Rest>::Hash(const Rest&, StateHash&) {}

// Asked at all elements in every frame, for which a dynamic_cast takes too long.
static LayoutGroup* GroupOn(const Object& object) {
    // This finds a group that is switched off too. LayOutChildren asks about that itself.
    for (const auto& component : object.Components())
        if (component->Type().Is(TypeOf<LayoutGroup>())) return static_cast<LayoutGroup*>(component.get());
    return nullptr;
}

// ---- Size ----

Element* Element::Above() const {
    // Only the direct parent counts. Below an object without an element, an element is laid out as
    // if it had no parent, in an empty area.
    const Object* parent = object.Parent();
    return parent ? parent->Get<Element>() : nullptr;
}

// On an axis that spans, the margins come off the parent's share: 1080 wide from 0 to 1 with
// margins of 40 leaves 1000, and auto is ignored. On an axis that fits, the largest wish among
// graphics and groups counts. They are told the other length, or 0 where that is open as well.
Vec2 Element::SizeIn(Vec2 parentSize) const {
    Vec2 result = size.value;
    if (SpansX()) result.x = parentSize.x * (anchor.to.x - anchor.from.x) - margin.left - margin.right;
    if (SpansY()) result.y = parentSize.y * (anchor.to.y - anchor.from.y) - margin.bottom - margin.top;
    const bool fitsX = size.fitsX && !SpansX(), fitsY = size.fitsY && !SpansY();
    if (!fitsX && !fitsY) return result;
    const Vec2 known = {fitsX ? 0 : result.x, fitsY ? 0 : result.y};
    Vec2 natural;
    for (const auto& component : object.Components()) {
        Vec2 own;
        if (component->Type().Is(TypeOf<Graphic>()))
            own = static_cast<Graphic&>(*component).NaturalSize(known);
        if (component->Type().Is(TypeOf<LayoutGroup>()))
            own = static_cast<LayoutGroup&>(*component).NaturalSize(known);
        natural = {std::max(natural.x, own.x), std::max(natural.y, own.y)};
    }
    return {fitsX ? natural.x : result.x, fitsY ? natural.y : result.y};
}

Vec2 Element::Size() const {
    if (!SpansX() && !SpansY()) return SizeIn({});
    const Element* above = Above();
    if (!above) return SizeIn({});
    // A group may have given the element another length than its share of the parent, so what the
    // last layout remembered counts there.
    if (!rest.isKnown || !GroupOn(above->object)) return SizeIn(above->Size());
    const Vec2 own = SizeIn({});
    return {SpansX() ? rest.size.x : own.x, SpansY() ? rest.size.y : own.y};
}

void Element::SetSize(Vec2 wanted) {
    // Where the element spans, the margins take up the difference, split so that the pivot stays
    // put: from 1000 to 1100 with a pivot of 0.25, left loses 25 and right 75. A fixed length
    // replaces auto. The object itself moves only at the next layout.
    const Vec2 more = wanted - Size();
    if (SpansX()) {
        margin.left -= more.x * pivot.x;
        margin.right -= more.x * (1 - pivot.x);
    } else {
        size.value.x = wanted.x;
        size.fitsX = false;
    }
    if (SpansY()) {
        margin.bottom -= more.y * pivot.y;
        margin.top -= more.y * (1 - pivot.y);
    } else {
        size.value.y = wanted.y;
        size.fitsY = false;
    }
}

// ---- Place ----

// The part of the element that meets its anchor: what is fastened to an edge stays inside it, elsewhere the
// middle is meant.
static constexpr float Meeting(float anchor) { return anchor == 0 || anchor == 1 ? anchor : 0.5f; }

// Gives the place of the pivot. Between two ends it lies at its share of the way from margin to
// margin. At the right edge of an area from -540 to 540, an element 200 wide with a margin of 20
// and its pivot in the middle rests at 540 - 20 - 100 = 420. At an anchor between the edges the
// margins have no effect.
Vec2 Element::RestingPlace(const Rect& parent, Vec2 own) const {
    const auto along = [](float from, float to, float min, float length, float low, float high, float size,
                          float pivot) {
        if (from != to) return Lerp(min + length * from + low, min + length * to - high, pivot);
        const float inset = from == 0 ? low : from == 1 ? -high : 0;
        return min + length * from + inset + (pivot - Meeting(from)) * size;
    };
    return {along(anchor.from.x, anchor.to.x, parent.min.x, parent.size.x, margin.left, margin.right, own.x,
                  pivot.x),
            along(anchor.from.y, anchor.to.y, parent.min.y, parent.size.y, margin.bottom, margin.top, own.y,
                  pivot.y)};
}

// After the first layout the offset is held only in the object's position, before it only in
// `rest`.
Vec2 Element::Offset() const { return rest.isKnown ? object.LocalPosition().xy() - rest.place : rest.offset; }

void Element::SetOffset(Vec2 offset) {
    if (rest.isKnown)
        object.SetLocalPosition({rest.place + offset, object.LocalPosition().z});
    else
        rest.offset = offset;
}

Vec2 Element::PointAt(Vec2 pixel) const { return Canvas::PointIn(object, pixel).value_or(Vec2()); }

// ---- Layout ----

void Element::LayOutAt(Vec2 place, Vec2 own) {
    // Later layouts move the object only by the change of its resting place: one that was moved
    // from 0 to 30 goes to 50 when the place goes from 0 to 20. After a change from one parent to
    // another it isn't moved at all, and its distance from the new place becomes the offset.
    const Object* const before = std::exchange(lastParent_, object.Parent());
    Vec2 way;
    if (!rest.isKnown) {
        way = place + rest.offset;
    } else if (!before || before == lastParent_) {
        way = place - rest.place;
    }
    if (way.x != 0 || way.y != 0) object.SetLocalPosition(object.LocalPosition() + way);
    // Must be compared before the next line overwrites the old size.
    const bool hasChanged = !rest.isKnown || own.x != rest.size.x || own.y != rest.size.y;
    rest = {{}, true, place, own};
    LayOutChildren(object, AreaOf(own), hasChanged);
}

void Element::LayOutIn(const Rect& parent) {
    // With its anchor at the left and the pivot in the middle, an element that grows from 100 to
    // 140 rests 20 further right. Adding the same 20 to the remembered place cancels this, so
    // LayOutAt doesn't move it and it grows to both sides. With auto the 20 remain and the left
    // edge stays.
    const Vec2 own = SizeIn(parent.size), grown = own - rest.size;
    // Who is given another size grows about the pivot; who fits its content stays at its edge.
    if (!SpansX() && !size.fitsX) rest.place.x += (pivot.x - Meeting(anchor.from.x)) * grown.x;
    if (!SpansY() && !size.fitsY) rest.place.y += (pivot.y - Meeting(anchor.from.y)) * grown.y;
    LayOutAt(RestingPlace(parent, own), own);
}

void Element::LayOutChildren(const Object& parent, const Rect& area, bool hasChanged) {
    if (parent.ChildCount() == 0) return;
    // An enabled group places all children by itself, so the loop below must not run as well.
    if (auto group = GroupOn(parent); group && group->IsEnabled()) return group->Arrange(area);
    for (int i = 0; i < parent.ChildCount(); ++i) {
        const Object& child = parent.Child(i);
        // What is switched off also has its place, but needs no look while nothing changes around it.
        if (!child.IsActiveSelf() && !hasChanged) continue;
        if (auto element = child.Get<Element>())
            element->LayOutIn(area);
        else
            LayOutChildren(child, {}, hasChanged);
    }
}

void Element::LayOut() {
    // Comes first, since it sets the size that the layout below reads.
    if (auto canvas = object.Get<Canvas>()) canvas->FitToScreen();
    Element* above = Above();
    // In a group the size of one element can shift the others, so the layout starts further up,
    // above all groups that follow on each other.
    if (above && GroupOn(above->object)) return above->LayOut();
    LayOutIn(above ? above->Area() : Rect());
}

void Element::OnCreated() {
    // The first of a new tree puts all of it in place.
    if (!rest.isKnown) LayOut();
}
