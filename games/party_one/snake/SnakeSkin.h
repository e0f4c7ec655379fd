// Draws a chain of pictures as one smooth body with a pointed tail. It is thin where they have faded.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Snake {

// The shortest way between two places of a field that wraps. A field without a size does not.
Vec2 WayAround(Rect field, Vec2 from, Vec2 to);

class SnakeSkin : public Renderer {
public:
    std::vector<Ref<SpriteRenderer>> chain; // from the head on
    Rect field;
    float width = 1, tailLength = 1;
    Color color, edge, spots;

    Bounds LocalBounds() override { return Bounds::Of({{-100, -100}, {200, 200}}); }
    void Draw(Painter& painter, const Camera& camera) override;

private:
    struct Joint {
        Vec2 place; // as if the field had no edges
        float width;
    };
    void FindJoints();
    Vec2 TangentAt(std::size_t joint) const;
    void FindSpine();
    Vec2 InField(Vec2 place) const { return field.Center() + WayAround(field, field.Center(), place); }
    void Stroke(Painter& painter, Vec2 offset, float share, Color tint);

    std::vector<Joint> joints_, spine_;
    std::vector<LinePoint> line_;
};

} // namespace Ostrevan::Brisolas::Snake
