/*
 * Steers a computer-played bird by deciding in each physics step whether it hops. Chasing, it hops
 * once the target candy lies far enough below; surviving, it holds a sloping line towards a slot
 * in the wall ahead. It changes state when it has passed its target, or while it is full after a
 * candy.
 */
#include "games/party_one/happy_birds/BirdBot.h"

#include "games/party_one/happy_birds/Collectible.h"
#include "games/party_one/happy_birds/SpikeController.h"

namespace Ostrevan::Brisolas::HappyBirds {

DESCRIBE(BirdBot, Component) {
    FIELDS(bird, controller, limit, jumpDelay, verticalDistance, angle, maxIgnoreItemTime, dieChanceEasy,
           dieChanceMedium, dieChanceHard);
}

void BirdBot::OnPhysicsStep() {
    if (!isActive) return;
    ignoreTime -= TheWorld().clock.delta;
    if (bird->isDead) state = BirdBotState::DEAD;
    if (!currentItem) FindItem();
    if (object.Position().y > limit->Position().y && CanJump()) Jump();
    // Must be fresh before the states run: FindSpace picks the wall by it, and IsBehind the side.
    isGoingLeft = bird->selfVelocity < 0;

    if (state == BirdBotState::SURVIVE)
        Survive();
    else if (state == BirdBotState::CHASE)
        Chase();
    else if (!bird->isDead)
        state = BirdBotState::CHASE;
}

void BirdBot::Chase() {
    if (ignoringItem()) {
        state = BirdBotState::SURVIVE;
        return;
    }
    if (!currentItem) FindItem();
    if (!currentItem) return;
    itemPosition = currentItem->Place();
    if (IsBehind(itemPosition.x))
        state = BirdBotState::SURVIVE;
    else if (itemPosition.y < bird->GetPosition().y - verticalDistance && CanJump())
        Jump();
}

void BirdBot::Survive() {
    FindSpace();
    if (!followSpace) return;
    const Vec3 slot = followSpace->Position(), here = bird->GetPosition();
    // A full computer stays in this state, since Chase would send it straight back.
    if (!ignoringItem() && IsBehind(slot.x)) {
        state = BirdBotState::CHASE;
        return;
    }
    // At 45 degrees and 2 units from the slot, the line lies 2 above it. The bird falls upwards,
    // so it hops on rising past the line.
    const float line = slot.y + std::tan(angle / RADIANS_TO_DEGREES) * std::abs(here.x - slot.x);
    if (here.y > line - (isGoingLeft ? 0 : 0.05f) && CanJump()) Jump();
}

void BirdBot::Jump() {
    lastJumpTime = TheWorld().clock.now;
    bird->Jump();
}

void BirdBot::ChangeDirection() {
    FindItem();
    FindSpace();
    state = ignoringItem() ? BirdBotState::SURVIVE : BirdBotState::CHASE;
}

void BirdBot::CollectItem() {
    FindItem();
    FindSpace();
    ignoreTime = controller->difficoltaCalcolataInversa * maxIgnoreItemTime;
}

void BirdBot::FindItem() {
    // An empty list keeps the old target; min_element would give end(), which must not be
    // dereferenced.
    if (controller->items.empty()) return;
    currentItem = *std::ranges::min_element(controller->items, {}, [&](const Ref<Collectible>& item) {
        return Distance(item->Place(), bird->GetPosition().xy());
    });
}

// With a die chance of 0.01 and a step of 1/30 second, the chance is 1 - 0.99^2 = 0.0199.
void BirdBot::FindSpace() {
    // It draws in every step, and one bad draw is a hop: so a step's chance follows its length.
    const float chance = 1 - std::pow(1 - dieChance(), 60 * TheWorld().clock.delta);
    const SpikeController& walls = **SpikeController::instance;
    followSpace =
        TheWorld().random.Chance(chance) ? walls.GetSpike(isGoingLeft, {}) : walls.GetSpace(isGoingLeft, {});
}

float BirdBot::dieChance() const {
    return OfDifficulty(GameView::instance->difficulty(), dieChanceEasy, dieChanceMedium, dieChanceHard);
}

bool BirdBot::IsBehind(float x) const {
    return isGoingLeft ? x > bird->GetPosition().x : x < bird->GetPosition().x;
}

} // namespace Ostrevan::Brisolas::HappyBirds
