/*
 * Shows the state of the fleets beside the boards, in two layouts between which Initialize
 * chooses. One against one, each side has a panel and a row of icons, and calls that name a player
 * reach them through SideOf and RowOf. On the shared board two rows show the same fleet, and their
 * counts are read afresh from the current board at each update. Initialize must come before the
 * calls for the shared board, which ask the stored controller for the mode.
 */
#include "games/board/battleship/BattleshipGameUI.h"

#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

static std::string CountText(int count) { return "x" + std::to_string(count); }

// ---- An icon ----

DESCRIBE(UIShip, Component) { FIELDS(_image, _countText, _enabledColor, _disabledColor); }

void UIShip::SetSprite(PictureRef picture) {
    _image->keepAspect = true;
    _image->picture = picture;
}

void UIShip::SetCount(int count) {
    _count = count;
    _countText->text = CountText(count);
    // One ship shows its icon without a number; at zero the number is hidden too and the icon
    // takes the disabled colour.
    _countText->SetEnabled(count > 1);
    _image->color = count > 0 ? _enabledColor : _disabledColor;
}

// ---- A row ----

DESCRIBE(UIGameplayPlayerContainer, Component) {
    FIELDS(_shipCounts);
    NOT_EMPTY(_ships);
}

void UIGameplayPlayerContainer::SetAllShipsActive(bool active) {
    for (const Ref<Image>& icon : _ships) icon->SetEnabled(active);
}

void UIGameplayPlayerContainer::SetAllShipsColor(Color color) {
    for (const Ref<Image>& icon : _ships) icon->color = color;
}

void UIGameplayPlayerContainer::SetShipCount(int index, int count, Color destroyedColor) {
    // A row without labels leaves here, so its icons are not recoloured at zero either.
    if (_shipCounts.empty()) return;
    _shipCounts.at(index)->text = CountText(count);
    // The colour is only changed at zero. A count that rises again does not bring the old colour
    // back.
    if (count == 0) SetShipColor(index, destroyedColor);
}

void UIGameplayPlayerContainer::SetAllShipCounts(const std::vector<BattleshipShip*>& ships,
                                                 Color destroyedColor) {
    // The position of an icon is the ID of its kind. With ships of IDs 0, 0 and 1, one of the
    // first kind destroyed, icons 0 and 1 both get "x1".
    for (int kind = 0; kind < std::ssize(_ships); ++kind) {
        const auto isAfloat = [&](BattleshipShip* ship) {
            return ship->ID() == kind && !ship->IsDestroyed();
        };
        SetShipCount(kind, int(std::ranges::count_if(ships, isAfloat)), destroyedColor);
    }
}

void UIGameplayPlayerContainer::PlaySinkEffect(int index) {
    Object& icon = _ships.at(index)->object;
    icon.Child(0).SetActive(true);
    // The search includes inactive objects and reaches nested effects, so each one found is
    // started by itself.
    for (Particles* effect : icon.AllInChildren<Particles>(Include::Inactive)) effect->PlayAlone();
}

// ---- All of it ----

DESCRIBE(BattleshipGameUI, Component) {
    FIELDS(_separator, _1v1Container, _multiplayerContainer, _uiShipsContainer, _topShipsContainer,
           _turnFrame, _exit);
    MAY_BE_NONE(_uiShipTemplate);
    NOT_EMPTY(_playerPanels, _1v1uiShipsContainer);
}

void BattleshipGameUI::Initialize(ControllerBattleship& controller) {
    _controller = controller;
    _1v1Container->SetActive(controller.Is1v1());
    _multiplayerContainer->SetActive(!controller.Is1v1());
    if (!controller.Is1v1()) _exit->anchor = Vec2(0.5f, 0);
}

void BattleshipGameUI::SetSeparatorEnabled(bool enabled, bool animated) {
    if (!animated) return _separator->object.SetActive(enabled);
    _separator->SetEnabled(true);
    enabled ? _separator->Appari() : _separator->Scompari(true);
}

void BattleshipGameUI::ChangePlayer(Player player) {
    _playerPanels.at(SideOf(player))->Appari();
    // The sides are 0 and 1, so 1 - side is the other one: for side 0, panel 0 appears and panel 1
    // goes.
    _playerPanels.at(1 - SideOf(player))->Scompari(true);
}

void BattleshipGameUI::HidePanels() {
    for (const Ref<Transizione>& panel : _playerPanels) panel->Scompari(true);
}

void BattleshipGameUI::SetShipEnabled(Player player, int shipIndex, bool enabled) {
    RowOf(player).SetShipActive(shipIndex, enabled);
}

void BattleshipGameUI::SetShipColor(Player player, int shipIndex, Color color) {
    RowOf(player).SetShipColor(shipIndex, color);
}

void BattleshipGameUI::ShowShooter(Player player) {
    RastelTween::Colore(_turnFrame, PlayerMethods::GetColor(player), 0.2f);
}

void BattleshipGameUI::UpdateShipCounts() {
    // One against one, the rows are changed for each player separately, so there is nothing to do
    // here.
    if (_controller->Is1v1()) return;
    for (const auto& row : {_uiShipsContainer, _topShipsContainer})
        row->SetAllShipCounts(_controller->CurrentBoard().PlacedShips(), _controller->DestroyedShipColor4P());
}

void BattleshipGameUI::PlaySinkEffect(int shipIndex) {
    if (_controller->Is1v1()) return;
    for (const auto& row : {_uiShipsContainer, _topShipsContainer}) row->PlaySinkEffect(shipIndex);
}

} // namespace Ostrevan::NPlayers::Battleship
