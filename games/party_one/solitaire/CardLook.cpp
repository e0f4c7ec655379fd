/*
 * Plays a card's small animations as an offset, scale and turn of its pictures relative to the
 * card. Calls such as Flip or Refuse only set a timer to 1; OnLateFrame runs the timers down to 0
 * and mixes them into one pose. Once they have run out and the card isn't lifted, the pose is left
 * alone until something starts again.
 */
#include "games/party_one/solitaire/CardLook.h"

#include "games/party_one/solitaire/Pile.h"

namespace Ostrevan::Brisolas::Solitaire {

DESCRIBE(CardLook, Component) { FIELDS(card, refuseSound); }

void CardLook::FlyInFrom(Vec2 place) {
    flightStart_ = place - object.Parent()->Position().xy();
    flight_ = 1;
    object.SetLocalPosition(flightStart_); // it may be drawn before its first OnLateFrame
}

void CardLook::Refuse() {
    refusal_ = 1;
    AudioManagerExtensionMethod::Play(refuseSound);
}

void CardLook::OnDisabled() {
    // Clearing isAtRest_ lets OnLateFrame through once more, to write the neutral pose over a
    // half-finished one.
    flight_ = flip_ = landing_ = refusal_ = lift_ = lean_ = 0;
    isLifted = isAtRest_ = false;
}

// In a column only the tip of the large picture would show, and clutter the numbers. A card that has
// left the column keeps its picture on the way.
void CardLook::HideCoveredPicture() {
    const Pile& pile = *card->currentPile;
    const bool isCovered = pile.IsGamePile() && !card->IsOnPileEnd();
    if (isCovered && (pile.locked || std::ranges::count(pile.cards, card->info) == 0)) return;
    card->suitCenter->SetEnabled(!isCovered);
}

void CardLook::OnLateFrame() {
    HideCoveredPicture();
    const float delta = TheWorld().clock.delta, x = object.Parent()->Position().x;
    const float way = x - std::exchange(lastX_, x);
    const bool rests = !isLifted && flight_ + flip_ + landing_ + refusal_ + lift_ == 0;
    // The first frame at rest still writes the pose; later ones stop here. A delta of 0 must not
    // reach the division below.
    if ((std::exchange(isAtRest_, rests) && rests) || delta == 0) return;

    flight_ = MoveTowards(flight_, 0, delta / 0.35f);
    flip_ = MoveTowards(flip_, 0, delta / 0.2f);
    landing_ = MoveTowards(landing_, 0, delta / 0.2f);
    refusal_ = MoveTowards(refusal_, 0, delta / 0.35f);
    lift_ = MoveTowards(lift_, isLifted ? 1 : 0, delta / 0.08f);
    lean_ = Lerp(lean_, std::clamp(-2 * way / delta, -10.0f, 10.0f), Smoothing(15, delta));

    // The cube makes the flight start fast and end softly: halfway through its 0.35 seconds
    // flight_ is 0.5 and away 0.125, so seven eighths of the way are done.
    const float away = flight_ * flight_ * flight_, shake = refusal_ * std::sin(refusal_ * 5 * PI);
    const float size = 1 + 0.1f * lift_ + 0.1f * std::sin(landing_ * PI) + 0.12f * std::sin(flip_ * PI);
    object.SetLocalPosition(flightStart_ * away + Vec2(0.05f * shake, 0));
    object.SetLocalScale({size * (1 - flip_ * flip_), size, 1});
    object.SetLocalEuler({0, 0, lift_ * lean_ + 4 * shake - 25 * away * (1 - flight_)});
}

} // namespace Ostrevan::Brisolas::Solitaire
