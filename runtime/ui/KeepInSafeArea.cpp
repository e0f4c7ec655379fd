/*
 * Adds the device's safe insets, turned from pixels into canvas units, to an element's margins, on
 * creation and again in each frame.
 */
#include "runtime/ui/KeepInSafeArea.h"

#include "runtime/services/WorldServices.h"
#include "runtime/ui/Canvas.h"

DESCRIBE(KeepInSafeArea, Component) {
    type.Order(-999);
    type.Needs<Element>();
}

void KeepInSafeArea::OnCreated() {
    // Fit() overwrites the element's margin, so it adds to this copy; otherwise the insets would
    // pile up frame by frame.
    margin_ = object.Get<Element>()->margin;
    Fit();
}

void KeepInSafeArea::Fit() {
    Canvas* const canvas = Canvas::Of(object);
    if (!canvas) return;
    const float units = canvas->Outermost().UnitsPerPixel();
    const DeviceFacts::Insets off = services->device->SafeInsets();
    Border& margin = object.Get<Element>()->margin;
    margin.left = margin_.left + off.left * units;
    margin.bottom = margin_.bottom + off.bottom * units;
    margin.right = margin_.right + off.right * units;
    margin.top = margin_.top + off.top * units;
}
