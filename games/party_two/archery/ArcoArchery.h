// A bow with its quiver, and its arrows. An arrow goes from the quiver to the string, and from there a fixed
// way straight ahead, through all that it meets.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Archery {

class ArcoArchery;
class ControllerArchery;

class FrecciaArchery : public Component {
public:
    float distanza = 10;
    Curve curvaSparo;
    Ref<ArcoArchery> owner;
    Giocatore giocatore = Giocatore::ROSSO;
    Ref<TrailRenderer> trail; // behind its head

    void ImpostaDirezione(Vec2 direction) { object.SetRotation(Quat::UpAlong(direction)); }
    void Lancia(float tempo);
    void Disattiva();

    void OnTriggerEntered(const Contact& contact) override;
};

class ArcoArchery : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    float velocitaThrow = 10;                            // seconds of a flight
    float velocitaLerpRotazione = 10, lerpRotazione = 5; // how fast the computer turns it, and a person
    Ref<Object> arco;                                    // turns; it shoots along its up axis
    Ref<Object> centro;                                  // the finger's offset counts from here
    Ref<Object> posizioneToccoIniziale;
    float sensibilitaCaricamento = 1; // draw for a unit of the finger's way
    float tensioneMassimaCorda = 1.5f;
    float secondiCooldown = 0.5f; // unscaled, from the quiver to the string
    int munizioni = 3;            // the nocked one included
    float tempoCooldownCPU = 0.5f;
    Curve cordaReturnCurve;
    Ref<ControllerArchery> controller;
    Ref<LineRenderer> corda;
    Ref<Object> ancoraCordaSinistra, ancoraCordaDestra, ancoraCordaCentrale;
    Ref<SpriteRenderer> spriteSinistro, spriteDestro;
    Ref<PoolSystem> poolFrecce, poolFrecceFaretra;
    Ref<Object> containerFrecceFaretra; // the slot of a single arrow
    Ref<SpriteRenderer> faretra;
    Ref<Touchable> triggerTouchable;
    Ref<Object> posizionePrimaFreccia, posizioneUltimaFreccia;
    std::vector<SoundRef> suonoFrecciaLanciata;
    SoundRef suonoCordaVuota;

    // ---- The game as it runs ----
    float caricamento = 0; // the draw, from 0 to 1; it is only seen, and changes no flight
    Ref<FrecciaArchery> frecciaIncoccata;
    bool CPU = false;
    float coordinataInizialeCordaCentrale = 0, coordinataInizialeFreccia = 0;
    bool isDitoDown = false, isSpawnandoFreccia = false;
    TweenRef tweenRitornoCorda;
    float timerCooldownCPU = 0;
    bool isRiempendoFaretra = false;
    std::vector<Ref<Object>> listaFrecceFaretra;
    float incertezza = 0; // the computer aims so far to the right

    Player Seat() const { return GiocatoreMethods::ToPlayer(giocatore); }
    static Quat RotazioneGiocatore(Giocatore giocatore);
    void ImpostaGiocatore();
    void ImpostaCPU();
    void PoolInizializzato() {}

    // ---- The quiver ----
    void RiempiFaretra(Callback<void()> callback);
    void SvuotaFaretra();
    Object& CreaFrecciaFaretra(Vec3 position, Quat rotation);
    void SpawnaFreccia();

    // ---- Shooting ----
    void OnPress(ToccoRef tocco);
    void OnKeep(ToccoRef tocco);
    void OnRelease(ToccoRef tocco);
    void LasciaTouchable();
    void LanciaFreccia();
    void FrecciaConclusa();

    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    Routine Refill(Callback<void()> callback);
    Routine Nock();
    void TurnTowards(Vec2 aim, float rate);
    void Draw(float amount);
    void LetStringGo();
    void PlayComputer();

    RoutineHandle refill_, nocking_;
};

} // namespace Ostrevan::Brisolas::Archery
