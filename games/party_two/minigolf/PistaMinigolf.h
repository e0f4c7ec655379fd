// A course: what stands on the lawn between tee and hole, and the shot that gets past it.
#pragma once

#include "games/common/Game.h"

namespace Ostrevan::Brisolas::Minigolf {

class PistaMinigolf : public Component {
public:
    Ref<Object> posizioneLancioCpuPerfetto; // where a finger would let go of BLUE's ball to hole it
    std::vector<Ref<Transizione>> listaOstacoli;

    void Entra();
    void Esci();
    // Without a transition, for laying a course out.
    void AttivaOstacoliEditor();
    void DisattivaOstacoliEditor();

    void RestartTurntables();
};

// Turns the kinematic body of an obstacle. It starts from the same angle in every turn, so all players meet
// the same course, and the computer, which always takes the same time to aim, finds the way open.
class Turntable : public Component {
public:
    float speed = 30;     // degrees a second, counter-clockwise
    float startAngle = 0; // at the beginning of a turn
    float symmetry = 90;  // it looks the same again after so many degrees

    // Whirls on to its start angle.
    void Restart();

    void OnPhysicsStep() override;

private:
    float angle_ = 0, behind_ = 0; // where it is due, and how much of that it still has to catch up
};

} // namespace Ostrevan::Brisolas::Minigolf
