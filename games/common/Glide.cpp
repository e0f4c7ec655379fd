/*
 * Keeps an offset by which the look trails its parent, fed by steps that are too fast and
 * shrinking in each frame.
 */
#include "games/common/Glide.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Glide, Component) { FIELDS(fastest, pace); }

void Glide::OnCreated() { rest_ = object.LocalPosition(); }

void Glide::OnLateFrame() {
    const float delta = TheWorld().clock.delta;
    // In the first frame there is no earlier place, so the step is zero.
    const Vec2 place = object.Parent()->Position().xy(), step = place - place_.value_or(place);
    place_ = place;
    // With `fastest` 10 and a delta of 0.1, a step of 3 adds 2 units of lag before smoothing.
    behind_ = (behind_ - step + ClampLength(step, fastest * delta)) * (1 - Smoothing(pace, delta));
    object.SetPosition(object.Parent()->PointToWorld(rest_) + Vec3(behind_.x, behind_.y, 0));
}

} // namespace Ostrevan::Brisolas::Game
