// An easing curve to look at: time runs to the right, the value upwards. A dot shows the present moment, and
// beside the curve a ball moves the way it makes things move.
#pragma once

#include "games/common/Game.h"
#include "runtime/ui/Graphic.h"

namespace Ostrevan::Samples {

class CurveGraph : public Graphic {
public:
    Curve curve;
    float time = 0; // from 0 to 1

    void SetTime(float moment) { time = moment; }
    void Draw(Painter& painter, const Affine& place, const Rect& area, Color tint) override;
};

} // namespace Ostrevan::Samples
