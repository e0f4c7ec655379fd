/*
 * Moves the score labels onto marker objects, one per player, chosen by which controls are on or
 * by fixed flags. UpdateScoreLayout picks the set of markers and MoveLabels copies position and
 * rotation. The CPU place comes last because it overrides the position that the set gave BLUE.
 */
#include "frames/seats/GameScoreLayout.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameScoreLayout, Component) {
    FIELDS(_updateLayoutAutomatically, _useLayoutForButtons, _useLayoutForJoysticks, _scoreTransforms,
           _scorePositionForButtons, _scorePositionForJoysticks);
    MAY_BE_NONE(_buttonsObject, _joysticksObject, _scorePositionForCPU);
}

void GameScoreLayout::UpdateScoreLayout(bool layoutForCPU) {
    const auto isOn = [](const Ref<Object>& controls) { return controls && controls->IsActiveSelf(); };
    if (_updateLayoutAutomatically) {
        if (isOn(_buttonsObject)) UpdateLayoutForButtons();
        // Not an else: with both on, the joysticks' places overwrite the buttons'.
        if (isOn(_joysticksObject)) UpdateLayoutForJoysticks();
    } else if (_useLayoutForButtons) {
        UpdateLayoutForButtons();
    } else if (_useLayoutForJoysticks) {
        UpdateLayoutForJoysticks();
    }
    if (layoutForCPU) UpdateLayoutForCPU();
}

void GameScoreLayout::UpdateLayoutForCPU() {
    if (_scorePositionForCPU)
        _scoreTransforms.at(Player::BLUE)->SetPosition(_scorePositionForCPU->Position());
}

void GameScoreLayout::MoveLabels(const Places& places) {
    // at() throws for a missing key, so labels and markers need an entry for each of ALL_PLAYERS.
    for (const Player player : ALL_PLAYERS) {
        const Object& place = *places.at(player);
        _scoreTransforms.at(player)->SetPosition(place.Position());
        _scoreTransforms.at(player)->SetRotation(place.Rotation());
    }
}

} // namespace Ostrevan::Brisolas::Game
