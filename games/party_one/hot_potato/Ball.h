// The potato's shadow, which the fire in the middle throws outwards.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::HotPotato {

class Ball : public Component {
public:
    Ref<Object> shadow;
    float distanceMultiplier = 1;

    void SetShadowScale(float scale) { shadow->SetLocalScale(scale); }
    void OnLateFrame() override { shadow->SetPosition(object.Position() * distanceMultiplier); }
};

} // namespace Ostrevan::Brisolas::HotPotato
