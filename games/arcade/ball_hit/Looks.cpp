/*
 * The ducks and the party effects read the state of the match and turn it into shapes, faces and
 * sounds. Each frame a duck redraws its fan from its cannon's window and lets its mood run out,
 * while the ring follows the last touch. Goals, misses and respawns arrive as calls, and a goal
 * also sets the mood of every duck.
 */
#include "games/arcade/ball_hit/Looks.h"

#include "games/arcade/ball_hit/BallHitController.h"
#include "games/arcade/ball_hit/BeachBall.h"
#include "games/arcade/ball_hit/Cannon.h"

namespace Ostrevan::Brisolas::BallHit {

// ---- A duck ----

DESCRIBE(DuckLook, Component) {
    FIELDS(cannon, fan, figure, face, squeak);
    OPERATIONS(Recoil, Squeak);
}

void DuckLook::Recoil() {
    RastelTween::Punch(figure, 1.25f, 1, 0.22f);
    Feel(Face::Mood::Strain, 0.25f);
}

void DuckLook::Squeak() {
    RastelTween::Punch(figure, 0.88f, 1, 0.14f);
    AudioManagerExtensionMethod::Play(squeak, {.randomPitch = 0.1f});
}

// The latest call wins: it replaces both the mood and the time left of an earlier one.
void DuckLook::Feel(Face::Mood mood, float seconds) {
    face->mood = mood;
    moodSeconds_ = seconds;
}

void DuckLook::OnFrame() {
    const float delta = TheWorld().clock.delta;
    // The time is taken off before the win is looked at, so it runs on either way. Once the match
    // is won the face keeps its last mood instead of calming down.
    if ((moodSeconds_ -= delta) <= 0 && !Rules().gameWon()) face->mood = Face::Mood::Calm;

    const Vec2 window = cannon->shootThreshold;
    // The fan covers the window across its wrap at 360. For 45 and 315 it starts at 135 and fills
    // (45 + 360 - 315) / 360 = 0.25 of the circle.
    fan->startAngle = 90 + window.x;
    fan->amount = (window.x + 360 - window.y) / 360;
    const float alpha = cannon->baseIndicator->IsActiveSelf() ? 0.9f : 0.45f;
    fan->color.a = Lerp(fan->color.a, alpha, Smoothing(30, delta));
}

// ---- The ball and its goals ----

DESCRIBE(PartyLook, Component) {
    FIELDS(ball, jelly, ring, goalSplash, respawnSplash, texts, shaker, goalSound, noGoalSound, respawnSound);
}

void PartyLook::OnFrame() {
    const Player toucher = ball->lastPlayerTouch;
    ring->color = toucher == NOBODY ? Color().WithAlpha(0.6f) : PlayerMethods::GetColor(toucher);
}

void PartyLook::ShowGoal(Player scorer) {
    ShowPoints("+1", scorer);
    goalSplash->At(ball->object.Position()).Play();
    shaker->OneShot(0.6f, 0.25f);
    AudioManagerExtensionMethod::Play(goalSound);
    for (DuckLook* duck : TheWorld().All<DuckLook>()) {
        // Both sides are normalized, so a scorer's team mate cheers too.
        const bool hasScored =
            PlayerMethods::Normalize(duck->cannon->player) == PlayerMethods::Normalize(scorer);
        duck->Feel(hasScored ? Face::Mood::Cheer : Face::Mood::Pout, 1.2f);
        if (hasScored) RastelTween::Punch(duck->figure, 1.4f, 1, 0.5f);
    }
}

void PartyLook::ShowNoGoal(Player toucher) {
    ShowPoints("+0", toucher);
    AudioManagerExtensionMethod::Play(noGoalSound);
}

// Towards the middle, clear of the ducks and the splash.
void PartyLook::ShowPoints(std::string_view text, Player player) {
    texts->Show(text, player, ball->object.Position() * 0.3f);
}

void PartyLook::ShowRespawn() {
    respawnSplash->Play();
    Bump({0, 1});
    AudioManagerExtensionMethod::Play(respawnSound);
}

} // namespace Ostrevan::Brisolas::BallHit
