// Lets what is printed on a ball roll with it. Its children are the prints. Each stands, in the template,
// where it lies on a ball of radius 1 seen from above, with z from -1 in front to 1 behind; the picture is
// its child.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Game {

class RollingMarks : public Component {
public:
    float radius = 0.5f; // of the ball, as large as the prints are

    void OnCreated() override;
    void OnStarted() override;
    void OnLateFrame() override;

private:
    struct Print {
        Ref<Object> place, picture;
        Vec3 out, up; // from the middle of the ball, and along its surface to the head of the picture
    };
    void Roll(Vec2 way);
    void Show(const Print& print) const;

    std::vector<Print> prints_;
    Vec3 position_;
};

} // namespace Ostrevan::Brisolas::Game
