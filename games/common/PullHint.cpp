/*
 * Plays a looping gesture for a player who has not yet learned the pull. Offer stores the gesture
 * and starts the clock, OnFrame poses hand and lines purely from the time, and Learned bars later
 * offers to that player.
 */
#include "games/common/PullHint.h"

#include "frames/seats/SeatLook.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

using Shared::NPlayers::Player;
using Shared::NPlayers::PlayerMethods;

DESCRIBE(PullHint, Component) { FIELDS(patience, hand, back, ahead); }

void PullHint::Offer(Player player, Vec2 thing, Vec2 pull) {
    if (hasLearned_.at(std::size_t(player))) return;
    thing_ = thing;
    pull_ = pull;
    // Negative time is the wait: OnFrame holds it at the loop's start, where the hand has an alpha
    // of 0.
    time_ = -patience;
    const Color color = SeatLook::Of(player).tone.face;
    hand->color = Lerp(Color(), color, 0.12f);
    back->color = ahead->color = Lerp(Color(), color, 0.35f);
    // The hand comes from where the player sits.
    object.SetLocalEuler({0, 0, PlayerMethods::SitsAtTheTop(player) ? 180.0f : 0});
    object.SetActive(true);
    // Poses at once, so that nothing is left from an earlier offer.
    OnFrame();
}

void PullHint::Learned(Player player) {
    hasLearned_.at(std::size_t(player)) = true;
    Withdraw();
}

// How far `time` is on its way from one moment to another.
static float Part(float time, float from, float to) {
    const float part = Clamp01((time - from) / (to - from));
    // Eases at both ends: a quarter of the way gives about 0.16, half gives 0.5.
    return part * part * (3 - 2 * part);
}

// It lands, pulls, waits a moment and lets go; and again.
void PullHint::OnFrame() {
    constexpr float length = 2.4f;
    time_ += TheWorld().clock.delta;
    const float time = time_ < 0 ? 0 : std::fmod(time_, length);
    // The hand is gone from 1.6 seconds until the loop restarts at 2.4.
    const float lands = Part(time, 0, 0.25f), pulls = Part(time, 0.35f, 1), letsGo = Part(time, 1.4f, 1.6f);

    const Vec2 finger = thing_ + pull_ * pulls;
    hand->object.SetPosition(finger);
    // Larger while lifted: 1.25 in the air, 1 when it touches.
    hand->object.SetLocalScale(1.25f - 0.25f * lands + 0.25f * letsGo);
    hand->color.a = lands * (1 - letsGo);
    const bool isPulling = pulls > 0 && letsGo == 0;
    back->SetEnabled(isPulling);
    ahead->SetEnabled(isPulling);
    back->points = {thing_, finger};
    // Points against the pull and 1.6 times as far: a pull of (0, -1) ends 1.6 above the thing.
    ahead->points = {thing_, thing_ - pull_ * (1.6f * pulls)};
}

} // namespace Ostrevan::Brisolas::Game
