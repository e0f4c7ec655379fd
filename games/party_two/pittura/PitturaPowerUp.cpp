/*
 * Gives the power-up its kind, picture and sounds as it comes, and takes it off the floor once
 * collected: Crea stores the kind that Raccolto reads for its sound, and Raccolto frees the
 * controller to wait for the next.
 */
#include "games/party_two/pittura/PitturaPowerUp.h"

namespace Ostrevan::Brisolas::Pittura {

DESCRIBE(PitturaPowerUp, Component) {
    FIELDS(controller, spriteRenderer, spriteVelocita, spriteIngrandimento, spriteBomba);
    FIELDS(suonoVelocita, suonoIngrandimento, suonoBomba, suonoCreato);
    OPERATIONS(CreaVelocita, CreaIngrandimento, CreaBomba);
}

void PitturaPowerUp::Crea(TipoPowerUp tipo) {
    AudioManagerExtensionMethod::Play(suonoCreato);
    tipoPowerUp = tipo;
    // The pictures must stand in the order of TipoPowerUp, whose value is the index.
    spriteRenderer->picture = std::array{spriteVelocita, spriteIngrandimento, spriteBomba}[std::size_t(tipo)];
}

void PitturaPowerUp::Raccolto(Giocatore) {
    AudioManagerExtensionMethod::Play(
        std::array{suonoVelocita, suonoIngrandimento, suonoBomba}[std::size_t(tipoPowerUp)]);
    VFXManager::Instance()->EsplosioneFrontView(TipoImpatto::Radiale, object.Position(), Color(0, 0, 0, 0),
                                                0.5f, 100);
    attivo = false;
    TransizioneExtensionMethod::Scompari(object, true);
    controller->powerUpInGame = false;
}

} // namespace Ostrevan::Brisolas::Pittura
