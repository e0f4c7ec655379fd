// When to ask for a rating. The app's subclass decides; this keeps count.
#pragma once

#include "shared/models/Container.h"
#include "shared/models/ModelBase.h"

namespace Ostrevan::Shared::Models {

class RateApp : public ModelBase {
public:
    static constexpr FromContainer<RateApp> instance = {};

    RateApp() { RateApp::Load(); }

    int askedCount = 0;
    int lastTriggerInSession = 0; // number of the session with the latest occasion
    int triggersCount = 0;        // occasions in all
    int triggersInSessionCount = 0;
    bool rated = false;
    bool disliked = false;

    std::string storageName() const override { return "RateApp"; }
    void Save() override;
    void Load() override;

    // How often to ask at most; 0 knows no end.
    virtual int maxRateCount() const { return 3; }
    virtual bool ShouldAskNow() const = 0;
    // An occasion to ask. True means: ask now, it is already counted.
    virtual bool Trigger();
};

} // namespace Ostrevan::Shared::Models
