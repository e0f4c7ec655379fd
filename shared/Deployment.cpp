/*
 * Fills the release's settings from the content's deployment.yaml when a Deployment is made. Read
 * matches each key of the file to a field through a table of pointers and throws ContentError at
 * the first entry it cannot take. The constructor logs that error instead of passing it on.
 */
#include "shared/Deployment.h"

#include "runtime/base/Node.h"
#include "runtime/base/PlatformLog.h"
#include "runtime/content/ContentFolder.h"

#include <filesystem>

namespace Ostrevan::Shared {

Deployment::Deployment() {
    const std::string path = ContentFolder() + "/deployment.yaml";
    // Without the file the fields keep the defaults of their declarations.
    if (!std::filesystem::exists(path)) return;
    try {
        Read(ReadContentFile(path), path);
    } catch (const ContentError& error) {
        // Entries before the faulty one have already been taken over and stay; those after it are
        // not read.
        PlatformLog(LogLevel::Error, error.Message());
    }
}

void Deployment::Read(const Node& settings, const std::string& file) {
    // A new text setting needs a row here besides its field, else its key is refused as unknown.
    const std::pair<const char*, std::string*> texts[] = {
        {"version", &version},
        {"metricsAddress", &metricsAddress},
        {"countryAddress", &countryAddress},
        {"pingAddress", &pingAddress},
        {"androidStoreHost", &androidStoreHost},
        {"appleStorePrefix", &appleStorePrefix},
        {"bannerUnit", &bannerUnit},
        {"interstitialUnit", &interstitialUnit},
        {"bannerBidSlot", &bannerBidSlot},
        {"bannerBidKey", &bannerBidKey},
    };
    for (const NodeEntry& entry : settings.entries) {
        if (entry.key == "apps") {
            // A later Read that has "apps" replaces the list instead of adding to it.
            apps.clear();
            for (const Node& app : entry.value.items)
                apps.push_back({app.TextOf("id"), app.TextOf("appStoreId"), app.TextOf("appStoreBundleId"),
                                app.TextOf("playStoreBundleId")});
            continue;
        }
        const auto text =
            std::find_if(std::begin(texts), std::end(texts), [&](auto& it) { return it.first == entry.key; });
        if (text == std::end(texts))
            throw ContentError{file, entry.line, "There is no setting '" + entry.key + "'"};
        // A key with nothing after it, such as "pingAddress:", is let through as None; lists are
        // refused.
        if (entry.value.kind != Node::Kind::Text && entry.value.kind != Node::Kind::None)
            throw ContentError{file, entry.line, entry.key + " takes a text, not " + entry.value.Described()};
        *text->second = entry.value.text;
    }
}

} // namespace Ostrevan::Shared
