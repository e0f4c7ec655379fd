// A swim through a cave that scrolls ever faster. Whoever is hurt gives points to all the others.
#pragma once

#include "framework/motion/Muovi.h"
#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Sottacqua {

class PesceSottacqua;

class ControllerSottacqua : public ControllerLivello {
public:
    // ---- What the template sets ----
    float distanzaBlocchi = 0; // the length of a block
    int numeroBlocchiConsecutiviDaCreare = 3;
    float secondiPerDifficoltaMassima = 0;
    Vec2 intervalloVelocitaCamera; // at route difficulty 0 and 1
    Curve curvaVelocitaCamera;
    // Seconds for which the computer holds a course.
    float frequenzaControlloCPUEasy = 0, frequenzaControlloCPUMedium = 0, frequenzaControlloCPUHard = 0;
    Ref<Object> containerBolle;
    Ref<PesceSottacqua> redFish, blueFish, greenFish, yellowFish;
    Ref<Object> playerParentObject;     // each child is a fish
    Ref<Object> containerCamera;        // the rig that scrolls
    Ref<Object> posizioneBordoSinistro; // the left edge of the view
    Ref<Shaker> shakerCamera;
    std::vector<Ref<Muovi>> listaMovimentoPirana;
    Ref<Object> containerBlocchi;
    std::vector<Ref<Object>> templateBlocchiFacili, templateBlocchiMedi, templateBlocchiDifficili;
    Ref<FloatingTexts> pointTexts;

    // ---- The game as it runs ----
    float velocitaMovimentoCamera = 0;
    float timerGioco = 0;
    float difficoltaPercorso = 0; // 0 to 1
    int blocchiCreati = 0;
    Vec3 spawnerBlocchi; // where the next block goes
    std::vector<Ref<PesceSottacqua>> playersInGame;
    std::vector<Giocatore> giocatoreInGame;

    void CreaBlocco();
    void RandomizzaPirana();
    // Everybody else gains the points, in the order of the fish, until one of them has won.
    void AddPointsForPlayerMistake(Giocatore giocatore, int pointsToAdd);
    // None for a seat that does not play.
    Ref<PesceSottacqua> FishOf(Giocatore giocatore) const;

    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;
};

} // namespace Ostrevan::Brisolas::Sottacqua
