// A child who needs a moment to tell what has come, and now and then strikes at a stone in its eagerness.
#include "games/party_one/duell/ItemsController.h"

namespace Ostrevan::Brisolas::Duell {

class DuellHand : public Hand {
    void Play() override {
        if (!items_) items_ = TheWorld().Find<ItemsController>();
        if (!items_) return;
        const int item = eyes_.See(items_->_lastIndexSorted + 1); // never the same twice in a row
        if (item != std::exchange(judged_, item)) {
            tapAt_.reset();
            if (items_->CurrentItemIsCuttable() || random.Chance(0.1f))
                tapAt_ = Now() - eyes_.Age() + pace->delay + random.Float(0.03f, 0.33f);
        }
        if (tapAt_ && IsTime(*tapAt_) && Tap(Button())) tapAt_.reset();
    }

    Ref<ItemsController> items_;
    Reaction<int> eyes_;
    int judged_ = 0;
    std::optional<double> tapAt_;
};
static const Hands::Of<DuellHand> duellHand("Duell");

} // namespace Ostrevan::Brisolas::Duell
