// The hook that shows a hold: a line from the finger to a claw on the piece. Nobody knows whose finger it
// is, so it takes the colour of the seat it pulls towards.
#pragma once

#include "games/party_one/rubasoldi/Trascinabile.h"

namespace Ostrevan::Brisolas::Rubasoldi {

class RampinoRubasoldi : public Component {
public:
    // ---- Set in the template ----
    Ref<ControllerRubasoldi> controller;
    Ref<LineRenderer> linea;
    Ref<Object> claw, finger;
    Ref<SpriteRenderer> zampaSpriteRenderer, ditoSpriteRenderer;

    // ---- The game as it runs ----
    ToccoRef toccoAssociato;
    ToccoCPURef toccoCPUAssociato;
    Color colorRed, colorBlue, colorBlue2, colorGreen, colorYellow, colorRed2;
    bool playingAgainstBot = false, versusMode = false;
    int playerCount = 0;

    void AssegnaTocco(const ToccoRef& tocco);
    void AssegnaTocco(const ToccoCPURef& toccoCPU);
    void SetPosizioni(Vec3 posizioneFinger, Vec3 posizioneClaw);
    void Colora();
    void Pittura(Color colore);

    void OnCreated() override;
    void OnLateFrame() override { Disegna(); }
    void OnDisabled() override { toccoAssociato = nullptr; }

private:
    void Disegna();
};

} // namespace Ostrevan::Brisolas::Rubasoldi
