/*
 * Dresses a seat's figure in its colours and poses it on each frame by its mood. Games set the
 * mood directly or through ShowTurn, ShowWinner and ShowEnd; OnFrame then turns it into slanted
 * lids and a place and scale of the figure. Height and size are eased through leap_ and size_, so
 * the mood may change at any moment.
 */
#include "games/common/Character.h"

#include "frames/GameView.h"
#include "frames/seats/SeatLook.h"
#include "frames/tutorial/Stage.h"
#include "runtime/draw/Drawing.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Character, Face) {
    FIELDS(figure, body, player, lids, hands);
    OPERATIONS(Heave);
    Tutorials::Stage::Keep<Self>();
}

void Character::ShowTurn(Object& game, Player player) {
    // Seats are compared exactly, so unlike in ShowWinner a partner stays calm.
    Each(game, [player](Character& character) {
        character.mood = character.player == player ? Mood::Eager : Mood::Calm;
    });
}

void Character::ShowWinner(Object& game, Player winner) {
    Each(game, [winner](Character& character) {
        const bool hasWon = PlayerMethods::Normalize(character.player) == PlayerMethods::Normalize(winner);
        character.mood = hasWon ? Mood::Cheer : Mood::Pout;
    });
}

void Character::ShowEnd(Object& game) {
    Scores& scores = GameView::instance->scores();
    // The first entry has the most points. Comparing scores instead of players lets all who share
    // them cheer.
    const auto most = scores.GetPlayersScore(GameView::instance->GetPlayersPlaying(), true).at(0).second;
    Each(game, [&](Character& character) {
        character.mood = scores.Get(character.player) == most ? Mood::Cheer : Mood::Pout;
    });
}

void Character::OnCreated() {
    // Below an Offstage the figure stays even if its seat does not play; the search includes
    // inactive parents.
    const bool isInTutorial = object.GetInParents<Offstage>(Include::Inactive);
    if (!isInTutorial && !GameView::instance->IsPlayerPlaying(player)) object.SetActive(false);
    const SeatLook& look = SeatLook::Of(player);
    body->picture = look.Picture("body");
    for (const Ref<SpriteRenderer>& lid : lids) lid->color = look.tone.edge;
    for (const Ref<ShapeRenderer>& hand : hands) {
        hand->color = look.tone.face;
        hand->edge = look.tone.edge;
    }
    time_ = 0.7f * static_cast<float>(player); // no two breathe in step
}

void Character::OnFrame() {
    Face::OnFrame();
    // Fades from 1 to 0 in a sixth of a second.
    effort_ = std::max(effort_ - TheWorld().clock.delta * 6, 0.0f);
    SlantLids();
    Move();
}

// Inner ends down is cross, outer ends down is sad.
void Character::SlantLids() {
    const bool hasLids = mood == Mood::Strain || mood == Mood::Pout;
    const float slant = mood == Mood::Strain ? -14 : 14;
    for (std::size_t i = 0; i < lids.size(); ++i) {
        lids.at(i)->SetEnabled(hasLids);
        lids.at(i)->object.SetLocalEuler({0, 0, i == 0 ? slant : -slant});
    }
}

// Everything from the feet, without changing how much of it there is.
void Character::Move() {
    const auto wave = [this](float times) { return std::sin(time_ * times * 2 * PI); };
    Vec2 place;
    float stretch = 1 + 0.02f * wave(0.4f);
    if (mood == Mood::Strain) place.x = 0.012f * wave(9);
    if (mood == Mood::Pout) stretch -= 0.08f;
    if (mood == Mood::Cheer || mood == Mood::Eager) {
        // The absolute value makes two hops of each wave: two a second at Cheer, 1.2 at Eager.
        const float height = std::abs(wave(mood == Mood::Cheer ? 1 : 0.6f));
        place.y = (mood == Mood::Cheer ? 0.35f : 0.1f) * height;
        stretch += 0.16f * (height - 0.5f);
    }
    stretch -= 0.14f * effort_;
    // A mood may begin and end in mid-air.
    if (std::exchange(shownMood_, mood) != mood) leap_ = figure->LocalPosition().y - place.y;
    // Changing to Calm at a height of 0.3 sets leap_ to 0.3, which then fades, so the figure sinks
    // instead of dropping.
    leap_ = Lerp(leap_, 0, Smoothing(20, TheWorld().clock.delta));
    // leap_ is negative when the new mood has the figure higher than it was; the floor at 0 keeps
    // the feet on the ground.
    place.y = std::max(place.y + leap_, 0.0f);
    // Whose turn it is stands out among partners.
    size_ = Lerp(size_, mood == Mood::Eager ? 1.2f : 1, Smoothing(10, TheWorld().clock.delta));
    figure->SetLocalPosition(place);
    // A stretch of 1.25 gives 0.8 by 1.25 times size_. The terms above keep stretch at 0.76 or
    // more, so the division never nears zero.
    figure->SetLocalScale({size_ / stretch, size_ * stretch, 1});
}

} // namespace Ostrevan::Brisolas::Game
