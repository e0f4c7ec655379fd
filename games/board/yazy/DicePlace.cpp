/*
 * Lets a person keep or release a die between rolls, and animates its throw. A tap must hit the
 * slot at a permitted moment; it then toggles the kept state and brings the controller's buttons
 * in line. The controller also sets the kept state directly, and starts the throw as a routine of
 * the slot.
 */
#include "games/board/yazy/DicePlace.h"

#include "games/board/yazy/YazyController.h"

namespace Ostrevan::NPlayers::Yazy {

DESCRIBE(DicePlace, Component) { FIELDS(selectedDice, dice, hop, star, yazyParticle, clickDimension); }

void DicePlace::OnStarted() {
    originalDiceLocalEulerAngles = dice->object.LocalEuler();
    Register();
}

void DicePlace::TryInteract(Vec2 mousePosition) {
    YazyController& game = **YazyController::instance;
    if (!IsInBox(mousePosition, object, clickDimension)) return;
    // A die can be kept with 1 or 2 rolls left: at 3 nothing has been thrown yet, at 0 the hand is
    // final, and -1 marks a closed turn.
    if (game.turns == ROLLS || game.turns < 1 || game.rollingDice || game.isFocused) return;

    SetSelected(!isSelected);
    game.SetDiceStars(false);
    if (!isSelected) game.UpdateButtons();
    if (game.AllDicesSelected()) game.DisableAllButtons();
    AudioManagerExtensionMethod::Play(isSelected ? game.selectDiceSound : game.unselectDiceSound);
}

void DicePlace::SetSelected(bool state) {
    if (state && !isSelected) RastelTween::Punch(selectedDice, 1.16f, 1, 0.18f);
    isSelected = state;
    selectedDice->SetActive(state);
}

void DicePlace::SetDiceStar(bool state, Player player) {
    star->object.SetActive(state);
    if (player != NOBODY) star->color = PlayerMethods::GetColor(player);
}

Routine DicePlace::RotateDice(int diceValue) {
    const float seconds = YazyController::instance->diceRollDuration;
    const RoutineHandle tumbling = Run(dice->Roll(diceValue, seconds));
    const float sway = TheWorld().random.Float(-0.14f, 0.14f);
    // One high bounce and a low one.
    co_await OverTime(seconds, [&](float part) {
        // The sine is zero at part 0, 0.71 and 1, so the die ends at rest; the peaks are about
        // 1.05 near part 0.45 and 0.32 near 0.82.
        const float height = std::abs(std::sin(2 * PI * part * part)) * (1 - part) * 2;
        hop->SetLocalScale(1 + 0.25f * height);
        hop->SetLocalPosition({sway * height, 0.22f * height, hop->LocalPosition().z});
    });
    co_await tumbling;
}

} // namespace Ostrevan::NPlayers::Yazy
