#include "frames/view/ShadowBehaviour.h"

#include "runtime/object/Describe.h"

namespace Ostrevan::Shared::Views {

DESCRIBE(Ostrevan::Shared::Views::ShadowBehaviour, Component) { MAY_BE_NONE(_parentTransform); }

void ShadowBehaviour::OnCreated() {
    if (_parentTransform) _positionOffset = object.Position() - _parentTransform->Position();
}

// After the steps of the frame, so that it never lags behind.
void ShadowBehaviour::OnLateFrame() {
    if (!_parentTransform) return;
    object.SetPosition(_parentTransform->Position() + _positionOffset);
    object.SetRotation(_parentTransform->Rotation());
}

} // namespace Ostrevan::Shared::Views
