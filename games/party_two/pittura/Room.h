// Fits the room between the joysticks of any screen. The floor takes the screen's shape and keeps its area,
// so a match is the same on a phone and on a tablet.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pittura {

class Room : public Component {
public:
    Vec2 size;   // of the floor: as the template lays it out, then as it was fitted
    Vec2 margin; // what the floor leaves of the screen's width and height
    Ref<Camera> camera, canvasCamera;
    Ref<Object> paint;
    Ref<EdgeCollider> walls;
    Ref<LineRenderer> tape;
    std::vector<Ref<Object>> grown;  // their shapes and sprites grow by as much as the floor
    std::vector<Ref<Object>> pinned; // they keep their distance from the nearest walls

    void OnCreated() override;

private:
    void Resize(Vec2 newSize);
};

} // namespace Ostrevan::Brisolas::Pittura
