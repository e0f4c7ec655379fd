// The meshes that are made from outlines.
#include "runtime/draw/Mesh.h"

#include "runtime/math/Bounds.h"

#include <algorithm>
#include <array>
#include <numeric>

namespace {
// Of the edge that begins at a point, to its right.
Vec2 EdgeNormal(std::span<const Vec2> outline, std::size_t edge) {
    // The last edge runs back to the first point, which only closed outlines ask for.
    const Vec2 way = outline[(edge + 1) % outline.size()] - outline[edge];
    return -way.Perpendicular().Normalized();
}

// At the end of an edge where another one meets it: gentle bends are shaded as curves, corners stay sharp.
Vec2 Smoothed(Vec2 normal, Vec2 neighbour) {
    // 0.8 is the cosine of about 37 degrees: a bend of 30 is shaded smoothly, one of 45 is not.
    // Both edges at a point get the same result, so no seam shows between them.
    return Dot(normal, neighbour) > 0.8f ? (normal + neighbour).Normalized() : normal;
}

// The corners go around the quad, and both triangles keep that direction.
void AddQuad(std::vector<std::uint16_t>& triangles, std::size_t a, std::size_t b, std::size_t c,
             std::size_t d) {
    for (const std::size_t i : {a, b, c, a, c, d}) triangles.push_back(std::uint16_t(i));
}

// Ear clipping of a counter-clockwise outline, into clockwise triangles that fit its blend shape as well.
std::vector<std::uint16_t> Triangulate(std::span<const Vec2> outline, std::span<const Vec2> blended) {
    // The corners still to be cut, as indices into both outlines, which must have the same number
    // of points. Each pass cuts one off, so n points give n - 2 triangles.
    std::vector<std::uint16_t> rest(outline.size()), triangles;
    std::iota(rest.begin(), rest.end(), 0);
    while (rest.size() >= 3) {
        const std::size_t count = rest.size();
        const auto corners = [&](std::size_t i) {
            // Next before last, which turns the counter-clockwise outline into a clockwise
            // triangle.
            return std::array{rest[(i + 1) % count], rest[i], rest[(i + count - 1) % count]};
        };
        const auto isEar = [&](std::span<const Vec2> points, std::size_t i) {
            const auto [next, own, last] = corners(i);
            const Vec2 a = points[last], b = points[own], c = points[next];
            // An ear does not bend inwards, though it may be straight within a tiny tolerance, and
            // holds no other remaining point. Points at the same place as one of its corners do
            // not count, so a doubled point blocks nothing; one exactly on the cut from c to a
            // does.
            return Cross(b - a, c - b) > -1e-7f && std::ranges::none_of(rest, [&](std::uint16_t other) {
                       const Vec2 p = points[other];
                       return !(p == a) && !(p == b) && !(p == c) && Cross(b - a, p - a) > 0 &&
                              Cross(c - b, p - b) > 0 && Cross(a - c, p - c) >= 0;
                   });
        };
        // The smallest ear first, so that no long slivers span what the blend shape bends.
        std::size_t ear = 0;
        // An ear in both shapes scores 2, one in the outline alone 1; among equals the shorter cut
        // wins, as -1 is more than -3. Where no corner passes, corner 0 is cut, so the loop still
        // ends.
        std::pair best(0, 0.0f);
        for (std::size_t i = 0; i < count; ++i) {
            if (!isEar(outline, i)) continue;
            const std::pair merit(1 + isEar(blended, i),
                                  -Distance(outline[corners(i)[0]], outline[corners(i)[2]]));
            if (merit > best) best = merit, ear = i;
        }
        for (const std::uint16_t corner : corners(ear)) triangles.push_back(corner);
        rest.erase(rest.begin() + std::ptrdiff_t(ear));
    }
    return triangles;
}
} // namespace

std::vector<Vec2> Mesh::Rounded(std::span<const Vec2> outline, float reach, bool closed) {
    std::vector<Vec2> rounded;
    // A reach of 0.2 gives 4 steps and thus 5 points a corner, a reach of 1 gives 12 steps and 13
    // points. The number depends on the reach alone, never on the shape, so an outline and its
    // blend shape still match point for point after rounding.
    const int steps = int(std::clamp(reach * 20, 4.0f, 12.0f));
    const std::size_t count = outline.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 corner = outline[i];
        if (reach <= 0 || (!closed && (i == 0 || i + 1 == count))) {
            rounded.push_back(corner);
            continue;
        }
        const auto towards = [&](Vec2 other) {
            // At most 48 percent of the edge, so the curves from its two ends never meet and a
            // short straight piece stays between them.
            return MoveTowards(corner, other, std::min(reach, Distance(corner, other) * 0.48f));
        };
        const Vec2 from = towards(outline[(i + count - 1) % count]), to = towards(outline[(i + 1) % count]);
        for (int step = 0; step <= steps; ++step) {
            const float t = float(step) / float(steps);
            // A quadratic Bézier curve pulled towards the corner: its middle is a quarter from,
            // half corner and a quarter to.
            rounded.push_back(Lerp(Lerp(from, corner, t), Lerp(corner, to, t), t));
        }
    }
    return rounded;
}

Mesh Mesh::Lathe(std::vector<Vec2> outline) {
    if (outline.size() < 2) return Mesh({}, {});
    // From the bottom up, the right of each edge is the outside, which the normals and the order
    // of the triangles rely on.
    if (outline.front().y > outline.back().y) std::ranges::reverse(outline);
    const auto [bottom, top] = std::ranges::minmax(outline, {}, &Vec2::y);
    const float height = std::max(top.y - bottom.y, 1e-6f);
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> triangles;
    constexpr std::size_t around = 32;
    const std::size_t edges = outline.size() - 1;
    for (std::size_t edge = 0; edge < edges; ++edge) {
        const std::size_t low = vertices.size(), high = low + around + 1;
        for (const bool isEnd : {false, true}) {
            // The first and the last edge have no neighbour at their outer ends and take
            // themselves, which leaves their normals unchanged.
            const std::size_t neighbour = isEnd ? std::min(edge + 1, edges - 1) : edge - (edge > 0);
            const Vec2 at = outline[edge + isEnd];
            const Vec2 normal = Smoothed(EdgeNormal(outline, edge), EdgeNormal(outline, neighbour));
            // Every edge gets two rings of its own, so that a sharp corner can have two normals.
            // The 33rd vertex repeats the first with texture coordinate 1, to end the picture
            // there.
            for (std::size_t i = 0; i <= around; ++i) {
                const float part = float(i) / around;
                const Vec3 out(-std::sin(part * 2 * PI), 0, std::cos(part * 2 * PI));
                vertices.push_back({out * at.x + Vec3(0, at.y),
                                    out * normal.x + Vec3(0, normal.y),
                                    {part, (top.y - at.y) / height}});
            }
        }
        for (std::size_t i = 0; i < around; ++i)
            AddQuad(triangles, low + i, high + i, high + i + 1, low + i + 1);
    }
    // Only an outline with both ends exactly on the axis hides its inside; otherwise one can look
    // in, and both sides are drawn.
    const bool isClosed = outline.front().x == 0 && outline.back().x == 0;
    return Mesh(std::move(vertices), std::move(triangles), isClosed ? Sides::Outer : Sides::Both);
}

Mesh Mesh::Extrusion(std::vector<Vec2> outline, float depth, std::vector<Vec2> blended) {
    const std::size_t count = outline.size();
    if (count < 3) return Mesh({}, {});
    // Without a match for every point nothing blends: the offsets all become 0.
    if (blended.size() != count) blended = outline;
    float area = 0;
    // Twice the signed area, negative when the outline runs clockwise: (0, 0), (0, 1), (1, 1), (1,
    // 0) gives -2. Both outlines are then reversed together, so their points stay paired.
    for (std::size_t i = 0; i < count; ++i) area += Cross(outline[i], outline[(i + 1) % count]);
    if (area < 0) {
        std::ranges::reverse(outline);
        std::ranges::reverse(blended);
    }
    Bounds bounds = {outline[0], outline[0]};
    for (const Vec2 point : outline) bounds.Add(Vec3(point));

    std::vector<Vertex> vertices;
    const auto add = [&](std::size_t i, float side, Vec3 normal) {
        const Vec2 at = outline[i];
        const Vec2 place(InverseLerp(bounds.min.x, bounds.max.x, at.x),
                         InverseLerp(bounds.max.y, bounds.min.y, at.y));
        // The blend is an offset from the vertex, not a place.
        vertices.push_back({{at, side * depth / 2}, normal, place, blended[i] - at});
    };
    std::vector<std::uint16_t> triangles = Triangulate(outline, blended);
    // The front comes first, so that the indices from Triangulate fit it unchanged.
    for (std::size_t i = 0; i < count; ++i) add(i, -1, {0, 0, -1});
    if (depth <= 0) return Mesh(std::move(vertices), std::move(triangles));

    for (std::size_t i = 0; i < count; ++i) add(i, 1, {0, 0, 1});
    // Read backwards and moved on by count, the triangles of the front become those of the back,
    // which has to be clockwise from the other side. The index only falls, so it never reaches the
    // new entries.
    for (std::size_t i = triangles.size(); i-- > 0;) triangles.push_back(std::uint16_t(triangles[i] + count));
    for (std::size_t edge = 0; edge < count; ++edge) {
        const std::size_t first = vertices.size(), next = (edge + 1) % count;
        const Vec2 normal = EdgeNormal(outline, edge);
        // Four vertices an edge: both ends at the front, then both at the back, hence the order 0,
        // 1, 3, 2 around the quad. With the two faces that makes 6 vertices for each outline
        // point.
        for (const float side : {-1.0f, 1.0f}) {
            add(edge, side, Smoothed(normal, EdgeNormal(outline, (edge + count - 1) % count)));
            add(next, side, Smoothed(normal, EdgeNormal(outline, next)));
        }
        AddQuad(triangles, first, first + 1, first + 3, first + 2);
    }
    return Mesh(std::move(vertices), std::move(triangles), Sides::Outer);
}
