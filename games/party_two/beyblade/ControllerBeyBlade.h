// Spinning tops: who leaves the arena falls, and the last one on it scores. The arena is the trigger on this
// component's object.
#pragma once

#include "framework/text/StringaTradotta.h"
#include "games/common/FloatingTexts.h"
#include "games/party_two/beyblade/Beyblade.h"

#include <map>

namespace Ostrevan::Brisolas::Beyblade {

class ControllerBeyBlade : public ControllerLivello, public ContactListener3D {
public:
    // ---- From the template ----
    Ref<Beyblade> beybladeRed, beybladeBlue, beybladeGreen, beybladeYellow, beybladeRed2, beybladeBlue2;
    BeybladeConfig beybladeConfigDefault, beybladeConfigFor3Players, beybladeConfigFor4Players;
    std::vector<SoundRef> suoniClang;
    Ref<Object> flash; // switches itself off again
    Ref<FloatingTexts> texts;
    StringaTradotta partnersLeft; // they may think that the turn is won

    // ---- The match ----
    std::map<Player, Ref<Beyblade>> playersBeyblade;
    std::map<Player, Ref<JoystickMobile>> playersJoystick;
    std::vector<Player> playersPlaying, playersAlive;
    // The winner of the turn that is being closed.
    Ref<Beyblade> lastBeybladeAlive;
    Player lastPlayerAlive = Player::RED;
    bool completedTurn = false;

    void ConfigureGame();
    void ApplyBeybladeConfiguration(const BeybladeConfig& config);
    void ConfigureJoysticks();

    void StartTurn();
    void BeybladeFellOff(Beyblade& beyblade);
    void CompleteTurn();
    Routine CompleteTurnRoutine();
    void IncreaseScoreForPlayer(Player player);
    bool PlayerIsWinner(Player player) const;
    void ResetBeyblades();

    void OnStarted() override;
    void Inizializza() override;
    void OnTriggerLeft3D(const Contact3D& contact) override;

private:
    void SetJoystickActive(Player player, bool active);
};

} // namespace Ostrevan::Brisolas::Beyblade
