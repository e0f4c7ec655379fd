/*
 * Restarts its clock whenever the object is enabled and turns the time after `delay` into an
 * amount from 0 to 1 for the renderers.
 */
#include "games/common/PenStroke.h"

#include "frames/tutorial/Stage.h"
#include "runtime/draw/LineRenderer.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(PenStroke, Component) {
    FIELDS(delay, seconds);
    Tutorials::Stage::Keep<Self>();
}

void PenStroke::OnCreated() {
    line_ = object.Get<LineRenderer>();
    ring_ = object.Get<ShapeRenderer>();
}

void PenStroke::OnEnabled() {
    time_ = 0;
    Show(0);
}

void PenStroke::OnFrame() {
    // Tested before time is added, so the frame that passes the end still shows the full 1.
    if (time_ > delay + seconds) return;
    time_ += TheWorld().clock.delta;
    Show(Clamp01((time_ - delay) / seconds));
}

void PenStroke::Show(float amount) {
    // Either renderer may be absent.
    if (line_) line_->amount = amount;
    if (ring_) ring_->amount = amount;
}

} // namespace Ostrevan::Brisolas::Game
