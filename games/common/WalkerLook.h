// A seat's character seen from above, one unit across. It watches how its object moves and walks along: feet
// step, hands swing, and it faces its way. It is only a look; make it the child of whatever has the body.
//
//   children: [{include: WalkerLook, WalkerLook: {player: BLUE}}]
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

class ShapeRenderer;
class SpriteRenderer;

namespace Ostrevan::Brisolas::Game {

class Face;

class WalkerLook : public Component {
public:
    Shared::NPlayers::Player player = Shared::NPlayers::Player::RED;
    bool facesItsWay = true; // false: it faces along its up axis, and the game turns it
    bool isDizzy = false;    // stars circle its head, and its feet rest even if it slides
    float stride = 1.6f;     // the way of two steps, in its own units

    // ---- What it is made of ----
    Ref<Face> face; // for its mood
    Ref<Object> heading, stars;
    Ref<ShapeRenderer> body, shadow;
    Ref<SpriteRenderer> mark;
    std::vector<Ref<ShapeRenderer>> feet, hands; // the left one, the right one

    void SetPlayer(Shared::NPlayers::Player seat);

    void OnCreated() override { SetPlayer(player); }
    void OnEnabled() override { place_ = object.Position().xy(); }
    void OnLateFrame() override;

private:
    void Walk(Vec2 way, float seconds);
    void Pose();

    Vec2 place_;
    float phase_ = 0; // of the walk, in radians
    float swing_ = 0; // 0 stands, 1 walks
    float time_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
