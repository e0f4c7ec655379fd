// The die of all dice games: a rounded cube in any colour, with pips that stand out from it. Its edge is
// `size`.
//
//   - {object: Die, Die: {color: Red}}
//   co_await die->Roll(value, 0.8f);
#pragma once

#include "runtime/draw/MeshRenderer.h"
#include "runtime/object/Routine.h"

namespace Ostrevan::Brisolas::Game {

class Die : public MeshRenderer {
public:
    // How the values lie on the cube, by the one that the unturned die shows to the viewer.
    enum class Faces { SixInFront, ThreeInFront };

    Faces faces = Faces::SixInFront;

    Die();

    // The local Euler angles at which it shows a value from 1 to 6.
    Vec3 FaceAngles(int value) const;
    void Show(int value) { object.SetLocalEuler(FaceAngles(value)); }
    // Tumbles once or twice about each axis, slowly at both ends, and comes to rest on the value.
    Routine Roll(int value, float seconds);

    void OnCreated() override;
    void Draw(Painter& painter, const Camera& camera) override;
};
ENUM_NAMES(Die::Faces, SixInFront, ThreeInFront)

} // namespace Ostrevan::Brisolas::Game
