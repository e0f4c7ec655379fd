// A hand that pulls something back and lets go, as the players are to do. Who waits sees it, until they have
// done it once themselves.
//
//   - {include: PullHint, object: Hint}
//
//   hint->Offer(player, disc->Position().xy(), {0, -1});
//   hint->Withdraw();         // somebody touches something
//   hint->Learned(player);    // they have shot
#pragma once

#include "frames/Player.h"
#include "runtime/math/Vector.h"
#include "runtime/object/Component.h"

#include <array>

class LineRenderer;
class SpriteRenderer;

namespace Ostrevan::Brisolas::Game {

class PullHint : public Component {
public:
    float patience = 1.5f; // seconds until it comes
    Ref<SpriteRenderer> hand;
    Ref<LineRenderer> back, ahead; // to the hand, and where the thing will go

    void Offer(Shared::NPlayers::Player player, Vec2 thing, Vec2 pull);
    void Withdraw() { object.SetActive(false); }
    void Learned(Shared::NPlayers::Player player);

    void OnFrame() override;

private:
    std::array<bool, 7> hasLearned_{}; // by player
    Vec2 thing_, pull_;
    float time_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
