// Whether a game of patience is lost for certain, so that nobody goes on turning the stock in vain.
#pragma once

#include "games/party_one/solitaire/SolitaireController.h"

#include <set>

namespace Ostrevan::Brisolas::Solitaire {

// Tries all that can be done with the cards that lie face up, a little each frame. It begins when all cards
// are at rest, and holds until one is moved.
class DeadEndSearch {
public:
    explicit DeadEndSearch(const SolitaireController& game);

    // Goes on for this frame. True once it is certain that no row of moves turns a card up or plays one from
    // the waste; a game with very many moves counts as open.
    bool Fails();

private:
    static constexpr int POSITIONS_A_FRAME = 16; // well below a millisecond

    using Column = std::vector<CardInfo>;
    struct Position {
        std::vector<Column> columns;
        std::array<int, SUITS> home{}; // the last number on each foundation

        auto operator<=>(const Position&) const = default;

        bool FitsHome(CardInfo value) const;
        bool Fits(CardInfo value) const;
    };

    void Reach(const Position& position);
    void MoveFrom(const Position& position, std::size_t from);
    void BringBack(const Position& position); // from the foundations

    std::vector<int> hidden_;
    std::vector<CardInfo> waste_;
    std::set<Position> seen_;
    std::vector<const Position*> toTry_;
    bool goesOn_ = false;
};

} // namespace Ostrevan::Brisolas::Solitaire
