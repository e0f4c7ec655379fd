// What differs from one release, store or maker to the next: addresses, ids, keys. None of it is secret and
// none stands in the code.
#pragma once

#include "runtime/object/World.h"

#include <string>
#include <vector>

struct Node;

namespace Ostrevan::Shared {

struct Deployment {
    static inline PerWorld<Deployment> instance;

    // As the content's deployment.yaml says, where there is one.
    Deployment();

    std::string version; // of this release: two to four numbers with points between them

    // An empty address sends nothing; what it would have told comes from the device then.
    std::string metricsAddress;
    std::string countryAddress; // answers with the caller's two-letter country
    std::string pingAddress;    // where the remote configuration names none

    std::string androidStoreHost; // of web links to an app's page
    std::string appleStorePrefix; // an app's page begins so, its store id follows

    // Ad units of the mediation, and the banner's slot with the bidding partner.
    std::string bannerUnit, interstitialUnit, bannerBidSlot;
    // The bidding partner takes no empty key, and without it no advert would ever start.
    std::string bannerBidKey = "00000000-0000-0000-0000-000000000000";

    // The maker's apps.
    struct App {
        std::string id, appStoreId, appStoreBundleId, playStoreBundleId;
    };
    std::vector<App> apps;

    // Takes over what is set there; the names are those of the fields here. Throws ContentError.
    void Read(const Node& settings, const std::string& file);
};

} // namespace Ostrevan::Shared
