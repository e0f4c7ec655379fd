#include "games/common/Ground.h"

#include "framework/tween/RastelTween.h"
#include "runtime/draw/Camera.h"

namespace Ostrevan::Brisolas::Game {

TweenRef ColorGround(Object& game, Camera& camera, Color color, float seconds) {
    const auto show = [camera = Ref<Camera>(camera)](Color now) { camera->background = now; };
    return RastelTween::Colore(game, camera.background, color, seconds)->SetOnUpdate(show);
}

} // namespace Ostrevan::Brisolas::Game
