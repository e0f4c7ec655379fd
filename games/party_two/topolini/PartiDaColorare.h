// Tints sprites and lines in one of four seats' colours, and flashes them.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Topolini {

// Of ROSSO, BLU, GREEN and YELLOW; throws for others.
Color ColoreDi(Giocatore giocatore, const std::array<Color, 4>& colori);

class PartiDaColorare : public Component {
public:
    Color coloreRosso{0.8705f, 0.5607f, 0.4313f}, coloreBlu{0.247f, 0.4862f, 0.6745f}, coloreYellow,
        coloreGreen;
    bool onStart = false;
    Giocatore giocatore = Giocatore::ROSSO;
    std::vector<Ref<SpriteRenderer>> listaSprite;
    std::vector<Ref<LineRenderer>> listaLinee;

    Color GetColor(Giocatore chi) const {
        return ColoreDi(chi, {coloreRosso, coloreBlu, coloreGreen, coloreYellow});
    }
    void Colora(Giocatore chi);
    void ColoraRosso() { Colora(Giocatore::ROSSO); }
    void ColoraBlu() { Colora(Giocatore::BLU); }
    void Lampeggia() { Lampeggia(Color(), 0.2f); }
    void Lampeggia(Color coloreLampeggio, float durataLampeggio);

    void OnStarted() override;
};

} // namespace Ostrevan::Brisolas::Topolini
