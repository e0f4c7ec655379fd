// A button: press, hold, tap, long press and cancel, each with its animation, sound and event. It is pressed
// by a finger on its object in the interface, or by a touch area in the game's world.
//
//   Bottone:
//     onTap: Menu.Open
//     elementi: [{oggettoAnimato: '@/Face', scala: {valorePremuto: [0.94, 0.94, 1]}}]
//
//   button->callback.onPress.AddRuntimeListener({this, &Frog::Jump});
//
// frames/templates/Button.yaml is one ready to use. A tap is a press that is let go on the button; sliding
// off cancels it, and so does scrolling the list that holds the button. All its times are unscaled time.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "framework/graphics/LayoutDrift.h"
#include "framework/touch/Tocco.h"
#include "framework/tween/ParametriAnimazione.h"
#include "framework/tween/Tween.h"
#include "runtime/object/Component.h"
#include "runtime/sound/SoundClip.h"

class Graphic;
class ScrollView;
class Touchable;

class Bottone : public Component, public PointerHandler, public DragHandler {
public:
    enum class TipoAnimazione { Premi, Rilascia, Cancella, Attiva, Disattiva };

    struct Callback {
        WrappedEvent<> onTap;
        WrappedEvent<> onLongPress; // only when the content listens
        WrappedEvent<> onPress;
        WrappedEvent<> onKeep;    // in every frame of a press
        WrappedEvent<> onRelease; // whatever became of the press
        WrappedEvent<> onExit;    // cancelled
        WrappedEvent<> onBeginDrag;
        WrappedEvent<> onDrag, onEndDrag; // not inside a list, which drags itself
        WrappedEvent<> onAttiva, onDisattiva;
    };

    struct ParametriSuono {
        SoundRef suono;
        float pitch = 1, randomPitch = 0, volume = 1;
    };
    struct Suono {
        enum class TipoSuono { OnPress, OnTap, OnLongPress, OnCancel, OnActivate, OnDeactivate };

        TipoSuono tipoSuonoSelezionato = TipoSuono::OnPress;
        ParametriSuono onPress, onTap, onLongPress, onCancel, onActivate, onDeactivate;

        ParametriSuono& PrendiParametriInBaseAlTipoSuono(TipoSuono tipo);
    };

    // A part of the button that moves with it. What the content says about a sub-animation switches it on.
    struct Elemento {
        enum class Look { AtRest, Pressed, Inactive };
        struct Animazione {
            TipoAnimazione animazioneDaModificare = TipoAnimazione::Premi;
            AnimationParameters onPress{0, 0.2f, CurvaAnimazione::BackOut()};
            AnimationParameters onRelease{0, 0.2f, CurvaAnimazione::BackOut()};
            AnimationParameters onCancel{0, 0.5f, CurvaAnimazione::Logaritmica()};
            AnimationParameters onActivate{0, 0.2f, CurvaAnimazione::BackOut()};
            AnimationParameters onDeactivate{0, 0.2f, CurvaAnimazione::Logaritmica()};

            const AnimationParameters& PrendiParametriInBaseAlTipoAnimazione(TipoAnimazione tipo) const;
        };
        struct Scala : Animazione {
            Vec3 valorePremuto{1.2f, 1.2f, 1.2f}, valoreDisattivato{0.8f, 0.8f, 0.8f},
                valoreIniziale{1, 1, 1};
            // The values are the width and height of the graphic, so that round corners stay round.
            bool usaRettangolo = false;
        };
        // Ways from the place at rest.
        struct Movimento : Animazione {
            Vec3 valorePremuto, valoreDisattivato, valoreIniziale;
            LayoutDrift drift;
        };
        struct Rotazione : Animazione {
            Vec3 valorePremuto, valoreDisattivato, valoreIniziale; // local angles in degrees
        };
        struct Colore : Animazione {
            Color valorePremuto, valoreDisattivato{0.5f, 0.5f, 0.5f, 1}, valoreIniziale;
            // Without a word from the content it is the colour that the graphic has at first.
            bool isInizialeDato = false;
            void WasRead(std::string_view field) { isInizialeDato |= field == "valoreIniziale"; }
        };

        std::string nome;
        Ref<Object> oggettoAnimato;
        Ref<Graphic> graphic;
        bool SCALA = false, MOVIMENTO = false, ROTAZIONE = false, COLORE = false;
        Scala scala;
        Movimento movimento;
        Rotazione rotazione;
        Colore colore;
        bool isNoto = false; // how it looks at rest; a copy may be made while it looks pressed or inactive
        Look look = Look::AtRest; // the last one shown
        struct Posto {
            Vec3 posizione, angoli, misura;
            Color colore;
            bool isARiposo = true; // neither pressed nor inactive, nor on its way
        };
        std::optional<Posto> copiatoDa; // how the original was then; until the copy is created

        Elemento() = default;
        explicit Elemento(Ref<Object> oggetto);
        void AggiornaGraphicElemento();
        // How it looks at rest; its colour only when the button is active.
        void PrendiValoriIniziali(bool isAttivo = false);
        // Its scale, or its size where that is animated.
        Vec3 Misura() const;
        // A copy rests as its original does, but for what it was given meanwhile, such as its place.
        void PrendiPostoDellaCopia();
        bool ComponenteGraficoMancante() const;
        bool ComponenteOggettoMancante() const { return !oggettoAnimato; }

        void Show(Look nuovo, TipoAnimazione tipo, bool istantaneo);
        void WasRead(std::string_view field);
        void WasCopied(const Elemento& from);
        // What the content says that can't work, if anything.
        std::string_view Fault() const;
    };

    bool attivo = true;       // its look; changed with Attiva and Disattiva
    bool interactable = true; // whether it accepts presses
    // Each of several fingers on it taps, as when two drum. Otherwise only one of them does.
    bool countsEachFinger = false;
    // For some seconds after a press no other one counts.
    bool lockButtonAfterInteraction = false;
    float lockButtonDuration = 1;
    bool debug = false;              // logs what happens
    Ref<Object> inactiveButtonState; // shown while it is not active
    Ref<Touchable> touchable;        // presses it outside the interface
    bool SUONO = false;              // whether it sounds
    Suono suono;
    float sogliaLongPress = 0.5f; // seconds
    Callback callback;
    std::vector<Elemento> elementi;

    // ---- The press in progress ----
    bool premuto = false;
    float timerPremuto = 0;
    bool hasPressed = false, hasTapped = false; // locked
    bool hasLongPressed = false, hasExit = false, hasDragged = false, hasCanceled = false;
    Ref<ScrollView> scrollRect;
    bool isInsideScrollRect = false, isApplicationQuitting = false;

    bool IsAttivo() const { return attivo; }
    bool IsInteractable() const { return interactable; }
    bool HasTouchable() const { return touchable != nullptr; }
    bool HasLongPress() const { return callback.onLongPress.GetEventCount() > 0; }
    bool HasDragged() const { return hasDragged; }
    // The press belongs to the finger that came last. Lifting an earlier one is a tap at most.
    bool IsPressedBy(int finger) const { return premuto && finger == finger_; }

    // Accepts presses and shows it, or neither.
    void Attiva() { Attiva(false); }
    void Attiva(bool animazioneIstantanea);
    void Disattiva() { Disattiva(false); }
    void Disattiva(bool animazioneIstantanea);
    // Looks the same, and nobody hears of it.
    void AttivaInterazione() { interactable = true; }
    void DisattivaInterazione() { interactable = false; }

    void SetTouchable(Ref<Touchable> nuovo) { touchable = nuovo; }
    void RimuoviTouchable() { touchable = nullptr; }
    // An editor's buttons for what the content sets; they do nothing in the app.
    void ImpostaTouchable() {}
    void ImpostaValoriIniziali() {}
    void AggiungiElementoRuntime(Elemento elemento) { elementi.push_back(std::move(elemento)); }
    void AggiungiElemento() { elementi.emplace_back(); }
    // What it looks like now is how it looks at rest.
    void SalvaValoriIniziali();
    // The sound or the animation alone, without a change of state.
    void Suona(Suono::TipoSuono tipo);
    void Anima(TipoAnimazione tipo, bool istantaneo = false);
    virtual void DebugPrint(std::string_view mess) const;

    // Fingers on the interface. Inside a list they also push the list.
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    // Fingers on a Touchable, whose events the content wires to these.
    void OnPointerDown(const ToccoRef& tocco);
    void OnPointerUp(const ToccoRef& tocco);
    void OnPointerExit(const ToccoRef& tocco);
    void OnBeginDrag(const ToccoRef& tocco);
    void OnDrag(const ToccoRef& tocco);
    void OnEndDrag(const ToccoRef& tocco);

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnAppQuits() override { isApplicationQuitting = true; }

protected:
    // ---- Where a variant may differ ----
    virtual void OgniElemento(const ::Callback<void(Elemento&)>& visit);
    // What changes at once when it becomes active or inactive.
    virtual void MostraAttivo();
    virtual void OnListBeginsToScroll(PointerEvent&) { OnCancel(); }

    void Down(int finger, ToccoRef tocco = nullptr);
    void Up(int finger);
    void Exit(int finger);
    void BeginDrag();

    void OnPress();
    void OnKeep();
    bool OnTap(int finger); // false while a lock refuses it
    void OnLongPress();
    void OnRelease();
    void OnCancel();
    // For a press that ends with neither a tap nor a cancel.
    void StopLookingPressed();

private:
    bool MayTap() const { return premuto && !hasExit && !hasLongPressed && !hasCanceled; }
    void EndPress();
    // False while a lock from last time holds; otherwise it holds from now on.
    bool Lock(bool& isLocked, void (Bottone::*unlock)());
    void UnlockPress() { hasPressed = false; }
    void UnlockTap() { hasTapped = false; }

    // Until it is first seen its look stays, which is the one at rest. Then it shows its state.
    bool isCreated_ = false;
    int finger_ = 0;
    ToccoRef tocco_;           // the same finger, if it came from a Touchable
    std::vector<int> earlier_; // fingers that still lie on it and may tap
};
