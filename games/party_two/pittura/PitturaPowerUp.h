// The one power-up, which comes back as any of three kinds.
#pragma once

#include "games/party_two/pittura/ControllerPittura.h"

namespace Ostrevan::Brisolas::Pittura {

enum class TipoPowerUp { Velocita, Ingrandimento, Bomba };

class PitturaPowerUp : public Component {
public:
    Ref<ControllerPittura> controller;
    Ref<SpriteRenderer> spriteRenderer;
    PictureRef spriteVelocita, spriteIngrandimento, spriteBomba;
    SoundRef suonoVelocita, suonoIngrandimento, suonoBomba, suonoCreato;

    TipoPowerUp tipoPowerUp = TipoPowerUp::Velocita;
    bool attivo = false; // it may be taken

    void Crea(TipoPowerUp tipo);
    void CreaVelocita() { Crea(TipoPowerUp::Velocita); }
    void CreaIngrandimento() { Crea(TipoPowerUp::Ingrandimento); }
    void CreaBomba() { Crea(TipoPowerUp::Bomba); }
    // Leaves the floor. What it does is up to the roller that took it.
    void Raccolto(Giocatore giocatore);
};

} // namespace Ostrevan::Brisolas::Pittura
