// Hands a camera's render target to the sprite on this object.
#pragma once

#include "runtime/object/Component.h"

class Camera;

class CameraPicture : public Component {
public:
    Ref<Camera> camera;
    // The name under which the sprite's material gets it, such as "_HeightMap". Without one it is the
    // sprite's picture.
    std::string as;

    void OnStarted() override;
};
