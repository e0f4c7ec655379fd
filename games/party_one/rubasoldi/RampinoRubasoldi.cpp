/*
 * Draws a hold as a line between finger and claw and colours it by its direction. AssegnaTocco
 * ties the hook to a touch and draws it at once; after that OnLateFrame redraws it from wherever
 * the two objects are, so whoever moves the hook only has to set positions.
 */
#include "games/party_one/rubasoldi/ControllerRubasoldi.h"

namespace Ostrevan::Brisolas::Rubasoldi {

DESCRIBE(RampinoRubasoldi, Component) {
    FIELDS(controller, linea, claw, finger, zampaSpriteRenderer, ditoSpriteRenderer);
}

void RampinoRubasoldi::OnCreated() {
    colorRed = PlayerMethods::GetColor(Player::RED);
    colorBlue = PlayerMethods::GetColor(Player::BLUE);
    colorGreen = PlayerMethods::GetColor(Player::GREEN);
    colorYellow = PlayerMethods::GetColor(Player::YELLOW);
    colorRed2 = PlayerMethods::GetColor(Player::RED2);
    colorBlue2 = PlayerMethods::GetColor(Player::BLUE2);
    playingAgainstBot = controller->CPU;
    versusMode = GameView::instance->playingTeamMatch();
    playerCount = GameView::instance->playersCount();
}

void RampinoRubasoldi::AssegnaTocco(const ToccoRef& tocco) {
    toccoAssociato = tocco;
    SetPosizioni(tocco->posizioneWorld, tocco->posizioneWorld);
    Disegna();
}

void RampinoRubasoldi::AssegnaTocco(const ToccoCPURef& toccoCPU) {
    toccoCPUAssociato = toccoCPU;
    SetPosizioni(toccoCPU->posizione, toccoCPU->posizioneIniziale);
    Disegna();
}

void RampinoRubasoldi::SetPosizioni(Vec3 posizioneFinger, Vec3 posizioneClaw) {
    finger->SetPosition(posizioneFinger);
    claw->SetPosition(posizioneClaw);
}

void RampinoRubasoldi::Disegna() {
    linea->points = {finger->Position(), claw->Position()};
    // Claw minus finger: the claw's up side points away from the finger.
    claw->SetRotation(Quat::UpAlong((claw->Position() - finger->Position()).xy().Normalized()));
    Colora();
}

void RampinoRubasoldi::Colora() {
    const Vec3 verso = finger->Position() - claw->Position();
    const bool sotto = verso.y < 0;
    const bool destra = verso.x > 0;
    // With two seats only the height counts: a finger below its claw is RED's, any other BLUE's.
    if (playingAgainstBot || playerCount < 3) return Pittura(sotto ? colorRed : colorBlue);
    // Among three, RED has the whole lower side, so left and right do not matter there.
    if (playerCount == 3 && sotto) return Pittura(colorRed);
    // Exactly on an axis no quarter is decided, and the hook keeps the colour it had.
    if (verso.x == 0 || verso.y == 0) return;
    // A finger 3 to the right of the claw and 4 below it gives RED; 3 to the left, RED2 in a team
    // match and YELLOW otherwise.
    if (sotto)
        Pittura(destra ? colorRed : versusMode ? colorRed2 : colorYellow);
    else
        Pittura(!destra ? colorBlue : versusMode ? colorBlue2 : colorGreen);
}

void RampinoRubasoldi::Pittura(Color colore) {
    zampaSpriteRenderer->color = ditoSpriteRenderer->color = linea->color = colore;
}

} // namespace Ostrevan::Brisolas::Rubasoldi
