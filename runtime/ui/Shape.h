// A simple shape in the interface, as large as its element.
//
//   Shape: {color: '#FF5A5F', edge: '#D93E45', lip: 14, radius: 40, shine: 0.18, shadow: 0.15}      a button
//   Shape: {shape: Ring, border: 16, color: '#3D8BFF', amount: 0.7}                          a running clock
#pragma once

#include "runtime/draw/ShapeLook.h"
#include "runtime/ui/Graphic.h"

class Shape : public Graphic, public ShapeLook {
public:
    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override {
        ShapeLook::Draw(painter, place, area, tint, 1);
    }
    bool Catches(Vec2 point, const Rect& area) override;
};
