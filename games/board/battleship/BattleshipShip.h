// A ship on a board. It stands on its first cell, and is hidden until it sinks or is revealed.
#pragma once

#include "games/board/battleship/BattleshipCell.h"
#include "games/board/battleship/Grid.h"

namespace Ostrevan::NPlayers::Battleship {

class BattleshipShip : public Component {
public:
    int _size = 1; // in cells
    int _id = 0;   // its kind: which icon of the interface stands for it
    Ref<Object> _graphicsContainer;
    Ref<SpriteRenderer> _graphics;
    Ref<Transizione> _transition;

    // Without a rotation it takes one at random.
    void Init(ControllerBattleship& controller, std::optional<int> rotation);

    int Size() const { return _size; }
    int ID() const { return _id; }
    int Rotation() const { return _rotation; }
    Vec2Int VectorSize() const { return ExtentOf(_size, _rotation); }
    const std::vector<BattleshipCell*>& Cells() const { return _cells; }
    void SetCells(std::vector<BattleshipCell*> cells) { _cells = std::move(cells); }

    // ---- Damage ----
    int CellsHit() const;
    int CellsLeft() const { return int(_cells.size()) - CellsHit(); }
    bool HasBeenHit() const { return CellsHit() > 0; }
    // A whole cell beside a hit one.
    BattleshipCell* GetCellAdjacentToHit() const;
    // Who first asks after its last cell was hit starts the sinking.
    bool IsDestroyed();
    void SetDestroyed(bool destroyed);

    // ---- Looks ----
    Object& GraphicsContainer() const { return *_graphicsContainer; }
    PictureRef ShipSprite() const { return _graphics->picture; }
    void SetActive(bool active, bool animated);
    Color GetColor() const;
    void SetColor(Color color);

private:
    Routine SetDestroyedRoutine(bool destroyed);

    std::vector<BattleshipCell*> _cells; // from the anchor outwards
    int _rotation = 0;
    bool _isDestroyed = false;
};

// Tints every sprite at an object and below it.
void TintSprites(Object& top, Color color);

} // namespace Ostrevan::NPlayers::Battleship
