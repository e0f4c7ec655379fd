/*
 * Moves an object along short legs between random points around its resting place, the farther out
 * the stronger the shaking. On each late frame while active, the strengths of zones, jolts and the
 * constant are added and clamped to 0 to 1, and the object advances on its current leg. The
 * resting place is taken in OnCreated, so the object has to be where it belongs by then. Zones
 * reach listaVolumi by a search or by registering themselves, depending on metodoRicercaVolumi.
 */
#include "framework/shake/Shaker.h"

#include "framework/tween/RastelTween.h"
#include "runtime/draw/Camera.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Element.h"

RECORD_FIELDS(OneShotShake, intensita, tempo, curva)
DESCRIBE(Shaker, Component) {
    FIELDS(attivo, modificatoreIntensita, tempoMovimento, curvaMovimento, usaCostante, intensitaCostante,
           usaVolumi, prendiAncheVolumiInattivi, cercaVolumiOnEnable, metodoRicercaVolumi,
           frequenzaAggiornamentoRicercaVolumi, listaVolumi, oneShotTest);
    OPERATIONS(Attiva, Disattiva, CercaVolumi, OneShotInspector);
    type.WarnsOf<[](const Shaker& shaker) {
        return shaker.object.Get<Camera>() ? "CAMERA SHAKER: Non attaccarmi direttamente ad una telecamera! "
                                             "Attaccala a un parent apposito!"
                                           : "";
    }>();
}

// ---- Where it is: interface elements from their resting place, all others in their parent ----

Vec3 Shaker::Posizione() const { return elemento_ ? Vec3(elemento_->Offset()) : object.LocalPosition(); }
void Shaker::SetPosizione(Vec3 posizione) {
    if (elemento_)
        elemento_->SetOffset(posizione.xy());
    else
        object.SetLocalPosition(posizione);
}

void Shaker::OnCreated() {
    elemento_ = object.Get<Element>();
    // With all three points equal, the first leg keeps the object at rest.
    posizioneLocalIniziale_ = posizioneRandomPrecedente_ = posizioneRandom_ = Posizione();
}

void Shaker::OnEnabled() {
    if (usaVolumi && cercaVolumiOnEnable) CercaVolumi();
}

void Shaker::Attiva() {
    attivo = true;
    // GeneraPosizioneRandom makes this point the start of the next leg, so shaking begins where
    // the object is now, without a jump.
    posizioneRandom_ = Posizione();
    GeneraPosizioneRandom();
}

void Shaker::Disattiva() {
    attivo = false;
    timer_ = 0;
    // The tween works on the local position, whereas the resting place of an interface element is
    // an offset. Adding the difference between rest and present to the local position serves both
    // kinds.
    RastelTween::Muovi(object, object.LocalPosition() + posizioneLocalIniziale_ - Posizione(), tempoMovimento)
        ->SetLocalCoordinate();
}

// ---- Jolts ----

void Shaker::OneShot(float intensita, float tempo, const Curve& curva) {
    // While the shaker is off new jolts are dropped; those already in the list keep their time and
    // go on after Attiva.
    if (!attivo) return;
    if (spare_.empty()) spare_.push_back(std::make_shared<OneShotShake>());
    // A reused jolt still holds the state of its last run, so each field is set again.
    OneShotShake& oneShot = *spare_.back();
    oneShot.intensita = intensita;
    oneShot.tempo = tempo;
    oneShot.curva = curva.IsEmpty() ? CurvaAnimazione::LogaritmicaInversa() : curva;
    oneShot.intensitaCorrente = oneShot.timerLifeTime = 0;
    oneShot.terminato = false;
    AggiungiOneShot(std::move(spare_.back()));
    spare_.pop_back();
}

// Taken by value, so the jolt outlives its removal from the list. A count of 1 then means that
// nobody else holds it and it can be reused; one that its owner still watches is left alone. A
// jolt that is not in the list is ignored.
void Shaker::RimuoviOneShot(OneShotShakeRef oneShot) {
    const auto found = std::ranges::find(listaOneShot, oneShot);
    if (found == listaOneShot.end()) return;
    listaOneShot.erase(found);
    if (oneShot.use_count() == 1) spare_.push_back(std::move(oneShot));
}

float Shaker::SommaOneShot() {
    float sum = 0;
    // Removal shifts the next jolt into place i, so the index advances only past those that stay.
    for (std::size_t i = 0; i < listaOneShot.size();) {
        OneShotShake& oneShot = *listaOneShot[i];
        oneShot.Aggiorna(TheWorld().clock.delta);
        if (oneShot.IsTerminato()) {
            RimuoviOneShot(listaOneShot[i]);
        } else {
            sum += oneShot.GetIntensitaCorrente();
            ++i;
        }
    }
    return sum;
}

void OneShotShake::Aggiorna(float deltaTime) {
    // The end is tested before time is added. A jolt of 0.05 seconds at 0.02 per frame acts at
    // 0.02, 0.04 and 0.06 and ends on the fourth call. One with no duration ends at once, before
    // the division.
    terminato = timerLifeTime >= tempo;
    if (terminato) return;
    timerLifeTime += deltaTime;
    intensitaCorrente = curva.At(timerLifeTime / tempo) * intensita;
}

// ---- Each frame ----

void Shaker::OnLateFrame() {
    if (!attivo) return;
    const float deltaTime = TheWorld().clock.delta;
    float sum = (usaVolumi ? SommaVolumi() : 0) + SommaOneShot();
    if (usaCostante) sum += intensitaCostante;
    intensita = Clamp01(sum);

    // Keeps the division below from dividing by zero; the field itself is changed.
    if (tempoMovimento <= 0) tempoMovimento = 0.001f;
    timer_ += deltaTime;
    const float progress = timer_ / tempoMovimento;
    SetPosizione(Lerp(posizioneRandomPrecedente_, posizioneRandom_, Clamp01(curvaMovimento.At(progress))));
    // The object has reached the end of its leg by now, and the next leg starts there. With a
    // stopped clock the timer stands still, and so does the object.
    if (timer_ >= tempoMovimento) GeneraPosizioneRandom();
}

void Shaker::GeneraPosizioneRandom() {
    timer_ = 0;
    posizioneRandomPrecedente_ = posizioneRandom_;
    // The direction has length 1, so with a reach of 1 on each axis an intensity of 0.5 puts the
    // point half a unit from rest. At intensity 0 the point is the resting place itself.
    posizioneRandom_ =
        posizioneLocalIniziale_ + TheWorld().random.OnUnitSphere() * modificatoreIntensita * intensita;
}

// ---- Zones ----

float Shaker::SommaVolumi() {
    if (IsRicercaContinua()) {
        // The search comes on the frame after the time is full: with a period of 1 and frames of
        // 0.25, four frames fill it and the fifth searches.
        if (timerRicerca_ < frequenzaAggiornamentoRicercaVolumi) {
            timerRicerca_ += TheWorld().clock.delta;
        } else {
            CercaVolumi();
            timerRicerca_ = 0;
        }
    }
    float sum = 0;
    for (const Ref<VolumeShaker>& volume : listaVolumi)
        if (volume) sum += volume->IntensitaIn(object.Position());
    return sum;
}

void Shaker::CercaVolumi() {
    const auto found =
        TheWorld().All<VolumeShaker>(prendiAncheVolumiInattivi ? Include::Inactive : Include::ActiveOnly);
    listaVolumi.assign(found.begin(), found.end());
}

void Shaker::RegistraVolume(VolumeShaker& volume) {
    // A zone may register more than once, for instance on each enabling, and a second entry would
    // count its strength twice. In the other two modes the list is left to searches and to whoever
    // fills it.
    if (IsRicercaObserver() &&
        std::find(listaVolumi.begin(), listaVolumi.end(), &volume) == listaVolumi.end())
        listaVolumi.push_back(volume);
}
void Shaker::UnregistraVolume(VolumeShaker& volume) {
    if (IsRicercaObserver()) std::erase(listaVolumi, Ref<VolumeShaker>(volume));
}
