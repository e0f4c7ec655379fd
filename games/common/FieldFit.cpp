/*
 * Sets the camera's half height anew in each frame, so that the field still fits after the screen
 * or the margin has changed.
 */
#include "games/common/FieldFit.h"

#include "runtime/draw/Drawing.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Canvas.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(FieldFit, Component) {
    FIELDS(size, margin);
    type.Needs<Camera>();
}

static Vec2 ScreenInUnits() { return Canvas::UnitsOn(drawing->ScreenSize()); }

Vec2 FieldFit::Room() const { return ScreenInUnits() - margin; }

float FieldFit::Unit() const {
    const Vec2 room = Room();
    // The tighter side decides, so the other has space to spare.
    return std::max(size.x / room.x, size.y / room.y);
}

void FieldFit::OnFrame() { object.Get<Camera>()->halfHeight = ScreenInUnits().y / 2 * Unit(); }

void FieldFit::Show(Vec2 newSize) {
    size = newSize;
    OnFrame();
}

Vec2 FieldFit::TakeShape() {
    constexpr float widest = 1.4f; // in a window that lies on its side, the field grows instead of flattening
    const Vec2 room = Room(), old = size;
    // A 10 by 14 field in a room of 2000 by 1000 counts only 1400 of the width: the factor is
    // sqrt(140 / 1400000) = 0.01 and the field becomes 20 by 10.
    const float area = std::min(room.x, room.y * widest) * room.y;
    Show(room * std::sqrt(old.x * old.y / area));
    return {size.x / old.x, size.y / old.y};
}

} // namespace Ostrevan::Brisolas::Game
