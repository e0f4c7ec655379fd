/*
 * Keeps the tweens in one list and updates them once a frame or, for those that ask for it, once a
 * physics step. An operation makes a tween through New, fills in its target and returns it for
 * further settings; UpdateAll takes it from there. A tween knows its place in the list and so is
 * removed without a search. During a walk a removal only empties the slot, and the outermost walk
 * closes the gaps and renumbers. Requests by object walk the same list, newest first.
 */
#include "framework/tween/RastelTween.h"

#include "runtime/draw/Camera.h"
#include "runtime/object/Describe.h"
#include "runtime/sound/SoundSource.h"

// Before all ordinary components, which then see this frame's poses.
DESCRIBE(RastelTween, Component) { type.Order(-1); }

using TipoTween = Tween::TipoTween;

// A curve that the content left out has no keys.
static const Curve& Or(const Curve& curva, const Curve& usual) { return curva.IsEmpty() ? usual : curva; }

// ---- The list ----

TweenRef RastelTween::New(Ref<Object> oggetto, TipoTween tipo, float tempo) {
    TweenRef tween = Tween::New();
    tween->oggetto = oggetto;
    tween->tipoTween = tipo;
    tween->tempo = tempo;
    Instance().AggiungiTween(tween);
    return tween;
}

void RastelTween::AggiungiTween(TweenRef tween) {
    if (tween->IsRegistered()) return;
    tween->id = tweenGenerati++;
    tween->rastelTween = this;
    // The index that push_back is about to fill. It has to be noted before the move below, which
    // empties the parameter.
    tween->place_ = int(listaTween.size());
    ++tweenAttivi;
    listaTween.push_back(std::move(tween));
}

void RastelTween::RimuoviTween(Tween& tween) {
    if (tween.rastelTween != this) return;
    // Moving the reference out empties the slot and keeps the tween alive to the end of this
    // function, even if the list held the last reference.
    const TweenRef removed = std::move(listaTween[std::size_t(tween.place_)]);
    tween.rastelTween = nullptr;
    --tweenAttivi;
    hasGaps_ = true;
    // Calls may hold the tween itself, which would then never be free for a new one.
    removed->eventoOnStart = removed->eventoOnUpdate = removed->eventoOnComplete = removed->eventoOnCancel =
        removed->delayedCall = nullptr;
    removed->eventoOnUpdateFloat = nullptr;
    removed->eventoOnUpdateVector3 = nullptr;
    removed->eventoOnUpdateVector2 = nullptr;
    removed->eventoOnUpdateColor = nullptr;
    CloseGaps();
}

void RastelTween::CloseGaps() {
    // walks_ is tested first, so a call that comes during a walk leaves hasGaps_ set for the end
    // of the outermost one. With A, a gap and B, the place of B then goes from 2 to 1.
    if (walks_ > 0 || !std::exchange(hasGaps_, false)) return;
    std::erase(listaTween, nullptr);
    for (std::size_t i = 0; i < listaTween.size(); ++i) listaTween[i]->place_ = int(i);
}

void RastelTween::OnCreated() {
    CreaCurveAnimazioneCache();
    SingletonIstanziabile::OnCreated();
}

void RastelTween::OnFrame() {
    const Clock& clock = TheWorld().clock;
    deltaTime = clock.delta;
    unscaledDeltaTime = clock.unscaledDelta;
    UpdateAll(false);
}

void RastelTween::OnPhysicsStep() {
    fixedDeltaTime = TheWorld().clock.delta;
    UpdateAll(true);
}

// Tweens that begin during the pass are updated in it too, and so are those that they begin. A call without
// a delay that renews itself would never let the pass end, so late generations wait for the next one.
void RastelTween::UpdateAll(bool inPhysicsStep) {
    constexpr int generationsPerPass = 16;
    // Tweens that end in here must leave gaps; closing them would shift the indices that i relies
    // on.
    ++walks_;
    std::size_t i = 0;
    // i runs on across the generations: each takes the tweens added during the one before, and the
    // loop updates none twice. A call without a delay that begins its own successor thus runs at
    // most 16 times in a pass.
    for (int generation = 0; generation < generationsPerPass; ++generation)
        for (const std::size_t end = listaTween.size(); i < end; ++i)
            // Those whose object is gone end in any pass: a game that stands still has no physics steps.
            if (const TweenRef tween = listaTween[i];
                tween && (tween->runOnFixedUpdate == inPhysicsStep || !tween->oggetto))
                tween->Update();
    --walks_;
    CloseGaps();
}

void RastelTween::OnDestroyed() {
    // Otherwise the first removal would close its gap at once and move the second tween to index
    // 0, which the loop has already passed.
    ++walks_;
    for (std::size_t i = 0; i < listaTween.size(); ++i)
        if (listaTween[i]) RimuoviTween(*listaTween[i]);
    --walks_;
    CloseGaps();
}

template <class F> void RastelTween::EachFromLast(F&& visit) {
    // Asking or cancelling does not bring the engine to life: without one there is nothing to
    // visit.
    if (!IsCreato()) return;
    RastelTween& engine = Instance();
    ++engine.walks_;
    // New tweens are appended above the starting index, out of reach of this walk. The local
    // reference keeps a tween alive while its visitor ends it.
    for (std::size_t i = engine.listaTween.size(); i-- > 0;)
        if (const TweenRef tween = engine.listaTween[i]) visit(*tween);
    --engine.walks_;
    engine.CloseGaps();
}

template <class F> void RastelTween::EachOf(const Ref<Object>& oggetto, F&& visit) {
    // No object means no match, rather than a match with tweens that have none.
    if (!oggetto) return;
    EachFromLast([&](Tween& tween) {
        if (tween.oggetto.Raw() == oggetto.Raw() && tween.oggetto) visit(tween);
    });
}

// ---- Calls and values ----

TweenRef RastelTween::DelayedCall(Ref<Object> oggetto, Callback<void()> metodoDaInvocare, float delay) {
    const TweenRef tween = New(oggetto, TipoTween::DelayedCall, delay);
    tween->delayedCall = metodoDaInvocare;
    tween->percentualeProgresso = 1;
    return tween->SetDelay(delay);
}

TweenRef RastelTween::Valore(Ref<Object> oggetto, float da, float a, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::ValoreFloat, tempo);
    // The first two members both begin at da, the last is the target.
    tween->valoreFloat = {da, da, a};
    return tween;
}
TweenRef RastelTween::Valore(Ref<Object> oggetto, Vec3 da, Vec3 a, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::ValoreVector3, tempo);
    tween->valoreVector3 = {da, da, a};
    return tween;
}
TweenRef RastelTween::Valore(Ref<Object> oggetto, Vec2 da, Vec2 a, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::ValoreVector2, tempo);
    tween->valoreVector2 = {da, da, a};
    return tween;
}

// ---- Colour, alpha, volume ----

// Acts on what draws the object itself, or else on all that is drawn below it.
static TweenRef OnDrawnPart(const TweenRef& tween) {
    tween->elementoGrafico = ElementoGrafico::WithoutGroup(tween->oggetto);
    return tween->SetAgisceSuiChildren(!tween->elementoGrafico.IsInizializzata());
}

TweenRef RastelTween::Colore(Ref<Object> oggetto, Color da, Color a, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Colore, tempo);
    // No graphic and no material is set, so the colour has nowhere to be written.
    tween->valoreColore = {da, da, a};
    return tween;
}
TweenRef RastelTween::Colore(ElementoGrafico elemento, Color colore, float tempo) {
    // Filed under the graphic's own object, so that pausing or cancelling by that object finds it.
    const TweenRef tween = New(elemento.oggetto, TipoTween::Colore, tempo);
    tween->valoreColore.daRaggiungere = colore;
    tween->elementoGrafico = elemento;
    return tween;
}
TweenRef RastelTween::Colore(Ref<Object> oggetto, std::shared_ptr<Material> material, Color colore,
                             float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Colore, tempo);
    tween->valoreColore.daRaggiungere = colore;
    tween->myMaterial = std::move(material);
    return tween;
}
TweenRef RastelTween::Colore(Ref<Object> oggetto, Color colore, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Colore, tempo);
    tween->valoreColore.daRaggiungere = colore;
    return OnDrawnPart(tween);
}

TweenRef RastelTween::Alpha(ElementoGrafico elemento, float alfa, float tempo,
                            std::string nomeProprietaColore) {
    const TweenRef tween = New(elemento.oggetto, TipoTween::Alfa, tempo);
    tween->valoreFloat.daRaggiungere = alfa;
    tween->elementoGrafico = elemento;
    tween->nomeProprietaColore = std::move(nomeProprietaColore);
    return tween;
}
TweenRef RastelTween::Alpha(Ref<Object> oggetto, std::shared_ptr<Material> material, float alfa,
                            float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Alfa, tempo);
    tween->valoreFloat.daRaggiungere = alfa;
    tween->myMaterial = std::move(material);
    return tween;
}
TweenRef RastelTween::Alpha(Ref<Object> oggetto, float alfa, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Alfa, tempo);
    tween->valoreFloat.daRaggiungere = alfa;
    return OnDrawnPart(tween);
}

TweenRef RastelTween::Audio(SoundSource& sorgente, float volume, float tempo) {
    const TweenRef tween = New(sorgente.object, TipoTween::Audio, tempo);
    tween->sorgenteAudio = sorgente;
    tween->valoreFloat.daRaggiungere = volume;
    return tween;
}

// ---- Scale ----

static Vec3 ScaleOf(const Ref<Object>& oggetto) { return oggetto ? oggetto->LocalScale() : Vec3(); }

TweenRef RastelTween::Scala(Ref<Object> oggetto, float scala, float tempo) {
    return Scala(oggetto, Vec3(scala, scala, scala), tempo);
}
TweenRef RastelTween::Scala(Ref<Object> oggetto, Vec3 scala, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Scala, tempo);
    tween->valoreVector3.daRaggiungere = scala;
    return tween;
}
TweenRef RastelTween::ScalaX(Ref<Object> oggetto, float x, float tempo) {
    // The other two axes are read now, not when a delay is over. At a scale of (1, 2, 3), ScalaX
    // with 5 aims at (5, 2, 3).
    const Vec3 now = ScaleOf(oggetto);
    return Scala(oggetto, Vec3(x, now.y, now.z), tempo);
}
TweenRef RastelTween::ScalaY(Ref<Object> oggetto, float y, float tempo) {
    const Vec3 now = ScaleOf(oggetto);
    return Scala(oggetto, Vec3(now.x, y, now.z), tempo);
}
TweenRef RastelTween::ScalaZ(Ref<Object> oggetto, float z, float tempo) {
    const Vec3 now = ScaleOf(oggetto);
    return Scala(oggetto, Vec3(now.x, now.y, z), tempo);
}

TweenRef RastelTween::Punch(Ref<Object> oggetto, Vec3 fattore, float tempo, const Curve& curva) {
    const TweenRef tween = New(oggetto, TipoTween::Punch, tempo);
    tween->valoreVector3.daRaggiungere = fattore;
    // Two punches at once would both write the scale, hence the flag that ends the others. An
    // empty curve becomes Pulse, which ends at 0.
    return tween->SetCancellaTweenSimili()->SetCurvaAnimazione(Or(curva, CurvaAnimazione::Pulse()));
}
TweenRef RastelTween::Punch(Ref<Object> oggetto, float scalaDaRaggiungere, float scalaIniziale, float tempo,
                            const Curve& curva) {
    const float peak = scalaDaRaggiungere, start = scalaIniziale;
    return Punch(oggetto, Vec3(peak, peak, peak), tempo, curva)->SetFrom(Vec3(start, start, start));
}

// ---- Place ----

TweenRef RastelTween::Muovi(Ref<Object> oggetto, Vec3 posizione, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Muovi, tempo);
    tween->valoreVector3.daRaggiungere = posizione;
    return tween;
}
TweenRef RastelTween::Muovi(Ref<Object> oggetto, const CurvaBezier& percorso, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Muovi, tempo);
    tween->curvaBezierMovimento = percorso;
    return tween;
}
TweenRef RastelTween::MuoviX(Ref<Object> oggetto, float x, float tempo) {
    return MuoviAsse(oggetto, &Tween::muoviX, x, tempo);
}
TweenRef RastelTween::MuoviY(Ref<Object> oggetto, float y, float tempo) {
    return MuoviAsse(oggetto, &Tween::muoviY, y, tempo);
}
TweenRef RastelTween::MuoviZ(Ref<Object> oggetto, float z, float tempo) {
    return MuoviAsse(oggetto, &Tween::muoviZ, z, tempo);
}
// Only the axis flag and one coordinate are stored. Unlike ScalaX this reads nothing from the
// object, so the other axes are not part of the target.
TweenRef RastelTween::MuoviAsse(Ref<Object> oggetto, bool Tween::* asse, float coordinata, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Muovi, tempo);
    (*tween).*asse = true;
    tween->valoreFloat.daRaggiungere = coordinata;
    return tween;
}

TweenRef RastelTween::Salta(Ref<Object> oggetto, Vec3 salto, float tempo, const Curve& curva) {
    const TweenRef tween = New(oggetto, TipoTween::Salto, tempo);
    tween->valoreVector3.daRaggiungere = salto;
    return tween->SetCurvaAnimazione(Or(curva, CurvaAnimazione::Pulse()));
}

void RastelTween::Shake(Ref<Object> oggetto, float tempoVibrazioneTotale, float magnitudine,
                        std::optional<Vec3> posizioneLocaleIniziale, Vec3 modificatoreAssi) {
    constexpr float step = 0.05f;
    // The count is cut to a whole number: 0.12 seconds give 2 trembles. Less than one step gives
    // none, and only the way home is left.
    Shake(oggetto, int(tempoVibrazioneTotale / step), step, magnitudine, CurvaAnimazione::LineareInversa(),
          posizioneLocaleIniziale, modificatoreAssi);
}

void RastelTween::Shake(Ref<Object> oggetto, int numeroVibrazioni, float tempoPerVibrazione,
                        float magnitudine, const Curve& curva, std::optional<Vec3> posizioneLocaleIniziale,
                        Vec3 modificatoreAssi) {
    if (!oggetto) return;
    Cancella(oggetto, TipoTween::Muovi);
    // Without a given position, wherever the object is now counts as its resting place. A caller
    // who shakes an object that may still be trembling should therefore pass the true one.
    const Vec3 start = posizioneLocaleIniziale.value_or(oggetto->LocalPosition());
    const float step = tempoPerVibrazione;
    const Curve& fading = Or(curva, CurvaAnimazione::LineareInversa());

    // The way home stands first in the list, so that while it waits the trembles have the last word.
    Muovi(oggetto, start, step)->SetLocalCoordinate()->SetDelay(float(numeroVibrazioni + 1) * step);
    for (int i = 0; i < numeroVibrazioni; ++i) {
        // The curve's end is not reached: of ten trembles the last reads it at 0.9, where the
        // falling default still leaves a tenth of the magnitude.
        const float strength = fading.At(float(i) / float(numeroVibrazioni)) * magnitudine;
        // A random direction of length 1, weighted by axis: a 0 in modificatoreAssi keeps that
        // axis still.
        const Vec3 away = modificatoreAssi * TheWorld().random.OnUnitSphere() * strength;
        // Pulse brings each tremble back to start within its own step, just as the next begins.
        // Ten trembles of 0.05 seconds are over at 0.5, and the way home runs from 0.55 to 0.6.
        Muovi(oggetto, start + away, step)
            ->SetLocalCoordinate()
            ->SetCurvaAnimazione(CurvaAnimazione::Pulse())
            ->SetFrom(start)
            ->SetDelay(float(i) * step);
    }
}

// ---- Rotation ----

TweenRef RastelTween::Ruota(Ref<Object> oggetto, Quat rotazione, float tempo) {
    const TweenRef tween = New(oggetto, TipoTween::Ruota, tempo);
    tween->valoreQuaternione.daRaggiungere = rotazione;
    return tween;
}
TweenRef RastelTween::Ruota(Ref<Object> oggetto, Vec3 angoli, float tempo) {
    // A quaternion holds an orientation, not a number of turns: 360 degrees aims at the same pose
    // as 0.
    return Ruota(oggetto, Quat::FromEuler(angoli), tempo)->SetLocalCoordinate();
}
TweenRef RastelTween::RuotaX(Ref<Object> oggetto, float angolo, float tempo) {
    // The other two angles are part of the target as 0. They are not kept as they are, unlike the
    // other axes in ScalaX.
    return Ruota(oggetto, Vec3(angolo, 0, 0), tempo);
}
TweenRef RastelTween::RuotaY(Ref<Object> oggetto, float angolo, float tempo) {
    return Ruota(oggetto, Vec3(0, angolo, 0), tempo);
}
TweenRef RastelTween::RuotaZ(Ref<Object> oggetto, float angolo, float tempo) {
    return Ruota(oggetto, Vec3(0, 0, angolo), tempo);
}

// ---- Camera ----

void RastelTween::CameraHitPOV(Ref<Camera> camera, float fovIniziale, float fovFinale, int numeroVibrazioni,
                               float tempoPerVibrazione, const Curve& curva) {
    if (!camera) camera = Camera::Main();
    if (!camera) return PlatformLog(LogLevel::Warning, "CAMERA SHAKE: Non trovo telecamere!");
    if (fovIniziale == 0) fovIniziale = camera->fieldOfView;
    // Comes after the start value is settled, because it builds on it: a camera at 60 degrees gets
    // 60 and 65.
    if (fovFinale == 0) fovFinale = fovIniziale + 5;
    const Curve& fading = Or(curva, CurvaAnimazione::LineareInversa());

    for (int i = 0; i < numeroVibrazioni; ++i) {
        // Clamped, so that a curve that overshoots still keeps the peaks between the two values.
        // From 60 to 65 in five jerks, the default curve gives peaks of 65, 64, 63, 62 and 61.
        const float strength = Clamp01(fading.At(float(i) / float(numeroVibrazioni)));
        // Each jerk returns to fovIniziale by itself, so no closing tween is needed as in Shake.
        // The camera's object owns them, and they end with it.
        Valore(camera->object, fovIniziale, Lerp(fovIniziale, fovFinale, strength), tempoPerVibrazione)
            ->SetCurvaAnimazione(CurvaAnimazione::Pulse())
            ->SetOnUpdate([camera](float angle) { camera->fieldOfView = angle; })
            ->SetDelay(float(i) * tempoPerVibrazione);
    }
}

// ---- Questions ----

bool RastelTween::IsTweening(Ref<Object> oggetto) {
    bool found = false;
    // Whatever is in the list counts, also tweens that are paused, waiting for their delay or kept
    // after their end.
    EachOf(oggetto, [&](Tween&) { found = true; });
    return found;
}
bool RastelTween::IsTweening(Ref<Object> oggetto, TipoTween tipo, const TweenRef& tweenDaEscludere) {
    bool found = false;
    EachOf(oggetto,
           [&](Tween& tween) { found |= tween.tipoTween == tipo && &tween != tweenDaEscludere.Get(); });
    return found;
}
bool RastelTween::IsTweening(const TweenRef& tween) { return tween && tween->IsRegistered(); }

std::vector<TweenRef> RastelTween::TweenSuOggetto(Ref<Object> oggetto) const {
    std::vector<TweenRef> found;
    EachOf(oggetto, [&](Tween& tween) { found.push_back(&tween); });
    // They were visited newest first; this restores the order in which they began.
    std::reverse(found.begin(), found.end());
    return found;
}

// ---- Pausing and ending ----

void RastelTween::Pausa(Ref<Object> oggetto) {
    EachOf(oggetto, [](Tween& tween) { tween.Pausa(); });
}
void RastelTween::Pausa(const TweenRef& tween) {
    if (tween) tween->Pausa();
}
void RastelTween::Riprendi(Ref<Object> oggetto) {
    EachOf(oggetto, [](Tween& tween) { tween.Riprendi(); });
}
void RastelTween::Riprendi(const TweenRef& tween) {
    if (tween) tween->Riprendi();
}

void RastelTween::Cancella(const TweenRef& tween) {
    if (tween) tween->Cancella();
}
void RastelTween::Cancella(Ref<Object> oggetto) {
    // Takes them straight off the list instead of through Tween::Cancella, so neither a protected
    // tween nor SetOnCancel has a say. rastelTween is set here, since only listed tweens are
    // visited.
    EachOf(oggetto, [](Tween& tween) { tween.rastelTween->RimuoviTween(tween); });
}
void RastelTween::Cancella(Ref<Object> oggetto, TipoTween tipo) { CancellaTranne(oggetto, nullptr, tipo); }
void RastelTween::CancellaTranne(Ref<Object> oggetto, const TweenRef& tweenDaTenere, TipoTween tipo) {
    EachOf(oggetto, [&](Tween& tween) {
        if (tween.tipoTween == tipo && &tween != tweenDaTenere.Get()) tween.rastelTween->RimuoviTween(tween);
    });
}
void Tween::RimuoviTweenUguali() {
    // This tween matches its own type and is cancelled with the rest. The type is copied into the
    // visitor, which then does not depend on this tween.
    RastelTween::EachOf(oggetto, [tipo = tipoTween](Tween& tween) {
        if (tween.tipoTween == tipo) tween.Cancella();
    });
}
// Of several that start in the same pass the last one has the word, before the others have moved anything.
void Tween::CancellaTweenSimili() {
    bool isOverruled = false;
    RastelTween::EachOf(oggetto, [&](Tween& tween) {
        if (tween.tipoTween != tipoTween || &tween == this) return;
        // True for a tween that this pass has still to reach and start. If punches A, B and C
        // begin together, A finds B and C ahead and gives way, B gives way to C, and C stays. One
        // ahead without the flag is left alone and does not overrule this one.
        const bool startsNext = tween.place_ > place_ && !tween.inizializzato && !tween.inPausa &&
                                tween.runOnFixedUpdate == runOnFixedUpdate;
        if (!startsNext)
            rastelTween->RimuoviTween(tween);
        else if (tween.cancellaTweenDelloStessoTipo)
            isOverruled = true;
    });
    // Must wait until the walk is over: removal sets this tween's rastelTween to null, and the
    // visitor above still calls through it.
    if (isOverruled) rastelTween->RimuoviTween(*this);
}
void RastelTween::CancellaTutti() {
    EachFromLast([](Tween& tween) { tween.Cancella(); });
}
void RastelTween::CancellaTutti(TipoTween tipo) {
    EachFromLast([tipo](Tween& tween) {
        if (tween.tipoTween == tipo) tween.Cancella();
    });
}
void RastelTween::CancellaTweenCompletati() {
    EachFromLast([](Tween& tween) {
        // Removed without Tween::Cancella, so SetOnCancel is not told: these have already run to
        // their end.
        if (tween.prontoPerEssereEliminato) tween.rastelTween->RimuoviTween(tween);
    });
}
