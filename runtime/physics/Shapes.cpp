/*
 * Answers how Box2D shapes lie to each other: whether they overlap, where they touch, and where a
 * moving one first hits. Overlap, WhereTheyMeet and CastAt all measure with b2Distance, called
 * through Apart on proxies from TrueShape, so the skin does not count in their distances.
 * WhereTheyMeet then asks Box2D's contact routines for a better point and normal. Nothing is kept
 * between calls, and null entries in a list of shapes are passed over.
 */
#include "runtime/physics/Shapes.h"

#include <limits>
#include <utility>

b2DistanceProxy TrueShape(const b2Fixture& shape) {
    b2DistanceProxy proxy;
    proxy.Set(shape.GetShape(), 0);
    // A circle's radius is its real extent and has to stay; for the other shapes it is only skin.
    if (shape.GetType() != b2Shape::e_circle) proxy.m_radius = 0;
    return proxy;
}

static b2AABB BoxOf(const b2Fixture& shape) {
    b2AABB box;
    shape.GetShape()->ComputeAABB(&box, shape.GetBody()->GetTransform(), 0);
    return box;
}

b2AABB BoxOf(const Shapes& shapes, const b2Body& host) {
    b2AABB all = {host.GetPosition(), host.GetPosition()};
    bool isFirst = true;
    for (const b2Fixture* shape : shapes) {
        if (!shape) continue;
        // The first shape replaces the body's position, which would otherwise stretch the box to a
        // place that may lie outside all shapes. Combining that shape with itself afterwards
        // changes nothing.
        if (std::exchange(isFirst, false)) all = BoxOf(*shape);
        all.Combine(BoxOf(*shape));
    }
    return all;
}

static b2DistanceOutput Apart(const b2DistanceInput& input) {
    b2SimplexCache cache;
    // Tells b2Distance that there is no earlier result to start from, so the rest of the cache may
    // stay unset.
    cache.count = 0;
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    return output;
}

static b2DistanceOutput Apart(const b2Fixture& a, const b2Fixture& b) {
    return Apart(
        {TrueShape(a), TrueShape(b), a.GetBody()->GetTransform(), b.GetBody()->GetTransform(), true});
}

// Compares the cheap boxes first and measures only pairs whose boxes meet. Shapes that merely
// touch count as overlapping, since their distance is 0 as well; an empty list overlaps nothing.
bool Overlap(const Shapes& ours, const Shapes& theirs) {
    for (const b2Fixture* a : ours) {
        if (!a) continue;
        const b2AABB box = BoxOf(*a);
        for (const b2Fixture* b : theirs)
            if (b && b2TestOverlap(box, BoxOf(*b)) && Apart(*a, *b).distance < 1e-6f) return true;
    }
    return false;
}

// The contact points of two shapes, as the solver would see them; none for two lines.
static b2Manifold Manifold(const b2Fixture& a, const b2Fixture& b) {
    // The casts below hold only if the Rank of `a` is not above that of `b`: with a circle as `a`,
    // for example, `b` is taken for a circle unasked.
    const b2Transform &atA = a.GetBody()->GetTransform(), &atB = b.GetBody()->GetTransform();
    const auto edge = [](const b2Fixture& of) { return static_cast<const b2EdgeShape*>(of.GetShape()); };
    const auto polygon = [](const b2Fixture& of) {
        return static_cast<const b2PolygonShape*>(of.GetShape());
    };
    const auto circle = [](const b2Fixture& of) { return static_cast<const b2CircleShape*>(of.GetShape()); };
    b2Manifold manifold;
    // For two lines none of the routines below is called, and the caller reads this 0.
    manifold.pointCount = 0;
    const bool isRound = b.GetType() == b2Shape::e_circle;
    if (a.GetType() == b2Shape::e_circle)
        b2CollideCircles(&manifold, circle(a), atA, circle(b), atB);
    else if (a.GetType() == b2Shape::e_polygon && isRound)
        b2CollidePolygonAndCircle(&manifold, polygon(a), atA, circle(b), atB);
    else if (a.GetType() == b2Shape::e_polygon)
        b2CollidePolygons(&manifold, polygon(a), atA, polygon(b), atB);
    else if (isRound)
        b2CollideEdgeAndCircle(&manifold, edge(a), atA, circle(b), atB);
    else if (b.GetType() == b2Shape::e_polygon)
        b2CollideEdgeAndPolygon(&manifold, edge(a), atA, polygon(b), atB);
    return manifold;
}

// Lines first, then polygons, then circles: the order in which the solver compares two shapes.
static int Rank(const b2Fixture& shape) {
    return shape.GetType() == b2Shape::e_edge ? 0 : shape.GetType() == b2Shape::e_polygon ? 1 : 2;
}

Meeting WhereTheyMeet(const Shapes& ours, const Shapes& theirs) {
    Meeting meeting;
    float nearest = std::numeric_limits<float>::infinity();
    for (const b2Fixture* own : ours)
        for (const b2Fixture* other : theirs) {
            if (!own || !other) continue;
            const b2DistanceOutput apart = Apart(*own, *other);
            // At equal distance the earlier pair stays. Overlapping pairs all measure 0, so the
            // first of them decides.
            if (apart.distance >= nearest) continue;
            nearest = apart.distance;
            // Stands if the pair has no contact points: the middle of the gap. With our nearest
            // point at (0, 2) and theirs at (0, 0), that is (0, 1) with the normal (0, 1).
            meeting.point = FromSolver(0.5f * (apart.pointA + apart.pointB));
            meeting.normal = FromSolver(apart.pointA - apart.pointB).Normalized();

            const bool isSwapped = Rank(*own) > Rank(*other);
            const b2Fixture &first = isSwapped ? *other : *own, &second = isSwapped ? *own : *other;
            const b2Manifold manifold = Manifold(first, second);
            if (manifold.pointCount == 0) continue;
            b2WorldManifold world;
            // These are the solver's own radii, skin included, as the manifold was computed with
            // them.
            world.Initialize(&manifold, first.GetBody()->GetTransform(), first.GetShape()->m_radius,
                             second.GetBody()->GetTransform(), second.GetShape()->m_radius);
            meeting.point = FromSolver(world.points[0]);
            // Box2D's normal points from the first shape to the second. Unswapped, that is from
            // ours to theirs and must be turned round; swapped, it already fits.
            meeting.normal = FromSolver(isSwapped ? world.normal : -world.normal);
        }
    return meeting;
}

// Where two shapes just touch. Asked with their radii, the solver would give the middle between their cores.
static Vec2 SurfacePoint(b2DistanceInput input, b2Vec2 normal) {
    // Without radii, pointA lies on the core. For a circle of radius 2 that is the centre, which
    // then moves 2 along the normal; with a radius of 0 the point stays.
    input.useRadii = false;
    return FromSolver(Apart(input).pointA + input.proxyA.m_radius * normal);
}

// Conservative advancement: moves on by the distance that is surely free, until there is none left.
std::optional<CastHit> CastAt(const b2Fixture& shape, const b2DistanceProxy& moving, b2Transform start,
                              b2Vec2 direction, float length) {
    constexpr float touching = 1e-4f;
    b2DistanceInput input = {TrueShape(shape), moving, shape.GetBody()->GetTransform(), start, true};
    float way = 0;
    b2Vec2 normal = -direction;
    for (int round = 0; round < 50; ++round) {
        input.transformB.p = start.p + way * direction;
        const b2DistanceOutput output = Apart(input);
        // The start is judged more strictly: a shape that begins 0.00005 away and leaves is no
        // hit, though later such a gap counts as touching. The normal is the one of the round
        // before, because points that coincide give none.
        if (output.distance < (round == 0 ? 1e-6f : touching))
            return CastHit{
                {round == 0 ? FromSolver(output.pointA) : SurfacePoint(input, normal), FromSolver(normal)},
                way};
        normal = (1 / output.distance) * (output.pointB - output.pointA);
        // How much of each unit of way closes the gap. At 0 or less the shape slides past or moves
        // off and, both being convex, can't hit later.
        const float approach = -b2Dot(normal, direction);
        if (approach <= 0) return {};
        // With a gap of 2 and an approach of 0.5 the way grows by 4. That just reaches the plane
        // through the nearest point across the normal, so nothing is jumped over.
        way += output.distance / approach;
        if (way > length) return {};
    }
    // A gap still open after all rounds counts as a miss.
    return {};
}

std::optional<CastHit> WhereTheyMetOnTheWay(const Shapes& ours, Vec2 way, const Shapes& theirs) {
    std::optional<CastHit> first;
    for (const b2Fixture* own : ours)
        for (const b2Fixture* other : theirs) {
            if (!own || !other) continue;
            b2Transform start = own->GetBody()->GetTransform();
            // Back to where our shape came from, but with the rotation it has now.
            start.p -= ToSolver(way);
            const auto hit = CastAt(*other, TrueShape(*own), start, ToSolver(way.Normalized()), way.Length());
            // A distance of 0 means that the pair already overlapped at the start, which is no
            // meeting on the way.
            if (hit && hit->distance > 0 && (!first || hit->distance < first->distance)) first = hit;
        }
    return first;
}
