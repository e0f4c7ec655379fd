// The last screen before a game: what it is, and how it will be played.
#pragma once

#include "frames/GameInfo.h"
#include "popups/KelvaroPopupView.h"

class Bottone;
class GameDifficultySelection;
class Graphic;
class Image;
class Label;

namespace Ostrevan::Brisolas::Popups {

class GameModePopupView : public Shared::Kelvaro::KelvaroPopupView {
public:
    Ref<Label> _gameTitle, _gameDescription;
    Ref<Image> _gameIcon, _gameGraphicIcon;
    Ref<Graphic> _gameGraphicMask; // has the game's colour
    Ref<Bottone> _gameTutorialButton;
    Ref<GameDifficultySelection> _difficultySelection; // for one player
    Ref<Object> _modeForTwo, _threePlayersMode, _modeForFour, _teamPlayersMode;
    Ref<Graphic> _playButtonImage, _playButtonEdge; // coloured by the difficulty

    // Both before it opens. The record has to stay where it is.
    void UpdateGameInfo(const Main::GameInfo& gameInfo);
    void UpdateGameModeNumber(int gameModeNumber);

    void OnPlayButtonClicked();
    void OnTutorialButtonClicked() { Run(TutorialOpenRoutine()); }
    void ClosePressed() override;

    void OnCreated() override;

private:
    Routine TutorialOpenRoutine();

    Color _playButtonDefaultColor, _playButtonDefaultEdge;
    Maybe<const Main::GameInfo> _gameInfo = nullptr;
    bool _startingGame = false;
};

} // namespace Ostrevan::Brisolas::Popups
