// What people consented to, as every consent platform of the IAB's framework (version 2) stores it.
#pragma once

#include <vector>

namespace Ostrevan::Shared::Ads::Admob {

struct IABTCFUtil {
    enum class PurposeConsent {
        STORE_OR_ACCESS_INFORMATION_ON_DEVICE = 1,
        SELECT_BASIC_ADS,
        CREATE_PERSONALIZED_ADS_PROFILE,
        SELECT_PERSONALIZED_ADS,
        CREATE_PERSONALIZED_CONTENT_PROFILE,
        SELECT_PERSONALIZED_CONTENT,
        MEASURE_AD_PERFORMANCE,
        MEASURE_CONTENT_PERFORMANCE,
        APPLY_MARKET_RESEARCH_TO_GENERATE_AUDIENCE_INSIGHTS,
        DEVELOP_AND_IMPROVE_PRODUCTS,
        USE_LIMITED_DATA_TO_IMPROVE_CONTENT
    };

    // True also where nobody was ever asked; false when the answers cannot be read.
    static bool hasConsentsOrNotSet(const std::vector<PurposeConsent>& purposes);
};

} // namespace Ostrevan::Shared::Ads::Admob
