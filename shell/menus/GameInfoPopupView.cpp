/*
 * Shows a game's card and turns it into the game's tutorial and back. ConfigureGameInfoPopup
 * stores the record and the close callback, and Open then puts up the info side. Each tutorial
 * button fades out one side and tweens the card's height, and the end of that tween brings in the
 * other side. _isAnimating is set by either button and falls when the tutorial's own transition
 * ends; until then both buttons, play and close do nothing.
 */
#include "shell/menus/GameInfoPopupView.h"

#include "framework/transition/Transizione.h"
#include "framework/tween/RastelTween.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Label.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/menus/GamesListPopupView.h"
#include "shell/menus/TutorialPopupContent.h"

namespace Ostrevan::Brisolas::Popups {

DESCRIBE(Ostrevan::Brisolas::Popups::GameInfoPopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(_contentTransform, _gameTitle, _gameDescription, _gameIcon, _gameIconSprite, _gameTutorial,
           _tutorialButton, _tutorialCloseButton);
    FIELDS(_gameInfoPopupHeight, _gameTutorialPopupHeight, _heightAnimationDuration,
           _tutorialOpenAnimationCurve, _tutorialCloseAnimationCurve);
    OPERATIONS(OnTutorialButtonClicked, OnTutorialCloseButtonClicked, OnPlayButtonClicked);
}

static void Appear(Ref<Object> object) { TransizioneExtensionMethod::Appari(object); }
static void Disappear(Ref<Object> object) { TransizioneExtensionMethod::Scompari(object, true); }

void GameInfoPopupView::ConfigureGameInfoPopup(const Main::GameInfo& gameInfo,
                                               Callback<void()> onGameInfoClosed) {
    // Kept as a pointer, because the tutorial's name and the start of the game are read from the
    // record long after this call.
    _gameInfo = &gameInfo;
    _gameIconSprite->picture = drawing->pictures.Find(gameInfo.gameIcon);
    _gameTitle->text = gameInfo.title.GetStringaTradotta();
    _gameDescription->text = gameInfo.description.GetStringaTradotta();
    _onGameInfoClosed = std::move(onGameInfoClosed);
    _tutorialButton->SetActive(gameInfo.hasTutorial);
}

void GameInfoPopupView::Open() {
    KelvaroPopupView::Open();
    // Whatever side the last showing ended on, the card starts again as info, at its height
    // without a tween.
    _isAnimating = false;
    _tutorialCloseButton->SetActive(false);
    _gameTutorial->object.SetActive(false);
    SetHeight(_gameInfoPopupHeight);
    ShowInfo();
}

void GameInfoPopupView::SetHeight(float height) {
    _contentTransform->SetSize({_contentTransform->Size().x, height});
}

void GameInfoPopupView::AnimateHeight(float from, float to, const Curve& curve,
                                      void (GameInfoPopupView::*onDone)()) {
    // The delay gives the leaving parts a head start. With the default duration of 0.3, onDone
    // comes about 0.5 seconds after the click.
    RastelTween::Valore(object, from, to, _heightAnimationDuration)
        ->SetDelay(0.2f)
        ->SetCurvaAnimazione(curve)
        ->SetOnUpdate(Callback<void(float)>(this, &GameInfoPopupView::SetHeight))
        ->SetOnComplete({this, onDone});
}

void GameInfoPopupView::OnTutorialButtonClicked() {
    // exchange sets the flag and returns its old value, so a second click leaves here before it
    // can start a second tween.
    if (std::exchange(_isAnimating, true)) return;
    Disappear(_gameIcon);
    Disappear(_gameDescription->object);
    Disappear(_tutorialButton);
    AnimateHeight(_gameInfoPopupHeight, _gameTutorialPopupHeight, _tutorialOpenAnimationCurve,
                  &GameInfoPopupView::ShowTutorial);
}

void GameInfoPopupView::ShowTutorial() {
    Appear(_tutorialCloseButton);
    TransizioneExtensionMethod::Appari(_gameTutorial->object, {this, &GameInfoPopupView::AnimationEnded});
    // Needed at each showing, since TutorialPopupContent destroys its slide when it is disabled.
    _gameTutorial->CreateTutorialContent(_gameInfo->tutorialContent);
}

void GameInfoPopupView::OnTutorialCloseButtonClicked() {
    if (std::exchange(_isAnimating, true)) return;
    Disappear(_tutorialCloseButton);
    TransizioneExtensionMethod::Scompari(_gameTutorial->object, {this, &GameInfoPopupView::AnimationEnded});
    AnimateHeight(_gameTutorialPopupHeight, _gameInfoPopupHeight, _tutorialCloseAnimationCurve,
                  &GameInfoPopupView::ShowInfo);
}

void GameInfoPopupView::ShowInfo() {
    Appear(_gameIcon);
    Appear(_gameDescription->object);
    // The null test lets Open run before a game was configured.
    if (_gameInfo && _gameInfo->hasTutorial) Appear(_tutorialButton);
}

void GameInfoPopupView::OnPlayButtonClicked() {
    if (_isAnimating) return;
    // This card offers no choice of difficulty, so medium is set, and before the start.
    Game::DirirudiZozeRiri::instance->UpdateDifficulty(Shared::NPlayers::Difficulty::Medium);
    GamesList::GamesListPopupView::instance->StartGame(*_gameInfo);
}

void GameInfoPopupView::ClosePressed() {
    if (_isAnimating) return;
    KelvaroPopupView::ClosePressed();
    // Called on this path alone, so a popup that is closed by other means does not report it.
    _onGameInfoClosed();
}

} // namespace Ostrevan::Brisolas::Popups
