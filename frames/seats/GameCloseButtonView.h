// The button that leaves a game. It has to be held, and a ring shows for how long. Who taps it sees a finger
// that holds it.
//
// Where games have room for it thumbs lie, too, that only hold the device. So what stands there is a small
// button that, tapped, offers this one for a few seconds, out of the reach of such thumbs.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/World.h"

class Animator;
class Bottone;
class Shape;

namespace Ostrevan::Brisolas::Game {

class GameCloseButtonView : public Component {
public:
    static inline PerWorld<Ref<GameCloseButtonView>> Instance;

    Ref<Bottone> _closeButton;
    Ref<Shape> _circleFill;
    Ref<Animator> _hint;      // how to hold it
    float _pressDuration = 1; // seconds of scaled time

    // Shows the button next to this object.
    void Offer();
    void OnPressed();
    void OnKept();
    void OnReleased();
    void ConfirmExit();
    void CancelExit();
    void SetButtonActive(bool active);

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void PlaceOffered();
    void ShowHold();
    void ShowHint(bool isShown);
    void WithdrawLater();
    void Withdraw();

    bool isOffered_ = false;
    bool _pressingButton = false, _releasingButton = false;
    float _pressTimer = 0;
};

} // namespace Ostrevan::Brisolas::Game
