/*
 * Follows the fingers that touch one object, from press to lift, and hands their records to its
 * events. Each poll updates the known fingers, the pair gesture and the pending taps, then ends
 * the fingers that left the screen, and last takes in those that just began. DistruggiTocco and
 * CancellaTocco both go through FinisciTocco, which marks a finger as ended before its listeners
 * hear of it. Since listeners may change the lists in the middle of a round, rounds over fingers
 * walk a copy or check their index again.
 */
#include "framework/touch/Touchable.h"

#include "runtime/draw/Camera.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/physics/Collider.h"
#include "runtime/ui/Pointers.h"

DESCRIBE(Touchable, Component) {
    FIELDS(layerMask, lunghezzaRaycast, condiviso, tocchiMassimiConsentiti,
           tocchiMassimiConsentitiSuQuestoTouchable, onEnterContaComePremuto, onPressNonChiamaOnEnter,
           canPassThroughUI, runOnFixedUpdate, permettiSoloTocchiVirtuali, sogliaDistanzaDrag, sogliaTempoTap,
           sogliaTempoLongPress, sogliaTempoSwipe, sogliaDistanzaSwipe, sogliaVelocitaSwipe,
           sogliaTempoDoubleTap, sogliaDistanzaDoubleTap, permettiSoloUnGestureAllaVolta, sogliaDistanzaPinch,
           sogliaDistanzaPan, sogliaDistanzaTocchiPan, sogliaRotazione, debug_log, eventiTocco,
           eventiGestures);
    MAY_BE_NONE(telecamera);
    OPERATIONS(DistruggiTuttiTocchi, CancellaTuttiTocchi);
    type.WarnsOf<[](const Touchable& touchable) {
        return touchable.layerMask.IsEmpty() ? "without a layerMask no finger finds it" : "";
    }>();
}

static PerWorld<std::vector<Ref<Touchable>>> attivi;

// ---- Life ----

const std::vector<Ref<Touchable>>& Touchable::Attivi() { return attivi; }

// A camera or event system that is already set stays; myTrans and is2dCollider are read anew at
// each call, and CreaTocco calls this for each finger that passes its limits.
void Touchable::PrendiReference() {
    if (!telecamera) telecamera = Camera::Main();
    if (!eventSystem) eventSystem = &*pointers;
    myTrans = object;
    is2dCollider = object.Get<Collider>();
}

void Touchable::OnEnabled() { attivi->push_back(*this); }

// The counter rises before the fingers are cancelled, so that a CreaTocco still inside Start can
// tell that it was overtaken. The hold is dropped explicitly because Tieni takes any id, and
// FinisciTocco releases only the id of a finger that it ends.
void Touchable::OnDisabled() {
    std::erase(*attivi, Ref<Touchable>(*this));
    ++spegnimenti_;
    CancellaTuttiTocchi();
    CancellaGesture();
    fingerCheTiene_.reset();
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
    // The buffer is moved out of giro_ so that a round begun by a listener gets its own vector
    // instead of overwriting this one. Moving it back keeps its memory for the next round, and
    // clearing it first lets go of fingers that have ended.
    std::vector<ToccoRef> giro = std::move(giro_);
    giro.assign(listaTocchi.begin(), listaTocchi.end());
    for (const ToccoRef& tocco : giro)
        if (!tocco->finito_) visita(tocco);
    giro.clear();
    giro_ = std::move(giro);
}

void Touchable::Segui() {
    if (!telecamera) PrendiReference();
    if (!telecamera) return;
    deltaTime = TheWorld().clock.unscaledDelta;
    AggiornaTocchi(); // first, so that what a finger did until it was lifted counts
    SeguiSchermo();
}

void Touchable::AggiornaTocchi() {
    // A scripted finger is updated without a look at the input. A lifted one gets a last Update
    // with no time added, and only if it moved and was dragging or went further than a stir; a
    // canceled or vanished one gets none.
    PerOgniTocco([this](const ToccoRef& tocco) {
        const bool isVirtuale = tocco->tipoTocco == Tocco::TipoTocco::Virtuale;
        const Touch* const touch = isVirtuale ? nullptr : input->Find(tocco->fingerId);
        if (isVirtuale || (touch && touch->IsDown())) return tocco->Update(deltaTime);
        // That it rolled a little as it was lifted makes no drag of a tap.
        if (touch && touch->phase == Touch::Phase::Ended && touch->moved != Vec2() &&
            (tocco->hasDragged || !Input::OnlyStirs(touch->pressPoint, touch->point)))
            tocco->Update(0);
    });
    // gestureAttiva still names the last pair after its end, so the list tells whether one is
    // going on.
    if (!listaGestures.empty()) GestureRef(gestureAttiva)->Update(); // held, since a listener may replace it
    // Backwards, so that a tap taken out by DistruggiIstanzaTap during its own Update shifts only
    // entries already visited.
    for (std::size_t i = listaIstanzeTap.size(); i-- > 0;) IstanzaTapRef(listaIstanzeTap[i])->Update();
}

void Touchable::SeguiSchermo() {
    // Also those whose end nobody told, as when the game stood still, so that none stays for ever.
    PerOgniTocco([&](const ToccoRef& tocco) {
        if (tocco->tipoTocco == Tocco::TipoTocco::Virtuale) return;
        const Touch* touch = input->Find(tocco->fingerId);
        if (touch && touch->IsDown()) return;
        // Must be set before DistruggiTocco, which tells the end. A finger that the input no
        // longer knows counts as canceled, one in phase Ended does not.
        tocco->isCancellato = !touch || touch->phase == Touch::Phase::Canceled;
        DistruggiTocco(tocco);
    });
    // Stops only new fingers; those already followed were updated and ended above, whatever this
    // option says.
    if (permettiSoloTocchiVirtuali) return;
    // Only a touch in phase Began is taken, so a finger that was refused or already down is not
    // picked up later in its course. Its first Update comes here, as AggiornaTocchi has already
    // run in this poll.
    for (const Touch& touch : input->Touches())
        if (touch.phase == Touch::Phase::Began)
            if (const ToccoRef tocco = CreaTocco(touch.finger, touch.IsMouse() ? Tocco::TipoTocco::Mouse
                                                                               : Tocco::TipoTocco::Touch))
                tocco->Update(deltaTime);
}

ToccoRef Touchable::CreaTocco(int fingerId, Tocco::TipoTocco tipoTocco, Vec3 posizioneVirtualeIniziale) {
    // With limits of 3 and 2, two fingers on the object refuse a third, but once one of them
    // slides off, numeroTocchi is 1 and the third may come.
    if (!condiviso && (int(listaTocchi.size()) >= tocchiMassimiConsentiti ||
                       numeroTocchi() >= tocchiMassimiConsentitiSuQuestoTouchable))
        return nullptr;
    // An id stands for one finger in the list, so an older one with the same id ends first. Its
    // listeners may switch the object off, which is why IsActive is asked only afterwards.
    DistruggiTocco(TrovaToccoConFingerId(fingerId));
    PrendiReference();
    if (!IsActive() || !telecamera) return nullptr;

    // Comparing the counter also catches an object switched off and on again during Start, which
    // IsActive would miss.
    const int spegnimenti = spegnimenti_;
    const ToccoRef tocco = NuovoTocco(fingerId, tipoTocco, posizioneVirtualeIniziale);
    tocco->Start();
    // Whoever heard of the press may have sent the finger away, or switched the object off while the finger
    // was not yet in the list.
    if (spegnimenti != spegnimenti_) CancellaTocco(tocco);
    if (tocco->finito_) return nullptr;
    listaTocchi.push_back(tocco);
    // Only the arrival of the second finger makes a pair; a third on a shared object starts no
    // other.
    if (listaTocchi.size() == 2) CreaGesture(listaTocchi[0], listaTocchi[1]);
    return tocco->finito_ ? nullptr : tocco; // whoever heard of the gesture may have, too
}

// ---- The end of a finger ----

void Touchable::DistruggiTocco(ToccoRef tocco) { FinisciTocco(tocco, &Tocco::Distruggi); }
void Touchable::CancellaTocco(ToccoRef tocco) { FinisciTocco(tocco, &Tocco::Cancella); }

// The exchange makes a second end of the same finger do nothing, even when a listener asks for it
// from within the first. While its end is told, the finger is still in the list and still holds
// the object.
void Touchable::FinisciTocco(const ToccoRef& tocco, void (Tocco::*fine)()) {
    if (!tocco || std::exchange(tocco->finito_, true)) return;
    (*tocco.*fine)();
    if (fingerCheTiene_ == tocco->fingerId) fingerCheTiene_.reset();
    std::erase(listaTocchi, tocco);
    if (listaTocchi.size() < 2) DistruggiGesture();
}

void Touchable::DistruggiTuttiTocchi() {
    // One end may bring others with it, hence the second check. With three fingers, if ending
    // index 2 also ends another, one is left: index 1 is skipped and index 0 is ended.
    for (std::size_t i = listaTocchi.size(); i-- > 0;)
        if (i < listaTocchi.size()) DistruggiTocco(listaTocchi[i]);
}
void Touchable::CancellaTuttiTocchi() {
    for (std::size_t i = listaTocchi.size(); i-- > 0;)
        if (i < listaTocchi.size()) CancellaTocco(listaTocchi[i]);
}

void Touchable::DistruggiIstanzaTap(const IstanzaTap* tap) {
    std::erase_if(listaIstanzeTap, [tap](const IstanzaTapRef& other) { return other.get() == tap; });
}

// ---- Two fingers ----

void Touchable::CreaGesture(ToccoRef tocco_1, ToccoRef tocco_2) {
    // List and gestureAttiva are set before Start, so that whoever hears of the beginning already
    // finds the gesture; the local reference keeps it alive if it is ended meanwhile.
    const GestureRef gesture = gestureAttiva = NuovaGesture(tocco_1, tocco_2);
    listaGestures.assign(1, gesture);
    DebugPrint("Gesture creata!");
    gesture->Start();
}

// The list is emptied before the end is told, so a listener that ends the gesture again returns at
// the first line.
void Touchable::FinisciGesture(void (Gesture::*fine)()) {
    if (listaGestures.empty()) return;
    listaGestures.clear();
    (*GestureRef(gestureAttiva).*fine)();
}

// ---- Scripted fingers ----

ToccoRef Touchable::CreaToccoVirtuale(Vec3 posizione, bool usaPosizioneWorld) {
    PrendiReference();
    if (!telecamera) return nullptr;
    return CreaTocco(TrovaFingerIdPerToccoVirtuale(), Tocco::TipoTocco::Virtuale,
                     usaPosizioneWorld ? telecamera->WorldToScreen(posizione) : posizione);
}

// Counts down from -11 to the first free id: with -11 and -12 taken it gives -13. At -1000 it
// stops without asking, and CreaTocco would then end the finger that has that id.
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

bool Touchable::CheckMouseInput() const { return input->HasMouse(); }

void Touchable::DebugPrint(std::string_view testo) const {
    if (debug_log) PlatformLog(LogLevel::Debug, testo);
}

// Warns once per object, whichever event comes first; later ones stay silent.
void Touchable::AvvisaNonCablato(std::string_view nome) {
    if (std::exchange(hasWarned_, true)) return;
    PlatformLog(LogLevel::Warning, object.Path() + ": code listens to " + std::string(nome) +
                                       ", which happens only if the content listens too");
}

// ---- This face ----

ToccoRef Touchable::NuovoTocco(int fingerId, Tocco::TipoTocco tipo, Vec3 posizioneVirtuale) {
    return tocchi_.Make(*this, fingerId, tipo, posizioneVirtuale);
}
GestureRef Touchable::NuovaGesture(ToccoRef tocco_1, ToccoRef tocco_2) {
    return gestures_.Make(*this, tocco_1, tocco_2);
}
IstanzaTapRef Touchable::NuovaIstanzaTap(Vec2 posizione) { return istanzeTap_.Make(*this, posizione); }

// Invoca decides who hears: it invokes the event if its kind is for any listener or the content is
// wired to it, and otherwise warns if code alone listens.
void Touchable::Chiama(FingerEvent evento, const ToccoRef& tocco, std::string_view nome) {
    Invoca(eventiTocco, evento, tocco, nome);
}
void Touchable::Chiama(PairEvent evento, const GestureRef& gesture, std::string_view nome) {
    Invoca(eventiGestures, evento, gesture, nome);
}
