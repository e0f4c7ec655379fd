/*
 * Gives a list of sprites and a list of lines the colour of one seat, out of six colours held in
 * fields. Colora keeps the seat, looks its colour up with GetColor and writes it to both lists;
 * ColoraRosso, ColoraBlu and OnStarted end in it too. Lampeggia works on the sprites alone and
 * leaves the kept seat as it is.
 */
#include "frames/PartiDaColorare.h"

#include "framework/tween/RastelTween.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Kelvaro {

DESCRIBE(PartiDaColorare, Component) {
    FIELDS(coloreRosso, coloreBlu, coloreYellow, coloreGreen, versusModeAvailable, coloreRed2, coloreBlue2,
           onStart, giocatore, listaSprite, listaLineRenderer);
    OPERATIONS(ColoraRosso, ColoraBlu);
    // Lampeggia is overloaded, so the cast has to pick the one without arguments.
    type.Operation<static_cast<void (PartiDaColorare::*)()>(&PartiDaColorare::Lampeggia)>("Lampeggia");
}

void PartiDaColorare::OnStarted() {
    if (onStart) Colora(giocatore);
}

void PartiDaColorare::Colora(Giocatore nuovo) {
    giocatore = nuovo;
    const Color colore = GetColor(giocatore);
    for (const auto& sprite : listaSprite) sprite->color = colore;
    for (const auto& linea : listaLineRenderer) linea->colors = Gradient(colore);
}

Color PartiDaColorare::GetColor(Giocatore seat) const {
    // OfSeat gives its last value to a seat it doesn't know, so without this check a bad seat
    // would quietly be painted in coloreBlue2.
    if (seat < Giocatore::ROSSO || seat > Giocatore::BLUE2)
        throw std::invalid_argument("Invalid player: " + std::to_string(static_cast<int>(seat)));
    // The values follow the order of the seats, with green before yellow, unlike the order of the
    // fields in the class.
    return Shared::NPlayers::OfSeat(seat, coloreRosso, coloreBlu, coloreGreen, coloreYellow, coloreRed2,
                                    coloreBlue2);
}

void PartiDaColorare::Lampeggia(Color coloreLampeggio, float durataLampeggio) {
    const Color colore = giocatore == Giocatore::ROSSO ? coloreRosso : coloreBlu;
    for (const auto& sprite : listaSprite) {
        sprite->color = coloreLampeggio;
        RastelTween::Colore(sprite, colore, durataLampeggio);
        RastelTween::Punch(sprite->object, 1.2f, 1, 0.3f);
    }
}

} // namespace Ostrevan::Brisolas::Kelvaro
