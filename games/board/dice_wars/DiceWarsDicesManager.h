// A country's stack of dice, which is also its count. Up is -z; from five dice on there are two columns. Each
// die shows its storey, so the pips on top of a stack add up to its count.
#pragma once

#include "games/board/dice_wars/DiceWarsSettings.h"

namespace Ostrevan::NPlayers::DiceWars {

class DiceWarsCountry;

class DiceWarsDicesManager : public Component {
public:
    Ref<DiceWarsSettings> settings;
    Ref<Object> diceTemplate, smokeEffectTemplate;
    float smokeEffectDuration = 0; // from a conquest's smoke to its first flight
    float ownerTint = 0;           // how much of the owner's colour the dice take
    Ref<Object> dicesParent;       // made if there is none

    std::vector<Ref<Object>> dices; // from the bottom of the first column
    int numberOfDices = 0;
    Vec3 spawnPoint;

    void SpawnDices(Vec3 point, int count);
    // Builds the stack anew with so many.
    void DestroyDices(int dicesAmount, Vec3 point, bool useSmokeEffect);
    // One more, which counts at once.
    Object& AddDice(Vec3 place);
    void SetOwnerColor(Color color);

    std::vector<Vec3> GetDicesPosition(Vec3 point, int count) const;
    // From where to where the die falls that brings the stack to this count.
    std::pair<Vec3, Vec3> GetDicePath(int dicesNumber) const;
    void UpdateDicesPosition();
    void MovePile();

    // All but one fly into a conquered country.
    void MoveDices(DiceWarsCountry& newCountry);
    Routine MoveDicesRoutine(Ref<DiceWarsCountry> newCountry);
    Routine MoveDiceRoutine(Vec3 targetPosition, Ref<Object> dice);

private:
    void MakeParts();
    void PuffAway(int kept);

    std::vector<Ref<Object>> pool_; // `dices` is its beginning
    Ref<Object> smoke_;
    Color ownerColor_;
};

// On a die: its shadow lies on the map, longer and paler the higher the die is.
class DiceWarsShadowController : public Component {
public:
    Ref<Object> shadowTransform;
    Ref<SpriteRenderer> shadowSpriteRenderer;
    float minHeight = 0, maxHeight = 1; // in local z
    Vec2 alphaRange;                    // at the top, and on the ground
    Vec3 shadowOffset{0.5f, -0.5f, 0};

    void OnStarted() override;
    void OnLateFrame() override;

private:
    float shadowOffsetMultiplier = 0, offsetMultiplier = 0;
    std::optional<Vec3> castFrom_;
};

} // namespace Ostrevan::NPlayers::DiceWars
