// A slot of the tray, with its die.
#pragma once

#include "games/board/yazy/IYazyTouchable.h"
#include "games/common/Die.h"

namespace Ostrevan::NPlayers::Yazy {

class DicePlace : public Component, public IYazyTouchable {
public:
    Vec2 clickDimension;
    Ref<Object> selectedDice; // marks it as kept
    Ref<Die> dice;
    Ref<Object> hop; // carries the die, and leaps towards the eye while it rolls
    Ref<SpriteRenderer> star;
    Ref<Particles> yazyParticle;

    bool isSelected = false;
    int currentDiceValue = 1;
    Vec3 originalDiceLocalEulerAngles;

    void TryInteract(Vec2 mousePosition) override;
    void SetSelected(bool state);
    void SetDiceStar(bool state, Player player);
    void ResetRotation() { dice->object.SetLocalEuler(originalDiceLocalEulerAngles); }
    Routine RotateDice(int diceValue);

    void OnStarted() override;
};

} // namespace Ostrevan::NPlayers::Yazy
