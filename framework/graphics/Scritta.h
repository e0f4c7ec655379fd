// One way to read and write what stands on an object, whether it is a label of the interface or a text in the
// world.
#pragma once

#include "runtime/object/Object.h"

#include <string>

class Label;
class TextRenderer;

class Scritta {
public:
    // Both may be there: both are written, the label is read.
    struct Componenti {
        Ref<Label> label;
        Ref<TextRenderer> testo3D;
    };

    Ref<Object> oggetto; // none where it has no text
    Componenti componenti;

    Scritta() = default;
    // Warns when there is no text.
    explicit Scritta(Ref<Object> oggetto);
    Scritta(Label& label);
    Scritta(TextRenderer& testo3D);

    // Looks again for texts on the object.
    void AggiornaComponenti();
    std::string GetText() const;
    void SetText(const std::string& testo);
    std::string text() const { return GetText(); }
    void text(const std::string& testo) { SetText(testo); }
    void SetSize(float fontSize);

    bool HasOggetto() const { return bool(oggetto); }
    bool IsInizializzata() const { return componenti.label || componenti.testo3D; }
};
