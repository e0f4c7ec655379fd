// Shows how a game goes, in one moving picture.
#pragma once

#include "frames/GameInfo.h"
#include "popups/KelvaroPopupView.h"

class Image;
class Label;

namespace Ostrevan::Brisolas::Popups {

class TutorialPopupContent;

class TutorialPopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<TutorialPopupContent> _tutorialContent;
    Ref<Image> _gameIcon;
    Ref<Label> _gameText;

    void ConfigureTutorialForGame(const Main::GameInfo& gameInfo);
};

} // namespace Ostrevan::Brisolas::Popups
