// Whether a game of patience is lost for certain, so that nobody goes on turning the stock in vain.
#pragma once

#include "games/party_one/solitaire/SolitaireController.h"

namespace Ostrevan::Brisolas::Solitaire {

// True if no row of moves turns a card up or plays one from the waste. All cards must be at rest. A position
// with very many moves counts as open.
bool IsDeadEnd(const SolitaireController& game);

} // namespace Ostrevan::Brisolas::Solitaire
