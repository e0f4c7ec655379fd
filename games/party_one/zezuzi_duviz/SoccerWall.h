// An edge of the pitch, which sounds when it is hit.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

class SoccerWall : public Component {
public:
    void OnCollisionBegan(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
