/*
 * Translates a plain label or world text in place, and lists the fields that the text components
 * share with content.
 */
#include "util/ui/localization/LocalizedText.h"

#include "util/checks/Enforce.h"

namespace Ostrevan::HalvexShared {

DESCRIBE(Ostrevan::HalvexShared::LocalizedUiText, Label) { FIELDS(disableAutoTranslate, localizedStr); }
DESCRIBE(Ostrevan::HalvexShared::LocalizedWorldText, TextRenderer) {
    FIELDS(disableAutoTranslate, localizedStr);
}
DESCRIBE(Ostrevan::HalvexShared::Localizer, Component) { FIELDS(localizedString); }

void Localizer::Relocalize() {
    auto label = object.Get<Label>();
    auto renderer = object.Get<TextRenderer>();
    if (!Enforce::True(label || renderer, "no text to translate")) return;
    std::string& text = label ? label->text : renderer->text;
    // The first call keeps the text as the key; later calls must start from it, as the shown text
    // is already translated.
    if (!localizedString) localizedString = text;
    text = localizedString->GetLocalized();
}

} // namespace Ostrevan::HalvexShared
