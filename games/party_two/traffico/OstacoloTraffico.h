// One vehicle of the oncoming traffic. It keeps its lane, and is of a new kind each time it comes round.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Traffico {

enum class TipoOstacoloTraffico { Autobus, Macchina, Camion };

class OstacoloTraffico : public Component {
public:
    float delay = 0;                                                     // seconds until it first moves
    float velocitaAutobus = 1, velocitaMacchina = 1, velocitaCamion = 1; // times that of the road
    Ref<Object> oggettoAutobus, oggettoMacchina, oggettoCamion;
    SoundRef suonoClacson; // as it sets out

    TipoOstacoloTraffico tipoOstacolo = TipoOstacoloTraffico::Autobus;
    float velocita = 0;
    bool attivo = false;

    void GeneraOstacolo();
    void Inizializza(TipoOstacoloTraffico tipo);

    void OnStarted() override { Run(Parti()); }

private:
    Routine Parti();
};

} // namespace Ostrevan::Brisolas::Traffico
