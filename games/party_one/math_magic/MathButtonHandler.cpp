/*
 * Gathers the answer buttons and check marks into two lists paired by index, then switches each
 * pair together. AddActiveButtonsToList fills both and is meant to run once, before the first
 * switch, because it only appends.
 */
#include "games/party_one/math_magic/MathButtonHandler.h"

#include "games/party_one/math_magic/MathMagicController.h"

namespace Ostrevan::Brisolas::MathMagic {

DESCRIBE(GiocatoreIdentifier, Component) { FIELDS(giocatore); }
DESCRIBE(MathButtonHandler, Component) {
    FIELDS(mathGameController, buttonParent, playersObject, botCheckmark);
}

static Giocatore OwnerOf(const Ref<Object>& button) { return button->Get<GiocatoreIdentifier>()->giocatore; }

void MathButtonHandler::AddActiveButtonsToList() {
    for (GiocatoreIdentifier* button : buttonParent->AllInChildren<GiocatoreIdentifier>())
        allButtonsActive.emplace_back(button->object);
    // BLU comes first among the seats, being the computer's.
    std::ranges::stable_partition(allButtonsActive, GiocatoreMethods::IsBlu, OwnerOf);
    AddChecksToList();
}

void MathButtonHandler::AddChecksToList() {
    for (Object& seat : playersObject->Children()) checkMarksList.emplace_back(seat.Child(0));
    if (mathGameController->CPU) {
        // The computer has a seat but no button. Dropping its mark, the first, keeps the indices
        // paired: two seats and one button leave one mark.
        checkMarksList.erase(checkMarksList.begin());
        botCheckmark->Destroy();
    }
    for (const Ref<Object>& mark : checkMarksList) mark->SetActive(true);
}

void MathButtonHandler::SetInteraction(bool isOn) {
    for (std::size_t i = 0; i < allButtonsActive.size(); ++i) {
        Bottone& button = *allButtonsActive[i]->Get<Bottone>();
        isOn ? button.Attiva() : button.Disattiva();
        // The checked access throws if there are fewer marks than buttons.
        checkMarksList.at(i)->SetActive(isOn);
    }
}

// Keeps the order of the buttons, so BLU, if it has one, is first to receive points in Penalize.
std::vector<Giocatore> MathButtonHandler::GetEveryPlayerExceptOne(Giocatore player) const {
    std::vector<Giocatore> others;
    for (const Ref<Object>& button : allButtonsActive)
        if (OwnerOf(button) != player) others.push_back(OwnerOf(button));
    return others;
}

} // namespace Ostrevan::Brisolas::MathMagic
