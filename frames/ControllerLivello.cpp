/*
 * Translates the Italian calls into those of LevelController, which keeps the scores and decides
 * when a game is won. Players and kinds of difficulty are converted on the way in, and the
 * winner's callback gets a Giocatore on the way out. No score is kept here, so calls by either
 * name can be mixed.
 */
#include "frames/ControllerLivello.h"

#include "runtime/object/Describe.h"
#include "shared/log/Log.h"

namespace Ostrevan::Brisolas::Kelvaro {

using Shared::NPlayers::DifficultyCalculationType;
using Shared::NPlayers::LevelController;
using Shared::NPlayers::Player;

// These are references to the fields of LevelController, so what the content sets under an Italian
// name lands there.
DESCRIBE(ControllerLivello, LevelController) {
    FIELDS(punteggioPerVincere, intervalloDifficoltaEasy, intervalloDifficoltaMedium,
           intervalloDifficoltaHard, differenzaDiPunteggioPerEstremiDifficolta);
    MAY_BE_NONE(controlliGiocatoreCPU);
}

void ControllerLivello::OnStarted() {
    // ShowExit goes through this controller, so it is set before the start.
    controller = Controller::Instance();
    Start(false);
}

bool ControllerLivello::AumentaPunteggioGiocatore(GiocatoreOrPlayer giocatore, long long puntiDaAggiungere,
                                                  bool chiamaCallbackVittoriaAutomatica,
                                                  CallbackVittoria callbackVittoria,
                                                  float tempoAttesaVittoria,
                                                  TipoCalcoloDifficolta tipoCalcoloDifficolta) {
    // The kind of difficulty is cast by its number: both enumerations must keep the same values in
    // the same order.
    return IncreasePlayerScore(
        GiocatoreMethods::ToPlayer(giocatore), puntiDaAggiungere, chiamaCallbackVittoriaAutomatica,
        [&](Player) { callbackVittoria(giocatore); }, tempoAttesaVittoria,
        DifficultyCalculationType(tipoCalcoloDifficolta));
}

bool ControllerLivello::DiminuisciPunteggioGiocatore(GiocatoreOrPlayer giocatore, long long puntiDaTogliere,
                                                     bool chiamaCallbackVittoriaAutomatica,
                                                     CallbackVittoria callbackVittoria,
                                                     float tempoAttesaVittoria,
                                                     TipoCalcoloDifficolta tipoCalcoloDifficolta,
                                                     bool invertiCondizioneVittoria) {
    // Only changes who is told, not who loses the points: when RED loses the last one, the
    // inverted callback hears BLUE.
    const Giocatore told =
        invertiCondizioneVittoria ? GiocatoreMethods::Inverso(giocatore) : Giocatore(giocatore);
    return DecreasePlayerScore(
        GiocatoreMethods::ToPlayer(giocatore), puntiDaTogliere, chiamaCallbackVittoriaAutomatica,
        [&](Player) { callbackVittoria(told); }, tempoAttesaVittoria,
        DifficultyCalculationType(tipoCalcoloDifficolta));
}

Vec2 ControllerLivello::GetDifficultyInterval() const {
    // Relies on the order of the values: whatever comes after Hard gets a warning and an interval
    // from 0 to 0, which makes the weakest computer.
    if (impostazioneDifficolta <= Difficolta::Hard) return LevelController::GetDifficultyInterval();
    Shared::Log::Warning("Invalid impostazioneDifficolta: " + std::to_string(int(impostazioneDifficolta)));
    return {};
}

} // namespace Ostrevan::Brisolas::Kelvaro
