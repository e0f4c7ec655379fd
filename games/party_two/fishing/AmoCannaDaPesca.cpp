/*
 * Turns a jellyfish's touch into a shock for the rod, then ignores further touches while OnFrame
 * counts down the immunity.
 */
#include "games/party_two/fishing/AmoCannaDaPesca.h"

#include "games/party_two/fishing/Medusa.h"

namespace Ostrevan::Brisolas::Fishing {

DESCRIBE(AmoCannaDaPesca, Component) { FIELDS(fishingRod); }

void AmoCannaDaPesca::OnTriggerStayed(const Contact& contact) {
    if (contact.Get<Medusa>()) Scossa();
}

void AmoCannaDaPesca::Scossa() {
    // Refused before immune is set, so a touch during a cast uses up no immunity.
    if (fishingRod->isThrowing || immune) return;
    immune = true;
    timerImmunita = 0;
    fishingRod->EletricShockEffect();
}

void AmoCannaDaPesca::OnFrame() {
    if (!immune) return;
    timerImmunita += TheWorld().clock.delta;
    if (timerImmunita < 2) return;
    timerImmunita = 0;
    immune = false;
}

} // namespace Ostrevan::Brisolas::Fishing
