#include "frames/seats/GameCloseButtonView.h"

#include "frames/GameView.h"
#include "framework/button/Bottone.h"
#include "runtime/object/Describe.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameCloseButtonView, Component) { FIELDS(_closeButton, _circleFill, _pressDuration); }

void GameCloseButtonView::OnCreated() {
    Instance = Ref<GameCloseButtonView>(*this);
    _closeButton->callback.onPress.AddRuntimeListener({this, &GameCloseButtonView::OnPressed});
    _closeButton->callback.onRelease.AddRuntimeListener({this, &GameCloseButtonView::OnReleased});
    ShowHold();
}

void GameCloseButtonView::OnDestroyed() {
    if (*Instance == this) Instance = nullptr;
}

void GameCloseButtonView::OnPressed() {
    _pressingButton = true;
    _releasingButton = false;
}

void GameCloseButtonView::OnReleased() {
    _releasingButton = _pressingButton;
    _pressingButton = false;
}

void GameCloseButtonView::OnFrame() {
    if (!_pressingButton && !_releasingButton) return;
    _pressTimer += _pressingButton ? TheWorld().clock.delta : -TheWorld().clock.delta;
    ShowHold();
    if (_pressingButton && _pressTimer >= _pressDuration)
        ConfirmExit();
    else if (_releasingButton && _pressTimer <= 0)
        CancelExit();
}

void GameCloseButtonView::ShowHold() {
    _circleFill->amount = _pressDuration > 0 ? Clamp01(_pressTimer / _pressDuration) : 0;
}

void GameCloseButtonView::ConfirmExit() {
    CancelExit();
    Shared::NPlayers::GameView::instance->Exit();
}

void GameCloseButtonView::CancelExit() {
    _pressingButton = _releasingButton = false;
    _pressTimer = 0;
    ShowHold();
}

void GameCloseButtonView::SetButtonActive(bool active) {
    CancelExit();
    active ? _closeButton->Attiva() : _closeButton->Disattiva();
}

// Who still holds it must not leave the next game.
void GameCloseButtonView::OnDisabled() { CancelExit(); }

} // namespace Ostrevan::Brisolas::Game
