/*
 * Switches turn indicators by looking up each player's GameTurnView in a map. Single turns
 * remember the view shown so that the next one can hide it; team turns go over four views and
 * decide by side.
 */
#include "frames/seats/GameTurnManager.h"

#include "frames/seats/GameTurnView.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::NPlayers {

DESCRIBE(GameTurnManager, Component) { FIELDS(_playerTurnObjects); }

void GameTurnManager::ChangeTurn(Player player) {
    if (_currentPlayerTurn) _currentPlayerTurn->Hide();
    _currentPlayerTurn = _playerTurnObjects.at(player);
    _currentPlayerTurn->Show();
}

void GameTurnManager::ChangeTeamTurn(Player team) {
    const Player side = PlayerMethods::Normalize(team);
    if (side != Player::RED && side != Player::BLUE) return;
    for (const Player player : {Player::RED, Player::RED2, Player::BLUE, Player::BLUE2}) {
        GameTurnView& view = *_playerTurnObjects.at(player);
        PlayerMethods::Normalize(player) == side ? view.Show() : view.Hide();
    }
}

void GameTurnManager::SetLeftHanded(bool redLeftHanded, bool blueLeftHanded) {
    // From then on RED and RED2 both lead to RED2's view, and RED's own is no longer reached
    // through the map.
    if (redLeftHanded) _playerTurnObjects[Player::RED] = _playerTurnObjects.at(Player::RED2);
    if (blueLeftHanded) _playerTurnObjects[Player::BLUE] = _playerTurnObjects.at(Player::BLUE2);
}

} // namespace Ostrevan::Shared::NPlayers
