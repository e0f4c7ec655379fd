/*
 * Builds the basic solids as lists of vertices and triangles and readies every mesh for drawing.
 * Each builder here ends in the constructor, which measures the bounds and marks flat faces, so
 * the lists must be complete by then. Closed solids list their triangles clockwise from outside,
 * because their back faces are culled. A rounded box also owns a chain of coarser boxes, which
 * Detail follows for small sizes on screen.
 */
#include "runtime/draw/Mesh.h"

#include "runtime/math/Bounds.h"

#include <stdexcept>

Mesh::Mesh(std::vector<Vertex> vertices, std::vector<std::uint16_t> triangles, Sides sides)
    : vertices_(std::move(vertices)),
      triangles_(std::move(triangles)),
      sides_(sides) {
    // Triangles hold 16-bit indices, so 65535 is the last vertex they can name.
    if (vertices_.size() > 0x10000) throw std::length_error("A mesh has more than 65536 vertices");
    if (vertices_.empty()) return;
    Bounds bounds = {vertices_[0].position, vertices_[0].position};
    for (const Vertex& v : vertices_) {
        bounds.Add(v.position);
        // The bounds take in the blend shape at full weight too. Any weight between lies on the
        // straight way from one to the other and so stays inside.
        bounds.Add(v.position + v.blend);
    }
    min_ = bounds.min;
    max_ = bounds.max;
    // A flat face would catch the highlight all at once and be washed out by it.
    for (std::size_t i = 0; i + 2 < triangles_.size(); i += 3) {
        Vertex &a = vertices_[triangles_[i]], &b = vertices_[triangles_[i + 1]],
               &c = vertices_[triangles_[i + 2]];
        // The normals must be exactly equal. The mark belongs to the vertices, so a curved
        // triangle that shares one of them loses gloss there as well; builders give flat and
        // curved parts their own vertices where that matters.
        if (a.normal == b.normal && a.normal == c.normal) a.curved = b.curved = c.curved = 0;
    }
}

Mesh& Mesh::Detail(float pixelsPerUnit) {
    // Without a coarser mesh the limit stays 0, which no size is below, so coarser_ is only
    // followed where it was set together with its limit.
    return pixelsPerUnit < coarserBelow_ ? coarser_->Detail(pixelsPerUnit) : *this;
}

Mesh Mesh::Box(Vec3 size, float radius) { return Box(size, radius, 4); }

// Each side is a grid that bends around the edges: an inner box, and everywhere `radius` on top of it.
Mesh Mesh::Box(Vec3 size, float radius, int bend) {
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> triangles;
    const Vec3 half = size / 2;
    // No more than half the shortest side, or the inner box would turn inside out.
    radius = std::min({radius, half.x, half.y, half.z});
    // With a bend of 4 that is 9 steps: 4 around each of the two edges and one across the flat
    // middle.
    const int steps = radius > 0 ? 2 * bend + 1 : 1;
    // Outward, right and up of the six sides.
    constexpr Vec3 sides[6][3] = {{{0, 0, -1}, {1, 0, 0}, {0, 1, 0}}, {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},
                                  {{0, 0, 1}, {-1, 0, 0}, {0, 1, 0}}, {{-1, 0, 0}, {0, 0, -1}, {0, 1, 0}},
                                  {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},  {{0, -1, 0}, {1, 0, 0}, {0, 0, -1}}};
    for (int side = 0; side < 6; ++side) {
        const auto [out, right, up] = sides[side];
        const int first = int(vertices.size());
        // Where a grid line lies on the inner box, and how far the surface leans there.
        const auto line = [&](int i) -> Vec2 {
            if (radius <= 0) return {i == 0 ? -1.0f : 1.0f, 0};
            if (i <= bend) return {-1, -1 + float(i) / float(bend)};
            return {1, float(i - bend - 1) / float(bend)};
        };
        for (int row = 0; row <= steps; ++row)
            for (int column = 0; column <= steps; ++column) {
                const Vec2 u = line(column), v = line(row);
                const float lean = PI / 4;
                const Vec3 normal =
                    (out + right * std::tan(u.y * lean) + up * std::tan(v.y * lean)).Normalized();
                // The product is taken axis by axis. A box of size 1 with radius 0.1 has an inner
                // box reaching to 0.4, and its flat face comes out at 0.4 + 0.1 = 0.5.
                const Vec3 inner = (half - Vec3(radius, radius, radius)) * (out + right * u.x + up * v.x);
                const Vec3 at = inner + normal * radius;
                const float across = 2 * std::abs(Dot(half, right)), high = 2 * std::abs(Dot(half, up));
                const Vec2 cell(0.5f + Dot(at, right) / across, 0.5f - Dot(at, up) / high);
                // Side 4, the top, has column 4 % 3 = 1 and row 4 / 3 = 1, the middle of the lower
                // row.
                vertices.push_back(
                    {at, normal, {(float(side % 3) + cell.x) / 3, (float(side / 3) + cell.y) / 2}});
            }
        for (int row = 0; row < steps; ++row)
            for (int column = 0; column < steps; ++column) {
                const int a = first + row * (steps + 1) + column, b = a + steps + 1;
                for (const int i : {a, b, b + 1, a, b + 1, a + 1}) triangles.push_back(std::uint16_t(i));
            }
    }
    Mesh box(std::move(vertices), std::move(triangles), Sides::Outer);
    if (radius > 0 && bend > 1) {
        // Halves the bend from 4 to 2 to 1, where the chain ends.
        box.coarser_ = std::make_unique<Mesh>(Box(size, radius, bend / 2));
        // As long as its chords stay near the arc; small boxes are many, and may be a little rougher.
        const float pixelsOff = bend > 2 ? 0.25f : 1;
        // The coarser mesh takes steps of twice the angle, and a chord strays from its arc by
        // radius * (1 - cos(half a step)). For radius 0.1 and a bend of 4 that is 0.0019 units,
        // which stay under a quarter of a pixel below about 130 pixels a unit.
        box.coarserBelow_ = pixelsOff / (radius * (1 - std::cos(PI / 4 / float(bend))));
    }
    return box;
}

Mesh Mesh::Ball(float radius) {
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> triangles;
    constexpr int around = 40, down = 20;
    // The last column lies on the first but has 1 instead of 0 as its texture coordinate; sharing
    // the vertices would squeeze the whole picture backwards into the last strip.
    for (int row = 0; row <= down; ++row)
        for (int column = 0; column <= around; ++column) {
            const Vec2 place(float(column) / around, float(row) / down);
            const float a = place.x * 2 * PI, b = place.y * PI;
            // Column 0 points along +z, so the middle of the picture faces -z, the front.
            const Vec3 normal(-std::sin(a) * std::sin(b), std::cos(b), std::cos(a) * std::sin(b));
            vertices.push_back({normal * radius, normal, place});
        }
    for (int row = 0; row < down; ++row)
        for (int column = 0; column < around; ++column) {
            const int a = row * (around + 1) + column, b = a + around + 1;
            for (const int i : {b, a, a + 1, b, a + 1, b + 1}) triangles.push_back(std::uint16_t(i));
        }
    return Mesh(std::move(vertices), std::move(triangles), Sides::Outer);
}

Mesh Mesh::Cylinder(float bottomRadius, float topRadius, float height) {
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> triangles;
    constexpr int around = 40;
    // How far the wall's normal tips upwards: 0 for a cylinder, more for a flatter cone. The least
    // height avoids a division by 0.
    const float slope = (bottomRadius - topRadius) / std::max(height, 1e-5f);
    const auto ring = [&](float y, float radius, bool flat, float up) {
        for (int i = 0; i <= around; ++i) {
            const float a = float(i) / around * 2 * PI;
            const Vec3 out(std::cos(a), 0, std::sin(a));
            const Vec3 normal = flat ? Vec3(0, up, 0) : (out + Vec3(0, slope, 0)).Normalized();
            const Vec2 place =
                flat ? Vec2(0.5f + out.x / 2, 0.5f - out.z / 2) : Vec2(float(i) / around, 0.5f - up / 2);
            vertices.push_back({out * radius + Vec3(0, y, 0), normal, place});
        }
    };
    // The triangles below count on this order: two rings of 41 for the wall, then the caps from 82
    // and 123. Caps need rings of their own because their normals point along y.
    ring(-height / 2, bottomRadius, false, -1);
    ring(height / 2, topRadius, false, 1);
    ring(-height / 2, bottomRadius, true, -1);
    ring(height / 2, topRadius, true, 1);
    for (int i = 0; i < around; ++i) {
        const int a = i, b = i + around + 1, bottom = 2 * (around + 1), top = 3 * (around + 1);
        for (const int k : {a, b, b + 1, a, b + 1, a + 1}) triangles.push_back(std::uint16_t(k));
        // The caps are fans around their first rim vertex, and the first slice would use that
        // vertex twice.
        if (i == 0) continue;
        for (const int k : {bottom, bottom + i, bottom + i + 1, top, top + i + 1, top + i})
            triangles.push_back(std::uint16_t(k));
    }
    return Mesh(std::move(vertices), std::move(triangles), Sides::Outer);
}

Mesh Mesh::Sheet(Vec2 size) {
    const Vec3 front(0, 0, -1);
    const Vec2 half = size / 2;
    return Mesh({{{-half.x, -half.y}, front, {0, 1}},
                 {{-half.x, half.y}, front, {0, 0}},
                 {{half.x, half.y}, front, {1, 0}},
                 {{half.x, -half.y}, front, {1, 1}}},
                {0, 1, 2, 0, 2, 3});
}
