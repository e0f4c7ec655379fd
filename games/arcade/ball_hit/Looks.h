// What is only to be seen and heard; nothing here changes an outcome.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/common/Jelly.h"

namespace Ostrevan::Brisolas::BallHit {

class BeachBallHandler;
class CannonSettings;

// A cannon is a rubber duck, with its window as a fan on the water.
class DuckLook : public Component {
public:
    Ref<CannonSettings> cannon;
    Ref<ShapeRenderer> fan;
    Ref<Object> figure;
    Ref<Face> face;
    SoundRef squeak;

    void Recoil();
    // For a press that fires nothing.
    void Squeak();
    void Feel(Face::Mood mood, float seconds);

    void OnFrame() override;

private:
    float moodSeconds_ = 0;
};

// The ball's squash and its ring in the colour of the last touch, and the cheer after a goal.
class PartyLook : public Component {
public:
    Ref<BeachBallHandler> ball;
    Ref<Jelly> jelly;
    Ref<ShapeRenderer> ring;
    Ref<Particles> goalSplash, respawnSplash;
    Ref<FloatingTexts> texts;
    Ref<Shaker> shaker;
    SoundRef goalSound, noGoalSound, respawnSound;

    void Bump(Vec2 direction) { jelly->Hit(direction, -0.2f); }
    void ShowGoal(Player scorer);
    void ShowNoGoal(Player toucher);
    void ShowRespawn();

    void OnFrame() override;

private:
    void ShowPoints(std::string_view text, Player player);
};

} // namespace Ostrevan::Brisolas::BallHit
