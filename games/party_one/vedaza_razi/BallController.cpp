/*
 * Runs a player's ball from its spawn through its flaps to its points. Init takes speed, colour
 * and drawing order from the controller and keeps the body off until the spawn animation has
 * ended. Jump then sets the velocity, beats the wings and tells its listeners. A point needs two
 * contacts: entering a hoop's score area stores the position, and leaving it compares how far the
 * ball has come.
 */
#include "games/party_one/vedaza_razi/BallController.h"

#include "games/party_one/vedaza_razi/ControllerVedazaRazi.h"

namespace Ostrevan::Brisolas::VedazaRazi {

DESCRIBE(BallWings, Component) { FIELDS(FrontWing, BackWing, FlapRotation); }

void BallWings::OnCreated() {
    // The angles at rest are kept because a flap can interrupt another, when the wings stand
    // somewhere in between.
    _frontStartRotation = FrontWing->Euler().z;
    _backStartRotation = BackWing->Euler().z;
}

void BallWings::Animate() {
    const auto beat = [this](Ref<Object> wing, float rest) {
        // Dropping the running tween and starting from rest keeps quick flaps from adding up. Both
        // beats take 0.1 seconds, so the end of the front one can send both wings back.
        RastelTween::Cancella(wing);
        return RastelTween::RuotaZ(wing, FlapRotation, 0.1f)
            ->SetFrom(Quat::AroundZ(rest))
            ->SetCurvaAnimazione(CurvaAnimazione::BackIn());
    };
    beat(FrontWing, _frontStartRotation)->SetOnComplete([this] {
        RastelTween::RuotaZ(FrontWing, _frontStartRotation, 0.2f)
            ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
        RastelTween::RuotaZ(BackWing, _backStartRotation, 0.2f)
            ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
    });
    beat(BackWing, _backStartRotation);
}

DESCRIBE(BallController, Component) {
    FIELDS(_trail, _sprite, _shadow, _wings, _orderGroup);
    type.Needs<::Body>();
    type.Needs<CircleCollider>();
}

::Body& BallController::Body() {
    if (!_body) _body = object.Get<::Body>();
    return *_body;
}

void BallController::Init(ControllerVedazaRazi& controller, Shared::NPlayers::Player player, float gravity) {
    _controller = controller;
    _player = player;
    _speed = controller.GetBallSpeed();
    Body().SetEnabled(false);
    Body().gravityScale = gravity;

    _trail->emitting = true;
    // Players count from 1 and colours from 0. A player's place in the sorting list becomes the
    // drawing order.
    _sprite->color = controller.PlayerColors().at(std::size_t(player) - 1);
    const auto& order = controller.PlayersSortingOrder();
    _orderGroup->order = int(std::ranges::find(order, player) - order.begin());
    const Vec3 wings = _wings->object.LocalScale();
    _wings->object.SetLocalScale({wings.x, wings.y * Upwards(), wings.z});

    // At scale 0 the ball is unseen until the animation starts after 0.75 seconds.
    object.SetLocalScale(0);
    RastelTween::DelayedCall(object, [this] { PlaySpawnAnimation(); }, 0.75f);
    SetInteractable(true);
}

void BallController::PlaySpawnAnimation() {
    PlaySpawnAnimation([this] { Body().SetEnabled(true); });
}

// Leaves the body as it is; whoever passes a callback decides there when physics begins.
void BallController::PlaySpawnAnimation(Callback<void()> callback) {
    RastelTween::Scala(object, _controller->BallConfigs().Size, 0.5f)
        ->SetFrom(Vec3())
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut())
        ->SetOnComplete(std::move(callback));
    RastelTween::RuotaZ(object, 0, 0.5f)
        ->SetFrom(Quat::AroundZ(-180))
        ->SetCurvaAnimazione(CurvaAnimazione::BackOut());
}

void BallController::SetInteractable(bool interactable) {
    _interactable = interactable;
    RastelTween::Alpha(object, interactable ? 1 : 0.5f, 0.3f);
}

// Leaves the ball at scale 0 with its body off, so a spawn animation has to follow before it is
// seen.
void BallController::ResetBall() {
    object.SetPosition(RastelFramework::ModificaY(object.Position(), 0));
    object.SetLocalScale(0);
    Body().SetEnabled(false);
    Body().velocity = {};
    _speed = _controller->GetBallSpeed();
    object.SetActive(true);
}

void BallController::Jump() {
    if (!_interactable || _controller->gameWon() || !_controller->canTap()) return;
    ::Body& body = Body();
    // A spin that is already negative is kept, and one that has stopped or turned round gets a new
    // random value.
    if (body.angularVelocity >= 0) body.angularVelocity = TheWorld().random.Float(-90, -45);

    const BallData& configs = _controller->BallConfigs();
    const Vec2 here = object.Position().xy();
    const bool lags = here.x < _controller->Camera().object.Position().x + configs.OffsetFromCamera;
    // Replaces the velocity instead of adding to it, so a flap lifts equally however fast the ball
    // was falling. A ball behind its place in the view gets extra speed forwards.
    body.velocity = {_speed.x + (lags ? configs.CatchUpSpeed : 0), _speed.y * Upwards()};

    _controller->ParticlesManager().SpawnParticle("JumpParticle", here, object.Layer(),
                                                  std::abs(SignedAngle({0, -1}, body.velocity)));
    _controller->PlayAudio(_controller->Audio().Jump(), GameAudio::FlapChannel);
    _wings->Animate();
    onFlapped.Invoke();
}

void BallController::OnLateFrame() {
    // Both would turn with the spinning ball, so their angle is set back after the frame's other
    // updates.
    for (Object* upright : {&*_shadow, &_wings->object})
        upright->SetEuler(RastelFramework::ModificaZ(upright->Euler(), 0));
}

void BallController::OnTriggerEntered(const Contact& contact) {
    if (!contact.Get<HoopScoreArea>()) return;
    // An exit that was refused can leave an old entry behind, so a new entry into the same area
    // replaces it.
    std::erase_if(_triggerCollisions, [&](const Entry& entry) { return entry.area == &contact.other; });
    _triggerCollisions.push_back({&contact.other, Body().Position()});
}

void BallController::OnTriggerLeft(const Contact& contact) {
    const auto entry = std::ranges::find(_triggerCollisions, &contact.other, &Entry::area);
    if (entry == _triggerCollisions.end() || _controller->gameWon()) return;
    if (!_controller->BallConfigs().AllowScoreFromBelow && Body().velocity.y > 0) return;
    // Only a ball that came through counts. With a radius of 0.5, entering at x = 3 and leaving at
    // 3.6 scores, while 3.2 or falling back to 2.9 does not.
    const float advance = Body().Position().x - entry->position.x;
    _triggerCollisions.erase(entry);

    // A hoop that is taken away from around the ball ends the contact too.
    if (!contact.other.IsActive()) return;
    if (advance >= object.Get<CircleCollider>()->radius) Score(contact.Get<HoopScoreArea>()->Parent());
}

void BallController::Score(Hoop& hoop) {
    _controller->ParticlesManager().SpawnParticle("ScoreParticle", hoop.object.Position().xy(),
                                                  object.Layer(), hoop.object.Euler().z);
    _controller->AddPoint(_player, 1);
    _controller->PlayAudio(_controller->Audio().Score, GameAudio::ScoreChannel);
    onScored.Invoke(&hoop);
}

void BallController::OnCollisionBegan(const Contact& contact) {
    if (_controller->gameWon()) return; // they bounce on without a sound
    const GameAudio& audio = _controller->Audio();
    const bool isRim = contact.other.object.GetInParents<Hoop>();
    _controller->PlayAudio(isRim ? audio.Ring : audio.Bounce(), GameAudio::HitChannel);
}

} // namespace Ostrevan::Brisolas::VedazaRazi
