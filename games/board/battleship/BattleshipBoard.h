// A grid of cells with the ships that lie on it.
#pragma once

#include "games/board/battleship/BattleshipShip.h"

namespace Ostrevan::NPlayers::Battleship {

namespace Placement {
class BattleshipPlacementShip;
}
using Placement::BattleshipPlacementShip;

class BattleshipBoard {
public:
    // The board that three or four share has no owner.
    void Init(ControllerBattleship& controller, std::optional<Player> owner);

    std::optional<Player> Owner() const { return _owner; }
    Vec2Int BoardSize() const { return _boardSize; }
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);

    // ---- Cells ----
    const std::vector<std::vector<BattleshipCell*>>& Cells() const { return _cells; } // [x][y]
    const std::vector<BattleshipCell*>& AllCells() const { return _allCells; }        // column by column
    bool IsCoordinateInsindeBoard(int x, int y) const;
    // These give none outside the board.
    Maybe<BattleshipCell> CellAt(Vec2Int place) const;
    BattleshipCell* GetCellAtWorldPosition(Vec3 position) const;
    // Of the middles of the corner cells, in the world.
    Vec3 GetCornerMin() const { return _allCells.front()->object.Position(); }
    Vec3 GetCornerMax() const { return _allCells.back()->object.Position(); }
    Vec3 GetCenter() const { return (GetCornerMin() + GetCornerMax()).xy() / 2; }

    // ---- Where a ship may lie. Under the gap rule ships touch at their corners at most ----
    bool ValidatePosition(int x, int y) const;
    bool ValidateShip(Vec2Int size, int x, int y) const;
    bool ValidatePlacementPosition(Vec2Int size, Vec3 position) const;

    // ---- Ships. Who adds one has validated its place ----
    const std::vector<BattleshipShip*>& PlacedShips() const { return _placedShips; }
    BattleshipShip& PlaceShip(BattleshipShip& model, Vec2Int position, std::optional<int> rotation);
    void AddShip(BattleshipShip& ship, Vec2Int position);
    void RemoveShip(BattleshipShip& ship);
    Maybe<BattleshipShip> FindShipWithCell(const BattleshipCell* cell) const;
    // Whether the neighbour holds a ship that does not cover this cell too.
    bool HasAShipInDirection(Vec2Int direction, int x, int y) const;
    bool HasAnAdjacentShipInDirection(const BattleshipPlacementShip&, Vec2Int) const { return false; }

    // ---- Pieces that lie on it where they may not stay ----
    const std::vector<BattleshipPlacementShip*>& EmptyPlacedShips() const { return _emptyPlacedShips; }
    void AddEmptyShip(BattleshipPlacementShip& piece);
    void RemoveEmptyShip(BattleshipPlacementShip& piece) { std::erase(_emptyPlacedShips, &piece); }

    // ---- Cells to shoot at; none where there is no such cell left ----
    // False for what a careful player knows to be water.
    bool ValidateBotHitPosition(int x, int y) const;
    // Whether the hits on the neighbour's ship tell that this cell is water.
    bool ValidateBotHitInDirection(Vec2Int direction, int x, int y) const;
    BattleshipCell* GetRandomCell() const;
    BattleshipCell* GetRandomEmptyCell() const;
    BattleshipCell* GetRandomEmptyCellBot() const;
    // Of the damaged ship that is nearest to sinking, or else of any.
    BattleshipCell* GetRandomShipCell() const;

    // ---- Looks ----
    void SetActive(bool active) { _boardContainer->SetActive(active); }
    void Show();
    void Hide();
    void SetCellsColor(Color color, Vec2Int position, Vec2Int size);
    void ResetCellsColor();
    void ResetAvailableCellsColor();
    void RevealAllShips(float opacity);
    void RevealAllShipsAnimated(float opacity);

private:
    template <class F> BattleshipCell* RandomUnhitCell(F&& qualifies) const;

    Ref<ControllerBattleship> _controller;
    std::optional<Player> _owner;
    Ref<Object> _boardContainer;
    Vec2Int _boardSize;
    std::vector<std::vector<BattleshipCell*>> _cells;
    std::vector<BattleshipCell*> _allCells;
    std::vector<BattleshipShip*> _placedShips;
    std::vector<BattleshipPlacementShip*> _emptyPlacedShips;
    bool _interactable = true;
};

} // namespace Ostrevan::NPlayers::Battleship
