#include "games/party_two/pittura/Room.h"

#include "frames/view/GameScaler.h"
#include "framework/graphics/CameraDrawTexture.h"
#include "games/common/VisibleRect.h"

namespace Ostrevan::Brisolas::Pittura {

DESCRIBE(Room, Component) {
    REQUIRED(camera, canvasCamera, paint, walls, tape, grown, pinned);
    FIELDS(size, margin);
}

void Room::OnCreated() {
    constexpr float WIDEST = 1.4f; // for a window that lies on its side
    Vec2 free = VisibleRect(*camera).size - margin;
    free.x = std::min(free.x, free.y * WIDEST);
    const float zoom = std::sqrt(size.x * size.y / (free.x * free.y));

    auto& scaler = *camera->object.Get<Shared::Views::GameScaler>();
    scaler.CameraTargetWidth *= zoom;
    scaler.FitCamera();
    Resize(free * zoom);
}

void Room::Resize(Vec2 newSize) {
    const Vec2 growth = newSize - size;
    const auto pin = [growth](Vec2 at) {
        const auto side = [](float x) { return x > 0 ? 0.5f : x < 0 ? -0.5f : 0; };
        return at + growth * Vec2(side(at.x), side(at.y));
    };
    for (const Ref<Object>& each : pinned) each->SetPosition(pin(each->Position().xy()));
    for (Vec2& point : walls->points) point = pin(point);
    for (Vec3& point : tape->points) point = pin(point.xy());
    for (const Ref<Object>& each : grown) {
        if (auto* shape = each->Get<ShapeRenderer>()) shape->size += growth;
        if (auto* sprite = each->Get<SpriteRenderer>()) sprite->size += growth;
    }

    auto& canvas = *canvasCamera->object.Get<CameraDrawTexture>();
    canvas.width = int(float(canvas.width) * newSize.x / size.x);
    canvas.height = int(float(canvas.height) * newSize.y / size.y);
    canvasCamera->halfHeight = newSize.y / 2;
    paint->SetLocalScale({newSize.x, newSize.y, 1});
    size = newSize;
}

} // namespace Ostrevan::Brisolas::Pittura
