// What is around the race: the travelling camera, the strips that pass behind it, and the effects.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::VedazaRazi {

class ControllerVedazaRazi;

// Travels as a kinematic body: so it is interpolated like the balls, and its walls push them along.
class CameraController : public Component {
public:
    void Init(ControllerVedazaRazi& controller);
    void SetSpeed(float speed) { _speed = speed; }

    void OnPhysicsStep() override;

private:
    Ref<ControllerVedazaRazi> _controller;
    float _speed = 0;
};

// An endless strip below the camera's object, as wide as its box collider.
class VedazaRaziBackground : public Component {
public:
    float _parallaxFactor = 0; // 0 travels with the camera, 1 stands in the world

    void OnStarted() override;
    void OnLateFrame() override;

private:
    Ref<BoxCollider> _collider;
    float _width = 0; // half the strip's
};

struct VedazaRaziParticle {
    std::string name;
    Ref<Particles> ParticleTemplate;
};
RECORD_FIELDS(VedazaRaziParticle, name, ParticleTemplate)

// Plays effects by name, and keeps a pool for each name.
class VedazaRaziParticlesManager : public Component {
public:
    std::vector<VedazaRaziParticle> _particleTemplates;

    // None for an unknown name. One that loops plays until it is despawned.
    Particles* SpawnParticle(std::string_view name, Vec2 position, int layer, float rotation);
    void DespawnParticle(Particles& particle);

private:
    Particles* Take(std::string_view name);
    Routine DespawnWhenOver(Ref<Particles> particle);

    std::map<std::string, std::vector<Ref<Particles>>, std::less<>> _particlesPool; // the oldest first
};

struct ExtensionMethods {
    static void SetLayerOnHierarchy(Object& object, int layer);
};

} // namespace Ostrevan::Brisolas::VedazaRazi
