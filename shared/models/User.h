// Who uses this install, as far as the app knows.
#pragma once

#include "shared/models/Container.h"
#include "shared/models/ModelBase.h"
#include "shared/models/Version.h"

namespace Ostrevan::Shared::Models {

class User : public ModelBase {
public:
    static constexpr FromContainer<User> instance = {};

    User() { User::Load(); }

    // Made up once per install, for analytics; says nothing about the person.
    std::string id() const;

    const std::string& firstAppVersion() const { return firstAppVersion_; }
    const Version& firstAppVersionAsVersion() const { return firstAppVersionAsVersion_; }
    void SetFirstAppVersion(const std::string& version);
    // Remembers with which version it all began, and saves.
    void AppInstalled();

    bool hapticFeedbackEnabled = true;
    DateTime lastANRAt;           // UTC; the last time the app hung
    DateTime startConsentGivenAt; // UTC
    bool startConsentGiven() const { return startConsentGivenAt != DateTime(); }

    // Whether adverts may be chosen by interest. False as long as nobody has chosen.
    bool targetedAds() const { return targetedAds_.value_or(false); }
    bool hasChosenTargetedAds() const { return targetedAds_.has_value(); }
    void SetTargetedAds(bool targeted) { targetedAds_ = targeted; }

    std::string storageName() const override { return "User"; }
    void Save() override;
    void Load() override;
    virtual bool defaultHapticFeedbackEnabled() const { return true; }

private:
    std::string firstAppVersion_;
    Version firstAppVersionAsVersion_;
    std::optional<bool> targetedAds_;
};

} // namespace Ostrevan::Shared::Models
