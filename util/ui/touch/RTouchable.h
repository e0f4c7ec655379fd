// The utility library's touch area: the framework's Touchable under English names, and with the same rules
// (framework/touch/Touchable.h). Its events hand over an RTouchRef or a GestureRef.
//
//   BoxCollider: {size: [2, 2]}
//   RTouchable: {layerMask: [Default], touchEvents: {onDrag: Card.Follow}}
#pragma once

#include "framework/touch/Touchable.h"
#include "util/ui/touch/RTouch.h"

#include <ranges>

namespace Ostrevan::HalvexShared {

// Calls run both ways through this class. Public methods pass English calls on to the engine, and
// the engine comes back through the private overrides to have records made and events fired. The
// detection itself stays in the base.
class RTouchable : public Touchable {
    // One of the engine's lists, as records of this face.
    template <class Face> static auto As(const auto& list) {
        // The view is lazy: it casts a record when it is read and copies no list. It looks at the
        // engine's own list, so take a copy before doing anything that adds or removes records
        // during a loop.
        return list | std::views::transform(
                          [](const auto& record) { return std::static_pointer_cast<Face>(record); });
    }

public:
    // These are aliases, not copies. Writing one changes the engine's setting at once, and there
    // is nothing to keep in step.
    float& raycastLength = lunghezzaRaycast;
    int& maximumTouchesAllowed = tocchiMassimiConsentiti;
    int& maximumTouchesAllowedOnThisTouchable = tocchiMassimiConsentitiSuQuestoTouchable;
    bool& onEnterCountsAsPressed = onEnterContaComePremuto;
    bool& onPressNotCallOnEnter = onPressNonChiamaOnEnter;
    bool& allowOnlyVirtualTouches = permettiSoloTocchiVirtuali;
    // Unlike its neighbours this has no engine field behind it. RTouch::CheckIsOnObject reads it
    // on each call, so a change also reaches fingers that are already down.
    bool dontRequirePressesToBeOnObject = false; // every finger counts as on the object

    float& dragDistanceThreshold = sogliaDistanzaDrag;
    float& tapTimeThreshold = sogliaTempoTap;
    float& longPressTimeThreshold = sogliaTempoLongPress;
    float& swipeTimeThreshold = sogliaTempoSwipe;
    float& swipeDistanceThreshold = sogliaDistanzaSwipe;
    float& swipeSpeedThreshold = sogliaVelocitaSwipe;
    float& doubleTapTimeThreshold = sogliaTempoDoubleTap;
    float& doubleTapDistanceThreshold = sogliaDistanzaDoubleTap;
    bool& allowOnlyOneGestureAtATime = permettiSoloUnGestureAllaVolta;
    float& pinchDistanceThreshold = sogliaDistanzaPinch;
    float& panDistanceThreshold = sogliaDistanzaPan;
    float& touchesDistanceThresholdForPan = sogliaDistanzaTocchiPan;
    float& rotationThreshold = sogliaRotazione;

    // Held here rather than aliased, since their listeners take the English record types. The
    // Chiama overrides fire them.
    TouchEvents touchEvents;
    GestureEvents gestureEvents;

    // ---- What is going on ----
    auto touchesList() const { return As<RTouch>(listaTocchi); }
    auto gesturesList() const { return As<Gesture>(listaGestures); }
    auto tapInstancesList() const { return As<TapInstance>(listaIstanzeTap); }
    // An empty pointer passes through the cast unchanged, so test the result before using it.
    GestureRef activeGesture() const { return std::static_pointer_cast<Gesture>(gestureAttiva); }
    int NumTouches() const { return numeroTocchi(); }
    int NumGestures() const { return numeroGestures(); }

    void GetReference() { PrendiReference(); }
    void UpdateLoop() { Segui(); }
    void UpdateTouches() { AggiornaTocchi(); }

    RTouchRef CreateTouch(int fingerId, RTouch::TouchType touchType, Vec3 posizioneVirtualeIniziale = {});
    // The flag decides the unit of the position: world units when true, pixels when false. On a
    // screen of 1000 pixels, {520, 500} with false lies 20 pixels to the right of the middle.
    RTouchRef CreateVirtualTouch(Vec3 posizioneVirtualePixelIniziale, bool usaPosizioneWorld);
    RTouchRef FindTouchWithFingerId(int fingerId) const;
    int FindFingerIdForVirtualTouch() const { return TrovaFingerIdPerToccoVirtuale(); }
    // This and the calls around it take the English record and pass it on as its base type, so no
    // cast is needed on the way in.
    void DestroyTouch(RTouchRef touch) { DistruggiTocco(touch); }
    void CancelTouch(RTouchRef touch) { CancellaTocco(touch); }
    void DestroyAllTouches() { DistruggiTuttiTocchi(); }
    void CancelAllTouches() { CancellaTuttiTocchi(); }

    void CreateGesture(RTouchRef touch_1, RTouchRef touch_2) { CreaGesture(touch_1, touch_2); }
    void DestroyGesture() { DistruggiGesture(); }
    void CancelGesture() { CancellaGesture(); }
    void CreateTapInstance(TapInstanceRef tap) { CreaIstanzaTap(tap); }
    // The engine is given a bare pointer. The parameter holds a share of its own, so the tap stays
    // alive for the whole call even if the engine's list lets go of it.
    void DestroyTapInstance(TapInstanceRef tap) { DistruggiIstanzaTap(tap.get()); }

    // It stays out of the framework's list, so a ToccoVirtuale does not press it.
    void OnEnabled() override {}

private:
    // The engine calls these factories whenever it wants a record. What they return must be the
    // derived type, because the lists and events above cast without checking.
    ToccoRef NuovoTocco(int fingerId, Tocco::TipoTocco type, Vec3 virtualPosition) override;
    ::GestureRef NuovaGesture(ToccoRef first, ToccoRef second) override;
    IstanzaTapRef NuovaIstanzaTap(Vec2 position) override { return taps_.Make(*this, position); }
    void Chiama(FingerEvent event, const ToccoRef& touch, std::string_view name) override;
    void Chiama(PairEvent event, const ::GestureRef& gesture, std::string_view name) override;
    // Worked out from the event's current count on each call, so there is no flag to update when
    // the wiring changes.
    bool AspettaDoubleTap() const override { return touchEvents.onDoubleTap.WiredCount() > 0; }

    // One for each factory above, because each makes a different record type.
    Recycler<RTouch> touches_;
    Recycler<Gesture> gestures_;
    Recycler<TapInstance> taps_;
};

} // namespace Ostrevan::HalvexShared
