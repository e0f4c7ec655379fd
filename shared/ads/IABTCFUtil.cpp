/*
 * Checks the stored consent string against the purposes asked for; an empty string counts as
 * consent.
 */
#include "shared/ads/IABTCFUtil.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"

bool Ostrevan::Shared::Ads::Admob::IABTCFUtil::hasConsentsOrNotSet(
    const std::vector<PurposeConsent>& purposes) {
    bool consented = false;
    LogFailure([&] {
        const std::string consents = services->store.GetText(ConsentPlatform::PURPOSE_CONSENTS_KEY);
        Log::Info("IABTCF purpose consents: " + consents);
        consented =
            consents.empty() || std::all_of(purposes.begin(), purposes.end(), [&](PurposeConsent purpose) {
                // Purposes count from 1: purpose 3 is read at index 2, and at() throws if it is
                // missing.
                return consents.at(std::size_t(purpose) - 1) == '1';
            });
    });
    return consented;
}
