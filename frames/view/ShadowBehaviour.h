// Follows an object as if it were its child, without turning about it: a shadow stays on its side.
#pragma once

#include "runtime/object/Component.h"

namespace Ostrevan::Shared::Views {

class ShadowBehaviour : public Component {
public:
    Ref<Object> _parentTransform;

    void OnCreated() override;
    void OnLateFrame() override;

private:
    Vec3 _positionOffset;
};

} // namespace Ostrevan::Shared::Views
