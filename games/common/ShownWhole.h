// Above the loose things of a scenery: hides each that the screen's edge would cut, or that a button, a
// joystick, a score or the exit would cover.
//
//   - {object: Toys, ShownWhole: {}, children: [...]}
#pragma once

#include "games/common/Game.h"
#include "runtime/ui/Element.h"

namespace Ostrevan::Brisolas::Game {

class ShownWhole : public Component {
public:
    void OnStarted() override { Run(Choose()); }

private:
    Routine Choose();
};

// What the seats hold and read, and the exit.
std::vector<const Element*> ControlsOnScreen();
// Controls are round, or pills.
bool Hides(const Element& control, Vec2 pixel);
// Around its rim and half-way to it, as most things have no corners.
std::vector<Vec2> PixelsOn(Renderer& thing);

} // namespace Ostrevan::Brisolas::Game
