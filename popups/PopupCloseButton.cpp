#include "popups/PopupCloseButton.h"

#include "popups/PopupView.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::PopupCloseButton, Component) { OPERATIONS(Press); }

void PopupCloseButton::Press() {
    if (PopupView* popup = object.GetInParents<PopupView>()) popup->ClosePressed();
}

} // namespace Ostrevan::Shared::Views
