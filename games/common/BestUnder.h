// Of overlapping fields, such as the rings of a target, the one with the highest score whose collider holds a
// point. The earlier one wins a tie; none if the point misses all.
//
//   Ring* hit = BestUnder(rings, arrow.Position().xy(), &Ring::score);
#pragma once

#include "runtime/physics/Collider.h"

#include <functional>

namespace Ostrevan::Brisolas::Game {

// `scoreOf` is a member, a method or a function of a T.
template <class T, class Score> T* BestUnder(const std::vector<Ref<T>>& fields, Vec2 point, Score scoreOf) {
    T* best = nullptr;
    for (const Ref<T>& field : fields) {
        const Collider* shape = field->object.template Get<Collider>();
        if (!shape || !shape->Contains(point)) continue;
        if (!best || std::invoke(scoreOf, *field) > std::invoke(scoreOf, *best)) best = field.Get();
    }
    return best;
}

} // namespace Ostrevan::Brisolas::Game
