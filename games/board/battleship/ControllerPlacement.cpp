// One against one begins with each side hiding its fleet, RED first.
#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

// ---- A side's turn ----

void ControllerBattleship::BeginPlacingTurn() {
    SetBackgroundColor(PlayerMethods::GetBackgroundColor(_currentPlayer));
    _placementUI->ChangePlayer(_currentPlayer, IsBotsTurn());
    // The computer's routine only waits at first, so the lines below still run before it deals its
    // fleet.
    if (IsBotsTurn()) {
        Run(BotPlacementRoutine());
        SetCanTap(false);
    }
    IsPlacingAShip = false;
    // Only the current side's board takes input, so neither can touch the other's.
    for (BattleshipBoard& board : _boards) board.SetInteractable(board.Owner() == _currentPlayer);
}

// Expects _currentPlayer to be the side whose board this is. Taps stay off from here until
// ShowPlacementShips() has brought out the last piece.
void ControllerBattleship::SetupPlacingBoard(int boardIndex) {
    for (BattleshipBoard& board : _boards) board.Hide();
    for (const Ref<Object>& container : _placementShipsContainers) container->SetActive(false);
    _currentBoardIndex = boardIndex;
    _placeMode = true;
    _placementUI->ChangePlayer(_currentPlayer, IsBotsTurn());
    SetCanTap(false);
    // Only the first of two people gets this message. The second was already told by
    // PlacementOkButtonClicked(), and against the computer the board opens at once.
    if (isVsComputer || _currentPlayer != _firstPlayer) return OpenPlacingBoard();
    _placementUI->Show1stPlayerMessage(_currentPlayer, _messageTime,
                                       {this, &ControllerBattleship::OpenPlacingBoard});
}

void ControllerBattleship::OpenPlacingBoard() {
    CurrentBoard().Show();
    _placementShipsContainers.at(_currentBoardIndex)->SetActive(true);
    // The clock runs only between two people, and only if _usePlacementTimer is set.
    if (isVsComputer || !_usePlacementTimer)
        _placementUI->SetTimerText(_currentPlayer, "");
    else
        _placementUI->StartTimer(_currentPlayer, _timeToPlaceShips);
    // Runs alongside: the tray is enabled below without waiting for the pieces to appear.
    Run(ShowPlacementShips());
    _placementUI->SetShipsContainerEnabled(_currentPlayer, true);
    _placementUI->GetPlayerContainer(_currentPlayer).SetOperable(!IsBotsTurn());
}

Routine ControllerBattleship::ShowPlacementShips() {
    for (BattleshipPlacementShip* piece : CurrentPieces()) {
        piece->Show();
        co_await Seconds(_delayBetweenShipsAppearing);
    }
    // One more pause follows the last piece. With five pieces and a delay of 0.1, the random
    // button and taps come on after about 0.6 seconds.
    co_await Seconds(_delayBetweenShipsAppearing);
    _placementUI->SetRandomButtonInteractable(_currentPlayer, true);
    SetCanTap(!IsBotsTurn());
}

void ControllerBattleship::PlaceNextPieceOn(const BattleshipCell& cell) {
    if (!PlaceByTap() || IsPlacingAShip || !ValidatePosition(cell.Position())) return;
    // Takes the first piece not yet placed, in tray order, and leaves the others for later taps.
    for (BattleshipPlacementShip* piece : CurrentPieces())
        if (!piece->IsPlaced()) return piece->PlaceInCell(cell);
}

void ControllerBattleship::PlacementOkButtonClicked() {
    // The computer also comes through here after a delay, so the mode and the fleet are checked
    // again rather than taken from the state of the button.
    if (!_placeMode || !CheckIfAllShipsArePlaced(CurrentBoard())) return;
    // A deal still under way places on CurrentBoard(), which may soon be the other side's, so both
    // routines have to stop before the turn ends.
    _deal.Stop();
    _completion.Stop();
    _placementUI->EndTurn(_currentPlayer);
    CurrentBoard().Hide();
    _placementShipsContainers.at(_currentBoardIndex)->SetActive(false);
    // After the first side this is still false, because the other board has no ships yet.
    if (CheckIfAllBoardsAreSetup()) return BeginPlay();
    if (isVsComputer) return SetupNextSide();
    _placementUI->Show2ndPlayerMessage(_currentPlayer, _messageTime,
                                       {this, &ControllerBattleship::SetupNextSide});
}

void ControllerBattleship::SetupNextSide() {
    // Has to come first, as the board index and the placement UI are both taken from
    // _currentPlayer.
    NextPlayer();
    SetupPlacingBoard(GetPlayerIndex(_currentPlayer));
}

void ControllerBattleship::BeginPlay() {
    for (BattleshipBoard& board : _boards) {
        board.ResetCellsColor();
        board.Show();
    }
    _placeMode = false;
    gameView()->ShowUIScore(true);
    _placementUI->object.SetActive(false);
    _gameUI->SetActive(true);
    _gameUI->SetSeparatorEnabled(true, true);
    SetCanTap(false);
    SetBackgroundColor(_defaulBackgroundColor);
    // The countdown may outlast the game object, so the callback holds a Ref and checks it before
    // use.
    gameView()->ShowCountdown(0, [game = Ref(*this)] {
        if (game) game->NextPlayer();
    });
    // Against the computer RED's fleet is shown through at _vsBotShipOpacity, while BLUE's is not
    // revealed here.
    if (isVsComputer) BoardOf(Player::RED).RevealAllShips(_vsBotShipOpacity);
}

// ---- Is the fleet complete? ----

bool ControllerBattleship::CheckIfAllShipsArePlaced() {
    const bool isComplete = CheckIfAllShipsArePlaced(CurrentBoard());
    _placementUI->SetOkButtonEnabled(_currentPlayer, isComplete);
    // A complete fleet switches the tray off; ReturnToTray() switches it on again when a piece
    // comes back.
    if (isComplete) _placementUI->SetShipsContainerEnabled(_currentPlayer, false);
    return isComplete;
}

bool ControllerBattleship::CheckIfAllShipsArePlaced(const BattleshipBoard& board) const {
    // Pieces that wait on the board without a valid place are kept in EmptyPlacedShips() and do
    // not count.
    return board.PlacedShips().size() >= _placementShips.size();
}

bool ControllerBattleship::CheckIfAllBoardsAreSetup() const {
    return std::ranges::all_of(_boards, [&](const auto& board) { return CheckIfAllShipsArePlaced(board); });
}

// ---- At random ----

void ControllerBattleship::PlaceRemainingShipsAtRandom(bool hideShips, float timeBetweenShips, bool animated,
                                                       Callback<void()> callback) {
    if (!_placeMode) return;
    _deal.Stop();
    _deal = Run(Deal(hideShips, timeBetweenShips, animated));
    // The callback waits in a routine of its own, so stopping this deal in favour of a later one
    // does not lose it.
    Run(TellOnceDealt(std::move(callback)));
}

// Also when a later deal has taken over meanwhile.
Routine ControllerBattleship::TellOnceDealt(Callback<void()> callback) {
    while (_deal.IsRunning()) co_await _deal;
    callback();
}

void ControllerBattleship::CompleteFleet(bool hideShips, float timeBetweenShips, bool animated,
                                         Callback<void()> callback) {
    // Stopping a completion also drops its callback, whereas the callback of a replaced deal still
    // runs.
    _completion.Stop();
    _completion = Run(DealUntilComplete(hideShips, timeBetweenShips, animated, std::move(callback)));
}

Routine ControllerBattleship::Deal(bool hideShips, float timeBetweenShips, bool animated) {
    // A copy, because sorting the largest first must not change the tray order that
    // PlaceNextPieceOn() follows.
    std::vector<BattleshipPlacementShip*> pieces = CurrentPieces();
    std::ranges::stable_sort(pieces, std::greater(),
                             [](auto* piece) { return piece->ReferenceShip().Size(); });
    for (BattleshipPlacementShip* piece : pieces) piece->CancelPositionTween(true);
    // Remembered before clearing, since afterwards every piece looks unplaced. A full fleet is
    // dealt anew without pauses or animation. With a pause of 0.1 and three of five pieces left,
    // the loop takes 0.3 seconds; from a full fleet it takes none.
    const bool allShipsWerePlaced = CheckIfAllShipsArePlaced(CurrentBoard());
    if (allShipsWerePlaced) ClearPlacedShips(false);

    for (BattleshipPlacementShip* piece : pieces) {
        if (!piece->IsPlaced()) PlayAudio(_audio.DragShip);
        if (hideShips) piece->Hide();
        if (timeBetweenShips > 0 && !piece->IsPlaced() && !allShipsWerePlaced)
            co_await Seconds(timeBetweenShips);
        // Asked again after the pause, during which the piece may have been placed by hand.
        if (piece->IsPlaced()) continue;
        piece->CancelDrag();
        // PlaceShipRandom() gives null when the piece fits nowhere. The loop goes on with the
        // rest, and the fleet then counts as incomplete.
        piece->SetPlacedShip(PlaceShipRandom(piece->ReferenceShip()), animated && !allShipsWerePlaced, true);
    }
    if (!IsBotsTurn()) ResetCellsColor(); // the colours would give the computer's fleet away
    CheckIfAllShipsArePlaced();
    if (animated) co_await Seconds(timeBetweenShips);
}

// The first ships may lie so that a later one fits nowhere.
Routine ControllerBattleship::DealUntilComplete(bool hideShips, float timeBetweenShips, bool animated,
                                                Callback<void()> callback) {
    constexpr int mostDeals = 200;
    // Checked before the first deal, so a complete fleet is left alone and the callback runs
    // straight away. Deals 0 to 199 are tried; after that the routine gives up without calling
    // back.
    for (int deal = 0; !CheckIfAllShipsArePlaced(CurrentBoard()); ++deal) {
        if (deal == mostDeals) {
            Log::Error("Battleship: the fleet does not fit on its board");
            co_return;
        }
        // The ships of a failed deal are what block the missing one, so each retry starts from an
        // empty board.
        if (deal > 0) ClearPlacedShips(false);
        // Only the first deal is paced and animated; retries run without pauses.
        PlaceRemainingShipsAtRandom(hideShips, deal == 0 ? timeBetweenShips : 0, animated && deal == 0);
        while (_deal.IsRunning()) co_await _deal;
    }
    callback();
}

Routine ControllerBattleship::BotPlacementRoutine() {
    co_await Seconds(2);
    // The fleet is dealt hidden, and the turn then ends through the same method as a person's OK
    // button.
    CompleteFleet(true, _botTimeToPlaceShips, false, [this] {
        CallLater(_botDelayAfterPlacingShips, {this, &ControllerBattleship::PlacementOkButtonClicked});
    });
}

// ---- What the pieces ask for ----

void ControllerBattleship::PlaceEmptyShips() {
    // A copy, so the loop stays valid if placing a piece takes it off the board's list.
    const std::vector<BattleshipPlacementShip*> waiting = CurrentBoard().EmptyPlacedShips();
    for (BattleshipPlacementShip* piece : waiting)
        if (!piece->IsPlaced() && piece->IsInsideBoard() && !piece->IsDragging())
            piece->PlaceShip(true, false);
}

void ControllerBattleship::ClearPlacedShips(bool checkIfAllShipsArePlaced) {
    // Deals pass false, as Deal() checks the whole fleet itself once all pieces have been handled.
    for (BattleshipPlacementShip* piece : CurrentPieces()) piece->ResetPlacement(checkIfAllShipsArePlaced);
    ResetCellsColor();
}

void ControllerBattleship::RemoveShip(BattleshipShip& ship, bool checkIfAllShipsArePlaced) {
    CurrentBoard().RemoveShip(ship);
    // Follows the removal, so the colours are worked out without the ship.
    ResetCellsColor();
    if (checkIfAllShipsArePlaced) CheckIfAllShipsArePlaced();
}

void ControllerBattleship::AddEmptyShip(BattleshipPlacementShip& piece) {
    CurrentBoard().AddEmptyShip(piece);
    // Sorting goes by position in the waiting list, so it has to be redone whenever that list
    // changes.
    UpdateShipsSorting();
}

void ControllerBattleship::RemoveEmptyShip(BattleshipPlacementShip& piece) {
    CurrentBoard().RemoveEmptyShip(piece);
    UpdateShipsSorting();
}

void ControllerBattleship::ReturnToTray(BattleshipPlacementShip& piece) {
    RemoveEmptyShip(piece);
    _placementUI->SetShipsContainerEnabled(_currentPlayer, true);
}

// ---- How pieces and cells show it ----

void ControllerBattleship::UpdateShipsSorting() {
    const auto& waiting = CurrentBoard().EmptyPlacedShips();
    for (BattleshipPlacementShip* piece : CurrentPieces()) {
        const auto found = std::ranges::find(waiting, piece);
        // The third waiting piece gets 2. Pieces that are not waiting get 0, the same as the first
        // in the list.
        piece->UpdateSortingOrder(found == waiting.end() ? 0 : int(found - waiting.begin()));
    }
}

void ControllerBattleship::SetCellColorValidation() {
    for (BattleshipPlacementShip* piece : CurrentPieces())
        if (!piece->IsPlaced()) piece->SetCellColorValidation();
}

void ControllerBattleship::SetCellColorValidation(const BattleshipPlacementShip& piece) {
    // Steps over the cells the piece covers as it is turned now. With a rotated size of (1, 3) and
    // cells of 0.5, the probes lie 0, 0.5 and 1 up from its offset position. Those that miss the
    // board find no cell and are skipped.
    EachPlace({}, piece.RotatedSize(), [&](Vec2Int place) {
        if (BattleshipCell* cell =
                GetCellAtWorldPosition(piece.PositionWithOffset() + ToVec2(place) * CellSize()))
            cell->SetColor(ValidatePosition(cell->Position()) ? ValidCellColor() : InvalidCellColor());
    });
}

void ControllerBattleship::SetShipsRotationElementColor() {
    // An arrow that lies over a placed ship gets the overlapping colour; elsewhere it gets the
    // default one.
    const auto colorAt = [&](Vec3 arrow) {
        return FindShipWithCell(GetCellAtWorldPosition(arrow)) ? _overlappingShipElementColor : Color();
    };
    for (BattleshipPlacementShip* piece : CurrentPieces()) {
        // The arrows vanish while a piece is dragged and show in full on one not yet placed. Only
        // placed pieces have each arrow tested against the ships.
        if (piece->IsDragging() || !piece->IsPlaced()) {
            piece->SetRotationElementColor(Color().WithAlpha(piece->IsDragging() ? 0 : 1));
            continue;
        }
        piece->SetRotateArrowUpElementColor(colorAt(piece->EditElements().GetArrowUpPosition()));
        piece->SetRotateArrowDownElementColor(colorAt(piece->EditElements().GetArrowDownPosition()));
    }
}

void ControllerBattleship::ValidatePlacedShips() {
    for (BattleshipPlacementShip* piece : CurrentPieces())
        if (piece->IsPlaced()) piece->SetColorValidation();
}

} // namespace Ostrevan::NPlayers::Battleship
