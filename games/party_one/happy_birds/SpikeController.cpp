/*
 * Builds both side walls out of pooled slots and keeps them moving. Begin starts a routine that
 * lays 29 gaps and then alternates short waves of spikes and gaps until Stop, while OnFrame shifts
 * the same lists and drops slots that have crossed the screen. A wave ends by the distance
 * scrolled, not by a clock, so the routine waits on what OnFrame does.
 */
#include "games/party_one/happy_birds/SpikeController.h"

namespace Ostrevan::Brisolas::HappyBirds {

DESCRIBE(SpikeController, Component) {
    FIELDS(spikeTemplate, spaceTemplate, leftSpawn, rightSpawn, speed, spikeDistance);
}

void SpikeController::OnStarted() {
    const Difficulty difficulty = GameView::instance->difficulty();
    // Read once, and needed before Begin: with a spacing of zero all slots of a wave would land at
    // one height.
    moveSpeed = OfDifficulty(difficulty, speed);
    spikeVerticalDistance = OfDifficulty(difficulty, spikeDistance);
}

void SpikeController::Begin() {
    if (!isRunning) Run(GameRoutine());
}

void SpikeController::Stop() {
    // The slots stay in their lists and stand still, so GetSpike and GetSpace go on answering.
    isRunning = false;
    StopRoutines();
}

Routine SpikeController::GameRoutine() {
    constexpr int startingGaps = 29;
    isRunning = true;
    for (int i = 1; i <= startingGaps; ++i) AddPair(false, i);
    while (isRunning) {
        co_await Wave(true, TheWorld().random.Int(1, 4));
        co_await Wave(false, TheWorld().random.Int(2, 4));
    }
}

// Lasts until its last slot has made room for the next wave.
Routine SpikeController::Wave(bool ofSpikes, int count) {
    for (int i = 0; i < count; ++i) AddPair(ofSpikes, -i);
    // The count must be at least one. The reference is copied because OnFrame erases from this
    // vector during the wait. With a spawn at -6 and a spacing of 2, three slots start at -6, -8
    // and -10, and the wait ends once the last is above -4, a full spacing clear of the next slot
    // at -6.
    const Ref<Object> last = (ofSpikes ? spikesLeft : spacesLeft).back();
    co_await Until([&] { return last->Position().y > leftSpawn->Position().y + spikeVerticalDistance; });
}

void SpikeController::AddPair(bool ofSpikes, int slotsAhead) {
    PoolSystem& pool = ofSpikes ? *spikeTemplate : *spaceTemplate;
    const Vec3 left = leftSpawn->Position(), right = rightSpawn->Position();
    const float ahead = float(slotsAhead) * spikeVerticalDistance;
    (ofSpikes ? spikesLeft : spacesLeft).emplace_back(pool.Istanzia({left.x, left.y + ahead, left.z}));
    (ofSpikes ? spikesRight : spacesRight).emplace_back(pool.Istanzia({right.x, -right.y - ahead, right.z}));
}

void SpikeController::OnFrame() {
    Scroll(spikesLeft, *leftSpawn, 1);
    Scroll(spacesLeft, *leftSpawn, 1);
    Scroll(spikesRight, *rightSpawn, -1);
    Scroll(spacesRight, *rightSpawn, -1);
}

void SpikeController::Scroll(Slots& slots, const Object& spawn, float direction) {
    if (isRunning) {
        const float x = spawn.Position().x, step = direction * moveSpeed * TheWorld().clock.delta;
        for (const Ref<Object>& slot : slots) slot->SetPosition(Vec2(x, slot->Position().y + step));
    }
    // Tests the front alone, so a list loses at most one slot a frame. With the left spawn at -6,
    // a left slot goes above 6 and a right one below -6.
    if (!slots.empty() && direction * slots.front()->Position().y > -leftSpawn->Position().y) {
        slots.front()->SetActive(false);
        slots.erase(slots.begin());
    }
}

Object* SpikeController::GetSpike(bool left, Vec2 position) const {
    return GetClosestTransform(left ? spikesLeft : spikesRight, position);
}

Object* SpikeController::GetSpace(bool left, Vec2 position) const {
    return GetClosestTransform(left ? spacesLeft : spacesRight, position);
}

Object* SpikeController::GetClosestTransform(const Slots& list, Vec2 position) {
    if (list.empty()) return nullptr;
    const auto away = [&](const Ref<Object>& slot) { return std::abs(slot->Position().y - position.y); };
    const Ref<Object>& closest = *std::ranges::min_element(list, {}, away);
    // Height alone decides. If even the nearest is 9999 or more away, the middle of the list is
    // taken, index 2 of 5.
    return (away(closest) < 9999 ? closest : list[list.size() / 2]).Get();
}

} // namespace Ostrevan::Brisolas::HappyBirds
