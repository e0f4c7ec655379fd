#include "games/common/AmongThree.h"

#include "frames/GameView.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(AmongThree, Component) {
    NOT_EMPTY(moved, to);
    type.Order(-1); // before any component notes its place as it is created
    type.Refuses<[](const AmongThree& all) {
        return all.moved.size() == all.to.size() ? "" : "it needs a place for each object that it moves";
    }>();
}

void AmongThree::OnCreated() {
    if (Shared::NPlayers::GameView::instance->playersCount() != 3) return;
    for (std::size_t i = 0; i < moved.size(); ++i) moved[i]->SetLocalPosition(to[i]);
}

} // namespace Ostrevan::Brisolas::Game
