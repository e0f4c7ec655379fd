// Asks for consent where the law wants it, through the device's consent platform.
#pragma once

#include "runtime/base/Callback.h"
#include "runtime/object/Routine.h"
#include "runtime/object/World.h"

namespace Ostrevan::Shared::Ads::AdMob {

class UMPManager {
public:
    static inline PerWorld<UMPManager> instance;

    // Also when the platform cannot say.
    bool consentNotRequired() const;
    // Whether people can change their choice later.
    bool privacyOptionsConfigureable() const;
    bool umpApplies() const { return privacyOptionsConfigureable(); }

    // Brings the platform up to date, and shows its form and waits for the person if there has to be one. A
    // platform that does not answer is given up. `noteTime` hears of each stage that is over.
    Routine ShowOnStartCo(Callback<void(const std::string& stage, bool store)> noteTime);
    void ChangePrivacyOptions();
};

} // namespace Ostrevan::Shared::Ads::AdMob
