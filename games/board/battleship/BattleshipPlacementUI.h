// The panels with which each side hides its fleet: tray, buttons, timer and messages.
#pragma once

#include "games/common/Game.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::NPlayers::Battleship {
class ControllerBattleship;
}

namespace Ostrevan::NPlayers::Battleship::Placement {

// One side's panel.
class BattleshipPlayerContainer : public Component {
public:
    Ref<Bottone> _okButton, _randomButton, _clearButton;
    Ref<Object> _controls; // holds those three, with the words that explain them
    Ref<Label> _timerText;
    Ref<Transizione> _shipsContainer;    // the tray
    std::vector<Ref<Object>> _shipSlots; // one for each piece, turned as that lies in the tray
    Ref<Transizione> _timeOutMessage, _allSetMessage;
    Ref<Object> _allSet1stPlayerText, _allSet2ndPlayerText;
    Ref<Object> _botMessage, _1stPlayerMessage, _2ndPlayerMessage;
    Ref<Bottone> _1stPlayerMessageSkipButton, _2ndPlayerMessageSkipButton;

    void Initialize(ControllerBattleship& controller);
    Transizione& TimeOutMessage() const { return *_timeOutMessage; }
    Transizione& AllSetMessage() const { return *_allSetMessage; }
    const std::vector<Ref<Object>>& ShipSlots() const { return _shipSlots; }

    void RandomButtonClicked();
    void ClearPlacedShips();

    void SetOperable(bool operable) { _controls->SetActive(operable); }
    void SetRandomButtonInteractable(bool interactable);
    void SetOkButtonEnabled(bool enabled) { _okButton->object.SetActive(enabled); }
    void SetShipsContainerEnabled(bool enabled);
    void SetTimerText(std::string_view text) { _timerText->text = text; }
    void SetBotMessageActive(bool active) { _botMessage->SetActive(active); }
    void SetAllSetText(bool isFirstPlayer);

    // Whatever the time, a message stays until its button is pressed.
    void Show1stPlayerMessage(float time, Callback<void()> callback);
    void Show2ndPlayerMessage(float time, Callback<void()> callback);
    void SkipButtonClicked1();
    void SkipButtonClicked2();

private:
    Ref<ControllerBattleship> _controller;
    Callback<void()> _1stMessageCallback, _2ndMessageCallback;
};

// Both panels, and the timer, whose steps are tweens of this object.
class BattleshipPlacementUI : public Component {
public:
    Ref<BattleshipPlayerContainer> _player1Container, _player2Container;
    float _timeOutMessageTime = 0.5f, _allSetMessageTime = 0.5f;

    void Initialize(ControllerBattleship& controller);
    BattleshipPlayerContainer& GetPlayerContainer(Player player) const {
        return *(player == Player::RED ? _player1Container : _player2Container);
    }
    const std::vector<Ref<Object>>& Player1ShipSlots() const { return _player1Container->ShipSlots(); }
    const std::vector<Ref<Object>>& Player2ShipSlots() const { return _player2Container->ShipSlots(); }

    void ChangePlayer(Player player, bool isBot);
    void SetBotMessageActive(bool active);
    // When it runs out, the rest of the fleet is placed and confirmed.
    void StartTimer(Player player, float time);
    // Stops the timer and takes the buttons away.
    void EndTurn(Player player);

    // ---- On the player's panel ----
    void SetShipsContainerEnabled(Player player, bool enabled) {
        GetPlayerContainer(player).SetShipsContainerEnabled(enabled);
    }
    void SetOkButtonEnabled(Player player, bool enabled) {
        GetPlayerContainer(player).SetOkButtonEnabled(enabled);
    }
    void SetRandomButtonInteractable(Player player, bool interactable) {
        GetPlayerContainer(player).SetRandomButtonInteractable(interactable);
    }
    void SetTimerText(Player player, std::string_view text) { GetPlayerContainer(player).SetTimerText(text); }
    void Show1stPlayerMessage(Player player, float time, Callback<void()> callback) {
        GetPlayerContainer(player).Show1stPlayerMessage(time, std::move(callback));
    }
    void Show2ndPlayerMessage(Player player, float time, Callback<void()> callback) {
        GetPlayerContainer(player).Show2ndPlayerMessage(time, std::move(callback));
    }

    void OnDisabled() override { RastelTween::Cancella(object); }

private:
    void OnTimeUp(Player player);
    void ConfirmAfter(float seconds);

    Ref<ControllerBattleship> _controller;
};

} // namespace Ostrevan::NPlayers::Battleship::Placement
