// What the template says about boards, fleets and sounds.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Battleship {

class BattleshipShip;

// The edge of a cell in the templates of cells and ships, which are scaled from it to the board's.
inline constexpr float DRAWN_CELL_SIZE = 2.56f;

// The two boards of one against one.
struct BattleshipDifficultySettings {
    Vec2Int BoardSize{9, 7};
    std::vector<Vec2> Offset{{0, -2.75f}, {0, 2.75f}}; // of each board's middle
    float CellSize = 0.6f;

    Vec2 GetOffset(int boardIndex) const { return Offset.at(Offset.size() == 1 ? 0 : boardIndex); }
};
RECORD_FIELDS(BattleshipDifficultySettings, BoardSize, Offset, CellSize)

// The one board that three or four share.
struct BattleshipMultiplayerSettings {
    Vec2Int BoardSize;
    Vec2 BoardOffset;
    float CellSize = 0;
    std::vector<Ref<BattleshipShip>> Ships;
};
RECORD_FIELDS(BattleshipMultiplayerSettings, BoardSize, BoardOffset, CellSize, Ships)

struct BattleshipAudio {
    SoundRef Shoot, Hit, Miss, ShipDestroyed, Win, DragShip, PlaceShip, RotateShip;
};
RECORD_FIELDS(BattleshipAudio, Shoot, Hit, Miss, ShipDestroyed, Win, DragShip, PlaceShip, RotateShip)

} // namespace Ostrevan::NPlayers::Battleship
