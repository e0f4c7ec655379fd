/*
 * Initialize sets both flags in one step, and nothing here sets them back.
 */
#include "frames/GameController.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameController, Component) { FIELDS(canTap, initialized); }

void GameController::Initialize() { canTap = initialized = true; }

} // namespace Ostrevan::Brisolas::Game
