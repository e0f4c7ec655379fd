/*
 * Turns the translation table into CSV rows and a header, filters its rows and removes them by
 * key. Column 0 is the key itself, so the text of column n stands in entries[n - 1]; the CSV row
 * and the filter both rest on that shift. A key may occur in several rows, and searches go through
 * the rows one by one.
 */
#include "util/ui/localization/LocalizationData.h"

#include "runtime/object/Describe.h"
#include "util/text/StringExtensions.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(Ostrevan::HalvexShared::LocalizationResource, Component) {
    FIELDS(latestCrowdinBuildIdSyncked, languages, localizationEntries);
}

std::vector<std::string> LocalizationEntry::GetCSVFormat() const {
    std::vector<std::string> row = entries;
    row.insert(row.begin(), key);
    return row;
}

std::vector<const LocalizationEntry*> LocalizationData::FilteredEntries(std::string_view filter,
                                                                        int languageIndex,
                                                                        bool onlyMissingTranslations,
                                                                        bool onlyMissingFromCrowdin) const {
    using StringExtensions::ToUpperSafe;
    const bool onlyMissing = onlyMissingTranslations || onlyMissingFromCrowdin;
    const std::string wanted = ToUpperSafe(filter);
    const auto matches = [&](const std::string& text) { return ToUpperSafe(text).find(wanted) != text.npos; };
    const auto passes = [&](const LocalizationEntry& row) {
        // Without filter and flags even a column outside the table lists every row; with either,
        // such a column gives none.
        if (filter.empty() && !onlyMissing) return true;
        if (languageIndex < 0 || languageIndex >= std::ssize(languages)) return false;
        if (languageIndex > 0)
            return languageIndex <= std::ssize(row.entries) && matches(row.entries[languageIndex - 1]);
        if (!matches(row.key) || (onlyMissingFromCrowdin && row.inSyncWithCrowdin)) return false;
        // Either flag also asks for a gap: a row without translations, or with at least one blank.
        return !onlyMissing || row.entries.empty() || std::ranges::any_of(row.entries, IsBlank);
    };
    // The pointers lead into localizationEntries and hold only until that vector changes.
    std::vector<const LocalizationEntry*> rows;
    for (const LocalizationEntry& row : localizationEntries)
        if (passes(row)) rows.push_back(&row);
    return rows;
}

std::optional<std::vector<std::string>> LocalizationData::GetLocalizationCSVHeader() const {
    if (languages.size() < 2) return {};
    std::vector<std::string> header;
    for (const Language language : languages) header.emplace_back(NameOf(language));
    header[0] = "key(" + header[0] + ")";
    return header;
}

bool LocalizationData::HasKey(std::string_view key) const {
    return std::ranges::count(localizationEntries, key, &LocalizationEntry::key) > 0;
}

bool LocalizationData::TryRemoveWithKey(std::string_view key) {
    auto& rows = localizationEntries;
    const auto last = std::ranges::find(rows.rbegin(), rows.rend(), key, &LocalizationEntry::key);
    if (last == rows.rend()) return false;
    // base() is one step past the row found: with "Play" at 0 and 3 of four rows it is the end,
    // and the step back erases row 3.
    rows.erase(std::prev(last.base()));
    return true;
}

} // namespace Ostrevan::HalvexShared
