// One-shot particle effects that are used again. `autoDestroyAfter` is in scaled seconds; with -1 the caller
// returns the effect to `pool`.
//
//   bursts.emplace(*this, model);
//   bursts->PlayEffect(where, 2, Palette::Teal.face);
#pragma once

#include "runtime/draw/Particles.h"
#include "util/scene/Pool.h"

namespace Ostrevan::HalvexShared {

enum class StopBehavior { StopEmittingAndClear, StopEmitting };

// An effect of several parts, some of which take a tint.
class ParticleSystemWithColor : public Component {
public:
    Ref<Particles> mainParticleSystem;
    std::vector<Ref<Particles>> particleSystemsToSetStartColorFor;

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true, StopBehavior behavior = StopBehavior::StopEmitting);
    // An alpha of 0 keeps the colour's own.
    void SetColor(Color color, float alpha);
};

void StopEffect(Particles& effect, bool withChildren, StopBehavior behavior);
inline void StopEffect(ParticleSystemWithColor& effect, bool withChildren, StopBehavior behavior) {
    effect.Stop(withChildren, behavior);
}

// What the two pools share. It is made like a Pool.
template <class T> class EffectPool {
public:
    using PlayFn = const Callback<void(T&)>&;

    EffectPool(Component& parent, Ref<T> templateObject, auto&&... parentTransformAndFlags)
        : pool(parent, templateObject, parentTransformAndFlags...) {}

    // Needs `trackActiveObjects`. It hides them; only their delayed return frees them.
    void StopAllActive(bool withChildren = true, StopBehavior behavior = StopBehavior::StopEmittingAndClear) {
        if (!Enforce::True(pool.TrackActiveObjects())) return;
        for (const Ref<T> effect : pool.AllActive()) {
            StopEffect(*effect, withChildren, behavior);
            effect->object.SetActive(false);
        }
        pool.ForgetActive();
    }
    void TrulyDestroyAll() { pool.TrulyDestroyAll(); }
    Lazy<Ref<T>> AllActive() const { return pool.AllActive(); }

    Pool<T> pool;

protected:
    static void Halt(T& effect) { StopEffect(effect, true, StopBehavior::StopEmitting); }
};

class ParticleSystemPool : public EffectPool<Particles> {
public:
    using EffectPool::EffectPool;

    // A new copy only starts if its template has `playOnEnable`.
    Particles& PlayEffect(Vec3 pos, float autoDestroyAfter, Object* parent = nullptr,
                          bool useLocalPos = false, bool setActiveLater = false);
    // In these `playFn` starts it.
    Particles& PlayEffect(Vec3 pos, float autoDestroyAfter, PlayFn playFn, Object* parent = nullptr,
                          bool useLocalPos = false, bool setActiveLater = false);
    Particles& PlayEffect(float autoDestroyAfter, PlayFn playFn, Object* parent = nullptr);
};

// The tint is always opaque: `alpha` has no effect.
class ParticleSystemWithColorPool : public EffectPool<ParticleSystemWithColor> {
public:
    using Effect = ParticleSystemWithColor;
    using EffectPool::EffectPool;

    Effect& PlayEffect(Vec3 pos, float autoDestroyAfter, Color color, float alpha = 1,
                       Object* parent = nullptr, bool useLocalPos = false, bool setActiveLater = false);
    Effect& PlayEffect(Vec3 pos, float autoDestroyAfter, Color color, float alpha, PlayFn playFn,
                       Object* parent = nullptr, bool useLocalPos = false, bool setActiveLater = false);
    Effect& PlayEffect(float autoDestroyAfter, Color color, float alpha, PlayFn playFn,
                       Object* parent = nullptr);
};

} // namespace Ostrevan::HalvexShared
