#include "games/common/AmongThree.h"

#include "frames/GameView.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(AmongThree, Component) { NOT_EMPTY(moved, to); }

void AmongThree::OnCreated() {
    if (Shared::NPlayers::GameView::instance->playersCount() != 3) return;
    for (std::size_t i = 0; i < moved.size(); ++i) moved[i]->SetLocalPosition(to.at(i));
}

} // namespace Ostrevan::Brisolas::Game
