/*
 * Moves the camera, scrolls the background strips against it and plays effects from a pool. The
 * camera only sets its velocity in each physics step; the strips read their parent's position in
 * each late frame and shift themselves to suit. Effects are fetched by name, and those that don't
 * loop go back to their pool when their duration is over.
 */
#include "games/party_one/vedaza_razi/Scenery.h"

#include "games/common/InTree.h"
#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

namespace Ostrevan::Brisolas::VedazaRazi {

DESCRIBE(CameraController, Component) { type.Needs<Body>(); }

void CameraController::Init(ControllerVedazaRazi& controller) { _controller = controller; }

void CameraController::OnPhysicsStep() { object.Get<Body>()->velocity = {_speed, 0}; }

DESCRIBE(VedazaRaziBackground, Component) {
    FIELDS(_parallaxFactor);
    type.Needs<BoxCollider>();
}

void VedazaRaziBackground::OnStarted() {
    _collider = object.Get<BoxCollider>();
    // The collider serves only to measure the strip, and is switched off afterwards so that
    // nothing bumps into it.
    _width = _collider->Bounds().size.x / 2;
    _collider->SetEnabled(false);

    // Both are made before either is attached, or the second would bring a third along.
    Object &right = object.Copy(object.Parent()), &left = object.Copy(object.Parent());
    for (const auto& [copy, side] : {std::pair(&right, 1.0f), std::pair(&left, -1.0f)}) {
        // As children the copies are carried along by this strip; scrolling by themselves as well
        // would shift them twice.
        copy->Get<VedazaRaziBackground>()->SetEnabled(false);
        copy->SetParent(&object);
        copy->SetLocalPosition({side * 2 * _width, 0, 0});
    }
}

// In every frame, since the camera moves between physics steps too: a strip that didn't would judder.
void VedazaRaziBackground::OnLateFrame() {
    // With a strip 20 wide, a factor of 0.5 and the parent at 50, -25 wraps to -5. The jump by a
    // whole strip isn't seen, because a copy stands where the strip was. The width is scaled since
    // the copies' distance scales too.
    const float x =
        std::fmod(_parallaxFactor * -object.Parent()->Position().x, 2 * _width * object.LocalScale().x);
    object.SetLocalPosition(RastelFramework::ModificaX(object.LocalPosition(), x));
}

DESCRIBE(VedazaRaziParticlesManager, Component) { FIELDS(_particleTemplates); }

Particles* VedazaRaziParticlesManager::SpawnParticle(std::string_view name, Vec2 position, int layer,
                                                     float rotation) {
    Particles* const particle = Take(name);
    if (!particle) return nullptr;
    // Set on each use, since a pooled effect still has the layer of its last one.
    ExtensionMethods::SetLayerOnHierarchy(particle->object, layer);
    particle->object.SetPosition(position);
    particle->object.SetEuler({0, 0, rotation});
    particle->object.SetActive(true);
    particle->Play();
    // A looping effect gets no timer, so whoever spawned it has to call DespawnParticle.
    if (!particle->loop) Run(DespawnWhenOver(particle));
    return particle;
}

Particles* VedazaRaziParticlesManager::Take(std::string_view name) {
    if (const auto pool = _particlesPool.find(name); pool != _particlesPool.end() && !pool->second.empty()) {
        Particles* const particle = pool->second.front().Get();
        pool->second.erase(pool->second.begin());
        return particle;
    }
    const auto model = std::ranges::find(_particleTemplates, name, &VedazaRaziParticle::name);
    if (model == _particleTemplates.end()) return nullptr;
    Object& copy = model->ParticleTemplate->object.Copy(&object);
    // DespawnParticle picks the pool by the object's name, so an effect must keep this name to be
    // found again.
    copy.name = name;
    return copy.Get<Particles>();
}

Routine VedazaRaziParticlesManager::DespawnWhenOver(Ref<Particles> particle) {
    co_await Seconds(particle->duration);
    // The effect may have been destroyed during the wait, hence a Ref that is checked again.
    if (particle) DespawnParticle(*particle);
}

void VedazaRaziParticlesManager::DespawnParticle(Particles& particle) {
    particle.Stop();
    particle.object.SetActive(false);
    _particlesPool[particle.object.name].push_back(particle);
}

void ExtensionMethods::SetLayerOnHierarchy(Object& object, int layer) { SetLayerInTree(object, layer); }

} // namespace Ostrevan::Brisolas::VedazaRazi
