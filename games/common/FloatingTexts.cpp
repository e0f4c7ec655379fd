/*
 * Shows short texts from a fixed pool made of the object's children, so nothing is created during
 * play. Show fills the next bubble in turn and sets its age to 0; OnFrame then ages each active
 * bubble, and Pose derives scale and place from the age alone. Whether a pill is active is what
 * marks its bubble as in use.
 */
#include "games/common/FloatingTexts.h"

#include "frames/seats/SeatLook.h"
#include "games/common/SeatAngle.h"
#include "runtime/draw/Camera.h"
#include "runtime/draw/ShapeRenderer.h"
#include "runtime/draw/TextRenderer.h"
#include "runtime/object/Describe.h"
#include "runtime/object/World.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(FloatingTexts, Component) { FIELDS(seconds, rise, turnsToSeat); }

void FloatingTexts::OnCreated() {
    // Each child needs a ShapeRenderer and, somewhere in it, a text, which is found even while
    // switched off.
    for (Object& child : object.Children())
        bubbles_.push_back(
            {child.Get<ShapeRenderer>(), child.GetInChildren<TextRenderer>(Include::Inactive), {}});
}

void FloatingTexts::Show(std::string_view text, Shared::NPlayers::Player seat, Vec3 place) {
    // Without children at() throws here, before the modulo below could divide by zero.
    Bubble& bubble = bubbles_.at(next_);
    next_ = (next_ + 1) % bubbles_.size();

    const SeatLook& look = SeatLook::Of(seat);
    bubble.words->text = text;
    bubble.words->color = look.words;
    bubble.pill->color = look.tone.face;
    bubble.pill->edge = look.tone.edge;
    // Measured only after the new text is set; the padding grows with the pill's height.
    bubble.pill->size.x = bubble.words->LocalBounds().Size().x + 0.7f * bubble.pill->size.y;

    const auto camera = Camera::Main();
    const Quat toSeat = (camera ? camera->object.Rotation() : Quat()) * Quat::AroundZ(ReadingAngle(seat));
    // Must come before Pose, which rises along the pill's own upward direction.
    bubble.pill->object.SetRotation(turnsToSeat ? toSeat : Quat());
    bubble.pill->object.SetActive(true);
    bubble.start = object.PointToLocal(place);
    bubble.age = 0;
    Pose(bubble);
}

void FloatingTexts::OnFrame() {
    for (Bubble& bubble : bubbles_) {
        if (!bubble.pill->object.IsActiveSelf()) continue;
        // Age runs from 0 to 1 over `seconds`, on the clock that ignores slowed or paused game
        // time.
        bubble.age += TheWorld().clock.unscaledDelta / seconds;
        bubble.pill->object.SetActive(bubble.age < 1);
        Pose(bubble);
    }
}

// It overshoots as it pops up, slows down as it rises, and shrinks away.
void FloatingTexts::Pose(const Bubble& bubble) const {
    const float pop = InverseLerp(0, 0.25f, bubble.age), gone = InverseLerp(0.8f, 1, bubble.age);
    const float risen = 1 - (1 - bubble.age) * (1 - bubble.age);
    Object& shown = bubble.pill->object;
    // At age 0.125 `pop` is 0.5, which gives 0.5 + 0.6 = 1.1; at 0.9 `gone` is 0.5, which leaves
    // 0.75.
    shown.SetLocalScale((pop + 0.6f * std::sin(pop * PI)) * (1 - gone * gone));
    shown.SetLocalPosition(bubble.start + shown.LocalRotation() * Vec3(0, rise * risen, 0));
}

} // namespace Ostrevan::Brisolas::Game
