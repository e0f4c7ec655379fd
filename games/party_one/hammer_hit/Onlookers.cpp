#include "games/party_one/hammer_hit/Onlookers.h"

namespace Ostrevan::Brisolas::HammerHit {

DESCRIBE(Onlookers, Component) { REQUIRED(strikers, flags, tickets, points); }

void Onlookers::ShowTurn(Player seat, int turnsLeftInMatch) {
    for (const auto& [side, striker] : strikers)
        if (striker) striker->object.SetActive(side == PlayerMethods::Normalize(seat));
    StrikerOf(seat).mood = Face::Mood::Eager;
    RastelTween::Scala(StrikerOf(seat).object, 1, 0.4f)
        ->SetFrom(Vec3(1, 0, 1))
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    points->text.clear();
    const int seats = int(GameView::instance->GetPlayersPlaying().size());
    blowsLeft_ = (turnsLeftInMatch + seats - 1) / seats;
    ShowTickets();
}

void Onlookers::ShowBlow(Player seat) {
    StrikerOf(seat).mood = Face::Mood::Strain;
    StrikerOf(seat).Heave();
    --blowsLeft_;
    ShowTickets();
}

void Onlookers::ShowTickets() {
    for (int i = 0; i < std::ssize(tickets); ++i) tickets[i]->SetActive(i < blowsLeft_);
}

void Onlookers::ShowResult(Player seat, bool isNewBest) {
    StrikerOf(seat).mood = isNewBest ? Face::Mood::Cheer : Face::Mood::Pout;
    RastelTween::Punch(points->object, 1.4f, 1, 0.3f);
    if (!isNewBest) return;
    Object& flag = *flags.at(PlayerMethods::Normalize(seat));
    flag.SetActive(true);
    RastelTween::MuoviY(flag, points->object.Position().y, 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
}

} // namespace Ostrevan::Brisolas::HammerHit
