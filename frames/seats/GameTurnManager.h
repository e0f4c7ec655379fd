// For games that place their own turn indicators.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"
#include "runtime/object/World.h"

#include <map>

namespace Ostrevan::Shared::NPlayers {

class GameTurnView;

class GameTurnManager : public Component {
public:
    static inline PerWorld<Ref<GameTurnManager>> Instance;

    std::map<Player, Ref<GameTurnView>> _playerTurnObjects;

    void ChangeTurn(Player player);
    // Shows both partners' and hides both opponents'.
    void ChangeTeamTurn(Player team);
    // Left-handed players look at the places of their partners.
    void SetLeftHanded(bool redLeftHanded, bool blueLeftHanded);

    void OnCreated() override { Instance = Ref<GameTurnManager>(*this); }

private:
    Ref<GameTurnView> _currentPlayerTurn;
};

} // namespace Ostrevan::Shared::NPlayers
