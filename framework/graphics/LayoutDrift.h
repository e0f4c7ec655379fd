// Tells how far the layout has moved an interface element's resting place, as when the screen turns, so that
// remembered places can follow. Other objects never drift.
#pragma once

#include "runtime/ui/Element.h"

class LayoutDrift {
public:
    // Since the last question; the first one begins to count.
    Vec3 Take(const Object& object) {
        const auto element = object.Get<Element>();
        if (!element) return {};
        const Rest& rest = element->rest;
        // Before its first layout it stands as far from its place as its offset says.
        const Vec2 place = rest.isKnown ? rest.place : rest.offset * -1;
        const Vec2 way = counts_ ? place - place_ : Vec2();
        place_ = place;
        counts_ = true;
        return way;
    }

private:
    Vec2 place_;
    bool counts_ = false;
};
