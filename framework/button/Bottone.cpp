/*
 * Turns two streams of finger events, the pointers of the interface and the touches of a touch
 * area, into one press, and shows, sounds and tells its steps. Both streams end in Down, Up and
 * Exit, which keep finger_, earlier_ and the flags of the press and call OnPress, OnTap, OnCancel
 * and OnRelease; OnFrame adds holding and the long press. Anima turns a step into a look, and Show
 * brings an element's values there, at once or by tweens. OnCreated has to settle the values at
 * rest before another look is shown, since the ways back lead to them.
 */
#include "framework/button/Bottone.h"

#include "framework/button/BottoneFields.h"
#include "framework/sound/AudioManager.h"
#include "framework/touch/Touchable.h"
#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Graphic.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/ScrollView.h"
#include "shared/utils/ThreadUtil.h"

ENUM_NAMES(Bottone::TipoAnimazione, Premi, Rilascia, Cancella, Attiva, Disattiva)
ENUM_NAMES(Bottone::Suono::TipoSuono, OnPress, OnTap, OnLongPress, OnCancel, OnActivate, OnDeactivate)

using Elemento = Bottone::Elemento;

std::string_view Elemento::Fault() const {
    if (!oggettoAnimato) return "an element has no oggettoAnimato";
    // Show begins by cancelling the tweens of the object.
    if (oggettoAnimato->Get<Transizione>())
        return "it would end the Transizione of an object that it animates: animate one below it";
    return "";
}

static std::string_view Fault(const Bottone& button) {
    for (const Elemento& elemento : button.elementi)
        if (!elemento.Fault().empty()) return elemento.Fault();
    return "";
}

DESCRIBE(Bottone, Component) {
    type.WarnsOf<Fault>();
    FIELDS(attivo, interactable, countsEachFinger, lockButtonAfterInteraction, lockButtonDuration, debug,
           SUONO, suono, sogliaLongPress, elementi);
    FIELDS(callback.onTap, callback.onLongPress, callback.onPress, callback.onKeep, callback.onRelease,
           callback.onExit, callback.onBeginDrag, callback.onDrag, callback.onEndDrag, callback.onAttiva,
           callback.onDisattiva);
    MAY_BE_NONE(inactiveButtonState, touchable);

    using Plain = void (Bottone::*)();
    // The cast picks the overload without an argument, so what the content calls is the animated
    // change.
    type.Operation<Plain(&Bottone::Attiva)>("Attiva");
    type.Operation<Plain(&Bottone::Disattiva)>("Disattiva");
    OPERATIONS(AttivaInterazione, DisattivaInterazione);
    using Touched = void (Bottone::*)(const ToccoRef&);
    // Here the cast picks the overloads for touches, not those for pointer events.
    type.Operation<Touched(&Bottone::OnPointerDown)>("OnPointerDown");
    type.Operation<Touched(&Bottone::OnPointerUp)>("OnPointerUp");
    type.Operation<Touched(&Bottone::OnPointerExit)>("OnPointerExit");
    type.Operation<Touched(&Bottone::OnBeginDrag)>("OnBeginDrag");
    type.Operation<Touched(&Bottone::OnDrag)>("OnDrag");
    type.Operation<Touched(&Bottone::OnEndDrag)>("OnEndDrag");
}

// ---- Parts ----

Elemento::Elemento(Ref<Object> oggetto) : oggettoAnimato(oggetto) { AggiornaGraphicElemento(); }

void Elemento::WasRead(std::string_view field) {
    if (field == "scala") SCALA = true;
    if (field == "movimento") MOVIMENTO = true;
    if (field == "rotazione") ROTAZIONE = true;
    if (field == "colore") COLORE = true;
}

bool Elemento::ComponenteGraficoMancante() const { return !graphic; }

// The colour at rest is left alone here, as PrendiValoriIniziali is called without isAttivo;
// OnCreated decides about it.
void Elemento::AggiornaGraphicElemento() {
    if (!oggettoAnimato) return;
    nome = oggettoAnimato->name;
    graphic = oggettoAnimato->Get<Graphic>();
    PrendiValoriIniziali();
}

Vec3 Elemento::Misura() const {
    const auto element = scala.usaRettangolo ? oggettoAnimato->Get<Element>() : nullptr;
    return element ? Vec3(element->Size()) : oggettoAnimato->LocalScale();
}

void Elemento::PrendiValoriIniziali(bool isAttivo) {
    if (!oggettoAnimato) return;
    const Object& animated = *oggettoAnimato;
    scala.valoreIniziale = Misura();
    movimento.valoreIniziale = animated.LocalPosition();
    // The place just read already contains the drift up to now. Taking it here keeps Show from
    // adding it a second time.
    movimento.drift.Take(animated);
    rotazione.valoreIniziale = animated.LocalEuler();
    if (isAttivo && graphic) colore.valoreIniziale = graphic->color;
}

// An original that was never created doesn't know its rest yet, so the copy reads its own later. A
// copy of a copy that is not yet created keeps the record it brought along, which tells of the
// first original.
void Elemento::WasCopied(const Elemento& from) {
    if (!from.isNoto || !from.oggettoAnimato || copiatoDa) return;
    const Object& original = *from.oggettoAnimato;
    copiatoDa = {original.LocalPosition(), original.LocalEuler(), from.Misura(),
                 from.graphic ? from.graphic->color : Color(),
                 from.look == Look::AtRest && !RastelTween::IsTweening(from.oggettoAnimato)};
}

// What still equals the record was copied, and keeps the original's value at rest; what differs
// was given to the copy since, and becomes its rest. If the original rests at scale 1 and was
// copied while pressed at 1.2, a copy still at 1.2 rests at 1, but one that was set to 2 meanwhile
// rests at 2.
void Elemento::PrendiPostoDellaCopia() {
    const std::optional<Posto> original = std::exchange(copiatoDa, {});
    if (!original || !oggettoAnimato) return;
    const Object& animated = *oggettoAnimato;
    if (animated.LocalPosition() != original->posizione) {
        movimento.valoreIniziale = animated.LocalPosition();
        movimento.drift.Take(animated);
    }
    if (animated.LocalEuler() != original->angoli) rotazione.valoreIniziale = animated.LocalEuler();
    if (Misura() != original->misura) scala.valoreIniziale = Misura();
    if (graphic && graphic->color != original->colore) colore.valoreIniziale = graphic->color;
    // The kind of animation plays no part here, since it only picks times and curves, and this is
    // shown at once.
    if (!original->isARiposo) Show(Look::AtRest, TipoAnimazione::Attiva, true);
}

void Bottone::OgniElemento(const ::Callback<void(Elemento&)>& visit) {
    for (Elemento& elemento : elementi) visit(elemento);
}

// To be called while the button looks at rest: during a press the pressed values would become
// those it returns to.
void Bottone::SalvaValoriIniziali() {
    OgniElemento([](Elemento& elemento) { elemento.PrendiValoriIniziali(true); });
}

const AnimationParameters&
Elemento::Animazione::PrendiParametriInBaseAlTipoAnimazione(TipoAnimazione tipo) const {
    switch (tipo) {
    case TipoAnimazione::Rilascia:
        return onRelease;
    case TipoAnimazione::Cancella:
        return onCancel;
    case TipoAnimazione::Attiva:
        return onActivate;
    case TipoAnimazione::Disattiva:
        return onDeactivate;
    default:
        return onPress;
    }
}

template <class A> static auto ValueOf(const A& animazione, Elemento::Look look) {
    return look == Elemento::Look::Pressed    ? animazione.valorePremuto
           : look == Elemento::Look::Inactive ? animazione.valoreDisattivato
                                              : animazione.valoreIniziale;
}

// The look picks the values and the kind picks the timing: a release and a cancel of an active
// button both lead to rest, by default in 0.2 and 0.5 seconds. The element must have its object,
// which the callers check.
void Elemento::Show(Look nuovo, TipoAnimazione tipo, bool istantaneo) {
    look = nuovo;
    Object& animated = *oggettoAnimato;
    // Tweens towards the last look would otherwise go on writing over the new values, even over
    // those set at once.
    RastelTween::Cancella(animated);

    const auto seconds = [&](const Animazione& animazione) {
        return animazione.PrendiParametriInBaseAlTipoAnimazione(tipo).durata;
    };
    const auto set = [&](const TweenRef& tween, const Animazione& animazione) {
        const ParametriAnimazione& parametri = animazione.PrendiParametriInBaseAlTipoAnimazione(tipo);
        tween->SetDelay(parametri.delay)->SetCurvaAnimazione(parametri.curva)->SetIgnoreTimeScale();
    };

    if (SCALA) {
        const Vec3 value = ValueOf(scala, look);
        // Without an Element the scale is animated after all, just as Misura then reads the scale.
        Element* element = scala.usaRettangolo ? animated.Get<Element>() : nullptr;
        if (element && istantaneo)
            element->SetSize(value.xy());
        else if (element)
            set(RastelTween::Valore(animated, element->Size(), value.xy(), seconds(scala))
                    ->SetOnUpdate(::Callback<void(Vec2)>(element, &Element::SetSize)),
                scala);
        else if (istantaneo)
            animated.SetLocalScale(value);
        else
            set(RastelTween::Scala(animated, value, seconds(scala)), scala);
    }
    if (MOVIMENTO) {
        // When a layout has moved the object, its place at rest moves along. From a rest at x 100
        // and a drift of 30 it becomes 130, and a pressed offset of 5 leads to 135.
        movimento.valoreIniziale += movimento.drift.Take(animated);
        Vec3 place = movimento.valoreIniziale;
        // At rest ValueOf would return the place itself, not an offset, and adding it would double
        // it.
        if (look != Look::AtRest) place += ValueOf(movimento, look);
        if (istantaneo)
            animated.SetLocalPosition(place);
        else
            set(RastelTween::Muovi(animated, place, seconds(movimento))->SetLocalCoordinate(), movimento);
    }
    if (ROTAZIONE) {
        const Vec3 angles = ValueOf(rotazione, look);
        if (istantaneo)
            animated.SetLocalEuler(angles);
        else
            set(RastelTween::Ruota(animated, angles, seconds(rotazione)), rotazione);
    }
    if (COLORE && graphic) {
        const Color color = ValueOf(colore, look);
        if (istantaneo)
            graphic->color = color;
        else
            set(RastelTween::Colore(*graphic, color, seconds(colore)), colore);
    }
}

void Bottone::Anima(TipoAnimazione tipo, bool istantaneo) {
    // Before OnCreated the values at rest may not have been read, so there would be no way back
    // from another look.
    if (!isCreated_) return;
    // What ends a press does not make an inactive button look active.
    const bool endsPress = tipo == TipoAnimazione::Rilascia || tipo == TipoAnimazione::Cancella;
    const auto look = tipo == TipoAnimazione::Premi                                 ? Elemento::Look::Pressed
                      : tipo == TipoAnimazione::Disattiva || (endsPress && !attivo) ? Elemento::Look::Inactive
                                                                                    : Elemento::Look::AtRest;
    OgniElemento([&](Elemento& elemento) {
        if (elemento.oggettoAnimato) elemento.Show(look, tipo, istantaneo);
    });
}

// A cancel or a long press has already sent the elements back to rest. Animating the release as
// well would cut that animation short, so it runs only if an element still looks pressed.
void Bottone::StopLookingPressed() {
    bool looksPressed = false;
    OgniElemento([&](Elemento& elemento) { looksPressed |= elemento.look == Elemento::Look::Pressed; });
    if (looksPressed) Anima(TipoAnimazione::Rilascia);
}

// ---- Sounds ----

Bottone::ParametriSuono& Bottone::Suono::PrendiParametriInBaseAlTipoSuono(TipoSuono tipo) {
    // In the order of TipoSuono, whose value is the index; a value outside it gets the sound of a
    // press.
    ParametriSuono* const sounds[] = {&onPress, &onTap, &onLongPress, &onCancel, &onActivate, &onDeactivate};
    return *sounds[std::size_t(tipo) < std::size(sounds) ? std::size_t(tipo) : 0];
}

void Bottone::Suona(Suono::TipoSuono tipo) {
    if (!SUONO || !AudioManager::IsCreato()) return;
    const ParametriSuono& sound = suono.PrendiParametriInBaseAlTipoSuono(tipo);
    AudioManager::Instance()->Play(sound.suono, sound.pitch, sound.randomPitch, sound.volume);
}

// ---- A press ----

void Bottone::Down(int finger, ToccoRef tocco) {
    // A finger that comes again must not stay among the earlier ones as well, or lifting it once
    // would tap twice.
    std::erase(earlier_, finger);
    if (!interactable) return;
    // In a list fingers choose, and may scroll: there only the last one counts.
    if (MayTap() && finger != finger_ && !isInsideScrollRect) earlier_.push_back(finger_);
    // The flags of the press before could be replaced only now, after MayTap has used them to
    // decide whether its finger may still tap.
    finger_ = finger;
    tocco_ = std::move(tocco);
    hasLongPressed = hasExit = hasCanceled = hasDragged = false;
    premuto = true;
    timerPremuto = 0;
    OnPress();
}

// An earlier finger can only tap: it neither animates the button nor ends the press, which goes on
// under finger_.
void Bottone::Up(int finger) {
    if (std::erase(earlier_, finger) > 0) OnTap(finger);
    if (!IsPressedBy(finger)) return;
    // The tap's lock began later than that of the press, so it may refuse the tap of a press that showed.
    if (MayTap() && OnTap(finger))
        Anima(TipoAnimazione::Rilascia);
    else
        StopLookingPressed();
    OnRelease();
}

// An earlier finger that slides off just loses its tap, and the press under finger_ is not
// cancelled.
void Bottone::Exit(int finger) {
    std::erase(earlier_, finger);
    if (!IsPressedBy(finger)) return;
    hasExit = true;
    OnCancel();
}

// Presses and taps have a lock each. With a duration of 1 second, a press at 0 locks presses until
// 1, and its tap at 0.9 locks taps until 1.9. A press at 1.2 is then accepted and shown, but
// lifting it at 1.5 is no tap.
bool Bottone::Lock(bool& isLocked, void (Bottone::*unlock)()) {
    if (!lockButtonAfterInteraction) return true;
    if (isLocked) return false;
    isLocked = true; // first, as no time at all unlocks at once
    Ostrevan::Shared::Utils::ThreadUtil::CallLater(lockButtonDuration, {this, unlock});
    return true;
}

// A refused press is not shown, heard or told, but Down has already set premuto, so its onKeep and
// onRelease still come.
void Bottone::OnPress() {
    if (!Lock(hasPressed, &Bottone::UnlockPress)) return;
    Anima(TipoAnimazione::Premi);
    DebugPrint("OnPress");
    Suona(Suono::TipoSuono::OnPress);
    callback.onPress.Invoke();
}

bool Bottone::OnTap(int finger) {
    if (!Lock(hasTapped, &Bottone::UnlockTap)) return false;
    DebugPrint("OnTap");
    callback.onTap.Invoke();
    Suona(Suono::TipoSuono::OnTap);
    // Once was enough, as to end a turn: the other fingers on it tap no more, whenever they are lifted.
    if (!interactable || !countsEachFinger) {
        // The callback has run by now, so if it made the button refuse presses, that counts here
        // even with countsEachFinger.
        earlier_.clear();
        // When an earlier finger has tapped, the press of the current one is used up. Finger 1
        // goes down, then 2; lifting 1 taps and sets hasCanceled, so lifting 2 only releases.
        hasCanceled |= finger != finger_;
    }
    return true;
}

// The flags are cleared after the listeners have run, so that these can still ask HasDragged, for
// example.
void Bottone::OnRelease() {
    DebugPrint("OnRelease");
    callback.onRelease.Invoke();
    EndPress();
}

// The locks stay, as only their time ends them. So does earlier_: where each finger counts, one
// that still lies on the button may tap after the last one was lifted.
void Bottone::EndPress() { premuto = hasLongPressed = hasExit = hasDragged = hasCanceled = false; }

void Bottone::OnFrame() {
    // A Touchable reports no release for a finger that code has cancelled.
    if (premuto && tocco_ && tocco_->isCancellato) OnPointerUp(ToccoRef(tocco_));
    // The release just above may have ended the press.
    if (!premuto) return;
    OnKeep();
    timerPremuto += TheWorld().clock.unscaledDelta;
    // With a threshold of 0.5 and frames of 0.2 seconds this comes in the third frame, at 0.6.
    // OnLongPress makes MayTap false, so it comes once in a press and takes the tap away; where
    // the content has no listener, a long hold therefore remains a tap.
    if (MayTap() && timerPremuto > sogliaLongPress && callback.onLongPress.GetPersistentEventCount() > 0)
        OnLongPress();
}

void Bottone::OnKeep() {
    DebugPrint("OnKeep");
    callback.onKeep.Invoke();
}

// The button goes back to rest while the finger is still down. Lifting it later brings only
// onRelease.
void Bottone::OnLongPress() {
    hasLongPressed = true;
    earlier_.clear();
    DebugPrint("OnLongPress");
    callback.onLongPress.Invoke();
    Suona(Suono::TipoSuono::OnLongPress);
    Anima(TipoAnimazione::Rilascia);
}

// The press itself is not over: premuto stays, and with it onKeep, until the finger is lifted or
// the button is disabled. hasCanceled makes MayTap refuse the tap.
void Bottone::OnCancel() {
    hasCanceled = true;
    DebugPrint("OnExit");
    callback.onExit.Invoke();
    Suona(Suono::TipoSuono::OnCancel);
    Anima(TipoAnimazione::Cancella);
}

// ---- Active or not ----

void Bottone::MostraAttivo() {
    if (inactiveButtonState) inactiveButtonState->SetActive(!attivo);
}

// It doesn't ask whether the button was active already, so a second call animates, sounds and
// tells again. The listeners come last and find the new state.
void Bottone::Attiva(bool animazioneIstantanea) {
    attivo = interactable = true;
    MostraAttivo();
    Anima(TipoAnimazione::Attiva, animazioneIstantanea);
    Suona(Suono::TipoSuono::OnActivate);
    DebugPrint("OnAttiva");
    callback.onAttiva.Invoke();
}

// A press in progress is not ended by this, and its onRelease still comes; Anima then keeps the
// inactive look.
void Bottone::Disattiva(bool animazioneIstantanea) {
    attivo = interactable = false;
    MostraAttivo();
    Anima(TipoAnimazione::Disattiva, animazioneIstantanea);
    Suona(Suono::TipoSuono::OnDeactivate);
    DebugPrint("OnDisattiva");
    callback.onDisattiva.Invoke();
}

void Bottone::DebugPrint(std::string_view mess) const {
    if (debug) PlatformLog(LogLevel::Info, std::string(mess));
}

// ---- Fingers on the interface ----

void Bottone::OnPointerDown(PointerEvent& event) {
    event.isWaiting = !interactable;
    Down(event.finger);
}
void Bottone::OnPointerUp(PointerEvent& event) { Up(event.finger); }
void Bottone::OnPointerExit(PointerEvent& event) { Exit(event.finger); }

void Bottone::OnPotentialDrag(PointerEvent& event) {
    if (scrollRect) scrollRect->OnPotentialDrag(event);
}

void Bottone::BeginDrag() {
    DebugPrint("OnBeginDrag");
    callback.onBeginDrag.Invoke();
    hasDragged = true;
}

void Bottone::OnBeginDrag(PointerEvent& event) {
    BeginDrag();
    if (!scrollRect) return;
    scrollRect->OnBeginDrag(event);
    // After the list has begun to scroll, the press is cancelled, so letting go of the list taps
    // nothing.
    OnListBeginsToScroll(event);
}

void Bottone::OnDrag(PointerEvent& event) {
    DebugPrint("OnDrag");
    if (!isInsideScrollRect) callback.onDrag.Invoke();
    if (scrollRect) scrollRect->OnDrag(event);
}

void Bottone::OnEndDrag(PointerEvent& event) {
    if (!isInsideScrollRect) callback.onEndDrag.Invoke();
    if (scrollRect) scrollRect->OnEndDrag(event);
}

// ---- Fingers on a touch area ----

// A finger on a 2D collider has come as a pointer already, and presses no second time.
void Bottone::OnPointerDown(const ToccoRef& tocco) {
    const int finger = tocco->fingerId;
    const bool hasCome = IsPressedBy(finger) || std::ranges::find(earlier_, finger) != earlier_.end();
    // Down from a pointer leaves tocco_ empty, so an empty one together with a known finger means
    // that this touch is the pointer's own.
    if (tocco_ || !hasCome) return Down(finger, tocco);
    // Kept so that OnFrame notices when code cancels this touch.
    if (IsPressedBy(finger)) tocco_ = tocco;
}
void Bottone::OnPointerUp(const ToccoRef& tocco) {
    // The exit comes first, so that Up finds the press cancelled and doesn't tap.
    if (tocco->isCancellato) OnPointerExit(tocco);
    Up(tocco->fingerId);
}
void Bottone::OnPointerExit(const ToccoRef& tocco) {
    // The pointer may have reported the same finger's exit already, and one press is not to be
    // cancelled twice by it.
    if (!hasExit || !IsPressedBy(tocco->fingerId)) Exit(tocco->fingerId);
}
void Bottone::OnBeginDrag(const ToccoRef&) { BeginDrag(); }
void Bottone::OnDrag(const ToccoRef&) {
    DebugPrint("OnDrag");
    if (!isInsideScrollRect) callback.onDrag.Invoke();
}
void Bottone::OnEndDrag(const ToccoRef&) {
    if (!isInsideScrollRect) callback.onEndDrag.Invoke();
}

// ---- Life ----

void Bottone::OnCreated() {
    isCreated_ = true;
    OgniElemento([](Elemento& elemento) {
        // An element copied from a created button brings its values at rest along. Reading them
        // from the object instead could take a pressed look for the one at rest.
        if (std::exchange(elemento.isNoto, true)) return elemento.PrendiPostoDellaCopia();
        elemento.AggiornaGraphicElemento();
        // Only where the content gave no colour at rest, which would be overwritten here
        // otherwise.
        if (elemento.graphic && !elemento.colore.isInizialeDato)
            elemento.colore.valoreIniziale = elemento.graphic->color;
    });
    MostraAttivo();
    if (attivo) return;
    // Content that only says `attivo: false` gets a button that refuses presses too. It is shown
    // at once, without the sound and onDisattiva that Disattiva brings.
    interactable = false;
    Anima(TipoAnimazione::Disattiva, true);
}

void Bottone::OnStarted() {
    scrollRect = object.GetInParents<ScrollView>(Include::Inactive);
    isInsideScrollRect = scrollRect != nullptr;
}

void Bottone::OnDisabled() {
    if (isApplicationQuitting) return;
    OnCancel();
    // No finger will tell how the press went on.
    EndPress();
    // Otherwise a finger lifted after the button is enabled again could still tap.
    earlier_.clear();
    // Scrolled out of sight, it leaves the list in the hands that push it.
    if (scrollRect) pointers->HandOver(object, scrollRect->object);
}
