// A sprite: one picture in a texture atlas (its sheet). Its size is in interface units, 200 of which make one
// unit of the world.
#pragma once

#include "runtime/math/Color.h"

#include <memory>
#include <string>

class Texture;

inline constexpr float UNITS_PER_WORLD_UNIT = 200;

struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
    constexpr bool IsEmpty() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
};

// How a picture fills its place.
struct PictureFit {
    enum Mode {
        Stretched,
        Sliced, // nine-slice: the border keeps its size, the middle stretches
        Tiled   // the border keeps its size, the middle repeats
    };
    enum Fill { Full, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise };

    Mode mode = Stretched;
    Vec2 size; // in interface units; zero takes the picture's own
    bool flipX = false, flipY = false;
    Fill fill = Full;
    float amount = 1;      // how much of the fill shows
    float startAngle = 90; // where a turning fill begins; 90 is the top
    // What shows of a stretched picture, from 0 to 1: one frame of a sprite sheet.
    Rect part{{0, 0}, {1, 1}};
};

struct Picture {
    std::string name;
    std::shared_ptr<Texture> sheet;
    Vec2 size;
    Rect drawn;             // the part of the size that holds any colour; only this lies on the sheet
    Vec2 lowerLeft;         // where that part lies on the sheet, from 0 to 1, y downwards
    Vec2 upperRight;        //
    Vec2 pivot{0.5f, 0.5f}; // from 0 to 1 of the size; the picture is placed and turned about it
    Border border;          // what keeps its size when the picture is stretched

    bool tiled = false; // made to be repeated

    // Keeps its border, repeats or simply stretches, as it was made.
    PictureFit::Mode NaturalMode() const {
        return tiled ? PictureFit::Tiled : border.IsEmpty() ? PictureFit::Stretched : PictureFit::Sliced;
    }
    // A whole texture as a picture, with the given number of its pixels to one unit.
    static Picture Whole(std::shared_ptr<Texture> texture, float pixelsPerUnit = 1);
    // A part of this picture, measured in its units from the lower left corner.
    Picture Cut(Rect part) const;
};
