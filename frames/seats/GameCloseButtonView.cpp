#include "frames/seats/GameCloseButtonView.h"

#include "frames/GameView.h"
#include "frames/seats/GameButtonView.h"
#include "framework/button/Bottone.h"
#include "framework/joystick/JoystickMobile.h"
#include "framework/transition/Transizione.h"
#include "runtime/animate/Animator.h"
#include "runtime/input/Input.h"
#include "runtime/object/Describe.h"
#include "runtime/services/WorldServices.h"
#include "runtime/ui/Canvas.h"
#include "runtime/ui/Pointers.h"
#include "runtime/ui/Shape.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(GameCloseButtonView, Component) {
    FIELDS(_closeButton, _circleFill, _hint, _pressDuration);
    OPERATIONS(Offer);
}

void GameCloseButtonView::OnCreated() {
    Instance = Ref<GameCloseButtonView>(*this);
    _closeButton->callback.onPress.AddRuntimeListener({this, &GameCloseButtonView::OnPressed});
    _closeButton->callback.onKeep.AddRuntimeListener({this, &GameCloseButtonView::OnKept});
    _closeButton->callback.onRelease.AddRuntimeListener({this, &GameCloseButtonView::OnReleased});
    _closeButton->callback.onExit.AddRuntimeListener({this, &GameCloseButtonView::OnReleased});
    ShowHold();
}

// ---- Offered by a tap ----

// Where no thumb lies: neither one that holds the device nor one that plays. Nor does it hide a score.
void GameCloseButtonView::PlaceOffered() {
    constexpr Vec2 rim(150, 200); // in units of the interface
    Object& button = _closeButton->object;
    const Object& canvas = Canvas::Of(object)->object;
    const Vec2 size = button.Get<Element>()->Size(), inset = size / 2 + rim;
    const Rect screen = canvas.Get<Element>()->Area();
    const auto placeOf = [&](const Object& thing) { return canvas.PointToLocal(thing.Position()).xy(); };
    Vec2 place = placeOf(object);
    place.x = std::clamp(place.x, screen.min.x + inset.x, screen.Max().x - inset.x);
    // A notch pushes in what the seats hold.
    const DeviceFacts::Insets off = services->device->SafeInsets();
    const float units = Canvas::Of(object)->Outermost().UnitsPerPixel();
    place.y = std::clamp(place.y, screen.min.y + inset.y + off.bottom * units,
                         screen.Max().y - inset.y - off.top * units);
    const auto keepClear = [&](const Component* control) {
        const Vec2 thumb = placeOf(control->object), way = place - thumb;
        const float least = (control->object.Get<Element>()->Size().x + size.x) / 2;
        if (way.Length() < least) place = thumb + way.Normalized() * least;
    };
    std::ranges::for_each(TheWorld().All<GameButtonView>(), keepClear);
    std::ranges::for_each(TheWorld().All<JoystickMobile>(), keepClear);
    button.SetPosition(canvas.PointToWorld(place));
}

void GameCloseButtonView::Offer() {
    PlaceOffered();
    isOffered_ = true;
    ShowHint(false);
    TransizioneExtensionMethod::Appari(_closeButton->object);
    WithdrawLater();
}

void GameCloseButtonView::WithdrawLater() {
    constexpr float seconds = 2.5f; // stray palms leave more games where it is longer
    CancelCalls();
    CallLater(seconds, {this, &GameCloseButtonView::Withdraw});
}

void GameCloseButtonView::Withdraw() {
    if (_pressingButton) return WithdrawLater();
    isOffered_ = false;
    TransizioneExtensionMethod::Scompari(_closeButton->object, true);
}

// ---- Held ----

void GameCloseButtonView::OnPressed() {
    if (!isOffered_) Offer(); // by a key, or on its way out
    _pressingButton = true;
    _releasingButton = false;
}

// It stays for who tries on, and shows how.
void GameCloseButtonView::OnReleased() {
    if (!std::exchange(_pressingButton, false)) return;
    _releasingButton = true;
    ShowHint(true);
    WithdrawLater();
}

// A mouse that has drifted off comes back. A finger that does is a palm's.
void GameCloseButtonView::OnKept() {
    constexpr int mouse = -1;
    if (_pressingButton || !_closeButton->IsInteractable() || !_closeButton->IsPressedBy(mouse)) return;
    const auto point = input->PointOf(mouse);
    const Object* const under = point ? pointers->InterfaceAt(*point) : nullptr;
    if (under && (under == &_closeButton->object || under->IsBelow(_closeButton->object))) OnPressed();
}

void GameCloseButtonView::OnFrame() {
    // Nobody holds the device by a key, so it needs no tap first, and may have gone down before this came.
    if (input->IsHeld(Key::Escape) && _closeButton->IsInteractable()) OnPressed();
    if (input->WentUp(Key::Escape)) OnReleased();
    if (!_pressingButton && !_releasingButton) return;
    _pressTimer += _pressingButton ? TheWorld().clock.delta : -TheWorld().clock.delta;
    ShowHold();
    constexpr float longestTap = 0.15f;
    if (_pressingButton && _pressTimer > longestTap) ShowHint(false);
    if (_pressingButton && _pressTimer >= _pressDuration)
        ConfirmExit();
    else if (_releasingButton && _pressTimer <= 0)
        CancelExit();
}

void GameCloseButtonView::ShowHold() {
    _circleFill->amount = _pressDuration > 0 ? Clamp01(_pressTimer / _pressDuration) : 0;
}

void GameCloseButtonView::ShowHint(bool isShown) { _hint->SetFlag("isShown", isShown); }

void GameCloseButtonView::ConfirmExit() {
    CancelExit();
    input->Release(Key::Escape); // or who holds on would leave the next game, too
    Shared::NPlayers::GameView::instance->Exit();
}

void GameCloseButtonView::CancelExit() {
    _pressingButton = _releasingButton = false;
    _pressTimer = 0;
    ShowHold();
}

void GameCloseButtonView::SetButtonActive(bool active) {
    CancelExit();
    for (Bottone* button : {&*_closeButton, &*object.Get<Bottone>()})
        active ? button->Attiva() : button->Disattiva();
}

// Who still holds it must not leave the next game.
void GameCloseButtonView::OnDisabled() {
    CancelExit();
    CancelCalls();
    if (std::exchange(isOffered_, false)) _closeButton->object.SetActive(false);
}

} // namespace Ostrevan::Brisolas::Game
