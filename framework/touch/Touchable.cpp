#include "framework/touch/Touchable.h"

#include "runtime/draw/Camera.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"
#include "runtime/physics/Physics.h"

DESCRIBE(Touchable, Component) {
    FIELDS(telecamera, layerMask, lunghezzaRaycast, tocchiMassimiConsentiti,
           tocchiMassimiConsentitiSuQuestoTouchable, onEnterContaComePremuto, onPressNonChiamaOnEnter,
           canPassThroughUI, runOnFixedUpdate, permettiSoloTocchiVirtuali, sogliaDistanzaDrag, sogliaTempoTap,
           sogliaTempoLongPress, sogliaTempoSwipe, sogliaDistanzaSwipe, sogliaVelocitaSwipe,
           sogliaTempoDoubleTap, sogliaDistanzaDoubleTap, permettiSoloUnGestureAllaVolta, sogliaDistanzaPinch,
           sogliaDistanzaPan, sogliaDistanzaTocchiPan, sogliaRotazione, debug_log, eventiTocco,
           eventiGestures);
    OPERATIONS(DistruggiTuttiTocchi, CancellaTuttiTocchi);
    type.WarnsOf<[](const Touchable& touchable) {
        return touchable.layerMask.IsEmpty() ? "without a layerMask no finger finds it" : "";
    }>();
}

static PerWorld<std::vector<Ref<Touchable>>> attivi;

// A fresh record that nobody else holds.
template <class T> static std::shared_ptr<T> Nuovo(std::vector<std::shared_ptr<T>>& creati) {
    for (const std::shared_ptr<T>& vecchio : creati) {
        if (vecchio.use_count() > 1) continue;
        *vecchio = T();
        return vecchio;
    }
    return creati.emplace_back(std::make_shared<T>());
}

// ---- Life ----

const std::vector<Ref<Touchable>>& Touchable::Attivi() { return attivi; }

void Touchable::PrendiReference() {
    if (!telecamera) telecamera = Camera::Main();
}

void Touchable::OnEnabled() { attivi->push_back(*this); }

void Touchable::OnDisabled() {
    std::erase(*attivi, Ref<Touchable>(*this));
    CancellaTuttiTocchi();
    CancellaGesture();
    listaIstanzeTap.clear();
}

void Touchable::OnFrame() {
    if (!runOnFixedUpdate) Segui();
}
void Touchable::OnPhysicsStep() {
    if (runOnFixedUpdate) Segui();
}

// ---- Following fingers ----

// Listeners may end and begin fingers meanwhile: those that have ended are left out, and new ones wait for
// the next round.
template <class F> void Touchable::PerOgniTocco(F&& visita) {
    std::vector<ToccoRef> giro = std::move(giro_);
    giro.assign(listaTocchi.begin(), listaTocchi.end());
    for (const ToccoRef& tocco : giro)
        if (!tocco->finito) visita(tocco);
    giro.clear();
    giro_ = std::move(giro);
}

void Touchable::Segui() {
    PrendiReference();
    if (!telecamera) return;
    deltaTime = TheWorld().clock.unscaledDelta;
    SeguiSchermo();
    PerOgniTocco([&](const ToccoRef& tocco) { Aggiorna(tocco); });
    if (!listaGestures.empty()) AggiornaGesture();
    for (IstanzaTap& tap : listaIstanzeTap) tap.tempoVita += deltaTime;
    std::erase_if(listaIstanzeTap,
                  [&](const IstanzaTap& tap) { return tap.tempoVita > sogliaTempoDoubleTap; });
}

void Touchable::SeguiSchermo() {
    // Also those whose end nobody told, as when the game stood still, so that none stays for ever.
    PerOgniTocco([&](const ToccoRef& tocco) {
        if (tocco->tipoTocco == Tocco::TipoTocco::Virtuale) return;
        const Touch* touch = input->Find(tocco->fingerId);
        if (!touch || !touch->IsDown()) DistruggiTocco(tocco);
    });
    if (permettiSoloTocchiVirtuali) return;
    for (const Touch& touch : input->Touches())
        if (touch.phase == Touch::Phase::Began)
            CreaTocco(touch.finger, touch.IsMouse() ? Tocco::TipoTocco::Mouse : Tocco::TipoTocco::Touch);
}

ToccoRef Touchable::CreaTocco(int fingerId, Tocco::TipoTocco tipoTocco, Vec3 posizioneVirtualeIniziale) {
    if (!IsActive() || int(listaTocchi.size()) >= tocchiMassimiConsentiti ||
        numeroTocchi() >= tocchiMassimiConsentitiSuQuestoTouchable)
        return nullptr;
    DistruggiTocco(TrovaToccoConFingerId(fingerId));

    const ToccoRef tocco = Nuovo(tocchiCreati_);
    tocco->fingerId = fingerId;
    tocco->tipoTocco = tipoTocco;
    tocco->manager = *this;
    tocco->oggetto = object;
    tocco->posizioneVirtuale = posizioneVirtualeIniziale;
    Inizia(tocco);
    // Whoever heard of the press may have sent the finger away.
    if (tocco->finito) return nullptr;
    listaTocchi.push_back(tocco);
    if (listaTocchi.size() == 2) CreaGesture();
    return tocco;
}

void Touchable::Inizia(const ToccoRef& tocco) {
    tocco->tempoInizioTocco = TheWorld().clock.unscaledNow;
    const bool colpito = Misura(*tocco);
    tocco->posizioneInizialePixel = tocco->posizionePixel;
    tocco->posizioneInizialeWorld = tocco->posizioneWorld;
    tocco->posizioneInizialeScreen = tocco->posizioneScreen;
    const Vec3 place = object.Position();
    tocco->offsetToccoInizialeWorld = place - tocco->posizioneWorld;
    tocco->offsetToccoInizialeScreen =
        Vec3(telecamera->WorldToViewport(place).xy(), place.z) - tocco->posizioneScreen;
    ApplicaIsOnObject(tocco, colpito);
    if (tocco->isOnObject && !tocco->finito) {
        tocco->oggettoPremuto = true;
        Chiama(eventiTocco.onPress, tocco, "onPress", Chiamata::Sempre);
    }
    tocco->inizializzato = true;
}

void Touchable::Aggiorna(const ToccoRef& tocco) {
    const Vec3 worldBefore = tocco->posizioneWorld, screenBefore = tocco->posizioneScreen;
    const bool colpito = Misura(*tocco);

    tocco->deltaPosizioneWorldFramePrecedente = tocco->deltaPosizioneWorld;
    tocco->deltaPosizioneWorld = tocco->posizioneWorld - worldBefore;
    tocco->deltaPosizioneWorldSmooth =
        (tocco->deltaPosizioneWorld + tocco->deltaPosizioneWorldFramePrecedente) / 2;
    tocco->distanzaPercorsaWorld += tocco->deltaPosizioneWorld.Length();

    tocco->deltaPosizioneScreenFramePrecedente = tocco->deltaPosizioneScreen;
    tocco->deltaPosizioneScreen = tocco->posizioneScreen - screenBefore;
    tocco->deltaPosizioneScreenSmooth =
        (tocco->deltaPosizioneScreen + tocco->deltaPosizioneScreenFramePrecedente) / 2;
    tocco->distanzaPercorsaScreen += tocco->deltaPosizioneScreen.Length();

    ApplicaIsOnObject(tocco, colpito);
    tocco->tempoTocco += deltaTime;
    if (!tocco->finito) Chiama(eventiTocco.onKeep, tocco, "onKeep", Chiamata::Sempre);
    if (!tocco->oggettoPremuto || tocco->finito) return;

    if (!tocco->hasLongPressed && !tocco->hasDragged && tocco->tempoTocco >= sogliaTempoLongPress) {
        Chiama(eventiTocco.onLongPress, tocco, "onLongPress");
        tocco->hasLongPressed = true;
    }
    if (tocco->finito || tocco->deltaPosizioneScreen == Vec3() ||
        Distance(tocco->posizioneInizialeScreen, tocco->posizioneScreen) <= sogliaDistanzaDrag)
        return;
    if (!tocco->hasDragged) {
        Chiama(eventiTocco.onBeginDrag, tocco, "onBeginDrag");
        tocco->hasDragged = true;
    }
    if (!tocco->finito) Chiama(eventiTocco.onDrag, tocco, "onDrag");
}

// Takes in where the finger is. Gives whether it is on the object; off it, its place in the world stays.
bool Touchable::Misura(Tocco& tocco) {
    if (tocco.tipoTocco == Tocco::TipoTocco::Virtuale)
        tocco.posizionePixel = tocco.posizioneVirtuale;
    else if (const Touch* touch = input->Find(tocco.fingerId))
        tocco.posizionePixel = touch->point;
    const Vec3 screen = telecamera->ScreenToViewport(tocco.posizionePixel);
    tocco.posizioneScreen = {Clamp01(screen.x), Clamp01(screen.y), screen.z};
    const std::optional<Vec3> point = Colpisci(tocco);
    if (point) tocco.posizioneWorld = *point;
    return point.has_value();
}

// Where the finger meets the object; none where it misses it or meets something else in front of it.
std::optional<Vec3> Touchable::Colpisci(Tocco& tocco) {
    const Ray ray = telecamera->ScreenRay(tocco.posizionePixel.xy());
    const float depth = object.Position().z;
    const float distance = ray.direction.z == 0 ? -1 : (depth - ray.origin.z) / ray.direction.z;
    const Vec3 point = {ray.At(distance).xy(), depth};

    bool isFlat = false, isHit = false;
    for (const auto& component : object.Components()) {
        if (!component->Type().Is(TypeOf<Collider>())) continue;
        isFlat = true;
        isHit |= component->IsActive() && static_cast<Collider&>(*component).Contains(point.xy());
    }
    if (isFlat) {
        // Most objects are not under the finger, and need no look at all others.
        if (!isHit || distance < 0 || distance > lunghezzaRaycast) return {};
        const Found<Collider*> hits = physics->Under(ray.origin, ray.direction, layerMask);
        if (hits.empty() || &hits[0]->object != &object) return {};
        return point;
    }
    // Solid things are hidden by the interface, flat ones are not.
    if (!canPassThroughUI && tocco.isOverUI()) return {};
    InformazioniRaycast hit;
    if ((*raggioSolido)(ray.origin, ray.direction, lunghezzaRaycast, layerMask, hit) != &object) return {};
    tocco.informazioniRaycast = hit;
    return hit.point;
}

void Touchable::ApplicaIsOnObject(const ToccoRef& tocco, bool colpito) {
    if (colpito && !tocco->isOnObject && (tocco->inizializzato || !onPressNonChiamaOnEnter)) {
        if (onEnterContaComePremuto) tocco->oggettoPremuto = true;
        Chiama(eventiTocco.onEnter, tocco, "onEnter", Chiamata::Sempre);
    }
    if (!colpito && tocco->isOnObject) Chiama(eventiTocco.onExit, tocco, "onExit", Chiamata::Sempre);
    tocco->isOnObject = colpito;
}

// ---- The end of a finger ----

void Touchable::DistruggiTocco(ToccoRef tocco) {
    if (!tocco || std::exchange(tocco->finito, true)) return;
    tocco->tempoFineTocco = TheWorld().clock.unscaledNow;
    if (tocco->oggettoPremuto) Rilascia(tocco);
    tocco->isDistrutto = true;
    Dimentica(tocco);
}

void Touchable::CancellaTocco(ToccoRef tocco) {
    if (!tocco || std::exchange(tocco->finito, true)) return;
    tocco->tempoFineTocco = TheWorld().clock.unscaledNow;
    Chiama(eventiTocco.onCancel, tocco, "onCancel");
    Dimentica(tocco);
}

void Touchable::Rilascia(const ToccoRef& tocco) {
    if (tocco->tempoTocco < sogliaTempoSwipe && tocco->distanzaPercorsaScreen > sogliaDistanzaSwipe &&
        tocco->VelocitaMediaScreen() > sogliaVelocitaSwipe) {
        tocco->direzioneSwipeScreen = tocco->posizioneScreen - tocco->posizioneInizialeScreen;
        tocco->direzioneSwipeWorld = tocco->posizioneWorld - tocco->posizioneInizialeWorld;
        Chiama(eventiTocco.onSwipe, tocco, "onSwipe");
    }
    Chiama(eventiTocco.onRelease, tocco, "onRelease");
    if (tocco->hasDragged || tocco->tempoTocco >= sogliaTempoTap) return;

    const Vec2 place = tocco->posizioneScreen.xy();
    const auto before =
        std::find_if(listaIstanzeTap.begin(), listaIstanzeTap.end(), [&](const IstanzaTap& tap) {
            return Distance(tap.posizioneScreen, place) < sogliaDistanzaDoubleTap;
        });
    if (before != listaIstanzeTap.end()) {
        listaIstanzeTap.erase(before);
        Chiama(eventiTocco.onDoubleTap, tocco, "onDoubleTap");
        return;
    }
    Chiama(eventiTocco.onTap, tocco, "onTap");
    if (eventiTocco.onDoubleTap.WiredCount() > 0 || debug_log) listaIstanzeTap.push_back({place});
}

void Touchable::Dimentica(const ToccoRef& tocco) {
    std::erase(listaTocchi, tocco);
    if (listaTocchi.size() < 2) DistruggiGesture();
}

void Touchable::DistruggiTuttiTocchi() {
    for (std::size_t i = listaTocchi.size(); i-- > 0;)
        if (i < listaTocchi.size()) DistruggiTocco(listaTocchi[i]);
}
void Touchable::CancellaTuttiTocchi() {
    for (std::size_t i = listaTocchi.size(); i-- > 0;)
        if (i < listaTocchi.size()) CancellaTocco(listaTocchi[i]);
}

// ---- Two fingers ----

void Touchable::CreaGesture() {
    gestureAttiva = Nuovo(gestureCreate_);
    gestureAttiva->manager = *this;
    gestureAttiva->oggetto = object;
    gestureAttiva->tocco_1 = listaTocchi[0];
    gestureAttiva->tocco_2 = listaTocchi[1];
    listaGestures.push_back(gestureAttiva);
    DebugPrint("Gesture creata!");
    gestureAttiva->Inizia();
    Chiama(eventiGestures.onGestureBegin, gestureAttiva, "OnGestureBegin");
}

void Touchable::AggiornaGesture() {
    const GestureRef gesture = gestureAttiva;
    gesture->Aggiorna(deltaTime);
    Chiama(eventiGestures.onGestureKeep, gesture, "OnGestureKeep");

    // A movement that has begun changes; one that has not begins where it is clear enough. With only one
    // allowed, the first keeps the others away.
    const auto follow = [&](bool& hasBegun, bool isClear, bool hasChanged, EventoGesture& begin,
                            EventoGesture& changed, std::string_view beginName,
                            std::string_view changedName) {
        const int others = gesture->hasPinched + gesture->hasPanned + gesture->hasRotated - hasBegun;
        if (permettiSoloUnGestureAllaVolta && others > 0) return;
        if (hasBegun) {
            if (hasChanged) Chiama(changed, gesture, changedName);
        } else if (isClear) {
            hasBegun = true;
            Chiama(begin, gesture, beginName);
        }
    };
    const float spread = std::abs(gesture->distanzaTocchiScreen - gesture->distanzaTocchiInizialeScreen);
    const float way = Distance(gesture->posizioneMediaInizialeScreen, gesture->posizioneMediaScreen);
    EventiGesture& eventi = eventiGestures;
    follow(gesture->hasPinched, spread >= sogliaDistanzaPinch, gesture->deltaDistanzaTocchiScreen != 0,
           eventi.onPinchBegin, eventi.onPinchChanged, "OnPinchBegin", "OnPinchChanged");
    follow(gesture->hasPanned, way >= sogliaDistanzaPan && spread < sogliaDistanzaTocchiPan,
           !(gesture->deltaPosizioneScreen == Vec3()), eventi.onPanBegin, eventi.onPanChanged, "OnPanBegin",
           "OnPanChanged");
    follow(gesture->hasRotated, std::abs(gesture->rotazione - gesture->rotazioneIniziale) > sogliaRotazione,
           gesture->deltaRotazione != 0, eventi.onRotateBegin, eventi.onRotateChanged, "OnRotateBegin",
           "OnRotateChanged");
}

void Touchable::DistruggiGesture() { FinisciGesture(eventiGestures.onGestureEnd, "OnGestureEnd"); }
void Touchable::CancellaGesture() { FinisciGesture(eventiGestures.onGestureCancel, "OnGestureCancel"); }

void Touchable::FinisciGesture(EventoGesture& evento, std::string_view nome) {
    if (listaGestures.empty()) return;
    gestureAttiva->tempoFineGesture = TheWorld().clock.unscaledNow;
    listaGestures.clear();
    Chiama(evento, gestureAttiva, nome);
}

// ---- Scripted fingers ----

ToccoRef Touchable::CreaToccoVirtuale(Vec3 posizione, bool usaPosizioneWorld) {
    PrendiReference();
    if (!telecamera) return nullptr;
    return CreaTocco(TrovaFingerIdPerToccoVirtuale(), Tocco::TipoTocco::Virtuale,
                     usaPosizioneWorld ? telecamera->WorldToScreen(posizione) : posizione);
}

int Touchable::TrovaFingerIdPerToccoVirtuale() const {
    int id = -11;
    while (id > -1000 && TrovaToccoConFingerId(id)) --id;
    return id;
}

// ---- Questions and events ----

int Touchable::numeroTocchi() const {
    return int(std::count_if(listaTocchi.begin(), listaTocchi.end(),
                             [](const ToccoRef& tocco) { return tocco->isOnObject; }));
}

ToccoRef Touchable::TrovaToccoConFingerId(int fingerId) const {
    for (const ToccoRef& tocco : listaTocchi)
        if (tocco->fingerId == fingerId) return tocco;
    return nullptr;
}

template <class T>
void Touchable::Chiama(Event<T>& evento, const T& argomento, std::string_view nome, Chiamata quando) {
    if (debug_log) {
        if constexpr (std::is_same_v<T, ToccoRef>)
            DebugPrint(std::to_string(argomento->fingerId) + " " + std::string(nome));
        else
            DebugPrint(nome);
    }
    if (quando == Chiamata::Sempre || evento.WiredCount() > 0) return evento.Invoke(argomento);
    if (evento.AddedCount() > 0 && !std::exchange(hasWarned_, true))
        PlatformLog(LogLevel::Warning, object.Path() + ": code listens to " + std::string(nome) +
                                           ", which happens only if the content listens too");
}

void Touchable::DebugPrint(std::string_view testo) const {
    if (debug_log) PlatformLog(LogLevel::Debug, testo);
}
