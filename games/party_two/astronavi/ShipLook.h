// All that shows of a ship and changes no outcome: flame, pilot, knocks, the star that flies to the score,
// and the part that already looks in at the far edge.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Game.h"
#include "games/common/Jelly.h"

namespace Ostrevan::Brisolas::Astronavi {

class Astronave;

// One image of a ship.
class Rocket : public Component {
public:
    Ref<Object> hull, flame;
    Ref<Character> pilot;
    Ref<Jelly> jelly;
};

class ShipLook : public Component {
public:
    // The ship itself, then its images beyond the side, the top or bottom, and the corner.
    std::vector<Ref<Rocket>> rockets;
    Ref<Particles> sparks, ripple;
    Ref<Object> beacon; // marks the ship until it first flies
    Ref<Object> prize;  // flies from a star to the score
    Ref<FloatingTexts> texts;
    SoundRef bumpSound, wrapSound;

    void ShowStarTaken(Vec3 place, bool isMine);
    void ShowWrap();
    void ShowPull(Vec2 force);

    void OnCreated() override;
    void OnLateFrame() override;
    void OnCollisionBegan(const Contact& contact) override;

private:
    void Feel(Face::Mood mood, float seconds);
    void PlaceImages();
    Object* NearestStar() const;
    Object* ScoreOnScreen() const;
    Routine FlyToScore(Vec3 from);

    Astronave* ship_ = nullptr;
    Face::Mood mood_ = Face::Mood::Calm;
    double moodEnds_ = 0, pullEnds_ = 0;
    float flame_ = 0;
};

} // namespace Ostrevan::Brisolas::Astronavi
