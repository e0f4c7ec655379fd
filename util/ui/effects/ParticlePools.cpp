/*
 * Plays one-shot effects out of pools. Each PlayEffect gets an effect from the pool and hands it a
 * function that readies a used one. The plain overload restarts the used effect within that
 * function; the others only halt it there and start it through playFn afterwards. The coloured
 * pool tints its effect between these two steps. Both pools halt through StopEffect, which for a
 * coloured effect ends up at its main particle system.
 */
#include "util/ui/effects/ParticlePools.h"

#include "frames/ParticlePlayerWinner.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(ParticleSystemWithColor, Component) {
    FIELDS(mainParticleSystem, particleSystemsToSetStartColorFor);
}

void StopEffect(Particles& effect, bool withChildren, StopBehavior behavior) {
    // Both behaviours stop the effect; clearing is an extra step and reaches as far as the stop
    // did, with or without the children.
    withChildren ? effect.Stop() : effect.StopAlone();
    if (behavior == StopBehavior::StopEmittingAndClear) withChildren ? effect.Clear() : effect.ClearAlone();
}

void ParticleSystemWithColor::Play(bool withChildren) {
    withChildren ? mainParticleSystem->Play() : mainParticleSystem->PlayAlone();
}

void ParticleSystemWithColor::Stop(bool withChildren, StopBehavior behavior) {
    StopEffect(*mainParticleSystem, withChildren, behavior);
}

void ParticleSystemWithColor::SetColor(Color color, float alpha) {
    // Tints the listed parts alone. The main particle system keeps its colour unless it is listed
    // too.
    for (const Ref<Particles>& particles : particleSystemsToSetStartColorFor)
        Shared::NPlayers::ParticleSystemExtension::SetStartColor(*particles, color, alpha);
}

Particles& ParticleSystemPool::PlayEffect(Vec3 pos, float autoDestroyAfter, Object* parent, bool useLocalPos,
                                          bool setActiveLater) {
    const auto replay = [](Particles& effect) {
        // Halt does not clear, so particles left over from the last run are not removed here.
        Halt(effect);
        effect.Play();
    };
    return pool.Instantiate(pos, autoDestroyAfter, replay, parent, useLocalPos, setActiveLater);
}

Particles& ParticleSystemPool::PlayEffect(Vec3 pos, float autoDestroyAfter, PlayFn playFn, Object* parent,
                                          bool useLocalPos, bool setActiveLater) {
    Particles& effect = pool.Instantiate(pos, autoDestroyAfter, &Halt, parent, useLocalPos, setActiveLater);
    // Runs for new and used effects alike, so the start does not depend on the template's
    // `playOnEnable`.
    playFn(effect);
    return effect;
}

Particles& ParticleSystemPool::PlayEffect(float autoDestroyAfter, PlayFn playFn, Object* parent) {
    Particles& effect = pool.Instantiate(autoDestroyAfter, &Halt, parent);
    playFn(effect);
    return effect;
}

using Effect = ParticleSystemWithColor;

static Effect& Start(Effect& effect, Color color, const Callback<void(Effect&)>& playFn) {
    // The tint comes before playFn, so that what is emitted at once already has it. A playFn that
    // sets a colour itself has the last word.
    effect.SetColor(color, 1);
    playFn(effect);
    return effect;
}

Effect& ParticleSystemWithColorPool::PlayEffect(Vec3 pos, float autoDestroyAfter, Color color, float alpha,
                                                Object* parent, bool useLocalPos, bool setActiveLater) {
    // Starts the main system with its children, and so takes the same way through Start as a
    // caller's own playFn.
    const auto play = [](Effect& effect) { effect.Play(); };
    return PlayEffect(pos, autoDestroyAfter, color, alpha, play, parent, useLocalPos, setActiveLater);
}

Effect& ParticleSystemWithColorPool::PlayEffect(Vec3 pos, float autoDestroyAfter, Color color, float,
                                                PlayFn playFn, Object* parent, bool useLocalPos,
                                                bool setActiveLater) {
    return Start(pool.Instantiate(pos, autoDestroyAfter, &Halt, parent, useLocalPos, setActiveLater), color,
                 playFn);
}

Effect& ParticleSystemWithColorPool::PlayEffect(float autoDestroyAfter, Color color, float, PlayFn playFn,
                                                Object* parent) {
    return Start(pool.Instantiate(autoDestroyAfter, &Halt, parent), color, playFn);
}

} // namespace Ostrevan::HalvexShared
