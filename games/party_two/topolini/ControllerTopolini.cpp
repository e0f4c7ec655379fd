/*
 * Runs two clocks in each frame, one that puts the cheese back after it was eaten and one that
 * sends in a paw. The paws' clock works against a threshold drawn anew for each paw, and match
 * progress shortens it. A mouse that eats calls Punto, which adds the point and may halt the mice.
 */
#include "games/party_two/topolini/ControllerTopolini.h"

namespace Ostrevan::Brisolas::Topolini {

DESCRIBE(ControllerTopolini, ControllerLivello) {
    FIELDS(topoRosso, topoBlu, topoGreen, topoYellow, formaggio, containerZampe, areaFormaggio,
           sogliaFormaggio, suonoFormaggioSpawnato, intervalloTimerZampe, tempoMatchPerDifficoltaMassima);
    // EntraZampa draws from this list without looking at its size, so it must hold at least one
    // paw.
    NOT_EMPTY(zampe);
}

void ControllerTopolini::OnStarted() {
    ControllerLivello::OnStarted();
    containerZampe->SetActive(true);
}

void ControllerTopolini::Inizializza() {
    ControllerLivello::Inizializza();
    // Without a first draw the threshold would be 0, and a paw would come in the first frame of
    // play.
    PrendiSogliaZampa();
    areaFormaggio.Aggiorna();
}

void ControllerTopolini::OnFrame() {
    // Difficulty and paws advance only during play, whereas the cheese's clock below takes the
    // plain frame time.
    const float delta = TheWorld().clock.delta, giocato = inizializzato && canTap ? delta : 0;
    timerDifficoltaMassima += giocato;
    progressoMatch = std::min(timerDifficoltaMassima / tempoMatchPerDifficoltaMassima, 1.0f);

    if (!IsFormaggioAttivo()) timerFormaggio += delta;
    if (timerFormaggio > sogliaFormaggio) MettiFormaggio();

    timerZampa += giocato;
    if (timerZampa > sogliaTimerZampa) {
        EntraZampa();
        // Subtracting keeps the remainder: 2.03 seconds against a threshold of 2 leaves 0.03 for
        // the next paw.
        timerZampa -= sogliaTimerZampa;
        PrendiSogliaZampa();
    }
}

void ControllerTopolini::MettiFormaggio() {
    AudioManagerExtensionMethod::Play(suonoFormaggioSpawnato, {.volume = 0.5f});
    const std::array lontanoDa = {topoBlu->object.Position(), topoRosso->object.Position()};
    formaggio->object.SetPosition(RastelFramework::RandomInsideBox(lontanoDa, 4.5f, areaFormaggio));
    formaggio->transizione->Appari();
    timerFormaggio = 0;
}

void ControllerTopolini::Punto(Giocatore giocatore) {
    if (!AumentaPunteggioGiocatore(giocatore, 1, true, {}, 1)) return;
    topoRosso->Blocca();
    topoBlu->Blocca();
}

void ControllerTopolini::PrendiSogliaZampa() {
    // A draw of 2 seconds becomes 3 at the start, 1.7 halfway and 0.4 at full progress.
    sogliaTimerZampa = RastelFramework::Random(intervalloTimerZampe) * Lerp(1.5f, 0.2f, progressoMatch);
}

// After three busy ones, none comes.
void ControllerTopolini::EntraZampa() {
    Ref<ZampaGatto> zampa;
    for (int prova = 0; prova < 3 && (!zampa || zampa->isOccupata); ++prova)
        zampa = RastelFramework::RandomElemento(zampe);
    zampa->Entra(TheWorld().random.Float(0.3f, 1));
}

} // namespace Ostrevan::Brisolas::Topolini
