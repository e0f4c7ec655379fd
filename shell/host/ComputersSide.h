// On what players at BLUE's side read. When the computer plays it, the only reader sits opposite: then it is
// turned to that player, and shows other parts.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Game {

class ComputersSide : public Component {
public:
    std::vector<Ref<Object>> forPlayer,
        forComputer; // parts that are only there when the one or the other plays

    void OnEnabled() override;
};

} // namespace Ostrevan::Brisolas::Game
