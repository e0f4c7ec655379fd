/*
 * Fills the last screen before a game from the game's record and the number of players, then
 * starts the game or goes back to the list. UpdateGameInfo and UpdateGameModeNumber prepare it;
 * OnPlayButtonClicked passes on the difficulty and leaves the start to GamesListPopupView.
 * _startingGame is set by the first play click and blocks further clicks and closing. The tutorial
 * opens in a routine, because its popup may still be busy with its last showing.
 */
#include "shell/menus/GameModePopupView.h"

#include "framework/button/Bottone.h"
#include "popups/PopupManager.h"
#include "runtime/draw/Drawing.h"
#include "runtime/ui/Image.h"
#include "runtime/ui/Label.h"
#include "shell/host/DirirudiZozeRiri.h"
#include "shell/main/MainView.h"
#include "shell/menus/GameDifficultySelection.h"
#include "shell/menus/GameDifficultySlider.h"
#include "shell/menus/GamesListPopupView.h"
#include "shell/menus/ScreenGround.h"
#include "shell/menus/TutorialPopupView.h"
#include "util/ui/tutorial/TutorialPopupView.h"

namespace Ostrevan::Brisolas::Popups {

using Shared::NPlayers::TEAM_MATCH;
using Shared::Views::PopupManager;

DESCRIBE(Ostrevan::Brisolas::Popups::GameModePopupView, Shared::Kelvaro::KelvaroPopupView) {
    FIELDS(_gameTitle, _gameDescription, _gameIcon, _gameGraphicIcon, _gameGraphicMask, _gameTutorialButton,
           _difficultySelection, _modeForTwo, _threePlayersMode, _modeForFour, _teamPlayersMode,
           _playButtonImage, _playButtonEdge);
    OPERATIONS(OnPlayButtonClicked, OnTutorialButtonClicked);
}

void GameModePopupView::OnCreated() {
    KelvaroPopupView::OnCreated();
    _playButtonDefaultColor = _playButtonImage->color; // before the difficulty colours it
    _playButtonDefaultEdge = _playButtonEdge->color;
    AddPopupButtonListener(*_gameTutorialButton, {this, &GameModePopupView::OnTutorialButtonClicked});
}

void GameModePopupView::UpdateGameInfo(const Main::GameInfo& gameInfo) {
    _gameInfo = &gameInfo;
    _gameTitle->text = gameInfo.title.GetStringaTradotta();
    _gameDescription->text = gameInfo.description.GetStringaTradotta();
    _gameIcon->picture = _gameGraphicIcon->picture = drawing->pictures.Find(gameInfo.gameIcon);
    // ScreenGround reads its colour when it is enabled, so this has to be set before the popup
    // opens.
    _gameGraphicMask->color = object.Get<ScreenGround>()->color = gameInfo.gameColor;
    _gameTutorialButton->object.SetActive(gameInfo.hasTutorial || gameInfo.tutorialIsPaged);
    // Cleared here and not on opening: after a start, a popup shown again without this call would
    // ignore play and close.
    _startingGame = false;
}

void GameModePopupView::UpdateGameModeNumber(int gameModeNumber) {
    _difficultySelection->object.SetActive(gameModeNumber == 1);
    _modeForTwo->SetActive(gameModeNumber == 2);
    _threePlayersMode->SetActive(gameModeNumber == 3);
    _modeForFour->SetActive(gameModeNumber == 4);
    _teamPlayersMode->SetActive(gameModeNumber == TEAM_MATCH);
    // For one player the button's colours belong to the difficulty. Other modes take the defaults
    // back, or the button would keep the colour of an earlier one-player showing.
    if (gameModeNumber == 1) return;
    _playButtonImage->color = _playButtonDefaultColor;
    _playButtonEdge->color = _playButtonDefaultEdge;
}

void GameModePopupView::OnPlayButtonClicked() {
    if (std::exchange(_startingGame, true)) return;
    _difficultySelection->_slider->Arrive(); // who taps quickly means what they chose last
    Game::DirirudiZozeRiri::instance->UpdateDifficulty(_difficultySelection->DifficultySelected);
    GamesList::GamesListPopupView::instance->StartGame(*_gameInfo);
}

void GameModePopupView::ClosePressed() {
    if (_startingGame) return;
    KelvaroPopupView::ClosePressed();
    // 0 is the count with which GamesListPopupView::OpenPopup keeps the players, the place and the
    // counters.
    Main::MainView::instance->OpenGamesList(0);
}

Routine GameModePopupView::TutorialOpenRoutine() {
    // A record with both flags gets the slide; the paged tutorial opens only where there is none.
    if (!_gameInfo->hasTutorial) {
        using Paged = HalvexShared::TutorialPopupView;
        if (_gameInfo->tutorialIsPaged && !PopupManager::instance->IsPopupOpen<Paged>())
            Paged::Open(*_gameInfo, nullptr, true);
        co_return;
    }
    if (PopupManager::instance->IsPopupOpen<TutorialPopupView>()) co_return;
    auto& tutorial = PopupManager::instance->OpenPopup<TutorialPopupView>();
    // Popups that still open or close come first, also its own last showing.
    while (tutorial.isClosing() || !tutorial.object.IsActive()) co_await NextFrame();
    co_await Seconds(0.1f);
    // Only now, with the popup active: a slide made while the last showing still closes would be
    // destroyed when its content is disabled.
    tutorial.ConfigureTutorialForGame(*_gameInfo);
}

} // namespace Ostrevan::Brisolas::Popups
