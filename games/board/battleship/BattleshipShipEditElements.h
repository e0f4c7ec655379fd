// The handles on a piece, which tell that it can be moved and turned.
#pragma once

#include "games/board/battleship/BattleshipShip.h"

namespace Ostrevan::NPlayers::Battleship::Placement {

// The two handles are switched on and off independently. A colour set here ends any tween running
// on the parts it tints.
class BattleshipShipEditElements : public Component {
public:
    Ref<Object> _moveElement, _rotateElement;
    Ref<SpriteRenderer> _rotateArrowUp, _rotateArrowDown;

    void SetMoveElementActive(bool active) { _moveElement->SetActive(active); }
    void SetRotateElementActive(bool active) { _rotateElement->SetActive(active); }
    void SetRotationElementColor(Color color);
    void SetArrowColorUp(Color color);
    void SetArrowColorDown(Color color);
    // Read from the arrow's object at each call, so a stored result is out of date once the piece
    // moves or turns.
    Vec3 GetArrowUpPosition() const { return _rotateArrowUp->object.Position(); }
    Vec3 GetArrowDownPosition() const { return _rotateArrowDown->object.Position(); }
    void SetSortingOrder(int order);
};

} // namespace Ostrevan::NPlayers::Battleship::Placement
