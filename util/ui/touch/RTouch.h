// The records of RTouchable: the framework's finger, gesture and waiting tap under English names. Each name
// refers to the field that the engine writes (framework/touch).
#pragma once

#include "framework/touch/Gesture.h"

namespace Ostrevan::HalvexShared {

class RTouchable;

// The reference members are bound to fields of the base part, which is constructed first, so they
// are valid from the start and need no updating.
class TapInstance : public IstanzaTap {
public:
    TapInstance(RTouchable& scriptTouchable, Vec2 posizione);

    // This is a field of its own and no alias: it holds the owner as an RTouchable, so callers
    // need no cast.
    Ref<RTouchable> scriptManager;
    Vec2& positionScreen = posizioneScreen;
};
using TapInstanceRef = std::shared_ptr<TapInstance>;

class RTouch : public Tocco {
public:
    using TouchType = TipoTocco;

    RTouch(RTouchable& owner, int id, TouchType type, Vec3 virtualPixelPosition);
    // A copied record would have its references bound to the fields of the first one, and would
    // show that finger's values instead of its own.
    RTouch(const RTouch&) = delete;

    TouchType& touchType = tipoTocco;
    Ref<RTouchable> manager;
    Ref<Object>& ownerObject = oggetto;
    Ref<Object>& objectTransform = transformOggetto;

    Vec3& initialPositionWorld = posizioneInizialeWorld;
    Vec3& positionWorld = posizioneWorld;
    Vec3& deltaPositionWorld = deltaPosizioneWorld;
    Vec3& deltaPositionWorldSmooth = deltaPosizioneWorldSmooth;
    Vec3& deltaPositionWorldFramePrecedente = deltaPosizioneWorldFramePrecedente;
    Vec3& NumGesturesinitialWorldTouchOffset = offsetToccoInizialeWorld;
    RayHit3D& raycastInfo = informazioniRaycast;

    Vec3& positionInitialScreen = posizioneInizialeScreen;
    Vec3& positionScreen = posizioneScreen;
    Vec3& deltaPositionScreen = deltaPosizioneScreen;
    Vec3& deltaPositionScreenSmooth = deltaPosizioneScreenSmooth;
    Vec3& deltaPositionScreenFramePrecedente = deltaPosizioneScreenFramePrecedente;
    Vec3& initialScreenTouchOffset = offsetToccoInizialeScreen;

    bool& objectPressed = oggettoPremuto;
    bool& isDestroyed = isDistrutto;
    bool& valueIsOnObjectDaSettare = valoreIsOnObjectDaSettare;
    float& touchTime = tempoTocco;
    double& startTouchTime = tempoInizioTocco;
    double& endTouchTime = tempoFineTocco;

    Ref<RTouchable> GetTouchable() const { return manager; }
    // The cast is unchecked. It holds for taps made by RTouchable::NuovaIstanzaTap, which makes
    // them as TapInstance; an empty pointer stays empty.
    TapInstanceRef GetTapInstance() const { return std::static_pointer_cast<TapInstance>(GetIstanzaTap()); }
    void Destroy() { Distruggi(); }
    void Cancel() { Cancella(); }
    // Replaces the framework's rule so that the owner's dontRequirePressesToBeOnObject is taken
    // into account.
    void CheckIsOnObject() override;
};
using RTouchRef = std::shared_ptr<RTouch>;

// Inside this namespace the plain name means this class and hides the framework's, hence the
// leading colons on the base.
class Gesture : public ::Gesture {
public:
    Gesture(RTouchable& owner, RTouchRef touch1, RTouchRef touch2);
    Gesture(const Gesture&) = delete;

    Ref<RTouchable> manager;
    // Kept as RTouchRef beside what the base holds, so the fingers can be read under their English
    // names. The pointers share ownership, so both records live at least as long as the gesture
    // refers to them.
    RTouchRef touch_1, touch_2;
    Ref<Object>& ownerObject = oggetto;
    Vec3& deltaPositionScreen = deltaPosizioneScreen;
    Vec3& deltaPositionWorld = deltaPosizioneWorld;

    Ref<RTouchable> GetTouchable() const { return manager; }
    void Destroy() { Distruggi(); }
    void Cancel() { Cancella(); }
};
using GestureRef = std::shared_ptr<Gesture>;

using TouchEvent = Event<RTouchRef>;
using GestureEvent = Event<GestureRef>;
using TouchEvents = FingerEvents<RTouch>;
using GestureEvents = PairEvents<Gesture>;

} // namespace Ostrevan::HalvexShared

// These stand outside the namespace because a specialisation has to be declared in a scope that
// encloses its template.
template <> struct FieldCodec<Ostrevan::HalvexShared::RTouchRef>
    : MadeByFingers<Ostrevan::HalvexShared::RTouch> {};
template <> struct FieldCodec<Ostrevan::HalvexShared::GestureRef>
    : MadeByFingers<Ostrevan::HalvexShared::Gesture> {};
