// The one header for games: what nearly all of them use, and its names without their namespaces. It is
// precompiled, so it costs a game nothing; a change to anything in it builds all games anew.
#pragma once

#include "frames/ControllerLivello.h"
#include "frames/GameView.h"
#include "frames/Hand.h"
#include "frames/LevelController.h"
#include "frames/Palette.h"
#include "frames/VFXManager.h"
#include "framework/RastelFramework.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/pool/PoolSystem.h"
#include "framework/shake/Shaker.h"
#include "framework/sound/AudioManager.h"
#include "framework/touch/Touchable.h"
#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "games/common/Character.h"
#include "games/common/FirstWith.h"
#include "games/common/Ground.h"
#include "games/common/OverTime.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/Particles.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/TextRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"
#include "runtime/physics/Body.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics/Contact.h"
#include "runtime/physics/Physics.h"
#include "runtime/sound/SoundClip.h"
#include "runtime/ui/Label.h"
#include "runtime/ui/ScreenPoint.h"
#include "shared/log/Log.h"

// A game lives in a namespace of its own inside this one, where its own names hide these.
namespace Ostrevan {

using namespace Brisolas::Game;    // Hand, Character
using namespace Brisolas::Kelvaro; // ControllerLivello, Giocatore
using namespace Shared::Kelvaro;   // VFXManager
using namespace Shared::NPlayers;  // LevelController, Player, Difficulty
using Shared::Log;

} // namespace Ostrevan
