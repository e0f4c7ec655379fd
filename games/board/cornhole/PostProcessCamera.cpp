/*
 * Keeps a second camera in step with the base camera and lets it draw into a texture of half the
 * screen's size. The texture is made by Initialize or by the first late frame, and again when the
 * size differs.
 */
#include "games/board/cornhole/PostProcessCamera.h"

#include "runtime/draw/Texture.h"

namespace Ostrevan::NPlayers::Cornhole {

DESCRIBE(PostProcessCamera, Component) { FIELDS(camera, baseCamera, layerMask); }

void PostProcessCamera::CreateRenderTexture() {
    _resolution = baseCamera->Pixels().size;
    // A side of 1 pixel would halve to 0, so 1 is the least.
    const auto half = [](float pixels) { return std::max(int(pixels) / 2, 1); };
    camera->target = std::make_shared<DrawnTexture>(half(_resolution.x), half(_resolution.y));
    texture_ = std::make_shared<const Picture>(Picture::Whole(camera->target));
}

// Late, so that it follows the base camera's tweens in the same frame.
void PostProcessCamera::OnLateFrame() {
    if (!texture_ || baseCamera->Pixels().size != _resolution) CreateRenderTexture();
    camera->object.SetPosition(baseCamera->object.Position());
    camera->object.SetRotation(baseCamera->object.Rotation());
    camera->perspective = baseCamera->perspective;
    camera->halfHeight = baseCamera->halfHeight;
    camera->fieldOfView = baseCamera->fieldOfView;
    camera->nearest = baseCamera->nearest;
    camera->farthest = baseCamera->farthest;
    // Layers and background are its own, not the base camera's.
    camera->layers = layerMask;
    camera->background = Color(0, 0, 0);
}

} // namespace Ostrevan::NPlayers::Cornhole
