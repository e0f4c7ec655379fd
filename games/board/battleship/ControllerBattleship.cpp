/*
 * Sets up a sea battle and answers its questions about size, offset and room. The number of
 * players, read once in OnStarted(), picks one of two paths. Fewer than three get a board and a
 * tray of pieces each, made here with RED first, and Initialize() then opens the current player's
 * board for placing. Three or more share one board, which is filled at random before play. Board,
 * pieces, colours and offsets are matched by index, so the order in which boards are added has to
 * stay the same, and _currentBoardIndex has to be right before the current board is used.
 */
#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

DESCRIBE(ControllerBattleship, LevelController) {
    FIELDS(_camera, _cameraShaker, _cellTemplate, _backgroundRed, _backgroundBlue, _gameUI, _placementUI,
           _missParticle, _hitParticle, _winParticle, _floatingTexts, _hitScore, _shipScore,
           _1v1DifficultySettings, _multiplayerSettings, _placeByTap, _gapBetweenShips, _usePlacementTimer,
           _audio, _4pShipScore, _playerColors, _backgroundMargin);
    FIELDS(_timeToPlaceShips, _delayBetweenShipsAppearing, _messageTime, _autoPlacementAnimationTime,
           _autoPlacementTimeBetweenShips, _botTimeToPlaceShips, _botDelayAfterPlacingShips, _botPlayTime,
           _delayToPassTurn, _delayToChangeBackground, _delayToStartTurn, _backgroundCrossfadeTime,
           _gameEndDelay, _endGameTimeToShowShips);
    FIELDS(_hitShakeIntensity, _missShakeIntensity, _endGameShipOpacity, _vsBotShipOpacity,
           _autoPlacementAnimationCurve, _cellColor, _hitCellColor, _validCellColor, _invalidCellColor,
           _unavailableCellColor, _overlappingShipColor, _overlappingShipElementColor, _4pDestroyedShipColor,
           _playerShipColors, _uiShipColors, _uiShipDestroyedColors);
    NOT_EMPTY(_placementShips, _canons, _4pCannons, _placementShipsContainers);
    // Equal delays are refused too. The defaults pass, as a turn starts after 1 second and the
    // background changes after 0.2.
    type.Refuses<[](const ControllerBattleship& game) {
        return game._delayToStartTurn <= game._delayToChangeBackground
                   ? "a turn would start before the board under fire has changed"
                   : "";
    }>();
}

// ---- Settings ----

Vec2Int ControllerBattleship::BoardSize() const {
    return _is1v1 ? _1v1DifficultySettings.BoardSize : _multiplayerSettings.BoardSize;
}

float ControllerBattleship::CellSize() const {
    return _is1v1 ? _1v1DifficultySettings.CellSize : _multiplayerSettings.CellSize;
}

// In one against one the answer depends on _currentBoardIndex, so the index has to be set before a
// board or piece asks for its offset.
Vec2 ControllerBattleship::BoardOffset() const {
    return _is1v1 ? _1v1DifficultySettings.GetOffset(_currentBoardIndex) : _multiplayerSettings.BoardOffset;
}

// BoardOf() uses this index on _boards, which holds because InitializePlacingBoards() adds RED's
// board before BLUE's.
int ControllerBattleship::GetPlayerIndex(Player player) {
    return OfSeat(PlayerMethods::Normalize(player), 0, 1, 2, 3, 0);
}

// ---- The start ----

void ControllerBattleship::OnStarted() {
    LevelController::OnStarted();
    gameView()->ShowUIScore(false);
    // Has to come before the boards are made, because board size, cell size, offset and fleet are
    // all chosen by it. Two players give true, three give false.
    _is1v1 = gameView()->playersCount() < 3;
    _gameUI->Initialize(*this);
    // Kept before placing tints the background; BeginPlay() fades back to this colour.
    _defaulBackgroundColor = _camera->background;
    _is1v1 ? InitializePlacingBoards() : SetupSingleBoard();
}

void ControllerBattleship::Initialize() {
    LevelController::Initialize();
    // Relies on OnStarted() having set _placeMode and made the boards.
    if (_placeMode) SetupPlacingBoard(GetPlayerIndex(_currentPlayer));
    ChangePlayer();
}

void ControllerBattleship::AddBoard(std::optional<Player> owner) {
    // The size before the append is the index of the new board. It is set first because
    // CurrentBoard() and BoardOffset() go by it. Appending may move the earlier boards in memory,
    // so hold no reference to one across this call.
    _currentBoardIndex = int(_boards.size());
    _boards.emplace_back().Init(*this, owner);
    CurrentBoard().ResetCellsColor();
}

void ControllerBattleship::InitializePlacingBoards() {
    _placeMode = true;
    _placementUI->Initialize(*this);
    _gameUI->SetActive(false);
    for (const Player owner : {Player::RED, Player::BLUE}) {
        AddBoard(owner);
        AddPieces(owner);
        _gameUI->SetAllShipsColor(owner, _uiShipColors.at(GetPlayerIndex(owner)));
    }
}

void ControllerBattleship::AddPieces(Player owner) {
    Object& container = *_placementShipsContainers.at(_currentBoardIndex);
    const auto& slots =
        owner == Player::RED ? _placementUI->Player1ShipSlots() : _placementUI->Player2ShipSlots();
    auto& pieces = _placementShipsByBoard.emplace_back();
    for (const Ref<BattleshipPlacementShip>& model : _placementShips) {
        // The number of pieces made so far is the slot for the next one, so the tray needs at
        // least as many slots as there are models; at() throws otherwise.
        const Object& slot = *slots.at(pieces.size());
        // In the tray a piece shrinks towards its first cell; this keeps it near the middle of its slot.
        const float scale = model->StandbySize();
        // With cells of 1 and a scale of 0.6, a piece of even size shifts by -0.3 and one of odd
        // size by 0.4.
        const float shift = CellSize() * (model->EvenSize() ? -scale / 2 : 1 - scale);
        Object& piece = model->object.Copy(&container, slot.Position().xy() + Vec2(shift, 0));
        pieces.push_back(piece.Get<BattleshipPlacementShip>());
        pieces.back()->Init(*this, GetPlayerShipColor(owner), RoundHalfToEven(slot.Euler().z));
        piece.SetActive(false);
    }
    container.SetActive(false);
}

void ControllerBattleship::SetupSingleBoard() {
    AddBoard(std::nullopt);
    _gameUI->SetActive(true);
    _backgroundRed->SetActive(false);
    _backgroundBlue->SetActive(false);
    for (const Ref<BattleshipCanon>& cannon : _4pCannons)
        cannon->object.SetActive(gameView()->IsPlayerPlaying(cannon->GetPlayer()));
    PlaceShipsAuto();
    // Comes after the fleet is placed, so that the counts include it.
    _gameUI->UpdateShipCounts();
}

void ControllerBattleship::PlaceShipsAuto() {
    // Sorted as a copy, so the settings keep their order. Larger ships go first, while the board
    // still has long gaps. Needs the shared board, since Ships() is null in one against one.
    std::vector<Ref<BattleshipShip>> fleet = *Ships();
    std::ranges::stable_sort(fleet, std::greater(), [](Ref<BattleshipShip> ship) { return ship->Size(); });
    for (const Ref<BattleshipShip>& ship : fleet) PlaceShipRandom(*ship);
}

BattleshipShip* ControllerBattleship::PlaceShipRandom(BattleshipShip& model) {
    struct Room {
        int rotation = 0;
        std::vector<Vec2Int> anchors;
    };
    std::vector<Room> rooms;
    for (const int rotation : {0, 90, 180, 270}) {
        Room room{rotation, {}};
        EachPlace({}, BoardSize(), [&](Vec2Int place) {
            if (CurrentBoard().ValidateShip(ExtentOf(model.Size(), rotation), place.x, place.y))
                room.anchors.push_back(place);
        });
        // Dropping rotations without room keeps the second draw from facing an empty list.
        if (!room.anchors.empty()) rooms.push_back(std::move(room));
    }
    if (rooms.empty()) return nullptr;
    // Drawing the rotation before the anchor keeps a roomy rotation from crowding out a tight one.
    // If only 0 has room, at 10 anchors, and 90, at 2, each rotation has a chance of 1/2, so an
    // anchor has 1/20 or 1/4.
    const Room room = RastelFramework::RandomElemento(rooms);
    return &PlaceShip(model, RastelFramework::RandomElemento(room.anchors), room.rotation);
}

void ControllerBattleship::SetBackgroundColor(Color color, Callback<void()> callback) {
    ColorGround(object, *_camera, color, _backgroundCrossfadeTime)->SetOnComplete(std::move(callback));
}

} // namespace Ostrevan::NPlayers::Battleship
