// Lets fingers touch a thing of the game's world: a piece, a cell, a whole area. It needs a collider, and to
// know the layers that fingers reach.
//
//   BoxCollider: {size: [2, 2]}
//   Touchable:
//     layerMask: [Default]
//     eventiTocco: {onTap: TrisController.PressPlace(4), onDrag: Token.OnDrag}
//
//   touchable->eventiTocco.onPress.Add({this, &Token::OnPress});   // void Token::OnPress(ToccoRef tocco)
//
// Code can listen to onPress, onEnter, onKeep and onExit at any time. All other events happen only if the
// content listens too. Everything runs on unscaled time, so touches work while the game stands still.
#pragma once

#include "framework/touch/Gesture.h"
#include "framework/touch/Tocco.h"
#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"
#include "runtime/object/World.h"

class Camera;

struct EventiTocco {
    EventoTocco onPress;   // a finger lands on the object
    EventoTocco onEnter;   // comes onto it, by landing or sliding
    EventoTocco onKeep;    // each update of each finger, wherever it is
    EventoTocco onExit;    // slides off it
    EventoTocco onRelease; // a finger that pressed is lifted
    EventoTocco onBeginDrag, onDrag;
    EventoTocco onTap, onLongPress, onSwipe;
    EventoTocco onDoubleTap; // in place of the second tap
    EventoTocco onCancel;
};
RECORD_FIELDS(EventiTocco, onPress, onEnter, onKeep, onExit, onRelease, onBeginDrag, onDrag, onTap,
              onLongPress, onSwipe, onDoubleTap, onCancel)

struct EventiGesture {
    EventoGesture onGestureBegin, onGestureKeep;
    EventoGesture onPinchBegin, onPinchChanged, onPanBegin, onPanChanged, onRotateBegin, onRotateChanged;
    EventoGesture onGestureEnd, onGestureCancel;
};
RECORD_FIELDS(EventiGesture, onGestureBegin, onGestureKeep, onPinchBegin, onPinchChanged, onPanBegin,
              onPanChanged, onRotateBegin, onRotateChanged, onGestureEnd, onGestureCancel)

// A tap that waits for a second one.
struct IstanzaTap {
    Vec2 posizioneScreen;
    float tempoVita = 0;
};

class Touchable : public Component {
public:
    Ref<Camera> telecamera; // none: the main one
    LayerMask layerMask;    // what fingers can hit, this object or something in front of it
    float lunghezzaRaycast = 100;
    int tocchiMassimiConsentiti = 2;                  // fingers that it follows, wherever they are
    int tocchiMassimiConsentitiSuQuestoTouchable = 2; // no new one comes while so many are on the object
    bool onEnterContaComePremuto = false;             // sliding onto the object presses it
    bool onPressNonChiamaOnEnter = false;
    bool canPassThroughUI = false; // 3D objects can be touched through the interface
    bool runOnFixedUpdate = false; // follows its fingers in the steps of the physics
    bool permettiSoloTocchiVirtuali = false;

    // Distances are parts of the view, times seconds.
    float sogliaDistanzaDrag = 0.01f;
    float sogliaTempoTap = 0.26f;
    float sogliaTempoLongPress = 0.5f;
    float sogliaTempoSwipe = 0.3f, sogliaDistanzaSwipe = 0.03f, sogliaVelocitaSwipe = 0.2f;
    float sogliaTempoDoubleTap = 0.5f, sogliaDistanzaDoubleTap = 0.03f;
    bool permettiSoloUnGestureAllaVolta = false;
    float sogliaDistanzaPinch = 0.03f, sogliaDistanzaPan = 0.02f;
    float sogliaDistanzaTocchiPan = 1; // no pan begins once the fingers' distance has changed so much
    float sogliaRotazione = 4;         // degrees
    bool debug_log = false;            // logs every event

    EventiTocco eventiTocco;
    EventiGesture eventiGestures;

    // ---- What is going on ----
    std::vector<ToccoRef> listaTocchi; // the oldest first
    std::vector<GestureRef> listaGestures;
    GestureRef gestureAttiva; // the latest one, also after its end
    std::vector<IstanzaTap> listaIstanzeTap;
    float deltaTime = 0;

    int numeroTocchi() const; // on the object
    int numeroGestures() const { return int(listaGestures.size()); }
    ToccoRef TrovaToccoConFingerId(int fingerId) const;

    // Both end a finger: as if lifted, or without any of a lifted finger's events.
    void DistruggiTocco(ToccoRef tocco);
    void CancellaTocco(ToccoRef tocco);
    void DistruggiTuttiTocchi();
    void CancellaTuttiTocchi();

    // Begins to follow a finger; none where the object takes no more.
    ToccoRef CreaTocco(int fingerId, Tocco::TipoTocco tipoTocco, Vec3 posizioneVirtualeIniziale = {});
    // A scripted one, at a pixel or where the camera sees a place in the world.
    ToccoRef CreaToccoVirtuale(Vec3 posizione, bool usaPosizioneWorld);
    int TrovaFingerIdPerToccoVirtuale() const;

    void DistruggiGesture();
    void CancellaGesture();

    // The first solid body that a ray meets, with where it does. The physics of such bodies fills it in.
    using RaggioSolido = Callback<Object*(Vec3 origin, Vec3 direction, float length, LayerMask layers,
                                          InformazioniRaycast& hit)>;
    static inline PerWorld<RaggioSolido> raggioSolido;

    // All that are switched on, in the order in which they were.
    static const std::vector<Ref<Touchable>>& Attivi();

    void PrendiReference();
    void OnEnabled() override;
    void OnStarted() override { PrendiReference(); }
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDisabled() override;

private:
    enum class Chiamata { Sempre, SeCablato };

    void Segui();
    void SeguiSchermo();
    void Inizia(const ToccoRef& tocco);
    void Aggiorna(const ToccoRef& tocco);
    bool Misura(Tocco& tocco);
    void ApplicaIsOnObject(const ToccoRef& tocco, bool colpito);
    std::optional<Vec3> Colpisci(Tocco& tocco);
    void Rilascia(const ToccoRef& tocco);
    void Dimentica(const ToccoRef& tocco);
    template <class F> void PerOgniTocco(F&& visita);

    void CreaGesture();
    void AggiornaGesture();
    void FinisciGesture(EventoGesture& evento, std::string_view nome);

    template <class T> void Chiama(Event<T>& evento, const T& argomento, std::string_view nome,
                                   Chiamata quando = Chiamata::SeCablato);
    void DebugPrint(std::string_view testo) const;

    // Records are used again as soon as nobody else holds them.
    std::vector<ToccoRef> tocchiCreati_;
    std::vector<GestureRef> gestureCreate_;
    std::vector<ToccoRef> giro_;
    bool hasWarned_ = false;
};
