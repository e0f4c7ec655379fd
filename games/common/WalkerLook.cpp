/*
 * Animates a character from nothing but the way its object has moved since the last frame.
 * OnLateFrame measures that way, Walk turns it into a phase and a swing, and Pose places limbs,
 * body and face from these. The place is taken anew on enabling, so that a move made while
 * switched off is no step.
 */
#include "games/common/WalkerLook.h"

#include "frames/seats/SeatLook.h"
#include "frames/tutorial/Stage.h"
#include "games/common/Face.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(WalkerLook, Component) {
    FIELDS(face, heading, stars, body, shadow, mark, player, facesItsWay, isDizzy, stride);
    NOT_EMPTY(feet, hands);
    Tutorials::Stage::Keep<Self>();
}

void WalkerLook::SetPlayer(Shared::NPlayers::Player seat) {
    player = seat;
    const SeatLook& look = SeatLook::Of(seat);
    body->color = look.tone.face;
    body->edge = look.tone.edge;
    mark->color = look.words;
    mark->picture = look.Picture("mark");
    for (const Ref<ShapeRenderer>& hand : hands) hand->color = look.tone.edge;
    time_ = 0.7f * static_cast<float>(seat); // no two breathe or blink in step
    face->SetTime(time_);
}

void WalkerLook::OnLateFrame() {
    const float seconds = TheWorld().clock.delta, size = std::abs(object.WorldScale().x);
    const Vec2 way = object.Position().xy() - place_;
    place_ += way;
    time_ += seconds;
    // Divided by the size, the way is in the character's own units, so a larger one takes longer
    // steps. While the clock stands still Walk is skipped, as it divides by the seconds, but Pose
    // still runs.
    if (seconds > 0 && size > 0) Walk(way / size, seconds);
    Pose();
}

void WalkerLook::Walk(Vec2 way, float seconds) {
    constexpr float slowest = 0.2f, fastestLegs = 7, teleport = 60; // in its own units a second
    const float speed = way.Length() / seconds;
    const bool walks = !isDizzy && speed > slowest && speed < teleport;
    // Eased before the return below, so that the limbs also settle when the walk ends or a
    // teleport interrupts it.
    swing_ = Lerp(swing_, walks ? 1.0f : 0.0f, Smoothing(14, seconds));
    if (!walks) return;
    // One stride is a full turn of the phase: a speed of 3.2 with a stride of 1.6 gives two turns
    // a second. Above a speed of 7 the legs get no faster.
    phase_ = std::fmod(phase_ + std::min(speed, fastestLegs) * seconds / stride * 2 * PI, 2 * PI);
    if (facesItsWay)
        heading->SetRotation(Slerp(heading->Rotation(), Quat::UpAlong(way), Smoothing(16, seconds)));
}

void WalkerLook::Pose() {
    const float step = swing_ * std::sin(phase_);
    const auto swing = [step](const std::vector<Ref<ShapeRenderer>>& limbs, float rest, float reach) {
        for (const Ref<ShapeRenderer>& limb : limbs) {
            // The sign of x tells left from right, so a pair moves in opposition. The hands'
            // negative reach sets each against the foot on its own side.
            const float x = limb->object.LocalPosition().x;
            limb->object.SetLocalPosition({x, rest + (x < 0 ? reach : -reach) * step});
        }
    };
    swing(feet, 0.28f * (1 - swing_), 0.44f);
    swing(hands, 0.05f, -0.2f);

    // The light keeps coming from the top, however it is turned.
    body->object.SetRotation({});
    shadow->object.SetPosition(object.Position() + Vec3(0.03f, -0.1f, 0) * object.WorldScale().y);
    body->object.SetLocalScale(1 + 0.015f * std::sin(time_ * 2.5f) + 0.05f * std::abs(step));
    face->object.SetLocalRotation(Quat::AroundZ(isDizzy ? 14 * std::sin(time_ * 9) : 7 * step));
    stars->SetActive(isDizzy);
    stars->SetLocalRotation(Quat::AroundZ(time_ * 300));
}

} // namespace Ostrevan::Brisolas::Game
