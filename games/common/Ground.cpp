/*
 * Changes a camera's background towards a colour, either by a tween that runs on its own or by a
 * small share per call.
 */
#include "games/common/Ground.h"

#include "framework/tween/RastelTween.h"
#include "runtime/draw/Camera.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

TweenRef ColorGround(Object& game, Camera& camera, Color color, float seconds) {
    // Holds a Ref of its own, since it runs long after this function has returned.
    const auto show = [camera = Ref<Camera>(camera)](Color now) { camera->background = now; };
    return RastelTween::Colore(game, camera.background, color, seconds)->SetOnUpdate(show);
}

void EaseGround(Camera& camera, Color color, float speed) {
    camera.background = Lerp(camera.background, color, speed * TheWorld().clock.delta);
}

} // namespace Ostrevan::Brisolas::Game
