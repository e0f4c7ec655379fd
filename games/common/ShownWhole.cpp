/*
 * Decides once per screen size which of the object's active children may stay. When the camera is
 * at rest, points on each renderer of a child are projected to pixels and tested against the
 * camera's area and the outlines of the controls. One failing point hides the whole child. The
 * routine then waits until the screen size changes.
 */
#include "games/common/ShownWhole.h"

#include "frames/seats/GameButtonView.h"
#include "frames/seats/GameCloseButtonView.h"
#include "frames/seats/GameScoreView.h"
#include "runtime/draw/Drawing.h"

namespace Ostrevan::Brisolas::Game {

DESCRIBE(ShownWhole, Component) {}

template <class T> static void AddControls(std::vector<const Element*>& controls) {
    for (const Component* control : TheWorld().All<T>())
        if (const Element* element = control->object.Get<Element>()) controls.push_back(element);
}

std::vector<const Element*> ControlsOnScreen() {
    std::vector<const Element*> controls;
    AddControls<GameButtonView>(controls);
    AddControls<JoystickMobile>(controls);
    AddControls<GameScoreView>(controls);
    AddControls<GameCloseButtonView>(controls);
    return controls;
}

bool Hides(const Element& control, Vec2 pixel) {
    const Rect area = control.ShownArea();
    // The outline is a rectangle rounded by half its shorter side. At 200 by 100 the radius is 50:
    // a point 90 across and 40 up from the middle leaves beyond = (40, 40), about 57 long, so it
    // lies outside the rounded end.
    const Vec2 half = area.size / 2, aside = control.PointAt(pixel) - area.Center();
    const float radius = std::min(half.x, half.y);
    const Vec2 beyond(std::max(std::abs(aside.x) - half.x + radius, 0.0f),
                      std::max(std::abs(aside.y) - half.y + radius, 0.0f));
    return beyond.Length() < radius;
}

std::vector<Vec2> PixelsOn(Renderer& thing) {
    std::vector<Vec2> pixels;
    const Bounds bounds = thing.LocalBounds();
    // Shares of the full size: 0.5 would be the very edge, and 0.46 stays just inside it.
    for (const float reach : {0.25f, 0.46f})
        for (float degrees = 0; degrees < 360; degrees += 45) {
            const Vec3 place = bounds.Center() + bounds.Size() * Vec3(Rotated({reach, 0}, degrees));
            pixels.push_back(Camera::Main()->WorldToScreen(thing.object.PointToWorld(place)).xy());
        }
    return pixels;
}

static bool IsWhole(Renderer& thing, const std::vector<const Element*>& controls) {
    return std::ranges::all_of(PixelsOn(thing), [&](Vec2 pixel) {
        return Camera::Main()->Pixels().Contains(pixel) &&
               std::ranges::none_of(controls, [&](const Element* control) { return Hides(*control, pixel); });
    });
}

Routine ShownWhole::Choose() {
    std::vector<Ref<Object>> things;
    // Children that are inactive now are left out for good, as the loop below would switch them
    // on.
    for (Object& thing : object.Children())
        if (thing.IsActiveSelf()) things.emplace_back(thing);
    const Object& camera = Camera::Main()->object;
    // Neither in a close-up nor on its way to another seat.
    const auto isAtRest = [&camera, home = camera.Position()] {
        return Distance(camera.Position(), home) < 0.1f && std::abs(camera.Up().x) < 0.01f;
    };
    while (true) {
        // Read before the wait, so that a change during it starts another round.
        const Vec2 screen = drawing->ScreenSize();
        co_await Until(isAtRest); // by the next frame the controls, too, have found their places
        const std::vector<const Element*> controls = ControlsOnScreen();
        for (const Ref<Object>& thing : things) {
            // An earlier round may have hidden it, and the new size gives it another chance. A
            // thing without renderers stays shown.
            thing->SetActive(true);
            const std::vector<Renderer*> parts = thing->AllInChildren<Renderer>();
            thing->SetActive(
                std::ranges::all_of(parts, [&](Renderer* part) { return IsWhole(*part, controls); }));
        }
        const auto hasChanged = [screen] { return drawing->ScreenSize() != screen; };
        co_await Until(hasChanged);
    }
}

} // namespace Ostrevan::Brisolas::Game
