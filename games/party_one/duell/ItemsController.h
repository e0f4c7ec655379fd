// Puts one item after the other on the block, and takes away what nobody strikes at.
#pragma once

#include "games/party_one/duell/Items.h"

namespace Ostrevan::Brisolas::Duell {

class ItemsController : public Component {
public:
    std::vector<Ref<Object>> _itemsList;
    Vec2 _idleDurationRangeOnEasy, _idleDurationRangeOnMedium, _idleDurationRangeOnHard;
    Event<> OnCreatedNewItem;

    int _lastIndexSorted = -1; // of the item in play
    Ref<Object> _currentItem;

    Maybe<ICuttableItem> currentCuttableItem() const { return Current<ICuttableItem>(); }
    Maybe<IUncuttableItem> currentUncuttableItem() const { return Current<IUncuttableItem>(); }
    Maybe<FruitController> GetCurrentItemAsFruit() const { return Current<FruitController>(); }
    bool CurrentItemIsCuttable() const { return currentCuttableItem(); }

    void SetIdleDurationByDifficulty(Difficolta difficulty);
    void CreateNewItem();
    void DestroyCurrentItem();
    // Any but the last one.
    int GetRandomIndexNotSortedYet();
    void UpdateIdleTimer();
    void StopTimer() { _updateIdleTimer = false; }

    void OnStarted() override;
    void OnFrame() override { UpdateIdleTimer(); }

private:
    template <class T> Maybe<T> Current() const { return _currentItem ? _currentItem->Get<T>() : nullptr; }

    Vec2 _idleDurationRange;
    float _idleDuration = 0, _idleTimer = 0;
    std::vector<int> _itemsListIndexes;
    bool _updateIdleTimer = false;
};

} // namespace Ostrevan::Brisolas::Duell
