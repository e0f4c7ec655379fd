/*
 * Drives a disc's face from the state of the game and the spin of its body. Each frame settles the
 * mood first, because Hop takes its height and pace from it, then lets Face do its part, and sets
 * rotation and scale last. During play the mood is worked out afresh each frame; from Cheer
 * upwards it is left alone.
 */
#include "games/party_one/zezuzi_duviz/DiscFace.h"

#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(DiscFace, Face) { FIELDS(disc); }

void DiscFace::OnStarted() {
    target = SoccerController::instance->ball->object;
    time_ = TheWorld().random.Float(0, 3); // no two blink together
}

void DiscFace::OnFrame() {
    // What it feels after a goal stays until the discs stand again.
    if (mood < Mood::Cheer) mood = MoodInPlay();
    Face::OnFrame();
    Turn();
    Hop();
}

DiscFace::Mood DiscFace::MoodInPlay() const {
    const SoccerController& game = **SoccerController::instance;
    if (disc->IsPulled()) return Mood::Strain;
    return game.canTap() && disc->CheckTurn(game.currentPlayer) && !disc->isLocked ? Mood::Eager : Mood::Calm;
}

void DiscFace::Turn() {
    const float delta = TheWorld().clock.delta;
    angle_ += disc->myBody->angularVelocity * delta;
    // Below 60 degrees a second the angle is wrapped to the short way round, so 350 becomes -10,
    // and then fades to zero at a pace that doesn't depend on the frame rate.
    if (std::abs(disc->myBody->angularVelocity) < 60) angle_ = DeltaAngle(0, angle_) * std::exp(-6 * delta);
    object.SetLocalRotation(Quat::AroundZ((disc->isBottom ? 0 : 180) + angle_));
}

// For joy, or because it can hardly wait for its turn.
void DiscFace::Hop() {
    const float height = mood == Mood::Cheer ? 0.14f : mood == Mood::Eager ? 0.05f : 0;
    const float wave = std::abs(std::sin(time_ * (mood == Mood::Cheer ? 9.0f : 4.0f)));
    const float scale = object.LocalScale().x;
    object.SetLocalScale(Lerp(scale, 1 + height * wave, Smoothing(21, TheWorld().clock.delta)));
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
