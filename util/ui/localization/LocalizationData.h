// The library's table of translations: a row for each key, a column for each language.
#pragma once

#include "runtime/object/Component.h"
#include "runtime/object/FieldKind.h"
#include "util/text/Language.h"

namespace Ostrevan::HalvexShared {

struct LocalizationEntry {
    bool inSyncWithCrowdin = false;
    std::string key;                  // also the text in the first language
    std::vector<std::string> entries; // in the further ones

    std::vector<std::string> GetCSVFormat() const;
};
RECORD_FIELDS(LocalizationEntry, inSyncWithCrowdin, key, entries)

struct LocalizationData {
    int latestCrowdinBuildIdSyncked = 0;
    std::vector<Language> languages;
    std::vector<LocalizationEntry> localizationEntries;

    // The rows whose text in a column contains the filter, in any case. The flags hold for column 0 only.
    std::vector<const LocalizationEntry*> FilteredEntries(std::string_view filter, int languageIndex,
                                                          bool onlyMissingTranslations,
                                                          bool onlyMissingFromCrowdin) const;
    // None for fewer than two languages.
    std::optional<std::vector<std::string>> GetLocalizationCSVHeader() const;
    bool HasKey(std::string_view key) const;
    // The last such row.
    bool TryRemoveWithKey(std::string_view key);
};

// The table as the template "LocalizationData" holds it.
class LocalizationResource : public Component, public LocalizationData {};

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\n\v\f\r") == text.npos; }

} // namespace Ostrevan::HalvexShared
