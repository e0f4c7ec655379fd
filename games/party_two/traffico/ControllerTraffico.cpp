/*
 * Moves the road and the active vehicles each frame, wraps them past their thresholds, and keeps
 * the score as cars are lost. Start-up trims macchinine to the places for this number of players,
 * so the later loops meet just the cars in play. A lost car calls BloccaTempo as its end begins,
 * if that decides the match, and CarLostMatch later, which gives the points and finishes the game.
 */
#include "games/party_two/traffico/ControllerTraffico.h"

namespace Ostrevan::Brisolas::Traffico {

DESCRIBE(ControllerTraffico, ControllerLivello) {
    FIELDS(strada, posizioneCorsiaSinistra, scritte, velocitaCorsa, sogliaResetStrada, sogliaResetOstacoli,
           collisionForce2, collisionForce3, collisionForce4, collisionCurve, easySpeed, mediumSpeed,
           hardSpeed, easyCollisionForce, mediumCollisionForce, hardCollisionForce);
    NOT_EMPTY(ponti, ostacoli, macchinine, positions2, positions3, positions4);
}

void ControllerTraffico::OnStarted() {
    ControllerLivello::OnStarted();
    const Ref<Object> scelto = RastelFramework::RandomElemento(ponti);
    for (const Ref<Object>& ponte : ponti) ponte->SetActive(ponte == scelto);
    macchinine[1]->CPU = CPU;
    const std::vector<Vec2> positions = GetPositions();
    // Surplus cars go from the back, YELLOW first. They must leave the list too, or IsGameOver
    // would count them as still driving.
    for (; macchinine.size() > positions.size(); macchinine.pop_back()) macchinine.back()->object.Destroy();
    for (std::size_t i = 0; i < macchinine.size(); ++i) macchinine[i]->object.SetPosition(positions[i]);
}

std::vector<Vec2> ControllerTraffico::GetPositions() const {
    std::vector<Vec2> positions;
    for (const Ref<Object>& place : ByCount(positions2, positions3, positions4))
        positions.push_back(place->Position().xy());
    return positions;
}

float ControllerTraffico::GetCollisionForce() const {
    return ByCount(collisionForce2, collisionForce3, collisionForce4);
}

void ControllerTraffico::Inizializza() {
    ControllerLivello::Inizializza();
    for (const Ref<MacchininaTraffico>& macchinina : macchinine) macchinina->Inizializza();
}

void ControllerTraffico::OnFrame() {
    const Vec3 passo(velocitaCorsa * TheWorld().clock.delta, 0, 0);
    Vec3 posizione = strada->Position() + passo;
    // With a threshold of 20, a road at 20.3 goes on from -19.7.
    if (posizione.x > sogliaResetStrada)
        posizione.x -= 2 * sogliaResetStrada; // with its overshoot, or the road would stutter
    strada->SetPosition(posizione);

    for (const Ref<OstacoloTraffico>& ostacolo : ostacoli) {
        if (!ostacolo->attivo) continue;
        posizione = ostacolo->object.Position() + passo * ostacolo->velocita;
        if (posizione.x > sogliaResetOstacoli) {
            // Takes x and z from the start but keeps its own y, and so its lane.
            posizione = RastelFramework::ModificaY(posizioneCorsiaSinistra->Position(), posizione.y);
            ostacolo->GeneraOstacolo();
        }
        ostacolo->object.SetPosition(posizione);
    }
}

// ---- The end ----

// The last car may be lost while the one before it is still falling.
bool ControllerTraffico::IsGameOver() const {
    return std::ranges::count(macchinine, false, &MacchininaTraffico::IsDead) <= 1;
}

void ControllerTraffico::BloccaTempo() {
    // This stops the traffic as well, since its step is a multiple of the road's.
    velocitaCorsa = 0;
    for (const Ref<MacchininaTraffico>& macchinina : macchinine) macchinina->Blocca();
}

void ControllerTraffico::CarLostMatch(const MacchininaTraffico& carLoser) {
    // Once the match is decided, a car that finishes falling later changes no score.
    if (!canTap) return;
    for (const Ref<MacchininaTraffico>& macchinina : macchinine) {
        // A car already falling or wrecked gets nothing, even before its own report. Three cars
        // lost one after another thus end with 0, 1 and 2 points from here.
        if (macchinina.Get() == &carLoser || macchinina->IsDead()) continue;
        AumentaPunteggioGiocatore(macchinina->giocatore, 1, false);
        scritte->Show("+1", macchinina->Seat(), macchinina->object.Position());
    }
    if (!IsGameOver()) return;
    canTap = false;
    GameFinished(0.3f);
}

} // namespace Ostrevan::Brisolas::Traffico
