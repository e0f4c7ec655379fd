// A grid of the tiles that stand in the scene: each RowLayout below it is a row.
//
//   class Board : public FlexGrid<Cell> {};             DESCRIBE(Board, Component) {}
//   board->SetNumTiles(6, 4, true);
#pragma once

#include "runtime/ui/LayoutGroup.h"
#include "util/checks/LibraryError.h"
#include "util/scene/Utils.h"

namespace Ostrevan::HalvexShared {

// `tiles` is a snapshot of the scene that only FetchTiles renews, so objects added or removed by
// other means do not show up until the next fetch. `width` and `height` are kept apart from it:
// they bound the walks by position, while AllTiles goes by the snapshot.
template <class TileType> class FlexGrid : public Component {
public:
    struct FlexGridRow {
        Ref<RowLayout> horizLayout;
        std::vector<Ref<TileType>> tiles;

        std::string ToString() const { return ListExtensions::AsString2(tiles); }
    };
    struct TileWithPos {
        Ref<TileType> tile;
        int x, y;

        bool operator==(const TileWithPos&) const = default;
        // Mixes the same three fields that the comparison uses, so equal values have equal hashes.
        std::size_t Hash() const { return (std::hash<TileType*>()(tile.Get()) * 31 + x) * 31 + y; }
        std::string ToString() const {
            return "TileWithPos { tile = " + PlainText(tile) + ", x = " + PlainText(x) +
                   ", y = " + PlainText(y) + " }";
        }
    };

    void OnCreated() override { FetchTiles(true); }

    void FetchTiles(bool includeInactive) {
        // Lets a running AllTiles walk notice that the lists under it were replaced.
        ++fetches_;
        tiles.clear();
        for (RowLayout* row :
             object.AllInChildren<RowLayout>(includeInactive ? Include::Inactive : Include::ActiveOnly)) {
            // A destroyed row can still be found among the children, and must not be listed.
            if (!row->IsAlive()) continue;
            const auto found = Utils::GetChildrenOfType<TileType>(row->object, includeInactive);
            tiles.push_back({row, {found.begin(), found.end()}});
        }
    }
    // Switches rows and tiles on and off, and clones the first for those that are missing. Without
    // `removeInactive` those that are off stay listed behind the others.
    void SetNumTiles(int newWidth, int newHeight, bool removeInactive) {
        width = newWidth;
        height = newHeight;
        // The order matters. Rows are matched first and then fetched, so that cloned rows are in
        // `tiles` when their own tiles are matched. The last fetch picks up the cloned tiles.
        // Going from 6 tiles in a row to 4 lists 4 with `removeInactive`, and 6 without it.
        Utils::MatchAmount(height, Utils::GetChildrenOfType<RowLayout>(object, true), object);
        FetchTiles(true);
        for (const FlexGridRow& row : tiles) Utils::MatchAmount(width, row.tiles, *row.horizLayout);
        FetchTiles(!removeInactive);
    }

    // 5 by 5 until SetNumTiles, whatever the scene holds.
    int Width() const { return width; }
    int Height() const { return height; }
    const std::vector<FlexGridRow>& Rows() const { return tiles; }
    bool InBounds(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }
    // Throws for a tile that was not fetched.
    Ref<TileType> GetTile(int x, int y) const {
        // Checks against the fetched lists and not against `width` and `height`, so it can also
        // reach tiles that are switched off but still listed.
        const auto& row = tiles[CheckedIndex(y, std::ssize(tiles))].tiles;
        return row[CheckedIndex(x, std::ssize(row))];
    }
    // Null stands only for a position outside `width` and `height`. One inside them that has no
    // fetched tile still throws, which can happen before SetNumTiles if the scene holds fewer than
    // 5 by 5.
    Ref<TileType> GetOrDefault(int x, int y) const { return InBounds(x, y) ? GetTile(x, y) : nullptr; }
    bool InBounds(Vec2Int pos) const { return InBounds(pos.x, pos.y); }
    Ref<TileType> GetTile(Vec2Int pos) const { return GetTile(pos.x, pos.y); }
    Ref<TileType> GetOrDefault(Vec2Int pos) const { return GetOrDefault(pos.x, pos.y); }

    // All walks go row by row.
    Lazy<TileWithPos> AllTilesWithPos() const {
        return Lazy<TileWithPos>([this, next = 0]() mutable -> std::optional<TileWithPos> {
            // The test of the width also keeps the division below from dividing by zero. With a
            // width of 6, step 8 is x = 2, y = 1. The size is read anew at each step, and the grid
            // must outlive the walk.
            if (width <= 0 || next >= width * height) return std::nullopt;
            const int i = next++;
            return At(i % width, i / width);
        });
    }
    // What was fetched, whatever the width and height. Throws if it is fetched anew meanwhile.
    Lazy<Ref<TileType>> AllTiles() const {
        return Lazy<Ref<TileType>>(
            [this, x = 0u, y = 0u, begun = -1]() mutable -> std::optional<Ref<TileType>> {
                // The count is noted at the first step and not when the walk is made, so a fetch
                // in between does no harm.
                if (begun < 0) begun = fetches_;
                if (begun != fetches_)
                    throw LibraryError(ErrorKind::InvalidOperation, "The grid has changed.");
                // `x` goes back to 0 with each new row, and rows without tiles are passed over.
                for (; y < tiles.size(); ++y, x = 0)
                    if (x < tiles[y].tiles.size()) return tiles[y].tiles[x++];
                return std::nullopt;
            });
    }
    Lazy<TileWithPos> AllNeighbours(int x, int y, bool includeDiagonal) const {
        return Lazy<TileWithPos>([=, this, next = 0]() mutable -> std::optional<TileWithPos> {
            while (next < 9) {
                // Steps 0 to 8 cover the 3 by 3 square around the tile: step 5 gives dx = 1 and dy
                // = 0, the neighbour at x + 1. Step 4 is the tile itself and is dropped below.
                const int dx = next % 3 - 1, dy = next / 3 - 1;
                ++next;
                const bool counts = dx && dy ? includeDiagonal : dx || dy;
                // Positions beyond the edge are skipped, so a corner tile has 3 neighbours with
                // diagonals and 2 without, given at least 2 by 2 tiles.
                if (counts && InBounds(x + dx, y + dy)) return At(x + dx, y + dy);
            }
            return std::nullopt;
        });
    }
    // Includes the diagonals, which the version with x and y leaves to the caller.
    Lazy<TileWithPos> AllNeighbours(Vec2Int pos) const { return AllNeighbours(pos.x, pos.y, true); }
    Lazy<TileWithPos> AllNonDiagonalNeighbours(int x, int y) const { return AllNeighbours(x, y, false); }
    Lazy<TileWithPos> AllNonDiagonalNeighbours(Vec2Int pos) const {
        return AllNeighbours(pos.x, pos.y, false);
    }

    std::string ToString() const { return ListExtensions::AsString2(tiles); }

protected:
    std::vector<FlexGridRow> tiles;

private:
    // Throws like GetTile, so a walk by position fails at the first place that has no fetched
    // tile.
    TileWithPos At(int x, int y) const { return {GetTile(x, y), x, y}; }

    int width = 5, height = 5;
    int fetches_ = 0;
};

} // namespace Ostrevan::HalvexShared
