#include "framework/text/Traduzione_UI.h"

#include "runtime/base/Text.h"
#include "runtime/draw/TextRenderer.h"
#include "runtime/ui/Label.h"

DESCRIBE(Traduzione_UI, Component) {
    FIELDS(assetTraduzione, toUpperCase);
    OPERATIONS(Traduci);
}

void Traduzione_UI::Traduci() {
    const Traduzione* traduzione = assetTraduzione.Trova();
    if (!traduzione) return;
    const std::string testo =
        toUpperCase ? ToUpper(traduzione->testo, traduzione->lingua) : traduzione->testo;
    const auto write = [&](std::string& text, float& size) {
        text = testo;
        if (traduzione->resize != 0) size = float(traduzione->resize);
    };
    if (Label* label = object.Get<Label>()) write(label->text, label->size);
    if (TextRenderer* text = object.Get<TextRenderer>()) write(text->text, text->style.size);
}
