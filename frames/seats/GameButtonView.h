// The big button of a seat. Games listen to its Bottone.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class Bottone;

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class GameButtonView : public Component {
public:
    Player player = Player::RED;
    Ref<Bottone> bottone;

    void SetGameButtonActive(bool active);

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Game
