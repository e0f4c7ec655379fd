/*
 * Rolls the dice of both sides in a battle and shows them. The values are drawn and summed at once
 * for the caller, while the dice turn in routines of their own and the last one of a side writes
 * that side's sum. Dice groups are kept in a pool: ClearBattleArena switches them off after a
 * battle, and SpawnDices takes them up again.
 */
#include "games/board/dice_wars/DiceWarsBattleManager.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsBattleManager, Component) {
    FIELDS(settings, leftDicesArea, rightDicesArea, leftResultText, rightResultText, dicePositions, roles);
}

std::pair<Color, Color> DiceWarsBattleManager::GetAreaColor(Player offensiveCountry,
                                                            Player defensiveCountry) {
    // The place in this list decides the side, whoever attacks: with BLUE against YELLOW, YELLOW
    // is on the left either way.
    constexpr std::array leftToRight = {Player::RED, Player::YELLOW, Player::BLUE, Player::GREEN};
    const auto [left, right] =
        std::ranges::minmax({offensiveCountry, defensiveCountry}, {},
                            [&](Player seat) { return std::ranges::find(leftToRight, seat); });
    return {PlayerMethods::GetColor(left), PlayerMethods::GetColor(right)};
}

BattleInfo DiceWarsBattleManager::RollDices(const DiceWarsCountry& offensiveCountry,
                                            const DiceWarsCountry& defensiveCountry) {
    allDicesHasRolled = false;
    object.SetActive(true);
    const auto [leftColor, rightColor] = GetAreaColor(offensiveCountry.player, defensiveCountry.player);
    // The side is told by colour, so the two seats must differ in colour.
    const bool attacksFromLeft = PlayerMethods::GetColor(offensiveCountry.player) == leftColor;
    // A scale of -1 mirrors the pair, which puts the sword on the right when the attacker is
    // there.
    roles->SetLocalScale({attacksFromLeft ? 1.0f : -1.0f, 1, 1});

    const auto roll = [&](const DiceWarsCountry& country, Color color, SpriteRenderer& area,
                          TextRenderer& text) {
        area.color = text.color = color;
        return RollDices(SpawnDices(area.object.Position(), country.GetCurrentDicesAmount()), text);
    };
    const int left = roll(attacksFromLeft ? offensiveCountry : defensiveCountry, leftColor, *leftDicesArea,
                          *leftResultText);
    const int right = roll(attacksFromLeft ? defensiveCountry : offensiveCountry, rightColor, *rightDicesArea,
                           *rightResultText);
    object.SetLocalScale(0.7f); // only now, as the dice have been put in their places
    RastelTween::Scala(object, 1, 0.2f)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    // The result holds the attacker first, so the sums are swapped when it stands on the right: 12
    // on the left and 9 on the right become 9 against 12.
    return {attacksFromLeft ? Vec2Int{left, right} : Vec2Int{right, left}, !attacksFromLeft};
}

DiceWarsBattleManager::Dices DiceWarsBattleManager::SpawnDices(Vec3 spawnPoint, int numberOfDices) {
    // The first child is the layout for one die, hence the -1. Numbers out of range take the
    // nearest layout.
    Object& layout = dicePositions->Child(std::clamp(numberOfDices, 1, MOST_DICE) - 1);
    // A group is spare when it is switched off and bears the layout's name. If both sides have
    // three dice, the first group is already active when the second is sought, so another one is
    // used.
    const auto spare = std::ranges::find_if(
        pool_, [&](const auto& group) { return !group->IsActiveSelf() && group->name == layout.name; });
    const Ref<Object> group = spare != pool_.end() ? *spare : pool_.emplace_back(layout.Copy(&object));
    // The search above goes by name, so a copy has to bear exactly the name of its layout.
    group->name = layout.name;
    group->SetPosition(spawnPoint);
    group->SetActive(true);
    spawnedDiceGroups.push_back(group);
    return group->AllInChildren<Die>();
}

int DiceWarsBattleManager::RollDices(const Dices& dices, TextRenderer& resultText) {
    resultText.text.clear();
    // Kept per text, so the two sides count down apart. Pending holds the full number before the
    // first routine starts, so an early die can't end the count.
    Roll& roll = rolls_[&resultText] = {int(dices.size()), 0};
    const auto done = [this, text = &resultText] {
        allDicesHasRolled = true;
        if (--rolls_[text].pending > 0) return;
        text->text = std::to_string(rolls_[text].sum);
        RastelTween::Punch(text->object, 1.3f, 1, 0.2f);
    };
    for (Die* dice : dices) {
        const int value = TheWorld().random.Int(1, 7);
        roll.sum += value;
        Run(RotateDice(value, dice, done));
    }
    return roll.sum;
}

// Value, die and callback are held by the coroutine itself, since RollDices has returned before
// the wait is over.
Routine DiceWarsBattleManager::RotateDice(int diceValue, Ref<Die> dice, Callback<void()> callback) {
    co_await Seconds(settings->delayBeforeDicesRoll);
    // Up to sixteen sound together: each at its own pitch, they rattle.
    AudioManagerExtensionMethod::Play(settings->rollDiceSound, {.randomPitch = 0.3f});
    co_await dice->Roll(diceValue, settings->diceRollDuration);
    callback();
}

void DiceWarsBattleManager::ClearBattleArena() {
    // Switching the groups off is what makes them spare for the next battle.
    for (const auto& group : spawnedDiceGroups) group->SetActive(false);
    spawnedDiceGroups.clear();
    leftResultText->text.clear();
    rightResultText->text.clear();
    object.SetActive(false);
}

} // namespace Ostrevan::NPlayers::DiceWars
