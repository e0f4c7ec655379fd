#include "games/party_two/racing/Track.h"

#include "games/party_two/racing/Car.h"

namespace Ostrevan::Brisolas::Racing {

DESCRIBE(Checkpoint, Component) { FIELDS(index, isBegin); }
DESCRIBE(Track, Component) {
    FIELDS(finishLine, lapsCount);
    NOT_EMPTY(checkpoints, waypoints, positions);
}

// Only the car's own body counts, not what else it carries.
void Checkpoint::OnTriggerEntered(const Contact& contact) {
    if (Car* car = contact.other.object.Get<Car>()) car->ReachCheckpoint(index);
}

} // namespace Ostrevan::Brisolas::Racing
