// The move that a sensible player sees among the cards that lie face up. One after another they never go
// round in circles.
#pragma once

#include "games/party_one/solitaire/SolitaireController.h"

namespace Ostrevan::Brisolas::Solitaire {

struct SensibleMove {
    const Card* card = nullptr; // none: nothing but the stock is left to try
    const Pile* to = nullptr;

    // All cards must be at rest.
    static SensibleMove Find(const SolitaireController& game);
};

} // namespace Ostrevan::Brisolas::Solitaire
