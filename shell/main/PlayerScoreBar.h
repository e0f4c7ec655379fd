// How many games each seat has won since people chose how many they are.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"
#include "runtime/object/World.h"

class Label;

namespace Ostrevan::Brisolas::Main {

using Shared::NPlayers::Player;

class PlayerScoreBar : public Component {
public:
    std::map<Player, Ref<Object>> _playerObjects; // shown for the seats in play
    std::map<Player, Ref<Label>> _playerScoreTexts;

    void ConfigureScoreBar(int numberOfPlayers, bool resetScore);
    void ResetScore();
    void UpdateScoreTextForPlayers();
    // Seen when the list opens again.
    void IncreaseScoreForPlayer(Player player) { ++(*_playerScores)[player]; }

    void OnCreated() override;

private:
    static inline PerWorld<std::map<Player, int>> _playerScores;
};

} // namespace Ostrevan::Brisolas::Main
