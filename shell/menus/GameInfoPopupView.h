// A game's description with its tutorial folded into the same card, which grows to show it.
#pragma once

#include "frames/GameInfo.h"
#include "popups/KelvaroPopupView.h"

class Element;
class Image;
class Label;

namespace Ostrevan::Brisolas::Popups {

class TutorialPopupContent;

class GameInfoPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Element> _contentTransform; // grows and shrinks
    Ref<Label> _gameTitle, _gameDescription;
    Ref<Object> _gameIcon;
    Ref<Image> _gameIconSprite;
    Ref<TutorialPopupContent> _gameTutorial;
    Ref<Object> _tutorialButton, _tutorialCloseButton;
    float _gameInfoPopupHeight = 1000, _gameTutorialPopupHeight = 1500;
    float _heightAnimationDuration = 0.3f;
    Curve _tutorialOpenAnimationCurve, _tutorialCloseAnimationCurve;

    // Before it opens. The record has to stay where it is.
    void ConfigureGameInfoPopup(const Main::GameInfo& gameInfo, Callback<void()> onGameInfoClosed);

    void Open() override;
    void OnTutorialButtonClicked();
    void OnTutorialCloseButtonClicked();
    void OnPlayButtonClicked();
    void ClosePressed() override;

private:
    void SetHeight(float height);
    void AnimateHeight(float from, float to, const Curve& curve, void (GameInfoPopupView::*onDone)());
    void ShowTutorial();
    void ShowInfo();
    void AnimationEnded() { _isAnimating = false; }

    Maybe<const Main::GameInfo> _gameInfo = nullptr;
    Callback<void()> _onGameInfoClosed;
    bool _isAnimating = false;
};

} // namespace Ostrevan::Brisolas::Popups
