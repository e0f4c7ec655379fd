// Screenshots for whoever drives the app: smaller, of a part of the screen, with the colliders drawn in.
#pragma once

#include "runtime/draw/Raster.h"
#include "runtime/math/Vector.h"

#include <optional>

struct ShotOptions {
    std::optional<Rect> area; // in pixels of the screen; none: all of it
    float scale = 1;          // the layout stays that of the real screen
    bool colliders = false;   // solid ones magenta, triggers green
};

Raster TakeShot(const ShotOptions& options);
// From its top left corner on, as far as it fits.
void Paste(Raster& sheet, const Raster& part, int x, int y);
