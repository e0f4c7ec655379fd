// The switch for adverts by interest. Its children "On" and "Off" show both looks; only "On" is ever seen,
// and changes from one to the other.
#pragma once

#include "runtime/math/Color.h"
#include "runtime/object/Component.h"

class Graphic;

namespace Ostrevan::Brisolas::Popups::Settings {

class TargetedAdsButton : public Component {
public:
    void Pressed();
    void AnimateTo(bool isOn, float duration);

    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<Object> onChild, offChild, onCheckIconChild;
    Ref<Graphic> onBackgroundImage, onCheckIconImage;
    // Off first.
    Color backgroundColors[2], checkIconColors[2];
    Vec3 localPositions[2];
};

} // namespace Ostrevan::Brisolas::Popups::Settings
