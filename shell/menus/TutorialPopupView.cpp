/*
 * Puts a game's icon and translated title on a popup and has TutorialPopupContent play its slide.
 */
#include "shell/menus/TutorialPopupView.h"

#include "runtime/draw/Drawing.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Label.h"
#include "shell/menus/TutorialPopupContent.h"

namespace Ostrevan::Brisolas::Popups {

DESCRIBE(Ostrevan::Brisolas::Popups::TutorialPopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(_tutorialContent, _gameIcon, _gameText);
}

void TutorialPopupView::ConfigureTutorialForGame(const Main::GameInfo& gameInfo) {
    _gameIcon->picture = drawing->pictures.Find(gameInfo.gameIcon);
    _gameText->text = gameInfo.title.GetStringaTradotta();
    // Needed after each opening, with the popup already active, because the content drops its
    // slide when disabled.
    _tutorialContent->CreateTutorialContent(gameInfo.tutorialContent);
}

} // namespace Ostrevan::Brisolas::Popups
