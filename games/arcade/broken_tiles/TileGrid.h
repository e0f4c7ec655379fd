// A value for each tile. A tile is named by a GridIndex, (row, column), or by a Cell, (column, row) like the
// x and y of the world.
#pragma once

#include "games/common/Game.h"
#include "games/common/Subscriber.h"

namespace Ostrevan::Brisolas::BrokenTiles {

using Cell = Vec2Int;

struct GridIndex {
    int row = 0, column = 0;

    Cell ToCell() const { return {column, row}; }
    bool operator==(const GridIndex&) const = default;
};

template <class T> class TileGrid {
public:
    // Keeps its memory when the size stays.
    void Fill(Vec2Int size, const T& value = {}) {
        size_ = size;
        values_.assign(std::size_t(size.x * size.y), value);
    }
    bool Contains(Cell cell) const {
        return cell.x >= 0 && cell.y >= 0 && cell.x < size_.x && cell.y < size_.y;
    }

    T& operator[](Cell cell) { return values_.at(Offset(cell)); }
    const T& operator[](Cell cell) const { return values_.at(Offset(cell)); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    std::size_t Offset(Cell cell) const { return std::size_t(cell.y * size_.x + cell.x); }

    Vec2Int size_;
    std::vector<T> values_;
};

} // namespace Ostrevan::Brisolas::BrokenTiles
