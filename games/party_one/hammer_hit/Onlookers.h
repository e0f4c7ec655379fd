// What tells players where they stand, and changes no outcome: the striker's character, its blows left, the
// number on the pill, a flag at each side's best, and the others on the big wheel, who fear for theirs.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HammerHit {

class Onlookers : public Component {
public:
    std::map<Player, Ref<Character>> strikers, riders;
    std::map<Player, Ref<Object>> flags;
    std::vector<Ref<Object>> tickets;
    Ref<TextRenderer> points; // on the pill

    void ShowTurn(Player seat, int turnsLeftInMatch);
    void ShowBlow(Player seat);
    void ShowPoints(int score) { points->text = std::to_string(score); }
    // Once its score is counted.
    void ShowResult(Player seat, bool isNewBest);

private:
    Character& StrikerOf(Player seat) const { return *strikers.at(PlayerMethods::Normalize(seat)); }
    void ShowTickets();
    void SetMoods(Player seat, Face::Mood ofStriker, Face::Mood ofRiders);

    int blowsLeft_ = 0;
};

} // namespace Ostrevan::Brisolas::HammerHit
