// What is seen and heard of a turn, and decides nothing: putter, aiming dots, counted bounces, faces, points.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"
#include "games/common/Jelly.h"
#include "games/common/PullHint.h"

namespace Ostrevan::Brisolas::Minigolf {

class MinigolfLook : public Component {
public:
    Ref<Body> ball;
    Ref<Face> face;
    Ref<Jelly> jelly;
    Ref<TrailRenderer> trail;
    Ref<Object> tee;        // the mat below the ball, with all that aims
    Ref<Object> aim;        // its top points along the shot
    Ref<Object> putter;     // below `aim`
    Ref<LineRenderer> dots; // likewise
    Ref<Object> flag;       // in the hole
    std::vector<Ref<Object>> inSeatColor, facingSeat;
    std::vector<Ref<Object>> bounceMarks; // numbered; the last is the one that brakes the ball
    std::vector<Ref<ShapeRenderer>> roundLamps;
    std::vector<Ref<Character>> golfers;
    Ref<Particles> sparks, confetti;
    Ref<FloatingTexts> texts;
    Ref<PullHint> hint;
    SoundRef holdSound, strikeSound, bounceSound, missSound;

    void BeginTurn(Player shooter, int round, bool isComputer);
    void TakeHold();
    // A shot is as long as the drag that counts.
    void Aim(Vec2 shot);
    void TakePracticeSwings(Vec2 shot);
    void Strike(Vec2 shot);
    void Bounce(int count);
    void Holed();
    void Missed();
    void EndTurn();

private:
    void DrawBack(float length);
    void ShowPoints(bool forShooter);

    Player shooter_ = Player::RED;
    TweenRef practice_;
};

} // namespace Ostrevan::Brisolas::Minigolf
