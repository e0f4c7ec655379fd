// A triangle mesh for dice, arrows and balls.
#pragma once

#include "runtime/draw/Texture.h"

#include <vector>

class Mesh {
public:
    struct Vertex {
        Vec3 position, normal;
        Vec2 place; // texture coordinates (UV), y downwards
    };

    Mesh(std::vector<Vertex> vertices, std::vector<std::uint16_t> triangles);

    // A box with rounded edges. Each of its six sides shows one cell of a texture of 3 by 2: front, right,
    // back above left, top, bottom.
    static Mesh Box(Vec3 size, float radius = 0);
    static Mesh Ball(float radius);
    // Stands along y; different radii make a cone.
    static Mesh Cylinder(float bottomRadius, float topRadius, float height);
    // One upright sheet, seen from both sides.
    static Mesh Sheet(Vec2 size);

    const std::vector<Vertex>& Vertices() const { return vertices_; }
    const std::vector<std::uint16_t>& Triangles() const { return triangles_; }
    // Its bounding box.
    Vec3 Min() const { return min_; }
    Vec3 Max() const { return max_; }

private:
    friend class Painter;
    std::vector<Vertex> vertices_;
    std::vector<std::uint16_t> triangles_;
    Vec3 min_, max_;
    GlHandle array_, vertexBuffer_, triangleBuffer_;
};
