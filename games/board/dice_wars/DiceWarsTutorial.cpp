/*
 * Two tutorial components that write their fields into shader values as frames pass. On creation
 * each trades its material for a private copy through Wear, which hangs that copy on the Image or
 * Renderer beside it, so that later writes show on this object alone.
 */
#include "games/board/dice_wars/DiceWarsTutorial.h"

#include "runtime/ui/Image.h"

namespace Ostrevan::NPlayers::DiceWars::Tutorial {

DESCRIBE(DiceUIBehavior, Component) { FIELDS(dice, rollDiceSpeed, diceNumber, animateDiceRoll); }
DESCRIBE(TutorialTerrainColor, Component) { FIELDS(m_material, m_color, m_switch, m_use); }

// A copy, since the template shares the material with all that was made from it.
static void Wear(Object& object, MaterialRef& material) {
    material = std::make_shared<Material>(material ? *material : Material());
    if (auto image = object.Get<Image>()) image->material = material;
    if (auto renderer = object.Get<Renderer>()) renderer->materials = {material};
}

void DiceUIBehavior::OnCreated() { Wear(object, dice); }

void DiceUIBehavior::OnFrame() {
    if (animateDiceRoll) {
        randomDiceNumber = TheWorld().random.Int(0, 5);
        // A side stays until the timer runs out; the early return leaves the material as it was.
        // At 0.1 seconds a side and frames of 0.04 the timer goes 0.1, 0.06, 0.02, -0.02, so every
        // fourth frame shows a new draw.
        if (timer > 0) {
            timer -= TheWorld().clock.delta;
            return;
        }
        timer = rollDiceSpeed;
        diceNumber = randomDiceNumber;
    }
    dice->SetNumber("_Side", float(diceNumber));
}

void TutorialTerrainColor::OnCreated() { Wear(object, m_material); }

void TutorialTerrainColor::OnFrame() {
    m_material->SetColor("_MainColor", m_color);
    m_material->SetNumber("_SwitchColor", float(m_switch));
    m_material->SetNumber("_UseSecColor", float(m_use));
}

} // namespace Ostrevan::NPlayers::DiceWars::Tutorial
