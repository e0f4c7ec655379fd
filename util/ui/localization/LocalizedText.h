// Texts on the screen that take what they say for a key, and show its translation.
//
//   LocalizedUiText: {text: 'Level {0}', size: 48}              in place of a Label
#pragma once

#include "runtime/draw/TextRenderer.h"
#include "runtime/ui/Label.h"
#include "util/ui/localization/LocalizationManager.h"

namespace Ostrevan::HalvexShared {

// Its `text` hides the base's field; a write to that one is not translated.
template <class Base> class LocalizedText : public Base, public ILocalizer {
public:
    bool disableAutoTranslate = false;
    // The key of what is shown, for copies; content writes it as `text`.
    std::optional<LocalizedString> localizedStr;

    const std::string& text() {
        TranslateOnce();
        return Base::text;
    }
    void text(std::string value) {
        if (!disableAutoTranslate) localizedStr = value;
        Base::text = disableAutoTranslate ? value : localizedStr->GetLocalized();
    }
    // Shown as it is, also after a change of language.
    void SetText(std::string sourceText, bool /*syncTextInputBox*/ = true) {
        Base::text = std::move(sourceText);
        localizedStr = "";
    }
    const std::string& OriginalKey() const { return localizedStr ? localizedStr->baseLocString : Base::text; }

    void Relocalize() override {
        if (localizedStr && !OriginalKey().empty()) Base::text = localizedStr->GetLocalized();
    }
    void OnCreated() override {
        Base::OnCreated();
        TranslateOnce();
    }

private:
    void TranslateOnce() {
        if (!disableAutoTranslate && !localizedStr) text(Base::text);
    }
};

class LocalizedUiText : public LocalizedText<Label> {};
class LocalizedWorldText : public LocalizedText<TextRenderer> {};

// Translates the plain Label or TextRenderer on its object.
class Localizer : public Component, public ILocalizer {
public:
    std::optional<LocalizedString> localizedString; // the key, once it has been translated

    void Relocalize() override;
    void OnCreated() override { Relocalize(); }
};

} // namespace Ostrevan::HalvexShared
