// Paint the floor: each player's score is the share of the floor that shows their colour, measured once a
// second until the time is up.
#pragma once

#include "framework/graphics/CameraDrawTexture.h"
#include "games/common/Game.h"
#include "games/common/SecondsLeft.h"

namespace Ostrevan::Brisolas::Pittura {

class ControllerPittura;
class PitturaPowerUp;

// Its children are the rollers.
class PitturaPlayersHandler : public Component {
public:
    Ref<ControllerPittura> controllerPittura;
    std::vector<Ref<Object>> everyPlayerInGame;

    void AddPlayersInGame();
};

class ControllerPittura : public ControllerLivello {
public:
    // ---- What the template sets ----
    float matchDuration = 0;
    Vec2 powerUpTimeLimitThreshold; // the shortest and the longest wait for a power-up
    Color blueColor, redColor, greenColor, yellowColor;
    float tolerance = 0.1f; // of each channel, when the paint is measured
    Box boxPowerUp;
    Ref<PitturaPlayersHandler> playerHandler;
    Ref<Object> blueRoller, greenRoller, redRoller, yellowRoller;
    Ref<CameraDrawTexture> textureDrawScript;
    Ref<SecondsLeft> timerText, timerTextOpposite;
    Ref<PitturaPowerUp> powerUp;

    // ---- The match as it runs ----
    float difficulty = 1; // the computer's share of the speed limit
    bool matchInProgress = false, powerUpInGame = false;
    float timerPowerUp = 0, sogliaTempoPowerUp = 0;
    float timerUpdate = 0;                                            // since the last whole second
    int timerMatch = 0;                                               // seconds left
    int blueScore = 0, greenScore = 0, redScore = 0, yellowScore = 0; // percent

    // Only tells the colour of the player's paint.
    Color SetPlayerRollerColor(Giocatore giocatore) const;
    void ControllaColori();
    void CompariPowerUp();
    void GeneraTempoPowerUp();

    void OnStarted() override;
    void Inizializza() override;
    void OnFrame() override;

private:
    void ShowSecondsLeft();
    void RunClock(float seconds);
    void AwaitPowerUp(float seconds);
};

} // namespace Ostrevan::Brisolas::Pittura
