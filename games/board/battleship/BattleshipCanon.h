// A player's cannon: it comes out for their turn, turns to a cell and fires a ball at it.
#pragma once

#include "framework/motion/SquashStretch.h"
#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Battleship {

class BattleshipCanon : public Component {
public:
    Player _player = Player::RED;
    Ref<SpriteRenderer> _mouthRenderer; // where the ball starts
    Ref<SquashStretch> _squash;         // the recoil
    Ref<Transizione> _transition;
    Ref<Object> _canonballTemplate;
    Ref<Particles> _shootParticle;
    float _lookAtAnimationTime = 0.5f, _canonballAirTime = 0.15f;
    Curve _canonballSizeCurve; // over the flight
    // Nothing depends on these.
    Ref<SpriteRenderer> _baseRenderer, _bodyRenderer;
    Ref<Object> _canonBody;
    Ref<Shaker> _shaker;

    Player GetPlayer() const { return _player; }
    void Show();
    void Hide() { _transition->Scompari(true); }
    void LookAt(Vec3 target, Callback<void()> callback);
    void Shoot(Vec3 target, Callback<void()> callback);

    void OnCreated() override { _transition->inizializzato = false; }

private:
    Ref<Object> _canonball; // made for the first shot
};

} // namespace Ostrevan::NPlayers::Battleship
