// The net of a goal, knotted from springy strings. Its object lies in the middle of the goal line, and the
// net hangs from there along the object's up. What flies into it bulges it and is gently thrown back.
#pragma once

#include "games/common/Game.h"
#include "runtime/draw/Painter.h"

namespace Ostrevan::Brisolas::ZezuziDuviz {

class GoalNet : public Renderer {
public:
    Vec2 size{2.3f, 0.8f};
    float width = 0.02f, rimWidth = 0.1f; // of a string, and of the rope around them
    Color strings, color;                 // the rope's is the goal's colour
    float stiffness = 500, damping = 5;
    float throwBack = 90;          // acceleration for each unit that something sinks in
    std::vector<Ref<Body>> caught; // round ones

    Maybe<Color> OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    static constexpr int COLUMNS = 13, ROWS = 7;
    struct Knot {
        Vec2 at, speed;
    };

    Vec2 Home(int column, int row) const;
    Knot& At(int column, int row) { return knots_[std::size_t(row * COLUMNS + column)]; }
    void Swing(float seconds);
    void Catch(Body& body);

    std::array<Knot, std::size_t(COLUMNS) * ROWS> knots_;
    std::vector<LinePoint> string_;
};

} // namespace Ostrevan::Brisolas::ZezuziDuviz
