/*
 * Turns touches into spring forces on a 2D or 3D body. OnPress creates a spring for the finger,
 * OnKeep moves its target, OnPhysicsStep pulls the body towards all targets, and OnRelease removes
 * the spring and throws the body once none is left. The springs in listaVincoli are the shared
 * state: while there are any, the body has the damping for being held, and the damping read in
 * OnStarted comes back when the last one goes.
 */
#include "framework/touch/Draggable.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Body.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics/Physics.h"
#include "runtime/physics3d/Body3D.h"
#include "runtime/physics3d/Physics3D.h"

DESCRIBE(Draggable, Component) {
    FIELDS(dimensione, modalita, usaPianoOrthographic);
    FIELDS(layerMaskCollider, distanzaRaycast, bloccaRaycastSuCertiLayerMask, layerMaskBloccaRaycast);
    FIELDS(limitaDistanzaMassimaVincolo, opzioniDistanzaMassima, centerOfMass, usaOffset);
    FIELDS(vincoliMassimiSuOggetto, ignoraKinematic, potenza, forzaMassimaPerVincolo, tipoForza, tipoForza2D);
    FIELDS(opzioniCorpoPreso, modificatorePotenzaThrow, eventoOnBeginDrag, eventoOnEndDrag);
    MAY_BE_NONE(telecamera);
    OPERATIONS(OnPress, OnKeep, OnRelease, DistruggiTuttiVincoli);
}

// ---- The body ----

void Draggable::OnStarted() {
    if (!telecamera) telecamera = Camera::Main();
    corpo2D_ = object.Get<Body>();
    if (!corpo2D_) corpo3D_ = object.Get<Body3D>();
    if (!corpo2D_ && !corpo3D_)
        return PlatformLog(LogLevel::Error, "DRAGGABLE: " + object.name + " has no rigid body");
    dimensione = corpo2D_ ? Dimensioni::Dimensione2D : Dimensioni::Dimensione3D;
    // Read once, here: a release restores these values, even if other code has changed the damping
    // since.
    opzioniCorpoIniziali = corpo2D_ ? OpzioniCorpo::Di(*corpo2D_) : OpzioniCorpo::Di(*corpo3D_);
    SeguiTelecamera();
}

Draggable::OpzioniCorpo Draggable::OpzioniCorpo::Di(const Body& corpo) {
    return {corpo.drag, corpo.angularDrag};
}
Draggable::OpzioniCorpo Draggable::OpzioniCorpo::Di(const Body3D& corpo) {
    return {corpo.drag, corpo.angularDrag};
}

void Draggable::ApplicaOpzioniCorpo(OpzioniCorpo opzioni) {
    const auto applica = [&](auto& corpo) {
        corpo.drag = opzioni.drag;
        corpo.angularDrag = opzioni.angularDrag;
    };
    if (corpo2D_) applica(*corpo2D_);
    if (corpo3D_) applica(*corpo3D_);
}

bool Draggable::IsAfferrabile() const {
    if (!corpo2D_ && !corpo3D_) return false;
    return !ignoraKinematic || (corpo2D_ ? corpo2D_->kind : corpo3D_->kind) != BodyKind::Kinematic;
}

std::optional<Vec3> Draggable::Colpisci(const Ray& raggio, LayerMask layers) const {
    if (Is3D()) {
        const RayHit3D hit = physics3D->Ray(raggio.origin, raggio.direction, distanzaRaycast, layers);
        return hit ? std::optional(hit.point) : std::nullopt;
    }
    // In 2D the distance is worked out along the ray to the depth of the first collider's object:
    // from z = -10 to an object at z = 1, looking straight ahead, it is 11, which a
    // distanzaRaycast of 5 rejects.
    const Found<Collider*> hits = physics->Under(raggio.origin, raggio.direction, layers);
    if (hits.empty()) return {};
    const float distanza = (hits[0]->object.Position().z - raggio.origin.z) / raggio.direction.z;
    if (distanza > distanzaRaycast) return {};
    return Vec3(raggio.At(distanza).xy());
}

void Draggable::Tira(Vec3 forza, Vec3 anchor) {
    const auto tira = [&](auto& corpo, auto quanto, auto dove, bool isImpulso) {
        // Only both flags together drop the point of application, and with it the torque. With
        // centerOfMass alone the force acts at the object's position, which can still turn a body
        // whose centre of mass lies elsewhere.
        if (centerOfMass && usaOffset)
            isImpulso ? corpo.Kick(quanto) : corpo.Push(quanto);
        else
            isImpulso ? corpo.KickAt(quanto, dove) : corpo.PushAt(quanto, dove);
    };
    if (corpo2D_) tira(*corpo2D_, forza.xy(), anchor.xy(), tipoForza2D == TipoForza2D::Impulse);
    if (!corpo3D_) return;
    using enum TipoForza;
    // Multiplying by the mass cancels the division in the physics: a pull of 10 on a mass of 2
    // becomes a force of 20 and accelerates it by 10, as it would any other mass.
    const float massa = tipoForza == Acceleration || tipoForza == VelocityChange ? corpo3D_->mass : 1;
    tira(*corpo3D_, forza * massa, anchor, tipoForza == Impulse || tipoForza == VelocityChange);
}

void Draggable::Lancia() {
    if (corpo2D_) corpo2D_->velocity *= modificatorePotenzaThrow;
    if (corpo3D_) corpo3D_->velocity *= modificatorePotenzaThrow;
}

// ---- Fingers ----

void Draggable::OnPress(ToccoRef tocco) {
    // Comes first, because the spring of a cancelled finger would still count towards the maximum
    // and would make this press look like a second finger, with no begin event.
    LasciaTocchiFiniti();
    if (!IsActive() || !telecamera || !IsAfferrabile() || numeroVincoli() >= vincoliMassimiSuOggetto) return;
    if (listaVincoli.empty()) {
        ApplicaOpzioniCorpo(opzioniCorpoPreso);
        // Listeners run before the spring exists, so numeroVincoli() is still 0 for them.
        eventoOnBeginDrag.Invoke(tocco);
    }
    CreaVincolo(tocco);
}

void Draggable::OnKeep(ToccoRef tocco) {
    // A finger that OnPress turned away has no spring and is ignored here.
    Vincolo* vincolo = TrovaVincoloConToccoAssociato(tocco);
    if (!vincolo || !telecamera) return;
    Ray raggio = RaggioDelTocco(*tocco);
    if (usaPianoOrthographic) {
        const auto& [normale, distanza] = vincolo->pianoOrthographic;
        const float verso = Dot(raggio.direction, normale);
        // Where the ray meets the plane. With normal (0, 0, -1) and distanza 0, a ray from z = -10
        // along +z gives (-10 - 0) / -1 = 10. A ray parallel to the plane gets 0, its own origin,
        // instead of a division by almost nothing.
        const float t = std::abs(verso) < 1e-6f ? 0 : (-Dot(raggio.origin, normale) - distanza) / verso;
        distanzaDallOggettoNonProiettatoSulNearClipPlane = t;
        // From here the ray runs straight along the view axis from the near plane, so under a
        // perspective camera too a fixed distance along it means a fixed depth.
        raggio = {PuntoProiettatoSulPianoDellaCamera(raggio.At(t)), telecamera->object.Forward()};
    }
    // The body has moved since the last touch update, and SetPosizione measures its limit from the
    // anchor. The physics steps in between go on with this value.
    vincolo->anchor = Anchor(*vincolo);
    if (IsCameraPlaneMode()) return vincolo->SetPosizione(raggio.At(distanzaDallOggetto));
    // A blocked ray, like one that hits nothing, keeps the old target, and the spring goes on
    // pulling there.
    if (bloccaRaycastSuCertiLayerMask && Colpisci(raggio, layerMaskBloccaRaycast)) return;
    if (const auto punto = Colpisci(raggio, layerMaskCollider)) vincolo->SetPosizione(*punto);
}

void Draggable::OnRelease(ToccoRef tocco) {
    // Without this, releasing a finger that never grabbed could end somebody else's drag.
    if (!TrovaVincoloConToccoAssociato(tocco)) return;
    DistruggiVincolo(tocco);
    // The spring of a cancelled finger would otherwise keep the list filled and hold back the
    // throw and the event.
    LasciaTocchiFiniti();
    if (!listaVincoli.empty()) return;
    ApplicaOpzioniCorpo(opzioniCorpoIniziali);
    Lancia();
    // Last, so that listeners find the damping restored and the throw already in the velocity.
    eventoOnEndDrag.Invoke(tocco);
}

// One that code cancels ends without a release.
void Draggable::LasciaTocchiFiniti() {
    const auto isFinito = [](const Vincolo& vincolo) { return vincolo.tocco->tempoFineTocco > 0; };
    // The damping is restored only when this call removed the last spring. Testing for an empty
    // list alone would reset it at every physics step while nobody holds the body.
    if (std::erase_if(listaVincoli, isFinito) > 0 && listaVincoli.empty())
        ApplicaOpzioniCorpo(opzioniCorpoIniziali);
}

void Draggable::OnDisabled() {
    if (!listaVincoli.empty()) ApplicaOpzioniCorpo(opzioniCorpoIniziali);
    DistruggiTuttiVincoli();
}

// ---- Springs ----

Draggable::Vincolo& Draggable::CreaVincolo(const ToccoRef& tocco) {
    const Vec3 presa = tocco->posizioneWorld;
    Vincolo& vincolo = listaVincoli.emplace_back(Vincolo{.owner = this,
                                                         .tocco = tocco,
                                                         .fingerIdTocco = tocco->fingerId,
                                                         .posizione = presa,
                                                         .posizioneIniziale = object.PointToLocal(presa)});
    // Needs posizioneIniziale, so it follows the construction. When the middle is pulled, anchor
    // and target differ from the start: a box at x = 0 grabbed at x = 0.5 is pulled at once.
    vincolo.anchor = Anchor(vincolo);
    // Measured from where OnKeep's ray will start, the near plane with usaPianoOrthographic and
    // the ray's own origin without it; the two have to agree or the target jumps in depth.
    if (IsCameraPlaneMode()) distanzaDallOggetto = DistanzaDallOggettoAllaCamera(tocco, usaPianoOrthographic);
    if (usaPianoOrthographic) vincolo.pianoOrthographic = PianoPer(presa);
    return vincolo;
}

Draggable::Vincolo* Draggable::TrovaVincoloConToccoAssociato(const ToccoRef& tocco) {
    const auto vincolo = std::ranges::find(listaVincoli, tocco, &Vincolo::tocco);
    return vincolo == listaVincoli.end() ? nullptr : &*vincolo;
}

void Draggable::DistruggiVincolo(const ToccoRef& tocco) {
    // The predicate holds its own copy, because the argument may refer to a tocco inside the list,
    // whose elements move while others are erased.
    std::erase_if(listaVincoli, [tocco](const Vincolo& vincolo) { return vincolo.tocco == tocco; });
}

void Draggable::Vincolo::SetPosizione(Vec3 target) {
    posizione = target;
    if (!owner->limitaDistanzaMassimaVincolo) return;
    const auto& [massima, suUnPiano, asse] = owner->opzioniDistanzaMassima;
    posizione = MoveTowards(anchor, target, massima);
    if (!suUnPiano || !owner->IsTriggerColliderMode()) return;
    using RastelFramework::AzzeraAsse;
    // The limited point takes the excluded coordinate back from the target. From an anchor at the
    // origin, target (12, 5, 0) and limit 6.5 give (6, 2.5, 0), and with Y excluded (6, 5, 0).
    posizione = AzzeraAsse(posizione, asse) + (target - AzzeraAsse(target, asse));
}

void Draggable::OnPhysicsStep() {
    LasciaTocchiFiniti();
    // While nothing is held the remembered pose stays as it was, so the first step of a grab also
    // notices earlier camera movement.
    if (usaPianoOrthographic && !listaVincoli.empty()) SeguiTelecamera();
    for (Vincolo& vincolo : listaVincoli) {
        if (Is3D() && usaPianoOrthographic && telecameraMossa)
            vincolo.pianoOrthographic = PianoPer(vincolo.anchor);
        // A target 4 away with potenza 50 asks for 200, which the default maximum cuts to 100.
        // Each spring is cut by itself, so several fingers can pull harder than one.
        const Vec3 forza = (vincolo.posizione - vincolo.anchor) * potenza;
        Tira(ClampLength(forza, forzaMassimaPerVincolo), vincolo.anchor);
    }
}

Vec3 Draggable::Anchor(const Vincolo& vincolo) const {
    return TiraIlCentro() ? object.Position() : object.PointToWorld(vincolo.posizioneIniziale);
}

// ---- The camera ----

void Draggable::SeguiTelecamera() {
    if (!telecamera) return;
    const Vec3 posizione = telecamera->object.Position();
    const Quat rotazione = telecamera->object.Rotation();
    // For unit quaternions a dot product near 1 means the same rotation; this threshold lets about
    // 0.16 degrees pass as standing still.
    telecameraMossa = posizione != posizioneTelecamera_ || Dot(rotazione, rotazioneTelecamera_) <= 0.999999f;
    posizioneTelecamera_ = posizione;
    rotazioneTelecamera_ = rotazione;
}

Ray Draggable::RaggioDelTocco(const Tocco& tocco) const {
    return telecamera->ScreenRay(telecamera->ViewportToScreen(tocco.posizioneScreen).xy());
}

Draggable::Piano Draggable::PianoPer(Vec3 punto) const {
    const Vec3 normale = -telecamera->object.Forward();
    // Puts the point on the plane: for z = 5 and normal (0, 0, -1), distanza is 5, and -5 + 5 is
    // 0.
    return {normale, -Dot(normale, punto)};
}

float Draggable::DistanzaDallOggettoAllaCamera(const ToccoRef& tocco, bool usaPiano) const {
    const Vec3 da =
        usaPiano ? PuntoProiettatoSulPianoDellaCamera(tocco->posizioneWorld) : RaggioDelTocco(*tocco).origin;
    return Distance(da, TiraIlCentro() ? object.Position() : tocco->posizioneWorld);
}

Vec3 Draggable::PuntoProiettatoSulPianoDellaCamera(Vec3 punto) const {
    const Vec3 avanti = telecamera->object.Forward();
    // Moves by the near distance minus the point's present depth: with the camera at z = -10
    // looking along +z and nearest 1, a point at z = 0 moves by 1 - 10 = -9.
    return punto + avanti * (telecamera->nearest - Dot(punto - telecamera->object.Position(), avanti));
}
