// Shows how a seat's shots go, and changes no outcome: the figure in the boat cheers or pouts, each point
// pops up where it was won, and every tenth calls the seat's dragon.
#pragma once

#include "games/common/FloatingTexts.h"
#include "games/party_two/fireworks/DragoCinese.h"

namespace Ostrevan::Brisolas::Fireworks {

class Crew : public Component {
public:
    Ref<GirandolaRazzi> launcher;
    Ref<Character> figure;
    Ref<TrailRenderer> trail;
    Ref<FloatingTexts> texts;
    Ref<DragoCinese> dragon;
    int pointsForDragon = 10;

    void ShowLaunch();
    void ShowPoint(Vec3 place);
    void ShowExplosion();

    void OnStarted() override;

private:
    Routine FlyDragon();

    bool hasScored_ = false; // with the present rocket
    RoutineHandle dragonFlight_;
};

} // namespace Ostrevan::Brisolas::Fireworks
