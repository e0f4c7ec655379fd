// What is shown beside the boards during play: whose turn it is, and which ships are still afloat.
#pragma once

#include "games/board/battleship/BattleshipShip.h"
#include "runtime/ui/Image.h"

namespace Ostrevan::NPlayers::Battleship {

// An icon with a count.
class UIShip : public Component {
public:
    Ref<Image> _image;
    Ref<Label> _countText; // shows from two on
    Color _enabledColor, _disabledColor;

    void SetSprite(PictureRef picture);
    void SetCount(int count);
    void AddShip() { SetCount(_count + 1); }
    void SubtractShip() { SetCount(_count - 1); }

private:
    int _count = 0;
};

// A row with an icon for each kind of ship, by its ID.
class UIGameplayPlayerContainer : public Component {
public:
    std::vector<Ref<Image>> _ships;      // the first child of each is the effect of its sinking
    std::vector<Ref<Label>> _shipCounts; // a row may have none

    void SetShipActive(int index, bool active) { _ships.at(index)->SetEnabled(active); }
    void SetAllShipsActive(bool active);
    void SetShipColor(int index, Color color) { _ships.at(index)->color = color; }
    void SetAllShipsColor(Color color);
    void SetShipCount(int index, int count, Color destroyedColor);
    void SetAllShipCounts(const std::vector<BattleshipShip*>& ships, Color destroyedColor);
    void PlaySinkEffect(int index);
};

class BattleshipGameUI : public Component {
public:
    Ref<Transizione> _separator;
    Ref<Object> _1v1Container, _multiplayerContainer;
    // RED's side, then BLUE's.
    std::vector<Ref<Transizione>> _playerPanels;
    std::vector<Ref<UIGameplayPlayerContainer>> _1v1uiShipsContainer;
    // Of the shared board.
    Ref<UIGameplayPlayerContainer> _uiShipsContainer, _topShipsContainer; // one for each end of the table
    Ref<Object> _turnFrame;                                               // takes the colour of who shoots
    Ref<Element> _exit;          // moves to the bottom: at the side it would lie on that board
    Ref<UIShip> _uiShipTemplate; // nothing depends on it

    void Initialize(ControllerBattleship& controller);
    void SetActive(bool active) { object.SetActive(active); }
    void SetSeparatorEnabled(bool enabled, bool animated);

    // ---- One against one ----
    void ChangePlayer(Player player);
    void HidePanels();
    void SetAllShipsEnabled(Player player, bool enabled) { RowOf(player).SetAllShipsActive(enabled); }
    void SetShipEnabled(Player player, int shipIndex, bool enabled);
    void SetAllShipsColor(Player player, Color color) { RowOf(player).SetAllShipsColor(color); }
    void SetShipColor(Player player, int shipIndex, Color color);
    void PlaySinkEffect(Player player, int shipIndex) { RowOf(player).PlaySinkEffect(shipIndex); }

    // ---- The shared board ----
    void ShowShooter(Player player);
    void UpdateShipCounts();
    void PlaySinkEffect(int shipIndex);

private:
    static int SideOf(Player player) { return PlayerMethods::Normalize(player) != Player::RED; }
    UIGameplayPlayerContainer& RowOf(Player player) { return *_1v1uiShipsContainer.at(SideOf(player)); }

    Ref<ControllerBattleship> _controller;
};

} // namespace Ostrevan::NPlayers::Battleship
