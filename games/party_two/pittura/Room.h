// The floor takes the shape of the screen between the joysticks, and the room grows with it.
#pragma once

#include "games/common/FieldFit.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pittura {

class Room : public Component {
public:
    Ref<FieldFit> fit; // shows the floor
    Ref<Camera> canvasCamera;
    Ref<Object> paint;
    Ref<EdgeCollider> walls;
    Ref<LineRenderer> tape;
    std::vector<Ref<Object>> grown;   // their shapes and sprites grow by as much as the floor
    std::vector<Ref<Object>> pinned;  // they keep their distance from the nearest walls
    std::vector<Ref<Object>> layouts; // of what stands on the floor; one is switched on

    void OnCreated() override;

private:
    void Furnish(Vec2 stretch);
};

} // namespace Ostrevan::Brisolas::Pittura
