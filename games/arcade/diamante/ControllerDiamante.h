// Jewel thieves: a diamond lies under a glass case that slides away after a random wait. The first hand to
// reach it then scores; one that comes too early hits the glass and is out of play for a while.
#pragma once

#include "games/arcade/diamante/Guardia.h"
#include "games/arcade/diamante/ManoDiamante.h"

namespace Ostrevan::Brisolas::Game {
class FloatingTexts;
}

namespace Ostrevan::Brisolas::Diamante {

class ControllerDiamante : public LevelController {
public:
    // ---- Set in the template. Each "velocita" is a duration in seconds ----
    float velocitaTogliTeca = 0.3f, velocitaMettiTeca = 2;
    Curve curvaAnimazioneTogliTeca, curvaAnimazioneMettiTeca;
    float velocitaMassimaCPU = 1; // the weakest computer's reaction, before its random part
    float sogliaMinimaAlzaTeca = 1, sogliaMassimaAlzaTeca = 5; // the wait before a lift
    Color coloreTecaMessa, coloreTecaTolta;                    // the floor, with the case down and up
    Ref<ManoDiamante> manoRossa, manoBlu;
    Ref<Object> teca, posizioneTecaAlzata;
    Ref<Camera> telecamera;
    Ref<Object> diamante;
    Ref<Particles> diamanteGrabVFX, diamanteGrabStarsVFX;
    std::vector<Ref<Object>> raggi; // the alarm's beams, on while the case is down
    SoundRef suonoDiamantePreso, suonoTogliTeca, suonoMettiTeca;
    Ref<FloatingTexts> punti;
    Ref<Guardia> guardia;

    // ---- The game as it runs ----
    bool isTecaAlzata = false; // from the start of a lift to the end of the return
    bool diamantePreso = false;
    bool isTogliendoTeca = false, isMettendoTeca = false;
    float timerAlzaTeca = 0, sogliaAlzaTeca = 0;

    void TogliTeca();
    void MettiTeca();
    void DiamantePreso(ManoDiamante& mano);
    // The hand has brought it home.
    void DiamanteScompari(ManoDiamante& mano);
    void SetColoreTelecamera(Color colore) { telecamera->background = colore; }

    Routine TogliTecaRoutine();
    Routine MettiTecaRoutine();
    Routine ResettaRoutine();

    void OnStarted() override;
    void OnFrame() override;

private:
    void EstraiSoglia();
    void MuoviTeca(float x, float scalaRaggi, Color colore, float durata, const Curve& curva);

    Vec3 posizioneTecaIniziale, posizioneDiamanteIniziale;
    float scalaDiamanteIniziale = 1, scalaRaggiIniziale = 1;
};

} // namespace Ostrevan::Brisolas::Diamante
