// Shows that it is a seat's turn.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Transizione;

namespace Ostrevan::Shared::NPlayers {

class GameTurnView : public Component {
public:
    Player player = Player::RED;
    Ref<Object> _turnObject;      // has a Transizione
    bool _hideTurnMessage = true; // by itself, after some seconds
    float _hideTurnMessageAfterSeconds = 1;
    float _turnObjectScale = 1.3f;

    void Show();
    void Hide();

    void OnCreated() override;

private:
    Ref<Transizione> _turnAnimation;
    bool _isHiding = false;
};

} // namespace Ostrevan::Shared::NPlayers
