// A seat: it is handed a knife, and throws it along the vertical line through the trunk.
#pragma once

#include "games/party_one/knife_hit/Knife.h"

namespace Ostrevan::Brisolas::KnifeHit {

class KnifeSettings : public Component {
public:
    Ref<Camera> myCamera;
    Vec2 cornerVector; // the seat's point, in fractions of the screen
    Ref<Object> cornerPosition, beginPosition, throwPosition;
    Color color2Players, color3Players, color4Players, color2v2Players;
    Giocatore player2Players = Giocatore::RED, player3Players = Giocatore::RED;
    Giocatore player4Players = Giocatore::RED, player2v2Players = Giocatore::RED;
    std::vector<Ref<Object>> grayButtons; // shown while the seat cannot throw

    Color color;
    Giocatore player = Giocatore::RED;
    bool isBot = false;
    bool hasTurn = false;    // until the knife is thrown
    bool isPrepared = false; // the knife lies ready
    Ref<Object> knifeInstance;

    void Setup();
    void Prepare();
    void Throw();
    void SetButtonState(bool on);
    Player GetPlayer() const { return GiocatoreMethods::ToPlayer(player); }

    void OnStarted() override { Setup(); }

private:
    void PlaceThrowingLine();
    Routine PrepareRoutine();
    Routine ThrowRoutine();
};

} // namespace Ostrevan::Brisolas::KnifeHit
