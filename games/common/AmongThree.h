// Moves objects where three play: one half of the table has two seats then, and the other only one.
//
//   AmongThree: {moved: [Gates/GREEN, Gates/BLUE], to: [[2, 0], [-1, 3]]}
//
// They lie there before any component starts.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Brisolas::Game {

class AmongThree : public Component {
public:
    std::vector<Ref<Object>> moved;
    std::vector<Vec3> to; // where each lies in its parent, as its `at`

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Game
