/*
 * Recolours and reorders the sprites of a piece's handles, with immediate effect.
 */
#include "games/board/battleship/BattleshipShipEditElements.h"

namespace Ostrevan::NPlayers::Battleship::Placement {

DESCRIBE(BattleshipShipEditElements, Component) {
    FIELDS(_moveElement, _rotateElement, _rotateArrowUp, _rotateArrowDown);
}

// Tweens on the handle and everything below it are cancelled first; one still running could
// otherwise overwrite the new colour in the next frame.
static void TintAtOnce(Object& handle, Color color) {
    handle.EachInTree([](Object& part) { RastelTween::Cancella(part); });
    TintSprites(handle, color);
}
void BattleshipShipEditElements::SetRotationElementColor(Color color) { TintAtOnce(*_rotateElement, color); }
void BattleshipShipEditElements::SetArrowColorUp(Color color) { TintAtOnce(_rotateArrowUp->object, color); }
void BattleshipShipEditElements::SetArrowColorDown(Color color) {
    TintAtOnce(_rotateArrowDown->object, color);
}

// Hidden sprites are included, so a handle switched on later already has the right order.
void BattleshipShipEditElements::SetSortingOrder(int order) {
    for (SpriteRenderer* sprite : object.AllInChildren<SpriteRenderer>(Include::Inactive))
        sprite->order = order;
}

} // namespace Ostrevan::NPlayers::Battleship::Placement
