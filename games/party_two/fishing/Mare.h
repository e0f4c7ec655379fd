// The swell: a mesh whose blend shape rises and falls without end.
#pragma once

#include "games/common/Game.h"
#include "runtime/draw/MeshRenderer.h"

namespace Ostrevan::Brisolas::Fishing {

class Mare : public Component {
public:
    Ref<MeshRenderer> meshRenderer;
    float velocitaMare = 5; // seconds of one rise or fall
    float valoreBlendShape = 0;

    // The other follows by itself.
    void Sali() { Swell(0, 1, {this, &Mare::Scendi}); }
    void Scendi() { Swell(1, 0, {this, &Mare::Sali}); }

    void OnStarted() override { Sali(); }
    void OnFrame() override { meshRenderer->blendShapeWeight = valoreBlendShape * 100; }

private:
    void Swell(float from, float to, Callback<void()> then);
};

} // namespace Ostrevan::Brisolas::Fishing
