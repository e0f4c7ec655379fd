// Lets fingers grab a 2D or 3D body and pull it on springs: several can turn it, and a quick release throws
// it.
//
//   Body: {gravityScale: 0}
//   BoxCollider: {}
//   Draggable: {eventoOnEndDrag: Bag.Throw}
//   Touchable:
//     layerMask: [Default]
//     eventiTocco: {onPress: Draggable.OnPress, onKeep: Draggable.OnKeep, onRelease: Draggable.OnRelease}
//
// Touchable::CancellaTocco lets go without a throw and without `eventoOnEndDrag`; when the system takes a
// finger away, both come all the same, with `isCancellato`.
#pragma once

#include "framework/hub/Objects.h"
#include "framework/hub/Scalars.h"
#include "framework/touch/Tocco.h"
#include "runtime/draw/Camera.h"

class Body;
class Body3D;

class Draggable : public Component {
public:
    // Where a finger pulls to: as far from the camera as it grabbed, or where its ray hits a surface.
    enum class Modalita { CameraPlane, TriggerCollider };
    // The last two are the first two without regard to the mass.
    enum class TipoForza { Force, Impulse, Acceleration, VelocityChange };
    enum class TipoForza2D { Force, Impulse };

    struct OpzioniCorpo {
        float drag = 0, angularDrag = 0;

        static OpzioniCorpo Di(const Body& corpo);
        static OpzioniCorpo Di(const Body3D& corpo);
    };
    struct OpzioniDistanzaMassima {
        float distanzaMassimaVincolo = 10;
        // On a surface, the limit leaves one coordinate alone.
        bool distanzaMassimaCalcolataSuUnPiano = false;
        Asse asseDaEscluderePerIlCalcoloDellaDistanza = Asse::Y;
    };
    // The points p for which Dot(normale, p) + distanza is 0.
    struct Piano {
        Vec3 normale;
        float distanza = 0;
    };
    // One finger's spring, from `anchor` on the body to the target `posizione`.
    struct Vincolo {
        Draggable* owner = nullptr;
        ToccoRef tocco;
        int fingerIdTocco = 0;
        Vec3 posizione, anchor;
        Vec3 posizioneIniziale; // where it grabbed, in the object's own space
        Piano pianoOrthographic;

        // No farther from the anchor than the owner allows.
        void SetPosizione(Vec3 target);
    };

    Dimensioni dimensione = Dimensioni::Dimensione3D; // the body found at the start decides
    Modalita modalita = Modalita::CameraPlane;
    Ref<Camera> telecamera;           // none: the main one
    bool usaPianoOrthographic = true; // targets move in a plane that faces the camera

    // The surfaces of `TriggerCollider`, and those over which the target stays where it was.
    LayerMask layerMaskCollider;
    float distanzaRaycast = 100;
    bool bloccaRaycastSuCertiLayerMask = false;
    LayerMask layerMaskBloccaRaycast;

    bool limitaDistanzaMassimaVincolo = false;
    OpzioniDistanzaMassima opzioniDistanzaMassima;
    // Pulls the object's middle to the finger; with `usaOffset` the grabbed point, but without torque.
    bool centerOfMass = false, usaOffset = false;
    int vincoliMassimiSuOggetto = 5;
    bool ignoraKinematic = false;

    float potenza = 50; // force for each unit of distance
    float forzaMassimaPerVincolo = 100;
    TipoForza tipoForza = TipoForza::Force;
    TipoForza2D tipoForza2D = TipoForza2D::Force;
    OpzioniCorpo opzioniCorpoPreso = {5, 10}; // damping while it is held
    float modificatorePotenzaThrow = 1;       // multiplies the velocity when the last finger lets go

    EventoTocco eventoOnBeginDrag, eventoOnEndDrag; // the first finger grabs; the last lets go

    // ---- What is going on ----
    std::vector<Vincolo> listaVincoli;
    OpzioniCorpo opzioniCorpoIniziali;
    float distanzaDallOggetto = 0, distanzaDallOggettoNonProiettatoSulNearClipPlane = 0;
    bool telecameraMossa = false; // since the last physics step
    int numeroVincoli() const { return int(listaVincoli.size()); }

    void OnPress(ToccoRef tocco);
    void OnKeep(ToccoRef tocco);
    void OnRelease(ToccoRef tocco);

    // These raise no event and leave the damping alone. What they give is good until the list changes.
    Vincolo& CreaVincolo(const ToccoRef& tocco);
    Vincolo* TrovaVincoloConToccoAssociato(const ToccoRef& tocco);
    void DistruggiVincolo(const ToccoRef& tocco);
    void DistruggiTuttiVincoli() { listaVincoli.clear(); }

    void ApplicaOpzioniCorpo(OpzioniCorpo opzioni);
    float DistanzaDallOggettoAllaCamera(const ToccoRef& tocco, bool usaPiano) const;
    // Moved along the view axis onto the near clip plane.
    Vec3 PuntoProiettatoSulPianoDellaCamera(Vec3 punto) const;

    bool IsTriggerColliderMode() const { return modalita == Modalita::TriggerCollider; }
    bool IsCameraPlaneMode() const { return modalita == Modalita::CameraPlane; }
    bool Is2D() const { return dimensione == Dimensioni::Dimensione2D; }
    bool Is3D() const { return dimensione == Dimensioni::Dimensione3D; }

    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnDisabled() override;

private:
    bool TiraIlCentro() const { return centerOfMass && !usaOffset; }
    Vec3 Anchor(const Vincolo& vincolo) const;
    Ray RaggioDelTocco(const Tocco& tocco) const;
    Piano PianoPer(Vec3 punto) const;
    void LasciaTocchiFiniti();
    void SeguiTelecamera();

    // All that depends on the kind of body, beside OnStarted and ApplicaOpzioniCorpo.
    bool IsAfferrabile() const;
    std::optional<Vec3> Colpisci(const Ray& raggio, LayerMask layers) const;
    void Tira(Vec3 forza, Vec3 anchor);
    void Lancia();

    Ref<Body> corpo2D_;
    Ref<Body3D> corpo3D_; // only without a 2D one
    Vec3 posizioneTelecamera_;
    Quat rotazioneTelecamera_;
};
ENUM_NAMES(Draggable::Modalita, CameraPlane, TriggerCollider)
ENUM_NAMES(Draggable::TipoForza, Force, Impulse, Acceleration, VelocityChange)
ENUM_NAMES(Draggable::TipoForza2D, Force, Impulse)
RECORD_FIELDS(Draggable::OpzioniCorpo, drag, angularDrag)
RECORD_FIELDS(Draggable::OpzioniDistanzaMassima, distanzaMassimaVincolo, distanzaMassimaCalcolataSuUnPiano,
              asseDaEscluderePerIlCalcoloDellaDistanza)
