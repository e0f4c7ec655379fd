/*
 * Hands balls that enter fast enough to the controller, then sparkles in the colour of the ball or
 * its owner.
 */
#include "games/party_two/pool/BilliardPocket.h"

#include "frames/ParticlePlayerWinner.h"
#include "games/party_two/pool/ControllerPool.h"

namespace Ostrevan::Brisolas::Pool {

DESCRIBE(BilliardPocket, Component) {
    FIELDS(controllerPool, pocketGoalParticle, pocketRingParticle, whiteParticleColor, blackParticleColor);
}

void BilliardPocket::OnTriggerEntered(const Contact& contact) {
    const auto billiard = contact.other.object.Get<Billiard>();
    if (!billiard) return;
    // The limit works as a lower bound: at 2, a ball with a speed of exactly 2 is ignored. It has
    // to be tested first, because BilliardInPocket stops the ball.
    if (billiard->body().velocity.Length() <= controllerPool->velocitaMassimaPerEntrareInBuca) return;
    controllerPool->BilliardInPocket(*billiard, object);
    const Color color = GetPlayerColorByBilliard(billiard->type);
    ParticleSystemExtension::SetStartColor(*pocketGoalParticle, color);
    ParticleSystemExtension::SetStartColor(*pocketRingParticle, color);
    pocketGoalParticle->Play();
}

Color BilliardPocket::GetPlayerColorByBilliard(BilliardType billiard) const {
    switch (billiard) {
    case BilliardType::WHITE:
        return whiteParticleColor;
    case BilliardType::BLACK:
        return blackParticleColor;
    case BilliardType::NONE:
        return {};
    default:
        // Only the four owned colours get here, which OwnerOf requires.
        return PlayerMethods::GetColor(OwnerOf(billiard));
    }
}

} // namespace Ostrevan::Brisolas::Pool
