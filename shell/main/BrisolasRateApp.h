// When this app asks for stars: after the second game of a session that counts, first in the second session
// and then every ten sessions, until people have answered.
#pragma once

#include "shared/models/RateApp.h"

namespace Ostrevan::Brisolas::Main {

class BrisolasRateApp : public Shared::Models::RateApp {
public:
    int maxRateCount() const override { return 10; }
    bool ShouldAskNow() const override {
        return lastTriggerInSession >= askedCount * 10 + 2 && triggersInSessionCount == 2;
    }
};

} // namespace Ostrevan::Brisolas::Main
