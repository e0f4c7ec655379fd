/*
 * Gives a camera's target to the sprite renderer beside it once, at the start, as its picture or,
 * under the name in as, as a picture of its material.
 */
#include "runtime/draw/CameraPicture.h"

#include "runtime/draw/Camera.h"
#include "runtime/draw/SpriteRenderer.h"
#include "runtime/draw/Texture.h"
#include "runtime/object/Describe.h"

DESCRIBE(CameraPicture, Component) {
    FIELDS(as);
    MAY_BE_NONE(camera);
    type.Needs<SpriteRenderer>();
    type.WarnsOf<[](const CameraPicture& self) {
        return self.camera && self.camera->target ? "" : "it needs a camera with a target";
    }>();
}

void CameraPicture::OnStarted() {
    if (!camera || !camera->target) return;
    const auto picture = std::make_shared<const Picture>(Picture::Whole(camera->target));
    SpriteRenderer& sprite = *object.Get<SpriteRenderer>();
    if (as.empty()) {
        sprite.picture = picture;
        return;
    }
    // A sprite without materials gets a plain one first, so there is one to hold the picture.
    if (!sprite.FirstMaterial()) sprite.materials = {std::make_shared<Material>()};
    sprite.OwnMaterial()->SetPicture(as, picture);
}
