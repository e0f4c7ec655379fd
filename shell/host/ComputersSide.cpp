/*
 * Asks for the opponent at each enabling and sets rotation and parts from it, so a change of
 * opponent shows only after the object is enabled again.
 */
#include "shell/host/ComputersSide.h"

#include "frames/GameView.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(ComputersSide, Component) { FIELDS(forPlayer, forComputer); }

void ComputersSide::OnEnabled() {
    const bool isComputers = Shared::NPlayers::GameView::instance->playingAgainstBot();
    object.SetLocalEuler({0, 0, isComputers ? 180.0f : 0});
    for (const Ref<Object>& part : forPlayer) part->SetActive(!isComputers);
    for (const Ref<Object>& part : forComputer) part->SetActive(isComputers);
}

} // namespace Ostrevan::Brisolas::Game
