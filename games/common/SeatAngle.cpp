#include "games/common/SeatAngle.h"

#include "framework/tween/RastelTween.h"

namespace Ostrevan::Brisolas::Game {

TweenRef TurnToSeat(Object& turned, Shared::NPlayers::Player seat, float seconds) {
    const Vec3 now = turned.Euler();
    return RastelTween::Ruota(turned, Vec3(now.x, now.y, SeatAngle(seat)), seconds)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth);
}

} // namespace Ostrevan::Brisolas::Game
