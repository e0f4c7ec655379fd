/*
 * Keeps what the app knows of this install in the preferences: Load reads the fields, Save writes
 * them, and the first app version is held both as text and parsed. The analytics id goes another
 * way, straight to the services' store, and is made when it is first asked for.
 */
#include "shared/models/User.h"

#include "runtime/services/WorldServices.h"
#include "shared/log/Log.h"

#include <cstdio>

namespace Ostrevan::Shared::Models {

std::string User::id() const {
    constexpr const char* KEY = "Analytics.userId";
    std::string id = services->store.GetText(KEY);
    if (!id.empty()) return id;
    // From a copy of the world's generator, so that a first run plays like every other.
    Random random(TheWorld().random);
    // The start time makes the ids differ between installs whose generators begin alike.
    random.Seed(random.Next() ^ std::uint64_t(TheWorld().clock.utcAtStart));
    // Two numbers of 16 hex digits each and the closing zero.
    char text[33];
    std::snprintf(text, sizeof text, "%016llx%016llx", static_cast<unsigned long long>(random.Next()),
                  static_cast<unsigned long long>(random.Next()));
    services->store.SetText(KEY, text);
    services->store.Flush();
    return text;
}

void User::SetFirstAppVersion(const std::string& version) {
    firstAppVersion_ = version;
    const auto read = Version::From(version);
    // Text that cannot be read is kept as it is, while the parsed version falls back to the
    // default; empty text does the same without an error.
    if (!read && !version.empty())
        Log::Error("Cannot parse version: " + version +
                   " - it takes two to four numbers with points between them");
    firstAppVersionAsVersion_ = read.value_or(Version());
}

void User::AppInstalled() {
    SetFirstAppVersion(services->device->AppVersion());
    Save();
}

void User::Save() {
    SetPrefString("firstAppVersion", firstAppVersion_);
    SetPrefBool("haptic", hapticFeedbackEnabled);
    SetPrefDateTime("lastANRAt", lastANRAt);
    SetPrefDateTime("startConsentGivenAt", startConsentGivenAt);
    // Left out until somebody chooses, so that Load can tell no choice from a no.
    if (targetedAds_) SetPrefBool("targetedAds", *targetedAds_);
    ModelBase::Save();
}

void User::Load() {
    SetFirstAppVersion(GetPrefString("firstAppVersion"));
    hapticFeedbackEnabled = GetPrefBool("haptic", defaultHapticFeedbackEnabled());
    lastANRAt = GetPrefDateTime("lastANRAt");
    startConsentGivenAt = GetPrefDateTime("startConsentGivenAt");
    targetedAds_ = GetPrefBoolNull("targetedAds");
}

} // namespace Ostrevan::Shared::Models
