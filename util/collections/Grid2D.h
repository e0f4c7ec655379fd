/*
 * Keeps a board of cells in one vector and reads, writes, walks and mirrors it by x and y. Index
 * finds a cell's place and throws for coordinates outside, while the neighbour walks and the
 * lenient getters ask IsValid first. A walk holds a pointer to the grid and a counter from which
 * it works out the next cell. The fields are public, so code that replaces one must keep the
 * vector's size equal to width times height.
 */
#pragma once

#include "util/checks/LibraryError.h"
#include "util/text/PlainText.h"

#include <array>

namespace Ostrevan::HalvexShared {

// A rectangle of cells. Its walks are lazy: they read each cell when its turn comes, and must not outlive the
// grid.
//
//   for (auto [cell, x, y] : board.AllNeighbours(2, 3)) ...
template <class T> class Grid2D {
public:
    struct CellInf {
        T cell;
        int x, y;

        bool operator==(const CellInf&) const = default;
        // Multiplying between the coordinates tells mirrored cells apart: (1, 2) adds 33 and (2,
        // 1) adds 63 to the same base.
        std::size_t Hash() const { return (std::hash<T>()(cell) * 31 + x) * 31 + y; }
        std::string ToString() const {
            return "CellInf { cell = " + PlainText(cell) + ", x = " + PlainText(x) + ", y = " + PlainText(y) +
                   " }";
        }
    };

    Grid2D(int w, int h) : width(w), height(h) {
        // Has to come before the resize, where a negative size would convert to a huge unsigned
        // one.
        if (w < 0 || h < 0)
            throw LibraryError(ErrorKind::ArgumentOutOfRange, "A size may not be negative.",
                               w < 0 ? "w" : "h");
        grid.resize(std::size_t(w) * h);
    }

    int width = 0, height = 0;
    std::vector<T> grid; // row after row

    bool IsValid(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height; }
    bool InBounds(int x, int y) const { return IsValid(x, y); }
    // Get and Set throw outside the grid.
    decltype(auto) Get(int x, int y) const { return grid[Index(x, y)]; }
    void Set(int x, int y, T v) { grid[Index(x, y)] = std::move(v); }
    void Set(const CellInf& ci) { Set(ci.x, ci.y, ci.cell); }
    T GetOrDefault(int x, int y) const { return IsValid(x, y) ? Get(x, y) : T(); }
    // Where cells are shared pointers, outside gives a new value in place of none. It is not stored.
    T GetOrNew(int x, int y) const {
        // A null stored inside the grid is returned as it is; only the outside gets a new value.
        if constexpr (requires { typename T::element_type; })
            if (!IsValid(x, y)) return std::make_shared<typename T::element_type>();
        return GetOrDefault(x, y);
    }

    bool IsValid(Vec2Int pos) const { return IsValid(pos.x, pos.y); }
    bool InBounds(Vec2Int pos) const { return IsValid(pos); }
    decltype(auto) Get(Vec2Int pos) const { return Get(pos.x, pos.y); }
    void Set(Vec2Int pos, T v) { Set(pos.x, pos.y, std::move(v)); }
    T GetOrDefault(Vec2Int pos) const { return GetOrDefault(pos.x, pos.y); }
    T GetOrNew(Vec2Int pos) const { return GetOrNew(pos.x, pos.y); }

    // Row by row.
    Lazy<CellInf> AllCells() const {
        return Lazy<CellInf>([this, next = 0]() mutable -> std::optional<CellInf> {
            // Ends an empty grid's walk before the division by a width that may be 0.
            if (next >= width * height) return std::nullopt;
            const int i = next++;
            return Inf({i % width, i / width});
        });
    }
    auto begin() const { return AllCells().begin(); }
    std::default_sentinel_t end() const { return {}; }

    Lazy<CellInf> AllNeighbours(int x, int y) const { return Around<allDirs>({x, y}); }
    // Up, down, left, right.
    Lazy<CellInf> AllNonDiagonalNeighbours(Vec2Int v) const { return Around<nonDiagonalDirs>(v); }

    // The lowest and the highest corner around the cells that fit. Where none does, low lies above high.
    std::pair<Vec2Int, Vec2Int> GetBounds(auto&& condition) const {
        // Start values that the first match replaces. Matches at (2, 1) and (1, 2) give the
        // corners (1, 1) and (2, 2).
        Vec2Int low{999999, 999999}, high{-9999, -9999};
        for (const auto& [cell, x, y] : *this) {
            if (!condition(cell)) continue;
            low = {std::min(low.x, x), std::min(low.y, y)};
            high = {std::max(high.x, x), std::max(high.y, y)};
        }
        return {low, high};
    }

    Grid2D Clone() const { return *this; }
    std::vector<T> CloneGrid() const { return grid; }
    Grid2D CloneWithFlippedXY() const {
        Grid2D flipped(height, width);
        for (const auto& [cell, x, y] : *this) flipped.Set(y, x, cell);
        return flipped;
    }
    void FlipVertical() {
        // Stops at half the height, as going on would swap the rows back. Of three rows the middle
        // one stays.
        for (int y = 0; y < height / 2; ++y) std::swap_ranges(Row(y), Row(y + 1), Row(height - 1 - y));
    }
    void FlipHorizontal() {
        for (int y = 0; y < height; ++y) std::reverse(Row(y), Row(y + 1));
    }

protected:
    Grid2D() = default;

private:
    // The walk follows the order of this table.
    static constexpr std::array<Vec2Int, 8> allDirs{
        {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}}};
    // Up is y + 1: from the middle of a 3 by 3 grid numbered from 0 this visits 7, 1, 3, 5.
    static constexpr std::array<Vec2Int, 4> nonDiagonalDirs{{{0, 1}, {0, -1}, {-1, 0}, {1, 0}}};

    std::size_t Index(int x, int y) const {
        // Each coordinate is checked by itself, since x = 3 in a grid 3 wide would otherwise land
        // on the next row's first cell.
        return std::size_t(CheckedIndex(y, height)) * width + CheckedIndex(x, width);
    }
    auto Row(int y) { return grid.begin() + std::ptrdiff_t(y) * width; }
    CellInf Inf(Vec2Int pos) const { return {Get(pos), pos.x, pos.y}; }

    template <const auto& dirs> Lazy<CellInf> Around(Vec2Int center) const {
        return Lazy<CellInf>([this, center, next = 0u]() mutable -> std::optional<CellInf> {
            // The counter moves on before the test, so a neighbour outside the grid is skipped for
            // good. The center itself may lie outside.
            while (next < dirs.size())
                if (const Vec2Int pos = center + dirs[next++]; IsValid(pos)) return Inf(pos);
            return std::nullopt;
        });
    }
};

} // namespace Ostrevan::HalvexShared
