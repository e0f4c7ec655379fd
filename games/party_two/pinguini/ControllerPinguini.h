// Penguin lunch: fish leap out of a hole in the ice, ever more often, and who has eaten enough of them wins.
// The controller stands in the hole and throws them; what a penguin does is in Pinguino.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Pinguini {

class PescePinguni;
class Pinguino;

class ControllerPinguini : public ControllerLivello {
public:
    int maxPoints = 0; // keep it below punteggioPerVincere, which would end the game and stop nobody
    Ref<Object> playerParentObject;
    Ref<Pinguino> giocatoreRosso, giocatoreBlu, giocatoreGreen, giocatoreYellow;
    std::vector<Ref<Pinguino>> penguinList; // those in play
    float holeSize = 3;                     // no fish lands nearer to the hole
    float tempoGiocoPerPesciMassimi = 20;
    Ref<PoolSystem> poolPesci;
    std::vector<SoundRef> souniSchizzo;
    Ref<Particles> particelleSchizzo; // of a fish
    Ref<Particles> spruzzoBuco;       // of a penguin, in the middle of the hole
    // Seconds between two fish: now, at first, and from tempoGiocoPerPesciMassimi on.
    Vec2 intervalloSogliaLanciaPesce, intervalloSogliaLanciaPesceMinimo, intervalloSogliaLanciaPesceMassimo;
    Box areaDiGioco; // where fish land
    float sogliaLanciaPesce = 0, tempoDiGioco = 0, timerLanciaPesce = 0;
    std::vector<Ref<PescePinguni>> listaPesci;

    void PoolInizializzato();
    // Nothing comes while all fish of the pool are out.
    void LanciaFuoriPesce();
    void FindWinner();
    PescePinguni* PrendiPesceEdibilePiuVicino(Vec3 posizione) const;
    PescePinguni* PrendiScriptPesce(const Object* pesceObj) const;
    void PescePreso(PescePinguni& pesce);

    void Inizializza() override;
    void OnFrame() override;

private:
    Vec3 LandingPlace();

    std::vector<Vec3> taken_; // kept for its capacity
};

} // namespace Ostrevan::Brisolas::Pinguini
