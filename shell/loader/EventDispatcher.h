// How the interface takes fingers on this screen. The scene loader makes the one there is; scenes hold none.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Shared::Loader {

class EventDispatcher : public Component {
public:
    int dragThreshold = 10; // pixels that a finger may slip before it drags

    // As many on a dense screen as make the same way for the thumb. Never fewer.
    void ScaleDragThreshold(float dpi);

    void OnEnabled() override { Apply(); }
    void OnFrame() override { Apply(); }

private:
    void Apply() const;
};

} // namespace Ostrevan::Shared::Loader
