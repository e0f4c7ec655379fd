/*
 * Runs the placement phase: one panel for each side, and above them a component that shows one
 * panel at a time and counts down. Presses on OK, random and clear end in calls on the controller.
 * When the countdown ends, the buttons go, a message appears, the controller completes the fleet,
 * and the OK handler runs after a pause. Countdown and pauses are tweens of one object, so
 * cancelling that object's tweens stops whichever is pending.
 */
#include "games/board/battleship/BattleshipPlacementUI.h"

#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship::Placement {

// ---- One side's panel ----

DESCRIBE(BattleshipPlayerContainer, Component) {
    FIELDS(_okButton, _randomButton, _clearButton, _controls, _timerText, _shipsContainer, _timeOutMessage,
           _allSetMessage, _allSet1stPlayerText, _allSet2ndPlayerText, _botMessage, _1stPlayerMessage,
           _2ndPlayerMessage, _1stPlayerMessageSkipButton, _2ndPlayerMessageSkipButton);
    NOT_EMPTY(_shipSlots);
    OPERATIONS(SkipButtonClicked1, SkipButtonClicked2);
}

void BattleshipPlayerContainer::Initialize(ControllerBattleship& controller) {
    _controller = controller;
    _okButton->callback.onTap.AddRuntimeListener(
        {&controller, &ControllerBattleship::PlacementOkButtonClicked});
    _randomButton->callback.onTap.AddRuntimeListener({this, &BattleshipPlayerContainer::RandomButtonClicked});
    _clearButton->callback.onTap.AddRuntimeListener({this, &BattleshipPlayerContainer::ClearPlacedShips});
}

void BattleshipPlayerContainer::RandomButtonClicked() {
    _controller->PlaceRemainingShipsAtRandom(false, _controller->AutoPlacementTimeBetweenShips(), true);
}

void BattleshipPlayerContainer::ClearPlacedShips() { _controller->ClearPlacedShips(true); }

void BattleshipPlayerContainer::SetRandomButtonInteractable(bool interactable) {
    interactable ? _randomButton->AttivaInterazione() : _randomButton->DisattivaInterazione();
}

void BattleshipPlayerContainer::SetShipsContainerEnabled(bool enabled) {
    // A tray already on show is left alone, so repeated calls do not start its appearance again;
    // one on its way out is called back.
    if (!enabled)
        _shipsContainer->Scompari(true);
    else if (!_shipsContainer->IsActive() || _shipsContainer->isDisappearing)
        _shipsContainer->Appari();
}

void BattleshipPlayerContainer::SetAllSetText(bool isFirstPlayer) {
    _allSet1stPlayerText->SetActive(isFirstPlayer);
    _allSet2ndPlayerText->SetActive(!isFirstPlayer);
}

void BattleshipPlayerContainer::Show1stPlayerMessage(float, Callback<void()> callback) {
    _1stPlayerMessage->SetActive(true);
    _1stMessageCallback = std::move(callback);
}

void BattleshipPlayerContainer::Show2ndPlayerMessage(float, Callback<void()> callback) {
    _2ndPlayerMessage->SetActive(true);
    _2ndMessageCallback = std::move(callback);
}

// The message is hidden and the stored continuation emptied before it is called. A continuation
// can therefore show the same message again and store a new one without either being undone on
// return.
static void Dismiss(Object& message, Callback<void()>& continuation) {
    message.SetActive(false);
    std::exchange(continuation, nullptr)();
}
void BattleshipPlayerContainer::SkipButtonClicked1() { Dismiss(*_1stPlayerMessage, _1stMessageCallback); }
void BattleshipPlayerContainer::SkipButtonClicked2() { Dismiss(*_2ndPlayerMessage, _2ndMessageCallback); }

// ---- Both ----

DESCRIBE(BattleshipPlacementUI, Component) {
    FIELDS(_player1Container, _player2Container, _timeOutMessageTime, _allSetMessageTime);
}

void BattleshipPlacementUI::Initialize(ControllerBattleship& controller) {
    _controller = controller;
    _player1Container->Initialize(controller);
    _player2Container->Initialize(controller);
}

// Both random buttons start disabled, whoever's turn it is, and stay so until enabled by a later
// call. Cancelling the tweens keeps the previous side's countdown from running out during this
// turn.
void BattleshipPlacementUI::ChangePlayer(Player player, bool isBot) {
    for (const Player side : {Player::RED, Player::BLUE}) {
        GetPlayerContainer(side).object.SetActive(PlayerMethods::Normalize(player) == side);
        SetRandomButtonInteractable(side, false);
    }
    SetBotMessageActive(isBot);
    RastelTween::Cancella(object);
}

void BattleshipPlacementUI::SetBotMessageActive(bool active) {
    _player1Container->SetBotMessageActive(active);
    _player2Container->SetBotMessageActive(active);
}

void BattleshipPlacementUI::StartTimer(Player player, float time) {
    RastelTween::Cancella(object);
    const auto show = [this, player](float left) {
        // Rounds to the nearest second: 9.6 left shows "10s", 9.4 shows "09s", and the last half
        // second shows "00s".
        const long seconds = std::lround(left);
        SetTimerText(player, (seconds < 10 ? "0" : "") + std::to_string(seconds) + "s");
    };
    RastelTween::Valore(object, time, 0.0f, time)->SetOnUpdate(show)->SetOnComplete([this, player] {
        OnTimeUp(player);
    });
}

void BattleshipPlacementUI::EndTurn(Player player) {
    RastelTween::Cancella(object);
    GetPlayerContainer(player).SetOperable(false);
}

void BattleshipPlacementUI::OnTimeUp(Player player) {
    BattleshipPlayerContainer& panel = GetPlayerContainer(player);
    panel.SetOperable(false);
    _controller->SetCanTap(false);
    const bool allSet = _controller->CheckIfAllShipsArePlaced();
    // While some board is still not set up, the text for the first player is chosen; once all are,
    // the one for the second.
    if (allSet) panel.SetAllSetText(!_controller->CheckIfAllBoardsAreSetup());
    (allSet ? panel.AllSetMessage() : panel.TimeOutMessage()).Appari();

    const float messageTime = allSet ? _allSetMessageTime : _timeOutMessageTime;
    // A fleet that is already whole takes this path too, so confirming has a single route. The
    // confirmation is handed over as a continuation because ships are laid with a delay between
    // them and its pause must start after the last.
    const auto complete = [this, messageTime] {
        _controller->CompleteFleet(false, _controller->AutoPlacementTimeBetweenShips(), true,
                                   [this, messageTime] { ConfirmAfter(messageTime); });
    };
    RastelTween::DelayedCall(object, complete, 0.5f);
}

void BattleshipPlacementUI::ConfirmAfter(float seconds) {
    RastelTween::DelayedCall(object, {_controller.Get(), &ControllerBattleship::PlacementOkButtonClicked},
                             seconds);
}

} // namespace Ostrevan::NPlayers::Battleship::Placement
