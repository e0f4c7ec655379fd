/*
 * Shows the state of the match through figures, tickets and flags. The controller calls ShowTurn,
 * ShowBlow and ShowResult in that order for each turn; ShowTurn works out the blows left, and
 * ShowBlow takes one off.
 */
#include "games/party_one/hammer_hit/Onlookers.h"

namespace Ostrevan::Brisolas::HammerHit {

using Mood = Face::Mood;

DESCRIBE(Onlookers, Component) {
    FIELDS(points);
    NOT_EMPTY(strikers, riders, flags, tickets);
}

void Onlookers::ShowTurn(Player seat, int turnsLeftInMatch) {
    const Player striking = PlayerMethods::Normalize(seat);
    for (const auto& [side, striker] : strikers)
        if (striker) striker->object.SetActive(side == striking);
    for (const auto& [side, rider] : riders)
        if (rider)
            rider->object.Parent()->SetActive(side != striking && GameView::instance->IsPlayerPlaying(side));
    SetMoods(seat, Mood::Eager, Mood::Calm);
    Object& striker = StrikerOf(seat).object;
    // Flat before the tween begins, so that the striker is not seen at full size first.
    striker.SetLocalScale({1, 0, 1});
    RastelTween::Scala(striker, 1, 0.4f)->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    points->text.clear();
    const int seats = int(GameView::instance->GetPlayersPlaying().size());
    // Rounded up, so that all seats of a round see the same number: with 3 seats, 15, 14 and 13
    // turns left each give 5, and 12 gives 4.
    blowsLeft_ = (turnsLeftInMatch + seats - 1) / seats;
    ShowTickets();
}

void Onlookers::ShowBlow(Player seat) {
    SetMoods(seat, Mood::Strain, Mood::Strain);
    StrikerOf(seat).Heave();
    --blowsLeft_;
    ShowTickets();
}

void Onlookers::ShowTickets() {
    for (int i = 0; i < std::ssize(tickets); ++i) tickets[i]->SetActive(i < blowsLeft_);
}

void Onlookers::ShowResult(Player seat, bool isNewBest) {
    SetMoods(seat, isNewBest ? Mood::Cheer : Mood::Pout, Mood::Cheer);
    RastelTween::Punch(points->object, 1.4f, 1, 0.3f);
    if (!isNewBest) return;
    Scores& scores = GameView::instance->scores();
    // The gain is already in the scores here, so riders who have just fallen behind lose the cheer
    // set above.
    for (const auto& [side, rider] : riders)
        if (rider && scores.Get(side) < scores.Get(seat)) rider->mood = Mood::Pout;
    Object& flag = *flags.at(PlayerMethods::Normalize(seat));
    flag.SetActive(true);
    // Takes the height of the number on the pill, which must have come to rest by now.
    RastelTween::MuoviY(flag, points->object.Position().y, 0.3f)
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
}

void Onlookers::SetMoods(Player seat, Mood ofStriker, Mood ofRiders) {
    StrikerOf(seat).mood = ofStriker;
    for (const auto& [side, rider] : riders)
        if (rider) rider->mood = ofRiders;
}

} // namespace Ostrevan::Brisolas::HammerHit
