// Lets the ground take the colour of whose turn it is.
#pragma once

#include "framework/tween/Tween.h"

class Camera;
class Object;

namespace Ostrevan::Brisolas::Game {

// The tween is the game's and not the camera's, so that whoever shakes or moves the camera leaves it alone.
TweenRef ColorGround(Object& game, Camera& camera, Color color, float seconds);

} // namespace Ostrevan::Brisolas::Game
