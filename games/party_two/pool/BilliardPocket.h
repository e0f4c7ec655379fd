// A pocket: takes balls that come in moving, and sparkles in their colour.
#pragma once

#include "games/party_two/pool/BilliardType.h"

namespace Ostrevan::Brisolas::Pool {

class ControllerPool;

class BilliardPocket : public Component {
public:
    Ref<ControllerPool> controllerPool;
    Ref<Particles> pocketGoalParticle, pocketRingParticle; // the ring plays with the goal, above it
    Color whiteParticleColor, blackParticleColor;

    Color GetPlayerColorByBilliard(BilliardType billiard) const;

    void OnTriggerEntered(const Contact& contact) override;
};

} // namespace Ostrevan::Brisolas::Pool
