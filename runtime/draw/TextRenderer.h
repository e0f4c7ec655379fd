// Text in the world. Letter sizes and the box are in interface units like pictures, 200 to a world unit.
#pragma once

#include "runtime/draw/Renderer.h"
#include "runtime/draw/TextLayout.h"

class TextRenderer : public Renderer {
public:
    std::string text;
    Color color;
    TextStyle style;
    Vec2 box; // around the object's place; zero aligns the text to that place

    // Up to date with the fields above.
    const TextLayout& Layout();
    // The id of the link under a point in the world, or nothing.
    std::string LinkAt(Vec3 point);

    Maybe<Color> OwnColor() override { return &color; }
    Bounds LocalBounds() override;
    void Draw(Painter& painter, const Camera& camera) override;

private:
    TextLayout layout_;
    std::string laidText_;
    TextStyle laidStyle_;
    Vec2 laidBox_;
    bool isLaid_ = false;
};
