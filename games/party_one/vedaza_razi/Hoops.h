// The course: one endless line of hoops, laid out in batches and reused once the camera has passed them.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::VedazaRazi {

class ControllerVedazaRazi;
class Hoop;

// Marks the trigger between a hoop's rims.
class HoopScoreArea : public Component {
public:
    Ref<Hoop> _parent;

    Hoop& Parent() const;
};

class Hoop : public Component {
public:
    Ref<HoopScoreArea> _scoreArea;
    Ref<Collider> _rightCollider, _leftCollider;
    Ref<SpriteRenderer> _spriteBack, _spriteFront; // the balls pass between them
    Ref<Particles> _particle;

    void Spawn(ControllerVedazaRazi& controller);
    void Despawn();
    void EnableCollision(bool enabled);

    void OnLateFrame() override;

private:
    void FadeTo(float alpha, float seconds);
    void ReturnToPool();

    Ref<ControllerVedazaRazi> _controller;
};

class HoopsManager : public Component {
public:
    Ref<Hoop> _hoopTemplate;
    std::vector<float> _distanceBetweenHoops; // for each difficulty
    float _hoopSpawnPosition = 0;
    float _hoopDespawnPosition = 0; // from the camera, so negative
    float _hoopMinY = 0, _hoopMaxY = 0;
    float _minRotation = 0, _maxRotation = 0;
    float _hoopBatchSize = 0; // also how few hoops call for the next batch
    Event<Hoop*> OnHoopSpawned, OnHoopDespawned, OnHoopMissed;

    float HoopDespawnPosition() const { return _hoopDespawnPosition; }
    const std::vector<Ref<Hoop>>& SpawnedHoops() const { return _spawnedHoops; }
    // The first on the course to the right of x, if any.
    Hoop* FirstBeyond(float x) const;

    void Init(ControllerVedazaRazi& controller);
    void SpawnHoopBatch();
    // The position counts from where the course has got to.
    Hoop& SpawnHoop(Vec2 spawnPosition, Vec3 rotation);
    void DespawnHoop(Hoop& hoop);
    void AddHoopToPool(Hoop& hoop) { _hoopsPool.push_back(hoop); }
    void HoopMissed(Hoop& hoop) { OnHoopMissed.Invoke(&hoop); }

private:
    Hoop& TakeHoop();

    std::vector<Ref<Hoop>> _hoopsPool, _spawnedHoops; // the oldest first
    Vec2 _lastPosition;
    Ref<ControllerVedazaRazi> _controller;
};

} // namespace Ostrevan::Brisolas::VedazaRazi
