// Lets the ground take the colour of whose turn it is.
#pragma once

#include "framework/tween/Tween.h"

class Camera;
class Object;

namespace Ostrevan::Brisolas::Game {

// The tween is the game's and not the camera's, so that whoever shakes or moves the camera leaves it alone.
TweenRef ColorGround(Object& game, Camera& camera, Color color, float seconds);

// The same without a tween, for a game that calls it in each frame: the higher the speed, the sooner.
void EaseGround(Camera& camera, Color color, float speed);

} // namespace Ostrevan::Brisolas::Game
