// A picture in the interface. Pictures with a border keep it when they are stretched, tiled ones repeat.
#pragma once

#include "runtime/draw/Material.h"
#include "runtime/ui/Graphic.h"

class Image : public Graphic {
public:
    PictureRef picture;
    MaterialRef material;    // most need none; copies share it
    bool keepAspect = false; // as large as fits into the element, in its middle
    bool flipX = false, flipY = false;
    // How much of it shows, and from where it fills up.
    PictureFit::Fill fill = PictureFit::Full;
    float amount = 1, startAngle = 90;

    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
    Vec2 NaturalSize(Vec2 known) override;
};
ENUM_NAMES(PictureFit::Fill, Full, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise)
