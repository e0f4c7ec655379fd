/*
 * Keeps the current translations and answers lookups by key. PreLoad builds a new manager, which
 * copies the table from the templates and maps each key to its text in one column.
 * RelocalizeAllComponents then makes the components ask again, so it must come after PreLoad. A
 * separate scanner gathers keys once tracking has started.
 */
#include "util/ui/localization/LocalizationManager.h"

#include "framework/text/StringaTradotta.h"
#include "runtime/content/Templates.h"
#include "util/checks/PrefixedLog.h"
#include "util/scene/Utils.h"

namespace Ostrevan::HalvexShared {

static PerWorld<std::optional<LocalizationManager>> manager;
static PerWorld<std::optional<LocalizationScannerHelper>> scanner;

LocalizationManager::LocalizationManager(int languageIndex) : CurrentLanguageIndex(languageIndex) {
    Scoped<PrefixedLogWithTimer> log("LocalizationManager()");
    const Object* resource =
        templates->Has("LocalizationData") ? templates->Load("LocalizationData") : nullptr;
    const auto table = resource ? resource->Get<LocalizationData>() : nullptr;
    if (!table) {
        log.Error("LocalizationData is missing from the resources");
        return;
    }
    data = *table; // a copy, as templates are forgotten between games
    for (const LocalizationEntry& row : data->localizationEntries) {
        // One row that is too short puts the whole table back to language 0. What the map holds by
        // then is not read, as lookups return the key at once.
        if (languageIndex <= 0 || std::ssize(row.entries) < languageIndex) {
            CurrentLanguageIndex = 0;
            return;
        }
        // emplace keeps the first of several rows with the same key.
        selectedLanguageMap.emplace(row.key, row.entries[languageIndex - 1]);
    }
}

LocalizationManager& LocalizationManager::Instance() {
    if (!*manager) PreLoad(0);
    return **manager;
}

void LocalizationManager::PreLoad(int languageIndex) { (*manager).emplace(languageIndex); }

void LocalizationManager::PreLoad(std::string_view systemLanguage) {
    // The place in LANGUAGES is taken as the column, without a look at the table's own languages,
    // so the two orders must agree. An unknown language gives 0.
    const auto column = std::ranges::find(LANGUAGES, systemLanguage);
    PreLoad(column == LANGUAGES.end() ? 0 : int(column - LANGUAGES.begin()));
}

void LocalizationManager::RelocalizeAllComponents() {
    Scoped<DisposableTimer> timer("LocalizationManager.RelocalizeAllComponents()");
    for (ILocalizer* localizer : Utils::GetAllComponentsInAllScenes<ILocalizer>()) localizer->Relocalize();
}

std::string LocalizationManager::GetLocalizedStr(const std::string& id) const {
    if (id.empty() || CurrentLanguageIndex <= 0) return id;
    const auto found = selectedLanguageMap.find(id);
    // A blank translation counts as missing, but is logged as a warning, where a missing key is an
    // error.
    if (found != selectedLanguageMap.end() && !IsBlank(found->second)) return found->second;
    const PrefixedLog log("GetLocalizedStr()");
    const std::string rest = " for: \"" + id + "\" | returning original text";
    if (found == selectedLanguageMap.end())
        log.Error("No KEY found" + rest);
    else
        log.Warning(Format("No TRANSLATION found in Language Index {0}", CurrentLanguageIndex) + rest);
    return id;
}

std::string LocalizedStringExtensions::GetLocalizedAndCheckNotEmpty(const LocalizedString* locStr,
                                                                    std::string defaultIfUnsetOrEmpty) {
    if (!Enforce::NotNull(locStr, "localized string null")) return defaultIfUnsetOrEmpty;
    const std::string text = locStr->GetLocalized();
    // A key without translation comes back as itself, so the default serves for blank texts, such
    // as that of an empty key.
    return Enforce::False(IsBlank(text), "translated string null/empty") ? text : defaultIfUnsetOrEmpty;
}

LocalizationScannerHelper* LocalizationScannerHelper::Instance() { return *scanner ? &**scanner : nullptr; }
// Starting again drops the keys gathered so far.
void LocalizationScannerHelper::StartTracking() { (*scanner).emplace(); }
void LocalizationScannerHelper::Add(std::string entry) {
    if (Instance()) Instance()->TrackingLocStrings.insert(std::move(entry));
}

} // namespace Ostrevan::HalvexShared
