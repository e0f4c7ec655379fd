// How far a seat is with its shot on the course in play.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Minigolf {

class PlayerMinigolf : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
    bool hasTurn = false; // until its ball has stopped
    bool hasPlayed = false;

    Player GetPlayer() const { return GiocatoreMethods::ToPlayer(giocatore); }

    void OnStarted() override { hasPlayed = false; }
};

} // namespace Ostrevan::Brisolas::Minigolf
