/*
 * Keeps one item in play and replaces it when its idle time runs out. CreateNewItem draws the time
 * and the item, starts the timer and tells the listeners; after StopTimer the item stays until
 * someone else removes it.
 */
#include "games/party_one/duell/ItemsController.h"

namespace Ostrevan::Brisolas::Duell {

DESCRIBE(ItemsController, Component) {
    FIELDS(_idleDurationRangeOnEasy, _idleDurationRangeOnMedium, _idleDurationRangeOnHard);
    NOT_EMPTY(_itemsList);
}

void ItemsController::OnStarted() {
    StopTimer();
    for (int i = 0; i < std::ssize(_itemsList); ++i) _itemsListIndexes.push_back(i);
}

void ItemsController::SetIdleDurationByDifficulty(Difficolta difficulty) {
    _idleDurationRange = OfDifficulty(difficulty, _idleDurationRangeOnEasy, _idleDurationRangeOnMedium,
                                      _idleDurationRangeOnHard, _idleDurationRange);
}

void ItemsController::CreateNewItem() {
    // Does not remove the former item: DestroyCurrentItem has to come first, as in
    // UpdateIdleTimer.
    _idleTimer = 0;
    _idleDuration = RastelFramework::Random(_idleDurationRange);
    _updateIdleTimer = true;
    _currentItem = _itemsList[GetRandomIndexNotSortedYet()]->Copy(&object);
    _currentItem->SetActive(true);
    // Comes last, so that listeners already find the new item in _currentItem.
    OnCreatedNewItem.Invoke();
}

void ItemsController::DestroyCurrentItem() {
    if (_currentItem) _currentItem->Destroy();
}

int ItemsController::GetRandomIndexNotSortedYet() {
    std::vector<int> others = _itemsListIndexes;
    // The initial -1 removes nothing, so the first draw is among all. With four items and 2 as the
    // last, it is among 0, 1 and 3.
    std::erase(others, _lastIndexSorted);
    return _lastIndexSorted = RastelFramework::RandomElemento(others);
}

void ItemsController::UpdateIdleTimer() {
    if (!_updateIdleTimer) return;
    _idleTimer += TheWorld().clock.delta;
    if (_idleTimer < _idleDuration) return;
    DestroyCurrentItem();
    CreateNewItem();
}

} // namespace Ostrevan::Brisolas::Duell
