// Tyres that slide sideways squeal, and smoke.
#pragma once

#include "games/common/Game.h"

class SoundSource;

namespace Ostrevan::Brisolas::Racing {

class RegionManager;

class Tyres : public Component {
public:
    Ref<Body> body;
    Ref<RegionManager> ground; // only a hard one lets them squeal
    Ref<SoundSource> squeal;
    Ref<Particles> smoke;
    Vec2 slip{0.9f, 2}; // sideways speeds at which it begins and is loudest
    float maxVolume = 0.25f;
    float smokeRate = 40;

    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::Racing
