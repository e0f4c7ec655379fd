// Beside a game's camera: shows a field as large as it fits into the middle of the screen, between what the
// players hold.
//
//   {include: GameCamera, FieldFit: {size: [11.7, 16.7], margin: [0, 784]}}
//
// A phone has a tall room there, a tablet a wide one. A field may take the room's shape:
//
//   const Vec2 stretch = fit->TakeShape();
#pragma once

#include "runtime/draw/Camera.h"

namespace Ostrevan::Brisolas::Game {

class FieldFit : public Component {
public:
    Vec2 size;   // of the field, in world units
    Vec2 margin; // what it leaves of the screen's width and height, in interface units

    // What the margin leaves of the screen, in interface units.
    Vec2 Room() const;
    // How many world units one of the interface is.
    float Unit() const;
    // Shows a field of another size.
    void Show(Vec2 newSize);
    // The field keeps its area, so that a match is as crowded on every screen. Gives back by how much it was
    // stretched.
    Vec2 TakeShape();

    void OnCreated() override { OnFrame(); }
    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::Game
