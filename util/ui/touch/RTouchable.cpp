/*
 * Joins the English face to the engine in both directions. When the engine needs a finger or
 * gesture it calls the factories here, which supply the derived records. When something happens it
 * hands such a record to Chiama, which casts it back and fires the matching event in touchEvents
 * or gestureEvents. The create and find methods use the same cast, so they depend on the factories
 * for its being valid.
 */
#include "util/ui/touch/RTouchable.h"

#include "runtime/draw/Camera.h"
#include "runtime/object/Describe.h"

// Not described as a Touchable: content knows it by its English names only.
DESCRIBE(Ostrevan::HalvexShared::RTouchable, Component) {
    FIELDS(layerMask, raycastLength, maximumTouchesAllowed, maximumTouchesAllowedOnThisTouchable,
           onEnterCountsAsPressed, onPressNotCallOnEnter, canPassThroughUI, runOnFixedUpdate,
           allowOnlyVirtualTouches, dragDistanceThreshold, tapTimeThreshold, longPressTimeThreshold,
           swipeTimeThreshold, swipeDistanceThreshold, swipeSpeedThreshold, doubleTapTimeThreshold,
           doubleTapDistanceThreshold, dontRequirePressesToBeOnObject, allowOnlyOneGestureAtATime,
           pinchDistanceThreshold, panDistanceThreshold, touchesDistanceThresholdForPan, rotationThreshold,
           debug_log, touchEvents, gestureEvents);
    MAY_BE_NONE(telecamera);
    OPERATIONS(DestroyAllTouches, CancelAllTouches);
}

namespace Ostrevan::HalvexShared {

// Unchecked, and valid because NuovoTocco makes fingers as RTouch. An empty pointer stays empty.
static RTouchRef AsTouch(const ToccoRef& tocco) { return std::static_pointer_cast<RTouch>(tocco); }

RTouchRef RTouchable::CreateTouch(int fingerId, RTouch::TouchType touchType, Vec3 posizioneVirtualeIniziale) {
    return AsTouch(CreaTocco(fingerId, touchType, posizioneVirtualeIniziale));
}
RTouchRef RTouchable::CreateVirtualTouch(Vec3 posizioneVirtualePixelIniziale, bool usaPosizioneWorld) {
    return AsTouch(CreaToccoVirtuale(posizioneVirtualePixelIniziale, usaPosizioneWorld));
}
RTouchRef RTouchable::FindTouchWithFingerId(int fingerId) const {
    return AsTouch(TrovaToccoConFingerId(fingerId));
}

ToccoRef RTouchable::NuovoTocco(int fingerId, Tocco::TipoTocco type, Vec3 virtualPosition) {
    // The arguments after the owner go on to RTouch's constructor. A plain Tocco returned here
    // would break the casts in this class.
    return touches_.Make(*this, fingerId, type, virtualPosition);
}
::GestureRef RTouchable::NuovaGesture(ToccoRef first, ToccoRef second) {
    return gestures_.Make(*this, AsTouch(first), AsTouch(second));
}

void RTouchable::Chiama(FingerEvent event, const ToccoRef& touch, std::string_view name) {
    // The engine knows the finger by its base type, while listeners are promised an RTouchRef.
    Invoca(touchEvents, event, AsTouch(touch), name);
}
void RTouchable::Chiama(PairEvent event, const ::GestureRef& gesture, std::string_view name) {
    Invoca(gestureEvents, event, std::static_pointer_cast<Gesture>(gesture), name);
}

} // namespace Ostrevan::HalvexShared
