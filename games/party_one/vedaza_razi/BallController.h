// A seat's ball: it falls, flaps, and scores by passing a hoop from left to right.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::VedazaRazi {

class ControllerVedazaRazi;
class Hoop;

class BallWings : public Component {
public:
    Ref<Object> FrontWing, BackWing;
    float FlapRotation = 0; // degrees

    void Animate();
    void OnCreated() override;

private:
    float _frontStartRotation = 0, _backStartRotation = 0;
};

class BallController : public Component {
public:
    Ref<TrailRenderer> _trail;
    Ref<SpriteRenderer> _sprite;
    Ref<Object> _shadow;
    Ref<BallWings> _wings;
    Ref<SortingGroup> _orderGroup;
    Event<> onFlapped;
    Event<Hoop*> onScored;

    Shared::NPlayers::Player Player() const { return _player; }
    ::Body& Body();
    // 1 for a ball that flaps up the screen, -1 for one that flaps down.
    float Upwards() { return Body().gravityScale >= 0 ? 1 : -1; }

    virtual void Init(ControllerVedazaRazi& controller, Shared::NPlayers::Player player, float gravity);
    void Jump();
    // Without a callback it begins to fall afterwards.
    void PlaySpawnAnimation();
    void PlaySpawnAnimation(Callback<void()> callback);
    void SetInteractable(bool interactable);
    void ResetBall();

    void OnLateFrame() override;
    void OnTriggerEntered(const Contact& contact) override;
    void OnTriggerLeft(const Contact& contact) override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    // Where the ball was when it came into a hoop's score area.
    struct Entry {
        const Collider* area = nullptr;
        Vec2 position;
    };

    void Score(Hoop& hoop);

    Shared::NPlayers::Player _player = Shared::NPlayers::Player::RED;
    Ref<ControllerVedazaRazi> _controller;
    Vec2 _speed;
    bool _interactable = false;
    Ref<::Body> _body;
    std::vector<Entry> _triggerCollisions;
};

} // namespace Ostrevan::Brisolas::VedazaRazi
