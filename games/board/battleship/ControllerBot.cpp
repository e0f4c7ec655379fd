// The computer knows where the ships lie. It draws whether to hit, and then picks a cell that a person might.
#include "games/board/battleship/ControllerBattleship.h"

namespace Ostrevan::NPlayers::Battleship {

void ControllerBattleship::BotPlay() {
    // One routine at a time: a second call during the wait would otherwise fire a second shot.
    if (_botIsPlaying || gameWon()) return;
    _botIsPlaying = true;
    Run(BotRoutine());
}

Routine ControllerBattleship::BotRoutine() {
    co_await Seconds(RastelFramework::Random(_botPlayTime));
    // The game may have been won during the wait.
    if (gameWon()) co_return;
    BattleshipCell& cell = *ChooseBotCell();
    cell.ShowCrosshair();
    OnTouchCell(cell);
    _botIsPlaying = false;
}

Maybe<BattleshipCell> ControllerBattleship::ChooseBotCell() {
    const BattleshipBoard& board = CurrentBoard();
    // At a calculated difficulty of 0.7, a draw of 0.8 looks for water and one of 0.5 for a ship,
    // so a higher value means more hits.
    const bool wantWater = TheWorld().random.Value() > difficultyCalculated();
    if (std::ranges::none_of(board.AllCells(), &BattleshipCell::HasBeenHit)) return board.GetRandomCell();

    BattleshipCell* cell = nullptr;
    if (difficultySetting != Difficulty::Easy) {
        const BattleshipShip* hunted = board.FindShipWithCell(_lastCellHit);
        // Once the ship is sunk there is nothing to follow up, and clearing the cell makes the
        // next call return null.
        if (!hunted || hunted->CellsLeft() == 0) _lastCellHit = nullptr;
        cell = GetCellAdjacentToLastHit(wantWater, true);
    }
    // Easy comes straight here. If no cell of the wanted kind is found, a random one has to do.
    if (!cell) cell = wantWater ? board.GetRandomEmptyCellBot() : board.GetRandomShipCell();
    return cell ? cell : board.GetRandomCell();
}

BattleshipCell* ControllerBattleship::GetCellAdjacentToLastHit(bool empty, bool singleDirection) {
    if (!_lastCellHit) return nullptr;
    const BattleshipBoard& board = CurrentBoard();
    const Vec2Int hit = _lastCellHit->Position();
    const auto worthAShot = [&](Vec2Int place) {
        return board.ValidateBotHitPosition(place.x, place.y) ? board.CellAt(place) : nullptr;
    };

    // The direction is drawn once and then kept. From a hit at (3, 4) with direction (1, 0) the
    // next try is (4, 4), whatever it holds; `empty` filters only the draw and the neighbours
    // below.
    if (singleDirection && _botDirection == Vec2Int()) _botDirection = GetBotDirection(hit.x, hit.y, empty);
    if (_botDirection != Vec2Int()) {
        if (BattleshipCell* ahead = worthAShot(hit + _botDirection)) return ahead;
        if (const BattleshipShip* ship = board.FindShipWithCell(_lastCellHit))
            if (BattleshipCell* next = ship->GetCellAdjacentToHit()) return next;
    }
    std::vector<BattleshipCell*> neighbours;
    for (const Vec2Int step : STEPS)
        if (BattleshipCell* cell = worthAShot(hit + step); cell && cell->IsEmpty() == empty)
            neighbours.push_back(cell);
    return RastelFramework::RandomElemento(neighbours);
}

Vec2Int ControllerBattleship::GetBotDirection(int x, int y, bool empty) {
    std::vector<Vec2Int> steps;
    for (const Vec2Int step : STEPS) {
        const auto cell = CurrentBoard().CellAt(Vec2Int{x, y} + step);
        if (cell && cell->IsEmpty() == empty && !cell->HasBeenHit()) steps.push_back(step);
    }
    // A zero step would mean that no direction is chosen, so one is drawn regardless. It may lead
    // to a useless cell, which is why the caller validates the cell ahead.
    if (steps.empty()) steps = {RIGHT, LEFT, UP, DOWN};
    return RastelFramework::RandomElemento(steps);
}

} // namespace Ostrevan::NPlayers::Battleship
