/*
 * Turns a few points into a closed line and lays out along it whatever belongs to the track. Road
 * measures the line once, when it is first asked for, and keeps points, directions and lengths
 * under the same index. At turns a part of a lap into a place by these lengths, so equal parts are
 * equal distances. AlongRoad and OnRoad find their road through Road::Of when they are created and
 * shape or place their object by it.
 */
#include "games/party_two/racing/Road.h"

namespace Ostrevan::Brisolas::Racing {

// Measure takes the first point of the line to close it, so there has to be one.
DESCRIBE(Road, Component) { NOT_EMPTY(points); }
DESCRIBE(AlongRoad, Component) { FIELDS(from, to, aside, bulge, width, closed); }
DESCRIBE(OnRoad, Component) { FIELDS(lap, aside); }

// ---- The line ----

static constexpr int STEPS_BETWEEN_POINTS = 24;
// The greatest distance between neighbouring points, measured along the middle of the road.
static constexpr float STEP_ALONG = 0.035f;

// A curve through b and c that knows where it comes from and where it goes.
static Vec2 Between(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    // A Catmull-Rom spline: t = 0 gives b and t = 1 gives c. The direction at b follows c - a, so
    // neighbouring pieces join without a kink.
    return 0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * (t * t) +
                   (3 * b - a - 3 * c + d) * (t * t * t));
}

// Only appends, so it may run just once; callers check that line_ is empty.
void Road::Measure() {
    const std::size_t count = points.size();
    for (std::size_t i = 0; i < count; ++i)
        for (int step = 0; step < STEPS_BETWEEN_POINTS; ++step)
            line_.push_back(Between(points[(i + count - 1) % count], points[i], points[(i + 1) % count],
                                    points[(i + 2) % count], float(step) / STEPS_BETWEEN_POINTS));
    // The first point again at the end, so that the last piece closes the lap: 4 points give 96
    // places and this one. The directions skip the copy when they look back, and both ends get the
    // same one.
    line_.push_back(line_.front());
    for (std::size_t i = 0, last = line_.size() - 1; i <= last; ++i)
        ahead_.push_back((line_[i % last + 1] - line_[(i + last - 1) % last]).Normalized());
    float length = 0;
    for (std::size_t i = 0; i < line_.size(); ++i) {
        if (i > 0) length += Distance(line_[i - 1], line_[i]);
        lengths_.push_back(length);
    }
}

float Road::Length() {
    if (line_.empty()) Measure();
    return lengths_.back();
}

Road::Place Road::At(float lap) {
    // Length comes first, since it does the measuring. Laps go round: 1.25 and -0.75 both give
    // 0.25.
    const float way = (lap - std::floor(lap)) * Length();
    // The search leaves out both ends, so i - 1 and i are valid even where rounding makes way the
    // full length.
    const auto next = std::upper_bound(lengths_.begin() + 1, lengths_.end() - 1, way);
    const std::size_t i = std::size_t(next - lengths_.begin());
    const float part = (way - lengths_[i - 1]) / std::max(lengths_[i] - lengths_[i - 1], 1e-6f);
    return {Lerp(line_[i - 1], line_[i], part), Lerp(ahead_[i - 1], ahead_[i], part).Normalized()};
}

float Road::DistanceTo(Vec2 point) {
    if (line_.empty()) Measure();
    float least = Distance(line_[0], point);
    // Measured to the points of the line, not to the pieces between them, so it can come out
    // slightly too long.
    for (const Vec2 at : line_) least = std::min(least, Distance(at, point));
    return least;
}

Road& Road::Of(const Object& object) {
    if (Road* road = object.GetInParents<Road>(Include::Inactive)) return *road;
    throw std::logic_error(object.Path() + " belongs to no road");
}

// ---- What follows it ----

std::vector<Vec2> AlongRoad::Points(float distance) const {
    Road& road = Road::Of(object);
    // A stretch may pass the first point: from 0.9 to 0.1 is 0.2 of a lap. Equal ends mean a whole
    // one.
    const float stretch = to > from ? to - from : to - from + 1;
    const int steps = std::max(1, int(std::ceil(stretch * road.Length() / STEP_ALONG)));
    std::vector<Vec2> points;
    for (int i = 0; i <= steps; ++i) {
        const float lap = from + stretch * float(i) / float(steps);
        // The lap may have gone past 1 here, and the curve is not asked beyond a single lap.
        const float more = bulge.At(lap - std::floor(lap));
        // The bulge leads away from the middle on either side: with 0.2 more, 0.5 becomes 0.7 and
        // -0.5 becomes -0.7.
        const Vec2 point = road.At(lap).Aside(distance + (distance < 0 ? -more : more));
        // Inside tight bends and where the road meets itself there is no room for it.
        if (road.DistanceTo(point) > std::abs(distance) - 0.01f) points.push_back(point);
    }
    return points;
}

// What a line through them needs: where the road is nearly straight, few. Nobody sees a tenth of a pixel.
static std::vector<Vec2> Corners(const std::vector<Vec2>& points) {
    constexpr float TOLERANCE = 0.0005f;
    std::vector<Vec2> corners;
    for (std::size_t from = 0, to; from < points.size(); from = to) {
        corners.push_back(points[from]);
        const auto isStraight = [&](std::size_t end) {
            const Vec2 across = (points[end] - points[from]).Normalized().Perpendicular();
            return std::all_of(points.begin() + long(from), points.begin() + long(end), [&](Vec2 point) {
                return std::abs(Dot(point - points[from], across)) < TOLERANCE;
            });
        };
        // Reaches as far as all points skipped stay close to the straight line. The next corner
        // starts where it stopped, so the first and the last point are always kept.
        to = from + 1;
        while (to + 1 < points.size() && isStraight(to + 1)) ++to;
    }
    return corners;
}

void AlongRoad::OnCreated() {
    const std::vector<Vec2> points = Points(aside);
    const bool goesRound = closed || to - from == 1;
    for (const auto& component : object.Components()) {
        if (auto* line = dynamic_cast<LineRenderer*>(component.get())) {
            // Where the width changes along the way, it does so from point to point.
            const std::vector<Vec2> shown = line->widths.IsEmpty() ? Corners(points) : points;
            line->points.assign(shown.begin(), shown.end());
            line->closed = goesRound;
        } else if (auto* edge = dynamic_cast<EdgeCollider*>(component.get())) {
            edge->points = points;
            if (goesRound) edge->points.push_back(points.front());
        } else if (auto* polygon = dynamic_cast<PolygonCollider*>(component.get())) {
            // Forward along one edge and back along the other, so the outline does not cross
            // itself. With aside 1 and width 0.4 these lie at 0.8 and 1.2.
            polygon->points = Points(aside - width / 2);
            const std::vector<Vec2> back = Points(aside + width / 2);
            polygon->points.insert(polygon->points.end(), back.rbegin(), back.rend());
        }
    }
}

void OnRoad::OnCreated() {
    const Road::Place place = Road::Of(object).At(lap);
    object.SetLocalPosition(place.Aside(aside));
    object.SetLocalEuler({0, 0, SignedAngle({0, 1}, place.ahead)});
}

} // namespace Ostrevan::Brisolas::Racing
