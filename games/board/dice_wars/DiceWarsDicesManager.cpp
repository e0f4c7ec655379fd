/*
 * Builds a country's stack of dice, carries it over after a conquest and casts the shadows of the
 * dice. The first SpawnDices makes a fixed pool; the stack is the pool's beginning, so adding a
 * die switches on the next one, and a rebuild switches off the whole stack and starts again.
 * GetDicesPosition gives the places for spawning, falling, shifting and flying alike. A conquest
 * is a routine that ends by rebuilding both stacks, and only then clears the controller's
 * isOnWinAnimation.
 */
#include "games/board/dice_wars/DiceWarsDicesManager.h"

#include "games/board/dice_wars/DiceWarsController.h"
#include "games/common/Die.h"

namespace Ostrevan::NPlayers::DiceWars {

DESCRIBE(DiceWarsDicesManager, Component) {
    FIELDS(settings, diceTemplate, smokeEffectTemplate, smokeEffectDuration, ownerTint);
    MAY_BE_NONE(dicesParent);
}
DESCRIBE(DiceWarsShadowController, Component) {
    FIELDS(shadowTransform, shadowSpriteRenderer, minHeight, maxHeight, alphaRange, shadowOffset);
}

static constexpr int COLUMN = MOST_DICE / 2;
static constexpr float FALL_HEIGHT = 15, FLIGHT_HEIGHT = 8; // along the map's y

// ---- Where the dice are ----

std::vector<Vec3> DiceWarsDicesManager::GetDicesPosition(Vec3 point, int count) const {
    const float size = settings->countryDiceSizeMultiplier,
                step = size * (settings->dicesVerticalDistance + 2);
    const float left = -(size + 0.01f), right = settings->isometricDices ? 1.7f * size : -left;
    const int half = settings->maxNumberOfDices / 2;
    std::vector<Vec3> places;
    for (int i = 0; i < count; ++i) {
        // With halves of 4, a stack of 6 has dice 0 to 3 on the left and dice 4 and 5 on the
        // right, at storeys 0 and 1. At size 0.5 and a vertical distance of 0.1 a storey is 1.05
        // high, so the lowest two lie at z -0.5 and -1.55.
        const bool isSplit = count > half, isRight = isSplit && i >= COLUMN;
        const float across = isRight ? right : isSplit ? left : 0;
        places.push_back(point + Vec3(across, 0, -(size + step * float(isRight ? i - half : i))));
    }
    return places;
}

// Needs a count of at least 1. With halves of 4, the fifth die's path ends in the right column,
// and the four already there need MovePile to make the left one.
std::pair<Vec3, Vec3> DiceWarsDicesManager::GetDicePath(int dicesNumber) const {
    const Vec3 end = GetDicesPosition(spawnPoint, dicesNumber).at(std::size_t(dicesNumber - 1));
    return {end + Vec3(0, FALL_HEIGHT), end};
}

void DiceWarsDicesManager::MovePile() {
    const std::vector<Vec3> places = GetDicesPosition(spawnPoint, int(dices.size()));
    for (std::size_t i = 0; i < dices.size(); ++i) dices[i]->SetPosition(places[i]);
}

void DiceWarsDicesManager::UpdateDicesPosition() {
    MovePile();
    if (settings->isometricDices)
        for (const auto& dice : dices) dice->SetLocalEuler({0, 0, 45});
}

// ---- Dice come and go ----

void DiceWarsDicesManager::MakeParts() {
    if (!dicesParent) {
        dicesParent = Object::Create("Dices Parent", &object);
        dicesParent->SetPosition(spawnPoint);
    }
    smoke_ = smokeEffectTemplate->Copy(&object);
    smoke_->SetActive(true);
    for (int i = 0; i < MOST_DICE; ++i) {
        Object& dice = diceTemplate->Copy(dicesParent.Get());
        dice.SetLocalScale(settings->countryDiceSizeMultiplier);
        // With columns of 4, dice 0 to 3 of the pool show 1 to 4, and so do dice 4 to 7. The faces
        // fit the storeys only while the pool is used in order.
        dice.GetInChildren<Die>(Include::Inactive)->Show(i % COLUMN + 1);
        pool_.push_back(dice);
    }
}

void DiceWarsDicesManager::SetOwnerColor(Color color) {
    ownerColor_ = color;
    for (const auto& dice : pool_)
        dice->GetInChildren<Die>(Include::Inactive)->color = Lerp(Color(), color, ownerTint);
}

Object& DiceWarsDicesManager::AddDice(Vec3 place) {
    Object& dice = *pool_.at(dices.size());
    dice.SetPosition(place);
    dice.SetLocalEuler({0, 0, settings->isometricDices ? 45.0f : 0});
    dice.SetActive(true);
    dices.push_back(dice);
    numberOfDices = int(dices.size());
    return dice;
}

void DiceWarsDicesManager::SpawnDices(Vec3 point, int count) {
    spawnPoint = point;
    if (pool_.empty()) MakeParts();
    for (const auto& dice : dices) dice->SetActive(false);
    dices.clear();
    numberOfDices = 0;
    for (const Vec3 place : GetDicesPosition(point, count)) AddDice(place);
}

void DiceWarsDicesManager::DestroyDices(int dicesAmount, Vec3 point, bool useSmokeEffect) {
    // dicesAmount is what remains, not what goes. The smoke comes before the rebuild because it
    // needs the places of the old dice; if any remain, the bottom die gets none.
    if (useSmokeEffect) PuffAway(dicesAmount > 0 ? 1 : 0);
    SpawnDices(point, std::min(dicesAmount, settings->maxNumberOfDices));
}

void DiceWarsDicesManager::PuffAway(int kept) {
    for (int i = kept; i < int(dices.size()); ++i) {
        const float storey = float(i % COLUMN);
        smoke_->SetPosition({dices[std::size_t(i)]->Position().x, dicesParent->Position().y + storey + 1.3f});
        smoke_->GetInChildren<Particles>()->Emit(3);
    }
    AudioManagerExtensionMethod::Play(settings->diceDestroySound);
}

// ---- A conquest ----

void DiceWarsDicesManager::MoveDices(DiceWarsCountry& newCountry) { Run(MoveDicesRoutine(newCountry)); }

Routine DiceWarsDicesManager::MoveDicesRoutine(Ref<DiceWarsCountry> newCountry) {
    co_await Seconds(smokeEffectDuration);
    const int moving = numberOfDices - 1;
    const std::vector<Vec3> targets = GetDicesPosition(newCountry->dicesSpawnPoint, moving);
    // The top die flies first and lands lowest.
    for (int i = moving; i >= 1; --i) {
        // With 4 dice, moving is 3: die 3 flies to place 0, die 2 to 1 and die 1 to 2, while die 0
        // stays. Waiting for the last flight is enough, since the others started earlier and last
        // as long.
        const Ref<Object> dice = dices[std::size_t(i)];
        const RoutineHandle flight = Run(MoveDiceRoutine(targets[std::size_t(moving - i)], dice));
        if (i > 1)
            co_await Seconds(settings->delayBetweenDicesFlight);
        else
            co_await flight;
    }
    newCountry->GetDicesManager().SetOwnerColor(ownerColor_);
    // The flown dice belong to this country's pool. The conquered country therefore shows as many
    // of its own in the same places, and this stack shrinks to 1, which takes the flown ones off
    // the map.
    newCountry->DestroyDices(moving, false);
    DestroyDices(1, spawnPoint, false);
    DiceWarsController::instance->isOnWinAnimation = false;
}

Routine DiceWarsDicesManager::MoveDiceRoutine(Vec3 targetPosition, Ref<Object> dice) {
    const Vec3 start = dice->Position();
    AudioManagerExtensionMethod::Play(settings->diceFlyingSound, {.randomPitch = 0.15f});
    co_await OverTime(settings->diceFlightDuration, [&](float part) {
        dice->SetPosition(Lerp(start, targetPosition, part) + Vec3(0, std::sin(PI * part) * FLIGHT_HEIGHT));
    });
    AudioManagerExtensionMethod::Play(settings->diceLandingSound, {.randomPitch = 0.1f});
    // In floats sin(PI) is not quite 0, so the die is put exactly on its place.
    dice->SetPosition(targetPosition);
}

// ---- Shadows ----

void DiceWarsShadowController::OnStarted() {
    const float dicesScale = DiceWarsController::instance->settings->countryDiceSizeMultiplier;
    shadowOffsetMultiplier = RastelFramework::Remappa(dicesScale, 0.5f, 1, 1.4f, 2.1f);
    offsetMultiplier = RastelFramework::Remappa(dicesScale, 0.7f, 1, 4.8f, 3.84f);
}

void DiceWarsShadowController::OnLateFrame() {
    const Vec3 place = object.LocalPosition();
    // castFrom_ starts empty, so the first frame gets past this; later a die at rest stops here.
    if (std::exchange(castFrom_, place) == place) return;
    const float height = RastelFramework::Remappa(place.z, minHeight, maxHeight, 0, 1);
    // At height 0 the factor in brackets is 1 and the alpha is alphaRange.y; at height 1 the
    // factor is 1 + offsetMultiplier and the alpha is alphaRange.x.
    const Vec2 offset = shadowOffset.xy() * shadowOffsetMultiplier * (height * offsetMultiplier + 1);
    shadowSpriteRenderer->color.a = Lerp(alphaRange.x, alphaRange.y, Clamp01(1 - height));
    shadowTransform->SetPosition(object.Position().xy() + offset);
}

} // namespace Ostrevan::NPlayers::DiceWars
