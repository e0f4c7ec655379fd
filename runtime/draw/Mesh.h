// A triangle mesh for dice, arrows and balls.
#pragma once

#include "runtime/draw/Texture.h"

#include <span>
#include <vector>

class Mesh {
public:
    struct Vertex {
        Vec3 position, normal;
        Vec2 place;       // texture coordinates (UV), y downwards
        Vec3 blend;       // how far the blend shape moves it
        float curved = 1; // 0 on flat faces, which have no gloss; the mesh works it out
    };
    // Of a closed mesh whose triangles are clockwise from outside, the back faces are culled.
    enum class Sides { Both, Outer };

    Mesh(std::vector<Vertex> vertices, std::vector<std::uint16_t> triangles, Sides sides = Sides::Both);

    // A box with rounded edges. Each of its six sides shows one cell of a texture of 3 by 2: front, right,
    // back above left, top, bottom.
    static Mesh Box(Vec3 size, float radius = 0);
    static Mesh Ball(float radius);
    // Stands along y; different radii make a cone.
    static Mesh Cylinder(float bottomRadius, float topRadius, float height);
    // One upright sheet, seen from both sides.
    static Mesh Sheet(Vec2 size);
    // An outline of [radius, y] turned about the y axis; it is closed where it ends at radius 0. A texture
    // goes once around it and from its top to its bottom.
    static Mesh Lathe(std::vector<Vec2> outline);
    // An outline without holes, pulled along z to both sides. A texture lies over its bounds. `blended` is
    // the outline of its blend shape, point for point.
    static Mesh Extrusion(std::vector<Vec2> outline, float depth, std::vector<Vec2> blended = {});
    // An outline whose corners are curves, which begin `reach` before them, or at most halfway.
    static std::vector<Vec2> Rounded(std::span<const Vec2> outline, float reach, bool closed);

    // Level of detail: itself, or a coarser mesh that looks the same at this size.
    Mesh& Detail(float pixelsPerUnit);

    // Its bounding box.
    Vec3 Min() const { return min_; }
    Vec3 Max() const { return max_; }

private:
    friend class Painter;
    // `bend` is the number of steps around half an edge.
    static Mesh Box(Vec3 size, float radius, int bend);

    std::vector<Vertex> vertices_;
    std::vector<std::uint16_t> triangles_;
    Sides sides_;
    Vec3 min_, max_;
    std::unique_ptr<Mesh> coarser_;
    float coarserBelow_ = 0; // pixels a unit
    GlHandle array_, vertexBuffer_, triangleBuffer_;
};
