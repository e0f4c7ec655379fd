/*
 * Takes one animation from its start to its end. The start values are read at the first step, or
 * earlier in Play, and targets that count from the start become absolute there. Update then waits
 * out the delay, moves the progress on, bends it by the curve and hands the result to Apply, which
 * writes it to the object, its materials, a sound source or a callback. Callbacks may end the
 * tween, so several steps check again that it is still registered. A tween that nobody holds is
 * reset and kept for New.
 */
#include "framework/tween/Tween.h"

#include "framework/graphics/Drawn.h"
#include "framework/hub/Colors.h"
#include "framework/tween/RastelTween.h"
#include "runtime/sound/SoundSource.h"
#include "shared/log/Log.h"

// ---- Using tweens again ----

static std::vector<std::unique_ptr<Tween>>& Spare() {
    static std::vector<std::unique_ptr<Tween>> spare;
    return spare;
}

// The tween has no holder yet; turning the pointer into a TweenRef counts the first one.
TweenRef Tween::New() {
    if (Spare().empty()) {
        Tween* tween = new Tween;
        tween->tints_.reserve(4);
        tween->ownCurve_.keys.reserve(4);
        return tween;
    }
    // Released before the pop, or the list would delete the tween that is being handed out.
    Tween* tween = Spare().back().release();
    Spare().pop_back();
    return tween;
}

void Tween::GiveBack() {
    // All is as new but for the memory of its lists.
    auto tints = std::move(tints_);
    auto keys = std::move(ownCurve_.keys);
    tints.clear();
    *this = Tween();
    tints_ = std::move(tints);
    // The old keys come back with their contents. Nothing reads them: the reset cleared
    // curvaAnimazione, and SetCurvaAnimazione overwrites ownCurve_ before pointing to it.
    ownCurve_.keys = std::move(keys);
    // Put in the list last, so New cannot hand out a tween that is half reset.
    Spare().emplace_back(this);
}

// ---- Start ----

TweenRef Tween::SetCurvaAnimazione(const Curve& curva) {
    if (curva.IsEmpty()) return Set(curvaAnimazione, nullptr);
    // The presets stay where they are; any other curve may be gone tomorrow.
    if (!CurvaAnimazione::IsPreset(curva)) ownCurve_ = curva;
    return Set(curvaAnimazione, CurvaAnimazione::IsPreset(curva) ? &curva : &ownCurve_);
}

// Call it once, after the options. A second call would add the start to an additive target again:
// start 2 and offset 3 give 5, then 7.
TweenRef Tween::Play() {
    if (oggetto) Inizializza();
    return this;
}

void Tween::Inizializza() {
    if (!IsRegistered()) return;
    if (cancellaTweenDelloStessoTipo) CancellaTweenSimili();
    if (ignoraSeIsTweening && RastelTween::IsTweening(oggetto, tipoTweenDaControllare, this)) Cancella(false);
    // Both checks above may have taken this tween out of the engine.
    if (!IsRegistered()) return;
    // Must come before the start values, as both ways of setting them walk through tints_.
    GatherTints();
    if (hasSetFrom)
        UseGivenStart();
    else
        CaptureStart();

    const Vec3 start = valoreVector3.iniziale;
    Vec3& target = valoreVector3.daRaggiungere;
    if (muoviX || muoviY || muoviZ) {
        // A move along one axis has its target in valoreFloat; the other coordinates stay at the
        // start. From (1, 2, 3), muoviY with 5 gives (1, 5, 3), or (1, 7, 3) when additive.
        target = start;
        float& moved = muoviX ? target.x : muoviY ? target.y : target.z;
        moved = valoreFloat.daRaggiungere + (isAdditivo ? moved : 0);
    } else if (isAdditivo) {
        target += start;
        valoreQuaternione.daRaggiungere = valoreQuaternione.iniziale * valoreQuaternione.daRaggiungere;
    }
    // Set at the very end, since Update calls this again for as long as it is false.
    inizializzato = true;
}

void Tween::GatherTints() {
    if (tipoTween != TipoTween::Colore && tipoTween != TipoTween::Alfa) return;
    // The set-up may run more than once, and a second run must not list the materials twice.
    tints_.clear();
    const auto add = [&](const ElementoGrafico& element) {
        for (int i = 0; i < element.numeroMaterialiApplicati(); ++i) tints_.push_back({element, i});
    };
    if (elementoGrafico.IsInizializzata()) add(elementoGrafico);
    if (!agisceSuiChildren) return;
    ElementoGrafico::EachBelow(*oggetto, [&](const ElementoGrafico& element) {
        // A sprite stands for all that renders its object.
        if (!element.IsRenderer() || !element.oggetto->Get<SpriteRenderer>()) add(element);
    });
}

void Tween::UseGivenStart() {
    if (muoviX || muoviY || muoviZ) {
        Vec3& start = valoreVector3.iniziale;
        // Only the chosen axis starts from the given number. At (1, 2, 3), muoviX with a start of
        // 0 begins at (0, 2, 3).
        start = localCoordinate ? oggetto->LocalPosition() : oggetto->Position();
        (muoviX ? start.x : muoviY ? start.y : start.z) = valoreFloat.iniziale;
    }
    for (Tint& tint : tints_) {
        tint.start = valoreColore.iniziale;
        if (tipoTween == TipoTween::Alfa) tint.start.a = valoreFloat.iniziale;
        // A single sprite or graphic waits until the delay is over.
        if (&tint == &tints_.front() && elementoGrafico.IsInizializzata() && !elementoGrafico.IsRenderer())
            continue;
        // Written right away, because Update runs the set-up before it counts the delay; the start
        // colour already shows while the tween waits.
        if (tipoTween == TipoTween::Alfa)
            tint.element.SetAlphaAt(tint.material, tint.start.a, !usaSharedMaterial, nomeProprietaColore);
        else
            tint.element.SetColorAt(tint.material, tint.start, !usaSharedMaterial, nomeProprietaColore);
    }
}

void Tween::CaptureStart() {
    const Vec3 position = localCoordinate ? oggetto->LocalPosition() : oggetto->Position();
    Valori<Vec3>& vector = valoreVector3;
    switch (tipoTween) {
    case TipoTween::Muovi:
        vector.iniziale = position;
        break;
    case TipoTween::Salto:
        vector.iniziale = position;
        // The target is given as an offset: from (1, 0, 0), an offset of (0, 2, 0) leads to (1, 2,
        // 0).
        if (!isAdditivo) vector.daRaggiungere += position; // else Inizializza adds it
        break;
    case TipoTween::Scala:
        vector.iniziale = oggetto->LocalScale();
        break;
    case TipoTween::Punch:
        vector.iniziale = oggetto->LocalScale();
        // The target is given as a factor of the present scale: scale 2 and factor 1.5 end at 3.
        vector.daRaggiungere = vector.iniziale * vector.daRaggiungere;
        break;
    case TipoTween::Ruota:
        valoreQuaternione.iniziale = localCoordinate ? oggetto->LocalRotation() : oggetto->Rotation();
        break;
    case TipoTween::Audio:
        if (sorgenteAudio) valoreFloat.iniziale = sorgenteAudio->volume;
        break;
    case TipoTween::Colore:
    case TipoTween::Alfa:
        // Each material keeps its own start, so children of different colours all blend from what
        // they show now.
        for (Tint& tint : tints_) tint.start = tint.element.ColorAt(tint.material, nomeProprietaColore);
        // Children have no colour in common, so what is told leads from the start that was given.
        if (myMaterial || elementoGrafico.IsInizializzata()) {
            // A material set directly goes before the drawn element, whose own materials
            // GatherTints lists ahead of the children's.
            valoreColore.iniziale = myMaterial ? RastelFramework::GetColore(*myMaterial) : tints_[0].start;
            valoreFloat.iniziale = valoreColore.iniziale.a;
        }
        break;
    default: // the start was given when it was made
        break;
    }
}

// ---- Steps ----

// The copy lasts through the call, which may end the tween or set another.
template <class... Args>
static void Tell(const Callback<void(Args...)>& event, std::type_identity_t<Args>... args) {
    if (!event) return;
    const Callback<void(Args...)> call = event;
    Ostrevan::Shared::LogFailure([&] { call(args...); });
}

void Tween::Update() {
    if (prontoPerEssereEliminato || !IsRegistered()) return;
    if (!oggetto) return Cancella(true);
    // Comes before the set-up, so a tween that begins paused takes its start values when it is
    // resumed, unless Play took them.
    if (inPausa) return;
    if (!inizializzato) Inizializza();
    if (!IsRegistered()) return;

    deltaTime = runOnFixedUpdate ? rastelTween->fixedDeltaTime : GetDeltaTime();
    // The step that uses up the delay does not move anything yet. A delay of 0.1 with steps of
    // 0.04 waits for three updates and moves on the fourth; the extra 0.02 is dropped.
    if (delayTrascorso < delay) {
        delayTrascorso += deltaTime;
        return;
    }
    if (tipoTween == TipoTween::DelayedCall) {
        Tell(delayedCall);
        completato = true;
    }
    if (eventoOnStart && !eventoOnStartInvocato) {
        // Marked before the call, so an Update made from inside the callback does not tell it
        // again.
        eventoOnStartInvocato = true;
        Tell(eventoOnStart);
    }
    // Whoever was called may have ended it.
    if (!IsRegistered()) return;
    // The end was reached in the last update, or just now by a delayed call.
    if (completato) return Completato();

    // A tween without duration goes to its end in one step, which also avoids dividing by zero.
    // With tempo 0.5, a step of 0.1 adds 0.2.
    percentualeProgresso = tempo > 0 ? percentualeProgresso + deltaTime / tempo : 1;
    if (percentualeProgresso >= 1) {
        percentualeProgresso = 1;
        completato = true;
    }
    Apply(curvaAnimazione ? curvaAnimazione->At(percentualeProgresso) : percentualeProgresso);
    Tell(eventoOnUpdate);
}

void Tween::Apply(float value) {
    // Keeps the value in tweening as well as returning it, so it can be read between steps.
    const auto between = [value](auto& values) {
        return values.tweening = Lerp(values.iniziale, values.daRaggiungere, value);
    };
    switch (tipoTween) {
    case TipoTween::Muovi:
        // Along a Bézier path the positions come from the curve alone; iniziale and daRaggiungere
        // play no part.
        Place(curvaBezierMovimento ? valoreVector3.tweening = curvaBezierMovimento->GetPosizione(value)
                                   : between(valoreVector3));
        break;
    case TipoTween::Salto:
        Place(between(valoreVector3));
        break;
    case TipoTween::Scala:
    case TipoTween::Punch:
        oggetto->SetLocalScale(between(valoreVector3));
        break;
    case TipoTween::Ruota: {
        // Bound by the order of the members in Valori: reordering them there would silently swap
        // start, current value and target here.
        auto& [start, now, target] = valoreQuaternione;
        now = SlerpUnclamped(start, target, value);
        localCoordinate ? oggetto->SetLocalRotation(now) : oggetto->SetRotation(now);
        break;
    }
    case TipoTween::ValoreFloat:
        Tell(eventoOnUpdateFloat, between(valoreFloat));
        break;
    case TipoTween::ValoreVector3:
        Tell(eventoOnUpdateVector3, between(valoreVector3));
        break;
    case TipoTween::ValoreVector2:
        Tell(eventoOnUpdateVector2, between(valoreVector2));
        break;
    case TipoTween::Colore:
    case TipoTween::Alfa:
        // Curves may shoot past the end, but colours stop at the target: 1.1 counts as 1.
        ApplyTints(Clamp01(value));
        break;
    case TipoTween::Audio:
        valoreFloat.tweening = Lerp(valoreFloat.iniziale, valoreFloat.daRaggiungere, Clamp01(value));
        if (sorgenteAudio) sorgenteAudio->volume = valoreFloat.tweening;
        break;
    case TipoTween::Default:
    case TipoTween::DelayedCall:
        break;
    }
}

// Must use the same space as CaptureStart, so localCoordinate may not change once the start is
// taken.
void Tween::Place(Vec3 position) {
    localCoordinate ? oggetto->SetLocalPosition(position) : oggetto->SetPosition(position);
}

void Tween::ApplyTints(float value) {
    if (tipoTween == TipoTween::Alfa) {
        const float target = valoreFloat.daRaggiungere;
        valoreFloat.tweening = Lerp(valoreFloat.iniziale, target, value);
        if (myMaterial) RastelFramework::SetAlpha(*myMaterial, valoreFloat.tweening);
        // Alphas of 1 and 0.5 on their way to 0 stand at 0.5 and 0.25 halfway, so differences
        // shrink evenly.
        for (Tint& tint : tints_)
            tint.element.SetAlphaAt(tint.material, Lerp(tint.start.a, target, value), !usaSharedMaterial,
                                    nomeProprietaColore);
        return;
    }
    const Color target = valoreColore.daRaggiungere;
    valoreColore.tweening = Lerp(valoreColore.iniziale, target, value);
    if (myMaterial) RastelFramework::SetColore(*myMaterial, valoreColore.tweening);
    for (Tint& tint : tints_)
        tint.element.SetColorAt(tint.material, Lerp(tint.start, target, value), !usaSharedMaterial);
    // Follows valoreColore.iniziale, not the separate starts of the children.
    Tell(eventoOnUpdateColor, valoreColore.tweening);
}

// A tween that has left the engine has no rastelTween, so the shared instance answers for it.
float Tween::GetDeltaTime() const {
    const RastelTween& engine = rastelTween ? *rastelTween : RastelTween::Instance();
    return usaUnscaledTimeScale ? engine.unscaledDeltaTime : engine.deltaTime;
}

// ---- End ----

void Tween::Completato() {
    Tell(eventoOnComplete);
    // The callback may have cancelled this tween; then there is nothing left to remove or mark.
    if (!IsRegistered()) return;
    if (eliminaOnComplete)
        rastelTween->RimuoviTween(*this);
    else
        prontoPerEssereEliminato = true;
}

// Taken out first, since it may cancel the tween once more.
void Tween::Cancellato() { Tell(std::exchange(eventoOnCancel, nullptr)); }

void Tween::Cancella(bool chiamaEventoOnCancel) {
    if (nonCancellabile || !IsRegistered()) return;
    if (chiamaEventoOnCancel) Cancellato();
    // Asked again because the callback may have called Cancella itself and removed the tween
    // already.
    if (IsRegistered()) rastelTween->RimuoviTween(*this);
}
