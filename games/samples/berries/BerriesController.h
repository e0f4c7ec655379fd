// A whole game with joysticks and a pool: berries ripen all over the meadow, and who walks over one has it.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Berries {

class BerriesController : public LevelController {
public:
    float ripenSeconds = 0.6f; // from one berry to the next
    Vec2 meadow{2.6f, 3.1f};   // from the middle to where the last ones grow
    Ref<PoolSystem> berries;
    Ref<FloatingTexts> texts;
    SoundRef pickSound;

    void Pick(Player player, Object& berry);
    // None if they are all picked.
    const Object* NearestBerry(Vec2 place) const;
    void Initialize() override;

private:
    Routine Ripen();
};

// A seat's figure. The joystick leads it, or the computer.
class Picker : public Component {
public:
    Ref<BerriesController> rules;
    Player player = Player::RED;
    float speed = 3.5f;               // units a second
    Vec2 computerEffort{0.35f, 0.9f}; // the part of that speed: weakest, strongest

    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnTriggerEntered(const Contact& contact) override { rules->Pick(player, contact.other.object); }

private:
    Vec2 Direction() const;
};

} // namespace Ostrevan::Brisolas::Berries
