/*
 * Runs a match as a loop of asking for a line and judging it. SetPlayerTurn sets the colours and
 * opens the input or starts the computer; a touched line then closes the input and books a change
 * of turn. If the line closes a box, the box's event cancels that change, scores, and hands the
 * line to the autoplay, whose end asks the same player again. Otherwise the change goes through
 * after a short delay and the next player is asked.
 */
#include "games/party_one/dots_boxes/DotsBoxesController.h"

namespace Ostrevan::Brisolas::DotsBoxes {

DESCRIBE(DotsBoxesController, ControllerLivello) {
    FIELDS(_gameColors, _gameAudio, _gameInput, _gameAutoplay, _gameCPU, _linesRowContainer,
           _linesColumnContainer, _boxesContainer, _boardCamera, cover, crayon, shavings, _turnChangeDelay,
           _turnEnableInputDelay, _victoryScreenDelay, _numberOfBoxesToEndgame);
}

void DotsBoxesController::OnStarted() {
    ControllerLivello::OnStarted();
    _boxes = _boxesContainer->AllInChildren<BoardBox>();
    _lines = _linesRowContainer->AllInChildren<BoardLine>();
    // Rows first, then columns; the tests find lines by this order.
    std::ranges::copy(_linesColumnContainer->AllInChildren<BoardLine>(), std::back_inserter(_lines));
    for (BoardBox* box : _boxes)
        box->OnBoxCompleted.Add({this, &DotsBoxesController::OnBoxCompletedThisTurn});
    for (BoardLine* line : _lines)
        line->OnLineTouched.Add({this, &DotsBoxesController::OnLineTouchedThisTurn});

    _gameInput->SetInputActive(false);
    _gameCPU->SetBoardBoxes(_boxes);
    _gameCPU->SetDifficulty(impostazioneDifficolta);
    _gameAutoplay->OnAutoplayCompleted.Add({this, &DotsBoxesController::OnAutoPlayCompleted});
    GameView::instance->ShowPlayerStartSelection({this, &DotsBoxesController::OnPlayerStartSelected});
}

// ---- Turns ----

void DotsBoxesController::SetPlayerTurn(Player playerSelected) {
    _gameColors->UpdateColorsForPlayer(playerSelected, _currentLineColor, _currentBoxColor,
                                       _currentBackgroundColor);
    AskForALine(playerSelected, _turnEnableInputDelay);
    _gameAutoplay->SetCurrentLineColor(_currentLineColor);
    _gameInput->preview->color = _currentBoxColor;
    GameView::instance->ChangeTurn(playerSelected);
    ColorGround(object, *_boardCamera, _currentBackgroundColor, 0.5f);
    RastelTween::Colore(*cover, PlayerMethods::GetColor(playerSelected), 0.15f);
}

void DotsBoxesController::AskForALine(Player player, float inputDelay) {
    if (GameView::instance->IsPlayerBot(player)) {
        // Once the match is won, the end of an autoplay must not set the computer off again.
        if (!vinto()) _gameCPU->StartTurnCPU();
    } else if (inputDelay > 0) {
        _gameInput->SetInputActive(true, inputDelay);
    } else {
        _gameInput->SetInputActive(true);
    }
}

void DotsBoxesController::StartTurnChange() {
    _confirmTurnChange = true;
    _gameInput->SetInputActive(false);
    input->LetAllRest(); // also when the same player goes on
    Run(StartTurnChangeRoutine());
}

Routine DotsBoxesController::StartTurnChangeRoutine() {
    co_await Seconds(_turnChangeDelay);
    // A box closed in the meantime has lowered the flag. Lowering it here too makes one booking
    // pass the turn on just once.
    if (!std::exchange(_confirmTurnChange, false)) co_return;
    _currentPlayerTurn = GameView::instance->GetNextPlayerInTurnCycle(_currentPlayerTurn);
    SetPlayerTurn(_currentPlayerTurn);
}

// ---- Lines and boxes ----

void DotsBoxesController::OnLineTouchedThisTurn(BoardLine* lineTouched) {
    // Booked before the line is completed: completing it can close a box at once, and that cancels
    // the change. Booked afterwards, the change would stand and the turn would pass on in spite of
    // the box.
    StartTurnChange();
    _currentLineTouched = lineTouched;
    lineTouched->LineIsCompleted(_currentLineColor);
    _gameAudio->PlayLineSFX(Mover());
    ChangeLinesToStatic();
    // There is one crayon, so a stroke still under way has to end before the next one moves it.
    stroke_.Stop();
    stroke_ = Run(Stroke(lineTouched->object));
}

Routine DotsBoxesController::Stroke(Ref<Object> line) {
    crayon->color = _currentLineColor;
    crayon->object.SetLocalScale(1);
    co_await OverTime(0.2f, [&](float part) {
        crayon->object.SetPosition(line->PointToWorld({Lerp(-0.48f, 0.48f, part), 0}));
    });
    // Shrinks slowly at first: half way through, it still has three quarters of its size.
    co_await OverTime(0.2f, [&](float part) { crayon->object.SetLocalScale(1 - part * part); });
}

void DotsBoxesController::ChangeLinesToStatic() {
    for (BoardLine* line : _lines)
        if (line->IsCompleted() && line != _currentLineTouched)
            line->LineIsStatic(_gameColors->GetLineStaticColor());
}

// Runs once per closed box, so a line between two boxes can score two points. Boxes that the
// autoplay closes come here too.
void DotsBoxesController::OnBoxCompletedThisTurn(BoardBox* boxCompleted) {
    CancelTurnChange();
    boxCompleted->ShowOwner(_currentPlayerTurn);
    boxCompleted->SetIsCompleted(_currentBoxColor);
    shavings->startColor = _currentLineColor;
    shavings->At(boxCompleted->object.Position()).Emit(10);
    if (_currentLineTouched) _gameAutoplay->AddLineToAutoplay(*_currentLineTouched);
    _gameAudio->PlayBoxSFX(Mover());
    IncreaseScore();
    CheckForEndgame();
}

void DotsBoxesController::IncreaseScore() {
    ++_numberOfBoxesCompleted;
    AumentaPunteggioGiocatore(Mover(), 1, false);
}

void DotsBoxesController::CheckForEndgame() {
    if (_numberOfBoxesCompleted >= _numberOfBoxesToEndgame) GameFinished(_victoryScreenDelay);
}

} // namespace Ostrevan::Brisolas::DotsBoxes
