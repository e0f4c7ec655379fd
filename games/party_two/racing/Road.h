// The course of a road: a few points, joined by a smooth line that closes. All that belongs to a track is
// placed by it, so that a new track is a new list of points:
//
//   Road: {points: [[-2, -2], [-2, 2], [0, 2.6], [2, 0]]}
//   children:
//   - {object: Asphalt, AlongRoad: {}, LineRenderer: {width: 0.9, color: '#4A5468'}}
//   - {object: Fence, AlongRoad: {aside: 0.5}, EdgeCollider: {}, LineRenderer: {dash: 0.3, gap: 0.1}}
//   - {object: Start, OnRoad: {lap: 0.95, aside: -0.2}}
//
// Places along it are parts of a lap, from 0 at the first point to 1; they go round. `aside` is to the right
// of whoever drives.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Racing {

class Road : public Component {
public:
    std::vector<Vec2> points;

    struct Place {
        Vec2 at, ahead; // where, and the direction of driving
        Vec2 Aside(float distance) const { return at - ahead.Perpendicular() * distance; }
    };
    Place At(float lap);
    float Length();
    float DistanceTo(Vec2 point); // from its middle

    // The road that an object belongs to.
    static Road& Of(const Object& object);

private:
    void Measure();

    std::vector<Vec2> line_;     // close together
    std::vector<Vec2> ahead_;    // the direction of driving at each of them
    std::vector<float> lengths_; // from the first point to each of them
};

// Gives the lines, edges and polygons on its object the shape of a stretch of the road.
class AlongRoad : public Component {
public:
    float from = 0, to = 1;
    float aside = 0;
    Curve bulge;         // how much farther aside, by the part of a lap
    float width = 0;     // of a polygon
    bool closed = false; // its ends are joined by a straight line

    void OnCreated() override;

private:
    std::vector<Vec2> Points(float aside) const;
};

// Places its object at the road, with the upper side ahead.
class OnRoad : public Component {
public:
    float lap = 0, aside = 0;

    void OnCreated() override;
};

} // namespace Ostrevan::Brisolas::Racing
