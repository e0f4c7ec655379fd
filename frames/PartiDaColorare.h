// Paints sprites and lines in the colour of a seat.
#pragma once

#include "frames/Giocatore.h"
#include "runtime/object/Component.h"

class LineRenderer;
class SpriteRenderer;

namespace Ostrevan::Brisolas::Kelvaro {

class PartiDaColorare : public Component {
public:
    Color coloreRosso{0.8705f, 0.5607f, 0.4313f}, coloreBlu{0.247f, 0.4862f, 0.6745f};
    Color coloreYellow, coloreGreen, coloreRed2, coloreBlue2;
    bool versusModeAvailable = false;
    bool onStart = false; // paints by itself
    Giocatore giocatore = Giocatore::ROSSO;
    std::vector<Ref<SpriteRenderer>> listaSprite;
    std::vector<Ref<LineRenderer>> listaLineRenderer;

    void Colora(Giocatore giocatore);
    void ColoraRosso() { Colora(Giocatore::ROSSO); }
    void ColoraBlu() { Colora(Giocatore::BLU); }
    Color GetColor(Giocatore giocatore) const;
    // The sprites flash up and swell.
    void Lampeggia() { Lampeggia(Color(), 0.2f); }
    void Lampeggia(Color coloreLampeggio, float durataLampeggio);

    void OnStarted() override;
};

} // namespace Ostrevan::Brisolas::Kelvaro
