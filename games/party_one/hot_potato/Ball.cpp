#include "games/party_one/hot_potato/Ball.h"

namespace Ostrevan::Brisolas::HotPotato {

DESCRIBE(Ball, Component) {
    FIELDS(distanceMultiplier);
    REQUIRED(shadow, steam);
}

void Ball::SetShadowScale(float scale) {
    shadow->SetLocalScale(scale);
    steam->emitting = scale > 0;
}

} // namespace Ostrevan::Brisolas::HotPotato
