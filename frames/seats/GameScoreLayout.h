// Puts the score labels where the seats' controls leave them room.
#pragma once

#include "frames/Player.h"
#include "runtime/object/Component.h"

#include <map>

namespace Ostrevan::Brisolas::Game {

using namespace Shared::NPlayers;

class GameScoreLayout : public Component {
public:
    using Places = std::map<Player, Ref<Object>>;

    bool _updateLayoutAutomatically = true; // by which controls are switched on
    Ref<Object> _buttonsObject, _joysticksObject;
    bool _useLayoutForButtons = false, _useLayoutForJoysticks = false; // otherwise
    Places _scoreTransforms;                                           // the labels
    Places _scorePositionForButtons, _scorePositionForJoysticks;       // markers
    Ref<Object> _scorePositionForCPU;

    void UpdateScoreLayout(bool layoutForCPU);
    void UpdateLayoutForButtons() { MoveLabels(_scorePositionForButtons); }
    void UpdateLayoutForJoysticks() { MoveLabels(_scorePositionForJoysticks); }
    void UpdateLayoutForCPU();

private:
    void MoveLabels(const Places& places);
};

} // namespace Ostrevan::Brisolas::Game
