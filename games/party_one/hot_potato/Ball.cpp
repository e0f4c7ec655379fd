/*
 * Only describes Ball's two fields; its behaviour is inline in Ball.h.
 */
#include "games/party_one/hot_potato/Ball.h"

namespace Ostrevan::Brisolas::HotPotato {

DESCRIBE(Ball, Component) { FIELDS(shadow, distanceMultiplier); }

} // namespace Ostrevan::Brisolas::HotPotato
