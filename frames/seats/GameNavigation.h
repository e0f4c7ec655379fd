// What stands around a running game: its area, the banner below it, and the button that leaves it. Each game
// brings it with the in-game interface (frames/templates/InGame.yaml).
#pragma once

#include "frames/SingletonBaseView.h"

class Element;

namespace Ostrevan::Brisolas::Game {

class GameScoreLayout;

class GameNavigation : public Shared::Views::SingletonBaseView<GameNavigation> {
public:
    Ref<Element> _gameUI, _adsUI;
    Ref<Object> _gameButtons, _gameJoysticks;
    Ref<Object> _closeButton;
    Ref<GameScoreLayout> _scoreLayout;

    // The banner's height in pixels; 0 is none.
    void OnBannerHeight(float height);
    // How much of the screen's height it covers, from 0 to 1.
    float BannerPart() const;
    bool ButtonsOrJoysticksAreActive() const;
    void SetCloseGameButtonActive(bool active);
    void OnScoreLayoutUpdate(bool scoreLayoutForCPU);

    void OnFrame() override;

private:
    float BannerHeight() const; // in interface units

    float _adsContainerHeight = 0;
};

} // namespace Ostrevan::Brisolas::Game
