/*
 * Steers the ball by physics steps: a delay runs down, then Decide compares the ball's height with
 * its aim and may flap. The aim is the nearest hoop's height plus an offset, which is drawn anew
 * when a hoop goes. Hoops come and go through the manager's events.
 */
#include "games/party_one/vedaza_razi/AIController.h"

namespace Ostrevan::Brisolas::VedazaRazi {

DESCRIBE(AIController, Component) { type.Needs<BallController>(); }

void AIController::Init(ControllerVedazaRazi& controller) {
    _controller = controller;
    _ball = object.Get<BallController>();
    _ball->Body().SetEnabled(false);
    HoopsManager& manager = controller.HoopsManager();
    manager.OnHoopSpawned.Add({this, &AIController::AddHoop});
    manager.OnHoopDespawned.Add({this, &AIController::RemoveHoop});
    manager.OnHoopMissed.Add({this, &AIController::RemoveHoop});
    _heightOffset = controller.GetHeightOffset();
}

void AIController::RemoveHoop(Hoop* hoop) {
    std::erase(_hoops, Ref<Hoop>(hoop));
    _heightOffset = _controller->GetHeightOffset();
}

// Not in each frame: where frames are long, it would flap late.
void AIController::OnPhysicsStep() {
    if (!_ball->Body().IsEnabled() && _controller->canTap() && !_controller->gameWon()) {
        _ball->Body().SetEnabled(true);
        _ball->Jump();
    }
    if (_jumpDelay > 0)
        _jumpDelay -= TheWorld().clock.delta;
    else
        Decide();
    // A hoop more than 1 behind the ball is dropped here, without waiting for an event, so that
    // the next one becomes the aim.
    if (!_hoops.empty() && _hoops.front()->object.Position().x < object.Position().x - 1)
        RemoveHoop(_hoops.front().Get());
}

void AIController::Decide() {
    if (_hoops.empty()) {
        if (!HasFallenBeyond(0)) return;
        _ball->Jump();
        _jumpDelay = _controller->GetRandomDelay();
        return;
    }
    const Vec3 hoop = _hoops.front()->object.Position();
    if (!HasFallenBeyond(hoop.y + _heightOffset)) return;
    // Close to the hoop it lets itself fall through and only waits.
    if (std::abs(object.Position().x - hoop.x) > _controller->GetDistanceToStopJumping())
        Jump();
    else
        _jumpDelay = _controller->GetRandomDelay();
}

void AIController::Jump() {
    constexpr float gapWithoutPause = 5;
    _ball->Jump();
    const float gap =
        _hoops.empty() ? 0 : std::abs(_hoops.front()->object.Position().y - object.Position().y);
    // A gap of 2.5 halves the random delay, and 5 or more removes it.
    _jumpDelay = _controller->GetRandomDelay() * (1 - std::min(gap / gapWithoutPause, 1.0f));
}

bool AIController::HasFallenBeyond(float height) const {
    // Upwards turns the sign for a ball that falls upwards.
    return (_ball->Body().Position().y - height) * _ball->Upwards() < 0;
}

} // namespace Ostrevan::Brisolas::VedazaRazi
