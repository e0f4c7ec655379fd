/*
 * Carries an object between its home, which is the look noted by Inizializza, and the values that
 * the content gives for being away. Appari jumps to the away values and tweens home; Scompari
 * tweens the other way. Both pass through Begin, which stores the callback and schedules End after
 * the longest part; End finishes the way that isAppearing or isDisappearing names. At most one of
 * these flags is set, and starting the other way cancels what is running, End included.
 * Inizializza has to run before anything moves the object, or a passing look would become its
 * home.
 */
#include "framework/transition/Transizione.h"

#include "framework/sound/AudioManager.h"
#include "framework/tween/RastelTween.h"
#include "runtime/object/Describe.h"
#include "shared/utils/ThreadUtil.h"

RECORD_FIELDS(Transizione::AnimazioneScala, scala, parametri.delay, parametri.durata, parametri.curva)
RECORD_FIELDS(Transizione::AnimazioneRotazione, rotazione, parametri.delay, parametri.durata, parametri.curva)
RECORD_FIELDS(Transizione::AnimazioneMovimento, tipoMovimento, coordinateLocali, vettoreMovimento,
              posizioneMovimento, parametri.delay, parametri.durata, parametri.curva)
RECORD_FIELDS(Transizione::AnimazioneOpacita, opacita, nomeProprietaColore, hasMaterial, parametri.delay,
              parametri.durata, parametri.curva)
RECORD_FIELDS(Transizione::ParametriSuono, suono, delay, pitch, randomPitch, volume)
RECORD_FIELDS(Transizione::AnimazioneCompleta, SCALA, MOVIMENTO, ROTAZIONE, OPACITA, SUONO, scala, movimento,
              rotazione, opacita, suono, eventoAnimazioneIniziata, eventoAnimazioneFinita)

std::string_view Transizione::Fault() const {
    const AnimazioneCompleta &in = animazioneEntrata, &out = animazioneUscita;
    for (const auto* way : {&in, &out}) {
        if (!way->MOVIMENTO) continue;
        const bool isLocal = way->movimento.coordinateLocali;
        if (way->movimento.IsMovimentoPosizione() && isLocal)
            return "a marker's place is that in the world: leave coordinateLocali out";
        if (way->movimento.IsMovimentoVettore() && !isLocal && object.Get<Element>())
            return "its way is in units of the world, which are large: say coordinateLocali: true";
    }
    // With statico off, Appari takes the present place for home: an exit that moves by 5 from x =
    // 1 leaves the object at 6, the next entry ends there, and the next exit ends at 11.
    if (!statico && out.MOVIMENTO)
        return "after its exit it would take the place where that ends for its home: leave statico true";
    return "";
}

DESCRIBE(Transizione, Component) {
    type.WarnsOf<[](const Transizione& transition) { return transition.Fault(); }>();
    FIELDS(timeIndipendent, statico, onEnable, onStart, disattivaAllUscita, animazioneEntrata,
           animazioneUscita);
    type.Operation<static_cast<void (Transizione::*)()>(&Transizione::Appari)>("Appari");
    type.Operation<static_cast<void (Transizione::*)()>(&Transizione::Scompari)>("Scompari");
    OPERATIONS(Disattiva, BottoneAppari, BottoneScompari);
}

// ---- What the content says ----

void Transizione::AnimazioneCompleta::WasRead(std::string_view field) {
    // Naming a part is enough, even an empty one such as opacita: {}. Code that fills in a part by
    // itself has to set the switch too.
    if (field == "scala") SCALA = true;
    if (field == "movimento") MOVIMENTO = true;
    if (field == "rotazione") ROTAZIONE = true;
    if (field == "opacita") OPACITA = true;
    if (field == "suono") SUONO = true;
}

// The parts run side by side, so the longest counts and not the sum: 0.4 and 0.3 seconds give 0.4.
// With no part on it is 0, and Begin still schedules End.
float Transizione::AnimazioneCompleta::TempoAnimazioneTotale() const {
    float longest = 0;
    const auto count = [&](bool isOn, const Animazione& parte) {
        if (isOn) longest = std::max(longest, parte.parametri.DurataComplessiva());
    };
    count(SCALA, scala);
    count(MOVIMENTO, movimento);
    count(ROTAZIONE, rotazione);
    count(OPACITA, opacita);
    return longest;
}

// ---- Home ----

void Transizione::Inizializza() {
    if (std::exchange(inizializzato, true)) return;
    PrendiReference();
    PrendiValoriIniziali();
}

void Transizione::PrendiReference() {
    isUI = isUI || object.Get<Element>();
    elementoGrafico = ElementoGrafico(object, true);
}

// Both places are kept, because GoHome chooses between them. Taking the drift here makes LocalHome
// count a layout's moves from this moment on. If both ways fade, the opacity is read by the
// entry's settings, as Restore writes it.
void Transizione::PrendiValoriIniziali() {
    scalaIniziale = object.LocalScale();
    rotazioneIniziale = object.LocalEuler();
    posizioneIniziale = object.Position();
    posizioneLocaleIniziale = object.LocalPosition();
    drift_.Take(object);
    if (animazioneEntrata.OPACITA)
        opacitaIniziale = GetOpacity(animazioneEntrata.opacita);
    else if (animazioneUscita.OPACITA)
        opacitaIniziale = GetOpacity(animazioneUscita.opacita);
}

float Transizione::GetOpacity(const AnimazioneOpacita& parte) const {
    return elementoGrafico.GetAlpha(parte.hasMaterial ? parte.nomeProprietaColore : std::string_view());
}

void Transizione::SetOpacity(float valore, const AnimazioneOpacita& parte) {
    elementoGrafico.SetAlpha(valore, true,
                             parte.hasMaterial ? parte.nomeProprietaColore : std::string_view());
}

// An interface element's home belongs to its parent, wherever that has gone.
void Transizione::GoHome(bool isLocal) {
    if (isLocal || (isUI && statico))
        object.SetLocalPosition(LocalHome());
    else
        object.SetPosition(posizioneIniziale);
}

// A layout may have moved it.
Vec3 Transizione::LocalHome() { return posizioneLocaleIniziale += drift_.Take(object); }

// All that either way changes.
void Transizione::Restore(bool alsoPlace) {
    // What neither way animates is left as it is, so the game may change it meanwhile.
    const AnimazioneCompleta &in = animazioneEntrata, &out = animazioneUscita;
    if (in.SCALA || out.SCALA) object.SetLocalScale(scalaIniziale);
    if (in.ROTAZIONE || out.ROTAZIONE) object.SetLocalEuler(rotazioneIniziale);
    if (alsoPlace && (in.MOVIMENTO || out.MOVIMENTO))
        GoHome((in.MOVIMENTO ? in : out).movimento.coordinateLocali);
    if (in.OPACITA || out.OPACITA) SetOpacity(opacitaIniziale, (in.OPACITA ? in : out).opacita);
}

// ---- Both ways ----

bool Transizione::CancellaAnimazione() {
    const bool isMoving = RastelTween::IsTweening(object);
    RastelTween::Cancella(object);
    return isMoving;
}

void Transizione::Begin(AnimazioneCompleta& way, Callback<void()> callback) {
    callbackAtEnd_ = std::move(callback);
    way.eventoAnimazioneIniziata.Invoke();
    RastelTween::DelayedCall(object, {this, &Transizione::End}, way.TempoAnimazioneTotale())
        ->SetIgnoreTimeScale(timeIndipendent);
}

void Transizione::End() {
    // The callback may begin the next way.
    const Callback<void()> callback = std::exchange(callbackAtEnd_, nullptr);
    if (isAppearing)
        CallbackApparsa(callback);
    else if (isDisappearing)
        ScomparsaFinita(deactivateAtEnd_, callback);
}

void Transizione::Set(const TweenRef& tween, const Animazione& parte) const {
    const Curve& curva = parte.parametri.curva;
    tween->SetDelay(parte.parametri.delay)
        ->SetCurvaAnimazione(curva.IsEmpty() ? CurvaAnimazione::Smooth() : curva)
        ->SetIgnoreTimeScale(timeIndipendent);
}

void Transizione::Fade(float from, float to, const AnimazioneOpacita& parte) {
    // The tween may outlast the component, so the update checks self first. The reference to parte
    // is good as long as self is, because the callers pass a member of this component; a temporary
    // would dangle.
    const Ref<Transizione> self = this;
    const TweenRef tween = RastelTween::Valore(object, from, to, parte.parametri.durata);
    Set(tween->SetOnUpdate([self, &parte](float value) {
        if (self) self->SetOpacity(value, parte);
    }),
        parte);
}

void Transizione::Move(Vec3 target, const AnimazioneMovimento& movimento, bool isLocal) {
    const float durata = movimento.parametri.durata;
    if (!isLocal || !isUI)
        return Set(RastelTween::Muovi(object, target, durata)->SetLocalCoordinate(isLocal), movimento);
    // The way is counted from home, which a layout may move meanwhile.
    const Ref<Transizione> self = this;
    // The tween runs over the distance from home, not the place itself. With home at x = 0 and the
    // element at 300 it goes from 300 to 0; if a layout shifts the element by 40 on the way,
    // LocalHome takes that in and the element ends at 40.
    const Vec3 home = LocalHome();
    const TweenRef tween = RastelTween::Valore(object, object.LocalPosition() - home, target - home, durata);
    Set(tween->SetOnUpdate([self](Vec3 way) {
        if (self) self->object.SetLocalPosition(self->LocalHome() + way);
    }),
        movimento);
}

// Where the object comes from or goes to.
Vec3 Transizione::Away(const AnimazioneMovimento& movimento) const {
    if (movimento.IsMovimentoPosizione() && movimento.posizioneMovimento)
        return movimento.posizioneMovimento->Position();
    // The vector counts from where the object stands now, so with statico on both callers bring it
    // home first. A home at 1 and a way of 5 give 6; from halfway at 4 it would be 9.
    const Vec3 here = movimento.coordinateLocali ? object.LocalPosition() : object.Position();
    return movimento.IsMovimentoVettore() ? here + movimento.vettoreMovimento : here;
}

void Transizione::PlaySound(const AnimazioneCompleta& way) const {
    const ParametriSuono& s = way.suono;
    if (AudioManager::IsCreato()) AudioManager::Instance()->Play(s.suono, s.pitch, s.randomPitch, s.volume);
}

void Transizione::Sound(bool isEntry) {
    // The exit's sound starts at once, whatever its delay. The entry's is kept in soundToCome_, so
    // that OnDisabled can stop it before it is heard.
    if (!isEntry) return PlaySound(animazioneUscita);
    soundToCome_ = Ostrevan::Shared::Utils::ThreadUtil::CallLater(*this, animazioneEntrata.suono.delay,
                                                                  {this, &Transizione::PlayEntrySound});
}

// ---- In ----

void Transizione::Appari(Callback<void()> callbackAppariRuntime) {
    Inizializza();
    isDisappearing = false;
    // A second call during the entry ends here and its callback is dropped. The flag is set before
    // SetActive, because OnEnabled may call Appari again and has to find the entry under way.
    if (std::exchange(isAppearing, true)) return;
    object.SetActive(true);
    // CancellaAnimazione stands first so that it runs whatever statico says. If something was
    // running, the object may be between two places, so the home noted earlier is kept.
    if (!CancellaAnimazione() && !statico) posizioneIniziale = object.Position();

    AnimazioneCompleta& in = animazioneEntrata;
    Begin(in, std::move(callbackAppariRuntime));

    // What only the exit changes is put right at once.
    Restore(statico);
    // The parts are put at their start at once, since a tween may have a delay and the object
    // would show at home until then.
    if (in.SCALA) {
        object.SetLocalScale(in.scala.scala);
        Set(RastelTween::Scala(object, scalaIniziale, in.scala.parametri.durata), in.scala);
    }
    if (in.ROTAZIONE) {
        object.SetEuler(in.rotazione.rotazione);
        Set(RastelTween::Ruota(object, rotazioneIniziale, in.rotazione.parametri.durata), in.rotazione);
    }
    if (in.MOVIMENTO) {
        const bool isLocal = in.movimento.coordinateLocali;
        const Vec3 start = Away(in.movimento);
        if (isLocal)
            object.SetLocalPosition(start);
        else
            object.SetPosition(start);
        const bool homeIsLocal = isLocal || (isUI && statico);
        Move(homeIsLocal ? LocalHome() : posizioneIniziale, in.movimento, homeIsLocal);
    }
    if (in.OPACITA) {
        SetOpacity(in.opacita.opacita, in.opacita);
        Fade(in.opacita.opacita, opacitaIniziale, in.opacita);
    }
    if (in.SUONO) Sound(true);
}

void Transizione::CallbackApparsa(const Callback<void()>& callback) {
    // Cleared before anyone is told, so that a listener or the callback may start the next way;
    // Appari would ignore the call otherwise.
    isAppearing = false;
    animazioneEntrata.eventoAnimazioneFinita.Invoke();
    callback();
}

// ---- Out ----

void Transizione::Scompari(bool disattiva, Callback<void()> callbackScompariRuntime) {
    Inizializza();
    if (!object.IsActive()) return;
    isAppearing = false;
    // Comes before CancellaAnimazione, or a repeated call would stop the running exit along with
    // its End.
    if (std::exchange(isDisappearing, true)) return;
    CancellaAnimazione();

    AnimazioneCompleta& out = animazioneUscita;
    deactivateAtEnd_ = disattiva;
    Begin(out, std::move(callbackScompariRuntime));

    // Scale, angle and opacity leave from their present values: an entry interrupted at scale 1.2
    // shrinks from 1.2 without a jump.
    if (out.SCALA) Set(RastelTween::Scala(object, out.scala.scala, out.scala.parametri.durata), out.scala);
    if (out.ROTAZIONE)
        Set(RastelTween::Ruota(object, out.rotazione.rotazione, out.rotazione.parametri.durata),
            out.rotazione);
    if (out.MOVIMENTO) {
        if (statico) GoHome(animazioneEntrata.movimento.coordinateLocali);
        Move(Away(out.movimento), out.movimento, out.movimento.coordinateLocali);
    }
    if (out.OPACITA) Fade(GetOpacity(out.opacita), out.opacita.opacita, out.opacita);
    if (out.SUONO) Sound(false);
}

void Transizione::CallbackScomparsa(const Callback<void()>& callback) {
    isDisappearing = false;
    animazioneUscita.eventoAnimazioneFinita.Invoke();
    callback();
}

void Transizione::ScomparsaFinita(bool disattiva, const Callback<void()>& callback) {
    // The callback comes while the object is still active. isDisappearing is cleared by then, so
    // Disattiva doesn't make OnDisabled restore home, and the object keeps the exit's look until
    // it appears again.
    CallbackScomparsa(callback);
    // Whoever was called may have let it appear again.
    if (disattiva && !isAppearing) Disattiva();
}

// ---- Life ----

void Transizione::OnCreated() {
    RastelTween::Instance().Crea();
    isUI = isUI || object.Get<Element>();
    if (!isUI) Inizializza();
}

void Transizione::OnEnabled() {
    if (onEnable) Appari();
}

void Transizione::OnStarted() {
    if (onEnable) return;
    Inizializza();
    if (onStart) Appari();
}

void Transizione::OnDisabled() {
    if (isApplicationQuitting) return;
    soundToCome_.Stop();
    CancellaAnimazione();
    // A way that is cut short ends at home, or whoever shows or copies the object next takes this for home.
    if (isAppearing || isDisappearing) Restore(statico || isAppearing);
    isAppearing = false;
    // Both flags are cleared before Disattiva, so a further OnDisabled finds nothing to restore.
    // Switching off the object itself keeps it off when a parent was the cause and comes back.
    if (std::exchange(isDisappearing, false) && deactivateAtEnd_) Disattiva();
}

// ---- Any object ----

static Transizione* TransitionOf(const Ref<Object>& oggetto) {
    return oggetto ? oggetto->Get<Transizione>() : nullptr;
}

void TransizioneExtensionMethod::Appari(Ref<Object> oggetto, Callback<void()> callbackAppari) {
    if (Transizione* transition = TransitionOf(oggetto)) return transition->Appari(std::move(callbackAppari));
    oggetto->SetActive(true);
    callbackAppari();
}

void TransizioneExtensionMethod::Scompari(Ref<Object> oggetto, bool disattiva,
                                          Callback<void()> callbackScompari) {
    if (Transizione* transition = TransitionOf(oggetto))
        return transition->Scompari(disattiva, std::move(callbackScompari));
    // Here the callback finds the object already off, whereas ScomparsaFinita calls it before
    // switching off.
    oggetto->SetActive(false);
    callbackScompari();
}

void TransizioneExtensionMethod::Scompari(Ref<Object> oggetto, Callback<void()> callbackScompari) {
    Scompari(oggetto, true, std::move(callbackScompari));
}
