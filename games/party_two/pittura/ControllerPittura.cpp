/*
 * Runs the painting match on one clock that advances each frame. Inizializza lets it go by raising
 * matchInProgress; after that each full second measures the paint, passes the shares on as points
 * and takes one from the count, and at zero a last measurement freezes the floor and ends the
 * game. Beside it runs the wait for a power-up, which stands still while one is on the floor.
 * PitturaPowerUp lowers powerUpInGame when it is taken, and that sets the wait going again.
 */
#include "games/party_two/pittura/ControllerPittura.h"

#include "games/party_two/pittura/PitturaPowerUp.h"

namespace Ostrevan::Brisolas::Pittura {

DESCRIBE(PitturaPlayersHandler, Component) { FIELDS(controllerPittura); }

void PitturaPlayersHandler::AddPlayersInGame() {
    for (Object& child : object.Children()) everyPlayerInGame.emplace_back(child);
}

DESCRIBE(ControllerPittura, ControllerLivello) {
    FIELDS(playerHandler, blueRoller, greenRoller, redRoller, yellowRoller, textureDrawScript, timerText,
           timerTextOpposite, powerUp, matchDuration, powerUpTimeLimitThreshold, blueColor, redColor,
           greenColor, yellowColor, tolerance, boxPowerUp);
}

void ControllerPittura::OnStarted() {
    ControllerLivello::OnStarted();
    timerMatch = int(matchDuration);
    ShowSecondsLeft();
    difficulty = difficoltaCalcolata;
}

void ControllerPittura::Inizializza() {
    ControllerLivello::Inizializza();
    playerHandler->AddPlayersInGame();
    matchInProgress = true;
    GeneraTempoPowerUp();
    boxPowerUp.Aggiorna();
}

void ControllerPittura::OnFrame() {
    if (!matchInProgress) return;
    RunClock(TheWorld().clock.delta);
    // With 2 seconds or fewer left no new one comes, however long the wait has been.
    if (timerMatch >= 3 && !powerUpInGame) AwaitPowerUp(TheWorld().clock.delta);
}

void ControllerPittura::ShowSecondsLeft() {
    for (const Ref<SecondsLeft>& watch : {timerText, timerTextOpposite}) watch->Show(float(timerMatch));
}

void ControllerPittura::RunClock(float seconds) {
    timerUpdate += seconds;
    if (timerUpdate >= 1) {
        ControllaColori();
        timerUpdate = 0;
        --timerMatch;
        ShowSecondsLeft();
    }
    if (timerMatch > 0) return;
    ControllaColori();
    textureDrawScript->SetEnabled(false); // the floor stays as it was counted
    GameFinished(0);
    canTap = false;
    // OnFrame stops here from now on, so the game is finished only once.
    matchInProgress = false;
}

Color ControllerPittura::SetPlayerRollerColor(Giocatore giocatore) const {
    static constexpr Color anyOther{1, 0, 0, 1};
    return OfSeat(giocatore, redColor, blueColor, greenColor, yellowColor, anyOther);
}

void ControllerPittura::ControllaColori() {
    const auto measure = [this](Giocatore giocatore, int& score) {
        const Color paint = SetPlayerRollerColor(giocatore);
        // The cast drops the fraction: a share of 0.376 scores 37, and less than one percent
        // scores 0.
        score = int(textureDrawScript->PercentualeColore(paint, tolerance, false) * 100);
        controller->Punto(giocatore, score);
    };
    measure(Giocatore::BLU, blueScore);
    measure(Giocatore::GREEN, greenScore);
    measure(Giocatore::ROSSO, redScore);
    measure(Giocatore::YELLOW, yellowScore);
}

void ControllerPittura::AwaitPowerUp(float seconds) {
    // The frame that reaches the threshold only adds its time; the power-up comes on the next one.
    if (timerPowerUp < sogliaTempoPowerUp)
        timerPowerUp += seconds;
    else
        CompariPowerUp();
}

void ControllerPittura::GeneraTempoPowerUp() {
    sogliaTempoPowerUp = RastelFramework::Random(powerUpTimeLimitThreshold);
}

void ControllerPittura::CompariPowerUp() {
    // Only these two rollers are kept at a distance; green and yellow don't count.
    const Vec3 rollers[] = {blueRoller->Position(), redRoller->Position()};
    powerUp->object.SetPosition(RastelFramework::RandomInsideBox(rollers, 3, boxPowerUp, 100).xy());
    timerPowerUp = 0;
    GeneraTempoPowerUp();

    TransizioneExtensionMethod::Appari(powerUp->object);
    powerUp->attivo = true;
    const float draw = TheWorld().random.Value();
    // A draw of 0.2 gives Velocita, 0.5 Ingrandimento and 0.8 Bomba; 0.33 and 0.66 themselves fall
    // to the middle kind.
    powerUp->Crea(draw < 0.33f   ? TipoPowerUp::Velocita
                  : draw > 0.66f ? TipoPowerUp::Bomba
                                 : TipoPowerUp::Ingrandimento);
    powerUpInGame = true;
}

} // namespace Ostrevan::Brisolas::Pittura
