/*
 * Picks the sequence for a paged tutorial once, when the component is created, from the games
 * list's player count.
 */
#include "shell/menus/TutorialModeSelector.h"

#include "runtime/object/Describe.h"
#include "shell/menus/GamesListPopupView.h"
#include "util/checks/Enforce.h"

namespace Ostrevan::Tutorials::Battleship {

DESCRIBE(Ostrevan::Tutorials::Battleship::TutorialModeSelector, Component) {
    FIELDS(sequencePlayer, sequence2p, sequence4p);
}

void TutorialModeSelector::OnCreated() {
    if (!HalvexShared::Enforce::NotNull(sequencePlayer)) return;
    const auto list =
        *Brisolas::Popups::GamesList::GamesListPopupView::instance; // none while content is checked
    // Without a list the sequence for two is taken. A count of 2 gives sequence2p, 3 gives
    // sequence4p.
    sequencePlayer->SetSequence(!list || list->GetPlayersCount() < 3 ? sequence2p : sequence4p);
}

} // namespace Ostrevan::Tutorials::Battleship
