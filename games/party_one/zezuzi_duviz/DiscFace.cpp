#include "games/party_one/zezuzi_duviz/DiscFace.h"

#include "games/party_one/zezuzi_duviz/SoccerBall.h"
#include "games/party_one/zezuzi_duviz/SoccerController.h"
#include "games/party_one/zezuzi_duviz/SoccerPlayer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"
#include "runtime/physics/Body.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(DiscFace, Component) { FIELDS(disc, openEyes, shutEyes, pupils, mouth, smile, strain, laugh, pout); }

void DiscFace::OnStarted() { time_ = TheWorld().random.Float(0, 3); } // no two blink together

void DiscFace::OnFrame() {
    time_ += TheWorld().clock.delta;
    const bool isShut = mood == Mood::Happy || std::fmod(time_, 3.3f) < 0.12f;
    openEyes->SetActive(!isShut);
    shutEyes->SetActive(isShut);
    mouth->picture = mood == Mood::Happy ? laugh
                     : mood == Mood::Sad ? pout
                     : disc->IsPulled()  ? strain
                                         : smile;
    Turn();
    Look();
    Hop();
}

void DiscFace::Turn() {
    const float delta = TheWorld().clock.delta;
    angle_ += disc->myBody->angularVelocity * delta;
    if (std::abs(disc->myBody->angularVelocity) < 60) angle_ = DeltaAngle(0, angle_) * std::exp(-6 * delta);
    object.SetLocalRotation(Quat::AroundZ((disc->isBottom ? 0 : 180) + angle_));
}

void DiscFace::Look() {
    constexpr float reach = 0.035f;
    const Vec2 ball = object.PointToLocal(SoccerController::instance->ball->object.Position()).xy();
    for (const Ref<Object>& pupil : pupils)
        pupil->SetLocalPosition(Lerp(pupil->LocalPosition(), ball.Normalized() * reach, 0.2f));
}

// For joy, or because it can hardly wait for its turn.
void DiscFace::Hop() {
    const SoccerController& game = **SoccerController::instance;
    const bool isEager = game.canTap() && !disc->isLocked && disc->CheckTurn(game.currentPlayer);
    const float height = mood == Mood::Happy ? 0.14f : isEager ? 0.05f : 0;
    const float wave = std::abs(std::sin(time_ * (mood == Mood::Happy ? 9.0f : 4.0f)));
    const float scale = object.LocalScale().x;
    object.SetLocalScale(Lerp(scale, 1 + height * wave, 0.3f));
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
