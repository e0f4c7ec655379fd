// Draws the line or ring on its object as if by hand, each time the object is switched on:
//
//   LineRenderer: {points: [[-0.5, 0], [0.5, 0]]}
//   PenStroke: {delay: 0.1, seconds: 0.2}
#pragma once

#include "runtime/object/Component.h"

class LineRenderer;
class ShapeRenderer;

namespace Ostrevan::Brisolas::Game {

class PenStroke : public Component {
public:
    float delay = 0, seconds = 0.2f;

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    void Show(float amount);

    Ref<LineRenderer> line_;
    Ref<ShapeRenderer> ring_;
    float time_ = 0;
};

} // namespace Ostrevan::Brisolas::Game
