// What tutorial pages animate: each of these keeps a material up to date, and hands it to the image or the
// renderer on its own object.
//
//   - Image: {picture: ...}
//     DiceUIBehavior: {dice: {_Columns: 3, _Rows: 2}, rollDiceSpeed: 0.1, animateDiceRoll: true}
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::DiceWars::Tutorial {

// Shows one frame of a sprite sheet of a die's sides, or flickers through the first five.
class DiceUIBehavior : public Component {
public:
    MaterialRef dice;
    float rollDiceSpeed = 0; // seconds for each side
    int diceNumber = 0;
    bool animateDiceRoll = false;

    float timer = 0;
    int randomDiceNumber = 0;

    void OnCreated() override;
    void OnFrame() override;
};

// The colour of a country, which `m_switch` and `m_use` change to the material's other two.
class TutorialTerrainColor : public Component {
public:
    MaterialRef m_material;
    Color m_color;
    int m_switch = 0, m_use = 0;

    void OnCreated() override;
    void OnFrame() override;
};

} // namespace Ostrevan::NPlayers::DiceWars::Tutorial

using Ostrevan::NPlayers::DiceWars::Tutorial::DiceUIBehavior;
