/*
 * Moves the element by speed and frame time, clamps it to its parent and shakes the ground on
 * arrival at a wall.
 */
#include "games/samples/showcase/Walker.h"

#include "runtime/ui/Element.h"

namespace Ostrevan::Samples {

DESCRIBE(Walker, Component) {
    FIELDS(speed, ground, bump);
    OPERATIONS(Walk);
}

void Walker::Walk(Vec2 direction) {
    auto& element = *object.Get<Element>();
    const Vec2 room = (object.Parent()->Get<Element>()->Size() - element.Size()) / 2;
    const Vec2 wanted = element.Offset() + direction * speed * TheWorld().clock.delta;
    const Vec2 reached(std::clamp(wanted.x, -room.x, room.x), std::clamp(wanted.y, -room.y, room.y));
    element.SetOffset(reached);
    // Only the step from free to blocked goes on below, so leaning on a wall does not repeat the
    // bump.
    const bool wasAtWall = std::exchange(isAtWall_, reached != wanted);
    if (!isAtWall_ || wasAtWall) return;
    ground->OneShot(direction.Length(), 0.3f);
    AudioManagerExtensionMethod::Play(bump, {.randomPitch = 0.1f});
}

} // namespace Ostrevan::Samples
