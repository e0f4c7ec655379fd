// On what a player reads at BLUE's side. When the computer plays it, the only reader sits opposite: then it
// is turned to that player, in words about the computer.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Game {

class ComputersSide : public Component {
public:
    std::vector<Ref<Object>> forPlayer, forComputer; // shown to the one, and about the other

    void OnEnabled() override;
};

} // namespace Ostrevan::Brisolas::Game
