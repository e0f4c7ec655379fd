/*
 * Checks lookups, a change of language while texts are shown, and the row filters. UseTable puts a
 * small table under the name that the manager loads, so it must run before the PreLoad or
 * Relocalize that is to see it. Each test makes its own world and joins what it finds into strings
 * to compare.
 */
#include "runtime/content/Templates.h"
#include "shared/TestWorld.h"
#include "util/ui/localization/LocalizedText.h"
#include "util/ui/localization/TextExtensions.h"

#include <gtest/gtest.h>

namespace Ostrevan::HalvexShared {
namespace {

// The rows hold the odd cases: "Play" twice, a blank German "Stop", an empty Portuguese "Row {0}",
// and braces that match no argument.
void UseTable() {
    templates->AddText("LocalizationData", R"(
LocalizationResource:
  languages: [English, Portuguese, German]
  localizationEntries:
  - {key: Play, entries: [Jogar, Spielen]}
  - {key: Stop, entries: [Parar, ' '], inSyncWithCrowdin: true}
  - {key: 'Row {0}', entries: ['', 'Größe {0} {7} {']}
  - {key: Play, entries: [Brincar, Toben]}
)");
}

TEST(Localization, LooksUpAndFallsBackToTheKey) {
    Shared::TestWorld world;
    EXPECT_EQ(LocalizedString("Level {0}").FormatString(3), "Level 3");
    for (const auto& [language, level] : {std::pair("fr", "Niveau 3"),
                                          {"pt", "Nível 3"},
                                          {"it", "Livello 3"},
                                          {"es", "Nivel 3"},
                                          {"ja", "Level 3"}}) {
        LocalizationManager::PreLoad(language);
        EXPECT_EQ(LocalizedString("Level {0}").FormatString(3), level);
    }
    EXPECT_EQ(world.Lines(), "");

    UseTable();
    LocalizationManager::PreLoad("de");
    EXPECT_EQ(LocalizedString("Play").GetLocalized(), "Spielen");
    // A placeholder without an argument and a lone brace stay as they are.
    EXPECT_EQ(LocalizedString("Row {0}").FormatString(3), "Größe 3 {7} {");
    // A blank translation and an unknown key both show the key, but are logged differently.
    EXPECT_EQ(LocalizedString("Stop").GetLocalized() + LocalizedString("Go").GetLocalized(), "StopGo");
    world.Frame();
    const std::string lines = world.Lines();
    EXPECT_EQ(Shared::Count(lines, "No TRANSLATION found in Language Index 2 for: \"Stop\""), 1);
    EXPECT_EQ(Shared::Count(lines, "Error:GetLocalizedStr() - No KEY found for: \"Go\""), 1);

    LocalizationManager::PreLoad("fr"); // the rows are too short
    EXPECT_EQ(LocalizationManager::Instance().CurrentLanguageIndex, 0);
}

TEST(Localization, TextsFollowTheLanguage) {
    Shared::TestWorld world;
    UseTable();
    templates->AddText("Texts", R"(
children:
- LocalizedUiText: {text: Play}
- LocalizedUiText: {text: Play, disableAutoTranslate: true}
- LocalizedUiText: {text: Stop}
- {Label: {text: Play}, Localizer: {}}
- LocalizedWorldText: {text: Play}
)");
    Object& texts = templates->Require("Texts").Copy();
    // SetText empties the key, so this text survives both changes of language.
    texts.Child(2).Get<LocalizedUiText>()->SetText("Anna");
    LocalizationManager::Relocalize(1);
    // The second change has to work from the stored key, as "Jogar" is no key of the table.
    LocalizationManager::Relocalize(2);
    std::string shown;
    for (const Label* label : texts.AllInChildren<Label>()) shown += label->text + " ";
    EXPECT_EQ(shown + texts.GetInChildren<TextRenderer>()->text, "Spielen Play Anna Spielen Spielen");

    // A copy has the key, not its translation.
    Object& copy = texts.Copy();
    // The copy was made while German was shown; had it taken the translation for its key,
    // "Spielen" would stay.
    LocalizationManager::Relocalize(1);
    std::string copied;
    for (const Label* label : copy.AllInChildren<Label>()) copied += label->text + " ";
    EXPECT_EQ(copied + copy.GetInChildren<TextRenderer>()->text, "Jogar Play Anna Jogar Jogar");
    LocalizationManager::Relocalize(2);

    Label* const plain = texts.Child(3).Get<Label>();
    TextExtensions::SetLocalized(plain, "Row {0}");
    // An empty reference must do no harm.
    TextExtensions::SetLocalized(Ref<TextRenderer>(), "Row {0}");
    EXPECT_EQ(plain->text, "Größe {0} {7} {");
}

TEST(Localization, FiltersRows) {
    Shared::TestWorld world;
    UseTable();
    // A copy, so that the removal below leaves the template alone.
    LocalizationData data = *templates->Require("LocalizationData").Get<LocalizationData>();
    // Column 7 is outside the table. The last case leaves out "Stop", which is in sync though its
    // German is blank, and keeps "Row {0}" for its empty Portuguese text.
    const struct {
        const char* filter;
        int column;
        bool untranslated, unsent;
        const char* keys;
    } cases[] = {{"", 7, false, false, "PlayStopRow {0}Play"}, {"a", 7, false, false, ""},
                 {"GRÖ", 2, false, false, "Row {0}"},          {"pL", 0, false, false, "PlayPlay"},
                 {"", 0, true, false, "StopRow {0}"},          {"", 0, false, true, "Row {0}"}};
    for (const auto& each : cases) {
        std::string keys;
        for (const auto* row : data.FilteredEntries(each.filter, each.column, each.untranslated, each.unsent))
            keys += row->key;
        EXPECT_EQ(keys, each.keys);
    }
    EXPECT_EQ(data.GetLocalizationCSVHeader()->at(0), "key(English)");
    // Of the two "Play" rows the last one goes, and the first, with "Jogar", stays.
    EXPECT_TRUE(data.TryRemoveWithKey("Play"));
    EXPECT_EQ(data.localizationEntries[0].GetCSVFormat(),
              (std::vector<std::string>{"Play", "Jogar", "Spielen"}));
}

} // namespace
} // namespace Ostrevan::HalvexShared
