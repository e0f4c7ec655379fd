/*
 * Shows the seats in play and their wins. The scores are held once per world and not in each bar,
 * and the labels change only when UpdateScoreTextForPlayers copies the scores into them.
 */
#include "shell/main/PlayerScoreBar.h"

#include "runtime/object/Describe.h"
#include "runtime/ui/Label.h"

namespace Ostrevan::Brisolas::Main {

using Shared::NPlayers::ALL_PLAYERS;
using Shared::NPlayers::TEAM_MATCH;

DESCRIBE(Ostrevan::Brisolas::Main::PlayerScoreBar, Component) { FIELDS(_playerObjects, _playerScoreTexts); }

// A newly created bar sets the shared scores back to zero.
void PlayerScoreBar::OnCreated() {
    for (const Player player : ALL_PLAYERS) (*_playerScores)[player] = 0;
}

// One player still plays against BLUE.
static bool IsInPlay(Player player, int numberOfPlayers) {
    // With 3 players this gives RED, BLUE and GREEN. A team match leaves out GREEN and YELLOW and
    // brings in the seats that reach the default case.
    switch (player) {
    case Player::RED:
    case Player::BLUE:
        return numberOfPlayers > 0;
    case Player::GREEN:
        return numberOfPlayers > 2 && numberOfPlayers != TEAM_MATCH;
    case Player::YELLOW:
        return numberOfPlayers > 3 && numberOfPlayers != TEAM_MATCH;
    default:
        return numberOfPlayers == TEAM_MATCH;
    }
}

// The labels are written even without a reset, because IncreaseScoreForPlayer changes only the
// number.
void PlayerScoreBar::ConfigureScoreBar(int numberOfPlayers, bool resetScore) {
    for (const auto& [player, entry] : _playerObjects) entry->SetActive(IsInPlay(player, numberOfPlayers));
    if (resetScore)
        ResetScore();
    else
        UpdateScoreTextForPlayers();
}

void PlayerScoreBar::ResetScore() {
    for (auto& [player, score] : *_playerScores) score = 0;
    UpdateScoreTextForPlayers();
}

void PlayerScoreBar::UpdateScoreTextForPlayers() {
    for (const auto& [player, label] : _playerScoreTexts)
        label->text = std::to_string((*_playerScores)[player]);
}

} // namespace Ostrevan::Brisolas::Main
