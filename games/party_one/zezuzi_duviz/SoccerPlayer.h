// One of the ten discs. Its player drags back from it and lets go: the longer the way, the harder the shot.
#pragma once

#include "games/common/Game.h"

class CircleCollider;

namespace Ostrevan::Brisolas::Game {
class Jelly;
}

namespace Ostrevan::Brisolas::ZezuziDuviz {

class DiscFace;
class SoccerController;

class SoccerPlayer : public Component {
public:
    // ---- Set in the template ----
    Player player = Player::RED;                              // whose disc it is now
    Player player2P = Player::RED, player4P = Player::YELLOW; // who may move it when more than two play
    bool isBottom = false;                                    // plays on the bottom half
    float radius = 0;
    float distanceIgnore = 0, maxDragDistance = 0; // shorter drags shoot nothing, longer ones no harder
    float maxThrowForce = 0;                       // the impulse of the longest drag
    Curve cameraSizeCurve;                         // over the length of the drag
    Ref<Body> myBody;
    Ref<CircleCollider> myCollider;
    Ref<SpriteRenderer> bodySprite, mark, highlight;
    std::vector<Ref<Particles>> swapMain; // in the colour of the new owner
    Ref<Particles> swapSecundary;
    Ref<LineRenderer> back, front; // to the finger, and where the disc will go
    Ref<Object> frontTip;
    Ref<SpriteRenderer> circle; // grows with the strength
    Color weakColor, strongColor;
    float maxFrontLength = 0, maxCircleScale = 1;
    Ref<DiscFace> face;
    Ref<Game::Jelly> jelly;

    bool isLocked = false; // held by a finger

    Vec2 position() const { return object.Position().xy(); }
    bool CheckTurn(Player currentPlayer) const;
    // Takes hold of the disc if the point lies on it.
    bool TryLock(Vec2 point);
    void Unlock();
    // Whether it would be shot now. A thumb that only lies on it aims nothing, however it stirs.
    bool IsAimed() const;
    // As a player shoots: towards `direction`, which is as long as the drag.
    void Throw(Vec2 direction);
    void Throw(Vec2 direction, float force);
    void Stop();
    // Back to where it stood at first.
    void Reset();
    // It bears its player's mark.
    void SetPlayer(Player owner);
    void ChangeColor(Color color, float duration) { Run(ChangeColorRoutine(color, duration)); }
    Routine ChangeColorRoutine(Color color, float duration);
    Color GetColor() const;
    void SetHighlight(bool state);
    // Above everything else, and back.
    void MoveUp();
    void MoveDown();
    void OffsetOrderInLayer(int offset);
    // Where the finger pulls, and where the disc will go.
    void ShowArrows(Vec2 finger, float strength);
    void DisableArrows();
    bool IsPulled() const { return frontTip->IsActive(); }

    void OnStarted() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void Aim(Vec2 finger);
    void Release(bool shoots);

    Ref<SoccerController> soccerController;
    Ref<Camera> mainCamera;
    Vec2 initialPosition;
    Vec2 drag;              // from the disc to the finger, not longer than counts
    int stretchSteps = 0;   // that were heard
    bool wasThrown = false; // and has hit nothing since
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
