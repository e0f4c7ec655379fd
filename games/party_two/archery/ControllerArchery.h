// Everybody shoots at one board of targets, whenever they like. The next board comes when all targets are
// broken or all arrows are gone.
#pragma once

#include "games/party_two/archery/ArcoArchery.h"
#include "games/party_two/archery/SchemaArchery.h"
#include "games/party_two/archery/YardLook.h"

namespace Ostrevan::Brisolas::Archery {

class ControllerArchery : public ControllerLivello {
public:
    Ref<Object> containerSchemi;
    std::vector<Ref<SchemaArchery>> schemi;
    Ref<Object> redPlayer, bluePlayer, greenPlayer, yellowPlayer, redPlayer2, bluePlayer2;
    Ref<ArcoArchery> redBow, blueBow, greenBow, yellowBow, redBow2, blueBow2;
    std::vector<SoundRef> suonoBersaglio;
    Ref<YardLook> look;

    int bersagliInCampo = 0; // not broken yet
    Ref<SchemaArchery> schemaAttivo;
    bool isCambiandoSchema = false;
    std::vector<Ref<ArcoArchery>> bowsPlaying;

    void ConfigurePlayers();
    void IniziaSchema();
    void FineSchema();
    void DisattivaSchemi();
    void BersaglioDistrutto(Giocatore giocatore);
    // An arrow's flight has ended.
    void FrecciaLanciata();

    void OnStarted() override;

private:
    Routine ChangeBoard();
};

} // namespace Ostrevan::Brisolas::Archery
