/*
 * Both functions start from SeatAngle: one picks the angle for reading, the other tweens an object
 * to it.
 */
#include "games/common/SeatAngle.h"

#include "frames/GameView.h"
#include "framework/tween/RastelTween.h"

namespace Ostrevan::Brisolas::Game {

float ReadingAngle(Shared::NPlayers::Player seat) {
    return Shared::NPlayers::GameView::instance->IsPlayerBot(seat) ? 0 : SeatAngle(seat);
}

TweenRef TurnToSeat(Object& turned, Shared::NPlayers::Player seat, float seconds) {
    // The target takes over x and y as they are now, so that only z turns.
    const Vec3 now = turned.Euler();
    return RastelTween::Ruota(turned, Vec3(now.x, now.y, SeatAngle(seat)), seconds)
        ->SetCurvaAnimazione(TipoCurvaAnimazione::Smooth);
}

} // namespace Ostrevan::Brisolas::Game
