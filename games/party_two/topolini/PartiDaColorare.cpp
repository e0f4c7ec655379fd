/*
 * Maps a seat to its colour and applies that to the listed sprites and lines. Colora also
 * remembers the seat, and Lampeggia later goes back to its colour.
 */
#include "games/party_two/topolini/PartiDaColorare.h"

namespace Ostrevan::Brisolas::Topolini {

DESCRIBE(PartiDaColorare, Component) {
    FIELDS(coloreRosso, coloreBlu, coloreYellow, coloreGreen, onStart, giocatore, listaSprite, listaLinee);
    OPERATIONS(Colora, ColoraRosso, ColoraBlu);
    // Lampeggia is overloaded, so the cast picks the one without arguments.
    type.Operation<static_cast<void (PartiDaColorare::*)()>(&PartiDaColorare::Lampeggia)>("Lampeggia");
}

Color ColoreDi(Giocatore giocatore, const std::array<Color, 4>& colori) {
    // ROSSO is 1 and takes the first colour. A value of 0 wraps round to a huge index, so the one
    // comparison catches it too.
    const auto indice = std::size_t(giocatore) - 1;
    if (indice >= colori.size())
        throw std::invalid_argument("Invalid player: " + std::string(NameOf(giocatore)));
    return colori[indice];
}

void PartiDaColorare::OnStarted() {
    if (onStart) Colora(giocatore);
}

void PartiDaColorare::Colora(Giocatore chi) {
    giocatore = chi;
    for (const Ref<SpriteRenderer>& sprite : listaSprite) sprite->color = GetColor(chi);
    for (const Ref<LineRenderer>& linea : listaLinee) linea->color = GetColor(chi);
}

void PartiDaColorare::Lampeggia(Color coloreLampeggio, float durataLampeggio) {
    for (const Ref<SpriteRenderer>& sprite : listaSprite) {
        sprite->color = coloreLampeggio;
        // The tween ends in the seat's colour, not in the one found, so a flash that interrupts
        // another still ends right.
        RastelTween::Colore(*sprite, GetColor(giocatore), durataLampeggio);
        RastelTween::Punch(sprite->object, 1.2f, 1, 0.3f);
    }
}

} // namespace Ostrevan::Brisolas::Topolini
