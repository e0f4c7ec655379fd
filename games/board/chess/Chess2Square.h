// The squares of the screen's board, and those of them that a piece may want to go to.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Vazaziri::Chess2 {

class Chess2Piece;

struct Chess2Square {
    Vec2Int coordinate; // x is the file and y the rank, both from 0
    Ref<Chess2Piece> piece;
    Vec3 piecePosition; // its middle; a square is one unit of the world wide

    Chess2Square() = default;
    Chess2Square(int x, int y) : coordinate{x, y}, piecePosition(x + 0.5f, y + 0.5f, 0) {}
    bool IsFree() const { return !piece; }
};

struct Chess2Move {
    Chess2Square* square = nullptr;
    bool isValid = false; // false if it would leave the own king attacked
};

} // namespace Ostrevan::Vazaziri::Chess2
