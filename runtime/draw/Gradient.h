// Colours along a way or a life, from 0 to 1. One colour is a gradient too.
#pragma once

#include "runtime/object/FieldKind.h"

struct Gradient {
    struct Key {
        float time = 0;
        Color color;
    };

    std::vector<Key> keys = std::vector<Key>(1);
    // Each colour holds up to its key's time instead of blending into the next.
    bool bands = false;

    Gradient() = default;
    Gradient(Color color) : keys{{0, color}} {}
    Gradient(Color from, Color to) : keys{{0, from}, {1, to}} {}

    Color At(float time) const;
    Color First() const { return keys.empty() ? Color() : keys.front().color; }
    Color Last() const { return keys.empty() ? Color() : keys.back().color; }
};

// In content a colour, a list of them in even steps, or [time, colour] pairs; in a map {bands: ...} they
// don't blend.
FIELD_CODEC(Gradient)
