/*
 * Builds the English-named records on top of the framework's, and decides when a finger counts as
 * being on its object.
 */
#include "util/ui/touch/RTouch.h"

#include "util/ui/touch/RTouchable.h"

namespace Ostrevan::HalvexShared {

TapInstance::TapInstance(RTouchable& scriptTouchable, Vec2 posizione)
    : IstanzaTap(scriptTouchable, posizione),
      scriptManager(scriptTouchable) {}

RTouch::RTouch(RTouchable& owner, int id, TouchType type, Vec3 virtualPixelPosition)
    : Tocco(owner, id, type, virtualPixelPosition),
      manager(owner) {}

void RTouch::CheckIsOnObject() {
    // The engine's own finding still counts; the setting can turn a no into a yes, not the
    // reverse.
    SetIsOnObject(valueIsOnObjectDaSettare || manager->dontRequirePressesToBeOnObject);
}

Gesture::Gesture(RTouchable& owner, RTouchRef touch1, RTouchRef touch2)
    : ::Gesture(owner, touch1, touch2),
      manager(owner),
      touch_1(touch1),
      touch_2(touch2) {}

} // namespace Ostrevan::HalvexShared
