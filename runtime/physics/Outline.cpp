/*
 * Builds up a list of convex pieces from circles, lines, boxes and polygons, leaving the pieces
 * already there as they are. The simple forms become one piece each. A polygon is first made
 * counter-clockwise, then cut into triangles by clipping one corner after another, and these are
 * joined again pair by pair. Turn carries all of that: it is positive where the way from a over b
 * to c bends left.
 */
#include "runtime/physics/Outline.h"

void Outline::AddCircle(Vec2 center, float radius) {
    OutlinePiece& piece = pieces.emplace_back();
    piece.Add(center);
    piece.radius = radius;
}

void Outline::AddLine(Vec2 from, Vec2 to) {
    OutlinePiece& piece = pieces.emplace_back();
    piece.Add(from);
    piece.Add(to);
}

void Outline::AddBox(Vec2 center, Vec2 size) {
    const Vec2 half = size / 2;
    OutlinePiece& piece = pieces.emplace_back();
    for (const Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
        piece.Add(center + half * corner);
}

// ---- Polygons: cut into triangles, which are then joined as far as they stay convex ----

static float Turn(Vec2 a, Vec2 b, Vec2 c) { return Cross(b - a, c - b); }

// The tolerance lets corners on a straight line pass, so that rounding does not keep two pieces
// apart.
static bool IsConvex(const OutlinePiece& piece) {
    for (int i = 0; i < piece.count; ++i) {
        const auto at = [&](int k) { return piece.points[std::size_t((i + k) % piece.count)]; };
        if (Turn(at(0), at(1), at(2)) < -1e-6f) return false;
    }
    return true;
}

static bool IsInside(Vec2 p, Vec2 a, Vec2 b, Vec2 c) {
    return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
}

// Joins two counter-clockwise pieces along an edge that both have.
static bool Join(OutlinePiece& piece, const OutlinePiece& other) {
    // The two corners of the shared edge count once: two triangles give 3 + 3 - 2 = 4. This has to
    // be checked before Add, which does not look at the end of its array.
    if (piece.count + other.count - 2 > OutlinePiece::maxPoints) return false;
    const auto at = [](const OutlinePiece& of, int i) { return of.points[std::size_t(i % of.count)]; };
    for (int i = 0; i < piece.count; ++i)
        for (int k = 0; k < other.count; ++k) {
            // As both run counter-clockwise, they pass the shared edge in opposite directions.
            if (!(at(piece, i) == at(other, k + 1) && at(piece, i + 1) == at(other, k))) continue;
            OutlinePiece joined;
            for (int n = 1; n <= piece.count; ++n) joined.Add(at(piece, i + n));
            for (int n = 2; n < other.count; ++n) joined.Add(at(other, k + n));
            if (!IsConvex(joined)) return false;
            piece = joined;
            return true;
        }
    return false;
}

void Outline::AddPolygon(std::span<const Vec2> points) {
    std::vector<Vec2> rest(points.begin(), points.end());
    float area = 0;
    for (std::size_t i = 0; i < rest.size(); ++i) area += Cross(rest[i], rest[(i + 1) % rest.size()]);
    if (area < 0) std::reverse(rest.begin(), rest.end());

    const std::size_t first = pieces.size();
    while (rest.size() >= 3) {
        const std::size_t count = rest.size();
        std::size_t ear = 0;
        for (std::size_t i = 0; i < count; ++i) {
            const Vec2 a = rest[(i + count - 1) % count], b = rest[i], c = rest[(i + 1) % count];
            if (Turn(a, b, c) <= 0) continue;
            // Corners are compared by value, so a point that occurs twice does not block its own
            // ear.
            const bool isEar = std::none_of(rest.begin(), rest.end(), [&](Vec2 p) {
                return !(p == a) && !(p == b) && !(p == c) && IsInside(p, a, b, c);
            });
            if (!isEar) continue;
            ear = i;
            break;
        }
        OutlinePiece triangle;
        for (const std::size_t i : {ear + count - 1, ear, ear + 1}) triangle.Add(rest[i % count]);
        if (Turn(triangle.points[0], triangle.points[1], triangle.points[2]) > 0) pieces.push_back(triangle);
        // One point goes in each round, even when no ear was found and ear is still 0, so the loop
        // ends.
        rest.erase(rest.begin() + std::ptrdiff_t(ear));
    }
    for (std::size_t i = first; i < pieces.size(); ++i)
        for (std::size_t k = i + 1; k < pieces.size();) {
            if (!Join(pieces[i], pieces[k])) {
                ++k;
                continue;
            }
            pieces.erase(pieces.begin() + std::ptrdiff_t(k));
            // The grown piece may now fit one that it was refused before, so the search starts
            // over.
            k = i + 1;
        }
}
