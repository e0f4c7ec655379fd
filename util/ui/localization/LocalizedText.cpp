#include "util/ui/localization/LocalizedText.h"

#include "util/checks/Enforce.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(Ostrevan::HalvexShared::LocalizedUiText, Label) {
    FIELDS(disableAutoTranslate, localizedStr, translation);
}
DESCRIBE(Ostrevan::HalvexShared::LocalizedWorldText, TextRenderer) {
    FIELDS(disableAutoTranslate, localizedStr, translation);
}
DESCRIBE(Ostrevan::HalvexShared::Localizer, Component) { FIELDS(localizedString, translation); }

void ShowTranslation(const LocalizedString& key, std::string& translation, std::string& text) {
    if (key.baseLocString.empty() || (!translation.empty() && text != translation)) return;
    text = translation = key.GetLocalized();
}

void Localizer::Relocalize() {
    auto label = object.Get<Label>();
    auto renderer = object.Get<TextRenderer>();
    if (!Enforce::True(label || renderer, "no text to translate")) return;
    std::string& text = label ? label->text : renderer->text;
    if (!localizedString) localizedString = text;
    ShowTranslation(*localizedString, translation, text);
}

} // namespace Ostrevan::HalvexShared
