// Players draw one line a turn. Who closes a box owns it, and draws again.
#pragma once

#include "games/party_one/dots_boxes/Crayons.h"
#include "games/party_one/dots_boxes/DotsBoxesAutoplay.h"
#include "games/party_one/dots_boxes/DotsBoxesCPU.h"
#include "games/party_one/dots_boxes/DotsBoxesInput.h"

namespace Ostrevan::Brisolas::DotsBoxes {

// The state of a match, the scene parts it needs, and the handlers that OnStarted connects to
// lines, boxes, autoplay and the choice of who starts.
class DotsBoxesController : public ControllerLivello {
public:
    Ref<DotsBoxesColors> _gameColors;
    Ref<DotsBoxesAudio> _gameAudio;
    Ref<DotsBoxesInput> _gameInput;
    Ref<DotsBoxesAutoplay> _gameAutoplay;
    Ref<DotsBoxesCPU> _gameCPU;
    Ref<Object> _linesRowContainer, _linesColumnContainer, _boxesContainer;
    Ref<Camera> _boardCamera;
    float _turnChangeDelay = 0.15f, _turnEnableInputDelay = 0.15f, _victoryScreenDelay = 1;
    // Fits a board of five by five; with a number above that of the boxes the match would not end.
    int _numberOfBoxesToEndgame = 25;
    Ref<ShapeRenderer> cover;   // of the book, in the colour of the turn
    Ref<SpriteRenderer> crayon; // draws each line that a player chooses
    Ref<Particles> shavings;

    std::vector<BoardLine*> _lines;
    std::vector<BoardBox*> _boxes;
    Player _currentPlayerTurn = Player::RED;
    int _numberOfBoxesCompleted = 0;

    void OnPlayerStartSelected(Player player) { SetPlayerTurn(_currentPlayerTurn = player); }
    void SetPlayerTurn(Player playerSelected);
    void StartTurnChange();
    Routine StartTurnChangeRoutine();
    // The waiting routine still runs to its end, but finds the flag down and leaves the turn as it
    // is.
    void CancelTurnChange() { _confirmTurnChange = false; }

    void OnLineTouchedThisTurn(BoardLine* lineTouched);
    void OnBoxCompletedThisTurn(BoardBox* boxCompleted);
    // The same player draws again, and without a delay, so a finger that is already down may go
    // on.
    void OnAutoPlayCompleted() { AskForALine(_currentPlayerTurn, 0); }
    void IncreaseScore();
    void ChangeLinesToStatic();
    void CheckForEndgame();

    void OnStarted() override;

private:
    Giocatore Mover() const { return PlayerExtension::ToGiocatore(_currentPlayerTurn); }
    void AskForALine(Player player, float inputDelay);
    Routine Stroke(Ref<Object> line);

    // Null until the first touch, then the last line that a player or the computer chose, not one
    // that the autoplay drew.
    BoardLine* _currentLineTouched = nullptr;
    Color _currentLineColor, _currentBoxColor, _currentBackgroundColor;
    // Up from a touched line until its turn change is carried out or cancelled.
    bool _confirmTurnChange = false;
    RoutineHandle stroke_;
};

} // namespace Ostrevan::Brisolas::DotsBoxes
