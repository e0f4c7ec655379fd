// The layer of an object and everything below it, switched off or not.
#pragma once

#include "runtime/object/Object.h"

namespace Ostrevan::Brisolas::Game {

inline void SetLayerInTree(Object& top, int layer) {
    top.EachInTree([layer](Object& part) { part.SetLayer(layer); });
}

} // namespace Ostrevan::Brisolas::Game
