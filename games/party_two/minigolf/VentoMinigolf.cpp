/*
 * Sets the sound and particles of a wind together, turns the wind's object by chance, and pushes
 * bodies along with it while they stay in a trigger.
 */
#include "games/party_two/minigolf/VentoMinigolf.h"

namespace Ostrevan::Brisolas::Minigolf {

DESCRIBE(VentoMinigolf, Component) {
    FIELDS(particellaVento, suonoVento);
    OPERATIONS(MettiRotazioneCaso, AccendiVento, SpegniVento);
}

void VentoMinigolf::MettiRotazioneCaso() {
    constexpr float angles[] = {0, 25, -25};
    object.SetLocalEuler({0, 0, angles[TheWorld().random.Int(0, 3)]});
}

void VentoMinigolf::Blow(float volume, float particlesASecond) {
    RastelTween::Audio(*suonoVento, volume, 1);
    particellaVento->rate = particlesASecond;
}

DESCRIBE(WindZone, Component) { FIELDS(wind, strength); }

void WindZone::OnTriggerStayed(const Contact& contact) {
    // Scaling by mass gives light and heavy bodies the same acceleration: at 2, masses 1 and 3 are
    // pushed with 2 and 6.
    if (Body* body = contact.otherBody) body->Push(Acceleration() * body->mass);
}

} // namespace Ostrevan::Brisolas::Minigolf
