// Lets fingers touch a thing of the game's world: a piece, a cell, a whole area. It needs a 2D or 3D
// collider, and to know the layers that fingers reach.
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
#include "framework/touch/Recycler.h"
#include "framework/touch/Tocco.h"
#include "runtime/object/Component.h"
#include "runtime/object/Layers.h"
#include "runtime/object/World.h"

class Camera;
class Pointers;

using EventiTocco = FingerEvents<Tocco>;
using EventiGesture = PairEvents<Gesture>;

class Touchable : public Component {
public:
    Ref<Camera> telecamera; // none: the main one
    LayerMask layerMask;    // what fingers can hit, this object or something in front of it
    float lunghezzaRaycast = 100;
    // Everybody's hands lie around it: it follows as many fingers as there are, without the limits below.
    bool condiviso = false;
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
    std::vector<IstanzaTapRef> listaIstanzeTap;
    float deltaTime = 0;
    // What PrendiReference finds.
    Ref<Object> myTrans;
    bool is2dCollider = false;
    Pointers* eventSystem = nullptr;

    int numeroTocchi() const; // on the object
    int numeroGestures() const { return int(listaGestures.size()); }
    ToccoRef TrovaToccoConFingerId(int fingerId) const;

    // Both end a finger: as if lifted, or without any of a lifted finger's events.
    void DistruggiTocco(ToccoRef tocco);
    void CancellaTocco(ToccoRef tocco);
    void DistruggiTuttiTocchi();
    void CancellaTuttiTocchi();

    // Until this finger ends, the object belongs to it, and nothing is heard of any other.
    void Tieni(int fingerId) { fingerCheTiene_ = fingerId; }
    // Begins to follow a finger; none where the object takes no more.
    ToccoRef CreaTocco(int fingerId, Tocco::TipoTocco tipoTocco, Vec3 posizioneVirtualeIniziale = {});
    // A scripted one, at a pixel or where the camera sees a place in the world.
    ToccoRef CreaToccoVirtuale(Vec3 posizione, bool usaPosizioneWorld);
    int TrovaFingerIdPerToccoVirtuale() const;

    void CreaGesture(ToccoRef tocco_1, ToccoRef tocco_2);
    void DistruggiGesture() { FinisciGesture(&Gesture::Distruggi); }
    void CancellaGesture() { FinisciGesture(&Gesture::Cancella); }
    void CreaIstanzaTap(IstanzaTapRef tap) { listaIstanzeTap.push_back(std::move(tap)); }
    void DistruggiIstanzaTap(const IstanzaTap* tap);

    bool CheckMouseInput() const;
    void DebugPrint(std::string_view testo) const;

    // All that are switched on, in the order in which they were.
    static const std::vector<Ref<Touchable>>& Attivi();

    void PrendiReference();
    void OnEnabled() override;
    void OnStarted() override { PrendiReference(); }
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDisabled() override;

protected:
    // One poll: the updates of what lies there, and then the fingers that went and came.
    void Segui();
    void AggiornaTocchi();

    // What a face of this engine chooses: its records, and the events that hand them over.
    virtual ToccoRef NuovoTocco(int fingerId, Tocco::TipoTocco tipo, Vec3 posizioneVirtuale);
    virtual GestureRef NuovaGesture(ToccoRef tocco_1, ToccoRef tocco_2);
    virtual IstanzaTapRef NuovaIstanzaTap(Vec2 posizione);
    virtual void Chiama(FingerEvent evento, const ToccoRef& tocco, std::string_view nome);
    virtual void Chiama(PairEvent evento, const GestureRef& gesture, std::string_view nome);
    virtual bool AspettaDoubleTap() const { return eventiTocco.onDoubleTap.WiredCount() > 0; }

    template <class Eventi, class Tipo, class Record>
    void Invoca(Eventi& eventi, Tipo tipo, const Record& record, std::string_view nome) {
        auto& evento = eventi[tipo];
        if (IsForAnyListener(tipo) || evento.WiredCount() > 0)
            evento.Invoke(record);
        else if (evento.AddedCount() > 0)
            AvvisaNonCablato(nome);
    }

private:
    friend class Tocco;
    friend class Gesture;

    void SeguiSchermo();
    void FinisciTocco(const ToccoRef& tocco, void (Tocco::*fine)());
    void FinisciGesture(void (Gesture::*fine)());
    template <class F> void PerOgniTocco(F&& visita);
    void AvvisaNonCablato(std::string_view nome);

    Recycler<Tocco> tocchi_;
    Recycler<Gesture> gestures_;
    Recycler<IstanzaTap> istanzeTap_;
    std::vector<ToccoRef> giro_;
    std::optional<int> fingerCheTiene_;
    int spegnimenti_ = 0; // how often it was switched off
    bool hasWarned_ = false;
};
