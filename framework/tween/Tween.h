// One animation of one object. RastelTween's operations make them; what they leave open is said behind them:
//
//   RastelTween::Scala(object, 1.2f, 0.3f)
//       ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
//       ->SetOnComplete([this] { Finish(); });
//
// It starts with the next update of all tweens, so everything said in the same breath counts from the start.
#pragma once

#include "framework/graphics/ElementoGrafico.h"
#include "framework/tween/CurvaAnimazione.h"
#include "framework/tween/CurvaBezier.h"
#include "runtime/base/Callback.h"

#include <optional>
#include <vector>

class Material;
class RastelTween;
class SoundSource;
class Tween;

// Holds a tween: as cheap as a pointer. A finished tween is used again for a new one as soon as nobody holds
// it any more, so one that is held can still be asked how it ended.
class TweenRef {
public:
    TweenRef() = default;
    TweenRef(std::nullptr_t) {}
    TweenRef(Tween* tween);
    TweenRef(const TweenRef& other) : TweenRef(other.tween_) {}
    TweenRef(TweenRef&& other) noexcept : tween_(std::exchange(other.tween_, nullptr)) {}
    TweenRef& operator=(TweenRef other) noexcept {
        std::swap(tween_, other.tween_);
        return *this;
    }
    ~TweenRef();

    explicit operator bool() const { return tween_; }
    bool operator==(const TweenRef&) const = default;
    Tween* Get() const { return tween_; }
    Tween* operator->() const { return &**this; }
    Tween& operator*() const {
        if (!tween_) ThrowDeadReference("Tween");
        return *tween_;
    }

private:
    Tween* tween_ = nullptr;
};

class Tween {
public:
    enum class TipoTween {
        Default,
        Muovi,
        Scala,
        Ruota,
        ValoreFloat,
        Alfa,
        DelayedCall,
        Punch,
        Colore,
        ValoreVector3,
        ValoreVector2,
        Salto,
        Audio
    };

    // ---- Options; each gives the tween back ----

    // Seconds before it starts to move.
    TweenRef SetDelay(float seconds) { return Set(delay, seconds); }
    // Without a curve, or with one that has no keys, it goes at an even pace.
    TweenRef SetCurvaAnimazione(const Curve& curva);
    TweenRef SetCurvaAnimazione(TipoCurvaAnimazione tipo) {
        return SetCurvaAnimazione(CurvaAnimazione::TipoCurva(tipo));
    }
    TweenRef SetOnStart(Callback<void()> call) { return Set(eventoOnStart, call); }
    // On the update after the one that reached the end.
    TweenRef SetOnComplete(Callback<void()> call) { return Set(eventoOnComplete, call); }
    TweenRef SetOnCancel(Callback<void()> call) { return Set(eventoOnCancel, call); }
    // After every step. With an argument it gets the current value of a Valore or Colore tween.
    TweenRef SetOnUpdate(Callback<void()> call) { return Set(eventoOnUpdate, call); }
    TweenRef SetOnUpdate(Callback<void(float)> call) { return Set(eventoOnUpdateFloat, call); }
    TweenRef SetOnUpdate(Callback<void(Vec3)> call) { return Set(eventoOnUpdateVector3, call); }
    TweenRef SetOnUpdate(Callback<void(Vec2)> call) { return Set(eventoOnUpdateVector2, call); }
    TweenRef SetOnUpdate(Callback<void(Color)> call) { return Set(eventoOnUpdateColor, call); }
    template <class F>
        requires std::is_class_v<std::remove_cvref_t<F>>
    TweenRef SetOnUpdate(F&& lambda);
    // Runs on unscaled time, also while the game stands still.
    TweenRef SetIgnoreTimeScale(bool ignores = true) { return Set(usaUnscaledTimeScale, ignores); }
    // Moves in the steps of the physics.
    TweenRef SetRunOnFixedUpdate(bool does = true) { return Set(runOnFixedUpdate, does); }
    TweenRef SetLocalCoordinate(bool isLocal = true) { return Set(localCoordinate, isLocal); }
    // Starts from here instead of from where the object is.
    TweenRef SetFrom(float start) { return SetStart(valoreFloat.iniziale, start); }
    TweenRef SetFrom(Vec3 start) { return SetStart(valoreVector3.iniziale, start); }
    TweenRef SetFrom(Quat start) { return SetStart(valoreQuaternione.iniziale, start); }
    TweenRef SetFrom(Color start) { return SetStart(valoreColore.iniziale, start); }
    // When it starts, the object's other tweens of this kind end without a word.
    TweenRef SetCancellaTweenSimili(bool cancels = true) {
        return Set(cancellaTweenDelloStessoTipo, cancels);
    }
    // It does not start at all if the object already has a tween of that kind.
    TweenRef SetIgnoraSeIsTweening(TipoTween tipo, bool ignores = true) {
        tipoTweenDaControllare = tipo;
        return Set(ignoraSeIsTweening, ignores);
    }
    // The target counts from the start.
    TweenRef SetAdditivo(bool adds = true) { return Set(isAdditivo, adds); }
    // Only its own end and the removal of all tweens of its object end it.
    TweenRef SetNonCancellabile(bool stays = true) { return Set(nonCancellabile, stays); }
    // Changes the materials that a renderer shares with others.
    TweenRef SetSharedMaterial(bool shared = true) { return Set(usaSharedMaterial, shared); }
    // Colours everything that is drawn below the object too.
    TweenRef SetAgisceSuiChildren(bool does = true) { return Set(agisceSuiChildren, does); }
    TweenRef SetIniziaInPausa(bool isPaused = true) { return Set(inPausa, isPaused); }
    // False keeps it registered after its end, until RastelTween::CancellaTweenCompletati.
    TweenRef SetNonEliminareOnComplete(bool removes) { return Set(eliminaOnComplete, removes); }

    // ---- While it runs ----

    // Takes its start values now instead of at its first update.
    TweenRef Play();
    void Pausa() { inPausa = true; }
    void Riprendi() { inPausa = false; }
    void PlayTween() { Riprendi(); }
    void Cancella(bool chiamaEventoOnCancel = true);
    // Ends every tween of the same object and kind, this one included.
    void RimuoviTweenUguali();
    float GetPercentualeProgresso() const { return percentualeProgresso; }
    // The engine's current frame step in the tween's own time.
    float GetDeltaTime() const;
    bool isPlaying() const { return inizializzato && !inPausa && !completato; }

    // ---- Its steps, which the engine takes ----

    void Update();
    // The set-up of the first update: takes the start values.
    void Inizializza();
    // Tells SetOnComplete and leaves the engine's list.
    void Completato();
    // Tells SetOnCancel, once.
    void Cancellato();

    // ---- What it is made of ----

    int id = 0;
    TipoTween tipoTween = TipoTween::Default;
    Ref<Object> oggetto; // the tween ends with it
    float tempo = 0, delay = 0, delayTrascorso = 0, percentualeProgresso = 0, deltaTime = 0;
    bool inizializzato = false, inPausa = false, completato = false;
    // It has ended and is kept.
    bool prontoPerEssereEliminato = false;
    bool eventoOnStartInvocato = false, usaUnscaledTimeScale = false, runOnFixedUpdate = false;
    bool localCoordinate = false, hasSetFrom = false, isAdditivo = false;
    bool muoviX = false, muoviY = false, muoviZ = false; // only this coordinate moves
    bool nonCancellabile = false, eliminaOnComplete = true, cancellaTweenDelloStessoTipo = false;
    bool ignoraSeIsTweening = false, usaSharedMaterial = false, agisceSuiChildren = false;
    TipoTween tipoTweenDaControllare = TipoTween::Default;
    const Curve* curvaAnimazione = nullptr;

    template <class T> struct Valori {
        T iniziale{}, tweening{}, daRaggiungere{};
    };
    Valori<Vec3> valoreVector3;
    Valori<Vec2> valoreVector2;
    Valori<float> valoreFloat;
    Valori<Quat> valoreQuaternione;
    Valori<Color> valoreColore;

    Callback<void()> eventoOnStart, eventoOnUpdate, eventoOnComplete, eventoOnCancel, delayedCall;
    Callback<void(float)> eventoOnUpdateFloat;
    Callback<void(Vec3)> eventoOnUpdateVector3;
    Callback<void(Vec2)> eventoOnUpdateVector2;
    Callback<void(Color)> eventoOnUpdateColor;

    std::optional<CurvaBezier> curvaBezierMovimento;
    ElementoGrafico elementoGrafico;
    std::shared_ptr<Material> myMaterial;
    std::string nomeProprietaColore; // none: the common ones
    Ref<SoundSource> sorgenteAudio;

private:
    friend class RastelTween;
    friend class TweenRef;

    // A colour of something that is drawn; things with several materials have several.
    struct Tint {
        ElementoGrafico element;
        int material = 0;
        Color start;
    };

    template <class T> TweenRef Set(T& field, std::type_identity_t<T> value) {
        field = std::move(value);
        return this;
    }
    template <class T> TweenRef SetStart(T& field, T start) {
        hasSetFrom = true;
        return Set(field, start);
    }

    static TweenRef New();
    // Nobody holds it any more.
    void GiveBack();

    // What SetCancellaTweenSimili asks for; may end this one too.
    void CancellaTweenSimili();
    void GatherTints();
    void CaptureStart();
    void UseGivenStart();
    void Apply(float value);
    void ApplyTints(float value);
    void Place(Vec3 position);
    bool IsRegistered() const { return rastelTween; }

    RastelTween* rastelTween = nullptr; // while it is registered
    int place_ = 0;                     // in the engine's list
    int holders_ = 0;
    std::vector<Tint> tints_;
    Curve ownCurve_;
};

inline TweenRef::~TweenRef() {
    if (tween_ && --tween_->holders_ == 0) tween_->GiveBack();
}

inline TweenRef::TweenRef(Tween* tween) : tween_(tween) {
    if (tween_) ++tween_->holders_;
}

// What a lambda takes says which value it is for.
template <class F>
    requires std::is_class_v<std::remove_cvref_t<F>>
TweenRef Tween::SetOnUpdate(F&& evento) {
    if constexpr (std::is_invocable_v<F&>)
        return SetOnUpdate(Callback<void()>(std::forward<F>(evento)));
    else if constexpr (std::is_invocable_v<F&, float>)
        return SetOnUpdate(Callback<void(float)>(std::forward<F>(evento)));
    else if constexpr (std::is_invocable_v<F&, Vec3>)
        return SetOnUpdate(Callback<void(Vec3)>(std::forward<F>(evento)));
    else if constexpr (std::is_invocable_v<F&, Vec2>)
        return SetOnUpdate(Callback<void(Vec2)>(std::forward<F>(evento)));
    else
        return SetOnUpdate(Callback<void(Color)>(std::forward<F>(evento)));
}
