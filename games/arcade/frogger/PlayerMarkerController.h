// Points at each person's frog that is being carried out of the play area.
#pragma once

#include "games/arcade/frogger/Frog.h"

namespace Ostrevan::Brisolas::Frogger {

class PlayerMarkerController : public Component {
public:
    std::vector<Ref<Object>> playerMarkers; // in the order of the frogs; they point up
    float direction = 90;                   // degrees by which they turn to a side
    float markerOffset = 1;                 // from the edge of the view

    std::vector<Ref<Frog>> playersInGame;
    std::vector<std::pair<Ref<Frog>, Ref<Object>>> markerPlayerDictionary;
    Vec3 gameBottomleft, gameTopRight;

    void GetScreenCoordinates();
    void GetPlayers();
    void SetDictionary();
    void UpdateMarker();
    void MarkerPositionStatus(Frog& frog, bool show);

    void OnStarted() override;
    void OnFrame() override { UpdateMarker(); }
};

} // namespace Ostrevan::Brisolas::Frogger
