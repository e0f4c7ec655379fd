// Lets the particles of its object hit solid 2D colliders. They push nothing; whoever is hit may listen.
//
//   Particles: {loop: true, rate: 3, gravity: [0, -6]}
//   ParticleCollider: {collidesWith: [Ground, Head]}
//
//   struct Head : Component, ParticleTarget {
//       void OnParticleHit(const ParticleHit& hit) override { Die(); }
//   };
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"

class Collider;

struct ParticleHit {
    Object& source; // the one with the particles
    Collider& collider;
    Vec2 point, normal; // on the collider, and away from it
    Vec2 velocity;      // of the particle, before any bounce
};

// A second base for a component on a collider's object or on that of its body.
class ParticleTarget {
public:
    virtual void OnParticleHit(const ParticleHit& hit) = 0;

protected:
    ~ParticleTarget() = default;
};

class ParticleCollider : public Component {
public:
    LayerMask collidesWith = LayerMask::All();
    float radiusScale = 1; // of a circle as wide as the particle at its birth
    // A hit ends the particle; else it bounces with this restitution.
    bool endsOnHit = true;
    float bounce = 0.5f;

    void OnLateFrame() override;

private:
    std::vector<ParticleHit> hits_;
};
