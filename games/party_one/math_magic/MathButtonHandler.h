// Switches all answer buttons on and off together, each with its check mark.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::MathMagic {

class MathMagicController;

// Says whose answer button its object is.
class GiocatoreIdentifier : public Component {
public:
    Giocatore giocatore = Giocatore::ROSSO;
};

class MathButtonHandler : public Component {
public:
    Ref<MathMagicController> mathGameController;
    Ref<Object> buttonParent;  // each child is or holds an answer button
    Ref<Object> playersObject; // each child is a seat, whose first child is its check mark
    Ref<Object> botCheckmark;

    // Entries of the same index belong together.
    std::vector<Ref<Object>> checkMarksList, allButtonsActive;

    void AddActiveButtonsToList();
    void AddChecksToList();
    void DisableButtonInteraction() { SetInteraction(false); }
    void ActivateButtonInteraction() { SetInteraction(true); }
    // Among those who have a button, which the computer has not.
    std::vector<Giocatore> GetEveryPlayerExceptOne(Giocatore player) const;

private:
    void SetInteraction(bool isOn);
};

} // namespace Ostrevan::Brisolas::MathMagic
