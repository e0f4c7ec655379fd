// Transizione under the English names of the utility library. Each name refers to the field that the engine
// reads, and the rules are the same (Transizione.h), but for its sounds, which have no delay.
//
//   RTransition:
//     entryAnimation: {scale: {duration: 0.3, curve: BackOut}, opacity: {}}
//     exitAnimation: {opacity: {}}
//
//   toast->Appear();
//   toast->DisappearWithDelay(true);
#pragma once

#include "framework/transition/Transizione.h"

// Nearly all its fields are references into Transizione, so a value set under either name is at
// once seen under the other. A new name must be bound to the base's field in the same way; a plain
// member would be a second value that the engine does not read.
class RTransition : public Transizione {
public:
    // Views of the engine's parts; assigning one assigns its part.
    template <class Part> struct Animation {
        Part& part;
        // Bound through part, so it must stay declared after it: members are initialized in the
        // order of their declaration.
        AnimationParameters& parameters = part.parametri;
    };
    struct ScaleAnimation : Animation<AnimazioneScala> {
        Vec3& scale = part.scala;

        // Reference members leave a class without a copy assignment of its own, hence this one. It
        // writes the other's values into the engine's part, and the view stays bound to that same
        // part.
        void operator=(const ScaleAnimation& other) { part = other.part; }
    };
    struct RotationAnimation : Animation<AnimazioneRotazione> {
        Vec3& rotation = part.rotazione;

        void operator=(const RotationAnimation& other) { part = other.part; }
    };
    struct MovementAnimation : Animation<AnimazioneMovimento> {
        using MovementType = AnimazioneMovimento::TipoMovimento; // Vector or Position

        MovementType& movementType = part.tipoMovimento;
        bool& localCoordinates = part.coordinateLocali;
        Vec3& movementVector = part.vettoreMovimento;
        Ref<Object>& movementPosition = part.posizioneMovimento;

        // Both the vector and the position can be reached whatever the type is; these two ask the
        // part which of them counts.
        bool IsMovementVector() const { return part.IsMovimentoVettore(); }
        bool IsMovementPosition() const { return part.IsMovimentoPosizione(); }
        void operator=(const MovementAnimation& other) { part = other.part; }
    };
    struct OpacityAnimation : Animation<AnimazioneOpacita> {
        float& opacity = part.opacita;
        std::string& colorPropertyName = part.nomeProprietaColore;
        bool& hasMaterial = part.hasMaterial;

        void SetHasMaterial(bool value) { part.SetHasMaterial(value); }
        bool HasMaterial() const { return part.HasMaterial(); }
        void operator=(const OpacityAnimation& other) { part = other.part; }
    };
    // A plain value, which other components hold too.
    struct SoundParameters {
        std::vector<SoundRef> sound; // one of them
        float pitch = 1, randomPitch = 0, volume = 1;
    };

    struct FullAnimation {
        // Must stay first, since the members below are bound through it.
        AnimazioneCompleta& way;
        // References too, so that WasRead, by setting SCALE, switches on way.SCALA.
        bool &SCALE = way.SCALA, &MOVEMENT = way.MOVIMENTO, &ROTATION = way.ROTAZIONE, &OPACITY = way.OPACITA,
             &SOUND = way.SUONO;
        // The inner braces fill the base Animation with its part; parameters and the named fields
        // then follow from their own initializers.
        ScaleAnimation scale{{way.scala}};
        MovementAnimation movement{{way.movimento}};
        RotationAnimation rotation{{way.rotazione}};
        OpacityAnimation opacity{{way.opacita}};
        // The one member here with storage of its own. The switch SOUND still belongs to the
        // engine, while RTransition::Sound reads the clip, pitch and volume from here.
        SoundParameters sound;
        WrappedEvent<>& animationStartedEvent = way.eventoAnimazioneIniziata;
        WrappedEvent<>& animationFinishedEvent = way.eventoAnimazioneFinita;

        float TotalAnimationTime() const { return way.TempoAnimazioneTotale(); }
        void WasRead(std::string_view field);
        // Assigning way covers what the references point to; sound lives outside it and has to be
        // copied separately.
        void operator=(const FullAnimation& other) {
            way = other.way;
            sound = other.sound;
        }
    };

    bool& timeIndependent = timeIndipendent;
    bool& isStatic = statico;
    bool& disableOnExit = disattivaAllUscita;
    // The base is constructed before these members, so both views bind to parts that already
    // exist.
    FullAnimation entryAnimation{animazioneEntrata}, exitAnimation{animazioneUscita};
    float disappearDelay = 0; // seconds of scaled time

    Vec3 &initialScale = scalaIniziale, &initialRotation = rotazioneIniziale;
    Vec3 &initialPosition = posizioneIniziale, &initialLocalPosition = posizioneLocaleIniziale;
    float& initialOpacity = opacitaIniziale;
    ElementoGrafico& graphicElement = elementoGrafico;
    bool& initialized = inizializzato;

    void Appear() { Appari(); }
    void Appear(Callback<void()> appearCallbackRuntime) { Appari(std::move(appearCallbackRuntime)); }
    void Disappear(bool deactivate) { Scompari(deactivate); }
    void Disappear(bool deactivate, Callback<void()> disappearCallbackRuntime) {
        Scompari(deactivate, std::move(disappearCallbackRuntime));
    }
    void Disappear(Callback<void()> hideCallbackRuntime) { Scompari(std::move(hideCallbackRuntime)); }
    // A lambda without captures converts to a Callback and, by way of a function pointer, also to
    // bool, which would leave the call undecided between the overloads above. This template
    // matches it exactly.
    void Disappear(std::invocable auto hideCallbackRuntime) { Scompari(std::move(hideCallbackRuntime)); }
    // After disappearDelay, unless it appears, disappears or is switched off before.
    void DisappearWithDelay(bool deactivate);
    void Deactivate() { Disattiva(); }
    void AppearButton() { BottoneAppari(); }
    void DisappearButton() { BottoneScompari(); }

    void Initialize() { Inizializza(); }
    void GetReference() { PrendiReference(); }
    void GetInitialValues() { PrendiValoriIniziali(); }
    // These are home, whatever it looked like at first.
    void EnsureCorrectInit(float opacity, Vec3 scale);
    std::string InitialValuesToString() const;

    // The name of the base is needed here: these methods hide those of the same name in
    // Transizione, and an unqualified call would find only this class's own.
    float GetOpacity(const OpacityAnimation& of) const { return Transizione::GetOpacity(of.part); }
    void SetOpacity(float value, const OpacityAnimation& of) { Transizione::SetOpacity(value, of.part); }
    bool CancelAnimation() { return CancellaAnimazione(); }
    void AppearedCallback(const Callback<void()>& callback) { CallbackApparsa(callback); }
    void DisappearedCallback(const Callback<void()>& callback) { CallbackScomparsa(callback); }
    void DisappearFinished(bool deactivate, const Callback<void()>& callback) {
        ScomparsaFinita(deactivate, callback);
    }

private:
    // Replaces the engine's own handling of sounds, so that entry and exit each use the sound kept
    // in their FullAnimation.
    void Sound(bool isEntry) override;
};
// Stands in the header, unlike the other records, because components elsewhere hold these
// parameters and need the description too.
RECORD_FIELDS(RTransition::SoundParameters, sound, pitch, randomPitch, volume)

// Any object appears and disappears: with its transition, or at once if it has none.
struct TransitionExtensionMethod {
    static void Appear(Ref<Object> object, Callback<void()> appearCallback = {}) {
        TransizioneExtensionMethod::Appari(object, std::move(appearCallback));
    }
    static void Disappear(Ref<Object> object, bool deactivate, Callback<void()> disappearCallback = {}) {
        TransizioneExtensionMethod::Scompari(object, deactivate, std::move(disappearCallback));
    }
    // Leaving out deactivate means true, so the object is switched off in the end; pass false to
    // the longer form to keep it on.
    static void Disappear(Ref<Object> object, Callback<void()> disappearCallback = {}) {
        Disappear(object, true, std::move(disappearCallback));
    }
    // Needed for the same reason as in the class: a bare lambda could otherwise also be taken for
    // the bool deactivate.
    static void Disappear(Ref<Object> object, std::invocable auto disappearCallback) {
        Disappear(object, true, std::move(disappearCallback));
    }
};
