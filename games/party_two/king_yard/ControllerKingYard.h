// Keep the crown: whoever wears it scores a point a second, until somebody runs into them. The controller
// drives the mower and serves the drinks; what happens to a player is in GiocatoreKingYard.
#pragma once

#include "framework/values/RandomizerNonRipete.h"
#include "games/common/Game.h"

namespace Ostrevan::Brisolas::KingYard {

class GiocatoreKingYard;

class ControllerKingYard : public LevelController {
public:
    float lawnMowerSpeed = 0;    // seconds for each unit of its way
    float tempoEnergyDrink = 10; // seconds without a drink before the next one
    Ref<Transizione> crown;      // the one that lies in the garden at first
    Ref<Object> audioListener;   // goes with the wearer
    Ref<GiocatoreKingYard> bluePlayer, redPlayer;
    Ref<GiocatoreKingYard> playerWithCrown;         // none until it is first picked up
    std::vector<Ref<GiocatoreKingYard>> playerList; // those of empty seats are gone after the start
    Box gardenAreaClamp, lawnMowerArea;
    Ref<Camera> cameraObject;
    Ref<Object> lawnMower;
    Ref<Transizione> energyDrink;
    Ref<Object> divisore; // grows in when play begins
    std::vector<Ref<Object>> positionEnergyDrink;
    std::optional<RandomizerNonRipete> randomizerPosizioniEnergyDrink;
    bool isEnergyDrinkActive = false;
    float timerEnergyDrink = 0;

    // Starts the next leg of the mower's endless drive.
    void LawnMowerMovement();
    // Takes the drink off the field.
    void GetEnergyDrink();
    // At the end: nobody runs on, and the mower's motor fades.
    void BlockPlayers();
    // Moves the garden's corners: in by the object's local x, and out by half the camera's height.
    void CalculateAndClampGardenArea(Ref<Object> raggioOggetto);

    void Initialize() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    void ServeEnergyDrink();
};

} // namespace Ostrevan::Brisolas::KingYard
