// Whatever touches a head loses its side the round, unless it is marked as harmless.
#pragma once

#include "games/common/Subscriber.h"
#include "runtime/physics/Joint.h"
#include "runtime/physics/ParticleCollider.h"

namespace Ostrevan::Brisolas::Wrestle {

class WrestleIgnoreHeadHit : public Component {};

class WrestlerHead : public Subscriber, public ParticleTarget {
public:
    static inline PerWorld<Event<Player>> OnHeadHit;

    Ref<Particles> headParticle;
    Ref<HingeJoint> holdingArmHingeJoint2D; // the grip that it loses with the round

    Player myPlayer = Player::RED;
    bool isRoundEnded = false, isDead = false;

    void HandleCollision();
    void ReleaseArmHold();

    void OnEnabled() override;
    void OnCollisionBegan(const Contact& contact) override { OnTouchedBy(contact.other.object); }
    void OnParticleHit(const ParticleHit& hit) override { OnTouchedBy(hit.source); }

private:
    void OnTouchedBy(const Object& thing);
};

} // namespace Ostrevan::Brisolas::Wrestle
