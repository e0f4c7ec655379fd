// Lets a panel, a popup or a piece appear and disappear. The content describes both ways, each of up to five
// parts; a part that it names is switched on:
//
//   Transizione:
//     animazioneEntrata: {scala: {durata: 0.3, curva: BackOut}, opacita: {}}
//     animazioneUscita: {scala: {}, opacita: {}}
//
//   panel->Appari();
//   panel->Scompari([this] { NextPage(); });
//
// It brings the object back to where, how large and how opaque it was at first. The other direction may
// interrupt it: then the first callback never comes. Called again in the same direction, it does nothing.
// Switched off on the way, it is as at first, and no callback comes; one that was leaving for good stays off.
#pragma once

#include "framework/events/EventoWrapped.h"
#include "framework/graphics/ElementoGrafico.h"
#include "framework/graphics/LayoutDrift.h"
#include "framework/tween/ParametriAnimazione.h"
#include "framework/tween/Tween.h"
#include "runtime/object/Component.h"
#include "runtime/object/Routine.h"
#include "runtime/sound/SoundClip.h"

class Transizione : public Component {
public:
    struct Animazione {
        AnimationParameters parametri; // a curve without keys eases in and out
    };
    // The values are where the entry begins and where the exit ends.
    struct AnimazioneScala : Animazione {
        Vec3 scala;
    };
    struct AnimazioneRotazione : Animazione {
        Vec3 rotazione; // degrees
    };
    struct AnimazioneMovimento : Animazione {
        enum class TipoMovimento { Vettore, Posizione, Vector = Vettore, Position = Posizione };

        // A way from the object's place, or the place of a marker.
        TipoMovimento tipoMovimento = TipoMovimento::Vettore;
        bool coordinateLocali = false;
        Vec3 vettoreMovimento;
        Ref<Object> posizioneMovimento;

        bool IsMovimentoVettore() const { return tipoMovimento == TipoMovimento::Vettore; }
        bool IsMovimentoPosizione() const { return tipoMovimento == TipoMovimento::Posizione; }
    };
    struct AnimazioneOpacita : Animazione {
        float opacita = 0;
        // For what is drawn with materials: the colour that fades.
        std::string nomeProprietaColore = "_Color";
        bool hasMaterial = false;

        void SetHasMaterial(bool valore) { hasMaterial = valore; }
        bool HasMaterial() const { return hasMaterial; }
    };
    struct ParametriSuono {
        std::vector<SoundRef> suono; // one of them
        float delay = 0;             // only when it appears
        float pitch = 1, randomPitch = 0, volume = 1;
    };

    struct AnimazioneCompleta {
        bool SCALA = false, MOVIMENTO = false, ROTAZIONE = false, OPACITA = false, SUONO = false;
        AnimazioneScala scala;
        AnimazioneMovimento movimento;
        AnimazioneRotazione rotazione;
        AnimazioneOpacita opacita;
        ParametriSuono suono;
        WrappedEvent<> eventoAnimazioneIniziata, eventoAnimazioneFinita;

        // Until the last part has arrived; the sound does not count.
        float TempoAnimazioneTotale() const;
        void WasRead(std::string_view field);
    };

    bool timeIndipendent = true; // goes on while the game stands still
    // Home is where it stood at first; otherwise where it stands when it appears.
    bool statico = true;
    bool onEnable = false; // appears whenever it is switched on
    bool onStart = false;  // appears once, in its first frame
    bool disattivaAllUscita = true;
    AnimazioneCompleta animazioneEntrata, animazioneUscita;

    Vec3 scalaIniziale{1, 1, 1}, rotazioneIniziale, posizioneIniziale, posizioneLocaleIniziale;
    float opacitaIniziale = 1;
    ElementoGrafico elementoGrafico;
    bool isAppearing = false, isDisappearing = false;
    bool isUI = false, inizializzato = false, isApplicationQuitting = false;

    void Appari() { Appari(nullptr); }
    void Appari(Callback<void()> callbackAppariRuntime);
    // Does nothing to what is switched off.
    void Scompari(bool disattiva) { Scompari(disattiva, nullptr); }
    void Scompari(bool disattiva, Callback<void()> callbackScompariRuntime);
    void Scompari(Callback<void()> callback) { Scompari(true, std::move(callback)); }
    // A lambda without captures would convert to bool as well.
    void Scompari(std::invocable auto callback) { Scompari(true, std::move(callback)); }
    // For the content: what it says itself about switching off.
    void Scompari() { Scompari(disattivaAllUscita, nullptr); }
    void Disattiva() { object.SetActive(false); }
    // An editor's buttons. Components only run in a running world, so it is always playing.
    void BottoneAppari() { Appari(); }
    void BottoneScompari() { Scompari(); }
    bool IsPlaying() const { return true; }
    // What the content says that can't work, if anything.
    std::string_view Fault() const;

    // Notes what "home" is; by itself when it is created, interface elements in their first frame.
    void Inizializza();
    void PrendiReference();
    void PrendiValoriIniziali();
    float GetOpacity(const AnimazioneOpacita& parte) const;
    void SetOpacity(float valore, const AnimazioneOpacita& parte);
    // True when there was something to end.
    bool CancellaAnimazione();
    void CallbackApparsa(const Callback<void()>& callback);
    void CallbackScomparsa(const Callback<void()>& callback);
    void ScomparsaFinita(bool disattiva, const Callback<void()>& callback);

    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAppQuits() override { isApplicationQuitting = true; }

protected:
    virtual void Sound(bool isEntry);

private:
    void Begin(AnimazioneCompleta& way, Callback<void()> callback);
    void End();
    // The same for all parts of an animation.
    void Set(const TweenRef& tween, const Animazione& parte) const;
    void Fade(float from, float to, const AnimazioneOpacita& parte);
    void Move(Vec3 target, const AnimazioneMovimento& movimento, bool isLocal);
    void GoHome(bool isLocal);
    Vec3 LocalHome();
    void Restore(bool alsoPlace);
    Vec3 Away(const AnimazioneMovimento& movimento) const;
    void PlayEntrySound() { PlaySound(animazioneEntrata); }
    void PlaySound(const AnimazioneCompleta& way) const;

    Callback<void()> callbackAtEnd_;
    bool deactivateAtEnd_ = false;
    LayoutDrift drift_;
    RoutineHandle soundToCome_;
};
ENUM_NAMES(Transizione::AnimazioneMovimento::TipoMovimento, Vettore, Posizione, Vector, Position)

// Any object appears and disappears: with its Transizione, or at once if it has none. Without one it is
// always switched off.
struct TransizioneExtensionMethod {
    static void Appari(Ref<Object> oggetto, Callback<void()> callbackAppari = {});
    static void Scompari(Ref<Object> oggetto, bool disattiva, Callback<void()> callbackScompari = {});
    static void Scompari(Ref<Object> oggetto, Callback<void()> callbackScompari = {});
    static void Scompari(Ref<Object> oggetto, std::invocable auto callbackScompari) {
        Scompari(oggetto, true, std::move(callbackScompari));
    }
};
