// A line is drawn where a finger lifts. Until then a faint one shows which that would be.
#pragma once

#include "games/party_one/dots_boxes/Board.h"
#include "runtime/input/Input.h"

namespace Ostrevan::Brisolas::DotsBoxes {

class DotsBoxesInput : public Component {
public:
    Ref<Camera> _camera;
    Ref<ShapeRenderer> preview;
    bool _inputIsActive = false;

    void SetInputActive(bool active) { _inputIsActive = active; }
    void SetInputActive(bool active, float delay) { Run(InputRoutine(active, delay)); }
    Routine InputRoutine(bool active, float delay);

    void OnFrame() override;

private:
    void Follow(const Touch& touch);
};

} // namespace Ostrevan::Brisolas::DotsBoxes
