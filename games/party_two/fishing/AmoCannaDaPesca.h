// The hook: the jellyfish shocks it, at most once in two seconds.
#pragma once

#include "games/party_two/fishing/CannaDaPesca.h"

namespace Ostrevan::Brisolas::Fishing {

class AmoCannaDaPesca : public Component {
public:
    Ref<CannaDaPesca> fishingRod;
    float timerImmunita = 0;
    bool immune = false;

    void Scossa();

    void OnTriggerStayed(const Contact& contact) override;
    void OnFrame() override;
};

} // namespace Ostrevan::Brisolas::Fishing
