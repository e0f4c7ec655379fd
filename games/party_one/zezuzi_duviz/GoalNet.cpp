/*
 * Simulates a grid of knots and draws it as lines. Each physics step first lets the knots swing by
 * themselves, then lets the caught bodies drag them and push out the back row, so that a body has
 * the last word on where the back lies. All this happens in the object's own space, where y grows
 * from the goal line into the net; velocities and forces are turned on the way in and out. Draw
 * only reads the knots.
 */
#include "games/party_one/zezuzi_duviz/GoalNet.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

DESCRIBE(GoalNet, Renderer) {
    FIELDS(size, width, rimWidth, strings, color, stiffness, damping, throwBack, caught);
}

// Where a knot rests. Column 0 lies at -size.x / 2, column 6 at 0 and column 12 at size.x / 2; row
// 6 lies at size.y.
Vec2 GoalNet::Home(int column, int row) const {
    return {size.x * (float(column) / (COLUMNS - 1) - 0.5f), size.y * float(row) / (ROWS - 1)};
}

void GoalNet::OnCreated() {
    for (int row = 0; row < ROWS; ++row)
        for (int column = 0; column < COLUMNS; ++column) At(column, row).at = Home(column, row);
    string_.reserve(COLUMNS + 2 * ROWS);
}

void GoalNet::OnPhysicsStep() {
    Swing(TheWorld().clock.physicsStep);
    for (const Ref<Body>& body : caught) Catch(*body);
}

// Each knot is drawn home, and along by its neighbours. The first row is tied to the bar.
void GoalNet::Swing(float seconds) {
    const auto away = [this](int column, int row) {
        // Beyond an edge the edge knot stands in for its missing neighbour, so the sides and the
        // back hang free.
        column = std::clamp(column, 0, COLUMNS - 1);
        row = std::clamp(row, 0, ROWS - 1);
        return At(column, row).at - Home(column, row);
    };
    for (int row = 1; row < ROWS; ++row)
        for (int column = 0; column < COLUMNS; ++column) {
            const Vec2 neighbours = (away(column - 1, row) + away(column + 1, row) + away(column, row - 1) +
                                     away(column, row + 1)) /
                                    4;
            // The neighbours count for less than home: if a knot and its neighbours are all off by
            // 1, the pull is 0.8 - 1 = -0.2, and the net still comes back.
            const Vec2 pull = neighbours * 0.8f - away(column, row);
            Knot& knot = At(column, row);
            knot.speed = (knot.speed + pull * (stiffness * seconds)) * std::exp(-damping * seconds);
        }
    // Knots move only after all speeds are known, so the order of the loop above doesn't matter.
    for (Knot& knot : knots_) knot.at += knot.speed * seconds;
}

// The net's back lies around the body, and the strings that it touches go along a little.
void GoalNet::Catch(Body& body) {
    const CircleCollider& outline = *body.object.Get<CircleCollider>();
    const float radius = outline.radius;
    const Vec2 center = object.PointToLocal(body.object.Position()).xy();
    // A body that is still wholly in front of the goal line, or beside the net, leaves it alone.
    if (!outline.IsEnabled() || center.y < -radius || std::abs(center.x) > size.x / 2) return;
    const Vec2 speed = (object.Rotation().Inverse() * Vec3(body.velocity)).xy();
    for (int row = 1; row < ROWS; ++row)
        for (int column = 0; column < COLUMNS; ++column)
            if (Knot& knot = At(column, row); Distance(knot.at, center) < radius)
                knot.speed = Lerp(knot.speed, speed, 0.3f);
    float deepest = 0;
    for (int column = 0; column < COLUMNS; ++column) {
        Knot& knot = At(column, ROWS - 1);
        const float reach = radius + rimWidth / 2, aside = knot.at.x - center.x;
        if (std::abs(aside) >= reach) continue;
        // The edge of the circle, widened by half the rope, above this knot. The knot is set there
        // without speed if it lies nearer.
        const float front = center.y + std::sqrt(reach * reach - aside * aside);
        if (front <= knot.at.y) continue;
        knot = {{knot.at.x, front}, {}};
        deepest = std::max(deepest, front - size.y);
    }
    const float slack = speed.y > 0 ? 1 : 0.3f; // it gives back less than it takes
    // Sunk in by 0.1 with a throwBack of 90, a body is slowed by 9 on its way in and sped up by
    // 2.7 on its way out.
    const float force = deepest * throwBack * body.mass * slack;
    body.Push((object.Rotation() * Vec3(0, -force)).xy());
}

// Larger than the net at rest, to leave room for the bulge.
Bounds GoalNet::LocalBounds() { return {{-size.x, 0}, {size.x, size.y * 2}}; }

void GoalNet::Draw(Painter& painter, const Camera&) {
    const auto draw = [&](float thickness, Color tint) {
        for (LinePoint& point : string_) point = {point.position, thickness, tint};
        painter.Line(string_, object.ToWorld());
        string_.clear();
    };
    const auto add = [this](int column, int row) { string_.push_back({At(column, row).at}); };
    for (int row = 0; row < ROWS - 1; ++row) {
        for (int column = 0; column < COLUMNS; ++column) add(column, row);
        draw(width, strings);
    }
    for (int column = 1; column < COLUMNS - 1; ++column) {
        for (int row = 0; row < ROWS; ++row) add(column, row);
        draw(width, strings);
    }
    // The rope, from post to post.
    for (int row = 0; row < ROWS; ++row) add(0, row);
    // The corner knots are left to the two posts, so that no point comes twice.
    for (int column = 1; column < COLUMNS - 1; ++column) add(column, ROWS - 1);
    for (int row = ROWS - 1; row >= 0; --row) add(COLUMNS - 1, row);
    draw(rimWidth, color);
}

} // namespace Ostrevan::Brisolas::ZezuziDuviz
