// One finger as a Touchable follows it. Games get it with every event and may keep it for as long as they
// like; after the finger's end it holds its last values.
//
//   void Token::OnDrag(ToccoRef tocco) {
//       object.SetPosition(Camera::Main()->ScreenToWorld(tocco->posizionePixel).xy());
//   }
//
// Three measures: pixels; the view of the Touchable's camera, where "Screen" values go from 0 to 1; and the
// world, where the finger moves only as long as it is over the object.
#pragma once

#include "framework/touch/TouchEvents.h"
#include "runtime/physics3d/Physics3D.h"

struct Ray;
class Touchable;
class Tocco;
// Equal only to the same finger's.
using ToccoRef = std::shared_ptr<Tocco>;

using EventoTocco = Event<ToccoRef>;

// A tap that waits for a second one.
class IstanzaTap {
public:
    IstanzaTap(Touchable& scriptTouchable, Vec2 posizione);
    virtual ~IstanzaTap() = default;

    Ref<Touchable> scriptManager;
    Vec2 posizioneScreen;
    float tempoVita = 0;

    // Grows older, and leaves when it has waited long enough.
    void Update();
};
using IstanzaTapRef = std::shared_ptr<IstanzaTap>;

class Tocco {
public:
    enum class TipoTocco { Touch, Mouse, Virtuale };

    Tocco() = default;
    // For Touchable::CreaTocco, which starts it at once.
    Tocco(Touchable& owner, int id, TipoTocco tipo, Vec3 posizioneVirtualePixel);
    virtual ~Tocco() = default;

    int fingerId = 0;
    TipoTocco tipoTocco = TipoTocco::Touch;
    Ref<Touchable> manager;
    Ref<Object> oggetto, transformOggetto; // the manager's

    // Now, at the start, and the change in the last update; "smooth" is the mean of the last two changes.
    // The offset leads from the finger to the middle of the object, as it was at the start.
    Vec3 posizioneInizialeWorld, posizioneWorld;
    Vec3 deltaPosizioneWorld, deltaPosizioneWorldSmooth, deltaPosizioneWorldFramePrecedente;
    Vec3 offsetToccoInizialeWorld;
    RayHit3D informazioniRaycast; // the last hit on a 3D object
    std::array<RayHit, 1> hits2D; // and on a 2D one
    Vec3 posizioneInizialeScreen, posizioneScreen;
    Vec3 deltaPosizioneScreen, deltaPosizioneScreenSmooth, deltaPosizioneScreenFramePrecedente;
    Vec3 offsetToccoInizialeScreen;
    Vec3 posizioneInizialePixel, posizionePixel;
    Vec3 posizioneVirtuale; // of a scripted finger, in pixels and depth

    bool isOnObject = false;
    // It landed on the object, or slid onto it where that counts as a press.
    bool oggettoPremuto = false;
    bool hasDragged = false, hasLongPressed = false;
    bool isDistrutto = false; // lifted
    // Taken away: nobody has let go, even if the release comes, as it does when the system took it.
    bool isCancellato = false;
    bool inizializziato = false;
    bool valoreIsOnObjectDaSettare = false; // what the last hit test found
    // In seconds of unscaled time.
    float tempoTocco = 0;
    double tempoInizioTocco = 0, tempoFineTocco = 0;
    // The length of its way, corners included.
    float distanzaPercorsaWorld = 0, distanzaPercorsaScreen = 0;
    Vec3 direzioneSwipeScreen, direzioneSwipeWorld;

    Ref<Touchable> GetTouchable() const { return manager; }
    // Over the interface, which covers what lies in the world. Scripted fingers never are.
    bool IsOverUI() const;
    bool isOverUI() const { return IsOverUI(); }
    float VelocitaMediaScreen() const { return tempoTocco > 0 ? distanzaPercorsaScreen / tempoTocco : 0; }
    float VelocitaMediaWorld() const { return tempoTocco > 0 ? distanzaPercorsaWorld / tempoTocco : 0; }
    // Moves a scripted finger: to a pixel, or to where the camera sees a place in the world.
    void SetPosizioneVirtuale(Vec3 posizione, bool usaPosizioneWorld);

    // ---- Where it is: at `posizionePixel` (the cache), or looked up anew ----
    Vec3 GetPixelPosition() const;
    Vec3 GetScreenPosition(bool usaPosizionePixelInCache) const;
    // The hit test. Off the object it gives `posizioneWorld`.
    Vec3 GetWorldPosition(bool usaPosizionePixelInCache, bool controllaSeIsOnObject);
    void SetIsOnObjectInCache(bool valore) { valoreIsOnObjectDaSettare = valore; }
    virtual void CheckIsOnObject() { SetIsOnObject(valoreIsOnObjectDaSettare); }
    // Raises onEnter or onExit on a change.
    void SetIsOnObject(bool valore);

    // ---- Its life, as its Touchable runs it. To end a finger, ask the Touchable. ----
    void Start();
    void Update(float tempo); // that has passed
    void Distruggi();
    void Cancella();
    // The earlier tap that makes this one a double tap, or none.
    IstanzaTapRef GetIstanzaTap() const;
    bool CheckDoubleTap() const { return GetIstanzaTap() != nullptr; }

    void OnPress() { Chiama(FingerEvent::Press, "onPress"); }
    void OnEnter();
    void OnKeep() { Chiama(FingerEvent::Keep, "onKeep"); }
    void OnExit() { Chiama(FingerEvent::Exit, "onExit"); }
    void OnRelease() { Chiama(FingerEvent::Release, "onRelease"); }
    void OnBeginDrag() { Chiama(FingerEvent::BeginDrag, "onBeginDrag"); }
    void OnDrag() { Chiama(FingerEvent::Drag, "onDrag"); }
    void OnTap() { Chiama(FingerEvent::Tap, "onTap"); }
    void OnLongPress() { Chiama(FingerEvent::LongPress, "onLongPress"); }
    void OnSwipe() { Chiama(FingerEvent::Swipe, "onSwipe"); }
    void OnDoubleTap() { Chiama(FingerEvent::DoubleTap, "onDoubleTap"); }
    void OnCancel() { Chiama(FingerEvent::Cancel, "onCancel"); }

private:
    friend class Touchable;
    template <class> friend class Recycler;

    std::optional<Vec3> Colpisci2D(const Ray& ray);
    std::optional<Vec3> Colpisci3D(const Ray& ray);
    void Rilascia();
    void Chiama(FingerEvent evento, std::string_view nome);

    std::weak_ptr<Tocco> self_;
    bool finito_ = false; // its Touchable has let it go, which any listener may bring about
};
ENUM_NAMES(Tocco::TipoTocco, Touch, Mouse, Virtuale)

template <> struct FieldCodec<ToccoRef> : MadeByFingers<Tocco> {};
