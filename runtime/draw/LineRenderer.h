// A line through points, with a width and colours along it.
#pragma once

#include "runtime/draw/Gradient.h"
#include "runtime/draw/Painter.h"
#include "runtime/draw/Renderer.h"

// What lines and trails have in common.
class StrokeRenderer : public Renderer {
public:
    float width = 0.1f; // in world units
    Curve widths;       // a factor for the width along the line; none is 1
    Gradient colors;
    Color color; // tints them all
    bool roundEnds = true;

    Maybe<Color> OwnColor() override { return &color; }

protected:
    // Fills in widths and colours by each point's place along the line.
    void Dress(std::vector<LinePoint>& points) const;
    std::vector<LinePoint> drawn_;
};

class LineRenderer : public StrokeRenderer {
public:
    std::vector<Vec3> points;
    bool inWorld = false; // the points stay where they are when the object moves
    bool closed = false;
    float dash = 0, gap = 0; // lengths; no dash draws it whole
    float amount = 1;        // how much of it shows, from its beginning

    Bounds LocalBounds() override;
    Bounds WorldBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;

private:
    Bounds PointBounds() const;
};

// The way an object came, which fades behind it.
class TrailRenderer : public StrokeRenderer {
public:
    float seconds = 0.5f;      // how long the way stays
    float minDistance = 0.05f; // between two of its points
    bool emitting = true;

    // Forgets the way so far; for objects that jump.
    void Clear() { way_.clear(); }
    int PointCount() const { return int(way_.size()); }

    Bounds LocalBounds() override;
    Bounds WorldBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;
    void Stamp(PaintTexture& paint) override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Step {
        Vec3 at;
        double time;
        bool begins; // a new stretch after a pause
    };
    std::vector<Step> way_; // the oldest first
    bool paused_ = true;
};
