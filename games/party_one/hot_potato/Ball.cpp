#include "games/party_one/hot_potato/Ball.h"

namespace Ostrevan::Brisolas::HotPotato {

DESCRIBE(Ball, Component) {
    FIELDS(distanceMultiplier);
    REQUIRED(shadow);
}

} // namespace Ostrevan::Brisolas::HotPotato
