/*
 * Keeps a grid of cells and the ships on it, and answers where a ship may lie and which cell is
 * worth a shot. Init builds the cells from the controller's template and has to run first, since
 * nearly everything else reads them. Cells are held twice, by column for lookup and in one flat
 * list for loops. AddShip and RemoveShip keep the cells' empty flags in step with _placedShips;
 * placement reads both, the first for the cell itself and the second for its neighbours.
 */
#include "games/board/battleship/BattleshipBoard.h"

#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

void BattleshipBoard::Init(ControllerBattleship& controller, std::optional<Player> owner) {
    _controller = controller;
    _owner = owner;
    const Vec2Int size = controller.BoardSize();
    _boardContainer = Object::Create("BoardContainer", &controller.object);
    const Vec2 middle = ToVec2(size - Vec2Int{1, 1}) / 2;
    _cells.resize(size.x);
    // Centres the grid on the board's offset: with 10 cells a side the middle is 4.5, so place 0
    // lies 4.5 cells to one side and place 9 as far to the other.
    EachPlace({}, size, [&](Vec2Int place) {
        const Vec2 position = (ToVec2(place) - middle) * controller.CellSize() + controller.BoardOffset();
        Object& copy = controller.CellTemplate().object.Copy(_boardContainer.Get(), position);
        auto cell = copy.Get<BattleshipCell>();
        cell->Init(controller, place.x, place.y);
        // A cell's y is its index in the column only because the places of a column come in rising
        // order of y. GetCornerMin and GetCornerMax rely on the order of the flat list in the same
        // way.
        _cells[place.x].push_back(cell);
        _allCells.push_back(cell);
    });
    _boardSize = size; // once all its cells are there
}

void BattleshipBoard::SetInteractable(bool interactable) {
    _interactable = interactable;
    for (BattleshipCell* cell : _allCells) cell->SetInteractable(interactable);
}

// ---- Cells ----

bool BattleshipBoard::IsCoordinateInsindeBoard(int x, int y) const {
    return x >= 0 && y >= 0 && x < _boardSize.x && y < _boardSize.y;
}

Maybe<BattleshipCell> BattleshipBoard::CellAt(Vec2Int place) const {
    return IsCoordinateInsindeBoard(place.x, place.y) ? _cells[place.x][place.y] : nullptr;
}

BattleshipCell* BattleshipBoard::GetCellAtWorldPosition(Vec3 position) const {
    for (BattleshipCell* cell : _allCells)
        if (cell->OverlapPoint(position)) return cell;
    return nullptr;
}

// ---- Where a ship may lie ----

bool BattleshipBoard::ValidatePosition(int x, int y) const {
    const auto cell = CellAt({x, y});
    if (!cell || !cell->IsEmpty()) return false;
    // The cell is empty here and so belongs to no ship, which makes any ship next door count
    // against it.
    return !_controller->GapBetweenShips() ||
           std::ranges::none_of(STEPS, [&](Vec2Int step) { return HasAShipInDirection(step, x, y); });
}

bool BattleshipBoard::ValidateShip(Vec2Int size, int x, int y) const {
    bool fits = ValidatePosition(x, y);
    // One bad cell spoils the whole ship. On a board 10 wide, a 3 by 1 ship at x 8 would cover 8,
    // 9 and 10, and CellAt gives none for the last.
    EachPlace({x, y}, size, [&](Vec2Int place) { fits = fits && ValidatePosition(place.x, place.y); });
    return fits;
}

bool BattleshipBoard::ValidatePlacementPosition(Vec2Int size, Vec3 position) const {
    const BattleshipCell* cell = GetCellAtWorldPosition(position);
    return cell && ValidateShip(size, cell->Position().x, cell->Position().y);
}

// ---- Ships ----

BattleshipShip& BattleshipBoard::PlaceShip(BattleshipShip& model, Vec2Int position,
                                           std::optional<int> rotation) {
    BattleshipShip& ship = *model.object.Copy(_boardContainer.Get()).Get<BattleshipShip>();
    // Init comes before AddShip, which needs the ship's size to find the cells it covers.
    ship.Init(*_controller, rotation);
    // Pale, so that sails and face stand out.
    if (_owner) ship.SetColor(Lerp(Color(), _controller->GetPlayerShipColor(*_owner), 0.6f));
    AddShip(ship, position);
    return ship;
}

// Takes a ship that already exists and keeps only a pointer to it, so it has to leave through
// RemoveShip before it is destroyed.
void BattleshipBoard::AddShip(BattleshipShip& ship, Vec2Int position) {
    std::vector<BattleshipCell*> cells;
    // Gathers the cells before any is changed: at() throws for a place off the board, and the
    // flags are then still untouched.
    EachPlace(position, ship.VectorSize(),
              [&](Vec2Int place) { cells.push_back(_cells.at(place.x).at(place.y)); });
    for (BattleshipCell* cell : cells) cell->SetIsEmpty(false);
    ship.object.SetPosition(cells.front()->object.Position());
    ship.SetCells(std::move(cells));
    _placedShips.push_back(&ship);
}

void BattleshipBoard::RemoveShip(BattleshipShip& ship) {
    for (BattleshipCell* cell : ship.Cells()) cell->SetIsEmpty(true);
    // Leaves the list before the object is destroyed, so that no dangling pointer stays behind.
    // The caller's reference is of no use afterwards.
    std::erase(_placedShips, &ship);
    ship.object.Destroy();
}

Maybe<BattleshipShip> BattleshipBoard::FindShipWithCell(const BattleshipCell* cell) const {
    for (BattleshipShip* ship : _placedShips)
        if (std::ranges::count(ship->Cells(), cell)) return ship;
    return nullptr;
}

bool BattleshipBoard::HasAShipInDirection(Vec2Int direction, int x, int y) const {
    const auto cell = CellAt({x, y});
    // Beyond the edge CellAt gives none, which no ship covers, so the answer is false there.
    const auto neighbour = FindShipWithCell(CellAt(Vec2Int{x, y} + direction));
    return cell && neighbour && neighbour != FindShipWithCell(cell);
}

void BattleshipBoard::AddEmptyShip(BattleshipPlacementShip& piece) {
    // Removing it first keeps a piece from being listed twice when it is added again.
    RemoveEmptyShip(piece);
    _emptyPlacedShips.push_back(&piece);
}

// ---- Cells to shoot at ----

bool BattleshipBoard::ValidateBotHitPosition(int x, int y) const {
    const auto cell = CellAt({x, y});
    return cell && !cell->HasBeenHit() &&
           std::ranges::none_of(STEPS, [&](Vec2Int step) { return ValidateBotHitInDirection(step, x, y); });
}

bool BattleshipBoard::ValidateBotHitInDirection(Vec2Int direction, int x, int y) const {
    // Without the gap rule ships may touch, so a hit next door tells nothing about this cell.
    if (!_controller->GapBetweenShips() || !HasAShipInDirection(direction, x, y)) return false;
    const auto neighbour = CellAt(Vec2Int{x, y} + direction);
    const BattleshipShip& ship = *FindShipWithCell(neighbour);
    // A single hit does not show which way the ship lies; two do.
    if (!neighbour->HasBeenHit() || ship.CellsHit() < 2) return false;
    const bool liesAcross = std::abs(ship.VectorSize().x) > std::abs(ship.VectorSize().y);
    // Beside a sunk ship is water. For one still afloat only the cells along its flank are: with a
    // 3 by 1 ship hit at (4, 4) and (5, 4), (4, 5) is ruled out, but (6, 4) stays open, as the
    // ship might go on there.
    return ship.CellsLeft() == 0 || liesAcross == (direction.y != 0);
}

// Defined here and not in the header, so it can be used only within this source file.
template <class F> BattleshipCell* BattleshipBoard::RandomUnhitCell(F&& qualifies) const {
    std::vector<BattleshipCell*> cells;
    for (BattleshipCell* cell : _allCells)
        if (!cell->HasBeenHit() && qualifies(*cell)) cells.push_back(cell);
    return RastelFramework::RandomElemento(cells);
}

BattleshipCell* BattleshipBoard::GetRandomCell() const {
    return RandomUnhitCell([](const BattleshipCell&) { return true; });
}

BattleshipCell* BattleshipBoard::GetRandomEmptyCell() const {
    return RandomUnhitCell([](const BattleshipCell& cell) { return cell.IsEmpty(); });
}

// Picks a sure miss that still looks sensible: it knows which cells are empty, but leaves out
// those that a player could have ruled out from the hits.
BattleshipCell* BattleshipBoard::GetRandomEmptyCellBot() const {
    return RandomUnhitCell([&](const BattleshipCell& cell) {
        return cell.IsEmpty() && ValidateBotHitPosition(cell.Position().x, cell.Position().y);
    });
}

BattleshipCell* BattleshipBoard::GetRandomShipCell() const {
    const BattleshipShip* weakest = nullptr;
    for (const BattleshipShip* ship : _placedShips)
        if (ship->HasBeenHit() && ship->CellsLeft() > 0)
            if (!weakest || ship->CellsLeft() < weakest->CellsLeft()) weakest = ship;
    if (weakest) return weakest->GetCellAdjacentToHit();
    return RandomUnhitCell([](const BattleshipCell& cell) { return !cell.IsEmpty(); });
}

// ---- Looks ----

void BattleshipBoard::Show() {
    for (BattleshipCell* cell : _allCells)
        if (cell->IsEmpty() || !cell->HasBeenHit()) cell->SetGraphicsEnabled(true);
    for (BattleshipShip* ship : _placedShips)
        if (ship->IsDestroyed()) ship->SetActive(true, false);
}

void BattleshipBoard::Hide() {
    for (BattleshipCell* cell : _allCells) cell->SetGraphicsEnabled(false);
    for (BattleshipShip* ship : _placedShips) ship->SetActive(false, true);
}

void BattleshipBoard::SetCellsColor(Color color, Vec2Int position, Vec2Int size) {
    EachPlace(position, size, [&](Vec2Int place) {
        // Places off the board are passed over, so a ship's outline may reach past the edge.
        if (BattleshipCell* cell = CellAt(place)) cell->SetColor(color);
    });
}

void BattleshipBoard::ResetCellsColor() { SetCellsColor(_controller->CellColor(), {}, _boardSize); }

void BattleshipBoard::ResetAvailableCellsColor() {
    for (BattleshipCell* cell : _allCells) {
        // Judges each cell by itself; under the gap rule those next to a ship are marked too, not
        // just the covered ones.
        const bool isFree = ValidatePosition(cell->Position().x, cell->Position().y);
        cell->SetColor(isFree ? _controller->CellColor() : _controller->UnavailableCellColor());
    }
}

static void Reveal(BattleshipShip& ship, float opacity) {
    ship.SetActive(true, false);
    ship.SetColor(ship.GetColor().WithAlpha(opacity));
}

void BattleshipBoard::RevealAllShips(float opacity) {
    for (BattleshipShip* ship : _placedShips) Reveal(*ship, opacity);
}

void BattleshipBoard::RevealAllShipsAnimated(float opacity) {
    for (BattleshipShip* ship : _placedShips) {
        // Sets the ship to fully clear before the tween begins, so that it does not flash up at
        // its old opacity.
        Reveal(*ship, 0);
        RastelTween::Valore(ship->object, 0.0f, opacity, 0.5f)->SetOnUpdate([ship](float alpha) {
            Reveal(*ship, alpha);
        });
        for (BattleshipCell* cell : ship->Cells()) cell->SetUncoverEffectEnabled(true);
    }
}

} // namespace Ostrevan::NPlayers::Battleship
