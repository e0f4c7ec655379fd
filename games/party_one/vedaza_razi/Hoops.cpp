/*
 * Lays the course ahead of the camera and recycles it behind. The manager takes hoops from its
 * pool, or copies the template, and lines them up from _lastPosition; each hoop notices by itself
 * when the camera has left it behind and asks to be despawned. It leaves the list of spawned hoops
 * at once but enters the pool only after its fade, so a fading hoop is never laid again. Init must
 * come before the first batch.
 */
#include "games/party_one/vedaza_razi/Hoops.h"

#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

namespace Ostrevan::Brisolas::VedazaRazi {

DESCRIBE(HoopScoreArea, Component) { FIELDS(_parent); }

Hoop& HoopScoreArea::Parent() const { return *_parent; }

DESCRIBE(Hoop, Component) {
    FIELDS(_scoreArea, _rightCollider, _leftCollider, _spriteBack, _spriteFront, _particle);
}

// Undoes what Despawn left on a reused hoop: the scale grown by 1.3, the alpha of 0 and the
// disabled colliders.
void Hoop::Spawn(ControllerVedazaRazi& controller) {
    _controller = controller;
    object.SetLocalScale(controller.HoopsSize());
    FadeTo(1, 0.1f);
    _particle->Play();
    EnableCollision(true);
}

void Hoop::OnLateFrame() {
    if (!_controller) return; // the game was left in this frame
    HoopsManager& manager = _controller->HoopsManager();
    const float fromCamera = object.Position().x - _controller->Camera().object.Position().x;
    // With a despawn position of -8, a hoop at 10 goes once the camera is beyond 18. The first
    // condition keeps hoops ahead of the camera even if that position were set above 0.
    if (fromCamera < 0 && fromCamera < manager.HoopDespawnPosition()) manager.DespawnHoop(*this);
}

void Hoop::Despawn() {
    RastelTween::Scala(object, object.LocalScale() * 1.3f, 0.5f)->SetOnComplete({this, &Hoop::ReturnToPool});
    FadeTo(0, 0.5f);
    _particle->Stop();
    EnableCollision(false);
}

void Hoop::ReturnToPool() {
    // The fades last as long as the scaling that ends here, so one may still be running; left
    // alone, it could fade the hoop after its next Spawn.
    for (Object* animated : {&object, &_spriteBack->object, &_spriteFront->object})
        RastelTween::Cancella(animated);
    object.SetActive(false);
    _controller->HoopsManager().AddHoopToPool(*this);
}

void Hoop::FadeTo(float alpha, float seconds) {
    RastelTween::Alpha(*_spriteBack, alpha, seconds);
    RastelTween::Alpha(*_spriteFront, alpha, seconds);
}

void Hoop::EnableCollision(bool enabled) {
    _rightCollider->SetEnabled(enabled);
    _leftCollider->SetEnabled(enabled);
    _scoreArea->object.SetActive(enabled);
}

DESCRIBE(HoopsManager, Component) {
    FIELDS(_hoopTemplate, _hoopSpawnPosition, _hoopDespawnPosition, _hoopMinY, _hoopMaxY, _minRotation,
           _maxRotation, _hoopBatchSize);
    NOT_EMPTY(_distanceBetweenHoops);
}

void HoopsManager::Init(ControllerVedazaRazi& controller) {
    _controller = controller;
    _lastPosition = {-1, 0};
}

void HoopsManager::SpawnHoopBatch() {
    Random& random = TheWorld().random;
    for (int laid = 0; float(laid) < _hoopBatchSize; ++laid) {
        const float y = random.Float(_hoopMinY, _hoopMaxY);
        const float tilt = random.Float(_minRotation, _maxRotation);
        SpawnHoop({_hoopSpawnPosition, y}, {0, 0, tilt});
        // Moves on only after each hoop and is kept between batches, so the spacing holds across
        // them. With a spawn position of 6 and a distance of 4, the hoops stand at 5, 9 and 13.
        // Its y stays 0, so heights don't add up.
        _lastPosition.x += OfDifficulty(_controller->GetCurrentDifficulty(), _distanceBetweenHoops);
    }
}

Hoop& HoopsManager::SpawnHoop(Vec2 spawnPosition, Vec3 rotation) {
    Hoop& hoop = TakeHoop();
    hoop.object.SetPosition(spawnPosition + _lastPosition);
    hoop.object.SetEuler(rotation);
    hoop.object.SetActive(true);
    hoop.Spawn(*_controller);
    // Listed before the event, so that listeners already find it through FirstBeyond.
    _spawnedHoops.push_back(hoop);
    OnHoopSpawned.Invoke(&hoop);
    return hoop;
}

Hoop& HoopsManager::TakeHoop() {
    if (_hoopsPool.empty()) return *_hoopTemplate->object.Copy(&object).Get<Hoop>();
    Hoop& hoop = *_hoopsPool.front();
    _hoopsPool.erase(_hoopsPool.begin());
    return hoop;
}

void HoopsManager::DespawnHoop(Hoop& hoop) {
    if (std::erase(_spawnedHoops, Ref<Hoop>(hoop)) == 0) return; // it fades already
    hoop.Despawn();
    OnHoopDespawned.Invoke(&hoop);
    // With batches of three, the course drops to three hoops, gets three more and so never holds
    // more than six.
    if (float(_spawnedHoops.size()) <= _hoopBatchSize) SpawnHoopBatch();
}

Hoop* HoopsManager::FirstBeyond(float x) const {
    // Hoops are appended from left to right, so the first match is also the nearest.
    for (const Ref<Hoop>& hoop : _spawnedHoops)
        if (hoop->object.Position().x > x) return hoop.Get();
    return nullptr;
}

} // namespace Ostrevan::Brisolas::VedazaRazi
