/*
 * Checks a grid of shapes laid out in rows, from the empty state through growing and shrinking to
 * its neighbour walks. One row with one tile is built by hand before the grid is added, and
 * SetNumTiles makes the rest. The steps build on each other: the neighbour checks at the end need
 * the 3 by 3 state left by the shrink and the fetch.
 */
#include "util/scene/FlexGrid.h"

#include "runtime/ui/Shape.h"
#include "shared/TestWorld.h"
#include "util/TestErrors.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {

class GridOfShapes : public FlexGrid<Shape> {};
DESCRIBE(GridOfShapes, Component) {}

TEST(FlexGrid, GrowsShrinksAndKnowsNeighbours) {
    Shared::TestWorld world;
    Object& board = Object::Create("Board");
    Object::Create("Tile", &Object::Create("Row", &board).Add<RowLayout>().object).Add<Shape>();
    auto& grid = board.Add<GridOfShapes>();
    // Asked before any SetNumTiles, so even a small position is an error here; after the fetch
    // below, a position past the edge gives an empty result instead.
    EXPECT_ERROR(grid.GetOrDefault(1, 0), IndexOutOfRange);

    grid.SetNumTiles(4, 4, true);
    grid.SetNumTiles(3, 3, false);
    // Shrinking leaves the 16 tiles of the 4 by 4 grid in AllTiles until FetchTiles(false) gathers
    // them again, while AllTilesWithPos already keeps to 3 * 3 = 9.
    EXPECT_EQ(CountOf(grid.AllTiles()), 16);
    EXPECT_EQ(CountOf(grid.AllTilesWithPos()), 9);
    grid.FetchTiles(false);
    EXPECT_EQ(CountOf(grid.AllTiles()), 9);
    EXPECT_FALSE(grid.GetOrDefault(3, 0));

    // Writes x before y, so "10" is column 1 of row 0. The expected strings fix the order of the
    // walk as well as its members: rows in turn, x rising within each, the centre "11" left out.
    const auto places = [](const auto& walk) {
        std::string text;
        for (const auto& [tile, x, y] : walk) text += std::to_string(x) + std::to_string(y) + " ";
        return text;
    };
    EXPECT_EQ(places(grid.AllNonDiagonalNeighbours(0, 0)), "10 01 ");
    EXPECT_EQ(places(grid.AllNeighbours({1, 1})), "00 10 20 01 21 02 12 22 ");
}

} // namespace Ostrevan::HalvexShared
