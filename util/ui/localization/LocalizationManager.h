// The library's own translation, by English key. It begins with language 0, which leaves every key as it is.
// The app's texts go another way: StringaTradotta.
//
//   LocalizationManager::Relocalize("de");
//   label->text = LocalizedString("Level {0}").FormatString(3);
#pragma once

#include "runtime/base/Text.h"
#include "util/ui/localization/LocalizationData.h"

#include <set>

namespace Ostrevan::HalvexShared {

// A component that can translate itself anew.
struct ILocalizer {
    virtual void Relocalize() = 0;

protected:
    ~ILocalizer() = default;
};

class LocalizationManager {
public:
    explicit LocalizationManager(int languageIndex);

    // Until the next PreLoad.
    static LocalizationManager& Instance();
    static void PreLoad(int languageIndex);
    // As the device names it: "de".
    static void PreLoad(std::string_view systemLanguage);
    static void Relocalize(const auto& language) {
        PreLoad(language);
        RelocalizeAllComponents();
    }
    static void RelocalizeAllComponents();

    // The key itself where there is no translation, which is logged.
    std::string GetLocalizedStr(const std::string& id) const;
    std::vector<Language> Laguages() const { return data ? data->languages : std::vector<Language>(); }

    int CurrentLanguageIndex; // a column of the table

private:
    std::optional<LocalizationData> data;
    std::map<std::string, std::string> selectedLanguageMap;
};

// A key that translates itself. In content a plain text.
struct LocalizedString {
    LocalizedString(std::string key = {}) : baseLocString(std::move(key)) {}
    LocalizedString(const char* key) : baseLocString(key) {}

    std::string GetLocalized() const {
        return LocalizationManager::Instance().GetLocalizedStr(baseLocString);
    }
    operator std::string() const { return GetLocalized(); }
    // Never fails, whatever a translator has made of the braces.
    std::string FormatString(const auto&... args) const { return Format(GetLocalized(), args...); }

    std::string baseLocString;
};

namespace LocalizedStringExtensions {
std::string GetLocalizedAndCheckNotEmpty(const LocalizedString* locStr, std::string defaultIfUnsetOrEmpty);
}

// Collects keys while a scan runs.
class LocalizationScannerHelper {
public:
    static LocalizationScannerHelper* Instance(); // none until tracking starts
    static void StartTracking();
    static void Add(std::string entry);
    static int TrackingStringsCount() { return Instance() ? int(Instance()->TrackingLocStrings.size()) : 0; }
    static void Clear() {}

    std::set<std::string> TrackingLocStrings;
};

} // namespace Ostrevan::HalvexShared

template <> struct FieldCodec<Ostrevan::HalvexShared::LocalizedString> {
    static void Read(Ostrevan::HalvexShared::LocalizedString& value, const Node& node,
                     ContentReader& reader) {
        FieldCodec<std::string>::Read(value.baseLocString, node, reader);
    }
};
template <> struct FieldCodec<std::optional<Ostrevan::HalvexShared::LocalizedString>> {
    static void Read(std::optional<Ostrevan::HalvexShared::LocalizedString>& value, const Node& node,
                     ContentReader& reader) {
        FieldCodec<Ostrevan::HalvexShared::LocalizedString>::Read(value.emplace(), node, reader);
    }
};
