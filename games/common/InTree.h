// Changes for an object and everything below it, switched off or not.
#pragma once

#include "runtime/draw/Renderer.h"

namespace Ostrevan::Brisolas::Game {

inline void SetLayerInTree(Object& top, int layer) {
    top.EachInTree([layer](Object& part) { part.SetLayer(layer); });
}

// Moves the renderers of a type forwards or back in the drawing order; among themselves they keep theirs.
template <class R = Renderer> void ShiftOrderInTree(Object& top, int offset) {
    top.EachInTree([offset](Object& part) {
        for (const auto& component : part.Components())
            if (auto* renderer = dynamic_cast<R*>(component.get())) renderer->order += offset;
    });
}

} // namespace Ostrevan::Brisolas::Game
