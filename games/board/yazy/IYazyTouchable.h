// What on the board takes taps. The controller hands each tap to all of them.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Yazy {

class IYazyTouchable {
public:
    virtual ~IYazyTouchable() = default;
    virtual void Register();
    virtual void TryInteract(Vec2 worldPoint) = 0;

protected:
    static bool IsInBox(Vec2 point, const Object& center, Vec2 size) {
        const Vec2 away = point - center.Position().xy();
        return std::abs(away.x) <= size.x / 2 && std::abs(away.y) <= size.y / 2;
    }
};

} // namespace Ostrevan::NPlayers::Yazy
