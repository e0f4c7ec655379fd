// Of overlapping fields, such as the rings of a target, the one with the highest score whose collider holds a
// point. The earlier one wins a tie; none if the point misses all.
//
//   Ring* hit = BestUnder(rings, arrow.Position().xy(), &Ring::shape, &Ring::score);
#pragma once

#include "runtime/physics/Collider.h"

#include <functional>

namespace Ostrevan::Brisolas::Game {

// `shapeOf` and `scoreOf` are members, methods or functions of a T.
template <class T>
T* BestUnder(const std::vector<Ref<T>>& fields, Vec2 point, const auto& shapeOf, const auto& scoreOf) {
    T* best = nullptr;
    for (const Ref<T>& field : fields) {
        const auto& shape = std::invoke(shapeOf, *field);
        if (!shape || !shape->Contains(point)) continue;
        if (!best || std::invoke(scoreOf, *field) > std::invoke(scoreOf, *best)) best = field.Get();
    }
    return best;
}

} // namespace Ostrevan::Brisolas::Game
