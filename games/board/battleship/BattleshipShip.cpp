/*
 * Keeps a ship's damage and its looks. Damage is not stored here but counted from the cells on
 * each request, so hitting a cell is enough to change it. The first IsDestroyed call that finds no
 * whole cell reveals the ship and starts the routine that sinks it cell by cell.
 */
#include "games/board/battleship/BattleshipShip.h"

#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

DESCRIBE(BattleshipShip, Component) { FIELDS(_graphicsContainer, _graphics, _transition, _size, _id); }

void BattleshipShip::Init(ControllerBattleship& controller, std::optional<int> rotation) {
    _rotation = rotation ? *rotation : 90 * TheWorld().random.Int(0, 4);
    _graphicsContainer->SetEuler({0, 0, float(_rotation)});
    // The art is drawn for cells of 2.56, so a board with cells of 0.6 scales it by about 0.234.
    _graphicsContainer->SetLocalScale(controller.CellSize() / DRAWN_CELL_SIZE);
    SetActive(false, false);
}

// ---- Damage ----

int BattleshipShip::CellsHit() const {
    return int(std::ranges::count_if(_cells, &BattleshipCell::HasBeenHit));
}

// Looks from the anchor outwards for a hit cell followed by a whole one, then the same way back.
// With cells 1 and 2 of four hit, the answer is 3; once 3 is hit too, only the way back finds a
// pair, and the answer is 1. Null if no cell or every cell is hit.
BattleshipCell* BattleshipShip::GetCellAdjacentToHit() const {
    const auto isEndOfHits = [](const auto* hit, const auto* next) {
        return hit->HasBeenHit() && !next->HasBeenHit();
    };
    if (const auto hit = std::ranges::adjacent_find(_cells, isEndOfHits); hit != _cells.end()) return hit[1];
    const auto hit = std::ranges::adjacent_find(_cells.rbegin(), _cells.rend(), isEndOfHits);
    return hit != _cells.rend() ? hit[1] : nullptr;
}

bool BattleshipShip::IsDestroyed() {
    // A ship without cells has none left either and would count as destroyed, so SetCells must
    // come first.
    if (CellsLeft() > 0) return false;
    if (!std::exchange(_isDestroyed, true)) SetDestroyed(true);
    return true;
}

void BattleshipShip::SetDestroyed(bool destroyed) {
    SetActive(true, true);
    Run(SetDestroyedRoutine(destroyed));
}

Routine BattleshipShip::SetDestroyedRoutine(bool) {
    for (BattleshipCell* cell : _cells) {
        co_await Seconds(0.1f);
        cell->SetGraphicsEnabled(false);
        cell->SetFireEnabled(false);
        cell->SetSmokeEnabled(true);
        cell->SetSinkEffectEnabled(true);
    }
}

// ---- Looks ----

void BattleshipShip::SetActive(bool active, bool animated) {
    if (!animated)
        _transition->object.SetActive(active);
    else if (!active)
        _transition->Scompari(true);
    else if (!_transition->object.IsActiveSelf())
        _transition->Appari();
}

Color BattleshipShip::GetColor() const {
    return _graphicsContainer->GetInChildren<SpriteRenderer>(Include::Inactive)->color;
}

void BattleshipShip::SetColor(Color color) { TintSprites(*_graphicsContainer, color); }

void TintSprites(Object& top, Color color) {
    top.EachInTree([&](Object& part) {
        if (auto sprite = part.Get<SpriteRenderer>()) sprite->color = color;
    });
}

} // namespace Ostrevan::NPlayers::Battleship
