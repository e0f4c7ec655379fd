// Bottone under the English names of the utility library. Each name refers to the field that the engine
// reads, and content may use either. The rules are the same (Bottone.h), with two additions: it can tell taps
// from scrolling more finely, and it greys its foreground while it is deactivated.
//
//   RButton:
//     onTap: Pager.Next
//     foregroundElements: ['@/Face/Icon']
//     elements: [{animatedObject: '@/Face', scale: {pressedValue: [0.94, 0.94, 1]}}]
#pragma once

#include "framework/button/Bottone.h"

class RButton : public Bottone {
public:
    enum class AnimationType { Press, Release, Cancel, Activate, Deactivate };

    struct Callback {
        Bottone::Callback& events;
        WrappedEvent<>&onTap = events.onTap, &onLongPress = events.onLongPress;
        WrappedEvent<>&onPress = events.onPress, &onKeep = events.onKeep, &onRelease = events.onRelease;
        WrappedEvent<>& onExit = events.onExit;
        WrappedEvent<>&onBeginDrag = events.onBeginDrag, &onDrag = events.onDrag,
        &onEndDrag = events.onEndDrag;
        WrappedEvent<>&onActivate = events.onAttiva, &onDeactivate = events.onDisattiva;
    };

    // Views of the engine's records; assigning one assigns its record.
    struct SoundParameters {
        ParametriSuono& record;
        SoundRef& sound = record.suono;
        float &pitch = record.pitch, &randomPitch = record.randomPitch, &volume = record.volume;

        void operator=(const SoundParameters& other) { record = other.record; }
    };
    struct Sound {
        enum class SoundType { OnPress, OnTap, OnLongPress, OnCancel, OnActivate, OnDeactivate };

        Suono& record;
        SoundType soundTypeSelected = SoundType::OnPress;
        SoundParameters onPress{record.onPress}, onTap{record.onTap}, onLongPress{record.onLongPress};
        SoundParameters onCancel{record.onCancel}, onActivate{record.onActivate},
            onDeactivate{record.onDeactivate};

        SoundParameters GetParametersInBaseSoundType(SoundType type) const {
            return {record.PrendiParametriInBaseAlTipoSuono(Suono::TipoSuono(type))};
        }
        void operator=(const Sound& other) { record = other.record; }
    };

    struct Element : Elemento {
        template <class Record> struct Animation {
            using Value = decltype(Record::valorePremuto);

            Record& record;
            AnimationType animationType = AnimationType::Press;
            AnimationParameters &onPress = record.onPress, &onRelease = record.onRelease,
                                &onCancel = record.onCancel;
            AnimationParameters &onActivate = record.onActivate, &onDeactivate = record.onDeactivate;
            Value &pressedValue = record.valorePremuto, &deactivatedValue = record.valoreDisattivato,
                  &initialValue = record.valoreIniziale;

            const AnimationParameters& GetParametersInBaseAnimationType(AnimationType type) const {
                return record.PrendiParametriInBaseAlTipoAnimazione(TipoAnimazione(type));
            }
            void operator=(const Animation& other) { record = other.record; }
        };
        struct Scale : Animation<Scala> {
            bool& useRectSize = record.usaRettangolo;

            void operator=(const Scale& other) { record = other.record; }
        };
        using Movement = Animation<Movimento>;
        using Rotation = Animation<Rotazione>;
        struct Colore : Animation<Elemento::Colore> {
            void WasRead(std::string_view field) { record.isInizialeDato |= field == "initialValue"; }
        };

        Ref<Object>& animatedObject = oggettoAnimato;
        bool &SCALE = SCALA, &MOVEMENT = MOVIMENTO, &ROTATION = ROTAZIONE, &COLOR = COLORE;
        Scale scale{{.record = scala}};
        Movement movement{.record = movimento};
        Rotation rotation{.record = rotazione};
        Colore color{{.record = colore}};

        Element() = default;
        explicit Element(Ref<Object> animated) : Elemento(animated) {}
        // The copy's names refer to its own fields.
        Element(const Element& other) : Elemento(other) {}
        void operator=(const Element& other) { Elemento::operator=(other); }

        void InitializeValues(bool isActive = false) { PrendiValoriIniziali(isActive); }
        void UpdateGraphicElement() { AggiornaGraphicElemento(); }
        bool MissingGraphicComponent() const { return ComponenteGraficoMancante(); }
        bool MissingObjectComponent() const { return ComponenteOggettoMancante(); }
        void WasRead(std::string_view field);
    };

    bool& active = attivo;
    bool& SOUND = SUONO;
    Sound sound{suono};
    float& longPressThreshold = sogliaLongPress;
    Callback callback{Bottone::callback};
    std::vector<Element> elements;

    // In a list that still moves, whatever moved it, a press does not tap.
    bool avoidTapsWhenScrolling = false;
    // In a list, a short press that moves only a little is still a tap.
    bool beLenientInCancelingDueToScrollStart = false;
    bool debugAdvancedTapConsiderations = false; // like `debug`, it logs nothing
    std::vector<Ref<Graphic>> foregroundElements;
    Color foregroundColorWhenDeactivated{0.5f, 0.5f, 0.5f, 1};

    bool& pressed = premuto;
    float& timerPressed = timerPremuto;
    bool ignoringThisTap = false;
    std::vector<Color> initialForegroundColors; // as they were at the first deactivation

    // Its look. Whether the component runs is Component::IsActive.
    bool IsActive() const { return IsAttivo(); }
    bool BeLenientInCancelingDueToScrollStart() const { return beLenientInCancelingDueToScrollStart; }

    void Activate() { Attiva(); }
    void Activate(bool instant) { Attiva(instant); }
    void Deactivate() { Disattiva(); }
    void Deactivate(bool instant) { Disattiva(instant); }
    void SetActive(bool isActive, bool instant = false) {
        isActive ? Activate(instant) : Deactivate(instant);
    }
    void ActivateInteraction() { AttivaInterazione(); }
    void DeactivateInteraction() { DisattivaInterazione(); }
    void SetInteractable(bool isInteractable) { interactable = isInteractable; }

    void RemoveTouchable() { RimuoviTouchable(); }
    void AddElement() { elements.emplace_back(); }
    void AddElementRuntime(const Element& element) { elements.push_back(element); }
    void SaveInitialValues() { SalvaValoriIniziali(); }
    void Play(Sound::SoundType soundType) { Suona(Suono::TipoSuono(soundType)); }
    void DoAnimation(AnimationType animationType, bool instant = false) {
        Anima(TipoAnimazione(animationType), instant);
    }
    void DebugPrint(std::string_view) const override {}

    using Bottone::OnDrag, Bottone::OnEndDrag, Bottone::OnPointerDown, Bottone::OnPointerUp;
    // A press by code.
    void OnPointerDown() { Press(NO_FINGER); }
    void OnPointerUp() { Release(NO_FINGER); }
    void OnPointerDown(PointerEvent& event) override { Press(event.finger); }
    void OnPointerUp(PointerEvent& event) override { Release(event.finger); }
    void OnPotentialDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    // Cancels the press if the list around it is being scrolled. The pointer may be none.
    void ConsiderCancelDueToDrag(const PointerEvent* pointer);

private:
    static constexpr int NO_FINGER = -1000000;

    void Press(int finger);
    void Release(int finger);
    void OgniElemento(const ::Callback<void(Elemento&)>& visit) override;
    void MostraAttivo() override;
    void OnListBeginsToScroll(PointerEvent& event) override { ConsiderCancelDueToDrag(&event); }
};
