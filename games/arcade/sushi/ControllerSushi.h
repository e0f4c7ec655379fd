// Runs the plate and its pieces, keeps the score, and makes the computer pinch blindly now and then.
#pragma once

#include "framework/motion/Rotazione.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sushi {

class BacchetteSushi;

class ControllerSushi : public LevelController {
public:
    float velocitaRotazione = -6; // hundreds of degrees a second
    int puntiInMenoPerErrore = 2;
    DifficultyValue sogliaErroreCPU; // seconds between two blind pinches
    Ref<BacchetteSushi> giocatoreBlu;
    Ref<Rotazione> scriptRotazione;
    Ref<Object> telecamera;
    std::vector<Ref<Object>> posizioniInizialiPezzi;
    Ref<Object> sashimiTemplate;
    std::vector<SoundRef> suoniErrore, suoniPreso, suoniPresoOnigiri, suoniChomp;
    SoundRef suonoServito;

    std::vector<Ref<Object>> pezziInCampo;
    int numeroPezziInGioco = 0; // on the plate or in the air
    bool isCreatingPezzi = false;
    float difficoltaCPU = 0.2f; // its chance to pinch when a piece comes
    float timerErroreCPU = 0, sogliaErroreCPURicavata = 0;

    static int Punti(bool isOnigiri) { return isOnigiri ? 3 : 1; }
    float VelocitaPiatto() const { return scriptRotazione->rotazione.z; }
    // Where the plate takes a point in so many seconds.
    Vec2 GiratoPer(float secondi, Vec2 punto) const;

    // A piece has reached a mouth.
    void TogliPezzo(Player player, bool isOnigiri);
    void Mancato(Player player);
    void PezziFiniti();
    void CreaPezzi() { Run(CreaPezziRoutine()); }

    void OnStarted() override;
    void OnFrame() override;

private:
    Routine InizializzaRoutine();
    Routine CreaPezziRoutine();
    Routine PezziFinitiRoutine();
    TweenRef CambiaVelocita(float velocita, float durata);
};

} // namespace Ostrevan::Brisolas::Sushi
