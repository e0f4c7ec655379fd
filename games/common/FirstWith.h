// The first piece of a list with a certain value; none, whose use throws, if there is no such piece.
//
//   const Car& own = *FirstWith(cars, player, &Car::Seat);
#pragma once

#include "runtime/object/Ref.h"

#include <functional>
#include <vector>

namespace Ostrevan::Brisolas::Game {

// `valueOf` is a member, a method or a function of a piece.
template <class T, class Value, class ValueOf>
Ref<T> FirstWith(const std::vector<Ref<T>>& list, const Value& value, ValueOf valueOf) {
    for (const Ref<T>& piece : list)
        if (std::invoke(valueOf, *piece) == value) return piece;
    return nullptr;
}

} // namespace Ostrevan::Brisolas::Game
