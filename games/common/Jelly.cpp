#include "games/common/Jelly.h"

#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(Jelly, Component) {
    type.Order(-1); // once its body has moved, and before looks that turn what lies in it
    FIELDS(swings, damping, greatest);
}

void Jelly::Turn(Vec2 axis) {
    if (!(axis == Vec2())) angle_ = SignedAngle({0, 1}, axis);
}

void Jelly::Hit(Vec2 axis, float amount) {
    Turn(axis);
    speed_ += amount * swings * 2 * PI;
}

void Jelly::Hold(Vec2 axis, float amount) {
    Turn(axis);
    held_ = amount;
}

void Jelly::OnLateFrame() {
    // In short steps, which keep a stiff spring from blowing up in a long frame.
    constexpr float step = 1.0f / 240;
    const float stiffness = (swings * 2 * PI) * (swings * 2 * PI);
    for (float left = std::min(TheWorld().clock.delta, 0.1f); left > 0; left -= step) {
        const float time = std::min(left, step);
        speed_ += ((held_ - stretch_) * stiffness - speed_ * damping) * time;
        stretch_ += speed_ * time;
    }
    stretch_ = std::clamp(stretch_, -greatest, greatest);
    object.SetLocalRotation(object.Parent()->Rotation().Inverse() * Quat::AroundZ(angle_));
    object.SetLocalScale({1 / (1 + stretch_), 1 + stretch_, 1});
    object.Child(0).SetLocalRotation(Quat::AroundZ(-angle_));
}

} // namespace Ostrevan::Brisolas::Game
