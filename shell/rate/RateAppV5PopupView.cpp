/*
 * Passes a press on five stars to the inherited Thank, which records the rating and closes the
 * popup.
 */
#include "shell/rate/RateAppV5PopupView.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Popups {

DESCRIBE(Ostrevan::Shared::Popups::RateAppV5PopupView, RatePopup) {
    OPERATIONS(FivePressed, OneToFourPressed);
}

void RateAppV5PopupView::FivePressed() { Thank(); }

} // namespace Ostrevan::Shared::Popups
