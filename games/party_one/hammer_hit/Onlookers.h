// What tells players where they stand, and changes no outcome: the striker's character, its blows left, the
// number on the pill, and a flag at each side's best.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HammerHit {

class Onlookers : public Component {
public:
    std::map<Player, Ref<Character>> strikers;
    std::map<Player, Ref<Object>> flags;
    std::vector<Ref<Object>> tickets;
    Ref<TextRenderer> points; // on the pill

    void ShowTurn(Player seat, int turnsLeftInMatch);
    void ShowBlow(Player seat);
    void ShowPoints(int score) { points->text = std::to_string(score); }
    void ShowResult(Player seat, bool isNewBest);

private:
    Character& StrikerOf(Player seat) const { return *strikers.at(PlayerMethods::Normalize(seat)); }
    void ShowTickets();

    int blowsLeft_ = 0;
};

} // namespace Ostrevan::Brisolas::HammerHit
