// Renders the board's relief into a height map, as the game's camera sees it. Landed bags fold over it.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::NPlayers::Cornhole {

class PostProcessCamera : public Component {
public:
    Ref<Camera> camera, baseCamera;
    LayerMask layerMask;

    // Another one after each change of the screen's size.
    const PictureRef& texture() const { return texture_; }
    void CreateRenderTexture();
    void Initialize() { CreateRenderTexture(); }

    void OnLateFrame() override;

private:
    PictureRef texture_;
    Vec2 _resolution;
};

} // namespace Ostrevan::NPlayers::Cornhole
