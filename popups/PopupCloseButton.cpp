/*
 * Passes a tap or the Escape key on to the nearest popup found through the object's parents.
 */
#include "popups/PopupCloseButton.h"

#include "popups/PopupView.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScreenPoint.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::PopupCloseButton, Component) { OPERATIONS(Press); }

void PopupCloseButton::Press() {
    if (PopupView* popup = object.GetInParents<PopupView>()) popup->ClosePressed();
}

void PopupCloseButton::OnFrame() {
    if (!input->WentDown(Key::Escape)) return;
    // The hit may be something inside the button, so whatever lies below the object counts too.
    const Object* front = pointers->HitAt(ScreenPoint(object));
    if (front && (front == &object || front->IsBelow(object))) Press();
}

} // namespace Ostrevan::Shared::Views
