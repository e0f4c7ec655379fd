// Narrow phase: whether and where Box2D shapes overlap. It works that out for solid shapes of which one is
// dynamic; this does for all others. Only the files of this folder include this.
#pragma once

#include "runtime/math/Vector.h"

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <optional>
#include <vector>

inline b2Vec2 ToSolver(Vec2 v) { return {v.x, v.y}; }
inline Vec2 FromSolver(b2Vec2 v) { return {v.x, v.y}; }

// Those of a collider; none in the place of one that is too small.
using Shapes = std::vector<b2Fixture*>;

// Without the thin skin that the solver puts around polygons and lines.
b2DistanceProxy TrueShape(const b2Fixture& shape);
// Around all shapes, or the place of their body if there are none.
b2AABB BoxOf(const Shapes& shapes, const b2Body& host);
bool Overlap(const Shapes& ours, const Shapes& theirs);

// The first contact point, and the normal from theirs to ours: of length 1, or zero where none
// can be told.
struct Meeting {
    Vec2 point, normal;
};
Meeting WhereTheyMeet(const Shapes& ours, const Shapes& theirs);

// Where something that moves along a straight line, without turning, first touches a shape; at distance 0 if
// it starts on it.
struct CastHit : Meeting {
    float distance = 0;
};
std::optional<CastHit> CastAt(const b2Fixture& shape, const b2DistanceProxy& moving, b2Transform start,
                              b2Vec2 direction, float length);
// The same for our shapes, which have come `way` to where they are, starting clear of theirs.
std::optional<CastHit> WhereTheyMetOnTheWay(const Shapes& ours, Vec2 way, const Shapes& theirs);
