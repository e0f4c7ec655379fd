/*
 * Draws a chain of sprites as one curved body on a field that may wrap. Each Draw starts afresh
 * from where the sprites are now: joints are laid out as if the field had no edges, curves between
 * them are sampled and folded back into the field, and the same spine is then stroked several
 * times with its own offset, width and colour. The order matters, since each step reads what the
 * one before left in the shared vectors.
 */
#include "games/party_one/snake/SnakeSkin.h"

namespace Ostrevan::Brisolas::Snake {

DESCRIBE(SnakeSkin, Renderer) { FIELDS(chain, width, tailLength, color, edge, spots); }

static constexpr std::size_t SAMPLES_A_LINK = 12;

Vec2 WayAround(Rect field, Vec2 from, Vec2 to) {
    const Vec2 way = to - from;
    if (field.size == Vec2()) return way;
    // The remainder to the nearest multiple lies within half a field either way: on a field 20
    // wide, from 9 to -9 is -18, which becomes 2.
    return {std::remainder(way.x, field.size.x), std::remainder(way.y, field.size.y)};
}

void SnakeSkin::FindJoints() {
    joints_.clear();
    for (const Ref<SpriteRenderer>& sprite : chain) {
        Vec2 place = sprite->object.Position().xy();
        if (!joints_.empty()) {
            const Vec2 way = WayAround(field, joints_.back().place, place);
            if (way.Length() < 0.05f) continue; // a new segment still lies under the last
            // Measured from the previous joint, so the chain runs on unbroken where the sprites
            // jump across an edge.
            place = joints_.back().place + way;
        }
        joints_.push_back({place, width * sprite->color.a});
    }
    // A single joint gives no direction for a tail and no link to sample, so nothing is drawn.
    if (joints_.size() < 2) return;
    const Joint last = joints_.back();
    const Vec2 onward = (last.place - joints_[joints_.size() - 2].place).Normalized();
    const Vec2 wag = Rotated(onward, 14 * float(std::sin(TheWorld().clock.InGame() * 9)));
    joints_.push_back({last.place + wag * tailLength, last.width * 0.1f});
}

// Towards the tail.
Vec2 SnakeSkin::TangentAt(std::size_t joint) const {
    // The first sprite is never skipped, so joint 0 is its joint; its Up points away from the
    // body.
    if (joint == 0) return -chain.at(0)->object.Up().xy();
    const Vec2 here = joints_[joint].place, in = (here - joints_[joint - 1].place).Normalized();
    if (joint + 1 == joints_.size()) return in;
    return (in + (joints_[joint + 1].place - here).Normalized()).Normalized();
}

// A cubic Bézier curve from each joint to the next.
void SnakeSkin::FindSpine() {
    spine_.clear();
    for (std::size_t i = 0; i + 1 < joints_.size(); ++i) {
        const Joint &from = joints_[i], &to = joints_[i + 1];
        const float reach = Distance(from.place, to.place) * 0.36f;
        const Vec2 a = from.place + TangentAt(i) * reach, b = to.place - TangentAt(i + 1) * reach;
        for (std::size_t sample = 0; sample < SAMPLES_A_LINK; ++sample) {
            // Runs from 0 to 11/12, because the end of a link is the first sample of the next.
            const float t = float(sample) / SAMPLES_A_LINK;
            const Vec2 middle = Lerp(a, b, t);
            const Vec2 place =
                Lerp(Lerp(Lerp(from.place, a, t), middle, t), Lerp(middle, Lerp(b, to.place, t), t), t);
            // The width lags behind the place: a quarter of the way along, only an eighth of the
            // change has happened.
            spine_.push_back({InField(place), Lerp(from.width, to.width, t * std::sqrt(t))});
        }
    }
}

// One line for each stretch between two edges of the field.
void SnakeSkin::Stroke(Painter& painter, Vec2 offset, float share, Color tint) {
    for (std::size_t i = 0; i < spine_.size(); ++i) {
        const Joint& point = spine_[i];
        const bool isSeen = point.width > 0.05f;
        if (isSeen) line_.push_back({point.place + offset * point.width, point.width * share, tint});
        // Neighbouring samples a whole width apart mean that the spine has jumped across the
        // field, so the line ends here.
        if (isSeen && i + 1 < spine_.size() && Distance(point.place, spine_[i + 1].place) < width) continue;
        if (line_.size() > 1) painter.Line(line_);
        line_.clear();
    }
}

void SnakeSkin::Draw(Painter& painter, const Camera&) {
    FindJoints();
    FindSpine();
    Stroke(painter, {0.05f, -0.2f}, 1, {Palette::Ink.r, Palette::Ink.g, Palette::Ink.b, 0.14f});
    Stroke(painter, {0, -0.05f}, 1, edge);
    Stroke(painter, {0, 0.03f}, 0.92f, color);
    Stroke(painter, {-0.14f, 0.2f}, 0.2f, {1, 1, 1, 0.2f});
    // Starts at sample 6, the middle of the first link, so the sample before it exists.
    for (std::size_t i = SAMPLES_A_LINK / 2; i < spine_.size(); i += SAMPLES_A_LINK) {
        const Joint& point = spine_[i];
        const Vec2 across = WayAround(field, spine_[i - 1].place, point.place).Normalized().Perpendicular();
        for (const float side : {-0.26f, 0.0f, 0.26f})
            painter.Circle(Affine::At(point.place + across * (side * point.width), {}, {1, 1, 1}),
                           point.width * (side == 0 ? 0.11f : 0.07f), spots);
    }
}

} // namespace Ostrevan::Brisolas::Snake
