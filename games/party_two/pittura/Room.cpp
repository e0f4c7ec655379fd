/*
 * Fits the room to the floor's new shape once, on creation. The change in the floor's size gives
 * one growth vector that moves walls, tape and pinned objects and enlarges the grown ones, while
 * the stretch factor scales the canvas and the positions within one randomly chosen layout.
 */
#include "games/party_two/pittura/Room.h"

#include "framework/graphics/CameraDrawTexture.h"

namespace Ostrevan::Brisolas::Pittura {

DESCRIBE(Room, Component) {
    FIELDS(fit, canvasCamera, paint, walls, tape);
    NOT_EMPTY(grown, pinned, layouts);
}

void Room::OnCreated() {
    const Vec2 oldSize = fit->size, stretch = fit->TakeShape(), size = fit->size, growth = size - oldSize;
    // Shifts each coordinate by half the growth towards its own side: with growth (4, 2), the
    // point (3, -5) goes to (5, -6). A coordinate of 0 stays put.
    const auto pin = [growth](Vec2 at) {
        const auto side = [](float x) { return x > 0 ? 0.5f : x < 0 ? -0.5f : 0; };
        return at + growth * Vec2(side(at.x), side(at.y));
    };
    for (const Ref<Object>& each : pinned) each->SetPosition(pin(each->Position().xy()));
    for (Vec2& point : walls->points) point = pin(point);
    for (Vec3& point : tape->points) point = pin(point.xy());
    for (const Ref<Object>& each : grown) {
        if (auto shape = each->Get<ShapeRenderer>()) shape->size += growth;
        if (auto sprite = each->Get<SpriteRenderer>()) sprite->size += growth;
    }

    auto& canvas = *canvasCamera->object.Get<CameraDrawTexture>();
    canvas.width = int(float(canvas.width) * stretch.x);
    canvas.height = int(float(canvas.height) * stretch.y);
    canvasCamera->halfHeight = size.y / 2;
    paint->SetLocalScale({size.x, size.y, 1});
    Furnish(stretch);
}

void Room::Furnish(Vec2 stretch) {
    Object& layout = *RastelFramework::RandomElemento(layouts);
    for (Object& thing : layout.Children()) thing.SetLocalPosition(thing.LocalPosition().xy() * stretch);
    layout.SetActive(true);
}

} // namespace Ostrevan::Brisolas::Pittura
