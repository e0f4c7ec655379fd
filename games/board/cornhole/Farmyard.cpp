/*
 * Turns the state of the match into colours, texts, sounds and moods. OnFrame reads the bag in
 * play, while ShowJudgement is called through game->onJudged, which OnStarted ties to it.
 * ScreenCorner works on its own, late in the frame.
 */
#include "games/board/cornhole/Farmyard.h"

namespace Ostrevan::NPlayers::Cornhole {

DESCRIBE(Farmyard, Component) { FIELDS(game, mat, hint, texts, pointSound, lossSound); }

void Farmyard::OnStarted() { game->onJudged = {this, &Farmyard::ShowJudgement}; }

// Seats count from 1 and playerColors from 0, hence the minus one.
void Farmyard::OnFrame() {
    // The background alone is too pale for the white ring and hand.
    const Color thrower = game->playerColors.at(std::size_t(game->currentPlayer) - 1);
    mat->color = Lerp(game->camera->background, thrower, 0.45f);
    const Ref<CornBag> bag = game->bagInPlay;
    if (!bag) return;
    bool& hasThrown = hasThrown_[std::size_t(bag->PlayerId)];
    // Once set it stays set, so a seat that has thrown doesn't get the hand again.
    hasThrown |= bag->Thrown;
    hint->SetActive(bag->CanBeGrabbed() && !hasThrown);
    // Past this line once for a new bag: the onlookers turn to it and its player.
    if (std::exchange(watched_, bag) == bag) return;
    Character::ShowTurn(object, bag->player());
    Character::Each(object, [&](Character& onlooker) { onlooker.target = bag->object; });
}

void Farmyard::ShowJudgement(CornBag& bag, int points) {
    const Player team = PlayerMethods::Normalize(bag.player());
    // A tablet shows so little beyond the board's far end that nobody could read them there.
    const float highest = game->board->collider->Bounds().Max().y - 1;
    const Vec2 place(bag.position().x, std::min(bag.position().y + 1, highest));
    texts->Show((points > 0 ? "+" : "") + std::to_string(points), team, place);
    // Zero is silent, and so is a gain other than scoreInBoard.
    if (points < 0 || points == game->scoreInBoard)
        AudioManagerExtensionMethod::Play(points < 0 ? lossSound : pointSound);
    Character::Each(object, [&](Character& onlooker) {
        if (PlayerMethods::Normalize(onlooker.player) != team) return;
        onlooker.mood = points > 0 ? Character::Mood::Cheer : Character::Mood::Pout;
    });
}

DESCRIBE(ScreenCorner, Component) { FIELDS(camera, side, inset); }

void ScreenCorner::OnLateFrame() {
    // With side (1, -1), inset (0.2, 0.2) and aspect 0.5 this is (0.3, -0.8), in half heights.
    const Vec2 corner(side.x * (camera->Aspect() - inset.x), side.y * (1 - inset.y));
    object.SetPosition(camera->object.PointToWorld(corner * camera->halfHeight).xy());
}

} // namespace Ostrevan::NPlayers::Cornhole
