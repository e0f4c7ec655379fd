// Puts the cheese on the table, and sends in the cats' paws ever faster.
#pragma once

#include "games/party_two/topolini/FormaggioTopolini.h"
#include "games/party_two/topolini/Topolino.h"
#include "games/party_two/topolini/ZampaGatto.h"

namespace Ostrevan::Brisolas::Topolini {

class ControllerTopolini : public ControllerLivello {
public:
    Ref<Topolino> topoRosso, topoBlu, topoGreen, topoYellow;

    Ref<FormaggioTopolini> formaggio;
    Box areaFormaggio;
    float sogliaFormaggio = 0; // seconds without one
    SoundRef suonoFormaggioSpawnato;

    Ref<Object> containerZampe;
    std::vector<Ref<ZampaGatto>> zampe;
    Vec2 intervalloTimerZampe; // seconds; at first one and a half times that, at last a fifth
    float tempoMatchPerDifficoltaMassima = 15;

    float progressoMatch = 0;
    float timerZampa = 0, sogliaTimerZampa = 0, timerDifficoltaMassima = 0, timerFormaggio = 0;

    bool IsFormaggioAttivo() const { return formaggio->object.IsActiveSelf(); }
    void Punto(Giocatore giocatore);
    void PrendiSogliaZampa();
    void EntraZampa();

    void Inizializza() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void MettiFormaggio();
};

} // namespace Ostrevan::Brisolas::Topolini
