// The button that leaves a game. It has to be held, and a ring shows for how long.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/World.h"

class Bottone;
class Shape;

namespace Ostrevan::Brisolas::Game {

class GameCloseButtonView : public Component {
public:
    static inline PerWorld<Ref<GameCloseButtonView>> Instance;

    Ref<Bottone> _closeButton;
    Ref<Shape> _circleFill;
    float _pressDuration = 1; // seconds of scaled time

    void OnPressed();
    void OnReleased();
    void ConfirmExit();
    void CancelExit();
    void SetButtonActive(bool active);

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void ShowHold();

    bool _pressingButton = false, _releasingButton = false;
    float _pressTimer = 0;
};

} // namespace Ostrevan::Brisolas::Game
