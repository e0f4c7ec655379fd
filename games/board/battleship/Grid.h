// Steps and rectangles on a board. x is the column from the left, y the row from the bottom.
#pragma once

#include "runtime/math/Vector.h"

#include <array>

namespace Ostrevan::NPlayers::Battleship {

inline constexpr Vec2Int LEFT{-1, 0}, RIGHT{1, 0}, DOWN{0, -1}, UP{0, 1};
inline constexpr std::array STEPS{LEFT, RIGHT, DOWN, UP};

inline Vec2 ToVec2(Vec2Int v) { return {float(v.x), float(v.y)}; }

// Where a ship that is turned by so many degrees runs from its first cell.
inline Vec2Int Heading(int rotation) {
    return rotation == 90 ? UP : rotation == 180 ? LEFT : rotation == 270 ? DOWN : RIGHT;
}

// The columns and rows that it covers, negative to the left and downwards.
inline Vec2Int ExtentOf(int size, int rotation) {
    const Vec2Int way = Heading(rotation);
    return way.x ? Vec2Int{way.x * size, 1} : Vec2Int{1, way.y * size};
}

// Visits the places of an extent from its anchor outwards.
template <class F> void EachPlace(Vec2Int anchor, Vec2Int extent, F&& visit) {
    for (int i = 0; i < std::abs(extent.x); ++i)
        for (int j = 0; j < std::abs(extent.y); ++j)
            visit(anchor + Vec2Int{extent.x < 0 ? -i : i, extent.y < 0 ? -j : j});
}

} // namespace Ostrevan::NPlayers::Battleship
