/*
 * Turns points into strokes for the painter. Lines take their points as given; trails record steps
 * of the object's way late in the frame and drop them by age. Both get width and colour from one
 * shared method that goes by length along the stroke. Trail steps are kept in world space, and a
 * pause begins a new stretch, so no stroke crosses the gap.
 */
#include "runtime/draw/LineRenderer.h"

#include "runtime/draw/PaintTexture.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

DESCRIBE(StrokeRenderer, Renderer) { FIELDS(width, widths, colors, color, roundEnds); }
DESCRIBE(LineRenderer, StrokeRenderer) { FIELDS(points, inWorld, closed, dash, gap, amount); }
DESCRIBE(TrailRenderer, StrokeRenderer) {
    FIELDS(seconds, minDistance, emitting);
    OPERATIONS(Clear);
}

void StrokeRenderer::Dress(std::vector<LinePoint>& points) const {
    float length = 0, at = 0;
    // The whole length is needed first, as a place is a share of it: after segments of 1 and 3,
    // the middle point lies at 0.25. If all points coincide, the place is 0 and nothing is
    // divided.
    for (std::size_t i = 1; i < points.size(); ++i)
        length += Distance(points[i - 1].position, points[i].position);
    const Color tint = color * MaterialTint();
    for (std::size_t i = 0; i < points.size(); ++i) {
        if (i > 0) at += Distance(points[i - 1].position, points[i].position);
        const float place = length > 0 ? at / length : 0;
        points[i].width = width * (widths.IsEmpty() ? 1 : widths.At(place));
        points[i].color = colors.At(place) * tint;
    }
}

// ---- Lines ----

Bounds LineRenderer::PointBounds() const {
    if (points.empty()) return {};
    Bounds bounds = {points[0], points[0]};
    for (const Vec3 point : points) bounds.Add(point);
    const Vec3 half = Vec3(1, 1, 1) * (width / 2);
    return {bounds.min - half, bounds.max + half};
}

Bounds LineRenderer::LocalBounds() {
    return inWorld ? PointBounds().Through(object.ToWorld().Inverse()) : PointBounds();
}
Bounds LineRenderer::WorldBounds() {
    return inWorld ? PointBounds() : PointBounds().Through(object.ToWorld());
}

// With two segments of 2 and an amount of 0.75, `left` starts at 3; the first segment takes 2 and
// the second is cut at 1/2. `left` does not fall below 0, so a segment that gets cut is longer
// than 0 and can be divided by.
static void KeepBeginning(std::vector<LinePoint>& points, float amount) {
    float left = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        left += Distance(points[i - 1].position, points[i].position) * amount;
    for (std::size_t i = 1; i < points.size(); ++i) {
        const Vec3 from = points[i - 1].position;
        const float step = Distance(from, points[i].position);
        if (left < step) {
            points[i].position = Lerp(from, points[i].position, left / step);
            return points.resize(i + 1);
        }
        left -= step;
    }
}

void LineRenderer::Draw(Painter& painter, const Camera&) {
    if (amount <= 0) return;
    drawn_.clear();
    drawn_.reserve(points.size());
    for (const Vec3 point : points) drawn_.push_back({point});
    // Comes before the cut, so a line that is partly shown uncovers its colours instead of
    // squeezing them all into the visible part.
    Dress(drawn_);
    if (amount < 1) KeepBeginning(drawn_, amount);
    painter.Line(drawn_, inWorld ? Affine() : object.ToWorld(),
                 {closed && amount >= 1, roundEnds, dash, gap});
}

// ---- Trails ----

void TrailRenderer::OnLateFrame() {
    const double now = TheWorld().clock.now;
    std::erase_if(way_, [&](const Step& step) { return now - step.time > seconds; });
    if (!emitting) {
        paused_ = true;
        return;
    }
    const Vec3 at = object.Position();
    // After a pause the distance doesn't count: the new stretch needs its first step at once.
    if (!way_.empty() && !paused_ && Distance(way_.back().at, at) < minDistance) return;
    way_.push_back({at, now, paused_});
    paused_ = false;
}

void TrailRenderer::OnDisabled() {
    StrokeRenderer::OnDisabled();
    Clear();
    paused_ = true;
}

Bounds TrailRenderer::LocalBounds() { return WorldBounds().Through(object.ToWorld().Inverse()); }

Bounds TrailRenderer::WorldBounds() {
    Bounds bounds = {object.Position(), object.Position()};
    for (const Step& step : way_) bounds.Add(step.at);
    const Vec3 half = Vec3(1, 1, 1) * (width / 2);
    return {bounds.min - half, bounds.max + half};
}

// From the object back along its way. The colours' 0 is at the object.
void TrailRenderer::Draw(Painter& painter, const Camera&) {
    std::size_t end = way_.size();
    // Goes backwards, one line per stretch. Steps A, B, C, D, where A and C begin stretches, give
    // object, D, C and then B, A. Each stretch is dressed alone, so each starts at place 0.
    while (end > 0) {
        drawn_.clear();
        if (end == way_.size() && !paused_) drawn_.push_back({object.Position()});
        bool begins = false;
        while (end > 0 && !begins) {
            begins = way_[end - 1].begins;
            drawn_.push_back({way_[--end].at});
        }
        Dress(drawn_);
        if (drawn_.size() > 1) painter.Line(drawn_, {}, {false, roundEnds});
    }
}

// Only the newest stretch: the older ones were stamped in earlier frames.
void TrailRenderer::Stamp(PaintTexture& paint) {
    if (paused_ || way_.empty()) return;
    const Vec3 at = object.Position();
    const Step& last = way_.back();
    // The times can be compared exactly, because a step stores the clock's value unchanged. A step
    // added in this frame lies where the object is, so the stroke starts at the one before it;
    // otherwise it starts at the last step.
    const bool isNew = last.time == TheWorld().clock.now && !last.begins && way_.size() > 1;
    paint.Stroke(isNew ? way_[way_.size() - 2].at : last.at, at,
                 width * (widths.IsEmpty() ? 1 : widths.At(0)), colors.First() * color * MaterialTint());
}
