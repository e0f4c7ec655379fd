// The computer: it picks any apple and throws when that comes near, too early by a margin that it draws.
#pragma once

#include "games/party_one/knife_hit/KnifeSettings.h"

namespace Ostrevan::Brisolas::KnifeHit {

class KnifeHitBot : public Component {
public:
    Ref<KnifeSettings> settings; // BLUE's seat
    float startingDelay = 0, maxTimeToThrow = 0;
    Vec2 minMaxRange; // the largest margin: at its strongest, at its weakest

    Ref<KnifeHitApple> target; // none between its turns

    // Its turn begins.
    void Configure();

private:
    void PickTarget();
    Routine AimAndThrow();
};

} // namespace Ostrevan::Brisolas::KnifeHit
