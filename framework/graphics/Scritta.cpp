/*
 * Reads and writes text through whichever components were found. Looking up by object takes both
 * kinds, while the constructors from a component fill only that one and never search or warn.
 */
#include "framework/graphics/Scritta.h"

#include "runtime/base/PlatformLog.h"
#include "runtime/draw/TextRenderer.h"
#include "runtime/ui/Label.h"

Scritta::Scritta(Ref<Object> oggetto) : oggetto(oggetto) { AggiornaComponenti(); }
Scritta::Scritta(Label& label) : oggetto(label.object), componenti{label, {}} {}
Scritta::Scritta(TextRenderer& testo3D) : oggetto(testo3D.object), componenti{{}, testo3D} {}

void Scritta::AggiornaComponenti() {
    componenti = {};
    if (!oggetto) return;
    componenti = {oggetto->Get<Label>(), oggetto->Get<TextRenderer>()};
    if (IsInizializzata()) return;
    PlatformLog(LogLevel::Warning, "SCRITTA: Non trovo una scritta sull'oggetto!");
    // An object without text is forgotten, so `HasOggetto` turns false and a later
    // `AggiornaComponenti` finds nothing until `oggetto` is set again.
    oggetto = nullptr;
}

std::string Scritta::GetText() const {
    if (componenti.label) return componenti.label->text;
    // Without any text this reads as an empty string, and the setters do nothing.
    return componenti.testo3D ? componenti.testo3D->text : "";
}

void Scritta::SetText(const std::string& testo) {
    if (componenti.label) componenti.label->text = testo;
    if (componenti.testo3D) componenti.testo3D->text = testo;
}

void Scritta::SetSize(float fontSize) {
    if (componenti.label) componenti.label->size = fontSize;
    if (componenti.testo3D) componenti.testo3D->style.size = fontSize;
}
