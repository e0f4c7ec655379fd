// A flat shape made of convex pieces, which is what collisions are worked out with.
#pragma once

#include "runtime/math/Vector.h"

#include <array>
#include <span>
#include <vector>

struct OutlinePiece {
    static constexpr int maxPoints = 8;

    // One point is a circle, two are a line, more a convex polygon.
    std::array<Vec2, maxPoints> points;
    int count = 0;
    float radius = 0;

    void Add(Vec2 point) { points[std::size_t(count++)] = point; }
    std::span<const Vec2> Points() const { return {points.data(), std::size_t(count)}; }
};

struct Outline {
    std::vector<OutlinePiece> pieces;

    void AddCircle(Vec2 center, float radius);
    void AddLine(Vec2 from, Vec2 to);
    void AddBox(Vec2 center, Vec2 size);
    // Of any number of points and any form, cut into convex pieces.
    void AddPolygon(std::span<const Vec2> points);
};
